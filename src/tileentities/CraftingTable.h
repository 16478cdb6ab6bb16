#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

// Holds nothing: it gives the crafting page a place to stay near.
class CraftingTable : public BaseTileEntity {
public:
    using BaseTileEntity::BaseTileEntity;

    // Any number of players can use it at once: it notes the last one and is never claimed.
    bool Lock(IPlayerController* playerController) override {
        SetInteractPlayerController(playerController);
        return false;
    }
};

}  // namespace Vantor::Cubora
