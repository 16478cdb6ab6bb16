/*
 * Turns stored light levels into the brightness of block faces, and chooses by the device's
 * performance how quickly light fades. For a face, the levels around it are combined first, across
 * chunk borders if need be, and then scaled between the dimension's darkness and full brightness.
 */
#include "world/storage/LightController.h"

#include "common/Utils.h"
#include "engine/core/Object.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "shared/types/DimensionType.h"
#include "shared/util/Errors.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

LightData LightAt(const Chunk& chunk, Vector3i pos, const IServiceLocator& container) {
    // Positions count from the chunk's corner; one outside is turned into a world position to find
    // its own chunk.
    if (Chunk::IsInRange(pos)) return chunk.GetLightData(pos);
    BlockDataPosition found = container.World()->GetBlockDataPosition(pos + chunk.WorldPos().Pos, false);
    return found.Chunk ? found.Chunk->GetLightData(found.InChunkPos) : LightData::Undefined;
}

}  // namespace

uint8_t LightController::SkyStep() const {
    // A larger step ends light sooner: 2 takes 8 cells from level 15 to darkness, 4 takes 4.
    return _container.GameSettings()->GetPerformance() == DevicePerformance::High ? 2 : 4;
}

uint8_t LightController::BlockStep() const {
    // Relies on the performance levels being ordered from weak to strong.
    return _container.GameSettings()->GetPerformance() <= DevicePerformance::Low ? 2 : 1;
}

uint8_t LightController::GetLightIntensityThreshold(int16_t dimType) {
    switch (static_cast<DimensionType>(dimType)) {
        case DimensionType::Upper: return LightIntensityThresholdUpper;
        case DimensionType::Nether: return LightIntensityThresholdNether;
        default: throw ArgumentError("Unexpected argument value: dimType");
    }
}

LightController::RR LightController::ComputeLightSimple(Direction dir) {
    return {0, Utils::ToLuminance(dir)};
}

LightController::RR LightController::GetLightIntensity(LightData originLightData, Direction dir, Vector3i pos,
                                                       const Chunk* chunk, Vector3i p1, Vector3i p2,
                                                       const IServiceLocator& container) {
    if (!chunk) return ComputeLightSimple(dir);
    float sky = originLightData.SkyLight(), block = originLightData.BlockLight();
    if (dir != Direction::None) {
        LightData before = LightAt(*chunk, pos + Utils::ToV3i(dir), container);
        sky = std::max<float>(sky, before.SkyLight());
        block = std::max<float>(block, before.BlockLight());
    }
    if (dir == Direction::Up) {
        // Together with the level found above, these make four cells around the corner, hence the
        // quarter: 15, 15, 15 and 0 give 11.25.
        for (Vector3i corner : {p1, p2, p2 + p1}) {
            LightData light = LightAt(*chunk, pos + Vector3i::Up + corner, container);
            sky += light.SkyLight();
            block += light.BlockLight();
        }
        sky *= 0.25f;
        block *= 0.25f;
    }
    // From the threshold for darkness to 255 for full light, less for faces turned away from the sky.
    float threshold = GetLightIntensityThreshold(chunk->WorldPos().Dimension);
    float slope = (MaxLightIntensity - threshold) / MaxSkyLight, luminance = Utils::ToLuminance(dir);
    // In the upper dimension the threshold is 10, so half of MaxSkyLight gives 132.5 before
    // luminance; a luminance of 204 makes that 106. The clamp keeps dim or turned-away faces from
    // falling below the threshold.
    auto brightness = [&](float level) {
        return static_cast<uint8_t>(std::clamp((level * slope + threshold) * luminance / 255, threshold, 255.0f));
    };
    return {brightness(block), brightness(sky)};
}

}  // namespace Vantor::Cubora
