// The controller's modes, and what it tells of the cells around its carrier.
#include "entities/movement/MovementController.h"

#include <algorithm>
#include <cmath>

#include "common/Utils.h"
#include "entities/LivingCreature.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/ColumnProbe.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/IPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/PlayerMob.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora {

namespace {

// The widest circle that fits between two blocks.
constexpr float MaxRadius = 0.48f;
// Against a gravity of 20 this reaches about 7.4² / 40 = 1.37 blocks, enough for a whole one. One
// level of boost makes it 9.62 and about 2.3 blocks.
constexpr float JumpSpeed = 7.4f, JumpSpeedPerBoost = 0.3f;
constexpr int HungerNeededToRun = 6;
constexpr float SlimeBounceMultiplier = 0.9f, BedBounceMultiplier = 0.66f;
// In sixteenths: what is lower leaves the head free.
constexpr int ChokingHeight = 8;

bool LiesThinOnSlime(ItemId id) {
    using enum ItemId;
    return BlockRail::IsRail(id) || Is::PressurePlate(id) ||
           Is::OneOf(id, Carpet, Redstone_Repeater_inactive, Redstone_Repeater_active, Redstone_Comparator,
                     Wooden_Trapdoor, Iron_Trapdoor);
}

}  // namespace

MovementController::MovementController(IMovable& movable, const MovementBaseData& baseData, IServiceLocator* container,
                                       bool isFat)
    : _container(container),
      _movableThing(&movable),
      _entity(dynamic_cast<Entity*>(&movable)),
      _creature(dynamic_cast<LivingCreature*>(&movable)),
      _baseData(baseData),
      _isFat(isFat) {
    _collisionsData.Init();
    const Engine::Box box = movable.BoundBox();
    const float extent = std::max(box.extents.x, box.extents.z);
    _agentHeight = box.Size().y;
    // All but fat bodies are cut to MaxRadius. What a long body loses moves its circle forward
    // below: an extent of 0.7 gives (0.7 - 0.48) * 1.5 = 0.33. Players keep their circle in the
    // middle.
    _radius = _radiusDefault = isFat ? extent : std::min(MaxRadius, extent);
    if (IsPlayer()) {
        _autoJumpEnabled = container->GameSettings()->AutoJump();
        container->GameSettings()->OnAutoJumpChange.Add(this, &MovementController::EnableStepUp);
    } else {
        _mainCircleOffset = (extent - _radius) * 1.5f;
    }
}

// With the pointers cleared, Kind gives NotSet, the other lookups give null and Jump returns
// early.
void MovementController::Dispose() {
    DropSubscriptions();
    _movableThing = nullptr;
    _entity = _creature = nullptr;
}

// --- The carrier

EntityId MovementController::Kind() const {
    return _entity ? _entity->Id() : EntityId::NotSet;
}

ICreatureController* MovementController::Brains() const {
    return _creature ? _creature->Controller() : nullptr;
}

IEffectManager* MovementController::Effects() const {
    return _creature ? _creature->Effects() : nullptr;
}

IPlayerController* MovementController::Player() const {
    const auto* body = dynamic_cast<PlayerMob*>(_creature);
    return body ? body->PlayerController : nullptr;
}

Engine::Vector3 MovementController::ColliderPosition() const {
    return Engine::Need(_movableThing).Position() + _now.lastForward * _mainCircleOffset;
}

// --- Input and modes

void MovementController::Jump(float jumpIncrease) {
    // The exchange has to come first: it notes the press even when no jump follows, since Dive and
    // Float read it as the wish to rise. It also bars another jump until JumpRelease.
    if (std::exchange(_jumpPressed, true) || State() != StateKind::OnGround || !_movableThing) return;
    const float boost = Effects() ? Effects()->JumpBoost() : 0;
    _now.fallSpeed = -JumpSpeed * jumpIncrease * (1 + JumpSpeedPerBoost * boost);
    _now.state = StateKind::Jump;
    // Told after the state has changed, so that the carrier already finds itself off the ground.
    _movableThing->GroundedChanged();
    if (IsPlayer()) _container->SoundsManager()->PlayJump(ColliderPosition());
}

void MovementController::EnableRunning(bool enable) {
    if (IsPlayer() && IsSneaking()) return;
    const IPlayerController* player = enable ? Player() : nullptr;
    // A refused request falls through to the next branch, so a player who is already running and
    // has become too hungry drops to a walk.
    if (enable && (!player || player->PlayerStats()->Hunger() >= HungerNeededToRun))
        _speedState = SpeedKind::Run;
    else if (_speedState == SpeedKind::Run)
        _speedState = SpeedKind::Walk;
}

// Sneaking replaces a run and ends in a walk; the run isn't restored. Switching it off while not
// sneaking changes nothing.
void MovementController::EnableSneaking(bool enable) {
    if (enable)
        _speedState = SpeedKind::Sneaking;
    else if (IsSneaking())
        _speedState = SpeedKind::Walk;
}

