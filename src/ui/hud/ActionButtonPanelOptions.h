#pragma once
#include <functional>

#include "ui/PanelOptions.h"
#include "ui/UIElement.h"

namespace Vantor::Cubora {

struct ActionButtonPanelOptions : PanelOptions {
    std::function<void()> Action;
    Cubora::UIElement UIElement = Cubora::UIElement::None;  // the label; None means no button
};

}  // namespace Vantor::Cubora
