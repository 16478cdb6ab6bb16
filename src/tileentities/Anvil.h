#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Anvil : public BaseTileEntity {};

}  // namespace Vantor::Cubora
