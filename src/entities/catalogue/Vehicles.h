#pragma once
#include "entities/DamageableEntity.h"

namespace Vantor::Cubora {

class Boat : public DamageableEntity {
public:
    explicit Boat(IServiceLocator* container);
    // Who steers it; null for nobody.
    LivingCreature* Driver() const;
};

class Cart : public DamageableEntity {
public:
    explicit Cart(IServiceLocator* container);
    // It rolled into another cell.
    Engine::Event<Vector3i> VoxelPositionChanged;

protected:
    Cart(IServiceLocator* container, EntityId id) : DamageableEntity(container, id) {}
};

// Carts with a load in place of a rider.
class CartChest : public Cart {
public:
    explicit CartChest(IServiceLocator* container);
};

class CartHopper : public Cart {
public:
    explicit CartHopper(IServiceLocator* container);
};

class CartTNT : public Cart {
public:
    explicit CartTNT(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
