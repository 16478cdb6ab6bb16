#include "ui/UIManager.h"

namespace Vantor::Cubora {

namespace {

UIManager* replacement = nullptr;

}  // namespace

UIManager& UIManager::Instance() {
    static UIManager own;
    return replacement ? *replacement : own;
}

void UIManager::SetInstance(UIManager* manager) {
    replacement = manager;
}

}  // namespace Vantor::Cubora
