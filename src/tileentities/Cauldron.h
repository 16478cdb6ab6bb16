#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Item;

class Cauldron : public BaseTileEntity {
public:
    // What the item does to the cauldron, or the other way round; true when something happened.
    virtual bool Use(IPlayerController& player, Item& item) = 0;
};

}  // namespace Vantor::Cubora
