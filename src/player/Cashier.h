#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/CoinRecords.h"

namespace Vantor::Cubora {

class CoinsController;

// Pays for what can be bought again and again, where the server can't tell a second try from a second purchase.
// The balance is asked for before each payment, and again when its answer is lost: it shows whether the coins were
// taken, and nothing more is paid until that is known.
// Each payment leaves a receipt until a save holds the goods. One whose goods never came, as after a kill, pays for the
// next order of the same. Main thread.
class Cashier : public std::enable_shared_from_this<Cashier> {
public:
    struct Order {
        std::string Goods;  // the same for the same thing
        int Price = 0;
        std::function<void(WebAnswer<CoinsViewModel>, WebRefusal)> Charge;  // asks the server
        std::function<void(const CoinsViewModel&)> OnPaid;                  // hands over, and syncs the balance
        WebRefusal OnRefused;
    };

    explicit Cashier(CoinsController& purse) : _purse(purse) {}

    // One order at a time: a second is refused. One of the callbacks comes, in a later frame. A cancel only ends the
    // wait, since the server may have taken the coins already.
    ApiRequest Pay(Order order);
    // To be called once the goods are in the world or its player's backpack.
    void HandedOver(const std::string& goods);
    // Paid for already, or perhaps: an empty purse is no reason not to ask.
    bool MayBeOwed(const std::string& goods) const;

private:
    class Customer;
    struct Bill {
        std::string Goods;
        int64_t BalanceIfPaid = 0;
    };

    static int Receipts(const std::string& goods);
    void AddReceipts(const std::string& goods, int count);
    bool IsOwed(const std::string& goods) const;
    void Serve();
    void HandOver(const CoinsViewModel& balance);
    void Charge();
    // Settles the open bill if the balance shows it paid; else goes on with `otherwise`.
    void CheckBalance(std::function<void(Cashier&)> otherwise);
    void OnPaid(const CoinsViewModel& balance);
    void Refuse(int status, const ErrorViewModel& error);
    bool IsSomebodyWaiting() const;

    CoinsController& _purse;
    std::shared_ptr<Customer> _customer;
    std::optional<Bill> _openBill;           // sent, with an outcome that isn't known
    bool _asking = false;                    // the server
    std::map<std::string, int> _onTheirWay;  // goods with a receipt that no save holds yet
};

}  // namespace Vantor::Cubora
