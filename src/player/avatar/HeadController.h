/*
 * Keeps a look-at point in _headPos and applies it to the animator in the head pass.
 * HeadController works the point out from the camera, while HeadControllerDummy reuses TurnHead
 * with a point set from outside. The animator is fetched in OnCreate, so it has to be there before
 * the first pass.
 */
#pragma once
#include <optional>
#include "engine/animation/Animator.h"
#include "player/avatar/IHeadController.h"

namespace Vantor::Cubora {

// The local player's head follows the camera. It stands on the animator's object.
class HeadController : public Engine::Component, public IHeadController, public Engine::HeadPass {
public:
    // How far the head turns, 0 to 1.
    float Weight = 1;

    void Fields(Engine::FieldList& fields) override { fields("Weight", Weight); }
    void OnCreate() override { _animator = GetComponent<Engine::Animator>(); }
    // From here on the head follows the camera up and down as well, until SetResetHead(false).
    void OnStart() override { _resetHead = true; }
    void OnHeadPass() override;

    bool InverseMode() const override { return _inverseMode; }
    void SetInverseMode(bool value) override { _inverseMode = value; }
    bool ResetHead() const override { return _resetHead; }
    void SetResetHead(bool value) override { _resetHead = value; }
    Engine::Vector3 LookAtPosition() const override { return _headPos.value_or(Engine::Vector3::Zero); }
    void SetCamera(Engine::Transform* cameraTransform) override { _camera = cameraTransform; }
    void SetProxy(NetworkPlayerProxy* proxy) override { _networkPlayerProxy = proxy; }
    // Ignored, since the camera decides here.
    void SetPosition(Engine::Vector3 position) override {}

protected:
    void TurnHead();

    // Empty until the first look, and TurnHead then leaves the animator alone.
    std::optional<Engine::Vector3> _headPos;

private:
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Transform> _camera;
    NetworkPlayerProxy* _networkPlayerProxy = nullptr;
    bool _inverseMode = false, _resetHead = false;
};

// Another player's head looks where it is told to.
class HeadControllerDummy : public HeadController {
public:
    // Leaves out the camera and the sending; the last point told is applied again in each pass.
    void OnHeadPass() override { TurnHead(); }
    void SetPosition(Engine::Vector3 position) override { _headPos = position; }
};

}  // namespace Vantor::Cubora
