/*
 * Looks for hazards around an entity and reports each change of state. In OnTick, CheckHazards
 * first updates the states and the damage controller then turns them into hits, so the hits rest
 * on this tick's surroundings. Checks write most states through setters that raise an event only
 * on a change, and the events pass them to the controller, the flames and the view. Lava, fire,
 * sun and SetFire share one burning timer, made of a start tick and a length, where start 0 means
 * that none runs. Portals, step sounds and saved data are handled here too.
 */
#include "entities/DamageableEntity.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "entities/EntityData.h"
#include "entities/IVehicle.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/ColumnProbe.h"
#include "entities/movement/MovementController.h"
#include "entities/vehicles/Cart.h"
#include "entities/views/EntityGo.h"
#include "entities/views/FireParticleSystemComponent.h"
#include "environment/DayNightTimeManager.h"
#include "environment/ISoundManager.h"
#include "environment/WeatherController.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/potions/Potion.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Is.h"
#include "world/processes/PortalManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// --- Ticks
constexpr int INSTANT_LAVA_BURNING_TICKS = 300, AFTERBURNING_TICKS = 160, BurningTicksPerLavaTick = 2;
constexpr int SuffocationInLiquidDelay = 100;

constexpr int FullSunlight = 15;

bool HoldsBlock(VoxelPtr cell, ItemId id) {
    return cell.BlockData().ItemId() == id;
}

bool IsMagmaOrItsSlope(VoxelPtr cell) {
    uint8_t decor = cell.BlockData().DecorId();
    return Helper::ConvertSlopeIdToDefaultId(cell.BlockData().ItemId(), decor) == ItemId::Magma_Block;
}

// The block that makes a step sound: in the feet's cell or below it, or a fence one deeper.
std::optional<BlockData> BlockUnderStep(IWorld& world, Vector3i feet) {
    for (int depth = 0; depth <= 2; depth++) {
        const BlockData block = world.GetBlockData(feet - Vector3i(0, depth, 0));
        if (depth < 2 ? block.ItemId() != ItemId::Air : BlockHelper::IsFence(block)) return block;
    }
    return {};
}

}  // namespace

// The controller receives an unfinished entity, which works because its constructor only stores
// the reference.
DamageableEntity::DamageableEntity(IServiceLocator* container, EntityId id)
    : Entity(container, id), _damageController(*this) {
    AddVantorComponent(std::make_unique<FireParticleSystemComponent>(container, *this), false);
}

void DamageableEntity::OnTick(int64_t tick) {
    CheckHazards();
    // CheckPortal may have sent the entity away and disposed of it, so nothing more may be done
    // with it.
    if (IsDisposed()) return;
    CheckAnimation();
    _damageController.OnTick(tick);
}

// Refreshes the liquid and fire states and the animation without running the damage controller's
// tick, so no timed hits come from here.
void DamageableEntity::ShowTick() {
    if (CurHealth() <= 0) return;
    CheckLavaAndWater();
    CheckFire();
    CheckAfterBurning();
    CheckAnimation();
}

void DamageableEntity::ResetParameters() {
    Entity::ResetParameters();
    // The setters tell the damage controller of each state that ends.
    SetIsSuffocating(false);
    SetIsNearCactus(false);
    SetIsOnSlimeBlock(false);
    SetIsOnMagmaBlock(false);
    SetIsOnCampfireBlock(false);
    SetIsInCobweb(false);
    _inWater = InLiquidState::None;
    _startBurningTick = _burningTicks = _ticksWithoutAir = 0;
    SetLavaState(InLiquidState::None);
    _inFire = FireState::None;
    // Must precede Clear: present listeners still hear of the restored health and are then
    // dropped.
    SetCurHealth(MaxHealth());
    HealthChanged.Clear();
    // The fire state above was assigned without an event, so this call is what clears it in the
    // controller.
    _damageController.ResetParameters();
}

void DamageableEntity::GetEntityData(EntityData& entityData) const {
    Entity::GetEntityData(entityData);
    entityData.HealF = CurHealth();
    if (!Effects()) return;
    // Created even when no potion is active, so an empty list differs from an entity that has no
    // effect manager.
    entityData.PotionData.emplace();
    for (const auto& potion : Effects()->Potions())
        if (!potion->Disposed()) entityData.PotionData->push_back(potion->ToData());
}

