/*
 * Serves one order at a time: Pay stores it, Serve has the balance checked, Charge asks the
 * server, and OnPaid leads to HandOver. A purchase is written to the preferences before its charge
 * is sent, and the unpaid one is the open bill that a later balance check can settle. Paid goods
 * go from Waiting to Taken to HandedOver, or straight to HandedOver for offers, and are forgotten
 * after a save. While _asking is set or _holds is above zero, Serve starts nothing. Callbacks hold
 * weak references, so they do nothing once the cashier is gone.
 */
#include "player/Cashier.h"

#include <filesystem>
#include <utility>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/platform/Preferences.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/records/RecordJson.h"
#include "player/CoinsController.h"
#include "player/WorldLedger.h"
#include "world/persistence/ISaveManager.h"

namespace Vantor::Cubora {

// The waiting order, and at the same time the handle that Pay returns. It is under way until Leave
// or Cancel ends it, whichever comes first.
class Cashier::Customer : public IRESTApiRequest {
public:
    explicit Customer(Order order) : Wish(std::move(order)) {}

    const Order Wish;

    bool Cached() const override { return false; }
    bool IsUnderWay() const override { return !_served && !_aborted; }
    bool IsAborted() const override { return _aborted; }
    bool CanRepeat() const override { return false; }
    ApiRequest Clone() const override { return nullptr; }
    void Cancel() override {
        if (!IsUnderWay()) return;
        _aborted = true;
        // Posted with its own copy of the callback, which doesn't need this object to live on. The
        // cashier may still point to it, but no longer counts it as waiting.
        Engine::RunOnMain([tell = Wish.OnRefused] { tell(RestApiClient::AbortedErrorCode, {}); });
    }

