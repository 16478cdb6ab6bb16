/*
 * Flies a camera around the marker in three modes. Input is stored as it comes; the update turns
 * it into a pivot position, an eased distance and a cell for the marker, and the late update draws
 * the anchor to its target and sets the real camera to the last position outside of blocks. To
 * start a mode, Enable comes first, since it sets the player position and the pivot, then the
 * marker's Init, then FixCameraPosition, which needs both. The snapshot mode reuses the marker's
 * position and size from before. Disable undoes the attachment, the culling switch and the render
 * target.
 */
#include "blueprints/camera/BlueprintCameraController.h"

#include <algorithm>
#include <cmath>

#include "blueprints/BlueprintAnimation.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/BlueprintMarks.h"
#include "blueprints/camera/BlueprintCamera.h"
#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "engine/resources/Assets.h"
#include "environment/DayNightTimeManager.h"
#include "environment/sky/EnvironmentManager.h"
#include "frame/events/Signal.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "player/ClientPlayerController.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/camera/CameraClearance.h"
#include "shared/types/PlayerData.h"
#include "ui/UIManager.h"
#include "world/render/WorldCuller.h"
#include "world/render/WorldObjects.h"
#include "world/storage/AABBHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

constexpr const char* BlueprintCameraResorcePath = "Templates/BlueprintCamera";
// The pivot's pitch: at 270 the camera would be level with it, at 360 right above.
constexpr float MinVerticalRot = 280, MaxVerticalRot = 359;
constexpr float FlattestFirstView = 30;  // degrees down; from lower, a plan on the ground can't be made out
constexpr float PivotSpeed = 5;          // blocks a second
constexpr float CameraSmoothTime = 0.3f;
constexpr float MaxCamDeltaY = 1;  // of the distance, in a frame
constexpr float NearestFlyingDistance = 5, FarthestSnapshotDistance = 34;
// PlacingDistance is DistancePerCell for 15 cells: 15 * 1.733 = 25.995. Placing thus keeps one
// distance whatever the size of the blueprint.
constexpr float DistancePerCell = 1.733f, PlacingDistance = 25.995f;
constexpr int MaxExtraZoomDistance = 32;
constexpr float FarthestFromNewBlueprint = 16;  // a player who is further away is brought there

BlueprintCameraController::BlueprintCameraController(IServiceLocator* container, ClientPlayerController* player)
    : _container(container), _player(&Engine::Need(player)), _terrain(*container) {
    _rig = Engine::Instantiate(Engine::Assets::Load<BlueprintCamera>(BlueprintCameraResorcePath));
    _rig->Updated.Add(this, &BlueprintCameraController::OnUpdate);
    _rig->LateUpdated.Add(this, &BlueprintCameraController::OnLateUpdate);
    // The marker hangs under the world's blueprint container and not under the rig, so it doesn't
    // turn with the pivot. It gets the pivot as its camera to tell width from depth in the current
    // view.
    _marker = Engine::Instantiate(_rig->MarkerTemplate,
                                  &container->WorldObjects()->BuildingBlueprintsContainer->GetTransform());
    _marker->SetCamera(Pivot());
    _animation = std::make_unique<BlueprintAnimation>(container, Engine::Instantiate(_rig->BpMeshFilter));
    container->EjectedGame().Subscribe(this, &BlueprintCameraController::OnEjectedGame);
}

BlueprintCameraController::~BlueprintCameraController() = default;

// Disable has to run while the marker still exists, because it switches the marker off. The
// reference is emptied before the object is destroyed, so a second call finds nothing to destroy.
void BlueprintCameraController::OnEjectedGame() {
    DropSubscriptions();
    Disable();
    _animation.reset();
    if (_marker) Engine::Destroy(&std::exchange(_marker, nullptr)->GetObject());
}

