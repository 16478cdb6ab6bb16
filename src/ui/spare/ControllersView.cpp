/*
 * Shows which control is chosen by switching two marks. Only the touchpad can be picked here: its
 * button and each showing both lead to ChooseTouchpad.
 */
#include "ui/spare/ControllersView.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ControllersView);

void ControllersView::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("touchButton", _touchButton)("close", _close)("joyMark", _joyMark)("touchMark", _touchMark);
    fields("joystick", _joystick)("touchpad", _touchpad)("openControllerImage", _openControllerImage);
}

void ControllersView::Init() {
    _touchButton->clicked.Add(this, &ControllersView::ChooseTouchpad);
    ChangeSpriteOnButton(0);
}

void ControllersView::Show() {
    BaseWindow::Show();
    // Every showing starts with the touchpad marked, whatever the marks were before.
    ChooseTouchpad();
}

void ControllersView::ChooseTouchpad() {
    _touchMark->SetActive(true);
    _joyMark->SetActive(false);
}

}  // namespace Vantor::Cubora
