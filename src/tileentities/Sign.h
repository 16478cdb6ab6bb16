#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Sign : public BaseTileEntity {};

}  // namespace Vantor::Cubora
