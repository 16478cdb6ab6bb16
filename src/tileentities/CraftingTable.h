#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class CraftingTable : public ITileEntity {};

}  // namespace Vantor::Cubora
