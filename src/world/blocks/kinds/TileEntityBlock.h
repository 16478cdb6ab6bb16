#pragma once

#include "frame/services/IServiceLocator.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntity.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/kinds/PlacedBlock.h"

namespace Vantor::Cubora {

// Registers the tile entity of a block that was just written: the one that came with it, or a new one.
inline void RegisterTileEntity(const BlockBuilding& building) {
    IBaseTileEntityManager& manager =
        *building.Container.TileEntityManager()->GetTileEntityManager(building.BlockToBuild.ItemId());
    Vector3i place = building.Position.WorldPos;
    if (building.TileEntity)
        manager.RegisterEntity(building.TileEntity, place, building.TileEntity->TileName());
    else
        manager.RegisterEntity(place, building.EntityName);
}

// A kind that keeps more than its cell.
class TileEntityBlock : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        if (!PlacedBlock::Build(building, sendChanges)) return false;
        if (!building.CheckOnly) RegisterTileEntity(building);
        return true;
    }

protected:
    bool CanStand(const BlockBuilding&) const override { return true; }
};

}  // namespace Vantor::Cubora
