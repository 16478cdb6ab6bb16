#pragma once

#include "redstone/RedstoneComponent.h"

namespace Vantor::Cubora {

class RedstoneDayLightSensor : public RedstoneComponent {
public:
    using RedstoneComponent::RedstoneComponent;

    // From then on it gives power in the dark, or in the light again.
    virtual void Invert() { _inverted = !_inverted; }

protected:
    bool _inverted = false;
};

}  // namespace Vantor::Cubora
