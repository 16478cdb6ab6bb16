/*
 * Reports the opening of a named window to analytics, together with whether it happened in the
 * game or in the main menu.
 */
#include "ui/widgets/IWindow.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

void SendOpenWindowEvent(bool oldIsOpen, const IWindow& window) {
    const std::string name = window.WindowName();
    // The caller passes the state from before the change and calls this after it, since the
    // present state is read from the window. An empty name keeps a window out of the reports.
    if (oldIsOpen || !window.IsOpen() || name.empty()) return;
    GameAnalyticsController::Instance().SendWindowOpen(IServiceLocator::Current().GameInjected()
                                                           ? Constants::SCENE_GAME_UI_TEMPLATE
                                                           : Constants::SCENE_MAIN_MENU_TEMPLATE,
                                                       name);
}

}  // namespace Vantor::Cubora
