#pragma once
#include "environment/ISoundManager.h"

namespace Vantor::Cubora {

// The game's own.
class SoundManager : public ISoundManager {
public:
    SoundManager();
    void PlayFlintAndSteel(Engine::Vector3 worldPos) override;
    void PlayFarmSound(Engine::Vector3 worldPos) override;
    void PlayTrowelUse(Engine::Vector3 worldPos) override;
    void PlayLeash(Engine::Vector3 worldPos) override;
    void PlayUnleash(Engine::Vector3 worldPos) override;
};

}  // namespace Vantor::Cubora
