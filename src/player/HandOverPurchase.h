#pragma once

namespace Vantor::Cubora {

class IPlayerController;
class Item;

// With the sound of a purchase into the backpack; a stack that doesn't fit whole lands before the player's feet, and
// the answer is false.
bool HandOverPurchase(IPlayerController& buyer, const Item& stack);

}  // namespace Vantor::Cubora
