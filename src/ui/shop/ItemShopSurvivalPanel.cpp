/*
 * Fetches a shop's offers from the server and sells them for coins. GetItems starts the request,
 * and its callbacks either pass the offers to OpenInternal or show the notice that there is no
 * connection. The answer may come after the panel has closed or gone, so both callbacks test for
 * that first. Buy hands an offer to the coins controller, whose callbacks report the outcome to
 * analytics.
 */
#include "ui/shop/ItemShopSurvivalPanel.h"

#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemHelper.h"
#include "items/ItemSet.h"
#include "network/webapi/RestApiClient.h"
#include "player/CoinsController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "shared/util/EnumNames.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/menu/Menus.h"
#include "ui/shop/ShellSort.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ItemShopSurvivalPanel);

void ItemShopSurvivalPanel::Fields(Engine::FieldList& fields) {
    ItemShopBasePanel::Fields(fields);
    fields("notConnected", _notConnected);
}

void ItemShopSurvivalPanel::Close(bool bySystemButton) {
    ItemShopBasePanel::Close(bySystemButton);
    // The member is emptied before Cancel runs, so a second Close finds nothing to cancel. The
    // callbacks leave it set, so Cancel can also reach a request that has been answered.
    if (_requestItems) std::exchange(_requestItems, nullptr)->Cancel();
}

void ItemShopSurvivalPanel::GetItems() {
    _notConnected->SetActive(false);
    IServiceLocator::Current().CoinsController()->DeliverPurchases();
    // Delivering can close this panel; going on would then open the spinner for a closed shop.
    if (!IsOpen()) return;  // that has finished a quest
    const Engine::Ref self(this);
    auto arrived = [self](int, const ItemsShopViewModel& shop) {
        if (!self || !self->IsOpen()) return;
        UIManager::Instance().SpinnerPanel().Close(false);
        self->OpenInternal(shop.Items);
    };
    auto failed = [self](int status) {
        // An aborted request ends silently: neither the spinner nor the notice is touched.
        if (!self || !self->IsOpen() || status == RestApiClient::AbortedErrorCode) return;
        UIManager::Instance().SpinnerPanel().Close(false);
        self->_notConnected->SetActive(true);
    };
    _requestItems = RestApiClient::Instance().RequestShopItems(arrived, failed, false);
    UIManager::Instance().SpinnerPanel().Open(_requestItems);
}

void ItemShopSurvivalPanel::SortViewers(Viewers& viewers) {
    // The order of materials has gaps that the standard sorts can't bear.
    std::vector<std::shared_ptr<NewShopItemViewer>> sorted;
    // ShellSort takes shared pointers, but these don't own the viewers: the empty deleter keeps
    // them alive when `sorted` goes.
    for (const auto& viewer : viewers) sorted.emplace_back(viewer.Get(), [](NewShopItemViewer*) {});
    std::ranges::transform(Helper::ShellSort(sorted), viewers.begin(), [](const auto& viewer) { return viewer.get(); });
}

bool ItemShopSurvivalPanel::CheckItemType(const ShopItem& offer, const Item& item, ItemShopCategory category) const {
    // Ranged weapons appear among the top sellers even when their offer isn't flagged.
    if (category == ItemShopCategory::TopSeller) return offer.TopSeller || ItemHelper::IsRangedWeapons(offer.ItemId);
    return ItemShopBasePanel::CheckItemType(offer, item, category);
}

static void ReportCoinPurchase(const ShopItem& offer, const std::string& category) {
    const auto item = ItemSet::GetItemClone(offer);
    FirebaseAnalyticsController::Instance().SendCoinsSpentItem(offer.Price, *item, category);
    auto& analytics = GameAnalyticsController::Instance();
    analytics.SendPurchase(offer, true);
    analytics.SendCoinsSpendGeneral("Shop", category, offer.Price);
    analytics.SendCoinsSpendItem(item.get());
}

void ItemShopSurvivalPanel::Buy(const ShopItem& offer) {
    CoinsController& coins = *IServiceLocator::Current().CoinsController();
    if (coins.PurchaseInProgress()) return;
    // The offer and the category are copied now, as the player may have switched category by the
    // time the purchase is through.
    auto bought = [offer, category = ToString(SelectedItemShopCategory())] { ReportCoinPurchase(offer, category); };
    auto refused = [offer, self = Engine::Ref(this)](int status, const ErrorViewModel& error) {
        // Only the message needs the panel; the failed purchase is reported even when the panel is
        // gone.
        if (self) Menus::TellWhyNotSold(status, error);
        GameAnalyticsController::Instance().SendPurchase(offer, false);
    };
    coins.BuyProduct(offer, bought, refused);
}

}  // namespace Vantor::Cubora
