/*
 * Keeps an orthographic camera and the player's mark in step: Turn and ZoomIn change angles and
 * size within limits, while LookAt and PlaceMark set the positions.
 */
#include "ui/map/MinimapCamera.h"

#include "engine/core/Transform.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MinimapCamera);

constexpr float MIN_CAMERA_SIZE = 16;
constexpr float MinRotationX = 25, MaxRotationX = 60;
constexpr float MapCameraDistance = 128;

void MinimapCamera::Fields(Engine::FieldList& fields) {
    fields("camera", _camera)("playerMarkCamera", _playerMarkCamera)("playerMark", _playerMark);
}

void MinimapCamera::OnCreate() {
    // Read before any zoom, since it becomes the upper limit and the measure of the mark's scale.
    // The zero calls below apply the starting angle and match both cameras.
    _defaultCameraSize = _camera->OrthographicSize();
    Turn(0, 0);
    ZoomIn(0);
}

void MinimapCamera::LookAt(Engine::Vector3 target) {
    Engine::Transform& eye = _camera->GetTransform();
    eye.SetPosition(target - eye.Forward() * MapCameraDistance);
}

void MinimapCamera::PlaceMark(Engine::Vector3 position) {
    _playerMark->SetPosition(position);
    // Without perspective, facing the camera means lying in the plane of its picture.
    _playerMark->SetRotation(_camera->GetTransform().Rotation());
}

// Pitch 30 plus 50 stops at 60; yaw runs on freely. LookAt and PlaceMark must follow, as both
// depend on the new direction.
void MinimapCamera::Turn(float pitch, float yaw) {
    _cameraRotation.x = Engine::Clamp(_cameraRotation.x + pitch, MinRotationX, MaxRotationX);
    _cameraRotation.y += yaw;
    _camera->GetTransform().SetLocalEulerAngles(_cameraRotation);
}

void MinimapCamera::ZoomIn(float blocks) {
    const float size = Engine::Clamp(_camera->OrthographicSize() - blocks, MIN_CAMERA_SIZE, _defaultCameraSize);
    _camera->SetOrthographicSize(size);
    _playerMarkCamera->SetOrthographicSize(size);
    // Half the default size doubles the picture, so the mark is scaled by 0.5.
    _playerMark->SetLocalScale(Engine::Vector3::One * (size / _defaultCameraSize));  // the same on the screen
}

}  // namespace Vantor::Cubora
