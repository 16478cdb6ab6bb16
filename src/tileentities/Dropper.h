#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

// Also the contents of dispensers and hoppers.
class Dropper : public ITileEntity {};

}  // namespace Vantor::Cubora
