/*
 * Moves a cart one frame at a time. Roll takes the input, reads the ground and rail, then turns
 * friction, heading and gravity into a velocity in _inp, and Advance hands the resulting step to
 * Place, which asks walls and other carts before it changes _pos. The order matters: later steps
 * read the _railType and _onCollider that GetSurrounding sets. On rails the direction comes from
 * _dir and _lookfw, and _inp mostly supplies the speed. Collisions write to the velocity of both
 * carts.
 */
#include "entities/vehicles/Cart.h"

#include <cmath>

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/Drift.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

using Engine::Quat;
using Engine::Vector3;

namespace {

// --- Speeds in blocks a second
struct DriveSpeeds {
    float usual, unPowered, powered;
};
// On a powered rail a push asks for 20, but ApplyGravity cuts that to RailMaxSpeed, 10, before the
// cart moves.
constexpr DriveSpeeds Ridden{2.5f, 1, 8}, Pushed{6.25f, 2.5f, 20};
constexpr float RailMaxSpeed = 10;
// A rider turns round only below this.
constexpr float FastestReversal = 1.9f;
constexpr float PushOffRails = 0.3f, SlopeOnDriveSpeed = 0.2f;

// --- Of each frame
constexpr Vector3 CartGravity{0, -2, 0};
constexpr float KeptWhenBraking = 0.2f, KeptWhenBoosted = 1.2f, KeptOnRails = 0.98f, KeptWhenCoasting = 0.993f,
                KeptOnGround = 0.7f;
// Shorter than a cell, so that a step can't leap over one. At 10 blocks a second it cuts frames
// longer than 0.095 s.
constexpr float LongestCartStep = 0.95f;

// A rail with more is on.
constexpr int RailPowerThreshold = 6;
constexpr float HarmlessCartFall = 3;
constexpr float WallProbe = 0.35f;
constexpr float CartPickUpReach = 1.5f;
constexpr float BounceOnRails = 1.25f;
constexpr Vector3 WheelsOnLevel{0, -0.48f, 0}, WheelsOnSlope{0, 0.144f, 0};

Cart::RailType TypeOfRail(const BlockData& block) {
    using Type = Cart::RailType;
    const bool isOn = block.RedstonePower() > RailPowerThreshold;
    switch (block.ItemId()) {
        case ItemId::Rail: return Type::Rail;
        case ItemId::Detector_Rail: return Type::Detector;
        case ItemId::Powered_Rail: return isOn ? Type::Powered : Type::UnPowered;
        case ItemId::Activator_Rail: return isOn ? Type::Activated : Type::InActivated;
        default: return Type::None;
    }
}

}  // namespace

BlockData Cart::BlockAt(Vector3i cell) const {
    return Container->World()->GetBlockData(cell);
}

bool Cart::IsSolid(Vector3 position) const {
    return BlockOf(BlockAt(RoundToV3i(position))).IsCollider();
}

// Looks in its own cell, then above, then below, since on a slope the rail may lie in a
// neighbouring layer. Without a rail it gives its own cell, which callers also use for ground and
// liquid.
Vector3i Cart::NearestRail() const {
    const Vector3i own = RoundToV3i(_pos);
    for (Vector3i cell : {own, own + Vector3i::Up, own + Vector3i::Down})
        if (BlockRail::IsRail(BlockAt(cell).ItemId())) return cell;
    return own;
}

bool Cart::IsLevel() const {
    return std::abs(_dir.y) < 0.1f;
}

// --- A frame

void Cart::OnUpdate() {
    if (!_enableUpdate || Engine::Clock::Delta() <= 0) return;  // friction counts frames
    _prevpos = _curpos;
    Roll();
    // A landing inside Roll can destroy the cart.
    if (IsDisposed()) return;
    _curpos = RoundToV3i(_pos);
    MovementController().UpdateInPlace();
    Moved(_pos, _curpos != _prevpos);
}

