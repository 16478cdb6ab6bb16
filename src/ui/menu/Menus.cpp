/*
 * Gathers what the menus share: tying buttons to panels, short pop-ups, notices and questions. The
 * dialog helpers fill an options object and pass it to UIManager, which shows the panel; nothing
 * here waits for an answer, so what follows a choice has to be in the callbacks. All of it works
 * on global services and keeps no state.
 */
#include "ui/menu/Menus.h"

#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "network/webapi/RestApiClient.h"
#include "ui/DialogPanelOptions.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "ui/UIManager.h"
#include "ui/dialogs/PopUpNotificationPanel.h"

namespace Vantor::Cubora {

bool Menus::WorldGoesOn() {
    const auto events = IServiceLocator::Current().EngineEvents();
    // Without the events service the world counts as standing still.
    return events && !events->Paused();
}

bool Menus::HasServer() {
    return RestApiClient::Instance().HasHost();
}

void Menus::Link(Engine::Component& owner, Engine::Button& button, PanelType type,
                 std::function<PanelOptionsPtr()> makeOptions) {
    // A button whose panel doesn't exist is hidden, though its handler is still added.
    if (!UIManager::HasPanel(type)) SetShown(button, false);
    // Options are made at each click, so one opening can't inherit changes from the last.
    // Everything is captured by copy, because the handler outlives this call; without a maker the
    // panel gets null.
    button.clicked.Add(&owner, [=] { UIManager::Instance().Show(type, makeOptions ? makeOptions() : nullptr); });
}

void Menus::LinkWithServer(Engine::Component& owner, Engine::Button& button, PanelType type) {
    Link(owner, button, type);
    // Both this and Link only hide, so neither undoes the other: a missing panel or a missing
    // server is enough to hide the button.
    if (!HasServer()) SetShown(button, false);
}

void Menus::ShowPopUp(UIElement message) {
    ShowPopUp(Localized(message));
}

void Menus::ShowPopUp(std::string text) {
    auto options = std::make_shared<PopUpNotificationPanelOptions>();
    options->Text = std::move(text);
    UIManager::Instance().Show(PanelType::PopUpNotificationPanel, std::move(options));
}

void Menus::WithdrawPopUp(UIElement message) {
    const auto panel = UIManager::Instance().GetPanel<PopUpNotificationPanel>(PanelType::PopUpNotificationPanel);
    // The pop-up is identified by its localized text, so this must be the same message that was
    // shown. If there is no such panel, nothing happens.
    if (panel) panel->Withdraw(Localized(message));
}

void Menus::TellWhyNotSold(int status, const ErrorViewModel& refusal) {
    // The order matters: a failed connection comes first, then the reason the server names, and
    // the bare status last. A BadRequest that carries NotEnoughCoins therefore speaks of coins,
    // not of missing data.
    if (status == RestApiClient::HttpErrorCode) return ShowPopUp(UIElement::NoInternetConnection);
    if (refusal.Has(ErrorCode::NotEnoughCoins)) return ShowPopUp(UIElement::BuyProductNotEnoughCoins);
    ShowPopUp(status == HttpStatus::BadRequest ? UIElement::BuyProductNoDataFound : UIElement::NotConnectedMessage);
}

void Menus::ShowNotice(UIElement message, std::string buttonText, bool backgroundCloses) {
    auto options = std::make_shared<OneButtonPanelOptions>();
    options->MessageText = Localized(message);
    options->OkButtonText = std::move(buttonText);
    // The button does what going back does, which closes the dialog.
    options->OkButtonAction = [] { UIManager::Instance().RaiseBackClicked(false); };
    options->BackgroundCanClosePanel = backgroundCloses;
    UIManager::Instance().Show(PanelType::DialogPanel, std::move(options));
}

// Shared by Ask and AskToDelete; returned unshown so that the caller can still change the options.
static std::shared_ptr<TwoButtonPanelOptions> MakeQuestion(std::string question, std::function<void()> onYes,
                                                           std::function<void()> onCancel) {
    auto options = std::make_shared<TwoButtonPanelOptions>();
    options->MessageText = std::move(question);
    options->OkButtonText = Localized(UIElement::YesButton);
    options->OkButtonAction = std::move(onYes);
    options->CancelButtonText = Localized(UIElement::CancelButton);
    options->CancelButtonAction = std::move(onCancel);
    return options;
}

void Menus::Ask(std::string question, std::function<void()> onYes, std::function<void()> onCancel) {
    UIManager::Instance().Show(PanelType::DialogPanel,
                               MakeQuestion(std::move(question), std::move(onYes), std::move(onCancel)));
}

void Menus::AskToDelete(std::string question, std::function<void()> onYes, std::function<void()> onCancel) {
    auto options = MakeQuestion(std::move(question), std::move(onYes), std::move(onCancel));
    // Has to be set before Show, which takes the options over.
    options->Destroys = true;
    UIManager::Instance().Show(PanelType::DialogPanel, std::move(options));
}

}  // namespace Vantor::Cubora
