/*
 * Packs a beacon's state into one byte, unpacks it, and turns the chosen effects into potions.
 * SetLevel keeps the fields consistent with each other and is meant to follow a change of level or
 * decoding.
 */
#include "world/processes/beacons/BeaconParameters.h"

#include <array>

#include "items/PotionSet.h"

namespace Vantor::Cubora {

namespace {

struct BeaconPower {
    int MinimumLevel;
    PotionType Potion;
};

// By BeaconEffectType.
constexpr std::array<BeaconPower, 6> BeaconPowers{{
    {1, PotionType::Swiftness},
    {1, PotionType::Haste},
    {2, PotionType::Absorption},
    {2, PotionType::Leaping},
    {3, PotionType::Strength},
    {4, PotionType::Regeneration},
}};

// From the lowest bit: assembled, enabled, two bits for the level less one, three for the primary
// effect, one for regeneration.
constexpr int AssembledBit = 1, EnabledBit = 2, LevelUnit = 4, PrimaryUnit = 16, RegenerationBit = 128;

bool IsPrimaryEffect(BeaconEffectType effect) {
    return effect >= BeaconEffectType::Speed && effect <= BeaconEffectType::Strength;
}

}  // namespace

// Assembled and enabled at level 3 gives 1 + 2 + 8 = 11 before the effects are added.
uint8_t BeaconParameters::ByteState() const {
    return uint8_t(AssembledBit * Assembled + EnabledBit * Enabled + LevelUnit * (Level - 1) +
                   PrimaryUnit * (IsPrimaryEffect(PrimaryEffect) ? int(PrimaryEffect) : 0) +
                   RegenerationBit * (SecondaryEffect == BeaconEffectType::Regeneration));
}

BeaconParameters BeaconParameters::DecodeState(uint8_t state) {
    BeaconParameters beacon{.Assembled = bool(state & AssembledBit),
                            .Enabled = bool(state & EnabledBit),
                            .Level = state / LevelUnit % 4 + 1};
    const auto primary = BeaconEffectType(state / PrimaryUnit % 8);
    if (!beacon.Enabled || !IsPrimaryEffect(primary)) return beacon;
    beacon.PrimaryEffect = primary;
    // Without the regeneration bit the secondary effect reads as the primary one; SetLevel clears
    // it below the top level.
    beacon.SecondaryEffect = state & RegenerationBit ? BeaconEffectType::Regeneration : primary;
    return beacon;
}

// Throws std::out_of_range for an effect outside the table, so SetLevel tests IsPrimaryEffect
// first.
int BeaconParameters::MinimumLevel(BeaconEffectType effect) {
    return BeaconPowers.at(size_t(effect)).MinimumLevel;
}

// The order matters: the level decides Assembled, that limits Enabled, and both limit the effects.
// An effect that needs level 3 is dropped at level 2.
void BeaconParameters::SetLevel(int level) {
    using enum BeaconEffectType;
    Level = level;
    Assembled = level > 0;
    Enabled = Enabled && Assembled;
    if (!Enabled || !IsPrimaryEffect(PrimaryEffect) || level < MinimumLevel(PrimaryEffect)) PrimaryEffect = None;
    if (!Enabled || level < MaxLevel) SecondaryEffect = None;
}

std::vector<std::shared_ptr<Potion>> BeaconParameters::GetEffects() const {
    if (!IsPrimaryEffect(PrimaryEffect)) return {};
    auto potionOf = [duration = GetEffectDuration()](BeaconEffectType effect, int strength) {
        return PotionSet::GetPotion(BeaconPowers[size_t(effect)].Potion, strength, false, duration, duration, true);
    };
    // Choosing the primary effect twice gives one potion of strength 2; regeneration adds a second
    // potion instead.
    std::vector effects{potionOf(PrimaryEffect, SecondaryEffect == PrimaryEffect ? 2 : 1)};
    if (SecondaryEffect == BeaconEffectType::Regeneration) effects.push_back(potionOf(SecondaryEffect, 1));
    return effects;
}

}  // namespace Vantor::Cubora
