#pragma once

#include "shared/types/BlockData.h"
#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;

struct DoorState {
    bool isLeftHinge = true;
    bool closed = true;
};

class Door : public BaseTileEntity {
public:
    Door(IServiceLocator& container, ItemId itemId, Vector3i lower, Vector3i upper, Direction face, DoorState state);
    Door() = default;

    virtual bool IsClosed() const;
    // False when a half is missing.
    virtual bool TryOpenCloseDoor();
};

}  // namespace Vantor::Cubora
