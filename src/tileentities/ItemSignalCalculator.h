#pragma once
#include <cstdint>

namespace Vantor::Cubora {

class Backpack;
class BrewingStand;
class Chest;
class Furnace;
class Item;

// What a comparator reads from a container: 0 for an empty one, up to 15 for a full one.
namespace ItemSignalCalculator {

float GetFullness(const Item& item);
uint8_t CalculateDropperLikeSignal(const Backpack& container);
// Of both halves; 0 while it is blocked.
uint8_t CalculateChestSignal(const Chest& chest);
uint8_t CalculateFurnaceSignal(const Furnace& furnace);
uint8_t CalculateBrewingStandSignal(const BrewingStand& stand);

}  // namespace ItemSignalCalculator

}  // namespace Vantor::Cubora
