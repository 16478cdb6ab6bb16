/*
 * Turns game events into clips with a position, volume and pitch. A name goes by PlayAt or
 * PlayEverywhere straight to PlayAudioClip, or by PlayRandomSound, which looks it up on the main
 * thread and picks one of its clips. SoundNames chooses the name where it depends on a block, item
 * or vehicle, and a null name is passed over in silence. Queued work checks _isAlive when its turn
 * comes, so it is dropped after DisposeEffects.
 */
#include "environment/sound/SoundEffects.h"

#include "engine/core/Engine.h"
#include "entities/Entity.h"
#include "environment/sound/SoundMapValue.h"
#include "environment/sound/SoundNames.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/avatar/SkinId.h"
#include "shared/util/Errors.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

using Engine::Vector3;

namespace {

// How widely a pitch varies.
constexpr float WideJitter = 0.3f, NarrowJitter = 0.2f, HitJitter = 0.15f, RidingJitter = 0.1f;
// What is switched off sounds lower.
constexpr float OffPitchDrop = 0.3f;
constexpr float StepVolume = 0.2f, DigVolume = 0.5f;
constexpr float OrbDistance = 5, ExplosionDistance = 50;
// Seconds
constexpr float DigInterval = 0.3f, SwimInterval = 1, BiteInterval = 0.2f, StepCycle = 0.4f, BoatCycle = 1;

float Jitter(float width) {
    // The width is the whole range, not the swing to each side: with NextFloat from 0 to 1, a
    // width of 0.3 gives 0.85 to 1.15.
    return 1 + (RandomManager::NextFloat() - 0.5f) * width;
}

std::optional<EntityId> KindOfVehicle(const Entity* vehicle) {
    return vehicle ? std::optional(vehicle->Id()) : std::nullopt;
}

}  // namespace

SoundEffects::SoundEffects(IServiceLocator* container)
    : _container(container), _digTask([this](const Block* block, Vector3 at) { return PlayDigRoutine(block, at); }) {}

SoundEffects::~SoundEffects() {
    DisposeEffects();
}

void SoundEffects::DisposeEffects() {
    // The exchange has the task disposed of once, however often this runs; the destructor calls it
    // too.
    if (_isAlive->exchange(false)) _digTask.Dispose();
}

// --- Ways to play

void SoundEffects::OnMainThread(std::function<void()> action) {
    Engine::OnMainThread() ? action() : Queue(std::move(action));
}

void SoundEffects::Queue(std::function<void()> action) {
    constexpr bool AtLowPriority = true;
    // Holds the flag itself, not the service, so the check still works after the service is gone.
    // The action may use the service, as it runs only while the flag is set.
    auto whileAlive = [isAlive = _isAlive, action = std::move(action)] {
        if (*isAlive) action();
    };
    ScheduleToMainThread(std::move(whileAlive), AtLowPriority);
}

void SoundEffects::PlayAt(const char* soundType, Vector3 worldPos, float pitch) {
    if (soundType) PlayAudioClip(soundType, {.WorldPos = worldPos, .Pitch = pitch});
}

void SoundEffects::PlayEverywhere(const char* soundType) {
    // A spatial blend of 0 makes the sound the same wherever the player stands. There is no null
    // check, as the callers pass literals.
    PlayAudioClip(soundType, {.SpatialBlend = 0});
}

void SoundEffects::PlayRandomSound(const char* soundType, const SoundPlay& play, int index) {
    if (!soundType) return;
    // The lambda may run later, so play is copied into it. Of the name only the pointer is copied,
    // so its text has to last, as a literal does.
    OnMainThread([=, this] {
        const SoundMapValue* sound = FindSound(soundType);
        if (!sound) return;
        // A negative index draws at random, any other wraps round: 7 in a sound of 3 clips is clip
        // 1.
        const int clip = index < 0 ? RandomManager::Next(sound->Length()) : index % sound->Length();
        PlayAudioClip(sound->AudioClips()[static_cast<size_t>(clip)].Clip(), play);
    });
}

