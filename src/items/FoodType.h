/*
 * Tells apart food that is eaten and food that is drunk.
 */
#pragma once

namespace Vantor::Cubora {

enum class FoodType { Eatable = 0, Drinkable = 1 };

}  // namespace Vantor::Cubora
