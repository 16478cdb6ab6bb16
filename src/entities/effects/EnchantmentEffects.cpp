// What the enchantments of a player's armour and of the item in hand are worth.
#include <algorithm>

#include "entities/LivingCreature.h"
#include "entities/effects/EffectManager.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/IArmor.h"
#include "player/IPlayerController.h"
#include "shared/types/BlockDatas.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// The most that general and special protection may reach together.
constexpr int MaxEpf = 20;
constexpr int MaxDivingLevel = 3, MaxFortuneLevel = 3;
// Levels come from files too: beyond these they count no more.
constexpr int MaxLevel = 10000, MaxFrostRadius = 16;
// One point of experience restores this much durability.
constexpr float DurabilityPerExperience = 2;

// Of the uses, how many wear nothing.
constexpr float SparedShare(int unbreakingLevel) {
    // Level 3 spares 3 of 4 uses, or 0.75, and level 0 spares none. Callers pass a level of at
    // least 0; -1 would divide by zero.
    return float(unbreakingLevel) / float(unbreakingLevel + 1);
}

// Null for an item that holding doesn't protect.
BaseProperties* WearingInHand(ItemProperties& properties) {
    // The result points into the item's own properties, so writing through it changes the item.
    // Tools come before weapons, so an item that is both counts as a tool. Of the armour only a
    // shield is used in the hand.
    if (properties.Tool.ToolType != ToolType::None) return &properties.Tool;
    if (properties.Weapon.WeaponType != WeaponType::None) return &properties.Weapon;
    return properties.Armor.ArmorType == ArmorType::Shield ? &properties.Armor : nullptr;
}

}  // namespace

// --- Armour

void EffectManager::ResetArmorEffects() {
    _worn = {};
}

void EffectManager::UpdateArmor(const std::shared_ptr<Item>&, const std::shared_ptr<Item>&) {
    ResetArmorEffects();
    // ResetArmorEffects leaves this list alone, so it must be emptied here before Wear fills it
    // again; otherwise pieces taken off would still be repaired.
    _wornMendingItems.clear();
    // Without a player there is no armour to read, which is also the case before Init and after
    // Dispose.
    if (!_playerController) return;
    for (const auto& piece : _playerController->Armor().ArmorItems()) {
        if (!piece) continue;
        for (const EnchantElement& enchantment : piece->ItemProperties.Enchantment.Enchantments)
            Wear(piece, enchantment);
    }
}

void EffectManager::Wear(const std::shared_ptr<Item>& piece, const EnchantElement& enchantment) {
    // The lower bound keeps negative levels from lowering the sums, and the upper one keeps the
    // products far from overflow.
    const int level = std::clamp(enchantment.Level, 0, MaxLevel), divingLevel = std::min(level, MaxDivingLevel);
    switch (enchantment.EnchantmentType) {
        using enum EnchantmentType;
        // Adds up over the pieces: four with level 4 give 16. The special protections below add up
        // too but weigh two or three times their level.
        case Protection: _worn.allProtection += level; break;
        case FireProtection:
            _worn.fireProtection += 2 * level;
            // The best piece alone decides here, so levels 2 and 4 give 60 and not 90.
            _worn.burningTimeReduction = std::max(_worn.burningTimeReduction, 15 * level);
            break;
        case FeatherFalling: _worn.fallingProtection += 3 * level; break;
        case BlastProtection: _worn.blastProtection += 2 * level; break;
        case ProjectileProtection: _worn.projectileProtection += 2 * level; break;
        case Respiration:
            // Assigned and not added, so with several pieces the last one read counts. Level 3
            // gives a time of 45, a chance of 0.75 and a distance of 30.
            _worn.breathingTime = 15 * divingLevel;
            _worn.rejectDrowningChance = float(divingLevel) / float(divingLevel + 1);
            _worn.visionDistance = 10 * float(divingLevel);
            break;
        case AquaAffinity: _worn.aquaAffinity = true; break;
        // Each piece keeps a chance of its own, 0.45 at level 3, instead of one sum.
        case Thorns: _worn.thornsChances.push_back(0.15f * float(level)); break;
        // Level 2 gives two thirds, and from level 3 on the boost is the full 1.
        case DepthStrider: _worn.swimBoost = float(divingLevel) / MaxDivingLevel; break;
        // Level 2 gives a radius of 4. The limit matters because FreezeWaterBelow visits the whole
        // square: 16 already means 33 by 33 cells.
        case FrostWalker: _worn.frostWalkerRadius = std::min(level + 2, MaxFrostRadius); break;
        // Written to the piece itself, so it isn't undone by ResetArmorEffects. Level 3 gives 0.4
        // times 0.75, or 0.3.
        case Unbreaking: piece->ItemProperties.Armor.UnbreakingChance = 0.4f * SparedShare(level); break;
        case Mending: _wornMendingItems.push_back(piece); break;
        default: break;
    }
}

