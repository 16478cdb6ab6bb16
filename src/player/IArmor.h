#pragma once

#include <array>

#include "frame/records/FixedConstants.h"
#include "items/Item.h"
#include "shared/types/ArmorSlots.h"

namespace Vantor::Cubora {

// The circumstances of putting a piece on or taking it off.
struct ArmorChange {
    // The player's record is being read: the backpack stays as it is.
    bool fromSave = false;
    // The other players are to hear of it.
    bool send = false;
};

// What a player wears. A worn piece is a copy, no stack of the backpack; null is an empty slot. Main thread.
class IArmor {
public:
    using Piece = std::shared_ptr<Item>;
    // See ArmorSlots.h.
    using Slots = std::array<Piece, Constants::ArmorCount>;

    virtual ~IArmor() = default;

    virtual const Slots& ArmorItems() const = 0;
    Piece Boots() const { return Worn(ArmorType::Boots); }
    Piece Leggings() const { return Worn(ArmorType::Leggings); }
    Piece Chestplate() const { return Worn(ArmorType::Chestplate); }
    Piece Helmet() const { return Worn(ArmorType::Helmet); }
    Piece LeftShield() const { return Worn(ArmorType::Shield); }  // spare
    // -1 and null, with a line in the log, for what isn't worn.
    virtual int GetSlotByType(const Item& armor) const = 0;
    virtual Piece GetArmorItemFromType(ArmorType type) const = 0;

    virtual void EquipArmor(const Item* armor, ArmorChange change = {}) = 0;
    // Empties the slot of that type, unless its piece is cursed to stay.
    virtual void Disarm(ArmorType armorType, ArmorChange change = {}) = 0;
    virtual void Disarm(const Item* armor, ArmorChange change = {}) = 0;
    // Wears every piece but the shield; what is worn out comes off.
    virtual void Hit(DamageType damageType) = 0;

    // The piece taken off and the one put on; either may be null.
    Engine::Event<const Piece&, const Piece&, ArmorChange> OnArmorEquip;
    // Pieces tell of their wear themselves; the game's own armour never raises this.
    Engine::Event<const Piece&> OnDurabilityChange;

private:
    const Piece& Worn(ArmorType type) const { return ArmorItems()[static_cast<size_t>(ArmorSlotOf(type))]; }
};

}  // namespace Vantor::Cubora
