#include "services/StatisticsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

StatisticsController& StatisticsController::Instance() {
    static StatisticsController instance;
    return instance;
}
void StatisticsController::ChunkBiomeInited(BiomeId) {
    Pending("StatisticsController::ChunkBiomeInited");
}

}  // namespace Vantor::Cubora
