#pragma once
#include <vector>

#include "native/terrain/Canvas.h"

namespace Vantor::NativePlugin::Terrain {

enum class TreeKind : uint8_t {
    None,
    Oak,
    BigOak,
    SwampOak,
    Birch,
    Spruce,
    Pine,
    GiantSpruce,
    Jungle,
    GiantJungle,
    Bush,
    Acacia,
    DarkOak,
    IceSpike,
    Boulder,
};

/// Something that grows on the ground at a place and may reach into neighbouring columns.
struct Tree {
    int x, y, z;  ///< the lowest log
    TreeKind kind;
    uint32_t seed;

    static constexpr int Reach = 8;  ///< at most this far from its trunk
    void Draw(Canvas& canvas) const;
};

}  // namespace Vantor::NativePlugin::Terrain
