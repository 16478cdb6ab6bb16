/*
 * Drives the player's camera in first person, third person, selfie and detached flight. Input and
 * settings change a wanted rotation and the kind of view; while a world is built, the update step
 * takes the yaw from the body and the late step turns and places the rig. The body owns the yaw:
 * Look turns the body, and FollowBodyYaw reads it back. Outside of the head, the room behind the
 * player decides the distance, whether the body is drawn, and whether the view falls back to first
 * person for a while. Init must run before the rest, as it supplies the controller and the
 * services.
 */
#include "player/avatar/CameraController.h"

#include <cmath>
#include "blueprints/BlueprintManager.h"
#include "blueprints/camera/BlueprintPreviewController.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Collider.h"
#include "engine/graphics/Renderer.h"
#include "engine/platform/Device.h"
#include "entities/movement/MovementController.h"
#include "environment/sky/SkyColors.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/ScreenshotCamera.h"
#include "player/avatar/camera/CameraClearance.h"
#include "world/render/WorldCuller.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CameraController);

using Engine::Clock::Delta;

namespace {

// Set by Init, so Instance returns the camera that was initialised last.
Engine::Ref<CameraController> currentCamera;

constexpr float NearPlane = 0.1f;
constexpr int FireMaterial = 3;

constexpr float AdditionalLookingSensitivity = 2, LookingAccelertionCoef = 8;
constexpr float FirstPersonPitchLimit = 80, ThirdPersonPitchLimit = 75;
constexpr float ForcedTurnSpeed = 90, ThirdPersonTurnSpeed = 180;  // degrees a second

// How a camera outside of the head follows; the shares are of the way that is left, in each frame.
struct Easing {
    float distance, rotationShare, positionShare;
};
// The cinematographic distance of 0 puts the goal at the head itself; the small shares make the
// camera glide after it.
constexpr Easing ThirdPerson{5, 0.15f, 0.8f}, Cinematographic{0, 0.02f, 0.5f};

// It draws near at once and goes away slowly, or each gap behind it would show the house from outside. In blocks a
// second, and where it begins when it was pressed against the head.
constexpr float RecedingSpeed = 2, LeastRecedingDistance = 2;
// With less room behind the head the view turns to first person, and no sooner than so long after the last change.
constexpr float LeastThirdPersonRoom = 0.6f, SecondsBetweenViewChanges = 0.5f;

// `room` is negative when nothing is in the way.
bool IsCramped(float room) {
    return room >= 0 && room < LeastThirdPersonRoom;
}

// A share of the screen that a finger crossed in one step; quick moves count for more.
float Accelerated(float share) {
    const float size = std::min(std::abs(share), 1.0f);
    return std::copysign(std::min(size + std::pow(size, 2 - size) * LookingAccelertionCoef, 1.0f), share);
}

// Keeps the pitch and drops any roll.
Engine::Quat WithYaw(Engine::Quat rotation, float yaw) {
    return Engine::Quat::Euler(rotation.EulerAngles().x, yaw, 0);
}

Engine::Quat WithRoll(Engine::Quat rotation, float roll) {
    const Engine::Vector3 angles = rotation.EulerAngles();
    return Engine::Quat::Euler(angles.x, angles.y, roll);
}

}  // namespace

Engine::Ref<CameraController> CameraController::Instance() {
    return currentCamera;
}

// --- Setting up

void CameraController::Fields(Engine::FieldList& fields) {
    fields("BobbingSpeed", _bobbingSpeed)("BobbingAmountFactor", _bobbingAmountFactor);
    fields("VerticalBobbing", _verticalBobbing)("CinematographicCameraEnabled", _cinematographicCameraEnabled);
    fields("MainCamera", _mainCamera)("PlayerCamera", _playerCamera)("ScreenshotCamera", _screenshotCamera);
    fields("FpsMask", _fpsMask)("TpsMask", _tpsMask)("CinemaMask", _cinemaMask);
    fields("Fire", _fire)("RoofCollider", _roofCollider)("BlueprintPreviewController", _blueprintPreview);
}

