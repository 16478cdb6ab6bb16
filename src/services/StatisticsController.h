#pragma once
#include "world/generation/BiomeId.h"

namespace Vantor::Cubora {

// Counts what is met in the world.
class StatisticsController {
public:
    static StatisticsController& Instance();

    void ChunkBiomeInited(BiomeId biomeId);
};

}  // namespace Vantor::Cubora
