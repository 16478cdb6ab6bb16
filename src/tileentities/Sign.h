#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class Sign : public ITileEntity {};

}  // namespace Vantor::Cubora
