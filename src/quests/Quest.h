#pragma once
#include <vector>

#include "quests/QuestConditions.h"

namespace Vantor::Cubora {

NAMED_ENUM(RewardType, int32_t, Experience = 0, Item = 1, Gold = 2)

// The player pays out experience and items; gold is the server's to give.
struct QuestReward {
    Cubora::RewardType RewardType = Cubora::RewardType::Experience;
    int Count = 0;
    std::shared_ptr<const Item> RewardItem;  // with its count; null for the other types
};

// A task of the survival game: complete once all its conditions are.
class Quest : public Engine::Subscriber {
public:
    using Conditions = std::vector<std::shared_ptr<QuestCondition>>;
    // A stack of this kind in the backpack, at least so large, can start a quest.
    struct Activator {
        Orbweave::ItemId ItemId;
        int StackCount;
    };

    Quest(int id, std::vector<int> dependsOnIds, Conditions conditions, std::vector<QuestReward> rewards = {},
          std::vector<Activator> activationSet = {});

    const int Id;
    const std::vector<int> DependsOnIds;
    const Conditions QuestConditions;
    const std::vector<QuestReward> QuestRewards;
    const std::vector<Activator> ActivationSet;
    // One that was read from the player's record stays inactive until it is complete.
    Cubora::Status Status = Cubora::Status::Inactive;
    int64_t ActivationTick = 0;
    Engine::Event<Quest&> QuestCompleted;

    // In the player's language.
    std::string QuestName() const;
    std::string Description() const;
    // Sums of its conditions.
    int CurrentProgress() const;
    int RequiredProgress() const;
    // The first of that type; null without one.
    const QuestCondition* FindCondition(ConditionType type) const;
    bool IsComplete() const { return Status == Cubora::Status::Complete; }

    void StartQuest(int64_t tick);
    // Completes a quest that asks for nothing.
    void CheckCompleting();
    // Inactive, and without progress.
    std::shared_ptr<Quest> Clone() const;

private:
    void OnConditionCompleted(QuestCondition& condition);
    void Complete();
};

}  // namespace Vantor::Cubora