int BlueprintCameraController::GetMaxCameraOffset(int renderDistance) {
    return renderDistance <= 4 ? 7 : std::max((renderDistance - 1) / 2 * 16 - 16, 230);
}

Engine::Camera* BlueprintCameraController::Camera() const {
    return _rig ? _rig->Camera.Get() : nullptr;
}

IBlueprintMarker* BlueprintCameraController::Marker() const {
    return _marker.Get();
}

Engine::Transform& BlueprintCameraController::Pivot() const {
    return _rig->GetTransform();
}

Engine::Transform& BlueprintCameraController::Anchor() const {
    return *_rig->CameraAnchor;
}

// The extra zoom counts as if the box were larger, so what is derived from the size, such as the
// distance and the snapshot's nearest limit, grows with it.
float BlueprintCameraController::MaxSize() const {
    return float(_marker->MaxSize() + _extraZoomDistance);
}

float BlueprintCameraController::Distance() const {
    return Anchor().LocalPosition().y;
}

void BlueprintCameraController::SetDistance(float distance) {
    Anchor().SetLocalPosition({0, distance, 0});
    // An eye that is level with the faces of blocks sees through them.
    const Vector3 eye = Anchor().Position();
    // Faces lie at half heights, and the band from about .49 to .59 is lifted to .6: for 70.5,
    // fmod(71.01, 1) is 0.01, so the eye goes to 70.6.
    if (std::fmod(eye.y + 0.51f, 1.0f) < 0.1f) Anchor().SetPosition({eye.x, std::trunc(eye.y) + 0.6f, eye.z});
}

// --- Modes

void BlueprintCameraController::SetEnabled(bool enabled) {
    // Stores the new state and leaves if nothing changed, so that listeners hear of real changes
    // alone.
    if (std::exchange(_enabled, enabled) == enabled) return;
    _rig->GetObject().SetActive(enabled);
    ActiveStateChanged.Raise(enabled);
}

void BlueprintCameraController::Enable(CameraMode mode, Vector3 offset) {
    SetEnabled(true);
    _cameraMode = mode;
    const Vector3 view = _player->Camera()->GetTransform().EulerAngles();
    // The player's own eye is the fallback until the anchor has first been found outside of
    // blocks.
    _openPos = _player->Camera()->GetTransform().Position();
    _player->AttachBlueprintCamera(_controls, Anchor());
    _container->WorldCuller()->SetCullingIsOn(false);

    // Kept for the whole mode: the limits for the pivot are measured from here, not from where the
    // player is later.
    _playerPos = _player->TrPosition();
    Pivot().SetPosition(_playerPos + offset);
    // DeltaAngle makes the player's pitch signed. Looking up by 10 degrees reads as 350, becomes
    // -10, is raised to 30 and gives a pivot pitch of 300; looking down by 60 gives 330.
    Turn(270 + std::max(Engine::DeltaAngle(0, view.x), FlattestFirstView), view.y);
    // The distance stays, but the anchor returns to the pivot's up axis, which the world-space
    // moves of the late update may have taken it off.
    SetDistance(Distance());
    Anchor().LookAt(Pivot().Position());
    _trPos = Anchor().Position();
    _targetY = Pivot().Position().y;
    _overrideMaxY = false;
    _extraZoomDistance = 0;
    _desiredCamY = 0;
    _marker->SetActive(true);
}

void BlueprintCameraController::StartMake() {
    Enable(CameraMode::Make, Vector3::Zero);
    _markerOffset = {};
    _marker->Init(_playerPos, *_container, nullptr);
    FixCameraPosition();
}

void BlueprintCameraController::StartPlace(Blueprint& blueprint) {
    // Half the diagonal plus one block keeps the box clear of the player at any rotation. A base
    // of 6 by 8 has a diagonal of 10, so with a level view its middle starts 6 blocks ahead.
    const float halfDiagonal = std::hypot(float(blueprint.Size.x), float(blueprint.Size.z)) / 2;
    const Vector3 ahead = _player->TrForward() * (halfDiagonal + 1);
    Enable(CameraMode::Place, {ahead.x, 0, ahead.z});
    _marker->Init(Pivot().Position(), *_container, &blueprint);
    _markerOffset = blueprint.GetActualCenter2D() - blueprint.BasementCenter();
    FixCameraPosition();
}

