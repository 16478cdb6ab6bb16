/*
 * Lets copies of a tile entity's contents fall into the world, and recognises block notices that
 * tell only of contents.
 */
#include "tileentities/TileContents.h"

#include "entities/ai/IDropManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/ITileEntity.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

void TileContents::Spill(const std::shared_ptr<ITileEntity>& entity, Vector3i cell, IServiceLocator& container,
                         bool stays) {
    if (!entity) return;
    // Clones are gathered under the lock and dropped after its scope ends, so DropItem doesn't run
    // inside it.
    std::vector<std::shared_ptr<Item>> falls;
    {
        const ContentsLock lock;
        // Skipped for a spill that another device asked for, which would otherwise be sent back.
        if (Rules::IsShared(*container.GameData()) && !FromOthers::Now())
            container.Network()->Peer2PeerManager()->TileEntityRpc().SendSpilled(entity, stays);
        for (const auto& stack : entity->Contents())
            if (stack && stack->StackCount() > 0) falls.push_back(stack->Clone());
    }
    for (const auto& stack : falls) container.DropManager()->DropItem(cell, stack);
}

bool TileContents::AreAllThatChanged(const std::vector<BlockData>& before, const std::vector<BlockData>& now) {
    // One unchanged cell with a tile entity's id; an empty notice or one of two cells gives false.
    return now.size() == 1 && before == now && ITileEntityManager::IsTileEntity(now.front().ItemId());
}

}  // namespace Vantor::Cubora
