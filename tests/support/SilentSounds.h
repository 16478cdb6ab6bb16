/*
 * Fulfils the whole sound interface without a sound: calls for an effect do nothing, and calls
 * with a result give a fixed answer. A test derives from it and overrides just what it listens
 * for. Calls that start a sound and return a handler give a new one each time, so the caller has
 * an object to hold although nothing plays.
 */
#pragma once

#include "environment/ISoundManager.h"
#include "environment/sound/AudioSourceData.h"

namespace Vantor::Cubora {

// Plays nothing; a test overrides what it listens for.
class SilentSounds : public ISoundManager {
public:
    // Stands at zero, so code that measures by this clock sees no time pass.
    float Time() const override { return {}; }
    // The three overloads don't pass on to one another, so a test that listens for clips overrides
    // each one its code may call. Overriding one hides the others by name in the derived class,
    // but calls through ISoundManager still reach them.
    SoundHandler PlayAudioClip(Engine::Ref<Engine::AudioClip>, const SoundPlay&) override {
        return std::make_shared<AudioSourceDataHandler>();
    }
    SoundHandler PlayAudioClip(const SoundMapValue&, const SoundPlay&) override {
        return std::make_shared<AudioSourceDataHandler>();
    }
    SoundHandler PlayAudioClip(const std::string&, const SoundPlay&) override {
        return std::make_shared<AudioSourceDataHandler>();
    }
    void StopPlayingAudioClip(const Guid&, bool) override {}
    // An empty reference for each type, so a caller gets no clip to play or to measure.
    Engine::Ref<Engine::AudioClip> GetClip(SoundEntityType) override { return {}; }
    // The same pitch whatever the range: asked for 0.8 to 1.2, or for 2 to 3, it gives 1. Nothing
    // varies from run to run.
    float GetRndPitch(float, float) override { return 1; }
    void PlayButtonClick() override {}
    void PlayLvlUp() override {}
    void PlayRewardOpenWindows() override {}
    void PlayClaimReward() override {}
    void PlayItemPurchased() override {}
    void PlayQuestCompleted() override {}
    void PlayJump(Engine::Vector3) override {}
    void PlayGrounded(Engine::Vector3) override {}
    void PlayPickUp(Engine::Vector3) override {}
    void PlayDrop(Engine::Vector3) override {}
    void PlayPain(Engine::Vector3) override {}
    void PlayExperienceOrb(Engine::Vector3) override {}
    void PlayItemBroken(Engine::Vector3) override {}
    SoundHandler PlayEat(Engine::Vector3, FoodType) override { return std::make_shared<AudioSourceDataHandler>(); }
    void PlayStep(const BlockData&, Engine::Vector3, const Entity*, bool) override {}
    // Above zero, so that code which divides by the length gets a finite number.
    float GetStepCycleLength(const BlockData&, const Entity*, bool) override { return 1; }
    void PlaySwimming(Engine::Vector3) override {}
    void PlayPortalSound() override {}
    void PlaySingleDig(const Block&, Engine::Vector3) override {}
    void PlayDig(const Block&, Engine::Vector3) override {}
    void StopPlayingDig() override {}
    void PlayBlockBuilt(Engine::Vector3, ItemId, uint8_t) override {}
    void PlayBlockBuilt(const Block&, Engine::Vector3) override {}
    void PlayBlockDestroyed(const Block&, Engine::Vector3) override {}
    void PlayFarmSound(Engine::Vector3) override {}
    void PlayTrowelUse(Engine::Vector3) override {}
    void PlayChestOpen(Engine::Vector3) override {}
    void PlayChestClose(Engine::Vector3) override {}
    void PlayDoorOpen(Engine::Vector3) override {}
    void PlayDoorClose(Engine::Vector3) override {}
    void PlayPistonSound(Engine::Vector3, RedstoneState) override {}
    void PlayRedstoneMechanismSound(ItemId, Engine::Vector3, bool) override {}
    void PlayPoorWater(Engine::Vector3, ItemId) override {}
    void PlayScoopWater(Engine::Vector3, ItemId) override {}
    void PlayItemSplash(Engine::Vector3) override {}
    void PlayFlintAndSteel(Engine::Vector3) override {}
    void PlayExtinguish(Engine::Vector3) override {}
    void PlayExplosionSound(Engine::Vector3) override {}
    void PlayLightning(Engine::Vector3) override {}
    void PlayRaining() override {}
    void StopRaining() override {}
    void PlayProjectileShoot(Engine::Vector3, ItemId) override {}
    void PlayProjectileHit(Engine::Vector3, ItemId) override {}
    void PlaySplashPotion(Engine::Vector3) override {}
    void PlayPullTheBaitSound(Engine::Vector3) override {}
    void PlayBaitLandedSound(Engine::Vector3) override {}
    void PlayRocketTakeoff(Engine::Vector3) override {}
    void PlayRocketExplosion(Engine::Vector3) override {}
    void PlayPigBoost(Engine::Vector3) override {}
    void PlayHorseTameAttempt(Engine::Vector3) override {}
    void PlayOcelotSit(Engine::Vector3) override {}
    void PlayEndermanTp(Engine::Vector3) override {}
    void PlayLeash(Engine::Vector3) override {}
    void PlayUnleash(Engine::Vector3) override {}
    void PlaySheersSound(Engine::Vector3) override {}
    // Stays false, even after LoadBiomeMusic. Code that waits for the music needs a test that
    // overrides this.
    bool BiomeMusicIsLoaded() const override { return {}; }
    // The callback is dropped without a call, so what the caller hangs on the end of loading
    // doesn't happen unless a test overrides this.
    void LoadBiomeMusic(std::function<void()>) override {}
    void PlayBiomeMusic(BiomeId) override {}
    bool BackgroundMusicIsLoaded() const override { return {}; }
    void LoadBackgroundMusic(std::function<void()>) override {}
    // The filter isn't asked about a single track, yet the caller still gets a handler.
    SoundHandler PlayRandomBackgroundMusic(std::function<bool(const std::string&)>) override {
        return std::make_shared<AudioSourceDataHandler>();
    }
    void CleareBackgroundMusic() override {}
    void MuteBackgroundMusic(bool) override {}
};

}  // namespace Vantor::Cubora
