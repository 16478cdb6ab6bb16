#include "ui/UIManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

UIManager& UIManager::Instance() {
    static UIManager instance;
    return instance;
}

void UIManager::Show(PanelType, std::shared_ptr<PanelOptions>) { Pending("UIManager::Show"); }

}  // namespace Vantor::Cubora
