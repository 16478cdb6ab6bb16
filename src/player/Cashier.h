#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/CoinRecords.h"
#include "player/Purchase.h"

namespace Vantor::Cubora {

class CoinsController;

// Pays for what can be bought again and again, where the server can't tell a second try from a second purchase.
// The balance is asked for before each payment, and again when its answer is lost, also by a kill: it shows whether the
// coins were taken, and nothing more is paid until that is known.
// Each purchase is remembered until a save of its world holds the goods. What never came is handed over when the world
// is entered; an instant build, which has no stack, pays for the next one. Main thread.
class Cashier : public std::enable_shared_from_this<Cashier> {
public:
    struct Order {
        std::string Goods;  // the same for the same thing
        int Price = 0;
        std::optional<ShopItem> Offer;  // what has to be handed over; none for what the player makes of it himself
        std::function<void(WebAnswer<CoinsViewModel>, WebRefusal)> Charge;  // asks the server
        std::function<void(const CoinsViewModel&)> OnPaid;                  // hands over, and syncs the balance
        WebRefusal OnRefused;
    };

    explicit Cashier(CoinsController& purse);

    // One order at a time: a second is refused. One of the callbacks comes, in a later frame. A cancel only ends the
    // wait, since the server may have taken the coins already.
    ApiRequest Pay(Order order);
    // Paid for already, or perhaps: an empty purse is no reason not to ask.
    bool MayBeOwed(const std::string& goods) const;
    // To be called once the world holds what these goods stand for.
    void HandedOver(const std::string& goods);
    // Asks what became of a payment whose answer never came.
    void CheckOpenBill();

    // --- What else changes the balance, and would hide whether a payment was made. Neither begins before the other's
    // end.
    // Where nobody can tell what became of a payment, `onFail` comes instead of the action.
    void WhenNoBillIsOpen(std::function<void()> action, WebFailure onFail);
    void HoldPayments() { _holds++; }
    void ReleasePayments();

    // --- Offers that are paid for
    // Forgets what worlds had received when they were last saved.
    void SortOutReceived();
    // The next that belongs into this world; null without one.
    const Purchase* NextToHandOver() const;
    // To be called when it is in the player's backpack.
    void HandedOver(const Purchase& purchase);

private:
    class Customer;

    const Purchase* OpenBill() const;
    Purchase* Owed(const std::string& goods);
    void CloseBill(bool isPaid);
    void Remember() const;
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
    std::vector<Purchase> _purchases;  // of which one at most isn't paid
    std::vector<std::pair<std::function<void()>, WebFailure>> _whenNoBillIsOpen;
    bool _asking = false;  // the server
    int _holds = 0;
};

}  // namespace Vantor::Cubora