void CameraController::OnCreate() {
    _playerCamera->SetEnabled(false);
}

void CameraController::Init(ClientPlayerController* clientPlayerController, IServiceLocator* container) {
    _controller = clientPlayerController;
    _container = container;
    currentCamera = this;
    // Without this asset `_waypointsController` stays null, which Dispose allows for.
    if (const auto driver = Engine::Assets::Load<WaypointController>("WaypointController")) {
        _waypointsController = Engine::Instantiate(driver);
        _waypointsController->Init();
        _waypointsController->LapFinished.Add(this, &CameraController::OnWaypointsLapFinished);
    }

    const auto objects = container->WorldObjects();
    // A copy, because the shader set next must not change the material that the blocks are drawn
    // with.
    const auto flames = objects->ChunkletMaterial(FireMaterial, true)->Copy();
    flames->SetShader(objects->Shaders.FireSelf);
    _fire->SetMaterial(flames);

    const auto settings = container->GameSettings();
    _inversionY = settings->InversionY();
    // Must be known before InitCamera, which chooses rotation, position, fire and mask by the kind
    // of view.
    _camType = static_cast<Cubora::CamType>(settings->CamType());
    _mainCamera->SetNear(NearPlane);
    SetFireParameters(settings->FieldOfView());
    InitCamera(false);
    SubscribeToGame();
}

void CameraController::SubscribeToGame() {
    const auto settings = _container->GameSettings();
    settings->OnFieldOfViewChange.Add(this, [this](float fieldOfView) {
        _mainCamera->SetFieldOfView(fieldOfView);
        SetFireParameters(fieldOfView);
    });
    settings->OnInversionYChange.Add(this, [this](bool inverted) { _inversionY = inverted; });
    settings->OnCamTypeChange.Add(this, &CameraController::OnCamTypeSettingChanged);
    settings->OnCinematographicCameraModeChange.Add(this, [this](bool enabled) {
        _cinematographicCameraEnabled = enabled;
        InitCamera(false);
    });
    _container->EventManager()->DisableUiRequested.Add(this, &CameraController::OnDisableUiRequested);
    _container->InjectedGame().Subscribe(this, [this] {
        // The blueprint manager is asked for only once the game is injected, not while Init runs.
        _container->BlueprintManager()->FlyingStateChanged.Add(this, &CameraController::OnFlyingStateChanged);
    });
    _container->World()->WorldBuilded.Subscribe(this, &CameraController::AttachFrameSteps);
    _container->World()->WorldDestroyed.Subscribe(this, &CameraController::DetachFrameSteps);
}

void CameraController::Dispose() {
    DropSubscriptions();
    _detachedMode = false;
    // The member is emptied before the driver is disposed of, so a second Dispose finds nothing
    // left to do here.
    if (_waypointsController) std::exchange(_waypointsController, {})->Dispose();
}

void CameraController::AttachFrameSteps() {
    // Detaching first keeps the steps from being attached twice when a world is built again
    // without a destruction in between.
    DetachFrameSteps();
    _container->EngineEvents()->OnUpdate().Add(this, &CameraController::FollowBodyYaw);
    _container->EngineEvents()->OnLateUpdate().Add(this, &CameraController::FollowBody);
}

void CameraController::DetachFrameSteps() {
    _container->EngineEvents()->OnUpdate().Remove(this, &CameraController::FollowBodyYaw);
    _container->EngineEvents()->OnLateUpdate().Remove(this, &CameraController::FollowBody);
}

bool CameraController::Enabled() const {
    return _mainCamera->GetObject().ActiveSelf();
}

void CameraController::SetEnabled(bool enabled) {
    _mainCamera->GetObject().SetActive(enabled);
}

PlayerMob& CameraController::Body() const {
    return Engine::Need(_controller).PlayerMob();
}

