#pragma once
#include "engine/core/Component.h"
#include "ui/UIElement.h"

namespace Vantor::Cubora {

// Keeps the label on its object in the player's language: {"type": "ButtonLocalization", "key": "PlayHeader"}. It
// writes capitals unless the template says "capitals": false.
class ButtonLocalization : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    UIElement UiElement() const { return _uiElement; }
    void SetUiElement(UIElement element);

private:
    void ChangeText();

    UIElement _uiElement = UIElement::None;
    bool _capitals = true;
};

}  // namespace Vantor::Cubora
