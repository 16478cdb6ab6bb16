/*
 * Passes a tap on an emoji's picture on as the shortcut given to Init, so one handler can serve
 * all buttons.
 */
#include "ui/chat/EmojiButton.h"

#include "engine/graphics/Sprite.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EmojiButton);

void EmojiButton::OnCreate() {
    _button->clicked.Add(this, [this] { EmojiButtonPressed.Raise(_shortcut); });
}

void EmojiButton::Init(const std::string& shortcut, Engine::Ref<Engine::Sprite> sprite) {
    _shortcut = shortcut;
    _image->SetSprite(std::move(sprite));
}

}  // namespace Vantor::Cubora
