/*
 * Fills a dialog from its options and wires the buttons for as long as it stays open. Open shows
 * the message and OK button, then turns the Cancel button on only for two-button options. That
 * button's state also decides whether the system back button works.
 */
#include "ui/dialogs/DialogPanel.h"

#include "ui/DialogPanelOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DialogPanel);

void DialogPanel::Fields(Engine::FieldList& fields) {
    fields("messageText", _messageText)("okButton", _okButton)("okButtonText", _okButtonText);
    fields("cancelButton", _cancelButton)("cancelButtonText", _cancelButtonText)("backgroundButton", _backgroundButton);
    fields.Optional("usualLook", _usualLook).Optional("warningLook", _warningLook);
}

void DialogPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    if (!options) LogWrongOptions(nullptr);
    if (auto message = Options<OneButtonPanelOptions>()) ShowMessage(*message);
    auto question = std::dynamic_pointer_cast<TwoButtonPanelOptions>(options);
    _cancelButton->GetObject().SetActive(question != nullptr);
    if (question) ShowCancel(*question);
}

void DialogPanel::SetAnswerable(bool answerable) {
    _okButton->SetInteractable(answerable);
    _cancelButton->SetInteractable(answerable);
}

void DialogPanel::ShowMessage(const OneButtonPanelOptions& message) {
    _messageText->SetText(message.MessageText);
    _okButtonText->SetText(message.OkButtonText);
    // Both looks are optional; without the one wanted, the button keeps the look it has.
    if (const auto& look = message.Destroys ? _warningLook : _usualLook) _okButton->TakeLookOf(*look);
    // Bound to this opening, so that a reused dialog doesn't run the actions of earlier messages.
    if (message.OkButtonAction) _okButton->clicked.Add(WhileOpen(), message.OkButtonAction);
    if (message.BackgroundCanClosePanel) _backgroundButton->clicked.Add(WhileOpen(), GoBack);
}

void DialogPanel::ShowCancel(const TwoButtonPanelOptions& question) {
    _cancelButtonText->SetText(question.CancelButtonText);
    _cancelButton->clicked.Add(WhileOpen(), [action = question.CancelButtonAction] {
        // Goes back before the action runs, so a panel which the action opens isn't the one that
        // gets closed.
        GoBack();
        if (action) action();
    });
}

}  // namespace Vantor::Cubora
