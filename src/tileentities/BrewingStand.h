#pragma once

#include <memory>
#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Item;

class BrewingStand : public BaseTileEntity {
public:
    // Its slots; null while empty.
    std::shared_ptr<Item> LeftBottle() const;
    std::shared_ptr<Item> MiddleBottle() const;
    std::shared_ptr<Item> RightBottle() const;
    std::shared_ptr<Item> Ingredient() const;
};

}  // namespace Vantor::Cubora
