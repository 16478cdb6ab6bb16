// How far a controller's carrier wants to move in one frame: by input, surface, liquids and ladders.
#include <algorithm>

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "items/Item.h"
#include "player/IArmor.h"
#include "player/IPlayerController.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Drift.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

// --- Blocks a second
constexpr float LedRunSpeed = 8, BoatOnIceSpeed = 40, CobwebFallSpeed = 1;
// Dive adds SwimUpSpeed to the buoyancy: a held jump lifts a buoyant body at 3.2 + 2 = 5.2, and a
// sinking one at 3.2 - 0.66 = 2.54.
constexpr float RiseSpeed = 2, SinkSpeed = RiseSpeed * 0.33f, SwimUpSpeed = 3.2f;
constexpr float WaterResistance = 50;  // off the speed of a dive, each second
constexpr float CobwebSpeedFactor = 0.15f;
constexpr int FullDepthStrider = 3;

// --- Per frame, whatever its length
constexpr float IceBraking = 0.1f, IceAcceleration = 1, IceInertia = 5;
constexpr float CinematicSpeedFactor = 1.5f, CinematicSmoothing = 0.02f;

// How high the top of a floating body is above the surface: it bobs between low and high, or holds itself at one
// height.
struct Freeboard {
    float low, high, held;
};
constexpr Freeboard UsualFreeboard{0.31f, 0.42f, 0.22f}, HattedFreeboard{0.71f, 0.82f, 0.62f};
constexpr float PlayerTreadingLift = 0.1f;

}  // namespace

// Returns this frame's way, not a speed. Smoothing and sliding work on the velocity, before it is
// multiplied by the frame's time; Swim and Climb then alter the finished way, and may set another
// state when their liquid or hold is gone. Other states get no gravity here.
Vector3 MovementController::GetDesiredMove(Vector3 centre) {
    const MovementUpdateData& frame = _now.frame;
    const Vector3 direction =
        (frame.Rotation * Vector3(frame.Input.x, frame.VerticalInput, frame.Input.y)).Normalised();
    const float boost = Effects() ? Effects()->AccumulatedSpeedBoost() : 1;
    Vector3 velocity = direction * (boost * GetSpeed() * frame.RunSpeedUp);

    const bool isCinematic = IsPlayer() && _container->GameSettings()->CinematographicCameraMode();
    if (isCinematic) velocity = _desiredMove = Lerp(_desiredMove, velocity * CinematicSpeedFactor, CinematicSmoothing);
    if (isCinematic || _now.surface == SurfaceKind::Ice) velocity = Slide(velocity);

    Vector3 way = velocity * Engine::Clock::Delta();
    if (State() == StateKind::Swimming)
        Swim(centre, way);
    else if (State() == StateKind::Climb)
        Climb(velocity, way);
    return way;
}

// Without input the speed drops by 0.1 a frame and the direction stays. With input the present
// velocity weighs five times the wanted one in the direction, and the speed gains at most 1 a
// frame: 4 becomes 5 when 8 is wanted. A present speed above the wanted one is cut to it at once.
Vector3 MovementController::Slide(Vector3 velocity) const {
    const float wanted = velocity.Length(), present = _now.velocity.Length();
    if (wanted == 0) return _now.velocity.Normalised() * std::max(present - IceBraking, 0.0f);
    return (velocity + _now.velocity * IceInertia).Normalised() * std::min(present + IceAcceleration, wanted);
}

void MovementController::Fall(Vector3& way) {
    const float seconds = Engine::Clock::Delta();
    _now.fallSpeed = IsInCobweb() ? CobwebFallSpeed : std::min(_now.fallSpeed + Gravity * seconds, MaxFallSpeed);
    way.y -= _now.fallSpeed * seconds;
}

