#pragma once
#include "engine/graphics/Camera.h"

namespace Vantor::Cubora {

// Looks down on the world at a slant, without perspective, and draws the player's mark over it.
class MinimapCamera : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // Keeps its direction.
    void LookAt(Engine::Vector3 target);
    void PlaceMark(Engine::Vector3 position);
    // In degrees; the pitch and the size stay within their limits.
    void Turn(float pitch, float yaw);
    void ZoomIn(float blocks);

private:
    Engine::Ref<Engine::Camera> _camera, _playerMarkCamera;
    Engine::Ref<Engine::Transform> _playerMark;
    Engine::Vector3 _cameraRotation{30, -45, 0};
    float _defaultCameraSize = 0;  // the widest view
};

}  // namespace Vantor::Cubora