    // Marked as served before the callback runs, so a Cancel from inside it has no effect.
    const Order& Leave() {
        _served = true;
        return Wish;
    }

private:
    bool _served = false, _aborted = false;
};

constexpr const char* PurchasesKey = "Purchases";

// No answer, or one from a server that broke down or stands in front of the real one.
static bool LeavesPaymentOpen(int status) {
    // A 404 settles the payment as not made, while a 500 leaves it open.
    return status >= HttpStatus::InternalServerError && status != RestApiClient::AbortedErrorCode;
}

// A second order gets null as its handle, and its refusal still comes through OnRefused.
ApiRequest Cashier::Pay(Order order) {
    if (IsSomebodyWaiting()) {
        Engine::RunOnMain([tell = order.OnRefused] { tell(RestApiClient::HttpErrorCode, {}); });
        return nullptr;
    }
    _customer = std::make_shared<Customer>(std::move(order));
    // Deferred, so the caller holds the handle before any callback can come.
    Engine::RunOnMain([self = weak_from_this()] {
        if (const auto cashier = self.lock()) cashier->Serve();
    });
    return _customer;
}

// --- What is remembered

Cashier::Cashier(CoinsController& purse) : _purse(purse) {
    // If Read throws, the assignment doesn't happen and the list stays empty.
    LogErrorsOf(
        [&] { _purchases = RecordJson::Read<std::vector<Purchase>>(Engine::Preferences::GetText(PurchasesKey)); });
}

// At once: what follows must not be on the disk before it, be that the server's or a world's.
void Cashier::Remember() const {
    Engine::Preferences::SetText(PurchasesKey, RecordJson::Write(_purchases));
    Engine::Preferences::Save();
}

const Purchase* Cashier::OpenBill() const {
    const auto open = std::ranges::find(_purchases, false, &Purchase::IsPaid);
    return open == _purchases.end() ? nullptr : &*open;
}

// A paid bill stays in the list as something owed; an unpaid one is dropped.
void Cashier::CloseBill(bool isPaid) {
    const auto open = std::ranges::find(_purchases, false, &Purchase::IsPaid);
    if (open == _purchases.end()) return;
    if (isPaid)
        open->IsPaid = true;
    else
        _purchases.erase(open);
    Remember();
    // The list is emptied before the actions run, so an action may queue a new one without
    // disturbing the loop.
    for (const auto& [action, onFail] : std::exchange(_whenNoBillIsOpen, {})) action();
}

void Cashier::WhenNoBillIsOpen(std::function<void()> action, WebFailure onFail) {
    if (!OpenBill()) return action();
    _whenNoBillIsOpen.emplace_back(std::move(action), std::move(onFail));
    CheckOpenBill();
}

void Cashier::ReleasePayments() {
    // Belongs to one earlier HoldPayments. Serve goes on only when the last hold is gone.
    _holds--;
    Serve();
}

// Paid goods without an offer that no order has received yet, for instance because the customer
// cancelled while the server was asked.
Purchase* Cashier::Owed(const std::string& goods) {
    const auto owed = std::ranges::find_if(_purchases, [&](const Purchase& one) {
        return one.IsPaid && !one.Offer && one.Goods == goods && one.Stage == Purchase::Stage::Waiting;
    });
    return owed == _purchases.end() ? nullptr : &*owed;
}

// Wider than Owed: an open bill counts too, as it may turn out to be paid.
bool Cashier::MayBeOwed(const std::string& goods) const {
    return std::ranges::any_of(
        _purchases, [&](const Purchase& one) { return one.Goods == goods && one.Stage == Purchase::Stage::Waiting; });
}

// --- Handing over

void Cashier::HandOver(const CoinsViewModel& balance) {
    if (Purchase* owed = Owed(_customer->Wish.Goods)) {
        // Taken before the callback runs, so the same payment can't serve a second order.
        owed->Stage = Purchase::Stage::Taken;
        owed->World = WorldLedger::CurrentWorld();
        Remember();
    }
    // The customer is cleared first, so OnPaid may place the next order; the temporary keeps the
    // old one alive until the callback returns.
    std::exchange(_customer, nullptr)->Leave().OnPaid(balance);
}

void Cashier::HandedOver(const std::string& goods) {
    const auto taken = std::ranges::find_if(
        _purchases, [&](const Purchase& one) { return one.Goods == goods && one.Stage == Purchase::Stage::Taken; });
    if (taken != _purchases.end()) HandedOver(*taken);
}

void Cashier::HandedOver(const Purchase& purchase) {
    // Looked up by id for a writable entry; the purchase must still be in the list.
    Purchase& own = *std::ranges::find(_purchases, purchase.Id, &Purchase::Id);
    own.Stage = Purchase::Stage::HandedOver;
    // The goods count for the world that received them, whichever one they were bought in.
    // SortOutReceived later looks into the ledger of this world.
    if (std::exchange(own.World, WorldLedger::CurrentWorld()) != WorldLedger::CurrentWorld()) Remember();

    WorldLedger ledger = WorldLedger::Of(own.World);
    // Ids of purchases that are already forgotten need no entry, which keeps the ledger short.
    std::erase_if(ledger.Received, [&](const Guid& id) { return !std::ranges::count(_purchases, id, &Purchase::Id); });
    ledger.Received.push_back(own.Id);
    ledger.Write();
    // Until the save is done the purchase stays remembered, so goods lost with an unsaved world
    // can be handed over again. The id is captured because the list may change until then.
    IServiceLocator::Current().SaveManager()->WhenSaved([self = weak_from_this(), id = own.Id] {
        const auto cashier = self.lock();
        if (!cashier) return;
        std::erase_if(cashier->_purchases, [&](const Purchase& one) { return one.Id == id; });
        cashier->Remember();
    });
}

void Cashier::SortOutReceived() {
    const size_t received = std::erase_if(_purchases, [](const Purchase& one) {
        // Still waiting here although the world's ledger lists it: the goods have arrived, and
        // handing them over again would double them.
        return one.IsPaid && one.Stage == Purchase::Stage::Waiting &&
               std::ranges::count(WorldLedger::Of(one.World).Received, one.Id) > 0;
    });
    if (received > 0) Remember();
}

const Purchase* Cashier::NextToHandOver() const {
    const bool isKept = IServiceLocator::Current().SaveManager()->SaveWorld();
    const auto isHere = [isKept](const Purchase& one) {
        // An offer belongs to the world it was bought in. If that world's path no longer exists,
        // it goes to the current one, provided SaveWorld() holds.
        return one.World == WorldLedger::CurrentWorld() ||
               (isKept && !std::filesystem::exists(PathHelper::WorldPath("", one.World)));
    };
    const auto next = std::ranges::find_if(_purchases, [&](const Purchase& one) {
        return one.IsPaid && one.Offer && one.Stage == Purchase::Stage::Waiting && isHere(one);
    });
    return next == _purchases.end() ? nullptr : &*next;
}

// --- Orders

bool Cashier::IsSomebodyWaiting() const {
    return _customer && _customer->IsUnderWay();
}

void Cashier::Serve() {
    if (_asking || _holds > 0 || !IsSomebodyWaiting()) return;
    // Goods that are paid for already are handed over without another charge.
    if (Owed(_customer->Wish.Goods))
        HandOver({_purse.Coins()});
    else
        CheckBalance(&Cashier::Charge);
}

void Cashier::CheckOpenBill() {
    if (OpenBill() && !_asking) CheckBalance(&Cashier::Serve);
}

void Cashier::Charge() {
    // Checked again, as the customer may have cancelled or a hold begun while the balance was
    // asked for.
    if (!IsSomebodyWaiting() || _holds > 0) return;
    const Order& order = _customer->Wish;
    _asking = true;
    // With 500 coins and a price of 120, BalanceIfPaid is 380; a later balance of exactly 380
    // shows that the coins were taken. CheckBalance has synced the purse just before, which this
    // comparison relies on.
    _purchases.push_back({.Goods = order.Goods,
                          .Offer = order.Offer,
                          .World = WorldLedger::CurrentWorld(),
                          .BalanceIfPaid = int64_t{_purse.Coins()} - order.Price});
    Remember();
    auto paid = [self = weak_from_this()](int, const CoinsViewModel& balance) {
        if (const auto cashier = self.lock()) cashier->OnPaid(balance);
    };
    auto failed = [self = weak_from_this()](int status, const ErrorViewModel& error) {
        const auto cashier = self.lock();
        if (!cashier || !cashier->_asking) return;  // handing over has thrown
        // The balance decides: if it shows the payment, OnPaid follows, otherwise the customer
        // gets the original error.
        if (LeavesPaymentOpen(status)) return cashier->CheckBalance([=](Cashier& same) { same.Refuse(status, error); });
        cashier->CloseBill(false);
        cashier->Refuse(status, error);
    };
    order.Charge(paid, failed);
}

void Cashier::CheckBalance(std::function<void(Cashier&)> otherwise) {
    _asking = true;
    auto told = [self = weak_from_this(), otherwise](int, const CoinsViewModel& balance) {
        const auto cashier = self.lock();
        if (!cashier) return;
        const Purchase* bill = cashier->OpenBill();
        if (bill && bill->BalanceIfPaid == balance.Coins) return cashier->OnPaid(balance);
        // Cleared before CloseBill, whose queued actions and `otherwise` may ask the server anew.
        cashier->_asking = false;
        cashier->CloseBill(false);
        if (balance.Coins != cashier->_purse.Coins()) cashier->_purse.SyncCoinsAmount(balance);
        otherwise(*cashier);
    };
    RestApiClient::Instance().RequestCoins(told, [self = weak_from_this()](int status) {
        const auto cashier = self.lock();
        if (!cashier) return;
        // The bill stays open for a later check, as nothing was learned about it. The customer and
        // the queued actions are told of the failure.
        cashier->Refuse(status, {});
        for (const auto& [action, onFail] : std::exchange(cashier->_whenNoBillIsOpen, {})) onFail(status);
    });
}

void Cashier::OnPaid(const CoinsViewModel& balance) {
    _asking = false;
    // A copy, since CloseBill runs actions that may change the list.
    const Purchase paid = Engine::Need(OpenBill());
    CloseBill(true);
    // The customer may have left or want something else by now. Then the balance is synced,
    // DeliverPurchases is called, and whoever waits is served next.
    if (IsSomebodyWaiting() && _customer->Wish.Goods == paid.Goods &&
        (!paid.Offer || paid.World == WorldLedger::CurrentWorld()))
        return HandOver(balance);
    _purse.SyncCoinsAmount(balance);
    _purse.DeliverPurchases();
    Serve();
}

void Cashier::Refuse(int status, const ErrorViewModel& error) {
    _asking = false;
    if (IsSomebodyWaiting()) std::exchange(_customer, nullptr)->Leave().OnRefused(status, error);
}

}  // namespace Vantor::Cubora
