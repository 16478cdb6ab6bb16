#pragma once
#include <functional>

#include "frame/panels/PanelOptions.h"

namespace Vantor::Cubora {

struct SkinsPanelOptions : PanelOptions {
    std::function<void()> ContinueButtonAction;  // without one, the panel has no such button
};

}  // namespace Vantor::Cubora
