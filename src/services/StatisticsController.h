#pragma once
#include "shared/types/BiomeId.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Counts what is met in the world.
class StatisticsController {
public:
    static StatisticsController& Instance();

    void ChunkBiomeInited(BiomeId biomeId);
    void ObligateSpawn(EntityId id, BiomeId biomeId);
};

}  // namespace Vantor::Cubora
