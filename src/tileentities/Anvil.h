#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class Anvil : public ITileEntity {};

}  // namespace Vantor::Cubora
