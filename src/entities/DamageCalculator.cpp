/*
 * Works out how much of a hit gets through. The two methods for creatures and players both start
 * from CalculateDamage, which weighs armour against the size of the hit. For a creature struck by
 * a player, the attacker's bonuses are added after armour, so armour doesn't weaken them. For a
 * player, the protection effects scale down what armour has left.
 */
#include "entities/DamageCalculator.h"

#include <algorithm>

#include "entities/effects/IEffectManager.h"
#include "items/Item.h"
#include "items/ItemHelper.h"
#include "player/IArmor.h"
#include "player/IPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {

// Each point of armour or of protection takes a 25th off a hit.
constexpr float PointsOfFullProtection = 25, MaxArmorReduction = 20;

// The two groups exclude each other, so at most one bonus applies.
float BonusAgainst(EntityId target, const IEffectManager& effects) {
    if (target == EntityId::Spider) return effects.ArthropodsDamage();
    const bool isUndead =
        target == EntityId::Skeleton || target == EntityId::Zombie || target == EntityId::ZombieTrader;
    return isUndead ? effects.UndeadDamage() : 0;
}

}  // namespace

float DamageCalculator::CalculateDamage(float value, int armor, int toughness) {
    // Strong hits wear armour down, and toughness slows that. A hit of 10 on armour 20 gives 20 -
    // 10 / 2 = 15 points, so 10 * (1 - 15 / 25) = 4 remains; with toughness 8 it is 17.5 points
    // and 3 remains.
    const float pierced = float(armor) - value / (2 + float(toughness) / 4);
    // At least a fifth of the armour counts, and the cap of 20 points lets a fifth of any hit
    // through.
    const float reduction = std::min(MaxArmorReduction, std::max(float(armor) / 5, pierced));
    return std::max(value * (1 - reduction / PointsOfFullProtection), 0.0f);
}

float DamageCalculator::CalculateDamageWithArmor(int armor, float value, const IPlayerController* attacker,
                                                 const Entity& entity) {
    float damage = CalculateDamage(value, armor, 0);
    if (!attacker) return damage;
    const IEffectManager& effects = Engine::Need(attacker->PlayerMob().Effects());
    damage += effects.PureDamage() + BonusAgainst(entity.Id(), effects);
    // Melee effects apply to an empty hand as well, but not to ranged weapons.
    if (const auto held = attacker->ItemInHand(); held && ItemHelper::IsRangedWeapons(held->ItemId)) return damage;
    return std::max(damage + effects.MeleeDamageBoost() - effects.MeleeDamageReducing(), 0.0f);
}

float DamageCalculator::CalculatePlayerDamageWithArmor(const IPlayerController& player, float value,
                                                       DamageType damageType) {
    int toughness = 0;
    for (const auto& piece : player.Armor().ArmorItems()) {
        if (!piece) continue;
        const ItemProperties& properties = piece->ItemProperties;
        // One such piece cancels the whole hit, whatever the others are.
        if (damageType == DamageType::Magma && properties.Enchantment.Has(EnchantmentType::FrostWalker)) return 0;
        if (properties.Armor.ArmorType != ArmorType::None && properties.Armor.ItemMaterial == ItemMaterial::Dimond)
            toughness += ToughnessOfDiamondPiece;
    }
    const int protection = Engine::Need(player.PlayerMob().Effects()).GetEnchantmentProtectionFactor(damageType);
    // Protection multiplies the rest: 5 points leave four fifths of it.
    return CalculateDamage(value, player.PlayerStats()->Armor(), toughness) *
           (1 - float(protection) / PointsOfFullProtection);
}

}  // namespace Vantor::Cubora
