#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/audio/AudioClip.h"
#include "engine/maths/Maths.h"
#include "items/FoodType.h"
#include "redstone/RedstoneState.h"
#include "shared/types/BiomeId.h"
#include "shared/types/ItemId.h"

namespace Vantor::Orbweave {
struct BlockData;
class Guid;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

using namespace Orbweave;

class AudioSourceData;
class Block;
template <class T>
class DataHandler;
class Entity;
class SoundMapValue;

// Runs steps on a sound's record once it starts, and never for a sound that doesn't.
using AudioSourceDataHandler = DataHandler<AudioSourceData>;
using SoundHandler = std::shared_ptr<AudioSourceDataHandler>;

enum class SoundEntityType { None = 0, BowShoot = 1, Explode = 2, Hurt = 3, Fuse = 4, Tame = 5 };

// How a clip is played.
struct SoundPlay {
    Engine::Vector3 WorldPos{};
    float Volume = 1;
    float Pitch = 1;
    float MaxDistance = 30;  // it fades evenly up to here
    float SpatialBlend = 1;  // 0: heard the same everywhere
    bool IsLoop = false;
    bool IsMusic = false;
    std::optional<float> LoopDelay{};  // seconds of silence between a loop's rounds
};

// Every sound of the game. Positions are in the world. Any thread may ask for a sound; results are for the main one.
class ISoundManager {
public:
    virtual ~ISoundManager() = default;

    // --- The clock of all that plays, in seconds; it stands still between a world and the menu.
    virtual float Time() const = 0;
    Engine::Event<> TimeUpdater;

    // --- Clips. A sound that is asked for by name before the table is loaded starts afterwards; an unknown name
    // gives null.
    virtual SoundHandler PlayAudioClip(Engine::Ref<Engine::AudioClip> clip, const SoundPlay& play) = 0;
    virtual SoundHandler PlayAudioClip(const SoundMapValue& sound, const SoundPlay& play) = 0;
    virtual SoundHandler PlayAudioClip(const std::string& soundType, const SoundPlay& play) = 0;
    virtual void StopPlayingAudioClip(const Guid& guid, bool waitForEnd) = 0;
    // For who plays it by itself; null while it isn't loaded.
    virtual Engine::Ref<Engine::AudioClip> GetClip(SoundEntityType soundType) = 0;
    // Around `baseMultiplier`; `deviation` is the whole width, as a part of it.
    virtual float GetRndPitch(float deviation, float baseMultiplier) = 0;

    // --- The interface
    virtual void PlayButtonClick() = 0;
    virtual void PlayLvlUp() = 0;
    virtual void PlayRewardOpenWindows() = 0;
    virtual void PlayClaimReward() = 0;
    virtual void PlayItemPurchased() = 0;
    virtual void PlayQuestCompleted() = 0;

    // --- The player
    virtual void PlayJump(Engine::Vector3 worldPos) = 0;
    virtual void PlayGrounded(Engine::Vector3 worldPos) = 0;
    virtual void PlayPickUp(Engine::Vector3 worldPos) = 0;
    virtual void PlayDrop(Engine::Vector3 worldPos) = 0;
    virtual void PlayPain(Engine::Vector3 worldPos) = 0;
    virtual void PlayExperienceOrb(Engine::Vector3 worldPos) = 0;
    virtual void PlayItemBroken(Engine::Vector3 worldPos) = 0;
    // Repeats until it is stopped by its record's id.
    virtual SoundHandler PlayEat(Engine::Vector3 worldPos, FoodType foodType) = 0;

    // --- Moving; `vehicle` may be null.
    virtual void PlayStep(const BlockData& blockData, Engine::Vector3 worldPos, const Entity* vehicle, bool fast) = 0;
    // The least seconds between two steps.
    virtual float GetStepCycleLength(const BlockData& blockData, const Entity* vehicle, bool fast) = 0;
    virtual void PlaySwimming(Engine::Vector3 worldPos) = 0;
    virtual void PlayPortalSound() = 0;

