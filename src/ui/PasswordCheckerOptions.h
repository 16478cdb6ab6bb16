#pragma once
#include <functional>

#include "engine/ui/Slider.h"
#include "frame/panels/PanelOptions.h"

namespace Vantor::Cubora {

struct PasswordCheckerOptions : PanelOptions {
    Engine::Ref<Engine::Slider> Slider;  // the switch that the password guards
    std::function<void()> OnCloseAction;
};

}  // namespace Vantor::Cubora
