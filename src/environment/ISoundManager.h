#pragma once

#include "engine/maths/Maths.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Every sound of the game. Positions are in the world.
class ISoundManager {
public:
    virtual ~ISoundManager() = default;

    virtual void PlayFlintAndSteel(Engine::Vector3 worldPos) = 0;
    virtual void PlayFarmSound(Engine::Vector3 worldPos) = 0;
    virtual void PlayTrowelUse(Engine::Vector3 worldPos) = 0;
    virtual void PlayLeash(Engine::Vector3 worldPos) = 0;
    virtual void PlayUnleash(Engine::Vector3 worldPos) = 0;
    // A switch, plate or the like is turned on or off.
    virtual void PlayRedstoneMechanismSound(ItemId itemId, Engine::Vector3 worldPos, bool state);
};

}  // namespace Vantor::Cubora