Engine::Transform& CameraController::PlayerHead() const {
    return Engine::Need(Engine::Need(_controller).Head());
}

Engine::Vector3 CameraController::HeadPosition() const {
    return (_detachedMode ? _waypointsController->Head() : PlayerHead()).Position();
}

// --- The kind of view

CamType CameraController::CamType() const {
    // The flight is tested first, so it wins over the cinematographic mode. `_camType` keeps the
    // stored choice under both and acts again when they end.
    if (_detachedMode) return Cubora::CamType::FPC;
    return _cinematographicCameraEnabled ? Cubora::CamType::TPC : _camType;
}

float CameraController::ThirdPersonCameraDistance() const {
    return (_cinematographicCameraEnabled ? Cinematographic : ThirdPerson).distance;
}

void CameraController::OnCamTypeSettingChanged(int value) {
    // A type that comes from the settings is meant to stay. With the flag still set,
    // CheckTemporaryFPView would take a chosen first person for a makeshift one and leave it as
    // soon as there is room.
    _isCamShouldReturn = false;
    OnCamTypeChanged(static_cast<Cubora::CamType>(value), false);
}

void CameraController::OnCamTypeChanged(Cubora::CamType type, bool keepRotationFromPrevState) {
    _camType = type;
    InitCamera(keepRotationFromPrevState);
    // Starts the wait that CheckTemporaryFPView keeps between two changes of view.
    _lastCamChangedTime = Engine::Clock::Now();
    // Listeners get the type as it acts, not the argument: in cinematographic mode that is TPC,
    // whatever was stored.
    CamTypeChanged.Raise(static_cast<int>(CamType()));
    _controller->SetCameraInverseMode(InSelfie());
}

void CameraController::OnFlyingStateChanged(bool flying) {
    // The player looks where it did before the flight, not where that ended.
    if (!flying) SetLook(Body().Rotation().EulerAngles().y - (InSelfie() ? 180 : 0), 0);
    // InitCamera goes on from the rig's rotation, so the look has to be set before it.
    InitCamera(false);
}

// Brings rig, body, fire and mask in line with the current kind of view. In a selfie the body is
// turned to face the camera, and `keepRotationFromPrevState` has no say. Otherwise that flag
// decides who gives way: if set, the rig takes the body's rotation; if not, the body takes the
// rig's yaw. On a flight the body is left alone.
void CameraController::InitCamera(bool keepRotationFromPrevState) {
    Engine::Transform& rig = GetTransform();
    _mainCamera->SetFieldOfView(_container->GameSettings()->FieldOfView());
    if (InSelfie()) {
        Body().SetLook(rig.EulerAngles().y + 180);
    } else if (keepRotationFromPrevState) {
        const Vector3 body = _detachedMode ? Vector3::Zero : Body().Rotation().EulerAngles();
        rig.SetEulerAngles({body.x * PitchSign(), body.y, 0});
    } else if (!_detachedMode) {
        Body().SetLook(rig.EulerAngles().y);
    }
    // Every kind of view goes on from where the last one looked.
    _targetRotation = _trRot = WithRoll(rig.Rotation(), 0);
    // A view outside of the head jumps to its place in the next step instead of gliding out of the
    // old one; first person is put at the head right here.
    InstantMove = !InFirstPerson();
    if (InFirstPerson()) {
        rig.SetPosition(HeadPosition());
    } else {
        _playerCamera->SetEnabled(false);
    }
    ShowFire();
    SetMask();
}

void CameraController::SetMask() {
    // Asks the stored type, not the acting one. On a flight FpsMask gives the third-person mask
    // anyway, and the cinematographic mode uses the first-person mask although it acts as third
    // person.
    const bool inTheHead = _cinematographicCameraEnabled || _camType == Cubora::CamType::FPC;
    // Only layers that both views draw remain, so what third person alone shows drops out: masks
    // 1101 and 1011 leave 1001.
    const uint32_t withoutBody = _fpsMask.bits & _tpsMask.bits;
    _mainCamera->SetMask(inTheHead ? FpsMask() : _touchesBody ? withoutBody : _tpsMask.bits);
}

