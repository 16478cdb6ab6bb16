#pragma once
#include "engine/core/Fields.h"

namespace Vantor::Cubora {

// What the game scene brings for the services of its world.
struct GameComponents {
    Engine::Ref<Engine::SceneObject> ClientPlayerController;  // the local player's template

    void Fields(Engine::FieldList& fields) { fields("ClientPlayerController", ClientPlayerController); }
};

}  // namespace Vantor::Cubora
