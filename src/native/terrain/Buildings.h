#pragma once
#include <array>

#include "native/terrain/Dice.h"
#include "native/terrain/Sketch.h"

namespace Vantor::NativePlugin::Terrain {

/// What the people of a land build with.
struct Style {
    uint8_t wood;                    ///< of frames, floors and fences
    std::array<uint8_t, 2> roofs;    ///< each building has one of these woods
    std::array<BlockData, 3> walls;  ///< and one of these
    BlockData base, path;
    bool hasFlatRoofs;
};

enum class BuildingKind : uint8_t { Cottage, House, TallHouse, Smithy, Library, Tower, Farm, Pen, Stall, Well, Lamp };

/// The ground that a building covers, seen with its front to the south.
struct Footprint {
    int width, depth;
};

Footprint FootprintOf(BuildingKind kind);
/// Its lowest layer takes the place of the ground's surface, but a well's shaft goes down from there.
Sketch DrawBuilding(BuildingKind kind, const Style& style, uint32_t look);
int DepthBelowGround(BuildingKind kind);

ItemId StairsOf(uint8_t wood);
ItemId GateOf(uint8_t wood);

}  // namespace Vantor::NativePlugin::Terrain
