/*
 * Keeps the hazards an entity is in and turns them into timed hits. The state callbacks store a
 * flag and the tick from which its interval counts; OnTick then tests each hazard against its
 * interval and sends due hits through Hurt to the entity's ProduceImpact. Falls are followed in
 * the same tick by comparing heights, and the water, lava and cobweb flags cut them short. The
 * ticks given to OnTick must come from the same clock as Now, since the two are subtracted.
 */
#include "entities/DamageController.h"

#include <array>
#include <cmath>

#include "entities/DamageableEntity.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Ticks between two hits.
constexpr int BURNING_TICK = 10, AFTERBURNING_TICK = 20, LAVA_TICK = 10, SUFFOCATION_TICK = 10, PRICKING_TICK = 12,
              CAMPFIRE_TICK = 10;
// Indexed by the numeric value of the difficulty; at() throws for a value beyond the four.
constexpr std::array PlayerFireDamageByDifficulty{1, 1, 2, 3};
constexpr int LavaDamage = 4;
constexpr float BedFallFactor = 0.5f, HayFallFactor = 0.2f;
// So far below zero that the drops added later can't bring the total up to a harmful height.
constexpr float ForgivenFall = -100000;
// In blocks. A longer first drop is a teleport, and the slack lets a fall of whole blocks count in full.
constexpr float LongestFirstDrop = 1, FallSlack = 0.01f;

// True at the start tick and at whole intervals from it on either side: start 101 and interval 10
// give 101, 111, 121.
bool IsDue(int64_t tick, int64_t start, int interval) {
    return (tick - start) % interval == 0;
}

// Leaves out the start itself, so the first hit comes a full interval later.
bool IsDueAgain(int64_t tick, int64_t start, int interval) {
    return tick > start && IsDue(tick, start, interval);
}

}  // namespace

DamageController::DamageController(DamageableEntity& entity) : _entity(entity) {}

void DamageController::ResetParameters() {
    _fireState = FireState::None;
    _isInWater = _isInLava = _isSuffocating = _isCactus = _isMagma = _isInCobweb = _isFalling = false;
    _startBurningTime = _startLavaTime = _startSuffocationTime = _startPrickingTime = _fireEffectTick = 0;
    // With the height at 0, the next drop may be meaningless; FollowFall starts a fall with it
    // only if it is above 0 and below LongestFirstDrop.
    _fallingDamage = _currentHeight = 0;
}

bool DamageController::IsPlayer() const {
    return _entity.Id() == EntityId::Player;
}

int64_t DamageController::Now() const {
    return _entity.Container->EngineEvents()->Time();
}

// --- What the entity tells

void DamageController::SetFire(int duration) {
    // Set at tick 100 for 5 ticks, this gives 106, and Burn's strict comparison holds through tick
    // 105.
    _fireEffectTick = Now() + duration + 1;
}

// The start is set only when it is 0, so passing from burning to afterburning keeps the rhythm of
// hits.
void DamageController::OnFireStateChanged(FireState state) {
    _fireState = state;
    if (state == FireState::None)
        _startBurningTime = 0;
    else if (!_startBurningTime)
        _startBurningTime = Now() + 1;
}

void DamageController::OnInLavaStateChanged(InLiquidState state) {
    _isInLava = state != InLiquidState::None;
    if (!_isInLava)
        _startLavaTime = 0;
    else if (!_startLavaTime)
        _startLavaTime = Now() + 1;
}

void DamageController::OnSuffocatingStateChanged(bool state) {
    // The start lies one whole interval ahead, so hits keep the phase of the tick of change: 100,
    // 110, 120.
    if (std::exchange(_isSuffocating, state) != state) _startSuffocationTime = state ? Now() + SUFFOCATION_TICK : 0;
}

void DamageController::ChangePricking(bool& flag, bool state) {
    // Cactus and magma share one start. The flag refers to one of the two members and is updated
    // before they are tested, so a change of either restarts the count while one remains. Touching
    // a cactus at 100 and magma at 105 moves the hits from 101, 113 to 106, 118.
    if (std::exchange(flag, state) != state) _startPrickingTime = _isCactus || _isMagma ? Now() + 1 : 0;
}

void DamageController::OnCampfireBlockStateChanged(bool state) {
    if (std::exchange(_isOnCampfire, state) != state) _startCampfireTime = state ? Now() + 1 : 0;
}

// --- Hits

void DamageController::OnTick(int64_t tick) {
    // Outside survival a player's falls aren't followed either.
    if (IsPlayer() && _entity.Container->GameData()->WorldData.GameType != GameType::Survival) return;
    if (!_entity.IsFireresistant()) Burn(tick);
    Choke(tick);
    Prick(tick);
    if (_isOnCampfire && IsDue(tick, _startCampfireTime, CAMPFIRE_TICK)) Hurt(DamageType::Campfire);
    FollowFall();
}

