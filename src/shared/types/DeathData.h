/*
 * Keeps where, in which dimension and from what a player last died, along with a death count that
 * starts at zero.
 */
#pragma once

#include "shared/types/DamageType.h"
#include "shared/types/DimensionType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {

// A player's last death.
struct DeathData {
    Vector3i WorldPos;
    Vector3i ChunkPos;
    // The type is qualified because the member of the same name hides it inside the struct.
    Orbweave::DimensionType DimensionType = Orbweave::DimensionType::Upper;
    Orbweave::DamageType DamageType = Orbweave::DamageType::None;
    int32_t DeathCount = 0;

    friend constexpr bool operator==(const DeathData&, const DeathData&) = default;
};

}  // namespace Vantor::Orbweave
