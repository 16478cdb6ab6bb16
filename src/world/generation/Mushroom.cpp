/*
 * Decides from the block below and the light whether a mushroom may stand in a cell, and which
 * cells suit mycelium. CanSetMushroom adds to CanMushroomStayHere that the cell must be air;
 * CheckMushroom uses the same test to break a mushroom that has lost its place.
 */
#include "world/generation/Mushroom.h"

#include "common/Utils.h"
#include "engine/core/Object.h"
#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/CatalogueItems.h"
#include "player/building/IBuildManager.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/CellAccess.h"

namespace Vantor::Cubora::Utils::Mushroom {

constexpr int MaxLightLevel = 12, BrightestSky = 14;
constexpr uint8_t Podzol = 2;

bool IsBlockUnderMushroomSuitable(const BlockDataPosition& data) {
    Orbweave::BlockData cell = data.BlockData();
    const Block& block = BlockSet::GetBlock(cell.ItemId(), cell.DecorId());
    // Refused by id, even where height and shape would pass.
    bool snow = cell.ItemId() == ItemId::Snow || cell.ItemId() == ItemId::Snow_Block;
    return cell.GetHeight() == 15 && !block.IsTransparent() && block.IsCollider() && block.IsCube() && !snow;
}

bool IsLinghtingLevelSuitable(const BlockDataPosition& data, IServiceLocator& container) {
    Orbweave::BlockData below = data.Down().BlockData();
    if (below.ItemId() == ItemId::Mycelium || (below.ItemId() == ItemId::Dirt && below.DecorId() == Podzol))
        return true;
    IGameSettings* settings = container.GameSettings();
    // Low devices go by height instead of light: where GetHeight gives 70, a mushroom at 69 may
    // stay and one at 70 may not.
    if (settings && settings->GetPerformance() <= DevicePerformance::Low) return data.InChunkPos.y < GetHeight(data);
    const LightData light = GetLightData(data);
    // A sky light above 14 fails whatever LessOrEqual would answer.
    return light.SkyLight() <= BrightestSky && LessOrEqual(light, MaxLightLevel, container);
}

bool CanMushroomStayHere(const BlockDataPosition& data, IServiceLocator& container) {
    return IsBlockUnderMushroomSuitable(data.Down()) && IsLinghtingLevelSuitable(data, container);
}

bool CanSetMushroom(const BlockDataPosition& data, IServiceLocator& container) {
    return data.BlockData().ItemId() == ItemId::Air && CanMushroomStayHere(data, container);
}

bool CheckMushroom(EvolvedBlocks& evolved, const BlockDataPosition& data, IServiceLocator& container, bool checkOnly) {
    if (CanMushroomStayHere(data, container)) return false;
    if (checkOnly) return true;
    // Read before Dig takes the block away, because the drop needs its id.
    Orbweave::BlockData cell = data.BlockData();
    // `drop` is off because the task below drops the item itself.
    container.GeneralBuildManager()->Dig(evolved, data.WorldPos, nullptr, {.drop = false});
    ScheduleToMainThread([cell, position = data.WorldPos] {
        // Asked for anew, since the game may have ended before this task runs.
        IServiceLocator* locator = IServiceLocator::Instance();
        if (locator && locator->DropManager())
            locator->DropManager()->DropItem(position, GetItemClone(cell.ItemId(), cell.DecorId()));
    });
    return true;
}

bool IsValidLightForMycelium(const BlockDataPosition& data, int value, IServiceLocator& container) {
    return MoreOrEqual(GetLightData(data), value, container);
}

bool IsValidBlockForMycelium(const BlockDataPosition& data) {
    // Goes by id alone, so podzol counts as dirt too.
    ItemId id = data.BlockData().ItemId();
    return id == ItemId::Dirt || id == ItemId::Farmland;
}

}  // namespace Vantor::Cubora::Utils::Mushroom
