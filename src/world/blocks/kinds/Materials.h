#pragma once

#include "common/Vector3Extension.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "player/IPlayerController.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockActions.h"
#include "world/processes/FarmHelper.h"
#include "world/processes/PortalManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// What a material does in whatever shape it comes: as a full block or as a slope.

// Lights the portal of a frame before it lights a fire.
template <class Base>
class Obsidian : public Base {
public:
    using Base::Base;

    bool Ignite(IPlayerController* playerController, const BlockData& blockData, Vector3i blockWorldPos,
                Engine::Vector3 normal, IServiceLocator& container) const override {
        if (!Rules::PortalsWork(*container.GameData())) return false;
        if (playerController && !BlockActions::IsHolding(playerController, ItemId::Flint_and_Steel)) return false;
        if (!container.PortalManager()->ActivatePortal(blockWorldPos + Utils::ToV3i(normal)))
            return Base::Ignite(playerController, blockData, blockWorldPos, normal, container);
        if (playerController) playerController->UseItemInHand(false, ItemAction::Using, BlockDatas::AirBlock);
        return true;
    }
};

// Hardens when it is placed into a liquid.
template <class Base, ItemId Hardened>
class ConcretePowder : public Base {
public:
    using Base::Base;

    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        BlockBuilding hardened = building;
        ItemId target = building.Container.World()->GetBlock(building.Position.WorldPos).ItemId();
        if (target == ItemId::Flowing_Water || target == ItemId::Flowing_Lava)
            hardened.BlockToBuild.SetItemId(Hardened);
        return Base::Build(hardened, sendChanges);
    }
};

// Earth that grows grass on bone meal and is tilled with a hoe.
class BlockSoil : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        return Block::Use(playerController, blockWorldPos, normal, container) ||
               FarmHelper::TryUseBoneMeal(playerController, blockWorldPos, container) ||
               (playerController && Farm(*playerController, blockWorldPos, container));
    }
};

}  // namespace Vantor::Cubora
