#include "items/ItemProperties.h"

#include <algorithm>

#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

namespace {

// What a use of the tool costs.
int WearOf(ToolType tool, ItemAction action) {
    using enum ToolType;
    switch (action) {
        case ItemAction::Breaking: return tool >= Axe && tool <= FlintAndSteel && tool != Bucket;
        case ItemAction::Tilling: return tool == Hoe;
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

bool Wears(const BaseProperties& record) {
    return RandomManager::NextFloat() > record.UnbreakingChance;
}

}  // namespace

bool EnchantProperties::IsSame(const EnchantProperties& other) const {
    return Enchantments.size() == other.Enchantments.size() &&
           std::all_of(Enchantments.begin(), Enchantments.end(), [&](const EnchantElement& element) {
               return std::find(other.Enchantments.begin(), other.Enchantments.end(), element) !=
                      other.Enchantments.end();
           });
}

int EnchantProperties::LevelOf(EnchantmentType type) const {
    for (const EnchantElement& element : Enchantments)
        if (element.EnchantmentType == type) return element.Level;
    return 0;
}

std::string EnchantProperties::ToString() const {
    if (Enchantments.empty()) return "Empty";
    std::string text;
    for (const EnchantElement& element : Enchantments)
        text += (text.empty() ? "" : "+") + Orbweave::ToString(element.EnchantmentType) + "#" +
                std::to_string(element.Level);
    return text;
}

std::string PotionProperties::ToString() const {
    return Orbweave::ToString(PotionType) + "#" + std::to_string(Lvl);
}

const BaseProperties* ItemProperties::Wearing() const {
    if (Tool.ToolType != ToolType::None) return &Tool;
    if (Weapon.WeaponType != WeaponType::None) return &Weapon;
    return Armor.ArmorType != ArmorType::None ? &Armor : nullptr;
}

float ItemProperties::Durability() const {
    return Wearing() ? Wearing()->Durability : 1;
}
float ItemProperties::MaxDurability() const {
    return Wearing() ? Wearing()->MaxDurability : 1;
}

void ItemProperties::Write(BaseProperties& record, float durability) {
    record.Durability = record.MaxDurability > 0 && !IsWearOn() ? record.MaxDurability : durability;
}

void ItemProperties::SetDurability(float value) {
    if (Tool.ToolType != ToolType::None) Write(Tool, value);
    if (Weapon.WeaponType != WeaponType::None) Write(Weapon, value);
    if (Armor.ArmorType != ArmorType::None) Write(Armor, value);
}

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

bool ItemProperties::Use(ItemAction itemAction, const BlockData& onWichUsed) {
    auto wear = [&](BaseProperties& record, int cost) {
        if (!Wears(record)) return false;
        bool isFree =
            itemAction == ItemAction::Breaking &&
            BlockOf(onWichUsed).IsBreakingInstantly(nullptr, Tool.ToolType, Weapon.WeaponType, ItemMaterial());
        Write(record, record.Durability - static_cast<float>(isFree ? 0 : cost));
        return true;
    };
    if (Tool.ToolType != ToolType::None) return wear(Tool, WearOf(Tool.ToolType, itemAction));
    // Weapons have two chances to stay whole.
    return Weapon.WeaponType != WeaponType::None && Wears(Weapon) &&
           wear(Weapon, WearOf(Weapon.WeaponType, itemAction));
}

bool ItemProperties::Hit(DamageType damageType) {
    bool isFireproof = damageType == DamageType::Magma && Enchantment.LevelOf(EnchantmentType::FrostWalker) > 0;
    if (Armor.ArmorType == ArmorType::None || isFireproof || !Wears(Armor)) return false;
    Write(Armor, Armor.Durability - (damageType == DamageType::Anvil ? Armor.MaxDurability / 3 : 1));
    return true;
}

bool ItemProperties::IsWearOn() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    const IGameSettings* settings = locator ? locator->GameSettings() : nullptr;
    return !settings || settings->ItemDurability();
}

}  // namespace Vantor::Cubora
