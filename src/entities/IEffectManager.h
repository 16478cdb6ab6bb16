#pragma once

namespace Vantor::Cubora {

// What potions and enchantments do to a creature.
class IEffectManager {
public:
    virtual ~IEffectManager() = default;

    // Digs under water without penalty.
    virtual bool AquaAffinity() const { return false; }
    // Added to the speed of digging.
    virtual int DigMultiplayer() const { return 0; }
    // Of the time that digging takes; below 1 with a haste potion.
    virtual float HasteFactor() const { return 1; }

    virtual bool SilkTouchEnabled() const { return false; }
    virtual int FortuneLvl() const { return 0; }
    // Drawn anew at every call.
    virtual int FortuneMultiplyer() const { return 1; }
    // What looting adds to the kinds of loot.
    virtual int CommonDrop() const { return 0; }
    virtual float UncommonDrop() const { return 0; }
    virtual float RareDrop() const { return 0; }
    virtual float EquipmentDrop() const { return 0; }
};

}  // namespace Vantor::Cubora
