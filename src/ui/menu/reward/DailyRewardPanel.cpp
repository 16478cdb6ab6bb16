/*
 * Runs the daily reward as a loop around the server's answers. RequestReward leads to the claim
 * view if a reward is waiting, and otherwise to the schedule with a countdown, which asks again
 * when it runs out. A claim sends the coins flying, and their arrival triggers the next request,
 * which brings up the schedule. Show keeps at most one of the three parts visible. The last answer
 * and its time of arrival stay in memory, so a failed request can resume the countdown.
 */
#include "ui/menu/reward/DailyRewardPanel.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "engine/resources/Assets.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/records/WireText.h"
#include "player/Cashier.h"
#include "player/CoinsController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/menu/CoinsPanel.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DailyRewardPanel);

// Caps the banners created, however long a list the server sends.
constexpr size_t MostDaysShown = 100;

void DailyRewardPanel::Fields(Engine::FieldList& fields) {
    fields("dailyRewardBannerTemplate", _dailyRewardBannerTemplate)("grid", _grid)("notConnected", _notConnected);
    fields("claimContainer", _claimContainer)("claimCoinsAmount", _claimCoinsAmount)("claimButton", _claimButton);
    fields("rewardsContainer", _rewardsContainer)("timeToNextReward", _timeToNextReward);
    fields("flyingCoinsSettings", _flyingCoinsSettings);
}

void DailyRewardPanel::OnCreate() {
    _claimButton->clicked.Add(this, &DailyRewardPanel::OnClaimClicked);
    _flyingSpriteController.OnComplete.Add(this, &DailyRewardPanel::OnCoinsFlyingFinished);
}

void DailyRewardPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    // None of the parts equals null, so this hides all three until an answer comes.
    Show(nullptr);
    // The request is made first because the spinner is given _request.
    RequestReward();
    UIManager::Instance().SpinnerPanel().Open(_request);
}

void DailyRewardPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    UIManager::Instance().SpinnerPanel().Close(false);
    // Clears the member before cancelling, so the panel no longer holds a cancelled request.
    if (_request) std::exchange(_request, nullptr)->Cancel();
    _flyingSpriteController.FinishFly();
}

// --- What the server tells

void DailyRewardPanel::RequestReward() {
    const Engine::Ref self(this);
    auto arrived = [self](int, const DailyRewardViewModel& reward) {
        if (self && self->IsOpen()) self->OnDailyRewardReceived(reward);
    };
    auto failed = [self](int status) {
        if (self && self->IsOpen() && status != RestApiClient::AbortedErrorCode) self->OnRequestFailed();
    };
    _request = RestApiClient::Instance().RequestDailyReward(arrived, failed);
}

void DailyRewardPanel::OnDailyRewardReceived(const DailyRewardViewModel& viewModel) {
    // An empty list counts as a failure; it would also make the modulo below divide by zero.
    if (viewModel.Rewards.empty()) return OnRequestFailed();
    UIManager::Instance().SpinnerPanel().Close(false);
    _dailyRewardViewModel = viewModel;
    // Days count from 1 and wrap around the list. With 7 rewards, day 3 gives index 2 and day 8
    // gives index 0; a day below 1 is treated as day 1.
    const size_t today = size_t(std::max(viewModel.CurrentDay, 1) - 1) % viewModel.Rewards.size();
    if (viewModel.CanClaim) {
        // OnClaimClicked hides the button, so it has to be shown again for each new reward.
        Menus::SetShown(*_claimButton, true);
        _claimCoinsAmount->SetText(std::to_string(viewModel.Rewards[today]));
        return Show(_claimContainer);
    }
    ShowSchedule(today);
    // Set before StartTimer, which subtracts the time passed since then.
    _receivedTime = Engine::Clock::RealNow();
    StartTimer(viewModel.TimeLeft);
}

// A countdown that was told earlier still holds, until it has run out.
void DailyRewardPanel::OnRequestFailed() {
    UIManager::Instance().SpinnerPanel().Close(false);
    const auto& last = _dailyRewardViewModel;
    // If 3600 seconds were told at time 100 and a request fails at 700, 600 have passed and the
    // countdown resumes at 3000. An answer with a claim waiting sets no arrival time, so it can't
    // be used here.
    if (last && !last->CanClaim && Engine::Clock::RealNow() - _receivedTime < last->TimeLeft) {
        StartTimer(last->TimeLeft);
    } else {
        Show(_notConnected);
    }
}

void DailyRewardPanel::Show(const Engine::Ref<Engine::SceneObject>& part) {
    for (const auto& each : {_claimContainer, _rewardsContainer, _notConnected}) each->SetActive(each == part);
}

