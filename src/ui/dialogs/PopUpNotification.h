#pragma once
#include <functional>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

// The banner of the pop-up panel. A tap runs its action and hides it; without an action, taps go through.
class PopUpNotification : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;

    void Init(Engine::Ref<Engine::Sprite> icon, const std::string& messageText, std::function<void()> onClickAction);
    void Show();
    void Hide();
    void Clear();
    bool IsVisible() const { return GetObject().ActiveSelf(); }
    const std::string& Message() const { return _text->GetText(); }

private:
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _text;
    Engine::Ref<Engine::Button> _button;
    bool _inited = false;
};

}  // namespace Vantor::Cubora
