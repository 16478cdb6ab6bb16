#pragma once
#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

class IClientPlayerController;
class MoveControlButtonsPlayer;

// The HUD's pad or joystick on one side, and the buttons to jump, fly and sneak on the other.
class ControlsPanel : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;

    MoveControlButtonsPlayer& ControlButtons() const;
    // Takes up the settings, and follows the player.
    void Open(IClientPlayerController& player);
    void ShiftControls();
    void CheckSneak();

private:
    void CheckFly();

    Engine::Ref<MoveControlButtonsPlayer> _controlButtons;
    Engine::Ref<Engine::RectTransform> _movementControl, _jumpControl;
    Engine::Ref<Engine::SceneObject> _padContainer, _joystickContainer, _sneakContainer, _jumpContainer, _flyContainer;
    Engine::Ref<Engine::Image> _sneakImage;
    Engine::Ref<Engine::Sprite> _sneakSpriteDefault, _sneakSpriteActive;
    Engine::Ref<IClientPlayerController> _player;
};

}  // namespace Vantor::Cubora
