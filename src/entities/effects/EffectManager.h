/*
 * Gathers what potions, worn armour and the item in hand do for one living creature and answers
 * questions about the result. Potions enter through AddPotion or AddFood, report their part
 * through the Update methods and are driven by the clock while the list isn't empty. For a player,
 * Init also subscribes to changes of armour, hand and position, and the values of the enchantments
 * are then worked out anew at each change, so the getters only read them. Dispose ends the
 * potions, drops the subscriptions and releases the owner.
 */
#pragma once

#include <map>
#include <set>

#include "entities/effects/IEffectManager.h"

namespace Vantor::Orbweave {
struct EnchantElement;
}

namespace Vantor::Cubora {

class IServiceLocator;
class LivingCreature;

// The effects of one living creature. Main thread, but for its making.
class EffectManager : public IEffectManager, public Engine::Subscriber {
public:
    // Only stores the two pointers and subscribes to nothing; that is left to Init. Both objects
    // must outlive the use of the manager, as it owns neither.
    EffectManager(LivingCreature& owner, IServiceLocator* container);
    bool IsDisposed() const { return !_owner; }

    void Init() override;
    void Dispose() override;
    void ResetAllEffects() override;
    void ResetArmorEffects() override;
    void ResetWeaponEffects() override;
    // With false the potions are dropped without being destroyed and without an event.
    void ResetPotionEffects(bool isDestroyPotions) override;
    void ResetMendingItems() override;

    // Takes null and does nothing with it. A potion of a type that is already held replaces the
    // held one unless that is stronger, or as strong and longer.
    void AddPotion(std::shared_ptr<Potion> potion) override;
    void AddFood(const Item& item) override;
    // A view of the live list, which AddPotion and the clock change; copy it before doing
    // something that may add or end a potion.
    const std::vector<std::shared_ptr<Potion>>& Potions() const override { return _potions; }

    float AccumulatedSpeedBoost() const override;
    float PercentSpeedBoost() const override;
    float PercentSpeedReducing() const override;
    float JumpBoost() const override;
    float PercentFallDamageReducing() const override;
    float HasteFactor() const override;
    float MeleeDamageBoost() const override { return _meleeDamageBoost; }
    float MeleeDamageReducing() const override { return _meleeDamageReducing; }
    float UnderwaterVisibilityBoost() const override { return _underwaterVisibilityBoost; }
    bool IsFireResistance() const override { return !_fireResistances.empty(); }
    bool IsInvisible() const override { return !_invisibles.empty(); }
    bool IsStopOxygenConsumption() const override { return !_oxygenConsumptionStops.empty(); }
    bool IsNightVision() const override { return !_nightVisions.empty(); }

    // The potion serves as the key of its share. A negative amount takes back what the same potion
    // gave before.
    void UpdateSpeedBoost(const Potion& potion, float boost) override;
    void UpdateSpeedReducing(const Potion& potion, float decrease) override;
    // No potion is passed, so the manager can't tell who gave what: the amounts must be taken back
    // in full by those who added them.
    void UpdateMeleeDamageBoost(float boost) override;
    void UpdateMeleeDamageRedusing(float decrease) override;
    void UpdateLeaping(const Potion& potion, float jumpBoost, float fallDamageReducing) override;
    void UpdateFireResistance(const Potion& potion, bool isOn) override;
    void UpdateInvisibility(const Potion& potion, bool isInvisible) override;
    void UpdateWaterBreathing(const Potion& potion, float visibilityBoost, bool isStopOxygenConsumption) override;
    void UpdateNightVision(const Potion& potion, bool isNightVision) override;
    void UpdateHasteFactor(const Potion& potion, float hasteFactor) override;

    // The arguments only fit the signature of the event. The values are always worked out from all
    // pieces now worn.
    void UpdateArmor(const std::shared_ptr<Item>& old, const std::shared_ptr<Item>& current) override;
    int GetEnchantmentProtectionFactor(DamageType type) const override;
    int BurningTimeReduction() const override { return _worn.burningTimeReduction; }
    int UnderwaterBreathingTime() const override { return _worn.breathingTime; }
    float RejectDrowningDamageChance() const override { return _worn.rejectDrowningChance; }
    float UnderwaterVisionDistance() const override { return _worn.visionDistance; }
    float UnderwaterMovementSpeedBoost() const override { return _worn.swimBoost; }
    bool AquaAffinity() const override { return _worn.aquaAffinity; }
    bool IsThorns() const override { return !_worn.thornsChances.empty(); }
    // One chance for each Thorns enchantment worn, returned as a copy.
    std::vector<float> GetThornChances() const override { return _worn.thornsChances; }
    void OnPlayerMoved(const IPlayerController& player, Vector3i worldPos) override;