void DamageableEntity::SetMeshRendererVisibility(bool value, EntityGo* view, bool first) {
    Entity::SetMeshRendererVisibility(value, view, first);
    if (auto* flames = GetVantorComponent<FireParticleSystemComponent>()) flames->SetVisibility(value);
}

float DamageableEntity::MaxHealth() const {
    return Info().MaxHealth;
}

void DamageableEntity::SetCurHealth(float value) {
    if (value == _curHealth) return;
    // Only the upper end is capped. Zero and negative values are stored, and the checks treat both
    // as dead.
    _curHealth = std::min(value, MaxHealth());
    HealthChanged.Raise(_curHealth, *this);
}

int64_t DamageableEntity::Now() const {
    return Container->EngineEvents()->Time();
}

// This is resistance from effects; IsFireresistant is asked separately and also stops the lava
// timer.
bool DamageableEntity::HasFireResistance() const {
    return Effects() && Effects()->IsFireResistance();
}

bool DamageableEntity::EitherCellIs(ItemId id) const {
    return HoldsBlock(MovementController().FeetPtr(), id) || HoldsBlock(MovementController().HeadPtr(), id);
}

// --- Looking for hazards

void DamageableEntity::CheckHazards() {
    // The order matters. Liquids come before fire because water puts flames out, and fire sees the
    // cobweb state of the previous check because contacts come later. The portal is last since it
    // can dispose of the entity.
    if (CurHealth() <= 0) return;
    CheckLavaAndWater();
    CheckSuffocation();
    CheckFire();
    CheckAfterBurning();
    CheckContacts();
    CheckPortal();
}

void DamageableEntity::CheckLavaAndWater() {
    const bool inLava = EitherCellIs(ItemId::Flowing_Lava);
    // With fire resistance, lava counts as absent: its state is cleared and the cells are checked
    // for water.
    if (inLava && !HasFireResistance()) return TouchLava();
    SetLavaState(InLiquidState::None);

    const bool feetAreWet = HoldsBlock(MovementController().FeetPtr(), ItemId::Flowing_Water);
    const bool headIsWet = HoldsBlock(MovementController().HeadPtr(), ItemId::Flowing_Water);
    // Wet feet don't count for a rider, but a wet head does.
    if (!headIsWet && (!feetAreWet || Vehicle())) return SetWaterState(InLiquidState::None);
    SetInFire(FireState::None);
    // Wet feet alone are Low, feet and head Full, and a wet head over dry feet High.
    SetWaterState(!headIsWet ? InLiquidState::Low : feetAreWet ? InLiquidState::Full : InLiquidState::High);
}

void DamageableEntity::TouchLava() {
    // Lava and water exclude each other, and lava in either cell wins.
    SetWaterState(InLiquidState::None);
    SetLavaState(InLiquidState::Full);
    // The lava state is set even so; only the burning is skipped.
    if (IsFireresistant()) return;
    _burningTicks += BurningTicksPerLavaTick;
    SetInFire(FireState::Afterburning);
    // The first touch gives 0 + 2 + 300 = 302 ticks, and each later tick in lava adds 2 while one
    // passes. After ten ticks the length is 320 with 9 gone, so 311 remain.
    if (_burningTicks < INSTANT_LAVA_BURNING_TICKS) _burningTicks += INSTANT_LAVA_BURNING_TICKS;
    if (_startBurningTick == 0) _startBurningTick = Now();
}

void DamageableEntity::CheckSuffocation() {
    // Counts ticks in a row; a single one with air starts again from 0.
    _ticksWithoutAir = MovementController().SuffocatingInLiquid() ? _ticksWithoutAir + 1 : 0;
    // In liquid the 101st tick without air is the first to count, while a solid block suffocates
    // at once.
    SetIsSuffocating(_ticksWithoutAir > SuffocationInLiquidDelay || MovementController().SuffocatingInSolid());
}