int EffectManager::GetEnchantmentProtectionFactor(DamageType type) const {
    // General protection counts against each type of damage, and the matching special one comes on
    // top. With 16 general and 8 against fire the sum is 24, and 20 is returned.
    auto with = [&](int special) { return std::clamp(_worn.allProtection + special, 0, MaxEpf); };
    switch (type) {
        case DamageType::Blast:
        case DamageType::RocketBlast: return with(_worn.blastProtection);
        case DamageType::Falling: return with(_worn.fallingProtection);
        case DamageType::Fire:
        case DamageType::Lava:
        case DamageType::AfterBurning: return with(_worn.fireProtection);
        case DamageType::Skeleton:
        case DamageType::PlayerProjectile: return with(_worn.projectileProtection);
        default: return with(0);
    }
}

void EffectManager::OnPlayerMoved(const IPlayerController& player, Vector3i worldPos) {
    // The event may concern any player; only the one whose body this is freezes water.
    if (&player == _playerController) FreezeWaterBelow(worldPos);
}

void EffectManager::FreezeWaterBelow(Vector3i feet) {
    const int radius = _worn.frostWalkerRadius;
    // The radius is 0 without the enchantment, and after Dispose too, so the null owner isn't
    // touched then.
    if (radius <= 0 || _owner->InSoarState()) return;
    IWorld& world = *_container->World();
    // The changes are gathered first and handed to the world in one go, instead of updating it for
    // each cell.
    EvolvedBlocks ice;
    for (int x = -radius; x <= radius; x++) {
        for (int z = -radius; z <= radius; z++) {
            // One below the feet, in a square and not a circle: a radius of 3 covers 7 by 7 cells.
            const Vector3i cell = feet + Vector3i(x, -1, z);
            if (world.GetBlockData(cell).ItemId() == ItemId::Flowing_Water)
                world.AddUpdatedBlock(ice, cell, BlockDatas::IceBlock);
        }
    }
    world.UpdateBlockWithRender(ice);
}

// --- The item in hand

void EffectManager::ResetWeaponEffects() {
    _held = {};
}

void EffectManager::UpdateItemInHand(const std::shared_ptr<Item>& item) {
    ResetWeaponEffects();
    _heldMendingItem = nullptr;
    // A book only carries its enchantments to another item, so holding it has no effect. The
    // values were reset before, so an empty hand leaves none of the last item's behind.
    if (!item || item->ItemId == ItemId::Enchanted_Book) return;
    for (const EnchantElement& enchantment : item->ItemProperties.Enchantment.Enchantments) Hold(item, enchantment);
}

