/*
 * Reports a brewing stand with nothing in it: the three bottle slots and the ingredient slot each
 * return an empty pointer, so callers must check before dereferencing.
 */
#include "tileentities/BrewingStand.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Item> BrewingStand::LeftBottle() const {
    Pending("BrewingStand::LeftBottle");
    return {};
}
std::shared_ptr<Item> BrewingStand::MiddleBottle() const {
    Pending("BrewingStand::MiddleBottle");
    return {};
}
std::shared_ptr<Item> BrewingStand::RightBottle() const {
    Pending("BrewingStand::RightBottle");
    return {};
}
std::shared_ptr<Item> BrewingStand::Ingredient() const {
    Pending("BrewingStand::Ingredient");
    return {};
}

}  // namespace Vantor::Cubora