// Needs a marker that was set up by an earlier mode, for the picture is centred on it. The marker
// itself is hidden to stay out of the picture. The returned target is released by Disable, so it
// must be read before that.
Engine::Ref<Engine::RenderTarget> BlueprintCameraController::EnableSnapshotCamera() {
    SetEnabled(true);
    _marker->SetActive(false);
    _cameraMode = CameraMode::Snapshot;
    const Vector3 middle = _marker->Position();
    _targetY = middle.y;
    // Starts at the nearest distance that ZoomCamera allows.
    _targetCamY = _desiredCamY = MaxSize() + 1;
    Pivot().SetPosition({middle.x, Pivot().Position().y, middle.z});
    Camera()->SetTarget(
        Engine::Make<Engine::RenderTarget>(Constants::WorldScreenshotWidth, Constants::WorldScreenshotHeight));
    _player->EnvironmentManager()->FogController()->DisableFog();
    return Camera()->Target();
}

void BlueprintCameraController::Disable() {
    if (!_enabled) return;
    _player->DettachBlueprintCamera();
    // The camera lets go of the target before it is released, so it can't draw into a released
    // one.
    if (const Engine::Ref<Engine::RenderTarget> picture = Camera()->Target()) {
        Camera()->SetTarget(nullptr);
        picture->Release();
    }
    _marker->SetActive(false);
    SetEnabled(false);
    _container->WorldCuller()->SetCullingIsOn(true);
}

// --- Each frame

void BlueprintCameraController::OnUpdate() {
    Camera()->SetBackground(_player->SkyColor());
    if (_cameraMode == CameraMode::Snapshot) {
        ZoomCamera();
        _container->DayNightTime()->ChangeAlwaysDayTmp(true);
    } else {
        // The order matters: the camera's distance is measured from the moved pivot, and the
        // marker is set below it in the same frame.
        MovePivot();
        MoveCamera();
        PlaceSelection();
    }
    // Input counts for one frame; without this the pivot would drift on after the last Move.
    _dir = {};
}

void BlueprintCameraController::OnLateUpdate() {
    constexpr float ShareOfTheWay = 0.8f;
    if (_cameraMode != CameraMode::Snapshot) {
        // Four fifths of the remaining way go in each frame: a gap of 1 block shrinks to 0.2, then
        // to 0.04.
        Anchor().SetPosition(Lerp(Anchor().Position(), _trPos, ShareOfTheWay));
        Anchor().LookAt(Pivot().Position());
    }
    StayInTheOpen();
}

// From within a block all others could be seen through: while the anchor is in one, the camera waits outside.
void BlueprintCameraController::StayInTheOpen() {
    // When the terrain offers no open position, the last one is kept, and the camera stands still
    // there while the anchor moves on.
    _openPos = _terrain.OffTheFaces(Anchor().Position()).value_or(_openPos);
    Engine::Transform& eye = Camera()->GetTransform();
    eye.SetPosition(_openPos);
    eye.LookAt(Pivot().Position());
}

