#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;

// Bows, crossbows, tridents and what is thrown.
class PlayerShootingController {
public:
    PlayerShootingController(IServiceLocator& container, ClientPlayerController& player);

    // A press ends.
    void ShootOnBuildBlock(float holdDuration, Engine::Vector3 direction);
    // A press goes on; true when it belongs to a weapon.
    bool TryShootOnDigBlock(float holdDuration, Engine::Vector3 direction);
    bool TryToThrow(Engine::Vector3 direction);
    void PointerUp();
};

}  // namespace Vantor::Cubora
