#pragma once

#include <memory>
#include "tileentities/BaseTileEntity.h"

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
