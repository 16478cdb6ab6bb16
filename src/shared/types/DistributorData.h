#pragma once

#include <vector>

#include "shared/types/EntityId.h"
#include "shared/types/Guid.h"
#include "shared/types/ItemId.h"
#include "shared/types/Team.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {

// An item distributor of a team minigame.
struct DistributorData {
    static constexpr int32_t SerializationSize = 36;  // as it is sent

    EntityId Id = EntityId::NotSet;
    uint8_t Tier = 0;
    uint8_t MaxTier = 0;
    Vector3i Position;
    ItemId Item = ItemId::Air;
    uint8_t DecorId = 0;
    Vector3i DropPosition;
    uint8_t StackCount = 0;
    uint8_t DropInterval = 0;
    uint8_t UpgradeCost = 0;
    uint8_t MaxDropCount = 0;
    uint8_t MaxStackCount = 0;
    std::vector<Guid> Drop;  // the items it has dropped

    friend bool operator==(const DistributorData&, const DistributorData&) = default;
};

struct DropPointData {
    Orbweave::Team Team = Orbweave::Team::None;
    Vector3i DropPosition;

    friend constexpr bool operator==(const DropPointData&, const DropPointData&) = default;
};

// A shopkeeper of a team minigame.
struct TraderData {
    EntityId Id = EntityId::NotSet;
    Orbweave::Team Team = Orbweave::Team::None;
    Vector3i Position;

    friend constexpr bool operator==(const TraderData&, const TraderData&) = default;
};

}  // namespace Vantor::Orbweave