Engine::Ref<Engine::AudioClip> SoundEffects::ClipOf(const char* soundType) {
    // A null name, an unknown one and a table that isn't there yet all give null, so callers can't
    // tell them apart.
    const SoundMapValue* sound = soundType ? FindSound(soundType) : nullptr;
    return sound ? sound->AudioClip() : nullptr;
}

Engine::Ref<Engine::AudioClip> SoundEffects::GetClip(SoundEntityType soundType) {
    return ClipOf(SoundNames::OfEntity(soundType));
}

float SoundEffects::GetRndPitch(float deviation, float baseMultiplier) {
    return Jitter(deviation) * baseMultiplier;
}

// --- Events with one sound each

// clang-format off
void SoundEffects::PlayButtonClick()                 { PlayEverywhere("ButtonClick"); }
void SoundEffects::PlayLvlUp()                       { PlayEverywhere("LvlUped"); }
void SoundEffects::PlayRewardOpenWindows()           { PlayEverywhere("OpenRewardWindow"); }
void SoundEffects::PlayClaimReward()                 { PlayEverywhere("ClaimReward"); }
void SoundEffects::PlayItemPurchased()               { PlayEverywhere("ItemPurchased"); }
void SoundEffects::PlayQuestCompleted()              { PlayEverywhere("QuestCompleted"); }
void SoundEffects::PlayPortalSound()                 { PlayEverywhere("Portal"); }
// The place is ignored, so lightning sounds alike at any distance.
void SoundEffects::PlayLightning(Vector3)            { PlayEverywhere("Lightning"); }
void SoundEffects::PlayDrop(Vector3 at)              { PlayAt("Drop", at); }
void SoundEffects::PlayItemBroken(Vector3 at)        { PlayAt("ItemBroken", at); }
void SoundEffects::PlayFarmSound(Vector3 at)         { PlayAt("FarmSound", at); }
void SoundEffects::PlayTrowelUse(Vector3 at)         { PlayAt("TrowelUse", at); }
void SoundEffects::PlayChestOpen(Vector3 at)         { PlayAt("ChestOpen", at); }
void SoundEffects::PlayChestClose(Vector3 at)        { PlayAt("ChestClose", at); }
void SoundEffects::PlayDoorOpen(Vector3 at)          { PlayAt("DoorOpen", at); }
void SoundEffects::PlayDoorClose(Vector3 at)         { PlayAt("DoorClose", at); }
void SoundEffects::PlayItemSplash(Vector3 at)        { PlayAt("ItemSplash", at); }
void SoundEffects::PlayFlintAndSteel(Vector3 at)     { PlayAt("FlintAndSteel", at); }
void SoundEffects::PlayExtinguish(Vector3 at)        { PlayAt("Extinguish", at); }
void SoundEffects::PlayRocketTakeoff(Vector3 at)     { PlayAt("RocketTakeoff", at); }
void SoundEffects::PlayRocketExplosion(Vector3 at)   { PlayAt("RocketExplosion", at); }
void SoundEffects::PlaySheersSound(Vector3 at)       { PlayAt("Scissors", at); }
void SoundEffects::PlayGrounded(Vector3 at)          { PlayAt("JumpEnd", at, Jitter(WideJitter)); }
// Adding 1 to the jitter puts the pitch around 2, from 1.75 to 2.25.
void SoundEffects::PlayPickUp(Vector3 at)            { PlayAt("Pickup", at, 1 + Jitter(0.5f)); }
void SoundEffects::PlaySplashPotion(Vector3 at)      { PlayAt("SplashPotion", at, Jitter(NarrowJitter)); }
void SoundEffects::PlayPullTheBaitSound(Vector3 at)  { PlayAt("PullTheBait", at, Jitter(NarrowJitter)); }
void SoundEffects::PlayBaitLandedSound(Vector3 at)   { PlayAt("BaitLanded", at, Jitter(NarrowJitter)); }
void SoundEffects::PlayPigBoost(Vector3 at)          { PlayAt("PigBoost", at, Jitter(NarrowJitter)); }
void SoundEffects::PlayHorseTameAttempt(Vector3 at)  { PlayAt("HorseTame", at, Jitter(NarrowJitter)); }
void SoundEffects::PlayOcelotSit(Vector3 at)         { PlayAt("OcelotSit", at, Jitter(NarrowJitter)); }
void SoundEffects::PlayEndermanTp(Vector3 at)        { PlayAt("EndermanTp", at, Jitter(NarrowJitter)); }
void SoundEffects::PlayLeash(Vector3 at)             { PlayAt("Leash", at, Jitter(NarrowJitter)); }
void SoundEffects::PlayUnleash(Vector3 at)           { PlayAt("Unleash", at, Jitter(NarrowJitter)); }
// clang-format on

