#pragma once
#include <functional>
#include <memory>

#include "engine/core/Event.h"
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/CoinRecords.h"

namespace Vantor::Cubora {

class Cashier;
class TransactionRepository;

// The player's coins. The server keeps the balance; the last one it told is remembered across runs. Main thread.
// Callbacks may be null, and none comes once the controller is gone.
class CoinsController {
public:
    CoinsController();
    ~CoinsController();

    Engine::Event<int, int> OnCoinsCountChanged;  // old, new; raised before Coins() tells the new

    int Coins() const;
    bool CanBuyProduct(int price) const { return Coins() >= price; }
    // Takes the balance that the server told.
    void SyncCoinsAmount(const CoinsViewModel& data) { SetCoins(data.Coins); }
    void SetCoins(int value);

    // Asks the server for coins. The caller syncs the answer.
    void CreateTransaction(const Transaction& transaction, std::function<void(const CoinsViewModel&)> onComplete,
                           WebFailure onFail);
    // Kept for another try, since the server hasn't judged it.
    bool IsKept(const Orbweave::Guid& transaction) const;
    Cubora::Cashier& Cashier() { return *_cashier; }
    // Buys an offer of the coin shop, and hands it to the player.
    void BuyProduct(const ShopItem& offer, std::function<void()> onComplete, WebRefusal onFail);
    bool PurchaseInProgress() const { return _purchaseInProgress; }
    // Hands over what is paid for and has not arrived yet.
    void DeliverPurchases();
    // The same, and claims what the player has earned here, also when a kill came between.
    void OnWorldEntered();

private:
    static constexpr int Unknown = -1;

    void OnBought(const CoinsViewModel& balance);

    mutable int _coins = Unknown;
    int _purchasesCountDuringSession = 0;
    bool _purchaseInProgress = false;
    std::shared_ptr<TransactionRepository> _transactionRepository;
    std::shared_ptr<Cubora::Cashier> _cashier;
};

}  // namespace Vantor::Cubora