void DamageController::Burn(int64_t tick) {
    if (_fireState == FireState::Burning && IsDue(tick, _startBurningTime, BURNING_TICK)) Hurt(DamageType::Fire);
    const bool burnsOn =
        _fireState == FireState::Afterburning || (_fireState == FireState::Burning && tick < _fireEffectTick);
    // Flames from outside add to those of the fire. With start 101, the fire hits at 101, 111 and
    // 121, and afterburning also hits at 121.
    if (burnsOn && IsDueAgain(tick, _startBurningTime, AFTERBURNING_TICK)) Hurt(DamageType::AfterBurning);
    if (_isInLava && IsDueAgain(tick, _startLavaTime, LAVA_TICK)) Hurt(DamageType::Lava);
}

// Players drown by their own oxygen.
void DamageController::Choke(int64_t tick) {
    if (!_isSuffocating || !IsDue(tick, _startSuffocationTime, SUFFOCATION_TICK)) return;
    // A player stuck in a solid block is still hurt here.
    if (!IsPlayer() || !_entity.MovementController().IsHeadInLiquid()) Hurt(DamageType::Suffocation);
}

void DamageController::Prick(int64_t tick) {
    if (!IsDue(tick, _startPrickingTime, PRICKING_TICK)) return;
    if (_isCactus) Hurt(DamageType::Cactus);
    // An entity without an effect manager takes no magma damage.
    if (_isMagma && _entity.Effects() && !_entity.Effects()->IsFireResistance()) Hurt(DamageType::Magma);
}

void DamageController::Hurt(DamageType type) {
    _entity.ProduceImpact(float(CalculateDamage(type)), {}, nullptr, type, nullptr);
}

int DamageController::CalculateDamage(DamageType type) const {
    if (type == DamageType::Lava) return LavaDamage;
    const bool isFire = type == DamageType::Fire || type == DamageType::AfterBurning;
    // Difficulty counts only for a player who stands in flames; a player who merely burns on loses
    // 1.
    if (!isFire || !IsPlayer() || _fireState != FireState::Burning) return 1;
    return PlayerFireDamageByDifficulty.at(static_cast<size_t>(_entity.Container->GameSettings()->Difficulty()));
}

// --- Falls

void DamageController::ResetDamageFromFalling() {
    _fallingDamage = ForgivenFall;
}

void DamageController::FollowFall() {
    const StateKind state = _entity.MovementController().State();
    // The height is stored before any return, so a drop spans just one tick. It is positive
    // downwards: 70 to 69.4 gives 0.6.
    const float height = _entity.Position().y, drop = std::exchange(_currentHeight, height) - height;
    if (_isFalling) {
        const bool isCaught = _isInLava || _isInWater || _isInCobweb || state == StateKind::Climb;
        // Rising or hovering while still falling starts the count afresh.
        const bool pauses = drop <= 0 && state == StateKind::Falling;
        // Being caught sets the total to 0, which also ends a forgiven fall.
        _fallingDamage = isCaught || pauses ? 0 : _fallingDamage + std::max(drop, 0.0f);
    }
    const bool isFalling = state == StateKind::Falling;
    if (std::exchange(_isFalling, isFalling) == isFalling) return;
    // The drop of the landing tick has been added by now, and the total is reset only after this
    // call.
    if (!isFalling) FallEnded();
    // A fall begins between two ticks, and that part counts too.
    _fallingDamage = isFalling && drop > 0 && drop < LongestFirstDrop ? drop : 0;
}

void DamageController::FallEnded() {
    // Slime cancels the landing entirely, unless the entity sneaks.
    if (_isSlime && !_entity.IsSneaking()) return;
    const float boost = _entity.Effects() ? _entity.Effects()->JumpBoost() : 0;
    // A fall of 5 blocks with 3 safe ones and no boost leaves 2. On a bed that is 1; on hay 0.4,
    // which truncates to no hit.
    float damage = _fallingDamage - float(_entity.Info().SafeFallingDistance) - boost;
    if (damage <= FallSlack) return;

    _entity.LandedFromHighAltitude();
    const ItemId below = _entity.Container->World()->GetBlockData(_entity.VoxelPosition() + Vector3i::Down).ItemId();
    // The landing has been reported already; only the damage is skipped for a creature with air
    // under its cell.
    if (below == ItemId::Air && !IsPlayer()) return;
    if (below == ItemId::Bed) damage *= BedFallFactor;
    if (below == ItemId::Hay_Bale) damage *= HayFallFactor;
    // Whole points only. The slack keeps a measured 1.995 from becoming 1.
    damage = std::trunc(damage + FallSlack);
    if (damage > 0) _entity.ProduceImpact(damage, Engine::Vector3::Down, nullptr, DamageType::Falling, nullptr);
}

}  // namespace Vantor::Cubora
