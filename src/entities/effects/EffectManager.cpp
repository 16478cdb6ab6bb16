// The effect manager's life, and its potions.
#include "entities/effects/EffectManager.h"

#include <algorithm>
#include <ranges>

#include "entities/IVehicle.h"
#include "entities/LivingCreature.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/PotionSet.h"
#include "player/IArmor.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/PlayerData.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Adds to what this potion already gives, so a potion takes its effect back by passing the same
// value negated: 20 and then -20 leaves 0, and the entry goes. The check for 0 applies only to an
// entry that was there before; a first value is stored as it is.
void AddShare(std::map<const Potion*, float>& shares, const Potion& potion, float value) {
    const auto [share, isNew] = shares.try_emplace(&potion, value);
    if (!isNew && (share->second += value) <= 0) shares.erase(share);
}

// Repeating either call changes nothing, since a potion is in the set once or not at all.
void SetGiver(std::set<const Potion*>& givers, const Potion& potion, bool gives) {
    if (gives)
        givers.insert(&potion);
    else
        givers.erase(&potion);
}

// Shares of several potions don't add up: 20 and 40 give 40, and when the 40 ends the 20 counts
// again. The empty case is handled apart because the maximum of an empty range is undefined.
float LargestShare(const std::map<const Potion*, float>& shares) {
    return shares.empty() ? 0 : std::ranges::max(shares | std::views::values);
}

}  // namespace

EffectManager::EffectManager(LivingCreature& owner, IServiceLocator* container)
    : _owner(&owner), _container(container) {}

void EffectManager::Init() {
    const auto* body = dynamic_cast<PlayerMob*>(_owner);
    // Only a player's body has armour and a hand to listen to; other creatures get by with their
    // potions. The second condition keeps a repeated call from subscribing twice.
    if (!body || _playerController) return;
    _playerController = body->PlayerController;
    // A rider's own position is that of the seat, so while riding the water is frozen below the
    // vehicle instead.
    _playerController->OnPlayerWorldPosChange.Add(this, [this](INetworkPlayer*, Vector3i, Vector3i position) {
        FreezeWaterBelow(_owner->Vehicle() ? _owner->Vehicle()->Entity().VoxelPosition() : position);
    });
    _playerController->Armor().OnArmorEquip.Add(
        this, [this](const auto& old, const auto& current, ArmorChange) { UpdateArmor(old, current); });
    _playerController->OnItemInHandChange.Add(this, [this](const auto&, const auto& item) { UpdateItemInHand(item); });
    _container->World()->WorldBuilded.Subscribe(this, &EffectManager::OnWorldBuilded);
}

// A player who left the world burning burns on.
void EffectManager::OnWorldBuilded() {
    // Burning is restored once, not each time a world is built.
    _container->World()->WorldBuilded.Unsubscribe(this, &EffectManager::OnWorldBuilded);
    const PlayerData* record = _playerController->PlayerData();
    // The cast drops the fraction: 3.7 becomes 3.
    if (record && record->FireDuration > 0) _owner->SetFire(int(record->FireDuration));
}

void EffectManager::Dispose() {
    if (IsDisposed()) return;
    // The order matters. Ending the potions may still reach the owner, as UpdateInvisibility does,
    // so the owner is let go last. A null owner is also what marks the manager as disposed.
    ResetAllEffects();
    DropSubscriptions();
    _playerController = nullptr;
    _owner = nullptr;
}

void EffectManager::ResetAllEffects() {
    ResetArmorEffects();
    ResetWeaponEffects();
    ResetPotionEffects(true);
    ResetMendingItems();
}

// --- Potions

// A long one is no stronger than a plain one.
static bool IsWorthMore(const Potion& held, const Potion& other) {
    // Levels matter only as plain or strong, so levels 2 and 3 count as equal and the duration
    // decides. A held potion of level 1 gives way to one of level 2 even if it lasts longer.
    const bool isStrong = held.Lvl() > 1, isOtherStrong = other.Lvl() > 1;
    if (isStrong != isOtherStrong) return isStrong;
    // With equal strength and equal duration the answer is no, so the new potion replaces the held
    // one. One without a duration is never turned away by this line.
    return other.Duration() > 0 && held.Duration() > other.Duration();
}

void EffectManager::AddPotion(std::shared_ptr<Potion> potion) {
    if (!potion || IsDisposed() || !Rules::PotionsWork(*_container->GameData())) return;
    // The list holds at most one potion of a type, so the new one must either yield to it or
    // replace it.
    if (const auto found = std::ranges::find(_potions, potion->PotionType(), &Potion::PotionType);
        found != _potions.end()) {
        // A copy of the pointer, not a reference into the list: it keeps the potion alive through
        // the event and stays valid while erase moves the elements.
        const std::shared_ptr<Potion> held = *found;
        if (!held->Disposed() && IsWorthMore(*held, *potion)) return;
        // The old potion ends before the new one is applied, so the two don't act at the same
        // time. The count in the event still includes the old one, which is erased just after.
        held->DestroyPotion();
        PotionEffectChanged.Raise(*held, false, Count());
        std::erase(_potions, held);
    }
    potion->Apply(*_owner);
    // An instant potion has done its work in Apply. It isn't listed, raises no event and needs no
    // clock.
    if (potion->Disposed() || potion->IsInstant()) return;
    // Only those who have an effect listen to the clock.
    if (!std::exchange(_isTicking, true)) _container->EngineEvents()->OnTick().Subscribe(this, &EffectManager::OnTick);
    _potions.push_back(potion);
    PotionEffectChanged.Raise(*potion, true, Count());
}

