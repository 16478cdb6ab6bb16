#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"

namespace Vantor::Cubora {

// One picture of the emoji bar.
class EmojiButton : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("button", _button)("image", _image); }
    void OnCreate() override;

    void Init(const std::string& shortcut, Engine::Ref<Engine::Sprite> sprite);
    // With the shortcut that stands for it.
    Engine::Event<const std::string&> EmojiButtonPressed;

private:
    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Image> _image;
    std::string _shortcut;
};

}  // namespace Vantor::Cubora
