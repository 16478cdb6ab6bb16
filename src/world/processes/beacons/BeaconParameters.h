#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {

class Potion;

enum class BeaconEffectType : int16_t {
    None = -1,
    Speed = 0,
    Haste = 1,
    Resistance = 2,
    JumpBoost = 3,
    Strength = 4,
    Regeneration = 5
};

// What a beacon is and gives. Its cell keeps this in one byte.
struct BeaconParameters {
    static constexpr int MaxLevel = 4;

    bool Assembled = false;  // it sees the sky and stands on a pyramid
    bool Enabled = false;
    int Level = 0;  // the pyramid's complete layers
    BeaconEffectType PrimaryEffect = BeaconEffectType::None;
    // Regeneration, or the primary one again for its second strength.
    BeaconEffectType SecondaryEffect = BeaconEffectType::None;

    uint8_t ByteState() const;
    static BeaconParameters DecodeState(uint8_t state);

    static int MinimumLevel(BeaconEffectType effect);
    // Also drops the effects that this level doesn't allow; 0 switches it off.
    void SetLevel(int level);

    // In blocks along x plus blocks along z.
    int GetBeaconRange() const { return 10 * Level + 10; }
    int GetEffectDuration() const { return 40 * Level + 180; }  // ticks
    std::vector<std::shared_ptr<Potion>> GetEffects() const;
};

// What the panel shows of a beacon.
class BeaconInfo : public BeaconParameters {
public:
    Orbweave::Vector3iD WorldPos;
};

}  // namespace Vantor::Cubora
