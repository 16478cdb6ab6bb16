/*
 * Links the main menu's buttons to their panels and asks for news, the daily reward and promotions
 * whenever it opens. The answers come later through callbacks, which hold a reference to the panel
 * and test it before use. A daily reward that can't be claimed yet starts a countdown, whose end
 * asks the server again, and that answer either swaps the two reward buttons or starts the next
 * countdown.
 */
#include "ui/menu/MainMenuPanel.h"

#include "common/PathHelper.h"
#include "engine/platform/Folders.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/texts/Localized.h"
#include "network/webapi/RestApiClient.h"
#include "services/AdvertisingController.h"
#include "services/GameServices.h"
#include "services/liveops/IPromoManager.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "ui/menu/SkinsPanelOptions.h"
#include "ui/menu/settings/SettingsPanelOptions.h"
#include "ui/offers/PromoIcon.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MainMenuPanel);

// In megabytes and inclusive: exactly 5 free still brings the warning.
constexpr int64_t LowStorageMegabytes = 5;
constexpr int FreshAnswerStatus = 200;

void MainMenuPanel::Fields(Engine::FieldList& fields) {
    fields("skinsButton", _skinsButton)("settingsButton", _settingsButton);
    fields("infoButton", _infoButton)("newsButton", _newsButton).Optional("promoIcon", _promoIcon);
    fields("dailyRewardNotReadyButton", _dailyRewardNotReadyButton)("dailyRewardReadyButton", _dailyRewardReadyButton);
}

void MainMenuPanel::OnCreate() {
    Menus::Link(*this, *_skinsButton, PanelType::SkinsPanel, std::make_shared<SkinsPanelOptions>);
    Menus::Link(*this, *_settingsButton, PanelType::SettingsPanel, std::make_shared<SettingsPanelOptions>);
    Menus::LinkWithServer(*this, *_dailyRewardNotReadyButton, PanelType::DailyRewardPanel);
    Menus::Link(*this, *_dailyRewardReadyButton, PanelType::DailyRewardPanel);
    Menus::LinkWithServer(*this, *_infoButton, PanelType::InfoPanel);
    Menus::LinkWithServer(*this, *_newsButton, PanelType::NewsPanel);
    // Subscribed before Open calls GetPromoData, so that its result finds a listener.
    IServiceLocator::Current().PromoManager()->CheckPromoCompleted.Add(this, &MainMenuPanel::ShowPromoIcon);
    AdvertisingController::Instance().Init({.banner = true, .interstitial = true, .rewardedVideo = true});
}

void MainMenuPanel::Open(PanelOptionsPtr options) {
    // A repeated Open while the panel is open would otherwise send all the requests again.
    if (IsOpen()) return;
    Panel::Open(options);
    RequestNews();
    RequestDailyReward();
    IServiceLocator::Current().PromoManager()->GetPromoData();
    // The flag is tested first, so the disk isn't queried any more once the warning has been
    // given.
    if (_showMemoryMessage && Engine::Folders::FreeDiskMegabytes(PathHelper::WorldsSavePath()) <= LowStorageMegabytes) {
        _showMemoryMessage = false;
        StartRoutine(ShowMemoryMessage());
    }
}

void MainMenuPanel::OnPause(bool paused) {
    // The countdown can't be relied on after a pause, so the server is asked for the time left.
    if (!paused) RequestDailyReward();
}

Engine::Routine MainMenuPanel::ShowMemoryMessage() {
    // Lets Open finish before the dialog appears on top.
    co_yield Engine::NextFrame;
    Menus::ShowNotice(UIElement::NotEnoughMemory, Localized(UIElement::Accept));
}

void MainMenuPanel::RequestNews() {
    // Not over whatever he has gone on to: then they wait until he is back.
    auto onNews = [self = Engine::Ref(this)](int status, const NewsViewModel& news) {
        // With 12 stored, status 200 shows the news even if its Id is 12; with another status it
        // takes an Id of 13 or more.
        const bool areNew = status == FreshAnswerStatus || news.Id > PrefsManager::I().NewsId.Get();
        if (self && self->IsOpen() && areNew) UIManager::Instance().Show(PanelType::NewsPanel);
    };
    RestApiClient::Instance().RequestNews(PrefsManager::I().NewsId.Get(), onNews, nullptr, false);
}

void MainMenuPanel::RequestDailyReward() {
    auto onReward = [self = Engine::Ref(this)](int, const DailyRewardViewModel& reward) {
        if (self) self->OnDailyRewardReceived(reward);
    };
    RestApiClient::Instance().RequestDailyReward(onReward, nullptr);
}

void MainMenuPanel::OnDailyRewardReceived(const DailyRewardViewModel& dailyReward) {
    // The day that the notification names: on day 3 with the reward still to claim it is 3, and
    // once it can't be claimed it is 4, the next one.
    const int64_t day = int64_t{dailyReward.CurrentDay} + !dailyReward.CanClaim;
    GameServices::Instance().NotificationController().ScheduleNotification(
        NotificationType::DailyReward, dailyReward.TimeLeft, -1, " " + Localized(UIElement::DailyRewardDay, day));
    if (!dailyReward.CanClaim) {
        // Without this, every answer would leave one more countdown running, each ending in a
        // request of its own.
        StopRoutine(_updateTimeLeft);
        // An answer can arrive while the panel isn't running; the buttons are still set below, but
        // no countdown starts.
        if (Running()) _updateTimeLeft = StartRoutine(UpdateTimeLeft(dailyReward.TimeLeft));
    }
    Menus::SetShown(*_dailyRewardNotReadyButton, !dailyReward.CanClaim);
    Menus::SetShown(*_dailyRewardReadyButton, dailyReward.CanClaim);
}

// Ends when the panel closes.
Engine::Routine MainMenuPanel::UpdateTimeLeft(double seconds) {
    // Fractions round up to a whole wait: 2.5 takes three waits of a second. Zero or less asks
    // again at once.
    for (; seconds > 0; seconds--) co_yield Engine::Seconds{1};
    RequestDailyReward();
}

void MainMenuPanel::ShowPromoIcon(std::shared_ptr<PromoData> promoData) {
    DebugVantor::Log("Show promo icon");
    if (!promoData) return;
    if (!promoData->Icon) return DebugVantor::LogError("Promo icon is null");
    // The icon is an optional field, so a layout may lack it.
    if (_promoIcon) _promoIcon->Show(std::move(promoData), true);
}

}  // namespace Vantor::Cubora
