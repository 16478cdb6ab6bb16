#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class Chest : public ITileEntity {
public:
    // Gathers the contents of a double chest in one of its halves.
    virtual void CheckNeighbour() = 0;
    // Whether something above keeps the lid shut.
    virtual bool GetClosed() = 0;
};

}  // namespace Vantor::Cubora
