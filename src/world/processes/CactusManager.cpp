#include "world/processes/CactusManager.h"

#include "common/Utils.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/building/IBuildManager.h"
#include "world/blocks/Is.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

void CactusManager::OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions, const std::vector<BlockData>&,
                                   const std::vector<BlockData>& newData) {
    if (Utils::IsMinigameWorld(_container->GameData()->WorldData.MultiplayerType)) return;
    for (size_t i = 0; i < positions.size(); i++)
        CheckCactus({positions[i], chunk, BlockHelper::WorldToBlockArrayPos(positions[i])}, newData[i]);
}

void CactusManager::CheckCactus(const BlockDataPosition& place, const BlockData& newBlock) const {
    const bool isCactus = newBlock.ItemId() == ItemId::Cactus, isHard = CanDestroyCactus(newBlock);
    if (!isCactus && !isHard) return;
    bool isTouched = false;
    for (const BlockDataPosition& side : place.Neighbors4()) {
        if (isHard && side.BlockData().ItemId() == ItemId::Cactus)
            Break(side.WorldPos);
        else
            isTouched |= CanDestroyCactus(side.BlockData());
    }
    if (isCactus && isTouched) Break(place.WorldPos);
}

void CactusManager::Break(Vector3i cactus) const {
    InvokeInMainThread([container = _container, cactus] {
        if (!container->World()) return;
        const BlockDataPosition place = container->World()->GetBlockDataPosition(cactus, false);
        if (place.BlockData().ItemId() != ItemId::Cactus) return;
        EvolvedBlocks changes;
        container->GeneralBuildManager()->ProcessDestroy(place, nullptr, changes, {});
        container->World()->RaiseUpdatedBlockEvents(changes);
    });
}

bool CactusManager::CanDestroyCactus(const BlockData& block) {
    using enum ItemId;
    ItemId id = block.ItemId();
    if (id == Standing_Sign) return true;
    return BlockOf(block).IsCollider() &&
           !Is::OneOf(id, Flower_Pot_Block, Redstone_Comparator, Redstone_Repeater_active, Redstone_Repeater_inactive);
}

}  // namespace Vantor::Cubora
