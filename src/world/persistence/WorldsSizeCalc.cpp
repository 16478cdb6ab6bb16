/*
 * Measures the folders of downloaded worlds on a worker and keeps the results in a map that other
 * threads can ask. Making the object schedules the first round, and RecalculateSizes queues
 * another. The tasks share the map with the object and fill it world by world.
 */
#include "world/persistence/WorldsSizeCalc.h"

#include "common/PathHelper.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

// Reading worlds needs services that are made after this one, later in the same frame.
WorldsSizeCalc::WorldsSizeCalc() {
    // The task holds the sizes and not the object, so it may outlive the object.
    ScheduleToMainThread([sizes = _sizes] { QueueCalculation(sizes); });
}

void WorldsSizeCalc::RecalculateSizes() {
    QueueCalculation(_sizes);
}

void WorldsSizeCalc::QueueCalculation(std::shared_ptr<Sizes> sizes) {
    ThreadProcessor::Instance().AddTask([sizes] { CalculateSizes(*sizes); }, Priority::Low);
}

void WorldsSizeCalc::CalculateSizes(Sizes& sizes) try {
    auto isDownloaded = [](const GameData& game) { return game.WorldData.SharedInfo.IsDownloaded; };
    for (const auto& game : IServiceLocator::Current().DataCache()->GetGameDatas(isDownloaded)) {
        const WorldData& world = game->WorldData;
        const uint64_t size = PathHelper::GetFilesSize(PathHelper::WorldPath(world.WorldName, world.WorldId));
        // Taken after the slow measuring, so TryGetSize waits only while the map is changed.
        std::lock_guard lock(sizes.lock);
        sizes.byName[world.WorldName] = size;
    }
} catch (const std::exception& error) {
    // Sizes measured before the failure stay in the map.
    DebugVantor::LogError("error while calculating dir size");
    DebugVantor::LogError(error.what());
}

std::optional<uint64_t> WorldsSizeCalc::TryGetSize(const std::string& worldName) const {
    std::lock_guard lock(_sizes->lock);
    auto found = _sizes->byName.find(worldName);
    return found == _sizes->byName.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace Vantor::Cubora
