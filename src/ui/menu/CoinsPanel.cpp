/*
 * Shows the coin balance and lets the number run towards a new one while the panel is open. A
 * balance arrives from the server's answer, from the coins controller's event or on opening.
 * UpdateCoinsAmount sets only the target and restarts the progress; OnUpdate then moves the shown
 * value until both agree.
 */
#include "ui/menu/CoinsPanel.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "network/webapi/RestApiClient.h"
#include "player/CoinsController.h"
#include "ui/EaseHelper.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CoinsPanel);

void CoinsPanel::Fields(Engine::FieldList& fields) {
    fields("purse", _purse)("coinTransform", _coinTransform)("coins", _coins);
}

void CoinsPanel::OnCreate() {
    IServiceLocator::Current().CoinsController()->OnCoinsCountChanged.Add(
        this, [this](int, int coins) { UpdateCoinsAmount(coins); });
    RequestCoins();
}

void CoinsPanel::RequestCoins() {
    // The answer may come after the panel is gone, so both handlers test this reference first.
    Engine::Ref self(this);
    RestApiClient::Instance().RequestCoins(
        [self](int, const CoinsViewModel& answer) {
            auto controller = self ? IServiceLocator::Current().CoinsController() : nullptr;
            if (!controller) return;
            // Target and shown value change together, so OnUpdate finds nothing to count.
            self->ShowCoins(self->_completeValue = answer.Coins);
            controller->SyncCoinsAmount(answer);
        },
        [self](int) {
            // Without an answer the stored count is shown.
            if (self) self->ShowCoins(self->_completeValue = PrefsManager::I().CoinsCount.Get());
        });
}

void CoinsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    UpdateCoinsAmount(IServiceLocator::Current().CoinsController()->Coins());
}

void CoinsPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    // A count cut short by closing jumps to its end.
    ShowCoins(_completeValue);
}

void CoinsPanel::UpdateCoinsAmount(int coins) {
    // Without a server an empty purse stays empty.
    _purse->SetActive(coins != 0 || Menus::HasServer());
    _completeValue = coins;
    _progress = 0;
    if (!IsOpen()) ShowCoins(coins);
}

// Each frame goes a growing share of the way that is left.
void CoinsPanel::OnUpdate() {
    if (_shownValue == _completeValue) return;
    if (_progress > 1) return ShowCoins(_completeValue);
    _progress += Engine::Clock::Delta() / TIME_SCALE;
    const double share = Engine::Clamp01(EaseHelper::EaseFunc(_progress, EaseType::QubicInQubicOut));
    // The share applies to what is left, not to the whole way: from 100 to 200 a share of 0.5
    // shows 150, and the same share a frame later 175. Subtracting as double keeps distant
    // balances from overflowing an int.
    ShowCoins(static_cast<int>(_shownValue + std::nearbyint(share * (double(_completeValue) - _shownValue))));
}

void CoinsPanel::ShowCoins(int coins) {
    _shownValue = coins;
    _coins->SetText(std::to_string(coins));
}

}  // namespace Vantor::Cubora
