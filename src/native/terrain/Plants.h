#pragma once
#include "native/terrain/Canvas.h"
#include "native/terrain/Ground.h"

namespace Vantor::NativePlugin::Terrain {

/// Grass, flowers and everything else that fits into one cell of the surface, and snow on top of all.
void PlantSurface(Canvas& canvas, const Ground& ground, uint64_t seed);
void CoverWithSnow(Canvas& canvas, const Ground& ground, uint64_t seed);

}  // namespace Vantor::NativePlugin::Terrain
