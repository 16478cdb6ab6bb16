/*
 * Turns a tap into an answer about the player or into a written block. The questions accept a
 * missing player and then say no or null. A change runs through PlaceFromHand, which writes the
 * cell, takes the payment and passes the old and the new block to Announce; it needs a player and
 * a filled hand, which its caller checks first.
 */
#include "world/blocks/BlockActions.h"

#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "network/p2p/ChangeOutbox.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::BlockActions {

bool IsHolding(const IPlayerController* playerController, ItemId itemId) {
    std::shared_ptr<Item> item = playerController ? playerController->ItemInHand() : nullptr;
    return item && item->ItemId == itemId;
}

const IEffectManager* EffectsOf(const IPlayerController* playerController) {
    return playerController ? playerController->PlayerMob().Effects() : nullptr;
}

bool IsPlacingAgainst(const IPlayerController* playerController) {
    return playerController && playerController->PlayerMob().IsSneaking() && playerController->ItemInHand();
}

bool IsDesigning(const IPlayerController* playerController, IServiceLocator& container) {
    const GameData& game = *container.GameData();
    return IsHolding(playerController, ItemId::Hammer) && game.WorldData.GameType == GameType::Creative &&
           Rules::MayMakeFurniture(game);
}

void Announce(const BlockDataPosition& position, const BlockData& oldData, const BlockData& newData,
              IServiceLocator& container) {
    // The world takes lists here, so the single cell goes in as lists of one entry each.
    container.World()->RiseOnBlockChanged(position.Chunk, {position.WorldPos}, {oldData}, {newData});
}

void PlaceFromHand(const BlockDataPosition& position, const BlockData& newData, IPlayerController& playerController,
                   IServiceLocator& container) {
    // SetBlock hands back the block that stood there, which Announce needs and the cell no longer
    // holds.
    BlockData oldData = position.SetBlock(newData, {.Render = true});
    if (container.GameData()->WorldData.GameType != GameType::Creative) {
        // The item is dereferenced below, so the hand must not be empty; PlantNetherWart ensures
        // that through IsHolding.
        const std::shared_ptr<Item> item = playerController.ItemInHand();
        // Comes before RemoveItem, so that the item is noted before one is taken.
        ChangeOutbox::NotePaid({position.Address()}, item.get());
        playerController.Backpack().RemoveItem(*item, 1);
    }
    Announce(position, oldData, newData, container);
}

bool PlantNetherWart(IPlayerController* playerController, Vector3i blockWorldPos, IServiceLocator& container) {
    if (!IsHolding(playerController, ItemId::Nether_Wart_Item)) return false;
    BlockDataPosition above = container.World()->GetBlockDataPosition(blockWorldPos, false).Up();
    // The chunk is tested before the cell is read. The block below isn't examined, so whether it
    // suits the plant is up to the caller.
    if (!above.Chunk || above.BlockData().ItemId() != ItemId::Air) return false;
    PlaceFromHand(above, BlockData(ItemId::Nether_Wart), *playerController, container);
    return true;
}

}  // namespace Vantor::Cubora::BlockActions
