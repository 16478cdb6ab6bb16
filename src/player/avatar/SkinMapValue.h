#pragma once
#include "engine/graphics/Sprite.h"

namespace Vantor::Cubora {

// One skin.
class SkinMapValue {
public:
    // The picture that players take away; loaded when it is first asked for, null without one.
    Engine::Ref<Engine::Sprite> Export() const;
};

}  // namespace Vantor::Cubora
