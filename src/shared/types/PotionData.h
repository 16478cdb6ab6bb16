#pragma once

#include "shared/types/PotionType.h"

namespace Vantor::Orbweave {

// An active effect.
struct PotionData {
    Orbweave::PotionType PotionType = Orbweave::PotionType::WaterBottle;
    int32_t Lvl = 0;
    int64_t Duration = 0;      // what remains
    int64_t FullDuration = 0;  // at the start

    friend constexpr bool operator==(const PotionData&, const PotionData&) = default;
};

}  // namespace Vantor::Orbweave
