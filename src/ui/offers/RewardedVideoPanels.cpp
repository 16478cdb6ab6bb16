/*
 * Leads the player from the offer of a rewarded video to the coins for it. The watch panel starts
 * the video and notes the time in _videoStart; the first end signal uses that up and opens the
 * claim panel if enough was seen. There the button, a timer or closing the panel triggers
 * CollectReward, and _claimable lets just one of them through. The answer sets the balance in
 * Collect, even if the panel is gone by then.
 */
#include "ui/offers/RewardedVideoPanels.h"

#include "engine/core/Engine.h"
#include "engine/core/Routine.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Deferred.h"
#include "player/CoinsController.h"
#include "services/AdvertisingController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/menu/CoinsPanel.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(RewardedVideoWatchPanel);
REGISTER_COMPONENT(RewardedVideoClaimPanel);

void RewardedVideoPanelBase::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    // Read at each opening, so the text follows the current reward.
    _rewardCost->SetText(std::to_string(AdvertisingController::Instance().RewardCost()));
}

BackgroundType RewardedVideoPanelBase::BackgroundType() const {
    // In front of :: only types and namespaces are looked up, so this names the type and not the
    // method. Within a game the panel blurs what is behind it; elsewhere it has the clip
    // background and no effect.
    return IServiceLocator::Current().GameInjected() ? BackgroundType::None : BackgroundType::Clip;
}

BackgroundEffectType RewardedVideoPanelBase::BackgroundEffectType() const {
    return IServiceLocator::Current().GameInjected() ? BackgroundEffectType::Blur : BackgroundEffectType::None;
}

// --- Watching

void RewardedVideoWatchPanel::Fields(Engine::FieldList& fields) {
    RewardedVideoPanelBase::Fields(fields);
    fields("watchButton", _watchButton)("closeButton", _closeButton);
}

void RewardedVideoWatchPanel::OnCreate() {
    AdvertisingController& advertising = AdvertisingController::Instance();
    // Bound to the panel's life and not to its being open, so the end of a video is noticed even
    // if the panel was closed meanwhile.
    advertising.OnRewardVideoClosed.Add(this, [this] { OnRewardedVideoFinished(false); });
    advertising.OnRewardVideoWatch.Add(this, [this] { OnRewardedVideoFinished(true); });
    advertising.OnRewardVideoFinished.Add(this, &RewardedVideoWatchPanel::OnRewardedVideoFinished);
    _watchButton->clicked.Add(this, &RewardedVideoWatchPanel::OnWatchButtonClicked);
    _closeButton->clicked.Add(this, [] {
        GoBack();
        GameAnalyticsController::Instance().SendRewardedVideoBackButtonClicked();
    });
}

void RewardedVideoWatchPanel::Open(PanelOptionsPtr options) {
    RewardedVideoPanelBase::Open(options);
    _systemBackButtonEnabled = true;
}

void RewardedVideoWatchPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    // Only the system button is reported here; the close button reports for itself in OnCreate.
    if (bySystemButton) GameAnalyticsController::Instance().SendRewardedVideoBackButtonClicked();
}

void RewardedVideoWatchPanel::OnWatchButtonClicked() {
    // Nothing was started, so _videoStart stays as it is and the player gets a message in place of
    // the panel.
    if (!AdvertisingController::Instance().ShowRewardVideo()) {
        GoBack();
        return Menus::ShowPopUp(UIElement::NotConnectedMessage);
    }
    // Off from the start of the video; the next Open turns it on again.
    _systemBackButtonEnabled = false;
    GameAnalyticsController::Instance().SendRewardedVideoWatchButtonClicked();
    if (_videoStart) DebugVantor::LogError("OnRewardVideoShown() Rewarded video is being played!");
    _videoStart = Engine::Clock::RealNow();
}

void RewardedVideoWatchPanel::OnRewardedVideoFinished(bool finished) {
    // Several signals can tell of the same video. The first takes the start time, and the others
    // find none and return, so one video opens one claim panel.
    const std::optional<float> start = std::exchange(_videoStart, std::nullopt);
    if (!start) return;
    // A video that was broken off still counts if it ran longer than MinRewardedVideoDuration.
    if (finished || Engine::Clock::RealNow() - *start > MinRewardedVideoDuration) {
        return UIManager::Instance().Show(PanelType::RewardedVideoClaimPanel);
    }
    if (IsOpen()) GoBack();
}

