#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

// Also the contents of dispensers and hoppers.
class Dropper : public BaseTileEntity {
public:
    using BaseTileEntity::BaseTileEntity;
};

}  // namespace Vantor::Cubora
