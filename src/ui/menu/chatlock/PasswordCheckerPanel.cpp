/*
 * Switches the chat with a password. The confirm button chooses by the current status: with the
 * chat on, DisableChat stores a new password; with it off, EnableChat checks the stored one and
 * deletes it. A mistake leads to a dialog that opens this panel again with the same options. Close
 * brings the opener's slider back in line with the setting and then calls its action.
 */
#include "ui/menu/chatlock/PasswordCheckerPanel.h"

#include "engine/text/RichText.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/Localized.h"
#include "ui/DialogPanelOptions.h"
#include "ui/PasswordCheckerOptions.h"
#include "ui/menu/chatlock/ChatPassword.h"

namespace Vantor::Cubora {

static IGameSettings& ChatSettings() {
    return *IServiceLocator::Current().GameSettings();
}

REGISTER_COMPONENT(PasswordCheckerPanel);

void PasswordCheckerPanel::Fields(Engine::FieldList& fields) {
    fields("message", _message)("passwordField", _passwordField)("repeatPasswordField", _repeatPasswordField);
    fields("repeatPasswordContainer", _repeatPasswordContainer);
    fields("cancelButton", _cancelButton)("confirmButton", _confirmButton);
}

void PasswordCheckerPanel::OnCreate() {
    _passwordField->valueChanged.Add(this, &PasswordCheckerPanel::PasswordInput);
    _cancelButton->clicked.Add(this, GoBack);
    _confirmButton->clicked.Add(this, [this] { ChatSettings().ChatStatus() ? DisableChat() : EnableChat(); });
}

void PasswordCheckerPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    _options = Options<PasswordCheckerOptions>();
    // All listeners of the slider go, so the SetValue in Close doesn't set off the opener's old
    // handler. Whoever still needs one must add it again.
    if (const auto& guarded = Engine::Need(_options.get()).Slider) guarded->valueChanged.Clear();
    EmptyFields();
    const bool setsPassword = ChatSettings().ChatStatus() && !ChatPassword::IsSet();
    _repeatPasswordContainer->SetActive(setsPassword);
    _message->SetUiElement(setsPassword ? UIElement::NewPasswordMessage : UIElement::EnterPasswordMessage);
}

void PasswordCheckerPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    EmptyFields();
    // Taken out of the member before the opener is called, so that a second Close, even from
    // within OnCloseAction, finds null and tells nobody twice.
    const auto opener = std::exchange(_options, nullptr);
    if (!opener) return;
    if (opener->Slider) opener->Slider->SetValue(ChatSettings().ChatStatus() ? 1 : 0);
    if (opener->OnCloseAction) opener->OnCloseAction();
}

void PasswordCheckerPanel::EmptyFields() {
    _passwordField->SetText("");
    _repeatPasswordField->SetText("");
}

void PasswordCheckerPanel::PasswordInput(const std::string& password) {
    // Counts UTF-16 units, so an emoji outside the basic plane counts as two. The message comes at
    // 21, not at 20.
    if (Engine::ToUtf16(password).size() > MaxPasswordLength) ShowError(UIElement::PasswordTooLong);
}

void PasswordCheckerPanel::DisableChat() {
    const std::string &password = _passwordField->GetText(), &repeated = _repeatPasswordField->GetText();
    if (password.empty() || repeated.empty()) return ShowError(UIElement::WrongPassword);
    if (password != repeated) return ShowError(UIElement::PasswordNotMatch);
    // Stored before the chat goes off: if Set throws, the chat stays on instead of being off with
    // no password to bring it back.
    ChatPassword::Set(password);
    ChatSettings().SetChatStatus(false);
    GoBack();
}

void PasswordCheckerPanel::EnableChat() {
    if (!ChatPassword::Matches(_passwordField->GetText())) return ShowError(UIElement::WrongPassword);
    // The password serves once; the next time the chat is switched off, a new one is asked for.
    ChatPassword::Delete();
    ChatSettings().SetChatStatus(true);
    GoBack();
}

void PasswordCheckerPanel::ShowError(UIElement message) {
    auto error = std::make_shared<OneButtonPanelOptions>();
    error->MessageText = Localized(message);
    error->OkButtonText = Localized(UIElement::ReEnterButton);
    // The action holds its own pointer to the options, because Close sets _options to null.
    error->OkButtonAction = [again = _options] { UIManager::Instance().Show(PanelType::PasswordCheckerPanel, again); };
    UIManager::Instance().Show(PanelType::DialogPanel, std::move(error));
}

}  // namespace Vantor::Cubora
