#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "ui/windows/BaseWindow.h"

namespace Vantor::Cubora {

// A small window that shows the choice between the pad and the joystick.
class ControllersView : public BaseWindow {
public:
    void Fields(Engine::FieldList& fields) override;
    void Init();
    void Show() override;
    // On the button that opens this window: the joystick for anything but 0.
    void ChangeSpriteOnButton(int value) { _openControllerImage->SetSprite(value ? _joystick : _touchpad); }
    Engine::Button& Close() const { return *_close; }

private:
    void ChooseTouchpad();

    Engine::Ref<Engine::Button> _touchButton, _close;
    Engine::Ref<Engine::SceneObject> _joyMark, _touchMark;
    Engine::Ref<Engine::Sprite> _joystick, _touchpad;
    Engine::Ref<Engine::Image> _openControllerImage;
};

}  // namespace Vantor::Cubora
