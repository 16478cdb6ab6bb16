/*
 * Runs an effect's countdown and its end, and picks potion colours. Tick does the work of one tick
 * and then counts down; at 0 it calls DestroyPotion, which lets a subclass undo what Apply gave.
 */
#include "items/potions/Potion.h"

#include <fmt/format.h>

#include "engine/core/Object.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

void Potion::Tick(int64_t tick) {
    if (_disposed || _dose.duration < 1) return;
    TickAction(tick);
    // TickAction may have ended the effect itself, hence the second look at the flag. A duration
    // of 1 acts once more, drops to 0 and ends.
    if (!_disposed && --_dose.duration == 0) DestroyPotion();
}

void Potion::DestroyPotion() {
    // The flag is set before Finish runs, so a further call, even from within Finish, does
    // nothing. An effect that has no target, or that Dispose has marked, ends without Finish.
    if (!std::exchange(_disposed, true) && _target) Finish();
}

LivingCreature& Potion::Target() const {
    return Engine::Need(_target);
}

std::string Potion::ToString() const {
    return fmt::format("[PotionType: {}, LvL: {}]", Orbweave::ToString(PotionType()), Lvl());
}

ColorId Potion::GetColor(Orbweave::PotionType type) {
    switch (type) {
        using enum Orbweave::PotionType;
        case Akward:
        case Thick:
        case Mundane:
        case NightVision:
        case Slowness:
        case WaterBreathing: return ColorId::Blue;
        case Uncraftable:
        case FireResistance: return ColorId::Yellow;
        case Regeneration: return ColorId::Pink;
        case Swiftness: return ColorId::LightBlue;
        case Poison: return ColorId::Lime;
        case Healing: return ColorId::Red;
        case Weakness:
        case Invisibility: return ColorId::Gray;
        case Strength: return ColorId::Brown;
        case Leaping:
        case Experience: return ColorId::Green;
        case Harming: return ColorId::Black;
        // Haste, Decay, Hunger and Absorption, among others, end up here.
        default: return ColorId::White;
    }
}

}  // namespace Vantor::Cubora
