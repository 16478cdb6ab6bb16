#pragma once
#include <functional>

#include "frame/panels/PanelOptions.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;
struct ActionButtonPanelOptions : PanelOptions {
    std::function<void()> Action;
    Cubora::UIElement UIElement{};  // the label; None means no button
};

}  // namespace Vantor::Cubora
