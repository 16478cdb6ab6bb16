#include "player/HandOverPurchase.h"

#include "common/helpers/Helper.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

void HandOverPurchase(IPlayerController& buyer, const Item& stack) {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.SoundsManager()->PlayItemPurchased();
    if (Helper::CanSwapCount(stack, buyer.Backpack()) >= stack.StackCount()) {
        buyer.Backpack().AddItem(stack.Clone());
    } else {
        Helper::ThrowItem(buyer, stack, locator, 0, false);
    }
}

}  // namespace Vantor::Cubora
