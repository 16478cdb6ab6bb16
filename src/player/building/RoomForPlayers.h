#pragma once
#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;

// Nobody is built in.
namespace Helper {

// Whether a block would stand inside somebody who plays along in a hosted world.
bool IsBuildingOnPlayer(IServiceLocator& container, Vector3i buildPosition);
// Whether a block at `buildPosition` would stand inside a player.
bool IsBuildingOnPlayer(Engine::Vector3 playerPosition, Vector3i buildPosition);

}  // namespace Helper

}  // namespace Vantor::Cubora
