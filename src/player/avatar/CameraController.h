#pragma once
#include <functional>
#include <optional>
#include "engine/core/Component.h"
#include "engine/core/LayerMask.h"
#include "player/avatar/CamType.h"
#include "player/avatar/camera/WaypointController.h"

namespace Engine {
class BoxCollider;
class Camera;
class MeshRenderer;
}  // namespace Engine

namespace Vantor::Cubora {

class BlueprintPreviewController;
class CameraClearance;
class ClientPlayerController;
class IServiceLocator;
class PlayerMob;
class ScreenshotCamera;

// How the camera spirals around somebody.
struct SpiralOptions {
    bool loop = false;
    float startSpeed = 2.5f;
    bool slowMo = false;
    // The interface goes away and input stops; input may come back at the end.
    bool hideUI = false, activateInputOnComplete = false;
    std::function<void()> onComplete;
};

// The local player's view: in the head, behind the body, in front of it, or detached on a flight. It follows while
// the world is built. Main thread.
class CameraController : public Engine::Component {
public:
    using Vector2 = Engine::Vector2;
    using Vector3 = Engine::Vector3;
    using Guid = Orbweave::Guid;

    // Null without a local player.
    static Engine::Ref<CameraController> Instance();

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Init(ClientPlayerController* clientPlayerController, IServiceLocator* container);
    void Dispose();

    // --- Parts
    // The one that draws the world.
    Engine::Camera* MainCamera() const { return _mainCamera.Get(); }
    // Shows the player's armour.
    Engine::Camera* PlayerCamera() const { return _playerCamera.Get(); }
    Cubora::ScreenshotCamera* ScreenshotCamera() const { return _screenshotCamera.Get(); }
    Cubora::BlueprintPreviewController* BlueprintPreviewController() const { return _blueprintPreview.Get(); }
    Engine::BoxCollider* RoofCollider() const { return _roofCollider.Get(); }
    // Whether the world's camera draws.
    bool Enabled() const;  // spare
    void SetEnabled(bool enabled);

    // --- The kind of view
    // As it acts: first person on a flight, third person in cinematographic mode.
    Cubora::CamType CamType() const;
    // Only stores it.
    void SetCamType(Cubora::CamType type) { _camType = type; }
    void OnCamTypeChanged(Cubora::CamType type, bool keepRotationFromPrevState);
    Engine::Event<int> CamTypeChanged;
    uint32_t FpsMask() const { return _detachedMode ? _tpsMask : _fpsMask; }
    void SetFpsMask(uint32_t mask) { _fpsMask = mask; }
    // Makes the world's camera use it.
    void SetFpsMask();
    void SetPlayerCameraToArmorView();  // spare

    // --- Looking
    void Look(Vector2 deltaInPixels);
    Engine::Event<Vector2> Dragged;  // so many pixels
    // To a yaw (x) and a pitch (y); not in first person.
    void Move(Vector2 angle);  // spare
    void SetLook(float yaw, float pitch = 0);
    float GetLook() const { return GetTransform().LocalEulerAngles().y; }
    void StartForceLookingAt(Vector3 pos);
    void StopForceLookingAt() { _forcedToLookAt.reset(); }
    bool IsForcedLookingAtPos() const { return _forcedToLookAt.has_value(); }

    // --- What the player goes through
    // The next step jumps instead of easing.
    bool InstantMove = false;
    // The body's input, which makes the head bob.
    void SetInput(Vector3 input) { _input = input; }
    Engine::Event<float> OnBoggingAmountChanged;
    // Zooms in as the bow is drawn, `ration` from 0 to 1.
    void OnBow(bool state, float ration);
    void Ignite(bool enable);
    // In every frame of falling asleep.
    void FallAsleep();

    // --- Flights. Paths go by their ids, the empty one is the default; they can't be changed during a flight.
    bool IsDetached() const { return _detachedMode; }
    // False for a path of fewer than two points, and during another flight.
    bool StartMove(const Guid& id = {}, const FlightOptions& options = {});
    void StopMove();
    bool ToggleDetachedMode(const Guid& id = {});  // spare
    // Where the camera is.
    void AddWaypoint(const Guid& id = {}, std::optional<Vector3> target = {});  // spare
    void AddWaypoint(Vector3 position, std::optional<Vector3> target = {}, const Guid& id = {});
    void DeleteWaypoint(const Guid& id = {});  // spare
    // Also during a flight.
    void DeleteAllWaypoints(const Guid& id = {});
    void SpiralMoveAroundPoint(Engine::Transform& target, SpiralOptions options);
    void MoveCameraAroundPlayer();  // spare

private:
    using Quat = Engine::Quat;

    bool InFirstPerson() const { return CamType() == Cubora::CamType::FPC; }
    bool InSelfie() const { return CamType() == Cubora::CamType::SC; }
    PlayerMob& Body() const;
    Engine::Transform& PlayerHead() const;
    Vector3 HeadPosition() const;
    float PitchSign() const { return _inversionY ? 1.0f : -1.0f; }
    float ThirdPersonCameraDistance() const;

    void SubscribeToGame();
    void AttachFrameSteps();
    void DetachFrameSteps();
    void OnCamTypeSettingChanged(int value);
    void OnFlyingStateChanged(bool flying);
    void OnDisableUiRequested(bool state);
    void InitCamera(bool keepRotationFromPrevState);
    void SetMask();
    void SetFireParameters(float fieldOfView);
    void ShowFire();

    void FollowBodyYaw();
    void FollowBody();
    void RotateToTarget();
    void WatchDeadBody();
    void FollowInFirstPerson();
    void FollowInThirdPerson();
    void Bob();
    void MoveFPCameraWithSpeedLimit(Vector3 position);
    CameraClearance Clearance() const;
    void CheckTemporaryFPView(float fixCamPosDst);

    void FollowFlight();
    void OnWaypointsLapFinished();
    void EndSpiral(Cubora::CamType typeBefore);

    // Of the template.
    float _bobbingSpeed = 0.05f;  // radians a second
    float _bobbingAmountFactor = 0.025f, _verticalBobbing = 0;
    Engine::Ref<Engine::Camera> _mainCamera, _playerCamera;
    Engine::LayerMask _fpsMask, _tpsMask, _cinemaMask;
    Engine::Ref<Engine::MeshRenderer> _fire;
    Engine::Ref<Engine::BoxCollider> _roofCollider;
    Engine::Ref<Cubora::ScreenshotCamera> _screenshotCamera;
    Engine::Ref<Cubora::BlueprintPreviewController> _blueprintPreview;
    bool _cinematographicCameraEnabled = false;

    IServiceLocator* _container = nullptr;
    ClientPlayerController* _controller = nullptr;
    Cubora::CamType _camType = Cubora::CamType::FPC;
    float _lastCamChangedTime = 0;
    bool _isCamShouldReturn = false;  // in first person only for lack of room
    bool _touchesBody = false;        // for lack of room; the body isn't drawn then
    float _distance = 0;              // behind the head
    bool _inversionY = false, _playerOnFire = false;
    float _bowFovModifier = 1;

    // Where the player wants to look, and the way of the third-person camera there.
    Quat _targetRotation = Quat::Identity, _trRot = Quat::Identity;
    std::optional<Vector3> _forcedToLookAt;
    Vector3 _input;
    float _bobbingPhase = 0;

    Engine::Ref<WaypointController> _waypointsController;
    bool _detachedMode = false, _cameraTeleport = false;
    std::function<void()> _waypointLapFinished;
    Engine::Ref<Engine::Transform> _spiralTarget;
    Vector3 _spiralInitialPosition;
};

}  // namespace Vantor::Cubora
