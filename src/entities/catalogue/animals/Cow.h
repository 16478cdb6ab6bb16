/*
 * Declares an animal that eats wheat and overrides Offer and Perform together, because Perform
 * must know each action that Offer returns.
 */
#pragma once

#include "entities/catalogue/animals/Animal.h"

namespace Vantor::Cubora {

// Gives milk.
class Cow : public Animal {
public:
    using Animal::Animal;

protected:
    bool IsFood(ItemId id) const override { return id == ItemId::Wheat; }
    UIElement Offer(ItemId held, const IPlayerController& player) const override;
    void Perform(UIElement action, Item* item, IPlayerController& player) override;
};

}  // namespace Vantor::Cubora
