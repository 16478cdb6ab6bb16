/*
 * Constructs boats and carts on DamageableEntity, each with its own entity id. Chest, hopper and
 * TNT carts go through a Cart constructor that also takes the id, so the Pending call in the
 * one-argument constructor shown here is not theirs.
 */
#include "entities/catalogue/Vehicles.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Boat::Boat(IServiceLocator* container) : DamageableEntity(container, EntityId::Boat) {
    Pending("Boat::Boat");
}
Cart::Cart(IServiceLocator* container) : DamageableEntity(container, EntityId::Cart) {
    Pending("Cart::Cart");
}
bool Boat::IsDriverMoving() const {
    Pending("Boat::IsDriverMoving");
    return false;
}
void Cart::Move(float, float) {
    Pending("Cart::Move");
}
CartChest::CartChest(IServiceLocator* container) : Cart(container, EntityId::CartChest) {
    Pending("CartChest::CartChest");
}
CartHopper::CartHopper(IServiceLocator* container) : Cart(container, EntityId::CartHopper) {
    Pending("CartHopper::CartHopper");
}
CartTNT::CartTNT(IServiceLocator* container) : Cart(container, EntityId::CartTNT) {
    Pending("CartTNT::CartTNT");
}
// Returns null, as Passenger does, so callers need a check before dereferencing.
LivingCreature* Boat::Driver() const {
    Pending("Boat::Driver");
    return nullptr;
}
LivingCreature* Boat::Passenger() const {
    Pending("Boat::Passenger");
    return {};
}

}  // namespace Vantor::Cubora
