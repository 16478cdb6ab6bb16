#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/maths/Maths.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

enum class SoundEntityType { None = 0, BowShoot = 1, Explode = 2, Hurt = 3, Fuse = 4, Tame = 5 };

// Every sound of the game. Positions are in the world.
class ISoundManager {
public:
    virtual ~ISoundManager() = default;

    virtual void PlayFlintAndSteel(Engine::Vector3 worldPos) = 0;
    virtual void PlayFarmSound(Engine::Vector3 worldPos) = 0;
    virtual void PlayTrowelUse(Engine::Vector3 worldPos) = 0;
    virtual void PlayLeash(Engine::Vector3 worldPos) = 0;
    virtual void PlayUnleash(Engine::Vector3 worldPos) = 0;
    virtual void PlayExtinguish(Engine::Vector3 worldPos) = 0;
    virtual void PlayDoorOpen(Engine::Vector3 worldPos) = 0;
    virtual void PlayDoorClose(Engine::Vector3 worldPos) = 0;
    // Of the liquid, or of what holds it.
    virtual void PlayPoorWater(Engine::Vector3 worldPos, ItemId itemId) = 0;
    virtual void PlayScoopWater(Engine::Vector3 worldPos, ItemId itemId) = 0;
    // The sound that placing the block makes.
    virtual void PlayBlockBuilt(Engine::Vector3 worldPos, ItemId itemId, uint8_t decorId) = 0;
    // A switch, plate or the like is turned on or off.
    virtual void PlayRedstoneMechanismSound(ItemId itemId, Engine::Vector3 worldPos, bool state) = 0;
    // For who plays it by itself; null while it isn't loaded.
    virtual Engine::Ref<Engine::AudioClip> GetClip(SoundEntityType soundType) = 0;
};

}  // namespace Vantor::Cubora
