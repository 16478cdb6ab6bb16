#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Door : public BaseTileEntity {
public:
    virtual bool IsClosed() const = 0;
    // False when a half is missing.
    virtual bool TryOpenCloseDoor() = 0;
};

}  // namespace Vantor::Cubora
