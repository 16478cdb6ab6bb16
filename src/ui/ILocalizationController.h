#pragma once

#include <string>

#include "shared/types/ItemId.h"
#include "ui/UIElement.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class ILocalizationController {
public:
    virtual ~ILocalizationController() = default;

    // The text in the chosen language.
    virtual std::string GetDescription(UIElement uiElement, bool useEnglishFallback = false) const = 0;
    // The name of a kind of item.
    virtual std::string GetDescription(ItemId itemId, uint8_t decorId, bool useEnglishFallback) const;
    // For a new world.
    virtual std::string GetRandomWorldName() const;
};

}  // namespace Vantor::Cubora