void CameraController::SetFpsMask() {
    _mainCamera->SetMask(FpsMask());
}

void CameraController::OnDisableUiRequested(bool state) {
    // The mask is worked out anew on the way back, so none has to be remembered.
    state ? _mainCamera->SetMask(_cinemaMask) : SetMask();
}

void CameraController::SetPlayerCameraToArmorView() {
    Engine::Transform& place = _playerCamera->GetTransform();
    place.SetParent(&Body().PlayerGo()->GetTransform());
    place.SetLocalPosition({0, 1, 2.24f});
    place.SetLocalEulerAngles({7.5f, -180, 0});
}

// --- Looking

void CameraController::Look(Vector2 deltaInPixels) {
    // Raised before the check below, so listeners hear of the drag even while the look is forced
    // and the camera ignores it.
    Dragged.Raise(deltaInPixels);
    if (IsForcedLookingAtPos()) return;
    const float limit = InFirstPerson() ? FirstPersonPitchLimit : ThirdPersonPitchLimit;
    // The bow's modifier slows the turning by the same factor as it narrows the view.
    const float gain = AdditionalLookingSensitivity * _container->GameSettings()->Sensivity() * _bowFovModifier;
    // With a sensitivity of 0.5 and no bow the gain is 1, and a drag over a tenth of the width
    // turns by about 0.2 * 360 = 72 degrees.
    float turn = Accelerated(deltaInPixels.x / static_cast<float>(Engine::Device::ScreenWidth())) * 360 * gain;
    const float tilt =
        Accelerated(deltaInPixels.y / static_cast<float>(Engine::Device::ScreenHeight())) * 2 * limit * gain;
    if (!_detachedMode && Body().MovementController().State() == StateKind::Climb) turn /= 2;

    const Vector3 before = _targetRotation.EulerAngles();
    // DeltaAngle brings the pitch to a signed angle before the clamp. A pitch of -10 may read as
    // 350, which would otherwise be cut to the upper limit and flip the view.
    const float pitch = Engine::Clamp(Engine::DeltaAngle(0, before.x) + PitchSign() * tilt, -limit, limit);
    const float yaw = before.y + turn;
    _targetRotation = Quat::Euler(pitch, yaw, 0);
    // The third-person camera takes the new pitch at once but keeps its own yaw, which
    // RotateToTarget then turns at a limited speed.
    _trRot = Quat::Euler(pitch, _trRot.EulerAngles().y, 0);
    // The body must get the yaw too, or FollowBodyYaw would set the old one again in the next
    // update.
    if (!_detachedMode) Body().SetLook(InSelfie() ? yaw - 180 : yaw);
}

void CameraController::Move(Vector2 angle) {
    if (InFirstPerson()) return;
    const float pitch = PitchSign() * Engine::Clamp(angle.y, -ThirdPersonPitchLimit, ThirdPersonPitchLimit);
    // In a selfie the camera stands opposite the body, hence the half turn.
    _targetRotation = Quat::Euler(pitch, InSelfie() ? angle.x + 180 : angle.x, 0);
    _trRot = Quat::Euler(pitch, _trRot.EulerAngles().y, 0);
}

void CameraController::SetLook(float yaw, float pitch) {
    // Both rotations get the same value, so no turn is left to ease through. The body isn't turned
    // here.
    _targetRotation = _trRot = Quat::Euler(pitch, yaw, 0);
    GetTransform().SetLocalRotation(_targetRotation);
}

void CameraController::StartForceLookingAt(Vector3 pos) {
    // Only the first call starts from where the rig looks now. A new point during a forced look
    // goes on from the turn already under way.
    if (!_forcedToLookAt) _trRot = GetTransform().Rotation();
    _forcedToLookAt = pos;
}

