#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;

class Bed : public BaseTileEntity {
public:
    Bed(IServiceLocator& container, Vector3i foot, Vector3i head);
    Bed() = default;
};

}  // namespace Vantor::Cubora