void BlueprintCameraController::MovePivot() {
    const float seconds = Engine::Clock::Delta();
    // Only the yaw turns the input, so a steep view neither slows the pivot nor changes its
    // height.
    const Vector3 movement = Engine::Quat::Euler(0, _yaw, 0) * Vector3(_dir.x, 0, _dir.y);
    Vector3 target = Pivot().Position() + movement * (seconds * PivotSpeed);
    const Chunk* chunk = _container->World()->GetChunk(Utils::ToV3i(target));
    // Over a chunk that isn't there or isn't rendered the pivot halts, though its height may still
    // ease below.
    if (!chunk || !chunk->IsRendered()) target = Pivot().Position();

    const float range = float(GetMaxCameraOffset(_container->GameSettings()->RenderDistance()));
    target.x = Engine::Clamp(target.x, _playerPos.x - range, _playerPos.x + range);
    target.z = Engine::Clamp(target.z, _playerPos.z - range, _playerPos.z + range);
    // When making, the pivot floats above the target height so that tall boxes stay in view: a
    // HalfHeight of 4 lifts it by 3. When placing, it stays at the ground.
    const float lift = _cameraMode == CameraMode::Place ? 0 : 0.75f * _marker->HalfHeight();
    target.y = Engine::SmoothDamp(target.y, _targetY + lift, _velocityY, CameraSmoothTime, seconds);
    // A refused target is dropped whole, with this frame's change of height. The second condition
    // lets a pivot at the edge of the loaded world come back.
    if (_terrain.CheckNeighbourChunks(target, _marker->Size()) || AllowMoveCameraTowardsPlayer(movement, target))
        Pivot().SetPosition(target);
}

bool BlueprintCameraController::AllowMoveCameraTowardsPlayer(Vector3 movement, Vector3 target) const {
    // With the player at x 10 and the target at x 4, a movement of +0.5 along x heads back and
    // passes, while -0.5 doesn't. A target no higher than the player passes in any case.
    return (_playerPos.x >= target.x) == (movement.x >= 0) || _playerPos.y >= target.y;
}

void BlueprintCameraController::MoveCamera() {
    const float before = Distance();
    const float fitting = _cameraMode == CameraMode::Place ? PlacingDistance : DistancePerCell * MaxSize();
    // The factor shrinks as the box grows, so large boxes fill more of the view. A MaxSize of 10
    // gives 17.33 * 0.865, about 15; placing gives about 22; a single cell would give 1.6 and is
    // raised to 5.
    _targetCamY = std::max(NearestFlyingDistance, fitting * (0.9f - 0.002f * fitting));
    // This may already pull the anchor in, which is why the old distance was read before. The
    // easing starts from that one.
    const CameraTerrain::DistanceRange range = RecomputeMaxY();
    const float eased =
        Engine::SmoothDamp(before, _targetCamY, _velocityCamY, CameraSmoothTime, Engine::Clock::Delta());
    // The limit per frame comes last and so outranks the open range: from 20 with a maximum of 12,
    // the next distance is 19, not 12.
    const float distance = Engine::MoveTowards(before, Engine::Clamp(eased, range.min, range.max), MaxCamDeltaY);
    SetDistance(distance);
    _trPos = Pivot().Position() - Anchor().Forward() * distance;
}

void BlueprintCameraController::ZoomCamera() {
    constexpr float ZoomSpeed = 10;  // blocks a second
    const float seconds = Engine::Clock::Delta(), before = Distance();
    // Forward input brings the camera nearer: full input for 0.1 seconds takes off 1 block.
    _desiredCamY = Engine::Clamp(_desiredCamY - _dir.y * seconds * ZoomSpeed, MaxSize() + 1, FarthestSnapshotDistance);
    // The wish is kept apart from the target, which RecomputeMaxY may cut. Once the way is open
    // again, the camera returns to the wished distance.
    _targetCamY = _desiredCamY;
    RecomputeMaxY();

    Vector3 pivot = Pivot().Position();
    pivot.y = Engine::SmoothDamp(pivot.y, _targetY, _velocityY, CameraSmoothTime, seconds);
    Pivot().SetPosition(pivot);
    SetDistance(Engine::SmoothDamp(before, _targetCamY, _velocityCamY, CameraSmoothTime, seconds));
}

