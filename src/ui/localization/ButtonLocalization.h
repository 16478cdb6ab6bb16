#pragma once
#include "engine/core/Component.h"
#include "frame/texts/UIElement.h"

namespace Vantor::Cubora {

// Keeps the label on its object in the player's language: {"type": "ButtonLocalization", "key": "PlayHeader"}. With
// "capitals": true it writes capitals.
class ButtonLocalization : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    UIElement UiElement() const { return _uiElement; }
    void SetUiElement(UIElement element);

private:
    void ChangeText();

    UIElement _uiElement = UIElement::None;
    bool _capitals = false;
};

}  // namespace Vantor::Cubora