void DamageableEntity::CheckFire() {
    const bool isCreativePlayer =
        Id() == EntityId::Player && Container->GameData()->WorldData.GameType == GameType::Creative;
    if (IsFireresistant() || isCreativePlayer) return SetInFire(FireState::None);
    const VoxelPtr head = MovementController().HeadPtr();
    // Without both cells the surroundings are unknown, so the fire state stays as it was.
    if (!MovementController().FeetPtr().HasValue() || !head.HasValue()) return;

    // The first matching case decides: fire in a cell beats water and rain, and these beat the
    // sun. Leaving the fire is considered only when none of them applies.
    if (EitherCellIs(ItemId::Fire)) {
        // Resistance keeps new flames from starting but doesn't end those already burning.
        if (!HasFireResistance()) SetInFire(FireState::Burning);
    } else if (!EitherCellIs(ItemId::Flowing_Lava) &&
               (InWater() || Container->WeatherController()->IsBlockUnderRain(head))) {
        StopBurning(true);
    } else if (IsScorchedBySun()) {
        if (!HasFireResistance() && !_isInCobweb) SetInFire(FireState::Burning);
    } else if (_inFire == FireState::Burning && !HasFireResistance()) {
        LeaveFire();
    }
}

// The chunk is tested before its position is read, and anything that dims the sky light below full
// gives shade.
bool DamageableEntity::IsScorchedBySun() const {
    return SpawnManagerExtentions::IsFearOfSun(Id()) && Container->DayNightTime()->IsDayTime() && Chunk() &&
           DimensionType(Chunk()->WorldPos().Dimension) == DimensionType::Upper &&
           BlockHelper::GetSkyLight(VoxelPosition(), *Container, 0) == FullSunlight;
}

void DamageableEntity::LeaveFire() {
    SetInFire(FireState::Afterburning);
    // A longer timer, such as one left by lava, is kept instead of being cut to the usual length.
    if (GetFireDuration() >= AFTERBURNING_TICKS) return;
    // Capped at 100 percent so that the length can't turn negative. A reduction of 25 gives 160 *
    // 75 / 100 = 120 ticks.
    const int reduction = Effects() ? std::min(Effects()->BurningTimeReduction(), 100) : 0;
    _startBurningTick = Now();
    _burningTicks = AFTERBURNING_TICKS * (100 - reduction) / 100;
}

void DamageableEntity::CheckAfterBurning() {
    // While the entity stands in flames the timer can't run out. Otherwise a start of 200 and a
    // length of 160 end the burning at tick 361.
    if (_inFire != FireState::Burning && _startBurningTick >= 1 && _startBurningTick + _burningTicks < Now())
        StopBurning(false);
}

void DamageableEntity::SetFire(int duration) {
    // Told first, so the controller has the new end of the outside flames even when the entity
    // already burns or resists fire.
    _damageController.SetFire(duration);
    if (_inFire == FireState::Burning || HasFireResistance()) return;
    // At tick 0 the start must still differ from 0, which means no timer.
    _startBurningTick = std::max<int64_t>(Now(), 1);
    _burningTicks = duration;
    _inFire = FireState::Afterburning;
    RaiseFireStateChangedEvent(_inFire);
}

void DamageableEntity::StopBurning(bool removeEffect) {
    // The controller adds 1 to the duration, so -2 puts the end at the previous tick and outside
    // flames stop at once.
    if (removeEffect) _damageController.SetFire(-2);
    _startBurningTick = _burningTicks = 0;
    _inFire = FireState::None;
    // Raised even if nothing burned, so listeners must bear repeated calls.
    RaiseFireStateChangedEvent(_inFire);
}

int DamageableEntity::GetFireDuration() const {
    if (_inFire == FireState::None || _startBurningTick == 0) return 0;
    // Start 100 and length 160 leave 110 ticks at tick 150; a timer that has run out gives 0, not
    // a negative number.
    return static_cast<int>(std::max<int64_t>(_startBurningTick + _burningTicks - Now(), 0));
}