void BlueprintCameraController::PlaceSelection() {
    BlockData surface;
    if (_cameraMode == CameraMode::Place) {
        // A floor that the player chose isn't overruled by the ray. The surface then stays a
        // default block, as it does when making.
        const auto ground = _overrideMaxY ? std::nullopt : _terrain.VerticalRaycast(Utils::ToV3i(_marker->Position()));
        if (ground) {
            surface = ground->block;
            // The marker stands on the cell that was hit, so it takes the one above.
            _targetY = float(ground->cell.y + 1);
        }
        // In the Nether the whole height of the box has to fit under the top of the chunk.
        if (_terrain.InNether()) _targetY = std::min(_targetY, float(Chunk::SIZE_Y - _marker->Size().y));
    }
    const Vector3i pivot = Utils::ToV3i(Pivot().Position());
    _marker->Place({pivot.x + _markerOffset.x, int(_targetY), pivot.z + _markerOffset.z}, surface);
}

// --- Input

void BlueprintCameraController::CameraControls::Move(Vector2 dir) {
    // Moving sideways gives the height back to the terrain until the next vertical step.
    _owner._overrideMaxY = false;
    _owner._dir = dir;
}

void BlueprintCameraController::CameraControls::MoveVertical(int dir, InputEventType inputEventType) {
    // The press alone counts, so a held key makes one step.
    if (inputEventType == InputEventType::Down) _owner.VerticalMove(dir);
}

void BlueprintCameraController::VerticalMove(int direction) {
    if (_cameraMode != CameraMode::Place) {
        _targetY += float(direction);
    } else if (direction != 0) {
        const int limit = Chunk::SIZE_Y - _marker->Size().y;
        // When placing, a step leads to the next floor in that direction. If there is none below
        // the limit, the height and its source stay as they are.
        if (const auto floor = _terrain.NextFloor(Utils::ToV3i(Pivot().Position()), direction < 0 ? -1 : 1, limit)) {
            _overrideMaxY = true;
            _targetY = float(floor->y);
            // The pivot jumps there at once instead of easing, so that the next step searches from
            // the new floor.
            Pivot().SetPosition(Utils::ToV3(*floor));
        }
    }
    const float range = float(GetMaxCameraOffset(_container->GameSettings()->RenderDistance()));
    _targetY = Engine::Clamp(_targetY, _playerPos.y - range, _playerPos.y + range);
    // The world's limits come second and win: at y 5 with a range of 7 the first clamp allows -2
    // to 12, this one leaves 0 to 12.
    _targetY = Engine::Clamp(_targetY, 0.0f, float(Chunk::SIZE_Y - 1));
}

void BlueprintCameraController::Zoom(int direction) {
    const int before = _extraZoomDistance;
    _extraZoomDistance = Engine::Clamp(before + direction, 0, MaxExtraZoomDistance);
    // Zooming in takes off the step that was really made: from 2, a direction of -5 ends at 0 and
    // lowers the wish by 2. Zooming out needs nothing here, as the larger MaxSize raises
    // ZoomCamera's lower limit.
    if (_extraZoomDistance < before) _desiredCamY -= float(before - _extraZoomDistance);
}

void BlueprintCameraController::Look(Vector2 delta) {
    delta *= _rig->Sensitivity;
    // The wish is above zero in the snapshot mode alone. There a distant camera turns more slowly:
    // with a MaxSize of 9 and a distance of 18, at half the speed.
    if (_desiredCamY > 0) delta *= MaxSize() / _desiredCamY;
    Turn(_pitch - delta.y, _yaw + delta.x);
    // The turn has swung the anchor's axis, so other blocks may now be in its way.
    RecomputeMaxY();
}

void BlueprintCameraController::Turn(float pitch, float yaw) {
    _pitch = Engine::Clamp(pitch, MinVerticalRot, MaxVerticalRot);
    _yaw = Engine::Repeat(yaw, 360);
    Pivot().SetEulerAngles({_pitch, _yaw, 0});
}