void MovementController::Climb(Vector3 velocity, Vector3& way) {
    const BlockData hold = _now.feet.BlockData();
    if (hold.ItemId() != ItemId::Ladder && hold.ItemId() != ItemId::Vines) {
        _now.state = StateKind::OnGround;
        return;
    }
    const float climb = Engine::Clock::Delta() * _baseData.ClimbingSpeed;
    const Direction wall = hold.OverlayDirection();
    // Pushing towards the wall climbs; otherwise the body slips down at half speed, unless it
    // sneaks without vertical input. The sideways part of the way stays.
    if (wall <= Direction::West && Dot(velocity, Utils::ToV3(wall)) > 0)
        way.y = climb;
    else
        way.y = IsSneaking() && _now.frame.VerticalInput == 0 ? 0 : -climb / 2;
}

// --- Liquids

void MovementController::Swim(Vector3 centre, Vector3& way) {
    const BlockData atHead = _now.head.BlockData();
    if (Brains() && Brains()->CanFlyInWater()) {
        if (!Is::Liquid(atHead.ItemId())) _now.state = StateKind::Soar;
        return;
    }
    if (!TouchesLiquid()) {
        _now.state = StateKind::OnGround;
        return;
    }
    // Compares the liquid's height with the top of the body, both measured from the bottom of the
    // head cell. Feet at 5 and a height of 1.8 put the top at 0.8 in cell 6: liquid of 0.9 means
    // Dive, of 0.7 Float.
    if (Is::Liquid(atHead.ItemId()) && atHead.Height() > centre.y + _agentHeight - float(_now.head.LocalY()))
        Dive(way);
    else
        Float(centre.y, way);
    Drift(way);
}

// The callers differ on what counts as forward: Dive wants a real press, Float takes no input as
// forward too. So an idle player sinks under water but stays up at the surface.
bool MovementController::Sinks(bool pressesForward) const {
    return (IsPlayer() && !pressesForward) || Kind() == EntityId::IronGolem || SpawnManagerExtentions::IsFish(Kind());
}

void MovementController::Dive(Vector3& way) {
    const float seconds = Engine::Clock::Delta();
    if (_jumpPressed) {
        way.y += SwimUpSpeed * seconds;
        _now.fallSpeed = 0;
    } else {
        // The speed of a fall is shed over time, 20 within 0.4 seconds. A speed left from a jump
        // is negative: it lifts the body in this one frame and is then cleared.
        if (_now.fallSpeed > 0) _now.fallSpeed = std::max(_now.fallSpeed - WaterResistance * seconds, 0.0f);
        way.y -= _now.fallSpeed * seconds;
        _now.fallSpeed = std::max(_now.fallSpeed, 0.0f);
    }
    const bool sinks = Sinks(_now.frame.Input.y > 0) || Kind() == EntityId::PrimedTNT;
    way.y += (sinks ? -SinkSpeed : RiseSpeed) * seconds;
}

// Climbs to the first cell without liquid and measures the one below it. With liquid in cells 5
// and 6 the search ends at 7, and a top cell filled to 0.9 gives 7 - 1 + 0.9 = 6.9.
float MovementController::LiquidSurface() const {
    VoxelPtr above = _now.feet;
    while (Is::Liquid(above.BlockData().ItemId())) above.GoUp();
    return float(above.LocalY()) - 1 + above.GetDown().BlockData().Height();
}

void MovementController::Float(float feet, Vector3& way) {
    const float seconds = Engine::Clock::Delta(), bob = SinkSpeed * seconds;
    const Freeboard& marks = Kind() == EntityId::Witch ? HattedFreeboard : UsualFreeboard;
    const bool holdsItself = Kind() == EntityId::Boat || _jumpPressed;
    // Includes the way planned so far, so the marks are held against where the body would end.
    float freeboard = feet + _agentHeight + way.y - LiquidSurface();

    _now.fallSpeed = std::max(_now.fallSpeed, 0.0f);
    if (!_liquidMoveUp && freeboard > UsualFreeboard.high)
        Fall(way);
    else if (!_liquidMoveUp)
        _now.fallSpeed = std::max(_now.fallSpeed - Gravity * seconds, 0.0f);

    if (holdsItself && IsPlayer()) freeboard -= PlayerTreadingLift;
    if (!holdsItself && Sinks(_now.frame.Input.y >= 0)) {
        _liquidMoveUp = false;
        way.y -= bob;
    } else if (_liquidMoveUp) {
        _now.fallSpeed = 0;
        // The second term turns negative above the mark, which brings the body straight back down:
        // at 0.30 with a mark of 0.22 it moves by -0.08. While it holds itself the flag stays set,
        // so no bobbing sets in.
        way.y += holdsItself ? std::min(bob, marks.held - freeboard) : bob;
        if (!holdsItself && freeboard > marks.high) _liquidMoveUp = false;
    } else {
        _liquidMoveUp = freeboard <= marks.low;
        way.y += _liquidMoveUp && !holdsItself ? bob : -bob;
    }
}

