#pragma once

#include <memory>
#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Item;

class Furnace : public BaseTileEntity {
public:
    // Its slots; null while empty.
    std::shared_ptr<Item> Ingredient() const;
    std::shared_ptr<Item> Fuel() const;
    std::shared_ptr<Item> Product() const;
    std::shared_ptr<Item> AdditionalFuel() const;
};

}  // namespace Vantor::Cubora
