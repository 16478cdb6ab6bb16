#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// Turns its object while the mouse is dragged: for looking around in scenes without a player.
class CameraControllerTest : public Engine::Component {
public:
    void OnLateUpdate() override;

private:
    Engine::Vector2 _lastPos;
    float _yaw = 0, _pitch = 0;
};

}  // namespace Vantor::Cubora
