#pragma once

#include "frame/services/IServiceLocator.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntity.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/kinds/PlacedBlock.h"

namespace Vantor::Cubora {

// Gives the block that was just written its tile entity: the existing one or a new one.
inline void RegisterTileEntity(const BlockBuilding& building, const std::shared_ptr<ITileEntity>& existing) {
    IBaseTileEntityManager* manager =
        building.Container.TileEntityManager()->GetTileEntityManager(building.BlockToBuild.ItemId());
    if (!manager) return;
    Vector3i place = building.Position.WorldPos;
    if (existing)
        manager->RegisterEntity(existing, place, existing->TileName());
    else
        manager->RegisterEntity(place, building.EntityName);
}

// A kind that keeps more than its cell.
class TileEntityBlock : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        if (!PlacedBlock::Build(building, sendChanges)) return false;
        if (!building.CheckOnly) RegisterTileEntity(building, building.TileEntity);
        return true;
    }

protected:
    bool CanStand(const BlockBuilding&) const override { return true; }
};

}  // namespace Vantor::Cubora