void SoundEffects::PlayExperienceOrb(Vector3 worldPos) {
    PlayAudioClip("ExpGoten", {.WorldPos = worldPos, .Pitch = Jitter(WideJitter), .MaxDistance = OrbDistance});
}

void SoundEffects::PlayExplosionSound(Vector3 worldPos) {
    // The distance limit is ten times that of an experience orb, 50 against 5.
    PlayAudioClip("Explode", {.WorldPos = worldPos, .MaxDistance = ExplosionDistance});
}

// --- The player

void SoundEffects::PlayJump(Vector3 worldPos) {
    PlayRandomSound("JumpStart", {.WorldPos = worldPos, .Pitch = Jitter(WideJitter)});
}

void SoundEffects::PlayPain(Vector3 worldPos) {
    // Any gender but Boy gets the woman's voice.
    PlayAt(_container->GameSettings()->Gender() == SkinId::Boy ? "ManPain" : "WomanPain", worldPos);
}

SoundHandler SoundEffects::PlayEat(Vector3 worldPos, FoodType foodType) {
    // Checked before a sound starts, so a wrong type leaves nothing playing.
    if (foodType != FoodType::Eatable && foodType != FoodType::Drinkable) throw ArgumentError("foodType");
    // A loop with a pause of 0.2 seconds after each clip. It has no end of its own, so the caller
    // needs the returned handler to stop it.
    return PlayAudioClip(foodType == FoodType::Eatable ? "Eat" : "DrinkPotion",
                         {.WorldPos = worldPos, .IsLoop = true, .LoopDelay = BiteInterval});
}

// --- Moving

void SoundEffects::PlayStep(const BlockData& blockData, Vector3 worldPos, const Entity* vehicle, bool fast) {
    // Counted for riding too and shared with PlaySwimming, so steps and strokes go through the
    // clips in turn instead of at random.
    _stepIndex++;
    const auto kind = KindOfVehicle(vehicle);
    // A riding sound takes the place of the footstep; only a null name falls through to the step
    // sound of the block.
    if (const char* riding = SoundNames::OfRiding(kind, blockData.ItemId(), fast))
        return PlayAt(riding, worldPos, Jitter(RidingJitter));
    PlayRandomSound(SoundNames::OfStep(kind, BlockOf(blockData).SoundStepBlock()),
                    {.WorldPos = worldPos, .Volume = StepVolume, .Pitch = Jitter(WideJitter)}, _stepIndex);
}

float SoundEffects::GetStepCycleLength(const BlockData& blockData, const Entity* vehicle, bool fast) {
    const auto kind = KindOfVehicle(vehicle);
    // One riding clip makes one cycle, so the next begins about when the last ends. Without such a
    // clip, or while the table isn't there, the fixed lengths hold: 1 second in a boat and 0.4
    // otherwise.
    if (auto clip = ClipOf(SoundNames::OfRiding(kind, blockData.ItemId(), fast))) return clip->Length();
    return kind == EntityId::Boat ? BoatCycle : StepCycle;
}

void SoundEffects::PlaySwimming(Vector3 worldPos) {
    // Limits the strokes however often this is called: after one at 10.0, a call at 10.6 is
    // dropped and one at 11.0 is played.
    if (Time() - _lastSwimSoundTime < SwimInterval) return;
    _lastSwimSoundTime = Time();
    PlayRandomSound("Swimming", {.WorldPos = worldPos, .Volume = StepVolume, .Pitch = Jitter(WideJitter)},
                    ++_stepIndex);
}

// --- Blocks

