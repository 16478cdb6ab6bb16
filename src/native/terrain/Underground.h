#pragma once
#include "native/terrain/Villages.h"

namespace Vantor::NativePlugin::Terrain {

/// Tunnels of an abandoned mine.
struct Mine {
    struct Tunnel {
        Box box;  ///< three cells wide
        int y;    ///< of its floor's air
        bool isAlongX;
        uint32_t look;
    };
    std::vector<Tunnel> tunnels;

    void Draw(Canvas& canvas) const;
};

/// Around the place, never more than 100 blocks away.
Mine PlanMine(Dice& dice, const Landscape& land, int x, int z);

/// A small room under the ground with a spawner, if the column has a fitting cave.
void AddDungeon(Canvas& canvas, const Ground& ground, uint64_t seed);

}  // namespace Vantor::NativePlugin::Terrain
