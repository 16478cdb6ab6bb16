#pragma once
#include <cstdint>

namespace Vantor::Cubora {

// The left shield is worn like armour, the right one is the item in the hand.
enum class ShieldType : int32_t { ShieldLeft = 0, ShieldRight = 1 };
enum class ShieldState : int32_t { Unequiped = 0, Equiped = 1, Activated = 2 };

}  // namespace Vantor::Cubora
