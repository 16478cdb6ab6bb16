#pragma once

#include <string>
#include <vector>

#include "items/ItemAction.h"
#include "shared/types/ArmorType.h"
#include "shared/types/BlockData.h"
#include "shared/types/DamageType.h"
#include "shared/types/EnchantElement.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/PotionType.h"
#include "shared/types/ToolType.h"
#include "shared/types/WeaponType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// What wears: a tool, a weapon or a piece of armour. A record is there when its type isn't None.
struct BaseProperties {
    Orbweave::ItemMaterial ItemMaterial = Orbweave::ItemMaterial::None;
    float Durability = 0;
    float MaxDurability = 0;
    // Of wearing nothing at a use. Known only while the item is held or worn.
    float UnbreakingChance = 0;
};

struct ToolProperties : BaseProperties {
    Orbweave::ToolType ToolType = Orbweave::ToolType::None;
    float MaxDamage = 1;
    float Damage = 1;

    ToolProperties() = default;
    ToolProperties(Orbweave::ToolType toolType, Orbweave::ItemMaterial itemMaterial, float maxDamage, float damage,
                   float durability, float maxDurability)
        : BaseProperties{itemMaterial, durability, maxDurability},
          ToolType(toolType),
          MaxDamage(maxDamage),
          Damage(damage) {}
};

struct WeaponProperties : BaseProperties {
    float Damage = 0;
    float MaxDamage = 0;
    Orbweave::WeaponType WeaponType = Orbweave::WeaponType::None;

    WeaponProperties() = default;
    WeaponProperties(float durability, float maxDurability, float damage, float maxDamage,
                     Orbweave::WeaponType weaponType, Orbweave::ItemMaterial itemMaterial)
        : BaseProperties{itemMaterial, durability, maxDurability},
          Damage(damage),
          MaxDamage(maxDamage),
          WeaponType(weaponType) {}
};

struct ArmorProperties : BaseProperties {
    int32_t DefensePoints = 0;
    Orbweave::ArmorType ArmorType = Orbweave::ArmorType::None;

    ArmorProperties() = default;
    ArmorProperties(float durability, float maxDurability, int32_t defense, Orbweave::ArmorType armorType,
                    Orbweave::ItemMaterial material)
        : BaseProperties{material, durability, maxDurability}, DefensePoints(defense), ArmorType(armorType) {}
};

struct EnchantProperties {
    // The growing price of repairs.
    int32_t WorkPenalty = 0;
    std::vector<EnchantElement> Enchantments;

    // Equal enchantments in any order.
    bool IsSame(const EnchantProperties& other) const;
    // 0 without it.
    int LevelOf(EnchantmentType type) const;
    std::string ToString() const;
};

struct FoodProperties {
    int32_t FoodPoints = 0;
    float SaturationPoints = 0;
    // Also eaten when not hungry.
    bool IgnoreHungerLevel = false;
};

struct PotionProperties {
    Orbweave::PotionType PotionType = Orbweave::PotionType::None;
    int32_t Lvl = 0;

    std::string ToString() const;
    friend bool operator==(const PotionProperties&, const PotionProperties&) = default;
};

// What makes an item more than a thing. Where one record is asked for, the tool goes before the weapon before the
// armour.
class ItemProperties {
public:
    ToolProperties Tool;
    ArmorProperties Armor;
    WeaponProperties Weapon;
    FoodProperties Food;
    EnchantProperties Enchantment;
    PotionProperties Potion;

    ItemProperties() = default;
    ItemProperties(ToolProperties tool) : Tool(tool) {}
    ItemProperties(ArmorProperties armor) : Armor(armor) {}
    ItemProperties(WeaponProperties weapon) : Weapon(weapon) {}
    ItemProperties(FoodProperties food) : Food(food) {}
    ItemProperties(EnchantProperties enchantment) : Enchantment(std::move(enchantment)) {}
    ItemProperties(PotionProperties potion) : Potion(potion) {}

    // 1 for what doesn't wear. Writes go to each record that is there; the maximum stays when the player turned wear
    // off.
    float Durability() const;
    void SetDurability(float value);
    float MaxDurability() const;
    float Damage() const;
    float MaxDamage() const;
    Orbweave::ItemMaterial ItemMaterial() const;

    // Wear the tool or weapon, or the armour; true when something was written.
    bool Use(ItemAction itemAction, const BlockData& onWichUsed);
    bool Hit(DamageType damageType);

private:
    // The first record that is there; null without any.
    const BaseProperties* Wearing() const;
    static void Write(BaseProperties& record, float durability);
    static bool IsWearOn();
};

}  // namespace Vantor::Cubora
