#pragma once

#include <cstdint>

#include "entities/Entity.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// By the gunpowder in it.
NAMED_ENUM(RocketType, int32_t, LightWeight, MediumWeight, HeavyWeight)

// A firework on its way up.
class Rocket : public Entity {
public:
    // Each type comes plain and in sixteen colours.
    static constexpr uint8_t RocketColors = 17;
    static constexpr RocketType DecorToType(uint8_t decorId) {
        if (decorId < RocketColors) return RocketType::LightWeight;
        return decorId < 2 * RocketColors ? RocketType::MediumWeight : RocketType::HeavyWeight;
    }

    explicit Rocket(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
