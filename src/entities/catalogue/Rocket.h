#pragma once

#include <cstdint>

#include "entities/Entity.h"
#include "shared/types/ColorId.h"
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
    // False, and white, for a plain one.
    static constexpr bool RocketDecorToColorId(uint8_t rocketDecorId, ColorId& colorId) {
        const int dye = rocketDecorId % RocketColors - 1;
        colorId = static_cast<ColorId>(dye < 0 ? 0 : dye);
        return dye >= 0;
    }

    explicit Rocket(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
