#pragma once
#include <utility>

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

// The part of its tile that a face shows, 0 to 1 from the lower left; the whole tile unless said otherwise.
struct UvBorders {
    float MinX = 0, MaxX = 1, MinY = 0, MaxY = 1;
    // The window keeps its centre and takes the size of the face.
    bool IsSliced = false;

    static const UvBorders Default;
    static constexpr UvBorders UserScale(Engine::Vector2 min, Engine::Vector2 max) {
        return {min.x, max.x, min.y, max.y};
    }
    static constexpr UvBorders Sliced(Engine::Vector2 center) {
        return {center.x - 0.5f, center.x + 0.5f, center.y - 0.5f, center.y + 0.5f, true};
    }

    // Changes only a sliced window.
    constexpr void SetSize(Engine::Vector2 size) {
        if (!IsSliced) return;
        const Engine::Vector2 center{(MinX + MaxX) / 2, (MinY + MaxY) / 2}, half = size / 2;
        *this = {center.x - half.x, center.x + half.x, center.y - half.y, center.y + half.y, true};
    }
    constexpr void SwitchXY() {
        std::swap(MinX, MinY);
        std::swap(MaxX, MaxY);
    }
};
inline constexpr UvBorders UvBorders::Default{};

}  // namespace Vantor::Cubora
