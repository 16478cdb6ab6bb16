#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Furnace : public BaseTileEntity {};

}  // namespace Vantor::Cubora
