#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class EnchantmentTable : public ITileEntity {};

}  // namespace Vantor::Cubora
