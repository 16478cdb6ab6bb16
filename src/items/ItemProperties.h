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

class Item;

struct EnchantProperties {
    // The growing price of repairs.
    int32_t WorkPenalty = 0;
    std::vector<EnchantElement> Enchantments;

    // Equal enchantments in any order.
    bool IsSame(const std::vector<EnchantElement>& other) const;
    bool Has(EnchantmentType type) const;
    // 0 without it.
    int LevelOf(EnchantmentType type) const;
    void IncreaseWorkPenalty(int32_t workPenalty) { WorkPenalty = workPenalty; }  // spare
    std::string ToString() const;
};

// What wears: a tool, a weapon or a piece of armour. A record is there when its type isn't None.
class BaseProperties {
public:
    Orbweave::ItemMaterial ItemMaterial = Orbweave::ItemMaterial::None;
    float MaxDurability = 0;
    // Of wearing nothing at a use. Known only while the item is held or worn.
    float UnbreakingChance = 0;

    float Durability() const { return _durability; }
    // Stores the maximum instead when the player turned wear off. The record's item hears of every write.
    void SetDurability(float value);

protected:
    BaseProperties() = default;
    BaseProperties(Orbweave::ItemMaterial material, float durability, float maxDurability)
        : ItemMaterial(material), MaxDurability(maxDurability), _durability(durability) {}

    // Draws whether this use leaves a mark.
    bool Wears() const;
    void Wear(float amount);

private:
    friend class Item;
    friend class ItemProperties;

    // The way back. It stays where it is when a record is copied.
    struct Owner {
        Item* item = nullptr;

        Owner() = default;
        Owner(const Owner&) {}
        Owner& operator=(const Owner&) { return *this; }
    };

    float _durability = 0;
    Owner _owner;
};

struct ToolProperties : BaseProperties {
    Orbweave::ToolType ToolType = Orbweave::ToolType::None;
    float MaxDamage = 1;
    float Damage = 1;

    ToolProperties() = default;
    ToolProperties(Orbweave::ToolType toolType, Orbweave::ItemMaterial itemMaterial, float maxDamage, float damage,
                   float durability, float maxDurability)
        : BaseProperties(itemMaterial, durability, maxDurability),
          ToolType(toolType),
          MaxDamage(maxDamage),
          Damage(damage) {}

    void Use(ItemAction itemAction, const BlockData& onWichUsed);
};

struct WeaponProperties : BaseProperties {
    float Damage = 0;
    float MaxDamage = 0;
    Orbweave::WeaponType WeaponType = Orbweave::WeaponType::None;

    WeaponProperties() = default;
    WeaponProperties(float durability, float maxDurability, float damage, float maxDamage,
                     Orbweave::WeaponType weaponType, Orbweave::ItemMaterial itemMaterial)
        : BaseProperties(itemMaterial, durability, maxDurability),
          Damage(damage),
          MaxDamage(maxDamage),
          WeaponType(weaponType) {}

    void Use(ItemAction itemAction, const BlockData& onWichUsed);
};

struct ArmorProperties : BaseProperties {
    int32_t DefensePoints = 0;
    Orbweave::ArmorType ArmorType = Orbweave::ArmorType::None;

    ArmorProperties() = default;
    // Unlike a tool or a weapon, it starts out whole when wear is off.
    ArmorProperties(float durability, float maxDurability, int32_t defense, Orbweave::ArmorType armorType,
                    Orbweave::ItemMaterial material);

    void Hit(const EnchantProperties& enchantProperties, DamageType damageType);
};

struct FoodProperties {
    int32_t FoodPoints = 0;
    float SaturationPoints = 0;
    // Also eaten when not hungry.
    bool IgnoreHungerLevel = false;

    // From the packed form of legacy records.
    void Init(int32_t rawData);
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
    ItemProperties(const ToolProperties& tool) : Tool(tool) {}
    ItemProperties(const ArmorProperties& armor) : Armor(armor) {}
    ItemProperties(const WeaponProperties& weapon) : Weapon(weapon) {}
    ItemProperties(FoodProperties food) : Food(food) {}
    ItemProperties(EnchantProperties enchantment) : Enchantment(std::move(enchantment)) {}
    ItemProperties(PotionProperties potion) : Potion(potion) {}

    // For another stack: without what is only known while this one is held or worn.
    ItemProperties Clone() const;
    void Clear() { *this = {}; }  // spare

    // 1 for what doesn't wear. Writes go to each record that is there.
    float Durability() const;
    void SetDurability(float value);
    float MaxDurability() const;
    float Damage() const;     // spare
    float MaxDamage() const;  // spare
    Orbweave::ItemMaterial ItemMaterial() const;

    // Wears the tool or the weapon.
    void Use(ItemAction itemAction, const BlockData& onWichUsed);

private:
    // The first record that is there; null without any.
    const BaseProperties* Wearing() const;
};

}  // namespace Vantor::Cubora
