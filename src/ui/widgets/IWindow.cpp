#include "ui/widgets/IWindow.h"
#include "frame/services/IServiceLocator.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

void SendOpenWindowEvent(bool oldIsOpen, const IWindow& window) {
    const std::string name = window.WindowName();
    if (oldIsOpen || !window.IsOpen() || name.empty()) return;
    GameAnalyticsController::Instance().SendWindowOpen(
        IServiceLocator::Current().GameInjected() ? "GameUI" : "MainMenu", name);
}

}  // namespace Vantor::Cubora
