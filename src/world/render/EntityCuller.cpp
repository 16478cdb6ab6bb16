/*
 * Decides on each check whether an entity should be shown, and tells it only when the answer
 * changes. CheckVisibility combines the distance to the player's camera with the sideways angle to
 * the camera in use. The blueprint camera is followed only once the game is injected; until then
 * the player's own counts.
 */
#include "world/render/EntityCuller.h"

#include <cmath>

#include "blueprints/camera/IBlueprintCameraController.h"
#include "engine/graphics/Camera.h"
#include "entities/Entity.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"

namespace Vantor::Cubora {

// Nearer ones are shown whatever way the camera looks: their shadows and parts may reach into the picture.
constexpr float EnableVisibilityIfDistanceAbove = 20;

EntityCuller::EntityCuller(IServiceLocator* container, const ClientPlayerController* clientPlayerController,
                           Entity& entity)
    : _container(container), _player(clientPlayerController), _entity(entity) {
    _container->InjectedGame().Subscribe(this, &EntityCuller::OnInjectedGame);
}

void EntityCuller::OnInjectedGame() {
    _container->InjectedGame().Unsubscribe(this, &EntityCuller::OnInjectedGame);
    IBlueprintCameraController& blueprintCamera = *_container->BlueprintCamera();
    blueprintCamera.ActiveStateChanged.Add(this, &EntityCuller::OnBlueprintCameraChanged);
    // The event tells of changes, so the present state has to be read as well.
    _usesBlueprintCamera = blueprintCamera.Enabled();
}

void EntityCuller::Dispose() {
    DropSubscriptions();
    _player = nullptr;
}

const Engine::Camera* EntityCuller::CameraInUse() const {
    if (_usesBlueprintCamera) return _container->BlueprintCamera()->Camera();
    const CameraController* rig = _player->Camera();
    return rig ? rig->MainCamera() : nullptr;
}

float EntityCuller::Distance() const {
    return (_entity.Position() - Engine::Need(Engine::Need(_player).CameraTr()).Position()).Length();
}

float EntityCuller::DisableVisiblityIfDistanceBelow() const {
    // A SideSize of 10 gives 8.5 * 16 = 136 blocks. The lower bound of 2 keeps the result at 32 or
    // more, above the 20 within which an entity is close.
    return std::max(float(Engine::Need(_player).SideSize()) - 1.5f, 2.0f) * 16;
}

bool EntityCuller::IsTooFarFromCamera() const {
    // Without a chunk an entity counts as too far at whatever distance.
    return Distance() > DisableVisiblityIfDistanceBelow() || !_entity.Chunk();
}

bool EntityCuller::IsCloseToCamera() const {
    return Distance() <= EnableVisibilityIfDistanceAbove;
}

// Only the angle to the side counts: from the upright plane through the middle of the picture.
bool EntityCuller::IsInPicture(const Engine::Camera& camera) const {
    const Engine::Transform& eye = camera.GetTransform();
    const Engine::Vector3 way = _entity.Position() - eye.Position();
    const float beside = Dot(way, eye.Right());
    const Engine::Vector3 inPlane = way - eye.Right() * beside;
    const float angle = std::atan2(std::fabs(beside), inPlane.Length()) / Engine::DegreesToRadians;
    // The angle from atan2 ends at 90 degrees here, so what lies behind is mirrored to between 90
    // and 180. With a field of view of 60 and an aspect of 1.5, 90 in all, an entity 5 beside and
    // 10 ahead has 26.6 degrees, 53 doubled, and is in; 10 behind, it has 153.4 and is out.
    const bool isBehind = Dot(inPlane.Normalised(), eye.Forward()) < -0.5f;
    return camera.FieldOfView() * camera.Aspect() >= 2 * (isBehind ? 180 - angle : angle);
}

void EntityCuller::CheckVisibility() {
    const Engine::Camera* camera = _player && _player->CameraTr() ? CameraInUse() : nullptr;
    if (!camera) return;
    // Both flags are written on each check that has a camera, even if the entity's visibility
    // stays as it is.
    const bool isTooFar = _entity.IsTooFarFromCamera = IsTooFarFromCamera();
    const bool isClose = _entity.IsCloseToCamera = IsCloseToCamera();
    const bool isSeen = _entity.IsAlwaysVisible() || isClose || (!isTooFar && IsInPicture(*camera));
    if (isSeen == _entity.IsVisible()) return;
    if (isSeen)
        OnBecameVisible();
    else
        OnBecameInvisible();
}

void EntityCuller::OnBecameVisible() {
    _entity.OnBecameVisible();
}

void EntityCuller::OnBecameInvisible() {
    _entity.OnBecameInvisible();
}

}  // namespace Vantor::Cubora
