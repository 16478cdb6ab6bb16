#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Campfire : public BaseTileEntity {
public:
    // Lights it or puts food on it; true when something happened.
    virtual bool Use(IPlayerController& playerController) = 0;
    virtual void LitUp(bool isLit) = 0;
    void DropCookingItems();
};

}  // namespace Vantor::Cubora
