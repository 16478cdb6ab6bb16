/*
 * Asks for a rating and sends the player on to the store or a forum. A star click leads through
 * OpenURL to a delayed Finish, for the forum after a question to the server; the later button and
 * the system button reach Finish at once. Finish runs _onClosed, which leads away from the panel,
 * and empties it, so whichever path comes first wins.
 */
#include "ui/offers/RateUsPanel.h"

#include "engine/core/Routine.h"
#include "engine/platform/Device.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/Deferred.h"
#include "frame/texts/ILocalizationController.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/ServerAddresses.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(RateUsPanel);

static std::string GetDefaultForumURL(SystemLanguage language) {
    const ServerAddresses& addresses = ServerAddresses::Get();
    // The player's language goes first, then English, then the general forum. With sections for
    // English and French only, a German player gets the English one.
    for (SystemLanguage wanted : {language, SystemLanguage::English}) {
        for (const auto& section : addresses.FeedbackForums) {
            if (section.Language == ToString(wanted)) return section.Address;
        }
    }
    return addresses.Forum;
}

int RateUsPanel::StartedTimes() {
    return PrefsManager::I().RateUsShowed.Get();
}

void RateUsPanel::SetStartedTimes(int times) {
    PrefsManager::I().RateUsShowed.Set(times);
}

bool RateUsPanel::CanShow() {
    // A rating sets RateUsNeverShow for good, while "later" only puts the count back to 0, so the
    // panel can return once the count is at TimesToShow again.
    return !PrefsManager::I().RateUsNeverShow.Get() && StartedTimes() >= TimesToShow &&
           !ServerAddresses::Get().StorePage.empty();
}

void RateUsPanel::Fields(Engine::FieldList& fields) {
    fields("laterButton", _laterBtn)("stars", _stars);
}

void RateUsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    const auto given = Options<RateUsPanelOptions>();
    // Without a callback the panel simply goes back. _onClosed is therefore set after each Open,
    // and empty only once Finish has run.
    _onClosed = given && given->OnRateUsClosed ? given->OnRateUsClosed : GoBack;
    _rated = false;
    _laterBtn->clicked.Add(WhileOpen(), [this] { OnLaterClicked(); });
    for (int stars = 1; const auto& star : _stars) {
        star->SetOnSilently(false);
        star->SetInteractable(true);
        // Each handler keeps its own number, counted from 1. The toggle's new value is ignored,
        // since a click on a star counts as a rating either way.
        star->valueChanged.Add(WhileOpen(), [this, stars](bool) { StarsButtonClick(stars); });
        stars++;
    }
}

void RateUsPanel::Close(bool bySystemButton) {
    // The system button counts as "later" while _onClosed is set. When _onClosed itself closes the
    // panel, it is already empty, and the call goes on to Panel::Close.
    if (bySystemButton && _onClosed) return OnLaterClicked();
    Panel::Close(false);
}

void RateUsPanel::OnLaterClicked() {
    // After a rating the wait for the browser can be cut short here, without resetting the count
    // or reporting a second result.
    if (!_rated) {
        SetStartedTimes(0);
        GameAnalyticsController::Instance().SendRateUs("Later clicked");
        FirebaseAnalyticsController::Instance().SendRateUs(RateUsResult::Later, 0);
    }
    Finish();
}

void RateUsPanel::StarsButtonClick(int stars) {
    _rated = true;
    for (int position = 0; const auto& star : _stars) {
        // A click on the third star lights positions 0 to 2 and clears the rest. All are then
        // locked, so only one rating is given.
        star->SetOnSilently(position++ < stars);
        star->SetInteractable(false);
    }
    PrefsManager::I().RateUsNeverShow.Set(true);
    GameAnalyticsController::Instance().SendRateUsStars(stars);
    // 4 stars and more go to the store, 1 to 3 to the forum.
    stars >= StarsForTheStore ? OpenURL(ServerAddresses::Get().StorePage, stars, RateUsResult::Store)
                              : OpenForum(stars);
}

void RateUsPanel::OpenForum(int stars) {
    const SystemLanguage language = IServiceLocator::Current().LocalizationController()->SystemLanguage();
    auto open = [self = Engine::Ref(this), language, stars](const std::vector<LocalizedString>& links) {
        // The answer may come after the panel is gone or closed; no browser should open then.
        if (!self || !self->IsOpen()) return;
        const auto link = std::ranges::find(links, Orbweave::SystemLanguage(language), &LocalizedString::Language);
        const bool named = link != links.end() && !link->Value.empty();
        self->OpenURL(named ? link->Value : GetDefaultForumURL(language), stars, RateUsResult::Forum);
    };
    RestApiClient::Instance().RequestRateUs([open](int, const RateUsViewModel& answer) { open(answer.RateUsUrls); },
                                            [open](int) { open({}); }, false);
}

void RateUsPanel::OpenURL(const std::string& url, int stars, RateUsResult result) {
    // With no address the browser stays shut, but the result is still reported and the panel still
    // finishes.
    if (!url.empty()) Engine::Device::OpenInBrowser(url);
    FirebaseAnalyticsController::Instance().SendRateUs(result, stars);
    Utils::DeferredCall(*this, 1, [this] { Finish(); });
}

void RateUsPanel::Finish() {
    // Emptied before the call, because the callback can lead back into Close, and a delayed Finish
    // may still follow.
    if (auto next = std::exchange(_onClosed, nullptr)) next();
}

}  // namespace Vantor::Cubora
