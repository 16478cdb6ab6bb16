/*
 * Runs a player's survival: each tick works out hunger, health and exhaustion in that order, while
 * hits, meals and network data change the same Vitals between ticks. Exhaustion uses up
 * saturation, spent saturation costs hunger, and hunger decides between healing and starving;
 * healing in turn adds exhaustion. Damage passes absorption and the immunity window before it
 * reaches SetHealth, the one place that leads to Die or Revive. Changes go through the setters,
 * which keep the limits and tell the listeners, so writing to _now directly leaves the listeners
 * untold.
 */
#include "player/stats/PlayerStats.h"

#include <array>

#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "environment/ISoundManager.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "items/Item.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "player/stats/DamageMeaning.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/GameServices.h"
#include "shared/types/PlayerData.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

using Engine::Approximately;

namespace {

// Each rule waits so many ticks and acts in the next.
constexpr int HealthTickCount = 80;  // starving
constexpr int DrowningTickCount = 20;
constexpr int HealthRegenT1TickCount = 10;  // healing when full and saturated
constexpr int HealthRegenT2TickCount = 30;
constexpr int HungerTickCount = 2400;
constexpr int RegeneratingTickCount = 20;  // the period of recovery in a peaceful world

constexpr int HungerForHealing = 18;
constexpr float DrowningDamage = 2, StarvingDamage = 1;
constexpr float SaturationAfterDeath = 5;
// The ceiling for stored exhaustion, apart from Constants::MaxExhaustion, at which
// ProcessExhaustion takes its price. What lies above that price is carried over.
constexpr float ExhaustionLimit = 100;

// In the order of ExhaustionType.
constexpr std::array ExhaustionCosts{
    0.01f,   // Swimming
    0.005f,  // BreakingABlock
    0.1f,    // Sprinting
    0.05f,   // Jumping
    0.1f,    // AttackingAnEnemy
    0.1f,    // TakingDamageThatIsNormallyProtectedByArmor
    0.005f,  // HungerStatusEffect
    0.2f,    // JumpingWhileSprinting
    6.0f,    // RegeneratingHealth
    0.005f,  // FoodPoisoning
    0.015f,  // FoodPoisoningFromPufferfish
};

// Counts a tick; true, and from 0 again, when the wait is over.
bool TickPass(int& counter, int wait) {
    // With a wait of 10, ten calls raise the counter to 10 and the eleventh returns true, so the
    // full period is 11 ticks. A counter set to the wait from outside makes the next call due.
    const bool isDue = counter >= wait;
    counter = isDue ? 0 : counter + 1;
    return isDue;
}

}  // namespace

// A start without health is replaced by default Vitals, but its armor is kept either way.
// Experience is not part of the start and comes later through SetTotalExperience.
PlayerStats::PlayerStats(IServiceLocator& container, IPlayerController& player, bool immortal, Vitals start)
    : _container(container), _playerController(player), _immortal(immortal), _now(start.Health > 0 ? start : Vitals()) {
    _now.Armor = start.Armor;
    _now.Absorption = 0;
    const bool isCreative = container.GameData()->WorldData.GameType == GameType::Creative;
    _digDistance = isCreative ? Constants::DigDistanceCreative : Constants::DigDistance;
    _meleeAttackDistance = isCreative ? Constants::MeleeAttackDistanceCreative : Constants::MeleeAttackDistance;

    container.EjectedGame().Subscribe(this, &PlayerStats::OnGameEjected);
    container.GameSettings()->OnDifficultyChanged.Add(this, &PlayerStats::OnDifficultyChanged);
    // Called by hand, since the subscription only reports later changes and _minHealth must fit
    // the present difficulty from the start.
    OnDifficultyChanged(container.GameSettings()->Difficulty());
}

// Sets how far starving may go: down to 10 on Easy, to 1 on Normal, and to death on Hard. Peaceful
// leaves the earlier floor as it was.
void PlayerStats::OnDifficultyChanged(LevelDifficulty difficulty) {
    _difficulty = difficulty;
    if (difficulty == LevelDifficulty::Easy) _minHealth = 10;
    if (difficulty == LevelDifficulty::Normal) _minHealth = 1;
    if (difficulty == LevelDifficulty::Hard) _minHealth = 0;
}