// --- Keeping out of blocks

CameraTerrain::DistanceRange BlueprintCameraController::RecomputeMaxY() {
    // Looks along the pivot's up axis, so the pivot must be moved and turned and _targetCamY set
    // before the call. Both the present distance and the target are then brought into the open
    // range.
    const auto range = _terrain.OpenRange({Pivot().Position(), Pivot().Up()}, 1.25f * MaxSize(), _targetCamY);
    SetDistance(Engine::Clamp(Distance(), range.min, range.max));
    _targetCamY = Engine::Clamp(_targetCamY, range.min, range.max);
    return range;
}

// In front of what stands between the camera and the marker's box.
void BlueprintCameraController::FixCameraPosition() {
    constexpr float Reach = 100;
    const Vector3 pivot = Pivot().Position(), way = _trPos - pivot;
    // Centre and half the size, as the ray test takes it.
    const Engine::Box box[] = {{_marker->Position(), Utils::ToV3(_marker->Size()) / 2}};
    const AABBRaycastResult side = AABBHelper::AabbRaycast(pivot, way.Normalised(), Reach, box);
    // The clearance is measured from the side of the box that faces the camera, or from the pivot
    // if the ray misses the box.
    const CameraClearance clearance(*Camera(), _player->PlayerMob(),
                                    side == AABBRaycastResult::None ? pivot : side.Point);
    const float distance = clearance.SettledDistance(way);
    // A negative result means that no distance was settled; the target from Enable then stands.
    if (distance >= 0) _trPos = pivot + way.Normalised() * distance;
    _openPos = _terrain.OffTheFaces(_trPos).value_or(_openPos);
}

// --- Building

void BlueprintCameraController::FinishPlace(std::shared_ptr<Blueprint> blueprint, bool instant) {
    if (!_player->IsCanWrite) return UIManager::Instance().ShowAlert(Localized(UIElement::CannotBuildHere));

    const Vector3i origin = _marker->Origin();
    // Origin, rotation and dimension are captured now, because the scheduled work runs later, when
    // the marker may have moved on. It builds from a copy of the blueprint for the same reason.
    const auto build = [=, copy = blueprint->Copy(), container = _container, rotation = _marker->Rotation(),
                        dimension = _player->PlayerData()->DimensionType] {
        Schedule(
            [=] {
                const BlueprintInfo info = copy->Build(origin, instant, rotation);
                if (!instant) container->BlueprintManager()->CreateBlueprintInstance(info, dimension);
            },
            Priority::High);
    };
    // Concerns shared blueprints alone, and runs for instant builds; a gradual one gets a
    // blueprint instance instead.
    const auto markAsBuilt = [blueprint, container = _container] {
        if (!blueprint->SharedInfo.IsShared()) return;
        container->BlueprintsProgressController()->TryObligateToUpdateProgress(blueprint->SharedInfo);
        Utils::SetBlueprintAsBuilt(blueprint->Uid());
    };
    if (instant) {
        // The animation decides when: the first callback places the blocks, the second records the
        // build.
        _animation->Build(
            blueprint, origin, true, [build](const auto&) { build(); }, [markAsBuilt](const auto&) { markAsBuilt(); });
    } else {
        build();
    }
    BringPlayerToMarker();
}

void BlueprintCameraController::BringPlayerToMarker() {
    const Vector3i middle = Utils::ToV3i(_marker->Position());
    if (Utils::ToV3(middle - _player->CurrentPosWorld()).Length() > FarthestFromNewBlueprint) {
        // Without a free place nearby the player stays put, but is still turned towards the
        // marker.
        const auto beside =
            _terrain.TryGetPosNearBlueprint(middle, _marker->Size(), _player->PlayerMob().InSoarState());
        if (beside) _player->Teleportation().TeleportTo(*beside);
    }
    _player->LookAtTarget(_marker->Position());
}

}  // namespace Vantor::Cubora
