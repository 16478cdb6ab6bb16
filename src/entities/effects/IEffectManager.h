#pragma once

#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "shared/types/DamageType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IPlayerController;
class Item;
class Potion;

// What potions and enchantments do to a creature. It only keeps the values; those whom they concern read them.
class IEffectManager {
public:
    virtual ~IEffectManager() = default;

    // --- Life
    // Listens to the armour and the hand of a player's body; nothing for others.
    virtual void Init() = 0;
    virtual void Dispose() = 0;
    virtual void ResetAllEffects() = 0;
    virtual void ResetArmorEffects() = 0;
    virtual void ResetWeaponEffects() = 0;
    virtual void ResetPotionEffects(bool isDestroyPotions) = 0;
    virtual void ResetMendingItems() = 0;

    // --- Potions. A weaker one than the active one of its type is ignored, and all are in a hosted world.
    virtual void AddPotion(std::shared_ptr<Potion> potion) = 0;
    virtual void AddFood(const Item& item) = 0;
    virtual const std::vector<std::shared_ptr<Potion>>& Potions() const = 0;
    // The potion, whether it began or ended, and a number of active ones.
    Engine::Event<Potion&, bool, int> PotionEffectChanged;

    // --- What they do
    // The factor on the speed of walking.
    virtual float AccumulatedSpeedBoost() const = 0;
    virtual float PercentSpeedBoost() const = 0;
    virtual float PercentSpeedReducing() const = 0;
    virtual float JumpBoost() const = 0;
    virtual float PercentFallDamageReducing() const = 0;
    // Of the time that digging takes; below 1 with a haste potion.
    virtual float HasteFactor() const = 0;
    virtual float MeleeDamageBoost() const = 0;
    virtual float MeleeDamageReducing() const = 0;
    virtual float UnderwaterVisibilityBoost() const = 0;
    virtual bool IsFireResistance() const = 0;
    virtual bool IsInvisible() const = 0;
    virtual bool IsStopOxygenConsumption() const = 0;
    virtual bool IsNightVision() const = 0;

    // --- For potions: each gives its share when it begins, and the negative one when it ends.
    virtual void UpdateSpeedBoost(const Potion& potion, float boost) = 0;
    virtual void UpdateSpeedReducing(const Potion& potion, float decrease) = 0;
    virtual void UpdateMeleeDamageBoost(float boost) = 0;
    virtual void UpdateMeleeDamageRedusing(float decrease) = 0;
    virtual void UpdateLeaping(const Potion& potion, float jumpBoost, float fallDamageReducing) = 0;
    virtual void UpdateFireResistance(const Potion& potion, bool isOn) = 0;
    virtual void UpdateInvisibility(const Potion& potion, bool isInvisible) = 0;
    virtual void UpdateWaterBreathing(const Potion& potion, float visibilityBoost, bool isStopOxygenConsumption) = 0;
    virtual void UpdateNightVision(const Potion& potion, bool isNightVision) = 0;
    virtual void UpdateHasteFactor(const Potion& potion, float hasteFactor) = 0;

    // --- The enchantments of a player's armour
    // A slot has changed; either piece may be missing.
    virtual void UpdateArmor(const std::shared_ptr<Item>& old, const std::shared_ptr<Item>& current) = 0;
    // 0 to 20; each point takes a 25th off the damage.
    virtual int GetEnchantmentProtectionFactor(DamageType type) const = 0;
    // In percent.
    virtual int BurningTimeReduction() const = 0;
    // Ticks that each breath lasts longer.
    virtual int UnderwaterBreathingTime() const = 0;
    virtual float RejectDrowningDamageChance() const = 0;  // spare
    virtual float UnderwaterVisionDistance() const = 0;
    virtual float UnderwaterMovementSpeedBoost() const = 0;  // spare
    // Digs under water without penalty.
    virtual bool AquaAffinity() const = 0;
    virtual bool IsThorns() const = 0;
    // One for each piece with thorns.
    virtual std::vector<float> GetThornChances() const = 0;
    // Freezes the water under a player with the boots for it.
    virtual void OnPlayerMoved(const IPlayerController& player, Vector3i worldPos) = 0;  // spare

    // --- The enchantments of what a player holds
    virtual void UpdateItemInHand(const std::shared_ptr<Item>& item) = 0;
    virtual int KnockBack() const = 0;
    virtual int FireTicks() const = 0;
    virtual int FireArrowTicks() const = 0;
    virtual float PureDamage() const = 0;
    virtual float UndeadDamage() const = 0;
    virtual float ArthropodsDamage() const = 0;
    virtual float BowDamage() const = 0;
    // Of the last trident held, which may be in the air by now.
    virtual float ImpalerDamage() const = 0;
    // What looting adds to the kinds of loot.
    virtual int CommonDrop() const = 0;
    virtual float UncommonDrop() const = 0;
    virtual float RareDrop() const = 0;
    virtual float EquipmentDrop() const = 0;
    // Added to the speed of digging.
    virtual int DigMultiplayer() const = 0;
    virtual bool SilkTouchEnabled() const = 0;
    virtual bool InfinityEnabled() const = 0;
    virtual int FortuneLvl() const = 0;
    // Drawn anew at every call.
    virtual int FortuneMultiplyer() const = 0;

    // --- Of both
    // Spends experience on one of the items that mend; false when that one is whole.
    virtual bool ApplyMending(int expCount) = 0;
    // False for what vanishes when its owner dies.
    virtual bool CanDrop(const Item& item) const = 0;
};

}  // namespace Vantor::Cubora
