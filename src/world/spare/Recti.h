#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <string>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// A rectangle of columns, without those of its maximum edges. Sizes may be negative; such a rectangle contains and
// overlaps something only with `allowInverse`.
struct Recti {
    int32_t x = 0, z = 0;
    int32_t width = 0, height = 0;

    static constexpr Recti MinMaxRect(int32_t xmin, int32_t zmin, int32_t xmax, int32_t zmax) {
        return {xmin, zmin, xmax - xmin, zmax - zmin};
    }

    constexpr int32_t xMax() const { return x + width; }
    constexpr int32_t zMax() const { return z + height; }
    constexpr Vector2i min() const { return {x, z}; }
    constexpr Vector2i max() const { return {xMax(), zMax()}; }
    constexpr Vector2i size() const { return {width, height}; }
    constexpr Vector2i center() const { return {x + width / 2, z + height / 2}; }

    constexpr bool Contains(Vector2i point, bool allowInverse = false) const {
        return IsWithin(point.x, x, width, allowInverse) && IsWithin(point.z, z, height, allowInverse);
    }
    constexpr bool Contains(Vector3i point, bool allowInverse = false) const {
        return Contains(Vector2i(point.x, point.z), allowInverse);
    }
    // Touching edges don't.
    constexpr bool Overlaps(const Recti& other, bool allowInverse = false) const {
        if (allowInverse) return OrderMinMax(*this).Overlaps(OrderMinMax(other));
        return other.xMax() > x && xMax() > other.x && other.zMax() > z && zMax() > other.z;
    }
    // The same rectangle with positive sizes.
    static constexpr Recti OrderMinMax(Recti rect) {
        if (rect.width < 0) rect = {rect.xMax(), rect.z, -rect.width, rect.height};
        if (rect.height < 0) rect = {rect.x, rect.zMax(), rect.width, -rect.height};
        return rect;
    }

    friend constexpr bool operator==(const Recti&, const Recti&) = default;
    std::string ToString() const {
        return "(x:" + std::to_string(x) + ", z:" + std::to_string(z) + ", width:" + std::to_string(width) +
               ", height:" + std::to_string(height) + ")";
    }

private:
    static constexpr bool IsWithin(int32_t value, int32_t low, int32_t size, bool allowInverse) {
        if (allowInverse && size < 0) return low + size < value && value <= low;
        return low <= value && value < low + size;
    }
};

}  // namespace Vantor::Cubora
