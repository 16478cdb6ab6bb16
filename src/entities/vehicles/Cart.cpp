/*
 * Handles what happens to a cart apart from its motion: setup from a stored record, boarding and
 * leaving, signals to a detector rail, damage and death. The frame code works on the same fields,
 * so Init resets the motion state before it places the cart, and enables updates last. Death stops
 * the frames again and releases the rail.
 */
#include "entities/vehicles/Cart.h"

#include "common/Utils.h"
#include "engine/core/Transform.h"
#include "entities/EntityData.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "redstone/IRedstoneManager.h"

namespace Vantor::Cubora {

namespace {

constexpr float CartHealth = 6;
constexpr float SeatAboveWheels = 0.5f;
constexpr float SlowestAudibleRolling = 0.2f;

}  // namespace

Cart::Cart(IServiceLocator* container, EntityId id) : VehicleBase(container, id, CartHealth) {}

void Cart::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    _pos = Utils::ToV3(entityData.Pos);
    // All three cells start equal, so that Place below raises no change of cell while _pos rounds
    // to the same one.
    _worldPos = _curpos = _prevpos = entityData.Pos;
    _reqInput = _inp = _previnp = _dir = {};
    _railType = RailType::None;
    _onCollider = _prevOnCollider = _isPath = false;
    _lookfw = true;
    // _onCollider starts false, so a first frame on the ground counts as a landing; measured from
    // here, that fall is 0 and does no harm.
    _falldiff = _pos.y;
    _detector.reset();
    VehicleBase::Init(chunk, entityData, options);

    Place(_pos);
    NetTrPosition = Position();
    View()->JumpToPosition();
    SeatStoredPlayers(entityData.StrData);
    _enableUpdate = true;
}

void Cart::GetEntityData(EntityData& entityData) const {
    VehicleBase::GetEntityData(entityData);
    entityData.StrData = StoredId(_driver);
}

Engine::Box Cart::BoundBox() const {
    return {{}, {0.5f, 0.475f, 0.5f}};
}

Engine::Box Cart::RealBoundBox() const {
    if (!View()) return {};
    const Vector3 extents = BoundBox().extents;
    return {View()->Position() + Vector3::Up * extents.y, extents};
}

void Cart::OnTick(int64_t tick) {
    VehicleBase::OnTick(tick);
    if (IsOnRail() && _inp.Length() > SlowestAudibleRolling) ProgressStepCycle();
}

// --- Its rider

UIElement Cart::GetUsableActionCore(Item*, IPlayerController& player) {
    if (player.PlayerMob().IsSneaking()) return UIElement::None;
    // Asked before the check of the seat, or the rider would find it taken and get no way to
    // leave.
    if (Carries(player.PlayerMob())) return UIElement::UseVehicleLeave;
    return _driver ? UIElement::None : UIElement::UseVehicleBoard;
}

void Cart::AddCreature(LivingCreature& creature) {
    if (!MayBeUsed() || !TakesRiders() || _driver) return;
    if (const auto* body = dynamic_cast<PlayerMob*>(&creature); body && body->ClientPlayerController)
        body->ClientPlayerController->EnableFly(false);
    Board(_driver, creature);
}

void Cart::RemoveCreature(LivingCreature& creature) {
    if (!Carries(creature)) return;
    Alight(_driver);
    // Without a rider, input is read as a push along x and z, so what the rider left must not
    // outlive the ride.
    Input = _reqInput = {};
    StartBoardingPause();
}

void Cart::OnViewTransformUpdated() {
    if (!_driver) return;
    const Engine::Quat rotation = View()->Rotation();
    // Looking along the forward axis tilts a player with the slope but leaves out the cart's roll;
    // other riders take just the yaw.
    if (dynamic_cast<PlayerMob*>(Driver()))
        _driver->View()->GetTransform().SetRotation(Engine::Quat::LookRotation(rotation * Vector3::Forward));
    else
        _driver->SetLook(Rotation().EulerAngles().y);
    PlaceRider(*_driver, View()->Position() + rotation * Vector3::Up * SeatAboveWheels);
}

// --- Detector rails

RedstoneActivationData Cart::GetActivationData(bool on) const {
    return RedstoneActivationData::ActivationData(on);
}

void Cart::SignalDetector(bool on) {
    if (!_detector) return;
    Container->RedstoneManager()->Activate(*_detector, GetActivationData(on));
    // With the rail forgotten, further calls with false do nothing, so the frame code may repeat
    // them.
    if (!on) _detector.reset();
}

// --- Harm

bool Cart::ProduceImpact(float damage, Vector3, Item*, DamageType damageType, Cubora::Entity* who) {
    if (IsCrashed()) return false;
    _lastHitType = damageType;
    if (damageType == DamageType::Cactus)
        Break();
    else if (damageType != DamageType::Falling || IsGameType(GameType::Survival))
        TakeDamage(damage, who);
    return false;
}

void Cart::OnDead() {
    _enableUpdate = false;
    // The frames have stopped, so GetSurrounding will no longer release the rail.
    SignalDetector(false);
    VehicleBase::OnDead();
}

}  // namespace Vantor::Cubora
