#pragma once
#include "engine/graphics/Sprite.h"

namespace Vantor::Cubora {

// One skin.
class SkinMapValue {
public:
    virtual ~SkinMapValue() = default;

    // The picture that players take away; loaded when it is first asked for, null without one.
    virtual Engine::Ref<Engine::Sprite> Export() const;
};

}  // namespace Vantor::Cubora
