/*
 * Works out how much tools, weapons and armour wear, and answers questions about an item's
 * enchantments, food and potion values. A use goes from the item's properties to the tool or else
 * the weapon, which looks up the cost of the action and drops it for blocks that break instantly.
 * The cost then passes a random draw against the unbreaking chance, and what is left goes through
 * the durability setter. That setter is where the game setting for wear applies and where the
 * owning item is told.
 */
#include "items/ItemProperties.h"

#include <algorithm>

#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "items/Item.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

namespace {

// What a use of the tool costs.
int WearOf(ToolType tool, ItemAction action) {
    using enum ToolType;
    // The comparisons turn into a cost of 1 or 0. Breaking tests a range, so it depends on the
    // order of the enum's values from Axe to FlintAndSteel.
    switch (action) {
        case ItemAction::Breaking: return tool >= Axe && tool <= FlintAndSteel && tool != Bucket;
        case ItemAction::Tilling: return tool == Hoe;
        // The conditional covers the whole chain of ors: axe, pickaxe and shovel cost 2, a hoe 1,
        // other tools 0.
        case ItemAction::Hitting: return tool == Axe || tool == Pickaxe || tool == Shovel ? 2 : tool == Hoe;
        case ItemAction::Shearing: return tool == Shears;
        case ItemAction::Using: return tool == FlintAndSteel;
        default: return 0;
    }
}

int WearOf(WeaponType weapon, ItemAction action) {
    using enum WeaponType;
    switch (action) {
        case ItemAction::Breaking: return weapon == Sword ? 2 : 0;
        case ItemAction::Firing: return weapon == Bow || weapon == Trident || weapon == Crossbow;
        case ItemAction::Hitting: return weapon == Sword ? 1 : weapon == Trident ? 2 : 0;
        default: return 0;
    }
}

// Wear counts as on while there is no locator or no settings.
bool IsWearOn() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    const IGameSettings* settings = locator ? locator->GameSettings() : nullptr;
    return !settings || settings->ItemDurability();
}

// Picking a flower blunts nothing.
bool IsEffortless(ItemAction action, const BlockData& cell, ToolType tool, WeaponType weapon, ItemMaterial material) {
    // The block is looked up only for breaking; for other actions the cell isn't read at all.
    return action == ItemAction::Breaking && BlockOf(cell).IsBreakingInstantly(nullptr, tool, weapon, material);
}

}  // namespace

void BaseProperties::SetDurability(float value) {
    // A record without a maximum keeps the given value even when wear is off. The value isn't
    // clamped, so wear can take it below 0.
    _durability = MaxDurability > 0 && !IsWearOn() ? MaxDurability : value;
    // Records that belong to no item, such as fresh copies, change silently.
    if (_owner.item) _owner.item->OnDurabilityChanged();
}

bool BaseProperties::Wears() const {
    // The higher the chance, the fewer draws exceed it and the rarer the wear.
    return RandomManager::NextFloat() > UnbreakingChance;
}

void BaseProperties::Wear(float amount) {
    if (Wears()) SetDurability(_durability - amount);
}

void ToolProperties::Use(ItemAction itemAction, const BlockData& onWichUsed) {
    if (ToolType == Orbweave::ToolType::None) return;
    bool isFree = IsEffortless(itemAction, onWichUsed, ToolType, WeaponType::None, ItemMaterial);
    // A cost of 0 still goes through the draw and the setter, so the item may be notified, and
    // with wear off the durability returns to its maximum.
    Wear(isFree ? 0 : static_cast<float>(WearOf(ToolType, itemAction)));
}

void WeaponProperties::Use(ItemAction itemAction, const BlockData& onWichUsed) {
    if (WeaponType == Orbweave::WeaponType::None) return;
    bool isFree = IsEffortless(itemAction, onWichUsed, ToolType::None, WeaponType, ItemMaterial);
    Wear(isFree ? 0 : static_cast<float>(WearOf(WeaponType, itemAction)));
}

ArmorProperties::ArmorProperties(float durability, float maxDurability, int32_t defense, Orbweave::ArmorType armorType,
                                 Orbweave::ItemMaterial material)
    : BaseProperties(material, 0, maxDurability), DefensePoints(defense), ArmorType(armorType) {
    // Runs after the base has stored the maximum, which the setter needs when wear is off.
    SetDurability(durability);
}

void ArmorProperties::Hit(const EnchantProperties& enchantProperties, DamageType damageType) {
    if (damageType == DamageType::Magma && enchantProperties.Has(EnchantmentType::FrostWalker)) return;
    // An anvil takes a third of the maximum, so 80 of 240; other damage takes 1. Either can still
    // be spared by the draw.
    Wear(damageType == DamageType::Anvil ? MaxDurability / 3 : 1);
}