void Cart::Roll() {
    if (_forwardPressed) Move({0, 1});
    // A request lasts one frame; unless Move is called again, the next frame has no input.
    Input = std::exchange(_reqInput, {});
    const Vector3 previousDir = _dir;
    _previnp = _inp;
    _prevOnCollider = _onCollider;
    if (_driver && _driver->IsDead()) RemoveCreature(*_driver);

    // Comes after the input is taken, so that throwing off a rider here also clears this frame's
    // Input.
    GetSurrounding();
    Drift();
    _inp *= Friction();
    ChooseHeading();
    TrySetInputRot();
    Shake();
    ApplyGravity();

    // Off rails the cart settles on the middle height of its cell; on rails its height must stay
    // free to follow slopes.
    if (_onCollider && !IsOnRail()) {
        _inp.y = 0;
        _pos.y = RoundToV3(_pos).y;
    }
    // The landing frame takes no step of its own, as Touchdown has already placed the cart.
    if (_onCollider && !_prevOnCollider) return Touchdown();
    if (!_onCollider && _prevOnCollider) _falldiff = _pos.y;
    Advance(previousDir);
}

void Cart::GetSurrounding() {
    const Vector3i cell = NearestRail();
    // The ground is sought below the rail's cell, which on a slope may differ from the cart's own.
    _onCollider = BlockOf(BlockAt(cell + Vector3i::Down)).IsCollider();
    _railType = TypeOfRail(BlockAt(cell));
    if (_railType == RailType::Activated && _driver) RemoveCreature(*_driver);

    if (_railType != RailType::Detector) {
        SignalDetector(false);
    } else if (!_detector) {
        _detector = cell;
        SignalDetector(true);
    }
}

void Cart::Drift() {
    const BlockData liquid = BlockAt(NearestRail());
    if (!Is::Liquid(liquid.ItemId())) return;
    const MovementBaseData& numbers = Info().MovementData;
    const float pull = liquid.ItemId() == ItemId::Flowing_Lava ? numbers.FlowingLavaSpeed : numbers.FlowingWaterSpeed;
    // Scaled by the frame's length, unlike friction and gravity.
    _inp += DriftOf(liquid.AdditionalData()) * (pull * Engine::Clock::Delta());
}

float Cart::Friction() const {
    switch (_railType) {
        case RailType::None: return _onCollider ? KeptOnGround : 1;
        case RailType::UnPowered: return KeptWhenBraking;
        case RailType::Powered: return KeptWhenBoosted;
        // A slow ridden cart rolls much further: after 60 frames 0.993 leaves about 66% of its
        // speed, 0.98 about 30%.
        default: return _driver && _inp.Length() <= Ridden.usual ? KeptWhenCoasting : KeptOnRails;
    }
}

void Cart::ChooseHeading() {
    const DriveSpeeds& speeds = _driver ? Ridden : Pushed;
    _speed = _railType == RailType::Powered     ? speeds.powered
             : _railType == RailType::UnPowered ? speeds.unPowered
                                                : speeds.usual;
    // Uses the speed from before this frame's friction. A cart without a rider may be turned round
    // at any speed.
    if (Input == Vector3::Zero || (_driver && _previnp.Length() >= FastestReversal)) return;
    // A push is a direction in the world, while a rider's input is relative to where the rider
    // looks; whatever isn't backwards counts as forwards.
    const Vector3 wanted = !_driver ? Vector3(Input.x, 0, Input.y) : _driver->Forward() * (Input.y < 0 ? -1.0f : 1.0f);
    _lookfw = Dot(wanted, Forward()) > 0;
}

void Cart::TrySetInputRot() {
    const Vector3i cell = NearestRail();
    const float yaw = Rotation().EulerAngles().y;
    // The way of travel, which is opposite to the model's when it rolls backwards: a yaw of 270
    // gives 450, wrapped to 90.
    const float heading = Engine::Repeat(std::round(_lookfw ? yaw : yaw + 180), 360);
    const Vector3i way = BlockRail::GetDir(cell, BlockRail::LookAngle2Dir(heading));
    // Still tests the heading of the frame before, as _dir is renewed only below.
    _isPath = !BlockOf(BlockAt(cell + RoundToV3i(_dir))).IsCollider();
    if (way != Vector3i::Zero) return FollowRail(cell, way);

    // Against ground friction a steady push settles at the usual speed: 6.25 * 0.7 + 6.25 * 0.3 =
    // 6.25.
    if (!_driver && _isPath) _inp += Vector3(Input.x, 0, Input.y) * (_speed * PushOffRails);
    _dir = _inp.Normalised();
    SetLook(yaw);
}

