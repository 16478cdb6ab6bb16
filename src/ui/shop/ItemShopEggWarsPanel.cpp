/*
 * A shop whose prices are paid in items from the backpack. The offers come with the panel's
 * options, so the grid is filled during Open. Buy checks the price, hands over the goods, takes
 * the payment, tells the minigame's server and reports to analytics, in this order.
 */
#include "ui/shop/ItemShopEggWarsPanel.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/minigames/MinigameManager.h"
#include "network/p2p/INetworkContainer.h"
#include "player/Backpack.h"
#include "player/HandOverPurchase.h"
#include "player/IPlayerController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ItemShopEggWarsPanel);

void ItemShopEggWarsPanel::GetItems() {
    if (const auto offers = Options<ItemShopPanelOptions>()->Items) OpenInternal(*offers);
}

bool ItemShopEggWarsPanel::CheckItemType(const ShopItem& offer, const Item& item, ItemShopCategory category) const {
    const bool isAmmunition =
        item.ItemId == ItemId::Arrow || item.ItemId == ItemId::Snowball || item.ItemId == ItemId::TNT;
    // Ammunition is listed under Weapon alone, whatever its properties say, so the base isn't
    // asked about it.
    return isAmmunition ? category == ItemShopCategory::Weapon
                        : ItemShopBasePanel::CheckItemType(offer, item, category);
}

// What was thrown has been told as that, and isn't the player's.
static void TellGameServer(const ShopItem& offer, const Item& bought, bool isInBackpack) {
    auto* minigame = dynamic_cast<MinigameManager*>(IServiceLocator::Current().Network()->MultiplayerManager());
    // Outside a minigame the cast gives null, and there is no one to tell.
    if (!minigame) return;
    if (const auto paid = ItemSet::GetItemClone(offer.CurrencyItemId, offer.CurrencyDecorId)) {
        // The payment is described as one stack, so a price of 10 is a stack of 10 currency items.
        paid->SetStackCount(offer.Price);
        minigame->RemoveFromInventory(*paid);
    }
    if (isInBackpack) minigame->OnItemShopItemAdded(bought);
}

void ItemShopEggWarsPanel::Buy(const ShopItem& offer) {
    constexpr bool ConsidersDecor = true;
    Backpack& backpack = Buyer().Backpack();
    // Counting and removing use the same decor flag, so the items counted are the ones taken. With
    // a price of 10, holding 9 ends here and nothing changes hands.
    if (backpack.GetItemCount(offer.CurrencyItemId, offer.CurrencyDecorId, ConsidersDecor) < offer.Price) {
        return UIManager::Instance().ShowAlert(Localized(UIElement::TradeNotEnough));
    }
    // Not null for an offer from the grid, since OpenInternal left out those that have no clone.
    const auto bought = ItemSet::GetItemClone(offer);
    bought->SetStackCount(offer.Count);
    // Decides just whether the server hears of the new item. The payment is taken and reported
    // either way.
    const bool isInBackpack = HandOverPurchase(Buyer(), *bought);
    backpack.RemoveItem(offer.CurrencyItemId, offer.CurrencyDecorId, offer.Price, ConsidersDecor);
    TellGameServer(offer, *bought, isInBackpack);

    const MultiplayerType mode = IServiceLocator::Current().GameData()->WorldData.MultiplayerType;
    FirebaseAnalyticsController::Instance().SendWarsPurchases(*bought, offer.CurrencyItemId, offer.Price, mode);
    GameAnalyticsController::Instance().SendWarsBuy(*bought, mode);
}

}  // namespace Vantor::Cubora
