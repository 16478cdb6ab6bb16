#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class PistonEngine : public BaseTileEntity {};

}  // namespace Vantor::Cubora