// Each effect of the food passes through AddPotion, so a better potion of the same type that is
// already held stays.
void EffectManager::AddFood(const Item& item) {
    for (auto& potion : PotionSet::GetFood(item.ItemId)) AddPotion(std::move(potion));
}

// A potion may kill, and death empties the list.
void EffectManager::OnTick(int64_t tick) {
    // An index and a fresh look at the size on each turn, because Tick may empty the list and
    // would leave an iterator dangling.
    for (size_t i = 0; i < _potions.size();) {
        // This copy keeps the potion alive until its Tick returns, even if the list is cleared
        // meanwhile.
        const std::shared_ptr<Potion> potion = _potions[i];
        if (potion->Disposed()) {
            // The index stays, as the next potion moves into the freed place. The potion is still
            // listed while the event is raised, hence the count less one.
            PotionEffectChanged.Raise(*potion, false, Count() - 1);
            std::erase(_potions, potion);
        } else {
            potion->Tick(tick);
            i++;
        }
    }
    // The clock is dropped here and not where the list is cleared, so after a reset one more tick
    // may come and find nothing to do. AddPotion subscribes again when needed.
    if (!_potions.empty()) return;
    _isTicking = false;
    _container->EngineEvents()->OnTick().Unsubscribe(this, &EffectManager::OnTick);
}

void EffectManager::ResetPotionEffects(bool isDestroyPotions) {
    if (isDestroyPotions) {
        int left = Count();
        // Goes through a copy, since ending a potion or handling the event may change the list.
        // With three potions the events report 2, 1 and 0 left. Without destroying, the list is
        // dropped silently and no event is raised.
        for (const auto& potion : std::vector(_potions)) {
            potion->DestroyPotion();
            PotionEffectChanged.Raise(*potion, false, --left);
        }
    }
    for (Shares* shares : {&_speedBoosts, &_speedReducings, &_jumpBoosts, &_fallDamageReducings}) shares->clear();
    for (Givers* givers : {&_fireResistances, &_invisibles, &_oxygenConsumptionStops, &_nightVisions}) givers->clear();
    _potions.clear();
}

// --- What they do

float EffectManager::AccumulatedSpeedBoost() const {
    // Turns percentages into a factor: a boost of 40 and a reduction of 15 give 1.25, and no
    // potions give 1.
    return (PercentSpeedBoost() - PercentSpeedReducing()) / 100 + 1;
}

float EffectManager::PercentSpeedBoost() const {
    return LargestShare(_speedBoosts);
}

float EffectManager::PercentSpeedReducing() const {
    return LargestShare(_speedReducings);
}

float EffectManager::JumpBoost() const {
    return LargestShare(_jumpBoosts);
}

float EffectManager::PercentFallDamageReducing() const {
    return LargestShare(_fallDamageReducings);
}

// The smallest factor wins, unlike the other shares, where the largest does. Without any the
// factor is a neutral 1.
float EffectManager::HasteFactor() const {
    return _hasteFactors.empty() ? 1 : std::ranges::min(_hasteFactors | std::views::values);
}

void EffectManager::UpdateSpeedBoost(const Potion& potion, float boost) {
    AddShare(_speedBoosts, potion, boost);
}

void EffectManager::UpdateSpeedReducing(const Potion& potion, float decrease) {
    AddShare(_speedReducings, potion, decrease);
}

void EffectManager::UpdateHasteFactor(const Potion& potion, float hasteFactor) {
    AddShare(_hasteFactors, potion, hasteFactor);
}

void EffectManager::UpdateLeaping(const Potion& potion, float jumpBoost, float fallDamageReducing) {
    AddShare(_jumpBoosts, potion, jumpBoost);
    AddShare(_fallDamageReducings, potion, fallDamageReducing);
}

// One running sum for all potions, so boosts add up here, and a potion ends its part by passing
// the negative amount. The floor keeps a withdrawal that comes after a smaller sum from going
// below 0.
void EffectManager::UpdateMeleeDamageBoost(float boost) {
    _meleeDamageBoost = std::max(_meleeDamageBoost + boost, 0.0f);
}

void EffectManager::UpdateMeleeDamageRedusing(float decrease) {
    _meleeDamageReducing = std::max(_meleeDamageReducing + decrease, 0.0f);
}

void EffectManager::UpdateFireResistance(const Potion& potion, bool isOn) {
    SetGiver(_fireResistances, potion, isOn);
}

void EffectManager::UpdateNightVision(const Potion& potion, bool isNightVision) {
    SetGiver(_nightVisions, potion, isNightVision);
}

void EffectManager::UpdateInvisibility(const Potion& potion, bool isInvisible) {
    // The owner is told only when the overall state flips. A second potion of invisibility, or the
    // end of one of two, passes without a call.
    const bool wasInvisible = IsInvisible();
    SetGiver(_invisibles, potion, isInvisible);
    if (IsInvisible() != wasInvisible) _owner->InvisiblityChanged();
}

void EffectManager::UpdateWaterBreathing(const Potion& potion, float visibilityBoost, bool isStopOxygenConsumption) {
    // The visibility is a plain sum that is lowered by a negative value, while breathing depends
    // on whether at least one potion is in the set.
    _underwaterVisibilityBoost = std::max(_underwaterVisibilityBoost + visibilityBoost, 0.0f);
    SetGiver(_oxygenConsumptionStops, potion, isStopOxygenConsumption);
}

}  // namespace Vantor::Cubora
