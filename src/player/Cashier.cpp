#include "player/Cashier.h"

#include <utility>

#include "engine/core/Engine.h"
#include "engine/platform/Preferences.h"
#include "frame/services/IServiceLocator.h"
#include "network/webapi/RestApiClient.h"
#include "player/CoinsController.h"
#include "world/persistence/ISaveManager.h"

namespace Vantor::Cubora {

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
        Engine::RunOnMain([tell = Wish.OnRefused] { tell(RestApiClient::AbortedErrorCode, {}); });
    }

    const Order& Leave() {
        _served = true;
        return Wish;
    }

private:
    bool _served = false, _aborted = false;
};

static std::string ReceiptOf(const std::string& goods) {
    return "PaidFor." + goods;
}

// No answer, or one from a server that broke down or stands in front of the real one.
static bool LeavesPaymentOpen(int status) {
    return status >= HttpStatus::InternalServerError && status != RestApiClient::AbortedErrorCode;
}

ApiRequest Cashier::Pay(Order order) {
    if (IsSomebodyWaiting()) {
        Engine::RunOnMain([tell = order.OnRefused] { tell(RestApiClient::HttpErrorCode, {}); });
        return nullptr;
    }
    _customer = std::make_shared<Customer>(std::move(order));
    Engine::RunOnMain([self = weak_from_this()] {
        if (const auto cashier = self.lock()) cashier->Serve();
    });
    return _customer;
}

int Cashier::Receipts(const std::string& goods) {
    return Engine::Preferences::GetInt(ReceiptOf(goods));
}

void Cashier::AddReceipts(const std::string& goods, int count) {
    if (const int left = Receipts(goods) + count; left > 0)
        Engine::Preferences::SetInt(ReceiptOf(goods), left);
    else
        Engine::Preferences::Delete(ReceiptOf(goods));
}

bool Cashier::IsOwed(const std::string& goods) const {
    const auto underWay = _onTheirWay.find(goods);
    return Receipts(goods) > (underWay == _onTheirWay.end() ? 0 : underWay->second);
}

bool Cashier::MayBeOwed(const std::string& goods) const {
    return IsOwed(goods) || (_openBill && _openBill->Goods == goods);
}

void Cashier::HandOver(const CoinsViewModel& balance) {
    _onTheirWay[_customer->Wish.Goods]++;
    std::exchange(_customer, nullptr)->Leave().OnPaid(balance);
}

void Cashier::HandedOver(const std::string& goods) {
    IServiceLocator::Current().SaveManager()->WhenSaved([self = weak_from_this(), goods] {
        const auto cashier = self.lock();
        if (!cashier) return;
        cashier->_onTheirWay[goods]--;
        cashier->AddReceipts(goods, -1);
    });
}

bool Cashier::IsSomebodyWaiting() const {
    return _customer && _customer->IsUnderWay();
}

void Cashier::Serve() {
    if (_asking || !IsSomebodyWaiting()) return;
    if (IsOwed(_customer->Wish.Goods))
        HandOver({_purse.Coins()});
    else
        CheckBalance(&Cashier::Charge);
}

void Cashier::Charge() {
    if (!IsSomebodyWaiting()) return;
    const Order& order = _customer->Wish;
    _asking = true;
    _openBill = {order.Goods, int64_t{_purse.Coins()} - order.Price};
    auto paid = [self = weak_from_this()](int, const CoinsViewModel& balance) {
        if (const auto cashier = self.lock()) cashier->OnPaid(balance);
    };
    auto failed = [self = weak_from_this()](int status, const ErrorViewModel& error) {
        const auto cashier = self.lock();
        if (!cashier || !cashier->_asking) return;  // handing over has thrown
        if (LeavesPaymentOpen(status)) return cashier->CheckBalance([=](Cashier& same) { same.Refuse(status, error); });
        cashier->_openBill.reset();
        cashier->Refuse(status, error);
    };
    order.Charge(paid, failed);
}

void Cashier::CheckBalance(std::function<void(Cashier&)> otherwise) {
    _asking = true;
    auto told = [self = weak_from_this(), otherwise](int, const CoinsViewModel& balance) {
        const auto cashier = self.lock();
        if (!cashier) return;
        if (cashier->_openBill && cashier->_openBill->BalanceIfPaid == balance.Coins) return cashier->OnPaid(balance);
        cashier->_asking = false;
        cashier->_openBill.reset();
        if (balance.Coins != cashier->_purse.Coins()) cashier->_purse.SyncCoinsAmount(balance);
        otherwise(*cashier);
    };
    RestApiClient::Instance().RequestCoins(told, [self = weak_from_this()](int status) {
        if (const auto cashier = self.lock()) cashier->Refuse(status, {});
    });
}

void Cashier::OnPaid(const CoinsViewModel& balance) {
    _asking = false;
    const std::string goods = std::exchange(_openBill, std::nullopt)->Goods;
    AddReceipts(goods, 1);
    if (IsSomebodyWaiting() && _customer->Wish.Goods == goods) return HandOver(balance);
    _purse.SyncCoinsAmount(balance);
    Serve();
}

void Cashier::Refuse(int status, const ErrorViewModel& error) {
    _asking = false;
    if (IsSomebodyWaiting()) std::exchange(_customer, nullptr)->Leave().OnRefused(status, error);
}

}  // namespace Vantor::Cubora
