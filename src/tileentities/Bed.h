#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Bed : public BaseTileEntity {};

}  // namespace Vantor::Cubora