void EffectManager::Hold(const std::shared_ptr<Item>& item, const EnchantElement& enchantment) {
    const int level = std::clamp(enchantment.Level, 0, MaxLevel);
    const auto strength = float(level);
    switch (enchantment.EnchantmentType) {
        using enum EnchantmentType;
        // Level 1 gives 1 and each further level half a point more, so level 5 gives 3.
        case Sharpness: _held.pureDamage = (strength - 1) * 0.5f + 1; break;
        case Smite: _held.undeadDamage = 2.5f * strength; break;
        case BaneOfArthropods: _held.arthropodsDamage = 2.5f * strength; break;
        // Punch writes to the same field with a factor of 4. If an item has both, the later one in
        // its list counts.
        case Knockback: _held.knockBack = 3 * level; break;
        case FireAspect: _held.fireTicks = 80 * level; break;
        case Looting:
            _held.commonDrop = level;
            // Level 3 gives 0.75 here and 0.03 for the rare and equipment drops.
            _held.uncommonDrop = strength / (strength + 1);
            _held.rareDrop = _held.equipmentDrop = 0.01f * strength;
            break;
        // Level 5 gives 26. With the level capped at 10000 the square still fits into an int.
        case Efficiency: _held.digMultiplayer = level * level + 1; break;
        case SilkTouch: _held.silkTouchEnabled = true; break;
        case Unbreaking:
            // The chance goes to the part of the item that holding wears, in full and without the
            // factor of 0.4 for armour. An item without such a part is left as it is.
            if (auto* wearing = WearingInHand(item->ItemProperties)) wearing->UnbreakingChance = SparedShare(level);
            break;
        case Fortune: _held.fortuneLvl = level; break;
        // Level 1 gives 0.5 and level 5 gives 1.5.
        case Power: _held.bowDamage = (strength + 1) * 0.25f; break;
        case Punch: _held.knockBack = 4 * level; break;
        case Flame: _held.fireArrowTicks = 100 * level; break;
        case Infinity: _held.infinityEnabled = true; break;
        case Mending: _heldMendingItem = item; break;
        case Impaler: _impalerDamage = 0.15f * strength; break;
        default: break;
    }
}

// Each greater yield, up to one more than the level, has the same chance.
int EffectManager::FortuneMultiplyer() const {
    constexpr float ChanceByLevel[] = {0, 0.33f, 0.25f, 0.2f};
    const float draw = RandomManager::NextFloat();
    const int level = _held.fortuneLvl <= MaxFortuneLevel ? _held.fortuneLvl : 0;
    // One draw is compared with growing thresholds, from the best yield down. At level 3 a draw up
    // to 0.2 gives 4, up to 0.4 gives 3 and up to 0.6 gives 2; anything above gives 1.
    for (int step = 1; step <= level; step++)
        if (draw <= ChanceByLevel[level] * float(step)) return level + 2 - step;
    return 1;
}

// --- Both

void EffectManager::ResetMendingItems() {
    // The resets for armour and weapon leave the items with Mending in place, so ResetAllEffects
    // needs this step as well.
    _wornMendingItems.clear();
    _heldMendingItem = nullptr;
}

bool EffectManager::ApplyMending(int expCount) {
    const int worn = int(_wornMendingItems.size()), count = worn + (_heldMendingItem ? 1 : 0);
    if (count == 0) return false;
    const int drawn = RandomManager::Next(0, count);
    // Each candidate has the same chance. With two worn pieces and one item in hand, 0 and 1 pick
    // a worn piece and 2 the one in hand.
    const std::shared_ptr<Item> item = drawn < worn ? _wornMendingItems[size_t(drawn)] : _heldMendingItem;
    ItemProperties& properties = item->ItemProperties;
    // There is no second draw: if the drawn item is whole, the others get nothing this time.
    if (properties.Durability() >= properties.MaxDurability()) return false;
    // Stops at the maximum: 95 of 100 with 10 points of experience would be 115 and becomes 100.
    properties.SetDurability(
        std::min(properties.Durability() + DurabilityPerExperience * float(expCount), properties.MaxDurability()));
    return true;
}

bool EffectManager::CanDrop(const Item& item) const {
    return !item.ItemProperties.Enchantment.Has(EnchantmentType::VanishingCurse);
}

}  // namespace Vantor::Cubora
