#pragma once
#include "engine/maths/Maths.h"

namespace Engine {
class Camera;
}

namespace Vantor::Cubora {

class PlayerMob;

// Finds how far from a player's head a camera can stand without a block in the way.
class CameraClearance {
public:
    static constexpr float Clear = -1;

    CameraClearance(const Engine::Camera& camera, PlayerMob& body, Engine::Vector3 head);

    static Engine::Rect NearPlaneDimensions(const Engine::Camera& camera);

    // One look along the offset `desired`: a shorter distance to try, or Clear.
    float GetFixCameraPositionDist(Engine::Vector3 desired, float magnitude) const;
    // The distance at which the camera comes to rest, or Clear when it can stand at the offset itself.
    float SettledDistance(Engine::Vector3 desired) const;
    // The position itself, or the last free place on the way to it from the head.
    Engine::Vector3 KeepOutside(Engine::Vector3 position) const;

private:
    // Of the nearest collider; infinite without one.
    float HitDistance(const Engine::Ray& ray, float reach) const;

    PlayerMob& _body;
    Engine::Vector3 _head;
    float _halfSide;  // of a cube that holds the near plane
};

}  // namespace Vantor::Cubora
