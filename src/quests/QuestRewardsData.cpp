/*
 * Reads the table of experience and gold from JSON and turns a quest's row into a list of rewards,
 * to which the caller's item is added.
 */
#include "quests/QuestRewardsData.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "frame/DebugVantor.h"
#include "items/Item.h"

namespace Vantor::Cubora {

QuestRewardsData QuestRewardsData::Parse(const std::string& json) {
    try {
        const auto root = nlohmann::json::parse(json);
        QuestRewardsData table;
        // A row without QuestId throws and costs the whole table, including the rows already read;
        // a missing amount just counts as 0.
        for (const auto& row : root.at("QuestRewards")) {
            table.QuestRewards.push_back(
                {row.at("QuestId").get<int32_t>(), row.value("ExperienceAmount", 0), row.value("GoldAmount", 0)});
        }
        return table;
    } catch (const nlohmann::json::exception& error) {
        DebugVantor::LogError(std::string("The rewards of the quests can't be read: ") + error.what());
        return {};
    }
}

std::vector<QuestReward> QuestRewardsData::GetRewards(int questId, std::shared_ptr<const Item> item) const {
    std::vector<QuestReward> rewards;
    if (auto row = std::ranges::find(QuestRewards, questId, &QuestRewardData::QuestId); row != QuestRewards.end()) {
        if (row->ExperienceAmount > 0) rewards.push_back({RewardType::Experience, row->ExperienceAmount});
        if (row->GoldAmount > 0) rewards.push_back({RewardType::Gold, row->GoldAmount});
    }
    // Stands apart from the table, so a quest without a row still gives its item.
    if (item) rewards.push_back({RewardType::Item, item->StackCount(), item});
    return rewards;
}

}  // namespace Vantor::Cubora
