#pragma once
#include "shared/types/BiomeId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Counts what is met in the world.
class StatisticsController {
public:
    static StatisticsController& Instance();

    void ChunkBiomeInited(BiomeId biomeId);
};

}  // namespace Vantor::Cubora