void DailyRewardPanel::ShowSchedule(size_t today) {
    const std::vector<int32_t>& rewards = _dailyRewardViewModel->Rewards;
    // Banners are kept between answers and only added to; for a shorter list the loop below hides
    // the surplus.
    while (_dailyRewardBanners.size() < std::min(rewards.size(), MostDaysShown)) {
        _dailyRewardBanners.push_back(Engine::Instantiate(_dailyRewardBannerTemplate, _grid.Get()));
    }
    for (size_t day = 0; day < _dailyRewardBanners.size(); day++) {
        Menus::SetShown(*_dailyRewardBanners[day], day < rewards.size());
        if (day >= rewards.size()) continue;
        const std::string name =
            day == today ? Localized(UIElement::DailyRewardToday) : Localized(UIElement::DailyRewardDay, day + 1);
        // The schedule is shown only when there is nothing to claim, so today counts as collected
        // along with the days before it.
        _dailyRewardBanners[day]->Init(
            {.Name = name, .Amount = rewards[day], .Collected = day <= today, .Today = day == today});
    }
}

void DailyRewardPanel::StartTimer(double timeLeft) {
    const double left = std::trunc(timeLeft) - (Engine::Clock::RealNow() - _receivedTime);
    Show(_rewardsContainer);
    // Without this an earlier countdown would go on writing to the same text.
    StopRoutine(_updateTimeLeft);
    // Clamped before the conversion, so an overdue time starts at 0 and a huge one stays within
    // range.
    _updateTimeLeft = StartRoutine(UpdateTimeLeft(int64_t(std::clamp<double>(left, 0, INT32_MAX))));
}

// Ends when the panel closes.
Engine::Routine DailyRewardPanel::UpdateTimeLeft(int64_t seconds) {
    // Zero is shown for a second too: from 2 the text goes 2, 1, 0, and only then is the server
    // asked.
    for (; seconds >= 0; seconds--) {
        _timeToNextReward->SetText(WireText::FromSeconds(double(seconds)));
        co_yield Engine::Seconds{1};
    }
    RequestReward();
}

// --- Claiming

static void CollectDailyCoins(const DailyRewardViewModel& reward, const CoinsViewModel& balance) {
    // The answer may come after the panel has closed, so the services are looked up anew and may
    // be absent.
    const auto coins = IServiceLocator::Instance() ? IServiceLocator::Current().CoinsController() : nullptr;
    if (!coins) return;
    // The reward is measured as the server's balance minus the local one: 1200 against 1000 gives
    // 200. This has to happen before SyncCoinsAmount, and the 64-bit subtraction can't overflow.
    const int amount = int(int64_t{balance.Coins} - coins->Coins());
    IServiceLocator::Current().SoundsManager()->PlayClaimReward();
    GameAnalyticsController::Instance().SendDailyReward(reward);
    FirebaseAnalyticsController::Instance().SendRewardCollect(CoinsRewardType, RewardSource::DailyBonus, amount);
    GameAnalyticsController::Instance().SendCoinsCollect("DailyBonus", amount);
    coins->SyncCoinsAmount(balance);
}

// The claim goes on when the panel closes.
void DailyRewardPanel::OnClaimClicked() {
    // Prevents a second claim while this one is under way.
    Menus::SetShown(*_claimButton, false);
    const Engine::Ref self(this);
    // The reward is copied into the callback, which may outlive the panel and its view model.
    auto claimed = [self, reward = _dailyRewardViewModel.value()](int, const CoinsViewModel& balance) {
        if (self) self->ReleaseTheCoins();
        CollectDailyCoins(reward, balance);
    };
    auto failed = [self](int status) {
        if (!self || !self->IsOpen()) return;
        if (status != HttpStatus::BadRequest) Menus::ShowPopUp(UIElement::NotConnectedMessage);
        self->RequestReward();  // only the server knows whether it counted
    };
    const auto claim = [=] { RestApiClient::Instance().ClaimDailyReward(claimed, failed); };
    // The same failure handler serves the wait for open bills and the claim itself.
    IServiceLocator::Current().CoinsController()->Cashier().WhenNoBillIsOpen(claim, failed);
}

void DailyRewardPanel::ReleaseTheCoins() {
    // The cast relies on the constructor naming CoinsPanel as an inner panel; another type there
    // would throw.
    const auto& purse = dynamic_cast<CoinsPanel&>(*InnerPanel(PanelType::CoinsPanel)->Panel);
    _flyingSpriteController.ReleaseSprites(*GetTransform().Parent(), _claimContainer->GetTransform(),
                                           purse.CoinTransform(), _flyingCoinsSettings);
}

void DailyRewardPanel::OnCoinsFlyingFinished() {
    // By now the claim has been accepted, so the new answer replaces the claim view. A closed
    // panel asks nothing.
    if (IsOpen()) RequestReward();
}

}  // namespace Vantor::Cubora
