/*
 * Names thirteen biomes and gives each a fixed number that fits in one byte.
 */
#pragma once
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

NAMED_ENUM(BiomeId, uint8_t, Default = 0, Tundra = 1, Desert = 2, Taiga = 3, Savanna = 4, RainForest = 5,
           GrassDesert = 6, HotGrassDesert = 7, Forest = 8, Swamp = 9, Flat = 10, Hell = 11, Editor = 12)

}  // namespace Vantor::Cubora
