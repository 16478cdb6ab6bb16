#pragma once

#include <string>

#include "ui/UIElement.h"

namespace Vantor::Cubora {

class ILocalizationController {
public:
    virtual ~ILocalizationController() = default;

    // The text in the chosen language.
    virtual std::string GetDescription(UIElement uiElement, bool useEnglishFallback = false) const = 0;
};

}  // namespace Vantor::Cubora
