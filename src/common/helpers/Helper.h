#pragma once

#include <memory>

#include "shared/types/Direction.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Backpack;
class IPlayerController;
class IServiceLocator;
class Item;

// Rules of the game that many share.
class Helper {
public:
    // How many of the stack's items fit.
    static int CanSwapCount(const Item& item, const Backpack& reciever);
    // From the player's head into the world; a count of 0 takes the whole stack.
    static void ThrowItem(IPlayerController& playerController, const Item& dropItem, IServiceLocator& container,
                          int count, bool fromBackpack);
    // The same at every look at a place.
    static Direction GetLiliPadDirection(Vector3i worldPos);
};

}  // namespace Vantor::Cubora
