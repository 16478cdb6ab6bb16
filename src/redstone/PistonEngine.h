#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class PistonEngine : public BaseTileEntity {
public:
    // Its head or its base was broken.
    void DestroyHead();
};

}  // namespace Vantor::Cubora
