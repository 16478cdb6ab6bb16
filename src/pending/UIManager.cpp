#include "ui/UIManager.h"

#include "pending/Pending.h"
#include "ui/LoadingScreenPanel.h"

namespace Vantor::Cubora {

UIManager& UIManager::Instance() {
    static UIManager instance;
    return instance;
}

LoadingScreenPanel& UIManager::LoadingScreenPanel() {
    static Cubora::LoadingScreenPanel panel;
    return panel;
}

void UIManager::Show(PanelType, std::shared_ptr<PanelOptions>) {
    Pending("UIManager::Show");
}

}  // namespace Vantor::Cubora
