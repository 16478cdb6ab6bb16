/*
 * Keeps the worn armor, one piece per slot, and raises OnArmorEquip when a slot's content is
 * exchanged. The armor type decides the slot through ArmorSlotOf, and SlotFor turns that into a
 * pointer which EquipArmor and Disarm write through. Hit wears the pieces down and sends those
 * that are used up through Disarm.
 */
#include "player/Armor.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "frame/DebugVantor.h"
#include "shared/types/ArmorSlots.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

constexpr float SameDurability = 0.1f;

// Durability is compared with a tolerance: 50.0 and 50.05 count as the same, 50 and 49 don't.
bool IsSamePiece(const Item& a, const Item& b) {
    return a.ItemId == b.ItemId &&
           std::abs(a.ItemProperties.Durability() - b.ItemProperties.Durability()) < SameDurability &&
           a.ItemProperties.Enchantment.IsSame(b.ItemProperties.Enchantment.Enchantments);
}

}  // namespace

int Armor::GetSlotByType(const Item& armor) const {
    const ArmorType type = armor.ItemProperties.Armor.ArmorType;
    const int slot = ArmorSlotOf(type);
    if (slot < 0) {
        DebugVantor::LogError(fmt::format("Armor: IndexOutOfRange! Id - {0}, durability - {1}, armor type - {2}",
                                          ToString(armor.ItemId), armor.ItemProperties.Durability(), ToString(type)));
    }
    return slot;
}

IArmor::Piece Armor::GetArmorItemFromType(ArmorType type) const {
    if (const int slot = ArmorSlotOf(type); slot >= 0) return _armor[static_cast<size_t>(slot)];
    DebugVantor::LogError("No Armor of type: " + ToString(type));
    return nullptr;
}

// Two kinds of null: a null result means there is no such slot, while a null piece behind the
// pointer means the slot is empty.
IArmor::Piece* Armor::SlotFor(const Item* armor) {
    const int slot = armor ? GetSlotByType(*armor) : -1;
    return slot < 0 ? nullptr : &_armor[static_cast<size_t>(slot)];
}

void Armor::EquipArmor(const Item* armor, ArmorChange change) {
    Piece* slot = SlotFor(armor);
    if (!slot || (*slot && IsSamePiece(**slot, *armor))) return;
    // The slot gets a clone, so the caller's item and the worn piece are separate objects.
    const Piece piece = armor->Clone();
    // The slot already holds the new piece when listeners hear of the old and the new one.
    OnArmorEquip.Raise(std::exchange(*slot, piece), piece, change);
}

void Armor::Disarm(ArmorType armorType, ArmorChange change) {
    // The temporary piece lives until the call ends, which keeps the raw pointer valid. An empty
    // slot gives null, and nothing happens.
    Disarm(GetArmorItemFromType(armorType).get(), change);
}

void Armor::Disarm(const Item* armor, ArmorChange change) {
    Piece* slot = SlotFor(armor);
    // The argument merely selects the slot: whatever is worn there comes off, unless it bears the
    // binding curse.
    if (!slot || !*slot || (*slot)->ItemProperties.Enchantment.Has(EnchantmentType::BindingCurse)) return;
    OnArmorEquip.Raise(std::exchange(*slot, nullptr), nullptr, change);
}

void Armor::Hit(DamageType damageType) {
    // Walks a copy, since Disarm empties slots and calls listeners meanwhile; the copy also keeps
    // the piece alive.
    for (const Piece& piece : Slots(_armor)) {
        if (!piece || piece->ItemId == ItemId::Shield) continue;
        piece->OnRecieveHit(damageType);
        if (piece->ItemProperties.Durability() <= 0) Disarm(piece.get(), {.send = true});
    }
}

}  // namespace Vantor::Cubora
