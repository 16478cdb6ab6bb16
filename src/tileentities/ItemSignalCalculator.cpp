/*
 * Turns the contents of a container into a comparator level. The calculations gather the stacks
 * and the number of slots, and SignalOfStacks adds up how full the stacks are and scales the sum.
 */
#include "tileentities/ItemSignalCalculator.h"

#include <span>

#include "tileentities/BrewingStand.h"
#include "tileentities/Chest.h"
#include "tileentities/Furnace.h"

namespace Vantor::Cubora {

// Empty slots may be among the stacks.
static uint8_t SignalOfStacks(std::span<const std::shared_ptr<Item>> stacks, int slots) {
    float fullness = 0;
    for (const auto& stack : stacks)
        if (stack) fullness += ItemSignalCalculator::GetFullness(*stack);
    // The + 1 lets a single item give a signal, and the cast rounds down. One full stack in 27
    // slots gives 1 / 27 * 14 + 1 = 1.5, so 1; 27 full stacks give 15.
    return fullness > 0 ? static_cast<uint8_t>(fullness / float(slots) * 14 + 1) : 0;
}

float ItemSignalCalculator::GetFullness(const Item& item) {
    return float(item.StackCount()) / float(item.MaxStackCount);
}

uint8_t ItemSignalCalculator::CalculateDropperLikeSignal(const Backpack& container) {
    return SignalOfStacks(container.GetItems(), container.Size());
}

uint8_t ItemSignalCalculator::CalculateChestSignal(const Chest& chest) {
    if (chest.Closed()) return 0;
    // A double chest is measured against the slots of both halves, so one full half gives 0.5 * 14
    // + 1 = 8.
    return chest.IsDuple() ? SignalOfStacks(chest.AllChestItems(), 2 * chest.Size())
                           : CalculateDropperLikeSignal(chest);
}

uint8_t ItemSignalCalculator::CalculateFurnaceSignal(const Furnace& furnace) {
    return SignalOfStacks(std::array{furnace.Fuel(), furnace.Ingredient(), furnace.Product()}, 3);
}

uint8_t ItemSignalCalculator::CalculateBrewingStandSignal(const BrewingStand& stand) {
    return SignalOfStacks(std::array{stand.Ingredient(), stand.LeftBottle(), stand.RightBottle(), stand.MiddleBottle()},
                          4);
}

}  // namespace Vantor::Cubora
