/*
 * Flies the camera along waypoints, either a route stored under an id or a spiral built around a
 * target. During a flight, FollowFlight takes the pose from the waypoints controller and writes it
 * to the camera, shifted by however far the target has moved since the start. A spiral ends the
 * running flight, lays new points, sets up the view and leaves a callback in _waypointLapFinished.
 * OnWaypointsLapFinished stops the flight first and then runs that callback, which puts the view
 * back.
 */
#include "engine/graphics/Camera.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/IInputController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/camera/CameraClearance.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

bool CameraController::StartMove(const Guid& id, const FlightOptions& options) {
    if (_detachedMode) return false;
    _detachedMode = _waypointsController->StartMove(id, true, options);
    return _detachedMode;
}

void CameraController::StopMove() {
    // Becomes true only when this call ends a flight; a stop without one sets it to false.
    _cameraTeleport = std::exchange(_detachedMode, false);
    _waypointsController->StopMove();
}

bool CameraController::ToggleDetachedMode(const Guid& id) {
    if (!_detachedMode) return StartMove(id);
    StopMove();
    return false;
}

void CameraController::AddWaypoint(const Guid& id, std::optional<Vector3> target) {
    AddWaypoint(GetTransform().Position(), target, id);
}

void CameraController::AddWaypoint(Vector3 position, std::optional<Vector3> target, const Guid& id) {
    // The route is fixed during a flight: a point added then is dropped silently.
    if (!_detachedMode) _waypointsController->AddWaypoint(id, position, Quat::Identity, target);
}

void CameraController::DeleteWaypoint(const Guid& id) {
    if (!_detachedMode) _waypointsController->DeleteWaypoint(id);
}

void CameraController::DeleteAllWaypoints(const Guid& id) {
    // Not refused during a flight, unlike adding or deleting a single point.
    _waypointsController->DeleteAllWaypoints(id);
}

void CameraController::FollowFlight() {
    const bool aroundPlayer = _spiralTarget == &PlayerHead();
    // Another player who has left is nothing to look at.
    if (_spiralTarget && !aroundPlayer && !_spiralTarget->GetObject().ActiveInHierarchy())
        return OnWaypointsLapFinished();
    _waypointsController->UpdatePosition();
    // The points stay where they were laid, so the target's own way is added: if it went from x 10
    // to x 12, the camera shifts by 2.
    const Vector3 drift = _spiralTarget ? _spiralTarget->Position() - _spiralInitialPosition : Vector3::Zero;
    const Vector3 position = _waypointsController->Head().Position() + drift;
    // Who dies in a cave sees the body, not the rock around it.
    GetTransform().SetPosition(
        aroundPlayer ? CameraClearance(*_mainCamera, Body(), PlayerHead().Position()).KeepOutside(position) : position);
    GetTransform().SetRotation(_waypointsController->Head().Rotation());
}

void CameraController::OnWaypointsLapFinished() {
    StopMove();
    // Taken out before it runs, so it can't run twice and may itself set a new one.
    if (const auto finished = std::exchange(_waypointLapFinished, nullptr)) finished();
}

void CameraController::MoveCameraAroundPlayer() {
    SpiralMoveAroundPoint(PlayerHead(), {.slowMo = true, .hideUI = true, .activateInputOnComplete = true});
}

void CameraController::SpiralMoveAroundPoint(Engine::Transform& target, SpiralOptions options) {
    // One turn in eighths, each lower and closer until the last three.
    constexpr float Heights[] = {4.5f, 4, 3.5f, 3, 2.5f, 2, 2, 2, 2};
    constexpr float RadiusPerHeight = 1.5f, DegreesPerPoint = 45;

    _spiralTarget = &target;
    _spiralInitialPosition = target.Position();
    // Has to come before the points are laid, since AddWaypoint and StartMove both refuse while
    // _detachedMode is set.
    StopMove();
    DeleteAllWaypoints();
    float yaw = 0;
    for (const float height : Heights) {
        // The first point is (0, 4.5, 6.75) from the target; the ninth, at 8 * 45 = 360 degrees,
        // closes the turn.
        const Vector3 offset = Quat::Euler(0, yaw, 0) * Vector3(0, height, height * RadiusPerHeight);
        AddWaypoint(_spiralInitialPosition + offset, _spiralInitialPosition);
        yaw += DegreesPerPoint;
    }

    const Cubora::CamType typeBefore = _camType;
    if (!InSelfie()) OnCamTypeChanged(Cubora::CamType::SC, false);
    Body().PlayerGo()->ActivateHeadRotation(false);
    if (options.hideUI) {
        UIManager::Instance().Show(PanelType::EmptyPanel);
        Engine::Need(_controller->InputController()).SetInGameplay(false);
    }
    StartMove({}, {.loop = options.loop, .customSpeed = options.startSpeed, .slowMotion = options.slowMo});
    SetMask();
    // typeBefore was read before the switch to SC, so EndSpiral can bring it back. The options may
    // be moved from here on, as nothing below reads the original.
    _waypointLapFinished = [this, typeBefore, options = std::move(options)] {
        if (options.onComplete) options.onComplete();
        EndSpiral(typeBefore);
        if (options.hideUI && options.activateInputOnComplete)
            Engine::Need(_controller->InputController()).SetInGameplay(true);
    };
}

void CameraController::EndSpiral(Cubora::CamType typeBefore) {
    SetMask();
    Body().PlayerGo()->ActivateHeadRotation(true);
    _spiralTarget = nullptr;
    if (typeBefore != _camType) OnCamTypeChanged(typeBefore, false);
}

}  // namespace Vantor::Cubora
