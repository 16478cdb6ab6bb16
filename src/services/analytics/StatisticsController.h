#pragma once
#include <mutex>
#include <optional>
#include <vector>

#include "engine/core/Event.h"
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

    virtual void PickEntity(EntityId id, BiomeId biomeId) = 0;
    virtual void ChunkBiomeInited(BiomeId biomeId) = 0;
    virtual void ObligateSpawn(EntityId id, BiomeId biomeId) = 0;
    virtual void OnTick(int64_t tick) = 0;
};

// Counts nothing; with it the statistics are switched off.
class StatisticsControllerStab : public IStatisticsController {
public:
    std::vector<EntityStatData> PickEntityDatas, ObligateSpawnDatas;  // spare
    std::vector<Orbweave::BiomeId> ChunkBiomeInitedDatas;             // spare

    void PickEntity(EntityId, BiomeId) override {}
    void ChunkBiomeInited(BiomeId) override {}
    void ObligateSpawn(EntityId, BiomeId) override {}
    void OnTick(int64_t) override {}
};

// Reports its counts to game analytics for each minute of play, and when a world is left. A sample that would have to
// wait for another thread is dropped.
class StatisticsController : public IStatisticsController, public Engine::Subscriber {
public:
    static constexpr int64_t SendInterval = 1200;  // ticks

    // The one that counts nothing: this edition keeps no such statistics.
    static IStatisticsController& Instance();
    // Counts in every world from now on. Main thread.
    StatisticsController();

    void PickEntity(EntityId id, BiomeId biomeId) override;     // spare
    void ChunkBiomeInited(BiomeId biomeId) override;            // spare
    void ObligateSpawn(EntityId id, BiomeId biomeId) override;  // spare
    void OnTick(int64_t tick) override;                         // spare

private:
    void OnInjectedGame();  // spare
    void OnEjectedGame();   // spare
    template <class Sample>
    void Record(std::vector<Sample>& samples, Sample sample);
    void Report();  // spare

    std::mutex _lock;
    std::vector<EntityStatData> _pickEntityDatas, _obligateSpawnDatas;
    std::vector<BiomeId> _chunkBiomeInitedDatas;
    std::optional<int64_t> _lastTimeStatsSent;  // none outside a world
};

}  // namespace Vantor::Cubora
