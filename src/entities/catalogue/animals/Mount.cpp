/*
 * Seats one rider on an animal and carries it along. The link has two ends, the rider kept here
 * and the vehicle kept by the rider, and SetRider and DropRider change both together. ResetRider
 * also restores the height and plans a new action.
 */
#include "entities/catalogue/animals/Mount.h"

#include "entities/ai/CreatureActions.h"
#include "entities/movement/MovementController.h"
#include "frame/texts/UIElement.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

void Mount::SetRider(LivingCreature& rider) {
    // Seating the same rider again must not take it off first.
    if (Rider() != &rider) DropRider();
    _rider = &rider;
    rider.SetVehicle(this);
    MovementController().SetAgentHeight(SadledAgentHeight());
}

void Mount::ResetRider() {
    DropRider();
    MovementController().SetAgentHeight(BareAgentHeight());
    // A disposed body can't act any more, so nothing is planned for it.
    if (!Body().IsDisposed()) PlanAction();
}

void Mount::DropRider() {
    // The field is emptied before the rider is told, so a call back into RemoveCreature finds
    // nobody to remove.
    if (const auto rider = std::exchange(_rider, nullptr)) rider->SetVehicle(nullptr);
}

void Mount::AddCreature(LivingCreature& passenger) {
    // A taken seat stays taken.
    if (!Rider()) SetRider(passenger);
}

void Mount::RemoveCreature(LivingCreature& passenger) {
    if (Rider() == &passenger) ResetRider();
}

UIElement Mount::BoardOrLeave(const IPlayerController& player) const {
    return Rider() == &player.PlayerMob() ? UIElement::UseVehicleLeave : UIElement::UseVehicleBoard;
}

void Mount::ToggleRider(IPlayerController& player) {
    Rider() == &player.PlayerMob() ? ResetRider() : SetRider(player.PlayerMob());
}

void Mount::PlayRideAction() {
    CreatureActions::PlayDelegateAction(
        *this, [this] { return RideTick(); }, [this] { RideUpdate(); });
}

void Mount::RaiseInWaterStateChanged(InLiquidState state) {
    if (!Rider()) Animal::RaiseInWaterStateChanged(state);
}

void Mount::RaiseSuffocatingStateChanged(bool state) {
    // An end of it is always told, or the damage would go on.
    if (!Rider() || !state) Animal::RaiseSuffocatingStateChanged(state);
}

void Mount::Moved(Vector3 pos, bool isNewVoxelPosition) {
    Animal::Moved(pos, isNewVoxelPosition);
    // Passes on the rider's own position, which OnViewTransformUpdated sets.
    if (Rider()) Rider()->Moved(Rider()->Position(), isNewVoxelPosition);
}

void Mount::OnViewTransformUpdated() {
    if (!Rider() || !View()) return;
    Rider()->SetTransform(Seat());
    Rider()->MovementController().UpdateInPlace();
    Rider()->MovementController().SetMoveState(StateKind::OnGround);
}

void Mount::DoDeathDrop(bool isBurning) {
    if (IsSaddled()) DropOne(ItemId::Saddle);
    Animal::DoDeathDrop(isBurning);
}

void Mount::OnPutToPool() {
    // Skips ResetRider, which would plan an action for an animal going into the pool.
    DropRider();
}

}  // namespace Vantor::Cubora
