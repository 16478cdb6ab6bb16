/*
 * Numbers the biomes within one byte, in runs with gaps between them. Taken are 0-12, 20-54,
 * 160-179 and 187, so not every byte names a biome.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

// The mutated forms have no fixed distance from their plain ones: ice_flats goes from 32 to 160,
// 128 apart, but plains from 34 to 161, 127 apart. A pair has to be matched by name, not by
// adding. Void keeps its capital because void is a C++ keyword.
NAMED_ENUM(BiomeId, uint8_t, Default = 0, Tundra = 1, Desert = 2, Taiga = 3, Savanna = 4, RainForest = 5,
           GrassDesert = 6, HotGrassDesert = 7, Forest = 8, Swamp = 9, Flat = 10, Hell = 11, Editor = 12,
           // Seas, rivers, shores and snow.
           ocean = 20, deep_ocean = 21, river = 22, beaches = 23, cold_beach = 24, stone_beach = 25,
           mushroom_island = 26, mushroom_island_shore = 27, sky = 28, Void = 29, frozen_ocean = 30, frozen_river = 31,
           ice_flats = 32, ice_mountains = 33,
           // Land.
           plains = 34, forest_hills = 35, birch_forest = 36, birch_forest_hills = 37, roofed_forest = 38,
           taiga_hills = 39, taiga_cold = 40, taiga_cold_hills = 41, redwood_taiga = 42, redwood_taiga_hills = 43,
           extreme_hills = 44, smaller_extreme_hills = 45, extreme_hills_with_trees = 46, savanna_rock = 47,
           desert_hills = 48, jungle = 49, jungle_hills = 50, jungle_edge = 51, mesa = 52, mesa_rock = 53,
           mesa_clear_rock = 54,
           // Rare forms.
           mutated_ice_flats = 160, mutated_plains = 161, mutated_forest = 162, mutated_birch_forest = 163,
           mutated_birch_forest_hills = 164, mutated_roofed_forest = 165, mutated_taiga = 166, mutated_taiga_cold = 167,
           mutated_redwood_taiga = 168, mutated_redwood_taiga_hills = 169, mutated_extreme_hills = 170,
           mutated_extreme_hills_with_trees = 171, mutated_swampland = 172, mutated_desert = 173, mutated_savanna = 174,
           mutated_savanna_rock = 175, mutated_jungle = 176, mutated_jungle_edge = 177, mutated_mesa = 178,
           mutated_mesa_rock = 179, mutated_mesa_clear_rock = 187)

}  // namespace Vantor::Orbweave
