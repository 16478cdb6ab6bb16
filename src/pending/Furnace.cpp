/*
 * Gives an empty shared_ptr for all four furnace slots, so callers must treat each as possibly
 * null. The getters are const and don't look at stored members.
 */
#include "tileentities/Furnace.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Item> Furnace::Ingredient() const {
    Pending("Furnace::Ingredient");
    return {};
}
std::shared_ptr<Item> Furnace::Fuel() const {
    Pending("Furnace::Fuel");
    return {};
}
std::shared_ptr<Item> Furnace::Product() const {
    Pending("Furnace::Product");
    return {};
}
std::shared_ptr<Item> Furnace::AdditionalFuel() const {
    Pending("Furnace::AdditionalFuel");
    return {};
}

}  // namespace Vantor::Cubora
