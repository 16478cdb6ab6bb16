#pragma once
#include <cstddef>
#include <tuple>

#include "blueprints/BlueprintRotation.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// The geometry of a blueprint's box. Its cells lie in one order everywhere: z fastest, then x, then the layers upwards.
namespace CellBox {

// Sizes are stored with a byte an axis.
constexpr int LongestEdge = 255;

constexpr bool IsValid(Vector3i size) {
    return size.x >= 0 && size.y >= 0 && size.z >= 0 && size.x <= LongestEdge && size.y <= LongestEdge &&
           size.z <= LongestEdge;
}
constexpr size_t Volume(Vector3i size) {
    return static_cast<size_t>(size.x * size.y * size.z);
}
constexpr bool Contains(Vector3i size, Vector3i cell) {
    return cell.x >= 0 && cell.y >= 0 && cell.z >= 0 && cell.x < size.x && cell.y < size.y && cell.z < size.z;
}
constexpr size_t IndexOf(Vector3i size, Vector3i cell) {
    return static_cast<size_t>(cell.z + size.z * (cell.x + size.x * cell.y));
}
void ForEach(Vector3i size, auto visit) {
    for (int y = 0; y < size.y; y++)
        for (int x = 0; x < size.x; x++)
            for (int z = 0; z < size.z; z++) visit(Vector3i(x, y, z));
}
struct Order {
    bool operator()(Vector3i a, Vector3i b) const { return std::tie(a.y, a.x, a.z) < std::tie(b.y, b.x, b.z); }
};

// Where a cell lies from the corner that the box is turned about.
constexpr Vector3i Turn(Vector3i cell, BlueprintRotation rotation) {
    switch (rotation) {
        case BlueprintRotation::Degree90: return {cell.z, cell.y, -cell.x};
        case BlueprintRotation::Degree180: return {-cell.x, cell.y, -cell.z};
        case BlueprintRotation::Degree270: return {-cell.z, cell.y, cell.x};
        default: return cell;
    }
}
constexpr BlueprintRotation Inverse(BlueprintRotation rotation) {
    return static_cast<BlueprintRotation>((4 - static_cast<int>(rotation)) % 4);
}

constexpr int32_t Pack(Vector3i size) {
    return size.x << 16 | size.y << 8 | size.z;
}
constexpr Vector3i Unpack(int32_t packed) {
    return {packed >> 16 & 255, packed >> 8 & 255, packed & 255};
}

}  // namespace CellBox

}  // namespace Vantor::Cubora
