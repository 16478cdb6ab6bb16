#pragma once
#include "entities/DamageableEntity.h"

namespace Vantor::Cubora {

class Boat : public DamageableEntity {
public:
    explicit Boat(IServiceLocator* container);
    // Who steers it; null for nobody.
    LivingCreature* Driver() const;
    // Who sits behind; null for nobody.
    LivingCreature* Passenger() const;
    bool IsDriverMoving() const;
};

class Cart : public DamageableEntity {
public:
    explicit Cart(IServiceLocator* container);
    // Somebody pushes it this way.
    void Move(float x, float z);
    // It rolled into another cell.
    Engine::Event<Vector3i> VoxelPositionChanged;
    // Of the items that carts are set out with.
    static constexpr bool IsCart(ItemId id) { return ItemId2EntityId(id) != EntityId::NotSet; }
    static constexpr EntityId ItemId2EntityId(ItemId id) {
        switch (id) {
            case ItemId::Minecart: return EntityId::Cart;
            case ItemId::CartChest: return EntityId::CartChest;
            case ItemId::CartHopper: return EntityId::CartHopper;
            case ItemId::CartTNT: return EntityId::CartTNT;
            default: return EntityId::NotSet;
        }
    }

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
