/*
 * Keeps the player's coin balance in memory and in the preferences, and lets SetCoins make each
 * change. CreateTransaction asks the server for coins, while BuyProduct gives the cashier a bill
 * along with the charge and its callbacks. The cashier stands between the two, so a transaction is
 * posted only while no bill is open. What is paid for stays with the cashier until
 * DeliverPurchases finds a player in a built world.
 */
#include "player/CoinsController.h"

#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/TransactionRepository.h"
#include "player/Cashier.h"
#include "player/EarnCoins.h"
#include "player/HandOverPurchase.h"
#include "player/IClientPlayerController.h"
#include "quests/QuestsJournal.h"
#include "services/GameAnalyticsController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

static std::string GoodsOf(const ShopItem& offer) {
    // Each offer gets its own key on the bill: Id 7 gives \"Offer7\".
    return "Offer" + std::to_string(offer.Id);
}

CoinsController::CoinsController()
    : _transactionRepository(std::make_shared<TransactionRepository>()),
      _cashier(std::make_shared<Cubora::Cashier>(*this)) {
    const auto checkOut = [this] {
        _transactionRepository->CheckoutTransactions(
            [this](const CoinsViewModel& balance) { SyncCoinsAmount(balance); });
    };
    // If a bill is open, the empty callback lets the kept transactions simply wait.
    _cashier->WhenNoBillIsOpen(checkOut, [](int) {});
}

CoinsController::~CoinsController() = default;

int CoinsController::Coins() const {
    // A negative value means the balance hasn't been read yet; the preferences are asked once and
    // the result is kept.
    if (_coins < 0) _coins = PrefsManager::I().CoinsCount.Get();
    return _coins;
}

void CoinsController::SetCoins(int value) {
    // Falls back on the stored balance while none is loaded: with 50 stored and 80 coming in, the
    // reported change is 30, not 81 as it would be from the -1 marker.
    const int64_t change = int64_t{value} - (_coins < 0 ? PrefsManager::I().CoinsCount.Get() : _coins);
    OnCoinsCountChanged.Raise(int{_coins}, value);
    _coins = value;
    PrefsManager::I().CoinsCount.Set(value);
    GameAnalyticsController::Instance().SendCoinsCountIsChanged(int(change));
}

void CoinsController::CreateTransaction(const Transaction& transaction,
                                        std::function<void(const CoinsViewModel&)> onComplete, WebFailure onFail) {
    const auto post = [=, this] {
        // Each hold needs its release, so both outcomes end with one. The caller's callback runs
        // before it, which lets him sync the balance before payments go on.
        _cashier->HoldPayments();
        auto credited = [=, this](const CoinsViewModel& balance) {
            if (onComplete) onComplete(balance);
            _cashier->ReleasePayments();
        };
        auto failed = [=, this](int status) {
            if (onFail) onFail(status);
            _cashier->ReleasePayments();
        };
        _transactionRepository->Create(transaction, credited, failed);
    };
    // Runs when the transaction can't be posted now. It is put aside before onFail is called, so
    // the caller can already ask IsKept there.
    const auto keep = [=, this](int status) {
        _transactionRepository->Put(transaction);
        if (onFail) onFail(status);
    };
    _cashier->WhenNoBillIsOpen(post, keep);
}

bool CoinsController::IsKept(const Guid& transaction) const {
    return _transactionRepository->Get(transaction);
}

void CoinsController::BuyProduct(const ShopItem& offer, std::function<void()> onComplete, WebRefusal onFail) {
    _purchaseInProgress = true;
    auto charge = [id = offer.Id](WebAnswer<CoinsViewModel> paid, WebRefusal failed) {
        RestApiClient::Instance().BuyItem({id}, std::move(paid), std::move(failed));
    };
    auto bought = [=, this](const CoinsViewModel& balance) {
        _purchaseInProgress = false;
        OnBought(balance);
        if (onComplete) onComplete();
    };
    // The answer may come after the controller is gone. The weak pointer to its cashier is checked
    // before any member is touched.
    auto refused = [=, this, alive = std::weak_ptr(_cashier)](int status, const ErrorViewModel& error) {
        if (alive.expired()) return;
        _purchaseInProgress = false;
        if (onFail) onFail(status, error);
    };
    _cashier->Pay({GoodsOf(offer), offer.Price, offer, charge, bought, refused});
}

void CoinsController::OnBought(const CoinsViewModel& balance) {
    DeliverPurchases();
    // A single purchase isn't reported; the second one sends 2, the third 3.
    if (++_purchasesCountDuringSession > 1) {
        DesignReports::Send("Purchases during session : {0}", {"InGame"}, float(_purchasesCountDuringSession));
    }
    SyncCoinsAmount(balance);
}

void CoinsController::DeliverPurchases() {
    IServiceLocator& locator = IServiceLocator::Current();
    // Outside a built world nothing is lost: the purchase stays with the cashier until the next
    // call, for instance from OnWorldEntered.
    if (!locator.GameInjected() || !locator.LocalPlayer() || !locator.World()->IsWorldBuilded()) return;
    while (const Purchase* purchase = _cashier->NextToHandOver()) {
        if (const auto stack = ItemSet::GetItemClone(*purchase->Offer))
            HandOverPurchase(*locator.LocalPlayer(), *stack);
        if (Rules::IsGuest(*locator.GameData())) locator.LocalPlayer()->SavePlayer();  // the host keeps his record
        // Ticked off only after the stack is handed over and a guest's record is saved. Without
        // this call NextToHandOver would have no reason to move on, and the loop would not end.
        _cashier->HandedOver(*purchase);
        locator.LocalPlayer()->QuestsJournal().ProcessBuy(ConditionType::BuyInShop);
    }
}

void CoinsController::OnWorldEntered() {
    // Both steps with the cashier come before the delivery, so that what they settle can be handed
    // over in the same visit.
    _cashier->SortOutReceived();
    _cashier->CheckOpenBill();
    DeliverPurchases();
    ClaimEarnedCoins();
}

}  // namespace Vantor::Cubora
