/*
 * Opens web pages from a window's buttons and from single URLButtons. Each window asks for the
 * addresses when it starts, and the answer goes into one static store that both kinds of button
 * read. Until it arrives, the window's buttons lead to the forum, while a URLButton opens nothing.
 */
#include "ui/spare/InfoPanelOld.h"

#include "engine/platform/Device.h"
#include "frame/texts/Localized.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/ServerAddresses.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(InfoPanelOld);
REGISTER_COMPONENT(URLButton);

static std::string OrTheForum(const std::string& address) {
    return address.empty() ? ServerAddresses::Get().Forum : address;
}

std::optional<std::string> InfoPanelOld::GetUrlFromData(InfoButtonType type) {
    if (!_socialViewModel) return std::nullopt;
    return InfoPanel::GetUrlFromData(*_socialViewModel, type);
}

void InfoPanelOld::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("buttons", _buttons)("textTitle", _textTitle)("textDescription", _textDescription);
}

void InfoPanelOld::OnStart() {
    BaseWindow::OnStart();
    // The callback captures no window, since the store is static, so the answer may come after
    // this window is gone.
    RestApiClient::Instance().RequestSocialInfo([](int, const SocialViewModel& links) { _socialViewModel = links; },
                                                nullptr, false);
    for (const LinkButton& link : _buttons) {
        // The address is looked up at the click, not here, so an answer that arrives later still
        // counts.
        link.Button->clicked.Add(
            this, [type = link.Type] { InfoPanel::Visit(type, OrTheForum(GetUrlFromData(type).value_or(""))); });
    }
}

void InfoPanelOld::Show() {
    BaseWindow::Show();
    _textTitle->SetText(Localized(UIElement::InfoPanelTitle));
    _textDescription->SetText(Localized(UIElement::InfoPanelDescription));
}

void URLButton::OnPointerClick(Engine::PointerEvent&) {
    if (ButtonType == InfoButtonType::Wiki && !_gaKey.empty()) {
        GameAnalyticsController::Instance().SendForumWikiButtonPressed(_gaKey);
    }
    // No stored answer means nothing opens, while an empty address in the answer leads to the
    // forum. The wiki report above is sent in either case.
    if (auto address = InfoPanelOld::GetUrlFromData(ButtonType)) Engine::Device::OpenInBrowser(OrTheForum(*address));
}

}  // namespace Vantor::Cubora
