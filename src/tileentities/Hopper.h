#pragma once

#include "tileentities/Dropper.h"

namespace Vantor::Cubora {

class Hopper : public Dropper {};

}  // namespace Vantor::Cubora
