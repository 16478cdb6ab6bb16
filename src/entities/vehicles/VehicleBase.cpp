/*
 * Seats riders in a vehicle, lets them off, and carries damage through to the vehicle's end. Board
 * and Alight change a seat and the rider's link to the vehicle together, then report through
 * OnRiderChanged, which marks the chunk as changed. Damage lowers the health in TakeDamage until
 * Break takes over, and Break leads to OnDead, where the riders leave, the items drop and the
 * entity is disposed of. Questions about rules, time and the local player are answered through the
 * service container.
 */
#include "entities/vehicles/VehicleBase.h"

#include <sstream>

#include "common/Vector3Extension.h"
#include "entities/DamageCalculator.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/CarriedThing.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

constexpr int BoardingPauseTicks = 20;

}  // namespace

void VehicleBase::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    // A pooled vehicle may come back from an earlier use, so a held jump control, the last kind of
    // hit and a running boarding pause are cleared.
    _forwardPressed = false;
    _lastHitType = DamageType::None;
    _addPassengerCooldown = 0;
    DamageableEntity::Init(chunk, entityData, options);
    MovementController().EnableStepUp(false);
}

void VehicleBase::OnPutToPool() {
    DamageableEntity::OnPutToPool();
    RemoveRiders();
}

// The players are being taken apart too, so nobody is told.
void VehicleBase::OnEjectedGame() {
    // Each seat is emptied before its rider is told. The qualified call runs the base SetVehicle
    // and passes by any override of the rider's own.
    for (Seat* seat : {&_driver, &_passenger})
        if (LivingCreature* rider = std::exchange(*seat, nullptr).Get()) rider->DamageableEntity::SetVehicle(nullptr);
    DamageableEntity::OnEjectedGame();
}

void VehicleBase::Moved(Engine::Vector3, bool isNewVoxelPosition) {
    CarriedThing::ReportCells(*this, isNewVoxelPosition);
    // Riders sit on the view, which enters a cell some frames later.
    for (LivingCreature* rider : {Driver(), Passenger()})
        if (rider) rider->Moved(rider->Position(), isNewVoxelPosition || View()->Position() != Position());
}

bool VehicleBase::IsGameType(GameType type) const {
    return Container->GameData()->WorldData.GameType == type;
}

bool VehicleBase::MayBeUsed() const {
    return Rules::MayUseVehicles(*Container->GameData());
}

int64_t VehicleBase::Tick() const {
    return Container->EngineEvents()->Time();
}

ClientPlayerController* VehicleBase::LocalPlayer() const {
    return dynamic_cast<ClientPlayerController*>(Container->LocalPlayer().Get());
}

// --- Riders

bool VehicleBase::HasPlayerDriver() const {
    // Looks for the local player's body in both seats, so it is true for a local passenger too and
    // false for other players.
    return LocalPlayer() && Carries(LocalPlayer()->PlayerMob());
}

void VehicleBase::DoUsableActionCore(Item*, IPlayerController& player) {
    if (!MayBeUsed()) return;
    PlayerMob& body = player.PlayerMob();
    // One action serves both ways: whoever is seated gets off, and anybody else gets on.
    Carries(body) ? RemoveCreature(body) : AddCreature(body);
}

// After a pause begun at tick 100 the cooldown stands at 120, and tick 120 is the first to take
// riders again.
bool VehicleBase::TakesRiders() const {
    return !IsDummy() && Tick() >= _addPassengerCooldown && !IsCrashed();
}

void VehicleBase::StartBoardingPause() {
    _addPassengerCooldown = Tick() + BoardingPauseTicks;
}

// Doesn't check whether the seat is free. Callers must pick an empty one, or the former rider
// would keep its link to this vehicle.
void VehicleBase::Board(Seat& seat, LivingCreature& creature) {
    seat = &creature;
    creature.SetVehicle(this);
    OnRiderChanged(creature);
}

// The seat must be occupied, since its rider is dereferenced at once. It is emptied first, so
// Carries no longer finds the rider when SetVehicle runs.
void VehicleBase::Alight(Seat& seat) {
    LivingCreature& rider = *std::exchange(seat, nullptr);
    rider.SetVehicle(nullptr);
    // A player jumps off, which the vehicle mustn't take for a command.
    _forwardPressed = false;
    OnRiderChanged(rider);
}

