#pragma once
#include <vector>

#include "shared/types/BiomeId.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct EntityStatData {
    Orbweave::BiomeId BiomeId{};
    Orbweave::EntityId EntityId{};
};

// Counts what is met in the world. Any thread.
class IStatisticsController {
public:
    virtual ~IStatisticsController() = default;

    // Since the last report.
    std::vector<EntityStatData> PickEntityDatas, ObligateSpawnDatas;
    std::vector<BiomeId> ChunkBiomeInitedDatas;

    virtual void PickEntity(EntityId id, BiomeId biomeId) = 0;
    virtual void ChunkBiomeInited(BiomeId biomeId) = 0;
    virtual void ObligateSpawn(EntityId id, BiomeId biomeId) = 0;
    virtual void OnTick(int64_t tick) = 0;
};

// Counts nothing; it stands in while there is no collector.
class StatisticsControllerStab : public IStatisticsController {
public:
    void PickEntity(EntityId, BiomeId) override {}
    void ChunkBiomeInited(BiomeId) override {}
    void ObligateSpawn(EntityId, BiomeId) override {}
    void OnTick(int64_t) override {}
};

class StatisticsController {
public:
    static IStatisticsController& Instance();
};

}  // namespace Vantor::Cubora
