#pragma once

#include "engine/core/Object.h"
#include "frame/services/IServiceLocator.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntity.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/kinds/PlacedBlock.h"

namespace Vantor::Cubora {

// The manager of the tile entities of what is being built, also of a block that is only planned.
inline IBaseTileEntityManager& TileEntitiesOf(const BlockBuilding& building) {
    return Engine::Need(
        building.Container.TileEntityManager()->GetTileEntityManager(building.BlockToBuild.InnerItemId()));
}

// Gives the block that was just written its tile entity: the one that it brought along, or a new one.
inline void RegisterTileEntity(const BlockBuilding& building, IBaseTileEntityManager& manager) {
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
        if (!building.CheckOnly) Register(building);
        return true;
    }

protected:
    bool CanStand(const BlockBuilding&) const override { return true; }
    // After the cell was written.
    virtual void Register(const BlockBuilding& building) const {
        RegisterTileEntity(building, TileEntitiesOf(building));
    }
};

}  // namespace Vantor::Cubora