// The order matters. Health goes first because a rise from 0 calls Revive, which overwrites
// hunger, saturation and exhaustion; the received values must come after it. Hunger goes before
// saturation because it is the upper limit of saturation.
void PlayerStats::ReceiveStatsFromNetwork(const Vitals& vitals, int totalExperience) {
    SetHealth(vitals.Health);
    SetHunger(vitals.Hunger);
    SetArmor(vitals.Armor);
    SetOxygen(vitals.Oxygen);
    SetSaturation(vitals.Saturation);
    SetExhaustion(vitals.Exhaustion);
    SetAbsorption(vitals.Absorption);
    SetTotalExperience(totalExperience);
}

// --- Health

void PlayerStats::SetHealth(float value) {
    // The clamp comes before the comparison, so healing at full health or hurting at 0 ends here
    // without an event, a sound or a second death.
    value = Engine::Clamp<float>(value, 0, Constants::MaxHealth);
    const float old = Health();
    if (_immortal || Approximately(value, old)) return;
    _now.Health = value;
    // Set before the event, so a listener that asks IsDead gets the new answer.
    _isDead = value <= 0;
    OnHealthChange.Raise(value, Constants::MaxHealth);
    // Any rise from 0 counts as a return to life, whoever caused it, and skips the hurt effects
    // below.
    if (old <= 0) return Revive();
    if (value > old) return;

    EntityGo* view = _playerController.PlayerMob().View();
    if (view && value > 0) view->PlayBlinkOnHit();
    _container.SoundsManager()->PlayPain(_playerController.TrPosition());
    if (value <= 0) Die();
}

// A stored 0 means full health here, so a player saved while dead comes back alive.
void PlayerStats::SetStoredHealth(float value) {
    SetHealth(Approximately(value, 0) ? Constants::MaxHealth : value);
}

// Relies on _lastHitType, _lastAttacker and _suffocationBlock, which ReceiveDamage fills in before
// it lowers the health. The record is written before PlayerDied is raised, so listeners find the
// new death in it.
void PlayerStats::Die() {
    PlayerData& record = Engine::Need(_playerController.PlayerData());
    // The count is held at INT32_MAX - 1 before 1 is added, so it stops at INT32_MAX and never
    // overflows.
    record.LastDeathData = {_playerController.CurrentPosWorld(), _playerController.CurrentPosChunk(),
                            record.DimensionType, _lastHitType,
                            std::min(record.LastDeathData.DeathCount, INT32_MAX - 1) + 1};
    ReportDeath();
    PlayerDied.Raise(_lastHitType);
}

// Suffocation is reported with the block around the head if one is known. Firebase gets the
// attacker's name, or the cause again when nobody attacked.
void PlayerStats::ReportDeath() const {
    const std::string cause = ToString(_lastHitType);
    if (_lastHitType == DamageType::Suffocation && _suffocationBlock != ItemId::Void) {
        GameAnalyticsController::Instance().SendPlayerDeadSuffocation(cause, ToString(_suffocationBlock));
    } else {
        GameAnalyticsController::Instance().SendPlayerDead(cause);
    }
    FirebaseAnalyticsController::Instance().SendPlayerDeath(
        _lastHitType, _lastAttacker == EntityId::NotSet ? cause : ToString(_lastAttacker));
}

// Hunger must be filled first: saturation is clamped to the present hunger and would end at 0 if
// that were still 0.
void PlayerStats::Revive() {
    SetHunger(Constants::MaxHunger);
    SetSaturation(SaturationAfterDeath);
    SetExhaustion(0);
}

// SetHealth runs Revive only if the health was 0, so hunger and exhaustion are also written here
// for a player who was still alive. These two writes raise no events of their own; OnRestore comes
// last, when all values are in place.
void PlayerStats::RestoreParametersAfterDeath() {
    SetHealth(Constants::MaxHealth);
    if (!_immortal) {
        _now.Hunger = Constants::MaxHunger;
        _now.Exhaustion = 0;
    }
    SetOxygen(Constants::MaxOxygen);
    OnRestore.Raise();
}

// Since another hit has just landed.
bool PlayerStats::IsImmuneTo(DamageType type) const {
    return _container.EngineEvents()->Time() - _lastTimeHit <= Constants::DAMAGE_IMMUNITY_TIME &&
           !Helper::DamageDespiteImmunity(type);
}

// Tells beforehand whether ReceiveDamage would change anything: absorption would shrink, the hit
// is stronger than the last one, or no immunity holds it back.
bool PlayerStats::IsFelt(float damage, DamageType type) const {
    return damage > _lastDamageAmount || Absorption() > 0 || !IsImmuneTo(type);
}

