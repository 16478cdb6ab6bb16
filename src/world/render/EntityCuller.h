#pragma once
#include "engine/core/Event.h"

namespace Engine {
class Camera;
}

namespace Vantor::Cubora {

class ClientPlayerController;
class Entity;
class IServiceLocator;

// Hides an entity's view where the camera can't see it: too far away, or beside and behind the picture. The picture is
// the blueprint camera's while that is active; distances are always from the player's eyes. Main thread.
class EntityCuller : public Engine::Subscriber {
public:
    EntityCuller(IServiceLocator* container, const ClientPlayerController* clientPlayerController, Entity& entity);
    // From here on it does nothing.
    void Dispose();  // spare

    // Each game tick.
    void CheckVisibility();
    bool IsTooFarFromCamera() const;
    bool IsCloseToCamera() const;
    // Blocks from the camera; farther entities are never shown.
    float DisableVisiblityIfDistanceBelow() const;

    void OnBecameVisible();
    void OnBecameInvisible();

private:
    void OnInjectedGame();
    void OnBlueprintCameraChanged(bool active) { _usesBlueprintCamera = active; }
    const Engine::Camera* CameraInUse() const;
    bool IsInPicture(const Engine::Camera& camera) const;
    float Distance() const;

    IServiceLocator* _container;
    const ClientPlayerController* _player;
    Entity& _entity;
    bool _usesBlueprintCamera = false;
};

}  // namespace Vantor::Cubora
