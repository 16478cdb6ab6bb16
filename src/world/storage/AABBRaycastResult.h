#pragma once

#include <compare>

#include "world/storage/SurroundingBlock.h"

namespace Vantor::Cubora {

// Where a ray met a cell or a box. Results compare by their distance alone, so that `hit == AABBRaycastResult::None`
// tells a miss; Equals compares what was hit.
struct AABBRaycastResult {
    // Empty for plain boxes.
    Cubora::SurroundingBlock SurroundingBlock;
    // Of the face.
    Engine::Vector3 Normal;
    Engine::Vector3 Point;
    float Distance = 0;

    static const AABBRaycastResult None;

    bool Equals(const AABBRaycastResult& other) const {
        return Normal == other.Normal && SurroundingBlock.BlockData() == other.SurroundingBlock.BlockData() &&
               Point == other.Point && Distance == other.Distance;
    }
    friend bool operator==(const AABBRaycastResult& a, const AABBRaycastResult& b) { return a.Distance == b.Distance; }
    friend auto operator<=>(const AABBRaycastResult& a, const AABBRaycastResult& b) {
        return a.Distance <=> b.Distance;
    }
};
inline const AABBRaycastResult AABBRaycastResult::None{{}, {}, {}, -1};

}  // namespace Vantor::Cubora
