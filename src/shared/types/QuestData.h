/*
 * Holds a quest's progress as a list of conditions, each with a current and a required count.
 */
#pragma once

#include <vector>

#include "shared/types/ConditionType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {

struct ConditionData {
    Orbweave::ConditionType ConditionType = Orbweave::ConditionType::None;
    int32_t CurrentProgress = 0;
    int32_t RequiredProgress = 0;
    Vector3i FinishBlockPos;
    Vector2i FinishChunkPos;

    friend constexpr bool operator==(const ConditionData&, const ConditionData&) = default;
};

struct QuestData {
    int32_t Id = 0;
    std::vector<ConditionData> ConditionDatas;
    int64_t ActivationTick = 0;  // game tick

    // Compares member by member, so two records of the same quest differ once their progress does,
    // or when their conditions are in another order.
    friend bool operator==(const QuestData&, const QuestData&) = default;
};

}  // namespace Vantor::Orbweave
