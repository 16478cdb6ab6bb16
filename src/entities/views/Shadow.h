#pragma once

#include "engine/core/Component.h"

namespace Vantor::Cubora {

// The dark blob under an entity or a lying item.
class Shadow : public Engine::Component {
public:
    // Its widths in blocks, for a child and for an adult.
    void SetScale(float min, float max, bool child);
    void ApplyScale(bool child);

private:
    float _min = 1, _max = 1;
};

}  // namespace Vantor::Cubora
