#pragma once
#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IPlayerController;
class IServiceLocator;

// Nobody is built in.
namespace Helper {

// Whether a block would stand inside somebody who plays along in a hosted world.
bool IsBuildingOnPlayer(IServiceLocator& container, Vector3i buildPosition);
// Whether a block at `buildPosition` would stand inside a player, or close to one.
bool IsBuildingOnPlayer(Engine::Vector3 playerPosition, Vector3i buildPosition);
// Whether it would touch this player's body.
bool IsBuildingOnPlayer(const IPlayerController& player, Vector3i buildPosition);

}  // namespace Helper

}  // namespace Vantor::Cubora
