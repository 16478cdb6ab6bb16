/*
 * Fills dialogs with the texts and actions their owners supply. Init passes each button through an
 * Offer, which replaces the button's listeners and hides it when there is no action; Show then
 * opens the window. GenericDialog does both in its own Show. Some windows take their actions back
 * in Hide, so those need a new Init before they are shown again.
 */
#include "ui/spare/DialogWindows.h"

#include "frame/texts/Localized.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BaseDialogWindow);
REGISTER_COMPONENT(DialogWindow);
REGISTER_COMPONENT(AdvancedDialogWindow);
REGISTER_COMPONENT(TapMeWindow);
REGISTER_COMPONENT(ReloadDataWindow);
REGISTER_COMPONENT(BlockingAnimatedWindow);
REGISTER_COMPONENT(GenericDialog);

// Clear drops every listener, also those added from outside through accessors such as LeftButton,
// so outsiders must add theirs after Init. The action is tested for the button's visibility before
// it is moved away.
static void SetOnlyAction(Engine::Button& button, std::function<void()> action) {
    button.clicked.Clear();
    button.GetObject().SetActive(bool(action));
    if (action) button.clicked.Add(std::move(action));
}

// The first action is called unchecked and must not be empty; the second may be. The result itself
// is never empty, so a button that gets it stays visible even without a second action.
static std::function<void()> OneAfterTheOther(std::function<void()> first, std::function<void()> second) {
    return [first = std::move(first), second = std::move(second)] {
        first();
        if (second) second();
    };
}

void ButtonWithText::Offer(const std::string& text, std::function<void()> action) const {
    // Without an action the label keeps its old text, since the button is hidden anyway.
    if (action) Label->SetText(text);
    SetOnlyAction(*Button, std::move(action));
}

void BaseDialogWindow::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("message", _message);
}

void BaseDialogWindow::Offer(const ButtonWithText& button, const ButtonContent& content) {
    // This has to be tested before the wrapping below, whose result always counts as an action and
    // would keep the button visible.
    if (!content.OnClick) return button.Withdraw();
    button.Offer(content.Text, OneAfterTheOther([this] { RaiseOnButtonClick(); }, content.OnClick));
}

// --- Two buttons, and three

void DialogWindow::Fields(Engine::FieldList& fields) {
    BaseDialogWindow::Fields(fields);
    fields("left", _left)("right", _right);
}

void DialogWindow::Init(const std::string& message, const ButtonContent& left, const ButtonContent& right) {
    BaseDialogWindow::Init(message);
    Offer(_left, left);
    Offer(_right, right);
}

// Withdrawing also lets go of whatever the actions captured. A plain Show afterwards finds both
// buttons hidden until Init runs again.
void DialogWindow::Hide() {
    _left.Withdraw();
    _right.Withdraw();
    BaseDialogWindow::Hide();
}

void AdvancedDialogWindow::Fields(Engine::FieldList& fields) {
    DialogWindow::Fields(fields);
    fields("middle", _middle);
}

void AdvancedDialogWindow::Init(const std::string& message, const ButtonContent& left, const ButtonContent& middle,
                                const ButtonContent& right) {
    DialogWindow::Init(message, left, right);
    Offer(_middle, middle);
}

void AdvancedDialogWindow::Hide() {
    _middle.Withdraw();
    DialogWindow::Hide();
}

// --- One button

void TapMeWindow::Fields(Engine::FieldList& fields) {
    BaseDialogWindow::Fields(fields);
    fields("backgroundButton", _backgroundButton)("button", _button);
}

void TapMeWindow::Init(const std::string& message, const ButtonContent& button) {
    BaseDialogWindow::Init(message);
    auto dismiss = [this] {
        RaiseOnButtonClick();
        Hide();
    };
    // Both buttons share this press. The background gets it even without an OnClick, so the window
    // can still be dismissed; the button itself appears only with one. The window reports and
    // hides before the action runs.
    std::function<void()> press = OneAfterTheOther(dismiss, button.OnClick);
    SetOnlyAction(*_backgroundButton, press);
    _button.Offer(button.Text, button.OnClick ? press : nullptr);
}

void TapMeWindow::Hide() {
    _button.Withdraw();
    BaseDialogWindow::Hide();
}

void ReloadDataWindow::Fields(Engine::FieldList& fields) {
    BaseDialogWindow::Fields(fields);
    fields("reload", _reload);
}

void ReloadDataWindow::Init(const std::string& message, const ButtonContent& button) {
    BaseDialogWindow::Init(message);
    // Goes straight to the button, not through the inherited Offer, so a press here does not raise
    // OnClick.
    _reload.Offer(button.Text, button.OnClick);
}

void ReloadDataWindow::Show(std::function<void()> reload) {
    // Hiding comes before the reload, so that the press does not close a window which the reload
    // itself has opened again.
    Init(Localized(UIElement::ReloadWindowMessage),
         {Localized(UIElement::Reload), OneAfterTheOther([this] { Hide(); }, std::move(reload))});
    Show();
}

void ReloadDataWindow::RaiseReloadButtonClick() {
    // Runs the same listeners as a real press. The check matters because Hide leaves the action on
    // this button.
    if (IsOpen()) _reload.Button->clicked.Raise();
}

void BlockingAnimatedWindow::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("loader", _loader)("text", _text)("cancelButton", _cancelButton);
}

void BlockingAnimatedWindow::Init(const std::string& message, std::function<void()> cancelAction) {
    _text->SetText(message);
    // An empty cancel action hides the button, and the window then stays until its owner calls
    // Hide.
    SetOnlyAction(*_cancelButton, std::move(cancelAction));
}

void BlockingAnimatedWindow::Show() {
    BaseWindow::Show();
    _loader->Show();
}

void BlockingAnimatedWindow::Hide() {
    _loader->Hide();
    BaseWindow::Hide();
}

// --- Any number of buttons

void GenericDialog::Fields(Engine::FieldList& fields) {
    fields("title", _title)("message", _message)("image", _image)("buttons", _buttons);
}

void GenericDialog::Show(const std::string& title, const std::string& message, Engine::Ref<Engine::Sprite> image,
                         const std::vector<ButtonContent>& buttons) {
    _title->SetText(title);
    _message->SetText(message);
    // The image has to be tested before the next line moves it away.
    _image->GetObject().SetActive(bool(image));
    _image->SetSprite(std::move(image));
    // The template sets the limit: with two buttons in it, a third content is dropped, and a
    // single content hides the second button. A content without an action still gets a visible
    // button here, which only closes the dialog.
    for (size_t i = 0; i < _buttons.size(); i++) {
        if (i < buttons.size()) {
            _buttons[i].Offer(buttons[i].Text, OneAfterTheOther([this] { Hide(); }, buttons[i].OnClick));
        } else {
            _buttons[i].Withdraw();
        }
    }
    _isOpen = true;
    GetObject().SetActive(true);
}

void GenericDialog::Hide() {
    _isOpen = false;
    GetObject().SetActive(false);
}

}  // namespace Vantor::Cubora
