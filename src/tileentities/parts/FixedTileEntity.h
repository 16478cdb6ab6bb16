#pragma once

#include "shared/util/Errors.h"
#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

// Of a block that nothing carries away.
class FixedTileEntity : public BaseTileEntity {
public:
    using BaseTileEntity::BaseTileEntity;

    void Move(Vector3i) final { throw InvalidOperationError("This tile entity can't be moved"); }
};

}  // namespace Vantor::Cubora
