#pragma once

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class BrewingStand : public BaseTileEntity {};

}  // namespace Vantor::Cubora