void MovementController::Drift(Vector3& way) const {
    const bool isLava = _now.feet.BlockData().ItemId() == ItemId::Flowing_Lava;
    const float speed = isLava ? _baseData.FlowingLavaSpeed : _baseData.FlowingWaterSpeed;
    // The first cell with a current decides alone; adding them up would push a tall body harder
    // than a low one.
    for (const VoxelPtr& cell : {_now.feet, _now.ground.GetUp(), _now.head}) {
        const BlockData liquid = cell.BlockData();
        if (!Is::Liquid(liquid.ItemId()) || !liquid.AdditionalData()) continue;
        way += DriftOf(liquid.AdditionalData()) * (speed * Engine::Clock::Delta());
        return;
    }
}

// --- Speeds

float MovementController::GetSpeed() const {
    if (_speedState == SpeedKind::Run && _creature && _creature->LeadKnot) return LedRunSpeed;
    if (State() == StateKind::Swimming && HasDepthStrider()) return _baseData.WalkSpeed;
    return SpeedByState() * (IsInCobweb() && Kind() != EntityId::Spider ? CobwebSpeedFactor : 1);
}

// The order is the precedence: hands come before sneaking and running, so whoever eats while
// running moves at the eating speed. Sneaking halves the speed only in liquids; elsewhere it has
// its own.
float MovementController::SpeedByState() const {
    const bool runs = _speedState == SpeedKind::Run;
    if (State() == StateKind::Swimming) {
        const bool isLava = _now.feet.BlockData().ItemId() == ItemId::Flowing_Lava;
        return (isLava ? _baseData.LavaSpeed : _baseData.WaterSpeed) / (IsSneaking() ? 2.0f : 1.0f);
    }
    if (State() == StateKind::Soar) return runs ? _baseData.RunSpeed : _baseData.FlySpeed;
    if (_now.slowed && _creature && !_creature->Vehicle()) return _baseData.WaterSpeed;
    if (_now.surface == SurfaceKind::Ice && Kind() == EntityId::Boat) return BoatOnIceSpeed;
    if (_handsState == HandsState::Shoot) return _baseData.ShootingSpeed;
    if (_handsState == HandsState::Eat) return _baseData.EatingSpeed;
    if (IsSneaking()) return _baseData.SneakSpeed;
    return runs ? _baseData.RunSpeed : _baseData.WalkSpeed;
}

bool MovementController::HasDepthStrider() const {
    const IPlayerController* player = Player();
    const auto boots = player ? player->Armor().Boots() : nullptr;
    return boots && boots->ItemProperties.Enchantment.LevelOf(EnchantmentType::DepthStrider) == FullDepthStrider;
}

void MovementController::CheckSurfaceState() {
    _now.surface = SurfaceKind::Usual;
    // In the air the surface is reset but slowed is left alone, so jumping off soul sand doesn't
    // shake off its slowness.
    if (State() != StateKind::OnGround) return;
    const BlockData cell = _now.ground.BlockData();
    uint8_t decor = cell.DecorId();
    const ItemId ground = Helper::ConvertSlopeIdToDefaultId(cell.ItemId(), decor);
    _now.slowed = Is::OneOf(ground, ItemId::Slime, ItemId::Soul_Sand_Block);
    if (_now.slowed)
        _now.surface = SurfaceKind::SoulSand;
    else if (Is::OneOf(ground, ItemId::Ice, ItemId::Packed_Ice) && _now.feet.BlockData().ItemId() == ItemId::Air)
        _now.surface = SurfaceKind::Ice;
}

}  // namespace Vantor::Cubora
