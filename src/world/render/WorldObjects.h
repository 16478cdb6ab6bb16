#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// Holds the templates, materials and containers that outlive the scenes.
class WorldObjects : public Engine::Component {
public:
    // The block materials, when a world starts.
    void LoadMaterials();
};

}  // namespace Vantor::Cubora
