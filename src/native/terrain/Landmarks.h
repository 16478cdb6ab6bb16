#pragma once
#include "native/terrain/Underground.h"
#include "native/terrain/Villages.h"

namespace Vantor::NativePlugin::Terrain {

/// The lonely buildings of the wilds. The values are bits of the version that a world is generated with.
enum class LandmarkKind : uint8_t {
    DesertPyramid = 1,
    JunglePyramid = 2,
    SwampHut = 4,
    WoodlandMansion = 8,
    Igloo = 16,
};

struct Landmark {
    LandmarkKind kind;
    Box box;
    int y;  ///< of the ground it stands on
    Direction front;
    uint32_t look;

    void Draw(Canvas& canvas) const;
};

/// What stands and lies hidden in one square of the land.
struct Wilds {
    std::vector<Landmark> landmarks;
    Mine mine;

    void AddLots(int x, int z, std::vector<Lot>& lots) const;
};

/// `village` is that of the same square, or null; `kinds` the bits of the landmarks that are built at all.
Wilds PlanWilds(uint64_t seed, const Landscape& land, int column, int row, const Village* village, int kinds);

}  // namespace Vantor::NativePlugin::Terrain
