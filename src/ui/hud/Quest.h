#pragma once

#include <memory>
#include <vector>

#include "shared/types/ConditionType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class Item;

NAMED_ENUM(RewardType, int32_t, Experience = 0, Item = 1, Gold = 2)

struct QuestReward {
    Cubora::RewardType RewardType = Cubora::RewardType::Experience;
    int Count = 0;
    std::shared_ptr<const Item> RewardItem;  // with its count; null for the other types
};

// One thing that a quest asks for.
struct QuestCondition {
    Orbweave::ConditionType ConditionType = Orbweave::ConditionType::None;
    int CurrentProgress = 0, RequiredProgress = 0;
    Orbweave::Vector3i FinishBlockPosition;
    Orbweave::Vector2i FinishChunkPosition;
};

class Quest {
public:
    int Id = 0;
    int64_t ActivationTick = 0;
    std::vector<std::shared_ptr<QuestCondition>> QuestConditions;
    std::vector<QuestReward> QuestRewards;
};

}  // namespace Vantor::Cubora