// --- What the player goes through

void CameraController::OnBow(bool state, float ration) {
    // A full draw gives 1 / 1.5, so a field of view of 90 narrows to 60; a `ration` of 0 changes
    // nothing.
    _bowFovModifier = state ? 1 / (ration * 0.5f + 1) : 1;
    _mainCamera->SetFieldOfView(_container->GameSettings()->FieldOfView() * _bowFovModifier);
}

void CameraController::Ignite(bool enable) {
    _playerOnFire = enable;
    ShowFire();
}

void CameraController::ShowFire() {
    // Depends on the kind of view as well as on the burning, which is why InitCamera calls this
    // too.
    _fire->SetEnabled(_playerOnFire && InFirstPerson());
    // The blocks may have got other pictures since.
    if (_fire->Enabled())
        _fire->SharedMaterial()->TakeOver(*_container->WorldObjects()->ChunkletMaterial(FireMaterial, true));
}

void CameraController::SetFireParameters(float fieldOfView) {
    constexpr Vector3 MinPosition{0.5f, -0.05f, 0.15f}, MaxPosition{1.5f, -0.05f, 0.15f};
    constexpr Vector3 MinScale{1.5f, 0.15f, 1}, MaxScale{4, 0.4f, 1};
    // The flames grow with the field of view to go on filling it: at 60 the share is 0.6, which
    // gives an x of 1.1 and a scale of 3 by 0.3.
    const float share = fieldOfView / 100;
    _fire->GetTransform().SetLocalPosition(Lerp(MinPosition, MaxPosition, share));
    _fire->GetTransform().SetLocalScale(Lerp(MinScale, MaxScale, share));
}

void CameraController::FallAsleep() {
    // Starts from the background that the last call left, so the change builds up over the frames.
    _mainCamera->SetBackground(SkyColors::Dimmed(_mainCamera->Background(), Delta()));
}

// --- Each frame

void CameraController::FollowBodyYaw() {
    if (_detachedMode) return;
    const float yaw = Body().Rotation().EulerAngles().y;
    // The pitch stays the player's own. In a selfie a body yaw of 30 gives -150, the opposite
    // direction.
    _targetRotation = WithYaw(_targetRotation, InSelfie() ? yaw - 180 : yaw);
    // First person turns at once; the other views reach this rotation through `_trRot` in the late
    // step.
    if (InFirstPerson()) GetTransform().SetLocalRotation(_targetRotation);
}

void CameraController::FollowBody() {
    // Comes before the position, because the third-person place is worked out from where the rig
    // looks.
    RotateToTarget();
    if (_detachedMode) return FollowFlight();
    if (Body().IsDead()) return WatchDeadBody();
    if (_controller->InBed()) {
        const Vector3 head = HeadPosition();
        // The height hangs on the block, not on the exact head: a head at 64.9 puts the camera at
        // 64.4 in first person and at 64.8 otherwise.
        return GetTransform().SetPosition({head.x, std::floor(head.y) + (InFirstPerson() ? 0.4f : 0.8f), head.z});
    }
    InFirstPerson() ? FollowInFirstPerson() : FollowInThirdPerson();
    _controller->DrawFishingLine();
    _container->WorldCuller()->UpdatePosition(GetTransform().Position(), false);
}

