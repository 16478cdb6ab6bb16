/*
 * Holds the worn pieces behind the IArmor interface. Equipping, disarming and hits all work on the
 * one slot array, which ArmorItems exposes read-only.
 */
#pragma once

#include "player/IArmor.h"

namespace Vantor::Cubora {

class Armor : public IArmor {
public:
    const Slots& ArmorItems() const override { return _armor; }
    int GetSlotByType(const Item& armor) const override;
    Piece GetArmorItemFromType(ArmorType type) const override;

    void EquipArmor(const Item* armor, ArmorChange change = {}) override;
    void Disarm(ArmorType armorType, ArmorChange change = {}) override;
    void Disarm(const Item* armor, ArmorChange change = {}) override;
    void Hit(DamageType damageType) override;

private:
    // Null for what isn't worn.
    Piece* SlotFor(const Item* armor);

    // Indexed by ArmorSlotOf; a null entry is an empty slot.
    Slots _armor;
};

}  // namespace Vantor::Cubora