// --- Claiming

void RewardedVideoClaimPanel::Fields(Engine::FieldList& fields) {
    RewardedVideoPanelBase::Fields(fields);
    fields("collectButton", _collectButton)("startingPoint", _startingPoint);
    fields("autoCollectAfterSecs", _autoCollectAfterSecs)("flyingCoinSettings", _flyingCoinSettings);
}

void RewardedVideoClaimPanel::OnCreate() {
    _collectButton->clicked.Add(this, &RewardedVideoClaimPanel::CollectReward);
    _flyingSpriteController.OnComplete.Add(this, [this] {
        // FinishFly in Close may end the flight too; the check avoids going back from a panel that
        // is already closed.
        if (IsOpen()) GoBack();
    });
}

void RewardedVideoClaimPanel::Open(PanelOptionsPtr options) {
    RewardedVideoPanelBase::Open(options);
    _claimable = true;
    _collectButton->SetInteractable(true);
    // Collects for a player who doesn't press the button. If the reward was taken before,
    // _claimable makes this call do nothing.
    Utils::DeferredCall(*this, _autoCollectAfterSecs, [this] { CollectReward(); });
}

void RewardedVideoClaimPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    // Leaving without a press still claims the reward.
    CollectReward();
    _flyingSpriteController.FinishFly();
}

void RewardedVideoClaimPanel::CollectReward() {
    if (!std::exchange(_claimable, false)) return;
    _collectButton->SetInteractable(false);
    // Holds a Ref and not a bare this, since the panel may be destroyed before the answer comes.
    auto onAnswer = [self = Engine::Ref(this)](const CoinsViewModel& answer) { Collect(self, answer.Coins); };
    // The video was watched all the same.
    auto onFailure = [self = Engine::Ref(this)](int) {
        const int64_t coins = IServiceLocator::Current().CoinsController()->Coins();
        // Added in 64 bits and capped: 120 coins and a reward of 10 give 130, while a sum beyond
        // INT32_MAX stays at INT32_MAX and doesn't overflow.
        Collect(self, int(std::min<int64_t>(coins + AdvertisingController::Instance().RewardCost(), INT32_MAX)));
    };
    IServiceLocator::Current().CoinsController()->CreateTransaction({.Type = TransactionType::RequestCoinsForVideoAds},
                                                                    onAnswer, onFailure);
}

void RewardedVideoClaimPanel::Collect(const Engine::Ref<RewardedVideoClaimPanel>& panel, int balance) {
    CoinsController& purse = *IServiceLocator::Current().CoinsController();
    const int before = purse.Coins();
    purse.SyncCoinsAmount({balance});
    // _claimable is true again if the panel was reopened for another reward meanwhile; this late
    // answer then moves the balance but no coins on the screen.
    if (panel && panel->IsOpen() && !panel->_claimable) panel->LetCoinsFly();

    // Measured on the purse and not taken from the reward's price, so the reports tell the real
    // change: from 120 to 130 is 10.
    const int gain = purse.Coins() - before;
    GameAnalyticsController::Instance().SendRewardedVideoRewardCollected();
    FirebaseAnalyticsController::Instance().SendRewardCollect(CoinsRewardType, RewardSource::RewardedVideo, gain);
    GameAnalyticsController::Instance().SendCoinsCollect("RewardedVideo", gain);
}

void RewardedVideoClaimPanel::LetCoinsFly() {
    // Needs the coins panel as an inner panel, for the coins fly to its symbol; the cast to a
    // reference throws if the panel is of another type.
    const auto& coins = dynamic_cast<CoinsPanel&>(*InnerPanel(PanelType::CoinsPanel)->Panel);
    _flyingSpriteController.ReleaseSprites(*GetTransform().Parent(), *_startingPoint, coins.CoinTransform(),
                                           _flyingCoinSettings);
}

}  // namespace Vantor::Cubora