void PlayerStats::ReceiveDamage(float damage, DamageType type, EntityId attacker) {
    // Absorption takes its share first, even from a hit that immunity then stops. With absorption
    // 3 and damage 5, absorption falls to 0 and 2 goes on; with absorption 6 it falls to 1 and 0
    // goes on.
    if (const float absorption = Absorption(); absorption > 0) {
        SetAbsorption(absorption - damage);
        damage = Engine::Clamp(damage - absorption, 0.0f, damage);
    }
    if (IsImmuneTo(type)) {
        // Inside the window only the excess counts. After a hit of 4, one of 6 takes 2 more and
        // becomes the new mark, while the window still runs from the first hit.
        if (damage > _lastDamageAmount) SetHealth(Health() - (damage - std::exchange(_lastDamageAmount, damage)));
        return;
    }
    // All of this must be stored before SetHealth, because a deadly hit calls Die from there, and
    // Die reads it.
    _lastHitType = type;
    _lastAttacker = attacker;
    const VoxelPtr head = _playerController.PlayerMob().MovementController().HeadPtr();
    _suffocationBlock = type == DamageType::Suffocation ? head.BlockData().ItemId() : ItemId::Void;
    _lastTimeHit = _container.EngineEvents()->Time();
    _lastDamageAmount = damage;
    SetHealth(Health() - damage);
    OnReceiveDamage.Raise(damage, _lastHitType);
}

// Has no upper limit and works for an immortal player too; a negative rest after a hit becomes 0.
void PlayerStats::SetAbsorption(float value) {
    _now.Absorption = std::max(value, 0.0f);
    OnAbsorptionChange.Raise(Absorption());
}

void PlayerStats::SetArmor(int value) {
    _now.Armor = value;
    OnArmorChange.Raise(value, Constants::MaxArmor);
}

void PlayerStats::SetOxygen(int value) {
    if (_immortal) return;
    _now.Oxygen = std::max(value, 0);
    OnOxygenChange.Raise(Oxygen(), Constants::MaxOxygen);
}

// --- Food

void PlayerStats::SetHunger(int value) {
    if (_immortal || value == Hunger()) return;
    // A gain restarts the wait for the next loss. The value is compared before the clamp, so
    // eating when already full restarts it as well.
    if (value > Hunger()) _hungerLoseTick = 0;
    _now.Hunger = std::clamp(value, 0, Constants::MaxHunger);
    OnHungerChange.Raise(Hunger(), Constants::MaxHunger);
}

// Saturation never gets set above the present hunger. A later fall of hunger does not cut it; the
// next change does.
void PlayerStats::SetSaturation(float value) {
    if (_immortal || Approximately(value, Saturation())) return;
    const auto most = static_cast<float>(Hunger());
    _now.Saturation = Engine::Clamp(value, 0.0f, most);
    OnSaturationChange.Raise(Saturation(), most);
}

void PlayerStats::SetExhaustion(float value) {
    if (_immortal || Approximately(value, Exhaustion())) return;
    _now.Exhaustion = Engine::Clamp(value, 0.0f, ExhaustionLimit);
    OnExhaustionChange.Raise(Exhaustion(), Constants::MaxExhaustion);
}

void PlayerStats::IncreaseExhaustion(ExhaustionType exType) {
    const auto index = static_cast<size_t>(exType);
    // The table is indexed by the enum, so a new ExhaustionType needs its cost added at the same
    // position or it throws here.
    if (index >= ExhaustionCosts.size()) throw std::out_of_range("exType");
    SetExhaustion(Exhaustion() + ExhaustionCosts[index]);
    ProcessExhaustion();
}

// Hunger first, to lift the limit of saturation. At hunger 4 and saturation 1, food worth 6 and 8
// gives 10 and 9; the other way round saturation would stop at 4.
void PlayerStats::EatFood(const FoodProperties& food) {
    SetHunger(Hunger() + food.FoodPoints);
    SetSaturation(Saturation() + food.SaturationPoints);
    SetExhaustion(0);
}

// --- Each tick

void PlayerStats::OnTick(int64_t tick) {
    // A dead player's counters stand still until health rises above 0 again.
    if (_immortal || _isDead) return;
    if (_difficulty == LevelDifficulty::Peaceful && tick % RegeneratingTickCount == 0) {
        RestoreHealth(1);
        if (Hunger() < Constants::MaxHunger) SetHunger(Hunger() + 1);
    }
    ProcessHunger();
    ProcessHealth();
    ProcessExhaustion();
}

