#pragma once

#include "common/DirectionExtension.h"
#include "world/blocks/Block.h"

namespace Vantor::Cubora {

// A kind that asks its surroundings whether it may stand there, and then stays where it was put: whether it falls
// isn't asked.
class PlacedBlock : public Block {
public:
    using Block::Block;

    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = true;
        if (!CanStand(building)) return false;
        if (!building.CheckOnly) building.Position.SetBlock(building.BlockToBuild, {.Render = true});
        return true;
    }

protected:
    virtual bool CanStand(const BlockBuilding& building) const = 0;

    // The cell below, and the one that the block would take.
    static BlockData Ground(const BlockBuilding& building) { return building.Position.Down().BlockData(); }
    static BlockData Target(const BlockBuilding& building) { return building.Position.BlockData(); }
};

}  // namespace Vantor::Cubora
