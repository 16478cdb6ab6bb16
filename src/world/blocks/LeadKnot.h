#pragma once

#include "engine/core/Component.h"

namespace Engine {
class Renderer;
}

namespace Vantor::Cubora {

// Keeps the knot at a fence as bright as the place it is in.
class LeadKnot : public Engine::Component {
public:
    void OnStart() override;
    void OnUpdate() override;

private:
    Engine::Ref<Engine::Renderer> _renderer;
};

}  // namespace Vantor::Cubora
