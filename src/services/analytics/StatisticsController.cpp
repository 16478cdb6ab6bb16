/*
 * Collects samples of spawns and chunk biomes during a game and sends them as totals and grouped
 * counts. Entering a game subscribes to ticks and sets the start time; samples are kept only while
 * that time is set. OnTick sends a report when the interval has passed, and leaving the game sends
 * the rest. The sample lists and the time share one mutex, which must be held when Report is
 * called.
 */
#include "services/analytics/StatisticsController.h"

#include <algorithm>
#include <functional>

#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/Tally.h"

namespace Vantor::Cubora {

// The largest group first; equal ones in the order of their first samples.
template <class Key>
static void ReportGroups(const auto& samples, auto keyOf, DesignReports::Counted<Key> report) {
    Tally<Key> tally;
    // std::invoke accepts both a pointer to member, which picks the id or biome from a sample, and
    // std::identity, which takes the sample itself.
    for (const auto& sample : samples) tally.Add(std::invoke(keyOf, sample));
    typename Tally<Key>::Counts groups = tally.Take();
    std::ranges::stable_sort(groups, std::greater(), &std::pair<Key, int>::second);
    for (const auto& [key, count] : groups) report(key, count);
}

IStatisticsController& StatisticsController::Instance() {
    // The shared instance ignores every call, so callers need no check for whether statistics are
    // on.
    static StatisticsControllerStab none;
    return none;
}

StatisticsController::StatisticsController() {
    IServiceLocator::Current().InjectedGame().Subscribe(this, &StatisticsController::OnInjectedGame);
    IServiceLocator::Current().EjectedGame().Subscribe(this, &StatisticsController::OnEjectedGame);
}

void StatisticsController::OnInjectedGame() {
    IEngineEvents& events = *IServiceLocator::Current().EngineEvents();
    events.OnTick().Subscribe(this, &StatisticsController::OnTick);
    std::lock_guard lock(_lock);
    _lastTimeStatsSent = events.Time();
}

void StatisticsController::OnEjectedGame() {
    std::lock_guard lock(_lock);
    // Cleared under the same lock as the report, so no sample can slip in between and be carried
    // into the next game.
    _lastTimeStatsSent.reset();
    Report();
}

template <class Sample>
void StatisticsController::Record(std::vector<Sample>& samples, Sample sample) {
    // try_to_lock makes a busy lock cost a sample rather than hold up the caller.
    std::unique_lock lock(_lock, std::try_to_lock);
    if (lock && _lastTimeStatsSent) samples.push_back(sample);
}

void StatisticsController::PickEntity(EntityId id, BiomeId biomeId) {
    // The braces follow EntityStatData's field order, biome first, the reverse of the parameters.
    Record(_pickEntityDatas, {biomeId, id});
}

void StatisticsController::ChunkBiomeInited(BiomeId biomeId) {
    Record(_chunkBiomeInitedDatas, biomeId);
}

void StatisticsController::ObligateSpawn(EntityId id, BiomeId biomeId) {
    Record(_obligateSpawnDatas, {biomeId, id});
}

void StatisticsController::OnTick(int64_t tick) {
    // Only this thread writes the time.
    if (!_lastTimeStatsSent || tick - *_lastTimeStatsSent < SendInterval) return;
    std::lock_guard lock(_lock);
    _lastTimeStatsSent = tick;
    Report();
}

// Doesn't lock, since both callers already hold _lock and std::mutex can't be taken twice by one
// thread. The catch around the body keeps a std::exception from reaching the tick or game event.
void StatisticsController::Report() try {
    const GameAnalyticsController& reports = GameAnalyticsController::Instance();
    if (!_pickEntityDatas.empty()) reports.SendPickEntitySpawnEntitiesTotal(int(_pickEntityDatas.size()));
    ReportGroups(_pickEntityDatas, &EntityStatData::EntityId, reports.SendPickEntitySpawnEntityGroup);
    ReportGroups(_pickEntityDatas, &EntityStatData::BiomeId, reports.SendPickEntitySpawnBiomeGroup);

    if (!_chunkBiomeInitedDatas.empty()) reports.SendChunkBiomeInitedTotal(int(_chunkBiomeInitedDatas.size()));
    ReportGroups(_chunkBiomeInitedDatas, std::identity(), reports.SendChunkBiomeInitedGroup);

    if (!_obligateSpawnDatas.empty()) reports.SendObligateSpawnEntitiesTotal(int(_obligateSpawnDatas.size()));
    ReportGroups(_obligateSpawnDatas, &EntityStatData::EntityId, reports.SendObligateSpawnEntityGroup);
    ReportGroups(_obligateSpawnDatas, &EntityStatData::BiomeId, reports.SendObligateSpawnBiomeGroup);

    // Cleared only after the last group is sent, since the same samples are grouped by entity and
    // by biome.
    _pickEntityDatas.clear();
    _chunkBiomeInitedDatas.clear();
    _obligateSpawnDatas.clear();
} catch (const std::exception& error) {
    DebugVantor::LogWarning(std::string("Exception caught at StatisticsController:\n") + error.what());
}

}  // namespace Vantor::Cubora