    void UpdateItemInHand(const std::shared_ptr<Item>& item) override;
    int KnockBack() const override { return _held.knockBack; }
    int FireTicks() const override { return _held.fireTicks; }
    int FireArrowTicks() const override { return _held.fireArrowTicks; }
    float PureDamage() const override { return _held.pureDamage; }
    float UndeadDamage() const override { return _held.undeadDamage; }
    float ArthropodsDamage() const override { return _held.arthropodsDamage; }
    float BowDamage() const override { return _held.bowDamage; }
    float ImpalerDamage() const override { return _impalerDamage; }
    int CommonDrop() const override { return _held.commonDrop; }
    float UncommonDrop() const override { return _held.uncommonDrop; }
    float RareDrop() const override { return _held.rareDrop; }
    float EquipmentDrop() const override { return _held.equipmentDrop; }
    int DigMultiplayer() const override { return _held.digMultiplayer; }
    bool SilkTouchEnabled() const override { return _held.silkTouchEnabled; }
    bool InfinityEnabled() const override { return _held.infinityEnabled; }
    int FortuneLvl() const override { return _held.fortuneLvl; }
    // Draws anew at each call, so two calls for the same block may differ.
    int FortuneMultiplyer() const override;

    // Returns false when no item has Mending or the drawn one is already whole, and then nothing
    // was repaired.
    bool ApplyMending(int expCount) override;
    bool CanDrop(const Item& item) const override;

private:
    using Shares = std::map<const Potion*, float>;
    using Givers = std::set<const Potion*>;

    // The sums over all worn pieces. UpdateArmor resets them before it adds the pieces up, since
    // Wear partly adds to what is there and would otherwise count a piece twice.
    struct Worn {
        int allProtection = 0, fireProtection = 0, blastProtection = 0, projectileProtection = 0, fallingProtection = 0;
        int burningTimeReduction = 0, breathingTime = 0, frostWalkerRadius = 0;
        float rejectDrowningChance = 0, visionDistance = 0, swimBoost = 0;
        bool aquaAffinity = false;
        std::vector<float> thornsChances;
    };
    // The values of the one item in hand, set back to these defaults before another item is read.
    // The defaults mean no enchantment.
    struct Held {
        int knockBack = 0, fireTicks = 0, fireArrowTicks = 0, commonDrop = 0, digMultiplayer = 0, fortuneLvl = 0;
        float pureDamage = 0, undeadDamage = 0, arthropodsDamage = 0, bowDamage = 0;
        float uncommonDrop = 0, rareDrop = 0, equipmentDrop = 0;
        bool silkTouchEnabled = false, infinityEnabled = false;
    };

    void OnWorldBuilded();
    void OnTick(int64_t tick);
    // Called for each enchantment of each worn piece; some are written to the piece itself and not
    // to the sums.
    void Wear(const std::shared_ptr<Item>& piece, const EnchantElement& enchantment);
    void Hold(const std::shared_ptr<Item>& item, const EnchantElement& enchantment);
    // Takes the position of the feet and freezes one layer lower.
    void FreezeWaterBelow(Vector3i feet);
    int Count() const { return static_cast<int>(_potions.size()); }

    // Not owned. Null after Dispose, which IsDisposed relies on.
    LivingCreature* _owner;
    IServiceLocator* _container;
    IPlayerController* _playerController = nullptr;  // when the owner is a player's body

    // At most one of each type. A potion that has ended stays until the clock next passes over the
    // list.
    std::vector<std::shared_ptr<Potion>> _potions;
    // True from the subscription to the clock until the list is found empty, so that several
    // potions cause one subscription.
    bool _isTicking = false;
    // Kept by potion, so that each can take back its own part and the next best one counts again.
    // The pointers are only keys: they aren't followed when the values are read.
    Shares _speedBoosts, _speedReducings, _jumpBoosts, _fallDamageReducings, _hasteFactors;
    // Each effect is on as long as its set isn't empty, so the end of one potion doesn't switch
    // off what another still gives.
    Givers _fireResistances, _invisibles, _oxygenConsumptionStops, _nightVisions;
    float _meleeDamageBoost = 0, _meleeDamageReducing = 0, _underwaterVisibilityBoost = 0;

    Worn _worn;
    Held _held;
    float _impalerDamage = 0;
    // The same objects that the player wears, so repairing one here repairs the worn piece.
    std::vector<std::shared_ptr<Item>> _wornMendingItems;
    // Null when the item in hand has no Mending.
    std::shared_ptr<Item> _heldMendingItem;
};

}  // namespace Vantor::Cubora
