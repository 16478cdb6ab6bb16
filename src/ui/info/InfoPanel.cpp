/*
 * Shows buttons for social links whose addresses come from the server. Open draws the links
 * already held, sends a request and puts up the spinner; the answer or failure goes to OnAnswer,
 * which replaces the links and redraws the buttons. Close cancels a request that may still be
 * running. A click looks up the address by the button's type and opens it in the browser.
 */
#include "ui/info/InfoPanel.h"

#include "engine/core/Scenes.h"
#include "engine/platform/Device.h"
#include "frame/records/Constants.h"
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/RestApiClient.h"
#include "services/GameAnalyticsController.h"
#include "shared/util/EnumNames.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SpinnerPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(InfoPanel);

static bool InMenuScene() {
    return Engine::Scenes::ActiveName() == Constants::SCENE_MENU;
}

const std::string& InfoPanel::GetUrlFromData(const SocialViewModel& links, InfoButtonType type) {
    using Links = SocialViewModel;
    // Indexed by the value of InfoButtonType, so the order here must match the enum: 0 gives
    // WikiUri, 11 gives RedditUri. A value past the end makes at() throw.
    static constexpr std::array ByType{&Links::WikiUri,     &Links::ForumUri,     &Links::WebsiteUri,
                                       &Links::SupportUri,  &Links::PublisherUri, &Links::YoutubeUri,
                                       &Links::FacebookUri, &Links::InstagramUri, &Links::TwitterUri,
                                       &Links::VkUri,       &Links::QuoraUri,     &Links::RedditUri};
    // The reference points into links and is valid only as long as that object is.
    return links.*ByType.at(size_t(type));
}

void InfoPanel::Visit(InfoButtonType type, const std::string& address) {
    // A missing address is neither reported to analytics nor opened.
    if (address.empty()) return;
    GameAnalyticsController::Instance().SendSocialButton(Orbweave::ToString(type));
    Engine::Device::OpenInBrowser(address);
}

BackgroundType InfoPanel::BackgroundType() const {
    return InMenuScene() ? BackgroundType::Clip : BackgroundType::None;
}

BackgroundEffectType InfoPanel::BackgroundEffectType() const {
    return InMenuScene() ? BackgroundEffectType::None : BackgroundEffectType::Blur;
}

void InfoPanel::Fields(Engine::FieldList& fields) {
    fields("buttons", _buttons)("notConnected", _notConnected);
}

void InfoPanel::OnCreate() {
    for (const LinkButton& link : _buttons)
        link.Button->clicked.Add(this, [this, type = link.Type] { OnButtonClick(type); });
}

void InfoPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    _notConnected->SetActive(false);
    ShowLinks();
    // The answer may come after the panel is destroyed, so the callbacks hold a reference they can
    // test instead of a bare this.
    Engine::Ref<InfoPanel> self = this;
    auto arrived = [self](int, const SocialViewModel& links) {
        if (self) self->OnAnswer(&links);
    };
    auto failed = [self](int code) {
        // An aborted request is no connection failure and must not bring up the notice for one.
        if (self && code != RestApiClient::AbortedErrorCode) self->OnAnswer(nullptr);
    };
    _request = RestApiClient::Instance().RequestSocialInfo(arrived, failed, false);
    UIManager::Instance().SpinnerPanel().Open(_request);
}

void InfoPanel::Close(bool bySystemButton) {
    UIManager::Instance().SpinnerPanel().Close(false);
    // The member is emptied as the request is cancelled, so closing twice cancels once.
    if (_request) std::exchange(_request, nullptr)->Cancel();
    Panel::Close(bySystemButton);
}

void InfoPanel::OnAnswer(const SocialViewModel* links) {
    // The spinner is shared through UIManager; a late answer to a closed panel must not close it
    // for another user.
    if (!IsOpen()) return;
    UIManager::Instance().SpinnerPanel().Close(false);
    _notConnected->SetActive(!links);
    // After a failure the links become empty, which makes ShowLinks hide every button and leaves
    // only the notice.
    _socialViewModel = links ? *links : SocialViewModel();
    ShowLinks();
}

void InfoPanel::ShowLinks() {
    for (const LinkButton& link : _buttons) {
        link.Button->GetObject().SetActive(!GetUrlFromData(_socialViewModel, link.Type).empty());
    }
}

void InfoPanel::OnButtonClick(InfoButtonType type) {
    Visit(type, GetUrlFromData(_socialViewModel, type));
    // The wiki gets this event in addition to the social one that Visit sends.
    if (type == InfoButtonType::Wiki) GameAnalyticsController::Instance().SendForumWikiButtonPressed("InfoPanel");
}

}  // namespace Vantor::Cubora
