#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class BrewingStand : public ITileEntity {};

}  // namespace Vantor::Cubora
