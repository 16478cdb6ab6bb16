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
void StatisticsController::ObligateSpawn(EntityId, BiomeId) {
    Pending("StatisticsController::ObligateSpawn");
}

}  // namespace Vantor::Cubora
