/*
 * Declares a panel that holds the server's last answer and everything running because of it: the
 * request, the countdown routine and the flying coins. The private methods fall into two groups,
 * those that turn an answer into a view and those that carry out a claim.
 */
#pragma once
#include <optional>

#include "engine/core/Routine.h"
#include "engine/ui/Selectable.h"
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/CoinRecords.h"
#include "ui/Panel.h"
#include "ui/menu/reward/DailyRewardBanner.h"
#include "ui/widgets/FlyingSpriteController.h"

namespace Vantor::Cubora {

// Today's coins with a button to claim them; once claimed, the schedule and the time until the next.
class DailyRewardPanel : public Panel {
public:
    DailyRewardPanel() : Panel(PanelType::DailyRewardPanel, {PanelType::CoinsPanel}) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    // Called on opening, when the countdown ends, after a failed claim and when the coins have
    // landed.
    void RequestReward();
    void OnDailyRewardReceived(const DailyRewardViewModel& viewModel);
    void OnRequestFailed();
    void Show(const Engine::Ref<Engine::SceneObject>& part);
    void ShowSchedule(size_t today);
    void StartTimer(double timeLeft);
    Engine::Routine UpdateTimeLeft(int64_t seconds);

    void OnClaimClicked();
    void ReleaseTheCoins();
    void OnCoinsFlyingFinished();

    Engine::Ref<DailyRewardBanner> _dailyRewardBannerTemplate;
    Engine::Ref<Engine::SceneObject> _claimContainer, _rewardsContainer, _notConnected;
    Engine::Ref<Engine::Text> _claimCoinsAmount, _timeToNextReward;
    Engine::Ref<Engine::Transform> _grid;
    Engine::Ref<Engine::Button> _claimButton;
    FlyingSpritesSettings _flyingCoinsSettings;

    // Empty until the first answer with rewards, then kept when the panel closes.
    std::optional<DailyRewardViewModel> _dailyRewardViewModel;
    // The clock's reading when the last schedule arrived; the remaining time is reckoned from it.
    float _receivedTime = 0;
    // Grows as needed and is reused; its size can exceed the number of days on show.
    std::vector<Engine::Ref<DailyRewardBanner>> _dailyRewardBanners;
    ApiRequest _request;
    Engine::Routine _updateTimeLeft;
    FlyingSpriteController _flyingSpriteController;
};

}  // namespace Vantor::Cubora