void CameraController::RotateToTarget() {
    if (_forcedToLookAt) {
        const Quat wanted = Quat::LookRotation(*_forcedToLookAt - GetTransform().Position());
        // Overrides the yaw that FollowBodyYaw may have given the rig in this frame.
        GetTransform().SetRotation(_trRot);
        // The last 2 degrees are left, so the view comes to rest. At 60 frames a second a step is
        // 1.5 degrees.
        if (Angle(wanted, _trRot) > 2) _trRot = RotateTowards(_trRot, wanted, ForcedTurnSpeed * Delta());
        // Carried along so that the view goes on from here when the forced look stops.
        _targetRotation = WithRoll(_trRot, 0);
        // The body faces the point at once while the camera is still turning.
        if (!_detachedMode) Body().SetLook(wanted.EulerAngles().y);
    } else if (!InFirstPerson() &&
               std::abs(Engine::DeltaAngle(_trRot.EulerAngles().y, _targetRotation.EulerAngles().y)) > 1) {
        // A yaw difference of a degree or less isn't followed. At 60 frames a second a step is 3
        // degrees.
        _trRot = RotateTowards(_trRot, _targetRotation, ThirdPersonTurnSpeed * Delta());
    }
}

void CameraController::WatchDeadBody() {
    constexpr float Height = 4, Share = 0.01f;
    Engine::Transform& rig = GetTransform();
    if (InFirstPerson()) {
        rig.SetRotation(Quat::Identity);
        // Tells listeners that the bobbing is over, since Bob no longer runs for a dead body.
        return OnBoggingAmountChanged.Raise(0);
    }
    // Covers a hundredth of the remaining way in each frame, so about half of it takes 69 frames,
    // while the rig tilts to look straight down.
    rig.SetPosition(Clearance().KeepOutside(Lerp(rig.Position(), Body().Position() + Vector3::Up * Height, Share)));
    rig.SetRotation(Lerp(rig.Rotation(), Quat::Euler(90, rig.EulerAngles().y, 0), Share));
}

void CameraController::FollowInFirstPerson() {
    // The flag is used up here, so the jump happens once.
    if (std::exchange(_cameraTeleport, false)) {
        GetTransform().SetPosition(HeadPosition());
        GetTransform().SetRotation(_targetRotation);
    } else if (_container->GameSettings()->Bobbing() && !Body().InSoarState()) {
        Bob();
    } else {
        MoveFPCameraWithSpeedLimit(HeadPosition());
        OnBoggingAmountChanged.Raise(0);
    }
    if (_isCamShouldReturn)
        CheckTemporaryFPView(Clearance().SettledDistance(GetTransform().Forward() * -ThirdPersonCameraDistance()));
}

void CameraController::Bob() {
    constexpr float RunningFactor = 1.25f, RollPerAmount = 25;
    const SpeedKind pace = Body().MovementController().SpeedState();
    // Sneaking stops the phase without resetting it, so the tilt holds where it was.
    const float speed = _bobbingSpeed * (pace == SpeedKind::Sneaking ? 0 : pace == SpeedKind::Run ? RunningFactor : 1);
    // Without input the phase returns to 0, which makes the amount 0 and levels the view.
    if (_input == Vector3::Zero) _bobbingPhase = 0;
    const float amount = std::sin(_bobbingPhase) * _bobbingAmountFactor * Engine::Clamp01(_input.Length());
    if (_input != Vector3::Zero) _bobbingPhase = Engine::Repeat(_bobbingPhase + speed * Delta(), 2 * Engine::Pi);

    // The roll is replaced, not added, so it can't pile up. With the default factor of 0.025 it
    // reaches 0.625 degrees at most.
    GetTransform().SetRotation(WithRoll(GetTransform().Rotation(), RollPerAmount * amount));
    OnBoggingAmountChanged.Raise(amount);
    // The absolute value lifts the head twice in each full swing, once for either side.
    MoveFPCameraWithSpeedLimit(HeadPosition() + Vector3::Up * (std::abs(amount) * _verticalBobbing));
}

void CameraController::MoveFPCameraWithSpeedLimit(Vector3 position) {
    constexpr float TimesTheBodysSpeed = 20;
    const float speed = Body().MovementController().GetSpeed();
    // The limit lets the camera keep up with normal movement and smooths sudden jumps of the head.
    // A standing body counts as speed 1, or the camera would stick: at 50 frames a second that
    // allows 0.4 blocks a frame.
    const float step = (Engine::Approximately(speed, 0) ? 1 : speed) * TimesTheBodysSpeed * Delta();
    Engine::Transform& rig = GetTransform();
    rig.SetPosition(std::exchange(InstantMove, false) ? position : MoveTowards(rig.Position(), position, step));
}

