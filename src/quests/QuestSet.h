#pragma once
#include "quests/Quest.h"

// The chain of quests. Whatever it hands out is a fresh copy.
namespace Vantor::Cubora::QuestSet {

// Its goal is found in the world when it starts.
constexpr int VillageQuestId = 31;

std::shared_ptr<Quest> GetFirstQuest();
// Null for an unknown id.
std::shared_ptr<Quest> GetQuestById(int id);
std::shared_ptr<Quest> GetVillageQuest(Vector3i finishBlockPos, Vector2i finishChunkPos);
// The one that follows; null at the end of the chain.
std::shared_ptr<Quest> GetAvailableQuest(int completedId, const std::vector<int32_t>& completedQuests);
std::vector<std::shared_ptr<Quest>> GetAllQuests();

}  // namespace Vantor::Cubora::QuestSet
