#pragma once

#include <vector>

#include "shared/types/EntityId.h"
#include "shared/types/Guid.h"
#include "shared/types/PotionData.h"
#include "shared/types/TerrainSpawnType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {

// A creature as it travels with a player and in network records.
struct EntityDataBuf {
    std::vector<Orbweave::PotionData> PotionData;
    int16_t AgeLove = 0;
    EntityId Id = EntityId::NotSet;
    Vector3i Pos;
    float Rotation = 0;
    float HealF = 0;  // health
    std::vector<int32_t> AdditionalData;
    std::string StrData;
    TerrainSpawnType SpawnType = TerrainSpawnType::None;
    Orbweave::Guid Guid;
    int64_t Timestamp = 0;
    int32_t TemplateVariant = 0;  // which of the kind's looks

    friend bool operator==(const EntityDataBuf&, const EntityDataBuf&) = default;
};

}  // namespace Vantor::Orbweave
