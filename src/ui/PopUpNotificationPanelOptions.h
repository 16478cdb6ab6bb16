#pragma once
#include <functional>
#include <string>

#include "engine/graphics/Sprite.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;
// A line that slides in from the top for some seconds.
struct PopUpNotificationPanelOptions : PanelOptions {
    Engine::Ref<Engine::Sprite> Sprite;  // may be null
    std::string Text;                    // in place of the element's
    Cubora::UIElement UIElement{};
    std::function<void()> ClickAction;
    bool LeavesWithMainPanel = false;  // else it stays in front of whatever opens
};

}  // namespace Vantor::Cubora
