#include "world/blocks/BlockActions.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::BlockActions {

bool IsHolding(const IPlayerController* playerController, ItemId itemId) {
    std::shared_ptr<Item> item = playerController ? playerController->ItemInHand() : nullptr;
    return item && item->ItemId == itemId;
}

void SpendItemInHand(IPlayerController& playerController, IServiceLocator& container) {
    if (container.GameData()->WorldData.GameType == GameType::Creative) return;
    playerController.Backpack().RemoveItem(*playerController.ItemInHand(), 1, true, true, true);
}

void Announce(const BlockDataPosition& position, const BlockData& oldData, const BlockData& newData,
              IServiceLocator& container) {
    container.World()->RiseOnBlockChanged(position.Chunk, {position.WorldPos}, {oldData}, {newData}, true, true);
}

void Change(const BlockDataPosition& position, const BlockData& newData, IServiceLocator& container) {
    BlockData oldData = position.SetBlock(newData, true, false, false);
    Announce(position, oldData, newData, container);
}

bool PlantNetherWart(IPlayerController* playerController, Vector3i blockWorldPos, IServiceLocator& container) {
    if (!IsHolding(playerController, ItemId::Nether_Wart_Item)) return false;
    BlockDataPosition above = container.World()->GetBlockDataPosition(blockWorldPos, false).Up();
    if (!above.Chunk || above.BlockData().ItemId() != ItemId::Air) return false;
    Change(above, BlockData(ItemId::Nether_Wart), container);
    SpendItemInHand(*playerController, container);
    return true;
}

}  // namespace Vantor::Cubora::BlockActions
