/*
 * Derives the settings of the noise layers from the world's seed and, for a flat world, fills its
 * one tile on a worker. The same seed gives the same layers, because scale and offsets come from
 * one seeded generator in a fixed order. Other world types get neither tile values nor the event
 * from here.
 */
#include "world/spare/NoiseGenManager.h"

#include <random>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "frame/events/EventManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"

namespace Vantor::Cubora {

using Engine::Need;

constexpr float LeastHeightScale = 0.0001f, GreatestHeightScale = 0.0015f;

SphericalGenerator::SphericalGenerator(IServiceLocator& container) {
    // The job shares ownership of the tile, but holds the container by reference, which must still
    // exist when it runs.
    auto load = [&container, tile = _tile] {
        if (container.GameData()->WorldData.WorldType != WorldType::Flat) return;
        *tile = {.HeightValue = 0.01f};
        ScheduleToMainThread([&container] { container.EventManager()->RaiseWorldPreGenerationFinished(); });
    };
    Schedule(load, Priority::High);
}

NoiseGenManager::NoiseGenManager(int32_t version, int64_t worldSeed, IServiceLocator& container)
    : GeneratorVersion(version), SphericalGenerator(container) {
    // Keeps the low 32 bits: 4294967301 becomes 5.
    auto seed = int32_t(worldSeed);
    Engine::Log::Info("SEED = " + std::to_string(seed));
    // The standard fixes this generator's numbers, but not those of its distributions.
    std::mt19937 random{uint32_t(seed)};
    float scale = std::lerp(LeastHeightScale, GreatestHeightScale, float(random()) / float(random.max()));
    // A scale of 0.001 gives offsets from 0 to 999.
    auto offset = [&] { return int32_t(random() % uint32_t(Engine::RoundToInt(1 / scale))); };

    Terrain = {{seed, 35, 120, offset(), offset(), scale}};
    Tree = {{seed, 0, 0, 0, 0, 0.1f}};
    Cave = {{seed, 0, 0, 200, 0, 0.01f}};
    Decoration = {{seed, 0, 0, 0, 0, 0.1f}};
}

}  // namespace Vantor::Cubora
