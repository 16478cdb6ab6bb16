/*
 * Casts rays from the head against the colliders around the player to find room for a camera. One
 * look probes the wanted offset and a cube around a slightly nearer point; SettledDistance repeats
 * such looks, each from the distance that the last one gave, until one finds nothing. KeepOutside
 * needs just one ray.
 */
#include "player/avatar/camera/CameraClearance.h"

#include <cmath>
#include <limits>
#include "engine/graphics/Camera.h"
#include "player/avatar/PlayerMob.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/AABBHelper.h"

namespace Vantor::Cubora {

using Engine::Ray;
using Engine::Vector3;

namespace {

constexpr float NoHit = std::numeric_limits<float>::infinity();
// Each look that finds something brings the camera at least a step closer, and leaves a gap to the block.
constexpr float PullInStep = 0.4f, WallGap = 0.5f;
// At 0.4 or more a time, 50 rounds pull the camera in by at least 20 blocks.
constexpr int MostPullIns = 50;

}  // namespace

CameraClearance::CameraClearance(const Engine::Camera& camera, PlayerMob& body, Vector3 head)
    : _body(body), _head(head) {
    const Engine::Rect plane = NearPlaneDimensions(camera);
    _halfSide = std::max(plane.width, plane.height) / 2;
}

Engine::Rect CameraClearance::NearPlaneDimensions(const Engine::Camera& camera) {
    // Half the height. A near distance of 0.1 and a field of view of 90 degrees give 0.1; with an
    // aspect of 2 the whole plane is 0.4 wide and 0.2 high.
    const float height = camera.Near() * std::tan(camera.FieldOfView() / 2 * Engine::DegreesToRadians);
    const float width = height * camera.Aspect();
    return {-width, -height, 2 * width, 2 * height};
}

float CameraClearance::HitDistance(const Ray& ray, float reach) const {
    float nearest = NoHit;
    for (const AABBRaycastResult& hit : AABBHelper::AABBRaycastAll(ray, _body.GetDigBlocks(ray, reach), true))
        if (BlockOf(hit.SurroundingBlock.BlockData()).IsCollider()) nearest = std::min(nearest, hit.Distance);
    return nearest;
}

float CameraClearance::GetFixCameraPositionDist(Vector3 desired, float magnitude) const {
    const Vector3 way = desired.Normalised();
    const float closer = magnitude - PullInStep, e = _halfSide;
    const Vector3 cube = way * closer;
    const Vector3 probes[] = {desired,
                              cube,
                              cube + Vector3{e, e, e},
                              cube - Vector3{e, e, e},
                              cube + Vector3{e, e, -e},
                              cube - Vector3{e, e, -e},
                              cube + Vector3{-e, e, e},
                              cube - Vector3{-e, e, e},
                              cube + Vector3{e, -e, e},
                              cube - Vector3{e, -e, e}};
    float nearest = NoHit;
    Vector3 hit;
    for (const Vector3 probe : probes) {
        if (probe == Vector3::Zero) continue;
        const Ray ray(_head, probe);
        if (const float distance = HitDistance(ray, magnitude); distance < nearest) {
            nearest = distance;
            hit = ray.direction * distance;
        }
    }
    // For a magnitude of 4, a hit 3 straight ahead gives 2.5. One at 4.3 would give 3.8, so it is
    // capped at 3.6.
    return nearest == NoHit ? Clear : std::min((hit - way * WallGap).Length(), closer);
}

float CameraClearance::SettledDistance(Vector3 desired) const {
    const Vector3 way = desired.Normalised();
    float distance = GetFixCameraPositionDist(desired, desired.Length());
    for (int i = 0; distance >= 0 && i < MostPullIns; i++) {
        const float next = GetFixCameraPositionDist(way * distance, distance);
        // Clear is negative, and so is the cap once the distance is under 0.4. Either way the last
        // distance stands.
        if (next < 0) break;
        distance = next;
    }
    return distance;
}

Vector3 CameraClearance::KeepOutside(Vector3 position) const {
    const float distance = Distance(_head, position);
    if (distance == 0) return position;
    const Ray ray(_head, position - _head);
    // The ray reaches half a side past the position, and the hit is shortened by as much. With the
    // position at 4, a half side of 0.1 and a block at 3, the camera goes to 2.9. Without a hit
    // the value stays infinite and the position is kept.
    const float free = HitDistance(ray, distance + _halfSide) - _halfSide;
    return free < distance ? ray.Point(std::max(free, 0.0f)) : position;
}

}  // namespace Vantor::Cubora
