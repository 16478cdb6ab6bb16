/*
 * Declares the implementation of IBlueprintCameraController that is built from the service locator
 * and the player controller, and overrides its state and camera queries.
 */
#pragma once
#include "blueprints/IBlueprintCameraController.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;

// The game's own.
class BlueprintCameraController : public IBlueprintCameraController {
public:
    BlueprintCameraController(IServiceLocator* container, ClientPlayerController* player);
    bool Enabled() const override;
    Engine::Camera* Camera() const override;
};

}  // namespace Vantor::Cubora
