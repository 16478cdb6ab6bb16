#pragma once

#include <cstdint>

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// By the gunpowder in it.
NAMED_ENUM(RocketType, int32_t, LightWeight, MediumWeight, HeavyWeight)

class Rocket {
public:
    // Each type comes plain and in sixteen colours.
    static constexpr RocketType DecorToType(uint8_t decorId) {
        return decorId < 17   ? RocketType::LightWeight
               : decorId < 34 ? RocketType::MediumWeight
                              : RocketType::HeavyWeight;
    }
};

}  // namespace Vantor::Cubora
