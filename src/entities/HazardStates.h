#pragma once

namespace Vantor::Cubora {

enum class FireState {
    Burning = 0,       // stands in fire, or in the sun that it fears
    Afterburning = 1,  // has left the fire and burns on for a while
    None = 2,
};

// Which of an entity's two cells are in a liquid. Any touch of lava is Full.
enum class InLiquidState { None = 0, Low = 1, High = 2, Full = 3 };

}  // namespace Vantor::Cubora
