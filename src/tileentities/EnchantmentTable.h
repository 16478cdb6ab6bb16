#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class EnchantmentTable : public BaseTileEntity {};

}  // namespace Vantor::Cubora
