#pragma once

#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

// Tells the player why the world stays as it is.
inline void ShowRefusal(IServiceLocator& container, UIElement reason) {
    UIManager::Instance().ShowAlert(container.LocalizationController()->GetDescription(reason));
}

}  // namespace Vantor::Cubora
