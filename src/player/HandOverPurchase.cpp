/*
 * Plays the purchase sound first, whether or not the stack fits, then clones the stack whole into
 * the backpack or throws it whole, never splitting it.
 */
#include "player/HandOverPurchase.h"

#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "player/ItemHandling.h"

namespace Vantor::Cubora {

bool HandOverPurchase(IPlayerController& buyer, const Item& stack) {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.SoundsManager()->PlayItemPurchased();
    // With room for 5, a stack of 8 is thrown.
    const bool fits = Helper::CanSwapCount(stack, buyer.Backpack()) >= stack.StackCount();
    if (fits)
        buyer.Backpack().AddItem(stack.Clone());
    else
        Helper::ThrowItem(buyer, stack, locator, 0, false);
    return fits;
}

}  // namespace Vantor::Cubora