    // --- Blocks
    virtual void PlaySingleDig(const Block& block, Engine::Vector3 worldPos) = 0;
    // Repeats until it is stopped.
    virtual void PlayDig(const Block& block, Engine::Vector3 worldPos) = 0;
    virtual void StopPlayingDig() = 0;
    virtual void PlayBlockBuilt(Engine::Vector3 worldPos, ItemId itemId, uint8_t decorId) = 0;
    virtual void PlayBlockBuilt(const Block& block, Engine::Vector3 worldPos) = 0;
    virtual void PlayBlockDestroyed(const Block& block, Engine::Vector3 worldPos) = 0;
    virtual void PlayFarmSound(Engine::Vector3 worldPos) = 0;
    virtual void PlayTrowelUse(Engine::Vector3 worldPos) = 0;
    virtual void PlayChestOpen(Engine::Vector3 worldPos) = 0;
    virtual void PlayChestClose(Engine::Vector3 worldPos) = 0;
    virtual void PlayDoorOpen(Engine::Vector3 worldPos) = 0;
    virtual void PlayDoorClose(Engine::Vector3 worldPos) = 0;
    virtual void PlayPistonSound(Engine::Vector3 worldPos, RedstoneState state) = 0;
    // A switch, plate or the like is turned on or off.
    virtual void PlayRedstoneMechanismSound(ItemId itemId, Engine::Vector3 worldPos, bool state) = 0;

    // --- Water, fire and weather. The item is the liquid, or what holds it.
    virtual void PlayPoorWater(Engine::Vector3 worldPos, ItemId itemId) = 0;
    virtual void PlayScoopWater(Engine::Vector3 worldPos, ItemId itemId) = 0;
    virtual void PlayItemSplash(Engine::Vector3 worldPos) = 0;
    virtual void PlayFlintAndSteel(Engine::Vector3 worldPos) = 0;
    virtual void PlayExtinguish(Engine::Vector3 worldPos) = 0;
    virtual void PlayExplosionSound(Engine::Vector3 worldPos) = 0;
    virtual void PlayLightning(Engine::Vector3 worldPos) = 0;
    virtual void PlayRaining() = 0;
    virtual void StopRaining() = 0;

    // --- What flies
    virtual void PlayProjectileShoot(Engine::Vector3 worldPos, ItemId projectileId) = 0;
    virtual void PlayProjectileHit(Engine::Vector3 worldPos, ItemId projectileId) = 0;
    virtual void PlaySplashPotion(Engine::Vector3 worldPos) = 0;
    virtual void PlayPullTheBaitSound(Engine::Vector3 worldPos) = 0;
    virtual void PlayBaitLandedSound(Engine::Vector3 worldPos) = 0;
    virtual void PlayRocketTakeoff(Engine::Vector3 worldPos) = 0;
    virtual void PlayRocketExplosion(Engine::Vector3 worldPos) = 0;

    // --- Creatures
    virtual void PlayPigBoost(Engine::Vector3 worldPos) = 0;
    virtual void PlayHorseTameAttempt(Engine::Vector3 worldPos) = 0;
    virtual void PlayOcelotSit(Engine::Vector3 worldPos) = 0;
    virtual void PlayEndermanTp(Engine::Vector3 worldPos) = 0;
    virtual void PlayLeash(Engine::Vector3 worldPos) = 0;
    virtual void PlayUnleash(Engine::Vector3 worldPos) = 0;
    virtual void PlaySheersSound(Engine::Vector3 worldPos) = 0;

    // --- Music; main thread. `resume` runs once the table is built, and not at all when it is already.
    virtual bool BiomeMusicIsLoaded() const = 0;
    virtual void LoadBiomeMusic(std::function<void()> resume) = 0;
    virtual void PlayBiomeMusic(BiomeId biomeId) = 0;
    virtual bool BackgroundMusicIsLoaded() const = 0;
    virtual void LoadBackgroundMusic(std::function<void()> resume) = 0;
    // A track whose name the predicate doesn't rule out; null without a clip.
    virtual SoundHandler PlayRandomBackgroundMusic(std::function<bool(const std::string&)> predicate) = 0;
    virtual void CleareBackgroundMusic() = 0;
    virtual void MuteBackgroundMusic(bool mute) = 0;
};

}  // namespace Vantor::Cubora
