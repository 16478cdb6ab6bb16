#pragma once
#include "ui/ILocalizationController.h"

namespace Vantor::Cubora {

// Texts in the player's language.
class LocalizationController : public ILocalizationController {
public:
    LocalizationController();
    using ILocalizationController::GetDescription;
    std::string GetDescription(UIElement uiElement, bool useEnglishFallback) const override;
};

}  // namespace Vantor::Cubora