void DamageableEntity::CheckContacts() {
    const VoxelPtr feet = MovementController().FeetPtr();
    auto isCactus = [&](Vector3i side) { return HoldsBlock(feet.GetToDirection(side), ItemId::Cactus); };
    // The four neighbours are asked for only when the feet's cell exists. Standing on a cactus
    // counts as well.
    SetIsNearCactus((feet.HasValue() && std::ranges::any_of(Vector3i::Directions4, isCactus)) ||
                    HoldsBlock(MovementController().GroundPtr(), ItemId::Cactus));
    SetIsOnSlimeBlock(MovementController().OnSlime());
    CheckMagma();
    // Sneaking over a campfire avoids it, as it does with magma.
    SetIsOnCampfireBlock(!IsSneaking() && HoldsBlock(feet, ItemId::Campfire));
    SetIsInCobweb(EitherCellIs(ItemId::Cobweb));
}

// Also the blocks count that only the rim of the body stands on.
void DamageableEntity::CheckMagma() {
    if (IsSneaking() || Vehicle()) return SetIsOnMagmaBlock(false);
    const VoxelPtr main = MovementController().LastMainPtr();
    // The two axes are tried apart, so the diagonal neighbour isn't checked. Beside the main block
    // only whole magma blocks count, not slopes.
    const Vector2i rim = StepOf(MovementController().LastDirection());
    SetIsOnMagmaBlock(IsMagmaOrItsSlope(MovementController().GroundPtr()) || IsMagmaOrItsSlope(main) ||
                      HoldsBlock(main.GetToDirection({rim.x, 0, 0}), ItemId::Magma_Block) ||
                      HoldsBlock(main.GetToDirection({0, 0, rim.z}), ItemId::Magma_Block));
}

// --- Portals

void DamageableEntity::CheckPortal() {
    const VoxelPtr feet = MovementController().FeetPtr();
    // A rider doesn't enter a portal on its own.
    if (!HoldsBlock(feet, ItemId::Portal) || Vehicle()) return;
    const auto player = Container->LocalPlayer();
    // The mount of the local player is left out as well, so it isn't disposed of under its rider.
    if (IVehicle* mount = player ? player->PlayerMob().Vehicle() : nullptr; mount && &mount->Entity() == this) return;

    PortalManager& portals = *Container->PortalManager();
    PortalResult portal = portals.Find(feet.WorldPos());
    // An unknown portal is activated where the entity stands and then looked up again, since only
    // Find yields the data needed below.
    if (!portal.PortalIsFound && portals.ActivatePortal(feet.WorldPos())) portal = portals.Find(feet.WorldPos());
    if (!portal.PortalIsFound) return;
    // Nothing remembers the entry, so this is raised at each check while the entity stays in the
    // portal.
    NetherPortalEntered.Raise(portal);
    Container->SoundsManager()->PlayPortalSound();
    // For a player the event and the sound are all that happens here.
    if (Id() != EntityId::Player) TravelThrough(portal);
}

void DamageableEntity::TravelThrough(const PortalResult& portal) {
    PortalManager& portals = *Container->PortalManager();
    const Vector3i place = portal.PortalData.Position;
    EntityData record = GetEntityData();
    // The old dimension goes in as an argument before the new one replaces it. The record must be
    // complete before it is stored with the portal.
    record.dimension = portals.TranslateCoordinates(place, record.dimension).DimensionType;
    if (!portals.AddPortalEntity(portal.PortalData, record))
        DebugVantor::LogError(fmt::format("Can't find portal for {} position", place.ToString()));
    // Has to be last: the entity is disposed of here, and the saved record stands for it from now
    // on.
    Container->SpawnManager()->DisposeEntity(Chunk(), this);
}

// --- Steps

void DamageableEntity::ProgressStepCycle() {
    const bool isCart = Cart::IsCart(Id());
    // Steps are heard for players, carts and whatever a player drives; other creatures return
    // here.
    if (Id() != EntityId::Player && !isCart && !HasPlayerDriver()) return;
    ISoundManager& sounds = *Container->SoundsManager();
    // Carts and boats needn't stand on the ground. Others in the air or sneaking make at most a
    // swimming sound.
    if (!isCart && Id() != EntityId::Boat && (!IsGrounded() || IsSneaking())) {
        if (InWater()) sounds.PlaySwimming(Position());
        return;
    }
    IWorld& world = *Container->World();
    // A cart sounds by the block in its own cell, while others search downwards.
    const auto block = isCart ? world.GetBlockData(VoxelPosition()) : BlockUnderStep(world, VoxelPosition());
    // The pause between sounds depends on the block and on running.
    if (!block || Engine::Clock::Now() - _stepSoundLastTime < sounds.GetStepCycleLength(*block, this, IsRunning()))
        return;
    if (!Vehicle()) sounds.PlayStep(*block, Position(), this, IsRunning());
    // Also set for a rider, whose own step sound is left out.
    _stepSoundLastTime = Engine::Clock::Now();
}