void SoundEffects::PlaySingleDig(const Block& block, Vector3 worldPos) {
    PlayRandomSound(SoundNames::OfDigging(block.SoundWhenBlockIsDug()),
                    {.WorldPos = worldPos, .Volume = DigVolume, .Pitch = Jitter(WideJitter)});
}

void SoundEffects::PlayDig(const Block& block, Vector3 worldPos) {
    // The task gets the block's address, so the block has to outlast the digging.
    if (*_isAlive) _digTask.Start(&block, worldPos);
}

void SoundEffects::StopPlayingDig() {
    if (*_isAlive) _digTask.Stop();
}

Engine::Routine SoundEffects::PlayDigRoutine(const Block* block, Vector3 worldPos) {
    // Has no end of its own: it strikes, waits 0.3 seconds and strikes again until StopPlayingDig
    // or DisposeEffects ends the task.
    while (true) {
        PlaySingleDig(*block, worldPos);
        co_yield Engine::Seconds{DigInterval};
    }
}

void SoundEffects::PlayBlockBuilt(Vector3 worldPos, ItemId itemId, uint8_t decorId) {
    PlayBlockBuilt(BlockSet::GetBlock(itemId, decorId), worldPos);
}

void SoundEffects::PlayBlockBuilt(const Block& block, Vector3 worldPos) {
    PlayRandomSound(SoundNames::OfBuilding(block.SoundWhenBlockIsBuilt()),
                    {.WorldPos = worldPos, .Pitch = Jitter(WideJitter)});
}

void SoundEffects::PlayBlockDestroyed(const Block& block, Vector3 worldPos) {
    const SoundDestroyBlockType kind = block.SoundWhenBlockIsDestroyed();
    // The default sound plays at twice the pitch, an octave up, which with the jitter is 1.7 to
    // 2.3; the other kinds stay around 1.
    const float octave = kind == SoundDestroyBlockType::Default ? 2 : 1;
    PlayRandomSound(SoundNames::OfBreaking(kind), {.WorldPos = worldPos, .Pitch = GetRndPitch(WideJitter, octave)});
}

void SoundEffects::PlayPistonSound(Vector3 worldPos, RedstoneState state) {
    switch (state) {
        // None is silent, while a value outside the enum drops out of the switch and throws.
        case RedstoneState::None: return;
        case RedstoneState::Activated: return PlayAt("PistonActivated", worldPos, Jitter(NarrowJitter));
        case RedstoneState::Deactivated:
            return PlayAt("PistonDeactivated", worldPos, Jitter(NarrowJitter) - OffPitchDrop);
    }
    throw ArgumentError("state");
}

void SoundEffects::PlayRedstoneMechanismSound(ItemId itemId, Vector3 worldPos, bool state) {
    // Switched on, the pitch is 0.9 to 1.1; switched off, 0.6 to 0.8. It is drawn here, before the
    // wait in the queue.
    const float pitch = Jitter(NarrowJitter) - (state ? 0 : OffPitchDrop);
    // Goes through the queue even when called on the main thread, unlike PlayRandomSound.
    if (const char* name = SoundNames::OfMechanism(itemId, state)) Queue([=, this] { PlayAt(name, worldPos, pitch); });
}

// --- Liquids, and what flies

void SoundEffects::PlayPoorWater(Vector3 worldPos, ItemId itemId) {
    PlayAt(SoundNames::OfPouring(itemId), worldPos, Jitter(WideJitter));
}

void SoundEffects::PlayScoopWater(Vector3 worldPos, ItemId itemId) {
    PlayAt(SoundNames::OfScooping(itemId), worldPos, Jitter(WideJitter));
}

void SoundEffects::PlayProjectileShoot(Vector3 worldPos, ItemId projectileId) {
    PlayAt(SoundNames::OfShot(projectileId), worldPos, Jitter(WideJitter));
}

void SoundEffects::PlayProjectileHit(Vector3 worldPos, ItemId projectileId) {
    // Varies less than the shot does: 0.925 to 1.075 against 0.85 to 1.15.
    PlayAt(SoundNames::OfHit(projectileId), worldPos, Jitter(HitJitter));
}

}  // namespace Vantor::Cubora
