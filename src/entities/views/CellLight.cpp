/*
 * Turns the block and sky light of a cell into one level and one tint for a model. The level uses
 * the daylight as given, while the tint uses the daylight as seen.
 */
#include "entities/views/CellLight.h"

#include <algorithm>

#include "engine/graphics/Graphics.h"
#include "environment/DayNightTimeManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

// As the shaders light the land.
ModelLight::ModelLight(LightController::RR light, float daylight)
    : Level(static_cast<uint8_t>(std::max<float>(light.Block, light.Sky * daylight))) {
    constexpr float Full = LightController::MaxLightIntensity;
    const float sky = light.Sky * Engine::Graphics::SeenDaylight(daylight);
    // Where block light equals or outshines the seen sky, mood is 0 and alpha stays full. Once the
    // sky leads by a quarter of Full, mood reaches light.Sky.
    const float mood = light.Sky * std::clamp(4 * (sky - light.Block) / Full, 0.0f, 1.0f);
    const auto seen = static_cast<uint8_t>(std::max<float>(light.Block, sky));
    Tint = {seen, seen, seen, static_cast<uint8_t>(Full - mood)};
}

ModelLight VisualLightOf(const VoxelPtr& cell, const IServiceLocator& container) {
    const LightController::RR light = LightController::GetLightIntensity(
        cell.GetLightData(), Direction::None, cell.LocalPos(), cell.Chunk(), {}, {}, container);
    const DayNightTimeManager* sky = container.DayNightTime();
    // Without a day and night manager the sky counts as fully lit.
    return {light, sky ? sky->VisualSkyLightLevel() / DayNightTimeManager::MaxSkyLightLevel : 1};
}

}  // namespace Vantor::Cubora
