/*
 * Opens and closes a window by switching its object's active state, and reports openings to
 * analytics.
 */
#include "ui/widgets/BaseWindow.h"

#include "ui/Localized.h"
#include "engine/core/SceneObject.h"
#include "frame/services/IServiceLocator.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

void BaseWindow::Show() {
    const bool wasOpen = IsOpen();
    SetIsOpen(true);
    // A dying object refuses to open, so the state is read again: just a change from closed to
    // open is reported.
    if (wasOpen || !IsOpen()) return;
    GameAnalyticsController::Instance().SendWindowOpen(
        IServiceLocator::Current().GameInjected() ? "GameUI" : "MainMenu",
        ReplaceAll(GetObject().Name(), "(Clone)", ""));
}

void BaseWindow::Hide() {
    SetIsOpen(false);
}

void BaseWindow::SetIsOpen(bool open) {
    if (GetObject().Dying()) return;
    _isOpen = open;
    GetObject().SetActive(open);
}

}  // namespace Vantor::Cubora
