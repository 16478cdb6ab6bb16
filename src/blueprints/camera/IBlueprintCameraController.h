#pragma once
#include <functional>
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace Engine {
class Camera;
class RenderTarget;
}  // namespace Engine

namespace Vantor::Cubora {

class Blueprint;
class BlueprintAnimation;
class IBlueprintMarker;
class IControllable;

// The camera that takes the place of the player's own while a blueprint is made, photographed or placed. Main thread.
class IBlueprintCameraController {
public:
    virtual ~IBlueprintCameraController() = default;

    virtual bool Enabled() const = 0;
    Engine::Event<bool> ActiveStateChanged;

    virtual Engine::Camera* Camera() const = 0;
    // Both are null once the world is left.
    virtual IBlueprintMarker* Marker() const = 0;
    virtual BlueprintAnimation* Animation() const = 0;
    // What steers it.
    virtual IControllable& Controls() = 0;

    // With a box of one cell, where the player stands.
    virtual void StartMake() = 0;
    // With the blueprint in front of the player.
    virtual void StartPlace(Blueprint& blueprint) = 0;
    // Where the marker stands: as cells to build by hand, or at once.
    virtual void FinishPlace(std::shared_ptr<Blueprint> blueprint, bool instant) = 0;
    // Circles the last box, and draws into the picture that it returns; the player keeps view and controls.
    virtual Engine::Ref<Engine::RenderTarget> EnableSnapshotCamera() = 0;
    virtual void Disable() = 0;

    // 1 up, -1 down.
    virtual void VerticalMove(int direction) = 0;
    // 1 away, -1 closer.
    virtual void Zoom(int direction) = 0;
};

}  // namespace Vantor::Cubora