void Cart::FollowRail(Vector3i cell, Vector3i way) {
    _dir = Utils::ToV3(way).Normalised();
    // A solid block ahead doesn't close the way when the rail connects there, level or one cell up
    // or down.
    _isPath = _isPath || BlockRail::IsConnect(cell, way) || BlockRail::IsConnect(cell, way + Vector3i::Up) ||
              BlockRail::IsConnect(cell, way + Vector3i::Down);
    // Input sets the speed only up to 2.5; a faster cart keeps its own speed and is merely turned
    // along the rail.
    const bool isDriven = Input != Vector3::Zero && _isPath && _inp.Length() <= Ridden.usual;
    // On a slope of 45 degrees gravity along the way is 1.41, of which a fifth counts: 2.5 becomes
    // about 2.22 uphill and 2.78 downhill.
    _inp = _dir * (isDriven ? _speed + Dot(_dir, CartGravity) * SlopeOnDriveSpeed : _inp.Length());
    SetRotation(Quat::LookRotation(_lookfw ? _dir : -_dir));
}

void Cart::Shake() {
    constexpr float WidestRoll = 45, Swell = 0.1f;
    if (_railType != RailType::Activated || Id() != EntityId::Cart) return;
    const auto frames = float(++_shakenFrames);
    const Vector3 angles = Rotation().EulerAngles();
    // The first sine swells the roll up to 45 degrees and the second rocks it: at frame 16 about
    // 45 * -0.29 = -13.
    SetRotation(Quat::Euler(angles.x, angles.y, std::abs(std::sin(Swell * frames) * WidestRoll) * std::sin(frames)));
}

void Cart::AddInp(Vector3 change) {
    const Vector3 before = std::exchange(_inp, _inp + change);
    // FollowRail keeps just the length of _inp, so a reversal has to flip _lookfw as well, or the
    // cart would go on the old way. Climbing at 1 and losing 1.41 it rolls back at 0.41.
    if (Dot(before, _inp) >= 0) return;
    _lookfw = !_lookfw;
    TrySetInputRot();
}

void Cart::ApplyGravity() {
    // With input, FollowRail may already have counted the slope.
    if (Input == Vector3::Zero && IsOnRail() && !IsLevel()) AddInp(_dir * Dot(_dir, CartGravity));
    if (!_onCollider) AddInp(CartGravity);
    if (IsOnRail()) _inp = Engine::MoveTowards(Vector3::Zero, _inp, RailMaxSpeed);
}

void Cart::Touchdown() {
    // Turns the height into a distance, before the cart is moved: from 10 down to 4 makes 6.
    _falldiff -= _pos.y;
    _inp.y = 0;
    // Setting _pos first makes this a move of no length, so Place tests just the cell itself.
    Place(_pos = Utils::ToV3(NearestRail()));
    if (_driver && !IsOnRail() && _falldiff > 0 && IsGameType(GameType::Survival))
        _driver->ProduceImpact(_falldiff, Vector3::Down, nullptr, DamageType::Falling, nullptr);
    // After a fall of 5 the cart takes 2, while a rider off rails takes the whole 5 in survival.
    if (_falldiff >= HarmlessCartFall)
        ProduceImpact(_falldiff - HarmlessCartFall, Vector3::Down, nullptr, DamageType::Falling, nullptr);
}

// Corners and changes of slope are taken in the middle of their cell.
void Cart::Advance(Vector3 previousDir) {
    // A plain reversal is parallel to the old heading and doesn't count as a turn.
    const bool hasTurned =
        previousDir == Vector3::Zero ? _dir != Vector3::Zero : Cross(previousDir, _dir) != Vector3::Zero;
    if (hasTurned && IsOnRail()) return Place(_pos = Utils::ToV3(NearestRail()));
    Place(Engine::MoveTowards(_pos, _pos + _inp * Engine::Clock::Delta(), LongestCartStep));
}