bool PlayerStats::CanLoseHunger() const {
    return Hunger() >= 1 && _difficulty != LevelDifficulty::Peaceful &&
           Rules::PlayersGrowHungry(*_container.GameData());
}

void PlayerStats::ProcessHunger() {
    if (!CanLoseHunger()) {
        // While hunger cannot fall, the counter still climbs to its limit unless the player is
        // full. When the hindrance ends, the first point may therefore go at once.
        _hungerLoseTick = Hunger() == Constants::MaxHunger ? 0 : std::min(_hungerLoseTick + 1, HungerTickCount);
    } else if (TickPass(_hungerLoseTick, HungerTickCount)) {
        SetHunger(Hunger() - 1);
    }
}

// One branch acts per tick, and drowning comes before starving. Both share _healthLoseTick, so
// their damage never lands in the same tick.
void PlayerStats::ProcessHealth() {
    if (Oxygen() == 0 && Health() > 0) {
        if (TickPass(_healthLoseTick, DrowningTickCount))
            ReceiveDamage(DrowningDamage, DamageType::Drowning, EntityId::NotSet);
    } else if (Hunger() == 0 && Health() > static_cast<float>(_minHealth)) {
        if (TickPass(_healthLoseTick, HealthTickCount))
            ReceiveDamage(StarvingDamage, DamageType::Hunger, EntityId::NotSet);
    } else if (Hunger() >= HungerForHealing && Health() < Constants::MaxHealth) {
        const bool isFast = Hunger() == Constants::MaxHunger && Saturation() > 0;
        if (!TickPass(_healthRegenerateTick, isFast ? HealthRegenT1TickCount : HealthRegenT2TickCount)) return;
        RestoreHealth(1);
        // Healing is paid for: the added exhaustion may cost saturation, or hunger, within this
        // same call.
        IncreaseExhaustion(ExhaustionType::RegeneratingHealth);
    } else {
        _healthLoseTick = 0;
    }
}

void PlayerStats::ProcessExhaustion() {
    if (Exhaustion() < Constants::MaxExhaustion) return;
    SetExhaustion(Exhaustion() - Constants::MaxExhaustion);
    SetSaturation(Saturation() - 1);
    if (Saturation() > 0) return;
    // Puts the counter at its limit, so ProcessHunger takes a point right now instead of after the
    // usual wait. If CanLoseHunger says no, none is taken.
    _hungerLoseTick = HungerTickCount;
    ProcessHunger();
}

// --- Experience and strength

void PlayerStats::ChangeExperience(int value) {
    const int level = Level();
    if (value > 0 && level == ExperienceCalculator::MaxLevel) return;
    // Added in 64 bits and clamped by Exp, so neither a huge gain nor a loss below 0 can wrap
    // around.
    SetTotalExperience(int64_t{TotalExperience()} + value);
    if (Level() > level) Lvlup();
}

// Runs once per change, even if several levels were gained. A world that was ever creative stays
// off the leaderboard.
void PlayerStats::Lvlup() const {
    const WorldData& world = _container.GameData()->WorldData;
    if (!world.WasCreative) GameServices::Instance().LeaderboardController().UpdateExpirience(Level(), false);
    if (world.GameType == GameType::Survival) _container.SoundsManager()->PlayLvlUp();
}

void PlayerStats::PayLevel(int level) {
    if (Level() < level) return DebugVantor::LogWarning("I can't pay this price! It's so expensive!");
    // Lands one point above the beginning of the lower level, so progress inside the present level
    // is lost. At level 10 with 170 points, paying 3 goes to LevelToExp(7) + 1 = 92, a change of
    // -78.
    ChangeExperience(ExperienceCalculator::LevelToExp(Level() - level) + 1 - TotalExperience());
}

// The bare hand counts 1, hence the - 1: a tool with damage 6 gives 1 + 5 = 6. Without `previous`
// the bonus is added to the present value, so a swap must pass the old item.
void PlayerStats::ChangeDamage(const Item* previous, const Item* current) {
    if (previous) _damage = 1;
    if (current) {
        const ItemProperties& properties = current->ItemProperties;
        if (properties.Tool.ToolType != ToolType::None) _damage += properties.Tool.Damage - 1;
        if (properties.Weapon.WeaponType != WeaponType::None) _damage += properties.Weapon.Damage - 1;
    }
    _damage = std::max(_damage, 1.0f);
}

}  // namespace Vantor::Cubora
