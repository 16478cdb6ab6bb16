#pragma once

namespace Vantor::Cubora {

// What potions and enchantments do to a creature.
class IEffectManager {
public:
    virtual ~IEffectManager() = default;

    // Digs under water without penalty.
    virtual bool AquaAffinity() const = 0;
    // Added to the speed of digging.
    virtual int DigMultiplayer() const = 0;
    // Of the time that digging takes; below 1 with a haste potion.
    virtual float HasteFactor() const = 0;

    virtual bool SilkTouchEnabled() const = 0;
    virtual int FortuneLvl() const = 0;
    // Drawn anew at every call.
    virtual int FortuneMultiplyer() const = 0;
    // What looting adds to the kinds of loot.
    virtual int CommonDrop() const = 0;
    virtual float UncommonDrop() const = 0;
    virtual float RareDrop() const = 0;
    virtual float EquipmentDrop() const = 0;
};

}  // namespace Vantor::Cubora