// --- Walls and other carts

void Cart::Propel(Vector3 direction, float force) {
    // Each step stays below 0.95 so that walls are tested along the way: 5 blocks make 6 steps of
    // 0.83.
    const int steps = int(direction.Length() * std::abs(force) / LongestCartStep) + 1;
    for (int i = 0; i < steps; i++) Push(force / float(steps), direction);
}

void Cart::Place(Vector3 newPos) {
    if (const Vector3i cell = RoundToV3i(newPos); std::exchange(_worldPos, cell) != cell)
        VoxelPositionChanged.Raise(cell);
    if (!EvadeBlocks(newPos)) return;
    if (!MeetOthers(newPos)) _pos = newPos;
    // Also runs when a cart is in the way, so that the model's height still follows the heading.
    SetPosition(_pos + (IsLevel() ? WheelsOnLevel : WheelsOnSlope));
}

bool Cart::EvadeBlocks(Vector3& newPos) {
    const Vector3 probe = (newPos - _pos).Normalised() * WallProbe;
    if (!IsSolid(newPos) && !IsSolid(newPos + probe)) return true;
    const Vector3 level = Vector3(probe.x, 0, probe.z).Normalised();
    // Tries the middle of the next cell on the level instead. With a purely vertical move that is
    // its own cell, and the cart comes to rest there.
    newPos = RoundToV3(_pos) + RoundToV3(level);
    const bool isFree = !IsSolid(newPos);
    _inp = isFree ? level * _inp.Length() : Vector3::Zero;
    return isFree;
}

bool Cart::MeetOthers(Vector3 newPos) {
    bool isBlocked = false;
    for (Cubora::Entity* entity : Container->SpawnManager()->Entities()) {
        if (entity == this) continue;
        if (!IsCart(entity->Id())) {
            if (_railType != RailType::Activated) PickUp(*entity, CartPickUpReach);
        } else if (auto& other = static_cast<Cart&>(*entity); SquareDistanceTo(other._pos, newPos) < 1) {
            Collide(other, other._pos - newPos);
            // Two that overlap already may part.
            isBlocked = isBlocked || Dot(other._pos - _pos, newPos - _pos) > 0;
        }
    }
    return isBlocked;
}

void Cart::Collide(Cart& other, Vector3 towards) {
    constexpr float ReboundOnSlopes = 100, SteepnessOfRebound = 101;
    // Two carts at one point have no direction to part in, so both just lose half their speed.
    if (towards == Vector3::Zero) {
        _inp *= 0.5f;
        other._inp *= 0.5f;
        return;
    }
    const Vector3 normal = towards.Normalised();
    // Carts that already draw apart give 0 and exchange nothing. On level rails, closing at 4 on
    // one at rest gives it 5 and leaves this one at -1.
    const float closing = Engine::Clamp(Dot(_inp - other._inp, normal), 0.0f, RailMaxSpeed);
    const bool bothOnRails = IsOnRail() && other.IsOnRail();
    Vector3 given = normal * (bothOnRails ? BounceOnRails * closing : closing), taken = -given;
    if (bothOnRails && std::abs(normal.y) > 1e-3f) {
        // From a closing speed of 0.1 this reaches 1000, which ApplyGravity cuts to 10 on rails
        // before the next step. The struck cart gets nothing.
        taken = -normal * (ReboundOnSlopes * std::min(SteepnessOfRebound * closing, RailMaxSpeed));
        given = {};
    }
    if (!_onCollider) _inp.y = given.y = taken.y = 0;

    if (Input == Vector3::Zero && _isPath) AddInp(taken);
    if (other.Input != Vector3::Zero || !other._isPath) return;
    // One at rest sets off the way that it is struck, whichever way it faces.
    if (other._inp == Vector3::Zero && given != Vector3::Zero) other._lookfw = Dot(given, other.Forward()) > 0;
    // AddInp flips a cart only when its velocity reverses; one at rest has none, which is why its
    // heading is set beforehand.
    other.AddInp(given);
}

}  // namespace Vantor::Cubora
