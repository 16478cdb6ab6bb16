#pragma once
#include <string>
#include <vector>

#include "quests/Quest.h"

namespace Vantor::Cubora {

// 0 or less means none.
struct QuestRewardData {
    int32_t QuestId = 0, ExperienceAmount = 0, GoldAmount = 0;
};

// What the quests pay in experience and gold: `assets/Localization/questrewards.properties`.
struct QuestRewardsData {
    std::vector<QuestRewardData> QuestRewards;

    // Empty, with a line in the log, when the text can't be read.
    static QuestRewardsData Parse(const std::string& json);
    // Experience and gold by the quest's first row, then the item, which may be null.
    std::vector<QuestReward> GetRewards(int questId, std::shared_ptr<const Item> item) const;
};

}  // namespace Vantor::Cubora
