#pragma once

#include <string>

#include "shared/types/ItemId.h"
#include "ui/UIElement.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Item;

class ILocalizationController {
public:
    virtual ~ILocalizationController() = default;

    // The text in the chosen language.
    virtual std::string GetDescription(UIElement uiElement, bool useEnglishFallback = false) const = 0;
    // The name of a kind of item.
    virtual std::string GetDescription(ItemId itemId, uint8_t decorId, bool useEnglishFallback) const;
    // For a new world.
    virtual std::string GetRandomWorldName() const;
    // An item's shown name in upper case, as searches compare it.
    virtual std::string GetSearchName(const Item& item) const;
};

}  // namespace Vantor::Cubora
