#pragma once

#include <string>

#include "ui/UIElement.h"

namespace Vantor::Cubora {

class Item;

class ILocalizationController {
public:
    virtual ~ILocalizationController() = default;

    // The text in the chosen language.
    virtual std::string GetDescription(UIElement uiElement, bool useEnglishFallback = false) const = 0;
    // An item's shown name in upper case, as searches compare it.
    virtual std::string GetSearchName(const Item& item) const;
};

}  // namespace Vantor::Cubora