void MovementController::EnableFly(bool fly) {
    if (fly)
        _now.state = StateKind::Soar;
    else if (State() == StateKind::Soar)
        _now.state = StateKind::OnGround;
}

// Only the state that is set can be switched off: ending Eat after Shoot has begun leaves Shoot.
void MovementController::SetHands(HandsState state, bool enable) {
    if (enable)
        _handsState = state;
    else if (_handsState == state)
        _handsState = HandsState::Other;
}

// --- The cells around the carrier

void MovementController::CheckState(float height) {
    VoxelPtr &feet = _now.feet, &head = _now.head;
    // Starts from the cell below the middle. At height 5 on cell 4 the feet go up to cell 5; on a
    // half block, at 4.5, they stay in cell 4. The 0.999 forgives rounding.
    feet = _now.main;
    if (height >= float(feet.LocalY()) + 0.999f) feet.GoUp();
    head = feet;
    // The body's top above the bottom of the feet cell. The small deduction keeps a body exactly 2
    // high out of a third cell.
    const float top = _agentHeight + (height - float(feet.LocalY())) - 0.001f;
    if (top > 1) head.GoUp();
    if (top > 2) head.GoUp();

    // The cells are already up to date here; only the mode of a flying player is left alone. Other
    // flyers go on to swim or climb.
    if (State() == StateKind::Soar && IsPlayer()) return;
    const ItemId atFeet = feet.BlockData().ItemId();
    if (TouchesLiquid()) {
        _now.state = StateKind::Swimming;
    } else if (atFeet == ItemId::Ladder || atFeet == ItemId::Vines) {
        // Vines without a hold leave the state as it was. Leaving a ladder isn't handled here but
        // in Climb.
        if (_baseData.IsAbleToClimb && (atFeet == ItemId::Ladder || VinesHoldOn())) _now.state = StateKind::Climb;
    } else if (State() == StateKind::Swimming) {
        _now.state = StateKind::OnGround;
    }
}

bool MovementController::VinesHoldOn() const {
    const Direction side = _now.feet.BlockData().OverlayDirection();
    const ItemId behind = _now.feet.GetToDirection(Utils::ToV3i(side)).BlockData().ItemId();
    return side <= Direction::West && _collisionsData.GetCollisionBits(behind) != CollisionKind::Passable;
}

// Reads the feet and ground cells, so both must be set before it is asked. The cell above the
// ground counts even when the feet cell is dry.
bool MovementController::TouchesLiquid() const {
    return Is::Liquid(_now.feet.BlockData().ItemId()) || Is::Liquid(_now.ground.GetUp().BlockData().ItemId());
}

bool MovementController::IsInCobweb() const {
    return _now.feet.BlockData().ItemId() == ItemId::Cobweb || _now.head.BlockData().ItemId() == ItemId::Cobweb;
}

bool MovementController::IsHeadInWater() const {
    // With the head cell in a collider, water at the feet is enough.
    return _now.head.BlockData().ItemId() == ItemId::Flowing_Water ||
           (_now.feet.BlockData().ItemId() == ItemId::Flowing_Water && _now.head.IsCollider());
}

bool MovementController::IsHeadInLava() const {
    return _now.head.BlockData().ItemId() == ItemId::Flowing_Lava;
}

bool MovementController::SuffocatingInLiquid() const {
    const BlockData head = _now.head.BlockData();
    if (!Brains() || head.HeightRaw() < ChokingHeight) return false;
    const ItemId native = Brains()->NativeBlock();
    // Any liquid but the native one chokes: a creature native to water suffocates in lava, one
    // native to air in both.
    if (Is::Liquid(head.ItemId())) return head.ItemId() != native;
    return native != ItemId::Air && BlockOf(head).IsTransparentForLight();
}

// Asks this carrier's own collision table, so a block made solid by SetAdditionalCollider can
// suffocate it too.
bool MovementController::SuffocatingInSolid() const {
    const BlockData head = _now.head.BlockData();
    return _collisionsData.GetCollisionBits(head.ItemId()) == CollisionKind::Solid && SuffocatingBlock(head.ItemId()) &&
           head.HeightRaw() >= ChokingHeight;
}

bool MovementController::OnSlime() const {
    const ItemId ground = _now.ground.BlockData().ItemId();
    // Looks through one thin layer only: a carpet on slime still bounces.
    return ground == ItemId::Slime ||
           (LiesThinOnSlime(ground) && _now.ground.GetDown().BlockData().ItemId() == ItemId::Slime);
}

float MovementController::GetBounceMultiplier() const {
    if (OnSlime()) return SlimeBounceMultiplier;
    // 0 means no bounce, which CanBounce relies on.
    return _now.ground.BlockData().ItemId() == ItemId::Bed ? BedBounceMultiplier : 0;
}

}  // namespace Vantor::Cubora
