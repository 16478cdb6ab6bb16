#include "player/CoinsController.h"

#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/TransactionRepository.h"
#include "player/Cashier.h"
#include "player/HandOverPurchase.h"
#include "player/IClientPlayerController.h"
#include "quests/QuestsJournal.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

static std::string GoodsOf(const ShopItem& offer) {
    return "Offer" + std::to_string(offer.Id);
}

CoinsController::CoinsController()
    : _transactionRepository(std::make_shared<TransactionRepository>()),
      _cashier(std::make_shared<Cubora::Cashier>(*this)) {
    _transactionRepository->CheckoutTransactions([this](const CoinsViewModel& balance) { SyncCoinsAmount(balance); });
}

CoinsController::~CoinsController() = default;

int CoinsController::Coins() const {
    if (_coins < 0) _coins = PrefsManager::I().CoinsCount.Get();
    return _coins;
}

void CoinsController::SetCoins(int value) {
    const int64_t change = int64_t{value} - (_coins < 0 ? PrefsManager::I().CoinsCount.Get() : _coins);
    OnCoinsCountChanged.Raise(int{_coins}, value);
    _coins = value;
    PrefsManager::I().CoinsCount.Set(value);
    GameAnalyticsController::Instance().SendCoinsCountIsChanged(int(change));
}

void CoinsController::CreateTransaction(const Transaction& transaction,
                                        std::function<void(const CoinsViewModel&)> onComplete, WebFailure onFail) {
    _transactionRepository->Create(transaction, std::move(onComplete), std::move(onFail));
}

void CoinsController::BuyProduct(const ShopItem& offer, std::function<void()> onComplete, WebRefusal onFail) {
    _purchaseInProgress = true;
    auto charge = [id = offer.Id](WebAnswer<CoinsViewModel> paid, WebRefusal failed) {
        RestApiClient::Instance().BuyItem({id}, std::move(paid), std::move(failed));
    };
    auto bought = [=, this](const CoinsViewModel& balance) {
        _purchaseInProgress = false;
        OnBought(offer, balance);
        if (onComplete) onComplete();
    };
    auto refused = [=, this, alive = std::weak_ptr(_cashier)](int status, const ErrorViewModel& error) {
        if (alive.expired()) return;
        _purchaseInProgress = false;
        if (onFail) onFail(status, error);
    };
    _cashier->Pay({GoodsOf(offer), offer.Price, charge, bought, refused});
}

void CoinsController::OnBought(const ShopItem& offer, const CoinsViewModel& balance) {
    _undelivered.push_back(offer);
    DeliverPurchases();
    if (++_purchasesCountDuringSession > 1) {
        DesignReports::Send("Purchases during session : {0}", {"InGame"}, float(_purchasesCountDuringSession));
    }
    SyncCoinsAmount(balance);
}

void CoinsController::DeliverPurchases() {
    IServiceLocator& locator = IServiceLocator::Current();
    if (!locator.GameInjected() || !locator.LocalPlayer()) return;
    for (const ShopItem& offer : std::exchange(_undelivered, {})) {
        if (const auto stack = ItemSet::GetItemClone(offer)) HandOverPurchase(*locator.LocalPlayer(), *stack);
        _cashier->HandedOver(GoodsOf(offer));
        locator.LocalPlayer()->QuestsJournal().ProcessBuy(ConditionType::BuyInShop);
    }
}

}  // namespace Vantor::Cubora
