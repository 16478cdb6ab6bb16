#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <functional>
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;
// A button whose label and deed change with what the player faces.
class ActionButton : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("Button", _button)("Text", _text); }
    void OnCreate() override { _button->clicked.Add(this, &ActionButton::OnClicked); }

    void SetState(bool state);
    // The label that is shown already keeps its action.
    void SetText(UIElement tag, std::function<void()> action);

private:
    void OnClicked();

    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Text> _text;
    UIElement _tag{};
    std::function<void()> _action;
};

}  // namespace Vantor::Cubora
