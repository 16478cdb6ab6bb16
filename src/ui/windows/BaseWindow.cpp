/*
 * Opens and closes a window by switching its scene object, and tells listeners about each change.
 * A stateful window goes through more steps: the first Show activates it, OnCreate and OnStart
 * move the state on, and OnStart calls Show again to reach Shown. Other windows open and close
 * directly.
 */
#include "ui/windows/BaseWindow.h"

#include "frame/texts/Localized.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BaseWindow);

void BaseWindow::Fields(Engine::FieldList& fields) {
    fields.Optional("backButton", BackButton)("windowName", _windowName);
    fields("hasDarkBackground", _hasDarkBackground)("hidesPreviousWindow", _hidesPreviousWindow);
}

void BaseWindow::OnCreate() {
    if (IsStateful() && State == BaseWindowState::WaitingToBeAwaken) State = BaseWindowState::Awaken;
    if (BackButton) BackButton->clicked.Add(this, [this] { BackClicked.Raise(this); });
    if (_windowName.empty()) _windowName = ReplaceAll(GetObject().Name(), "(Clone)", "");
}

void BaseWindow::OnStart() {
    if (!IsStateful() || State != BaseWindowState::Awaken) return;
    State = BaseWindowState::Started;
    Show();
}

void BaseWindow::Show() {
    if (Disposed()) return;
    if (!IsStateful()) return ShowInternal();
    const BaseWindowState before = State;
    const bool ready = before == BaseWindowState::Started || before == BaseWindowState::Hidden;
    ShowLater = !ready;
    if (ready) State = BaseWindowState::Shown;
    // Set before the activation below, because OnCreate moves on only from this state.
    if (before == BaseWindowState::NeverShown) State = BaseWindowState::WaitingToBeAwaken;
    // Coming from Started, the window was already opened by the first call, so only its state
    // changes and listeners aren't told twice.
    if (before == BaseWindowState::NeverShown || before == BaseWindowState::Hidden) ShowInternal();
}

void BaseWindow::ShowInternal() {
    const bool wasOpen = IsOpen();
    SetIsOpen(true);
    Activate(true);
    SendOpenWindowEvent(wasOpen, *this);
}

void BaseWindow::Hide() {
    // A stateful window that is still starting ignores this and goes on to Shown.
    if (Disposed() || (IsStateful() && State != BaseWindowState::Shown)) return;
    if (IsStateful()) State = BaseWindowState::Hidden;
    SetIsOpen(false);
    Activate(false);
}

void BaseWindow::SetState(bool open) {
    if (!Disposed() && open != IsOpen()) open ? Show() : Hide();
}

void BaseWindow::Activate(bool isActive) {
    if (!Disposed()) GetObject().SetActive(isActive);
}

void BaseWindow::RaiseSystemBackButtonClicked() {
    if (!Disposed()) BackClicked.Raise(this);
}

void BaseWindow::SetIsOpen(bool open) {
    // The first call gets through even when nothing changes, so hiding a plain window that was
    // never open still raises OnClose.
    if (Disposed() || (open == _isOpen && !_firstRun)) return;
    _firstRun = false;
    _isOpen = open;
    (open ? OnOpen : OnClose).Raise();
    StateTriggered.Raise(this);
}

}  // namespace Vantor::Cubora
