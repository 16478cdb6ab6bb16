#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/maths/Maths.h"
#include "shared/types/Direction.h"

namespace Vantor::Cubora {

using namespace Orbweave;

namespace Utils {

// The turn of what faces this way.
Engine::Vector3 ToEuler(Direction direction);

}  // namespace Utils

}  // namespace Vantor::Cubora
