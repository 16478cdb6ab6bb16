#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

// Every sound of the game. Positions are in the world.
class ISoundManager {
public:
    virtual ~ISoundManager() = default;

    virtual void PlayFlintAndSteel(Engine::Vector3 worldPos) = 0;
    virtual void PlayFarmSound(Engine::Vector3 worldPos) = 0;
    virtual void PlayTrowelUse(Engine::Vector3 worldPos) = 0;
    virtual void PlayLeash(Engine::Vector3 worldPos) = 0;
    virtual void PlayUnleash(Engine::Vector3 worldPos) = 0;
};

}  // namespace Vantor::Cubora
