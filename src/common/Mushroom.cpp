/*
 * Decides whether a mushroom may stand in a cell, from the block below and the light in the cell,
 * and removes one that may not. CanSetMushroom asks before placing, CheckMushroom afterwards; both
 * rest on CanMushroomStayHere. The mycelium tests at the end share the same light helpers.
 */
#include "common/Mushroom.h"

#include "common/ThreadProcessorExtentions.h"
#include "common/Utils.h"
#include "engine/core/Object.h"
#include "entities/ai/IDropManager.h"
#include "environment/DayNightTimeManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/building/IBuildManager.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora::Utils::Mushroom {

constexpr int MaxLightLevel = 12, BrightestSky = 14;
constexpr uint8_t Podzol = 2;

// The cell's sky light as much as it counts at this time of day.
static int ScaledSkyLight(LightData light, IServiceLocator& container) {
    DayNightTimeManager* dayNight = container.DayNightTime();
    // Without a day and night manager the sky counts in full. At a level of 0.5 a sky light of 14
    // counts as 7.
    float level = dayNight ? dayNight->SkyLightLevel() / 15 : 1;
    return Engine::RoundToInt(level * static_cast<float>(light.SkyLight()));
}

static LightData LightOf(const BlockDataPosition& data) {
    return data.Chunk ? data.Chunk->GetLightData(data.InChunkPos) : LightData();
}

bool IsBlockUnderMushroomSuitable(const BlockDataPosition& data) {
    Orbweave::BlockData cell = data.BlockData();
    const Block& block = BlockSet::GetBlock(cell.ItemId(), cell.DecorId());
    // Snow is refused even where it passes all the other tests.
    bool snow = cell.ItemId() == ItemId::Snow || cell.ItemId() == ItemId::Snow_Block;
    return cell.GetHeight() == 15 && !block.IsTransparent() && block.IsCollider() && block.IsCube() && !snow;
}

bool IsLinghtingLevelSuitable(const BlockDataPosition& data, IServiceLocator& container) {
    // Mycelium and podzol carry mushrooms in any light, so they are tested before the light is
    // read.
    Orbweave::BlockData below = data.Down().BlockData();
    if (below.ItemId() == ItemId::Mycelium || (below.ItemId() == ItemId::Dirt && below.DecorId() == Podzol))
        return true;
    IGameSettings* settings = container.GameSettings();
    if (settings && settings->GetPerformance() <= DevicePerformance::Low) {
        // On low settings the light values aren't used: a cell below the top of its column will
        // do, and one without a chunk won't.
        return data.Chunk && data.InChunkPos.y < data.Chunk->GetHeight(data.InChunkPos.x, data.InChunkPos.z);
    }
    LightData light = LightOf(data);
    // The unscaled sky light is tested as well, so a cell with 15 is refused even at night. With
    // 14 it depends on the hour: at full level 14 exceeds 12, at half level 7 passes.
    return light.SkyLight() <= BrightestSky && light.BlockLight() <= MaxLightLevel &&
           ScaledSkyLight(light, container) <= MaxLightLevel;
}

bool CanMushroomStayHere(const BlockDataPosition& data, IServiceLocator& container) {
    return IsBlockUnderMushroomSuitable(data.Down()) && IsLinghtingLevelSuitable(data, container);
}

bool CanSetMushroom(const BlockDataPosition& data, IServiceLocator& container) {
    return data.BlockData().ItemId() == ItemId::Air && CanMushroomStayHere(data, container);
}

// True means that the mushroom can't stay. With `checkOnly` the world is left as it is.
bool CheckMushroom(const BlockDataPosition& data, IServiceLocator& container, bool checkOnly) {
    if (CanMushroomStayHere(data, container)) return false;
    if (checkOnly) return true;
    // A copy taken before the block is destroyed, since the drop needs its item afterwards.
    Orbweave::BlockData cell = data.BlockData();
    Engine::Need(container.GeneralBuildManager()).ProcessDestroy(data, cell, true, false);
    // Runs later, so it captures values only and looks the services up anew; if they are gone by
    // then, nothing drops.
    ScheduleToMainThread([cell, position = Utils::ToV3(data.WorldPos)] {
        IServiceLocator* locator = IServiceLocator::Instance();
        if (locator && locator->DropManager())
            locator->DropManager()->Drop(position, ItemSet::GetItemClone(cell.ItemId(), cell.DecorId()));
    });
    return true;
}

bool IsValidLightForMycelium(const BlockDataPosition& data, int value, IServiceLocator& container) {
    LightData light = LightOf(data);
    return light.BlockLight() >= value || ScaledSkyLight(light, container) >= value;
}

bool IsValidBlockForMycelium(const BlockDataPosition& data) {
    ItemId id = data.BlockData().ItemId();
    return id == ItemId::Dirt || id == ItemId::Farmland;
}

}  // namespace Vantor::Cubora::Utils::Mushroom
