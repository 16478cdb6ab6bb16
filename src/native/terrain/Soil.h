#pragma once
#include "native/terrain/Canvas.h"
#include "native/terrain/Ground.h"

namespace Vantor::NativePlugin::Terrain {

/// Turns bare ground into rock, earth, sand, water and ores.
void LaySoil(Canvas& canvas, const Ground& ground, uint64_t seed, bool isFlat);

}  // namespace Vantor::NativePlugin::Terrain
