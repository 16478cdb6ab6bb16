#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class Furnace : public ITileEntity {};

}  // namespace Vantor::Cubora
