#pragma once

#include "tileentities/BaseTileEntity.h"
#include <memory>

namespace Vantor::Cubora {

class Backpack;
// Also the contents of dispensers and hoppers.
class Dropper : public BaseTileEntity {
public:
    using BaseTileEntity::BaseTileEntity;
    // What it holds.
    std::shared_ptr<Backpack> Inventory() const;
};

}  // namespace Vantor::Cubora