// --- Telling of changes

template <class State>
void DamageableEntity::Change(State& state, State value, void (DamageableEntity::*raise)(State)) {
    // The new value is stored before the event, so handlers that read the state see the new one.
    if (std::exchange(state, value) != value) (this->*raise)(value);
}

void DamageableEntity::SetInFire(FireState state) {
    Change(_inFire, state, &DamageableEntity::RaiseFireStateChangedEvent);
}

void DamageableEntity::SetLavaState(InLiquidState state) {
    Change(_lavaState, state, &DamageableEntity::RaiseInLavaStateChanged);
}

void DamageableEntity::SetWaterState(InLiquidState state) {
    Change(_inWater, state, &DamageableEntity::RaiseInWaterStateChanged);
}

void DamageableEntity::SetIsSuffocating(bool value) {
    Change(_isSuffocating, value, &DamageableEntity::RaiseSuffocatingStateChangedEvent);
}

void DamageableEntity::SetIsNearCactus(bool value) {
    Change(_nearCactus, value, &DamageableEntity::RaiseNearCactusStateChangedEvent);
}

void DamageableEntity::SetIsOnMagmaBlock(bool value) {
    Change(_isOnMagmaBlock, value, &DamageableEntity::RaiseOnMagmaBlockStateChangedEvent);
}

void DamageableEntity::SetIsOnSlimeBlock(bool value) {
    Change(_isOnSlimeBlock, value, &DamageableEntity::RaiseOnSlimeBLockStateChangedEvent);
}

void DamageableEntity::SetIsOnCampfireBlock(bool value) {
    Change(_isOnCampfireBlock, value, &DamageableEntity::RaiseOnCampfireBlockStateChangedEvent);
}

void DamageableEntity::SetIsInCobweb(bool value) {
    Change(_isInCobweb, value, &DamageableEntity::RaiseInCobwebStateChangedEvent);
}

void DamageableEntity::RaiseFireStateChangedEvent(FireState state) {
    _damageController.OnFireStateChanged(state);
    // Burning and afterburning look alike: the flames are shown for both.
    if (auto* flames = GetVantorComponent<FireParticleSystemComponent>())
        flames->UpdateFireState(state != FireState::None);
}

void DamageableEntity::RaiseInWaterStateChanged(InLiquidState state) {
    _damageController.OnInWaterStateChanged(state);
    if (View()) View()->UpdateShadowVisibility();
}

void DamageableEntity::RaiseInLavaStateChanged(InLiquidState state) {
    // Depth makes no difference to the controller; any state but None starts its lava timer.
    _damageController.OnInLavaStateChanged(state);
}

void DamageableEntity::RaiseSuffocatingStateChangedEvent(bool state) {
    _damageController.OnSuffocatingStateChanged(state);
}

void DamageableEntity::RaiseNearCactusStateChangedEvent(bool state) {
    // A change here also restarts the interval for magma, as the controller times both together.
    _damageController.OnNearCactusStateChanged(state);
}

void DamageableEntity::RaiseOnMagmaBlockStateChangedEvent(bool state) {
    _damageController.OnOnMagmaBlockStateChanged(state);
}

void DamageableEntity::RaiseOnSlimeBLockStateChangedEvent(bool state) {
    // Slime has no timer. The controller reads the flag only when a fall ends.
    _damageController.OnSlimeBLockStateChanged(state);
}

void DamageableEntity::RaiseOnCampfireBlockStateChangedEvent(bool state) {
    _damageController.OnCampfireBlockStateChanged(state);
}

void DamageableEntity::RaiseInCobwebStateChangedEvent(bool state) {
    // A cobweb doesn't hurt; it resets the height fallen so far.
    _damageController.InCobwebStateChanged(state);
}

}  // namespace Vantor::Cubora
