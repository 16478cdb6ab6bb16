#include "world/render/EntityCuller.h"

#include <cmath>

#include "engine/graphics/Camera.h"
#include "entities/Entity.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

// Nearer ones are shown whatever way the camera looks: their shadows and parts may reach into the picture.
constexpr float EnableVisibilityIfDistanceBelow = 20;

float EntityCuller::DisableVisiblityIfDistanceBelow() const {
    return std::max(_player.SideSize() - 1.5f, 2.0f) * 16;
}

// Between the way and the upright plane through the middle of the picture.
static float AngleBeside(const Engine::Transform& camera, Engine::Vector3 way) {
    const float beside = std::fabs(Dot(way, camera.Right()));
    const Engine::Vector3 inPlane = way - camera.Right() * Dot(way, camera.Right());
    const float angle = std::atan2(beside, inPlane.Length()) * 57.29578f;
    const bool isBehind = Dot(inPlane.Normalised(), camera.Forward()) < -0.5f;
    return isBehind ? 180 - angle : angle;
}

void EntityCuller::CheckVisibility() {
    const Engine::Ref<Engine::Camera> camera = Engine::Camera::Main();
    if (!camera) return;
    const Engine::Vector3 way = _entity.Position() - camera->GetTransform().Position();
    const float distance = way.Length();
    const bool isTooFar = distance > DisableVisiblityIfDistanceBelow() || !_entity.Chunk();
    const bool isClose = distance <= EnableVisibilityIfDistanceBelow;
    _entity.IsTooFarFromCamera = isTooFar;
    _entity.IsCloseToCamera = isClose;

    const bool isInPicture = camera->FieldOfView() * camera->Aspect() >= 2 * AngleBeside(camera->GetTransform(), way);
    const bool isSeen = _entity.IsAlwaysVisible() || isClose || (isInPicture && !isTooFar);
    if (isSeen == _entity.IsVisible()) return;
    if (isSeen)
        _entity.OnBecameVisible();
    else
        _entity.OnBecameInvisible();
}

}  // namespace Vantor::Cubora
