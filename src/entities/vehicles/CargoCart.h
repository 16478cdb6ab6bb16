#pragma once

#include "entities/vehicles/Cart.h"

namespace Vantor::Cubora {

// A cart with a load in place of a rider.
class CargoCart : public Cart {
public:
    void AddCreature(LivingCreature&) override {}
    void RemoveCreature(LivingCreature&) override {}

protected:
    using Cart::Cart;
};

}  // namespace Vantor::Cubora
