#include "tileentities/TileContents.h"

#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

void TileContents::Spill(const ITileEntity* entity, Vector3i cell, IServiceLocator& container) {
    if (!entity) return;
    for (const auto& stack : entity->Contents())
        if (stack && stack->StackCount() > 0) container.DropManager()->DropItem(cell, stack->Clone());
}

bool TileContents::AreAllThatChanged(const std::vector<BlockData>& before, const std::vector<BlockData>& now) {
    return now.size() == 1 && before == now && ITileEntityManager::IsTileEntity(now.front().ItemId());
}

}  // namespace Vantor::Cubora
