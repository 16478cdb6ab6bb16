#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class Bed : public ITileEntity {};

}  // namespace Vantor::Cubora
