#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class Door : public ITileEntity {
public:
    virtual bool IsClosed() const = 0;
};

}  // namespace Vantor::Cubora
