#pragma once

#include <vector>
#include "entities/ai/SpawnManagerExtentions.h"
#include "shared/types/BiomeId.h"
#include "shared/types/LevelDifficulty.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The kinds of this edition that nature brings forth there. With the old generator, farm animals live in every biome.
std::vector<EntityId> GetPossibleSpawns(bool isNewGenerator, LevelDifficulty difficulty, MobType mobType,
                                        BiomeId biomeId, int16_t dimType);

}  // namespace Vantor::Cubora
