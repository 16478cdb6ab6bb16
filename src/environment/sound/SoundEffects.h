/*
 * Declares the part of the sound service that decides what is heard, on top of ISoundManager. The
 * public overrides each answer one request of the game, while the lookup in the sound table is
 * left to a derived class through FindSound. The protected methods let that class hand work to the
 * main thread and end it. DisposeEffects is final, since nothing sets _isAlive again.
 */
#pragma once
#include <atomic>

#include "environment/ISoundManager.h"
#include "frame/tasks/TaskContainer.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Which sound each event of the game makes, how loud and how high. SoundManager plays them.
class SoundEffects : public ISoundManager {
public:
    ~SoundEffects() override;

    // Null while the table isn't there, so a caller has to check, and may ask again later.
    Engine::Ref<Engine::AudioClip> GetClip(SoundEntityType soundType) override;
    // The deviation is the whole width around 1 and is scaled by the multiplier: 0.2 and 1.5 give
    // 1.35 to 1.65.
    float GetRndPitch(float deviation, float baseMultiplier) override;
    void PlayButtonClick() override;
    void PlayLvlUp() override;
    void PlayRewardOpenWindows() override;
    void PlayClaimReward() override;
    void PlayItemPurchased() override;
    void PlayQuestCompleted() override;
    void PlayJump(Engine::Vector3 worldPos) override;
    void PlayGrounded(Engine::Vector3 worldPos) override;
    void PlayPickUp(Engine::Vector3 worldPos) override;
    void PlayDrop(Engine::Vector3 worldPos) override;
    void PlayPain(Engine::Vector3 worldPos) override;
    void PlayExperienceOrb(Engine::Vector3 worldPos) override;
    void PlayItemBroken(Engine::Vector3 worldPos) override;
    // Throws ArgumentError for a type other than Eatable and Drinkable.
    SoundHandler PlayEat(Engine::Vector3 worldPos, FoodType foodType) override;
    void PlayStep(const BlockData& blockData, Engine::Vector3 worldPos, const Entity* vehicle, bool fast) override;
    // Seconds from one step to the next. It reads the table, so it belongs on the main thread.
    float GetStepCycleLength(const BlockData& blockData, const Entity* vehicle, bool fast) override;
    void PlaySwimming(Engine::Vector3 worldPos) override;
    void PlayPortalSound() override;
    void PlaySingleDig(const Block& block, Engine::Vector3 worldPos) override;
    // Starts the repeated strikes that StopPlayingDig ends; PlaySingleDig gives just one.
    void PlayDig(const Block& block, Engine::Vector3 worldPos) override;
    void StopPlayingDig() override;
    void PlayBlockBuilt(Engine::Vector3 worldPos, ItemId itemId, uint8_t decorId) override;
    void PlayBlockBuilt(const Block& block, Engine::Vector3 worldPos) override;
    void PlayBlockDestroyed(const Block& block, Engine::Vector3 worldPos) override;
    void PlayFarmSound(Engine::Vector3 worldPos) override;
    void PlayTrowelUse(Engine::Vector3 worldPos) override;
    void PlayChestOpen(Engine::Vector3 worldPos) override;
    void PlayChestClose(Engine::Vector3 worldPos) override;
    void PlayDoorOpen(Engine::Vector3 worldPos) override;
    void PlayDoorClose(Engine::Vector3 worldPos) override;
    void PlayPistonSound(Engine::Vector3 worldPos, RedstoneState state) override;
    // A state of true means switched on; false lowers the pitch by 0.3.
    void PlayRedstoneMechanismSound(ItemId itemId, Engine::Vector3 worldPos, bool state) override;
    void PlayPoorWater(Engine::Vector3 worldPos, ItemId itemId) override;
    void PlayScoopWater(Engine::Vector3 worldPos, ItemId itemId) override;
    void PlayItemSplash(Engine::Vector3 worldPos) override;
    void PlayFlintAndSteel(Engine::Vector3 worldPos) override;
    void PlayExtinguish(Engine::Vector3 worldPos) override;
    void PlayExplosionSound(Engine::Vector3 worldPos) override;
    void PlayLightning(Engine::Vector3 worldPos) override;
    void PlayProjectileShoot(Engine::Vector3 worldPos, ItemId projectileId) override;
    void PlayProjectileHit(Engine::Vector3 worldPos, ItemId projectileId) override;
    void PlaySplashPotion(Engine::Vector3 worldPos) override;
    void PlayPullTheBaitSound(Engine::Vector3 worldPos) override;
    void PlayBaitLandedSound(Engine::Vector3 worldPos) override;
    void PlayRocketTakeoff(Engine::Vector3 worldPos) override;
    void PlayRocketExplosion(Engine::Vector3 worldPos) override;
    void PlayPigBoost(Engine::Vector3 worldPos) override;
    void PlayHorseTameAttempt(Engine::Vector3 worldPos) override;
    void PlayOcelotSit(Engine::Vector3 worldPos) override;
    void PlayEndermanTp(Engine::Vector3 worldPos) override;
    void PlayLeash(Engine::Vector3 worldPos) override;
    void PlayUnleash(Engine::Vector3 worldPos) override;
    void PlaySheersSound(Engine::Vector3 worldPos) override;

protected:
    explicit SoundEffects(IServiceLocator* container);

    // Asks for the table; null while it isn't there, and for an unknown name. Main thread.
    virtual const SoundMapValue* FindSound(const std::string& soundType) = 0;

    // At once on the main thread, else queued for it. What is queued ends with the service.
    void OnMainThread(std::function<void()> action);
    // Wraps the action in the check of _isAlive, which is what lets it capture this.
    void Queue(std::function<void()> action);
    // Protected, so a derived class can end the digging and the queued work before its own members
    // go. Calling it again does nothing.
    void DisposeEffects();

    // Not owned. PlayPain reads the settings through it at each call, so it has to outlive the
    // service.
    IServiceLocator* const _container;

private:
    // Negative, so it can't be mistaken for the place of a clip.
    static constexpr int AnyClip = -1;

    // A null name is silence.
    void PlayAt(const char* soundType, Engine::Vector3 worldPos, float pitch = 1);
    void PlayEverywhere(const char* soundType);
    // One of the sound's clips; nothing while the table isn't there.
    void PlayRandomSound(const char* soundType, const SoundPlay& play, int index = AnyClip);
    Engine::Ref<Engine::AudioClip> ClipOf(const char* soundType);
    // Takes a pointer and a copy instead of references to its caller's arguments, since a
    // coroutine goes on after the caller has returned.
    Engine::Routine PlayDigRoutine(const Block* block, Engine::Vector3 worldPos);

    TaskContainer<const Block*, Engine::Vector3> _digTask;
    int _stepIndex = 0;  // walks through the clips of steps and strokes
    // Starting from 0, it keeps swimming silent until Time() reaches 1.
    float _lastSwimSoundTime = 0;
    // Shared with each queued action, so the flag lives as long as the last of them, even past
    // this object.
    const std::shared_ptr<std::atomic<bool>> _isAlive = std::make_shared<std::atomic<bool>>(true);
};

}  // namespace Vantor::Cubora
