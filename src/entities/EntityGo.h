#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// What the player sees of an entity.
class EntityGo : public Engine::Component {
public:
};

}  // namespace Vantor::Cubora