void CameraController::FollowInThirdPerson() {
    const Easing& easing = _cinematographicCameraEnabled ? Cinematographic : ThirdPerson;
    Engine::Transform& rig = GetTransform();
    // Turned first, because the direction to the back below is read from the rig.
    rig.SetRotation(WithRoll(Lerp(rig.Rotation(), _trRot, easing.rotationShare), 0));

    const CameraClearance clearance = Clearance();
    const Vector3 back = -rig.Forward();
    const float room = clearance.SettledDistance(back * easing.distance);
    const float free = room < 0 ? easing.distance : room;
    // A wall that is nearer than the present distance makes the camera jump; easing would leave it
    // inside the wall for some frames.
    const bool jumps = std::exchange(InstantMove, false) || free < _distance;
    // From a distance of 3 with 5 free, a frame of 0.02 seconds leads to 3.04. From a cramped 0.4
    // it goes straight to 2, not slowly out through the head.
    const float receding = IsCramped(_distance) ? LeastRecedingDistance : _distance + RecedingSpeed * Delta();
    _distance = jumps ? free : std::min(free, receding);
    const Vector3 wanted = HeadPosition() + back * _distance;
    const Vector3 next = jumps ? wanted : Lerp(rig.Position(), wanted, easing.positionShare);
    // The way from the last place may lead through a block.
    rig.SetPosition(clearance.KeepOutside(next));
    // In a shaft even a steep view ends right at the hair or the feet, while in the open there is room behind the head.
    const Vector3 levelBack = WithYaw({}, rig.EulerAngles().y) * Vector3::Back * LeastRecedingDistance;
    // The level probe is needed only when the camera is already close, and not in a selfie, where
    // the camera isn't behind the head.
    const bool inShaft =
        !InSelfie() && _distance < LeastRecedingDistance && IsCramped(clearance.SettledDistance(levelBack));
    const bool touchesBody = IsCramped(_distance) || inShaft;
    // The new value is stored before SetMask reads it, and the mask is set only when the state
    // flips.
    if (std::exchange(_touchesBody, touchesBody) != touchesBody) SetMask();
    // Gets the measured room, not the eased `_distance`, which lags behind when space opens up.
    CheckTemporaryFPView(room);
}

CameraClearance CameraController::Clearance() const {
    // Made anew for each question, since it takes the head's position at that moment.
    return {*_mainCamera, Body(), HeadPosition()};
}

// Switches between third person and a makeshift first person by the room behind the head. The wait
// between changes keeps the view from flickering where the room hovers around the limit. A selfie
// is left as it is.
void CameraController::CheckTemporaryFPView(float fixCamPosDst) {
    if (_cinematographicCameraEnabled || Body().MovementController().SuffocatingInSolid()) return;
    if (Engine::Clock::Now() - _lastCamChangedTime <= SecondsBetweenViewChanges) return;
    const bool cramped = IsCramped(fixCamPosDst);
    if (cramped && CamType() == Cubora::CamType::TPC) {
        _isCamShouldReturn = true;
        // Called directly, not through OnCamTypeSettingChanged, which would clear the flag that
        // marks this first person as makeshift.
        OnCamTypeChanged(Cubora::CamType::FPC, false);
    } else if (!cramped && InFirstPerson() && _isCamShouldReturn) {
        // The makeshift view didn't touch the setting, so it still holds the type to return to.
        OnCamTypeSettingChanged(_container->GameSettings()->CamType());
        // InitCamera has just asked for a jump. Taking that back lets the camera recede from the
        // head step by step.
        InstantMove = false;
    }
}

}  // namespace Vantor::Cubora