// The first two share bit 4.
void FoodProperties::Init(int32_t rawData) {
    // For example, 0x8A6 gives 6 food points, 10 / 5 = 2 saturation, and a set flag for ignoring
    // hunger.
    FoodPoints = rawData & 0x1f;
    SaturationPoints = static_cast<float>(rawData >> 4 & 0x3f) / 5;
    IgnoreHungerLevel = rawData & 0x800;
}

bool EnchantProperties::IsSame(const std::vector<EnchantElement>& other) const {
    return Enchantments.size() == other.size() && std::ranges::all_of(Enchantments, [&](const EnchantElement& element) {
               return std::ranges::find(other, element) != other.end();
           });
}

bool EnchantProperties::Has(EnchantmentType type) const {
    return std::ranges::find(Enchantments, type, &EnchantElement::EnchantmentType) != Enchantments.end();
}

int EnchantProperties::LevelOf(EnchantmentType type) const {
    // The first match counts if a type is listed more than once.
    auto found = std::ranges::find(Enchantments, type, &EnchantElement::EnchantmentType);
    return found == Enchantments.end() ? 0 : found->Level;
}

std::string EnchantProperties::ToString() const {
    if (Enchantments.empty()) return "Empty";
    std::string text;
    // Joins entries as name#level with a plus between them. The qualified call is needed because
    // the member of the same name hides the free function.
    for (const EnchantElement& element : Enchantments)
        text += (text.empty() ? "" : "+") + Orbweave::ToString(element.EnchantmentType) + "#" +
                std::to_string(element.Level);
    return text;
}

std::string PotionProperties::ToString() const {
    return Orbweave::ToString(PotionType) + "#" + std::to_string(Lvl);
}

ItemProperties ItemProperties::Clone() const {
    ItemProperties copy = *this;
    copy.Tool.UnbreakingChance = copy.Weapon.UnbreakingChance = 0;
    // Building the armour anew resets its unbreaking chance and fills its durability when wear is
    // off. The copy has no owner, so changes to it don't reach the original's item.
    copy.Armor = {Armor.Durability(), Armor.MaxDurability, Armor.DefensePoints, Armor.ArmorType, Armor.ItemMaterial};
    return copy;
}

// The pointer leads into this object and is valid only as long as it lives.
const BaseProperties* ItemProperties::Wearing() const {
    if (Tool.ToolType != ToolType::None) return &Tool;
    if (Weapon.WeaponType != WeaponType::None) return &Weapon;
    return Armor.ArmorType != ArmorType::None ? &Armor : nullptr;
}

float ItemProperties::Durability() const {
    return Wearing() ? Wearing()->Durability() : 1;
}
float ItemProperties::MaxDurability() const {
    return Wearing() ? Wearing()->MaxDurability : 1;
}

void ItemProperties::SetDurability(float value) {
    if (Tool.ToolType != ToolType::None) Tool.SetDurability(value);
    if (Weapon.WeaponType != WeaponType::None) Weapon.SetDurability(value);
    if (Armor.ArmorType != ArmorType::None) Armor.SetDurability(value);
}

// Armour isn't considered, so an item with nothing but armour gives 1.
float ItemProperties::Damage() const {
    if (Tool.ToolType != ToolType::None) return Tool.Damage;
    return Weapon.WeaponType != WeaponType::None ? Weapon.Damage : 1;
}

float ItemProperties::MaxDamage() const {
    if (Tool.ToolType != ToolType::None) return Tool.MaxDamage;
    return Weapon.WeaponType != WeaponType::None ? Weapon.MaxDamage : 1;
}

Orbweave::ItemMaterial ItemProperties::ItemMaterial() const {
    return Wearing() ? Wearing()->ItemMaterial : Orbweave::ItemMaterial::None;
}

// An item with a tool record never wears its weapon record here, and armour wears only through its
// own hits. A weapon draws here and again when the cost is applied: if one draw lets wear through
// half the time, a weapon wears in a quarter of its costly uses, a tool in half.
void ItemProperties::Use(ItemAction itemAction, const BlockData& onWichUsed) {
    if (Tool.ToolType != ToolType::None) return Tool.Use(itemAction, onWichUsed);
    // Weapons have two chances to stay whole.
    if (Weapon.WeaponType != WeaponType::None && Weapon.Wears()) Weapon.Use(itemAction, onWichUsed);
}

}  // namespace Vantor::Cubora
