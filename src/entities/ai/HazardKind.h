#pragma once

namespace Vantor::Cubora {

// What creatures flee from.
enum class HazardKind { Cactus = 0, Fire = 1, Lava = 2, Water = 3, Suffocating = 4 };

}  // namespace Vantor::Cubora