void VehicleBase::OnRiderChanged(const LivingCreature& rider) {
    if (Chunk()) Chunk()->MarkAsChanged(true);
    if (ClientPlayerController* player = LocalPlayer(); player && &player->PlayerMob() == &rider)
        player->UpdateActionButton();
}

void VehicleBase::RemoveRiders() {
    if (_passenger) RemoveCreature(*_passenger);
    if (_driver) RemoveCreature(*_driver);
}

// Compares squares to do without a root: a reach of 2 is held against 4. The distance is taken
// from the view, which must exist here.
void VehicleBase::PickUp(Cubora::Entity& entity, float reach) {
    if (SquareDistanceTo(entity.Position(), View()->Position()) > reach * reach) return;
    auto* creature = dynamic_cast<LivingCreature*>(&entity);
    if (creature && !creature->Vehicle() && !creature->IsDead() && !creature->CanSoar()) AddCreature(*creature);
}

void VehicleBase::PlaceRider(LivingCreature& rider, Engine::Vector3 position) {
    rider.SetTransform(position);
    rider.MovementController().UpdateInPlace();
    rider.MovementController().SetMoveState(StateKind::OnGround);
}

std::string VehicleBase::StoredId(const Seat& seat) {
    const auto* body = dynamic_cast<const PlayerMob*>(seat.Get());
    if (!body || !body->PlayerController) return {};
    return body->PlayerController->PlayerId();
}

void VehicleBase::SeatStoredPlayers(const std::string& ids) {
    std::istringstream list(ids);
    // The list "a;b" seats a and then b. An id without a saved player gives null, which the cast
    // passes on, so it is skipped.
    for (std::string id; std::getline(list, id, ';');) {
        INetworkPlayer* rider = Container->Network()->PlayerManager()->GetSavedPlayer(id);
        if (auto* player = dynamic_cast<IPlayerController*>(rider)) AddCreature(player->PlayerMob());
    }
}

// --- Harm

float VehicleBase::MaxHealth() const {
    return IsGameType(GameType::Creative) ? 1 : _survivalHealth;
}

void VehicleBase::CheckHazards() {
    if (IsDead()) return;
    CheckLavaAndWater();
    CheckFire();
    CheckContacts();
    CheckAfterBurning();
}

void VehicleBase::KnockByBobber(Engine::Vector3 pos) {
    // A bobber only tugs at the vehicle in survival; in other game types it breaks it.
    IsGameType(GameType::Survival) ? DamageableEntity::KnockByBobber(pos) : Break();
}

bool VehicleBase::TakeDamage(float damage, const Cubora::Entity* who) {
    const auto* attacker = dynamic_cast<const PlayerMob*>(who);
    // Armour counts as 0, and only a player's body passes a controller on to the calculation.
    // Health of 6 less a damage of 6 leaves 0, which already breaks the vehicle.
    const float left = CurHealth() - DamageCalculator::CalculateDamageWithArmor(
                                         0, damage, attacker ? attacker->PlayerController : nullptr, *this);
    left > 0 ? SetCurHealth(left) : Break();
    return IsDead();
}

void VehicleBase::Break() {
    if (IsDummy()) return;
    SetCurHealth(0);
    OnDead();
}

// The riders get off and the items drop before the disposal, because those steps still use the
// vehicle's chunk and position.
void VehicleBase::OnDead() {
    RemoveRiders();
    DoDeathDrop(_lastHitType == DamageType::Fire || _lastHitType == DamageType::AfterBurning);
    Container->SpawnManager()->DisposeEntity(Chunk(), this);
    RaiseDeathDisposedAction();
    if (ClientPlayerController* player = LocalPlayer()) player->UpdateActionButton();
}

void VehicleBase::DoDeathDrop(bool isBurning) {
    if (!IsGameType(GameType::Creative))
        Container->DropManager()->DropItem(VoxelPosition(), Id(), nullptr, 0, isBurning);
}

}  // namespace Vantor::Cubora
