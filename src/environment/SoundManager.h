/*
 * Declares the class that answers ISoundManager's calls for tools, leashes, doors, liquids, placed
 * blocks and switches, each with the place in the world. GetClip takes no position and returns a
 * clip instead.
 */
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
    void PlayExtinguish(Engine::Vector3 worldPos) override;
    void PlayDoorOpen(Engine::Vector3 worldPos) override;
    void PlayDoorClose(Engine::Vector3 worldPos) override;
    void PlayPoorWater(Engine::Vector3 worldPos, ItemId itemId) override;
    void PlayScoopWater(Engine::Vector3 worldPos, ItemId itemId) override;
    // Declaring this overload hides the interface's one for a Block in calls on a SoundManager;
    // through an ISoundManager both are found.
    void PlayBlockBuilt(Engine::Vector3 worldPos, ItemId itemId, uint8_t decorId) override;
    void PlayRedstoneMechanismSound(ItemId itemId, Engine::Vector3 worldPos, bool state) override;
    Engine::Ref<Engine::AudioClip> GetClip(SoundEntityType soundType) override;
};

}  // namespace Vantor::Cubora
