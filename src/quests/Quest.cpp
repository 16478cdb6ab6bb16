/*
 * Tracks a quest through the conditions it owns. The constructor subscribes to each of them; when
 * one reports completion, the quest checks them all and raises QuestCompleted once none is left
 * open. A quest without conditions gets no such report, so CheckCompleting has to be called for
 * it.
 */
#include "quests/Quest.h"

#include <algorithm>

#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"

namespace Vantor::Cubora {

Quest::Quest(int id, std::vector<int> dependsOnIds, Conditions conditions, std::vector<QuestReward> rewards,
             std::vector<Activator> activationSet)
    : Id(id),
      DependsOnIds(std::move(dependsOnIds)),
      QuestConditions(std::move(conditions)),
      QuestRewards(std::move(rewards)),
      ActivationSet(std::move(activationSet)) {
    for (const auto& condition : QuestConditions) condition->ConditionCompleted.Add(this, &Quest::OnConditionCompleted);
}

std::string Quest::QuestName() const {
    return IServiceLocator::Current().LocalizationController()->GetQuestName(Id);
}

std::string Quest::Description() const {
    return IServiceLocator::Current().LocalizationController()->GetQuestDescription(Id);
}

int Quest::CurrentProgress() const {
    int sum = 0;
    for (const auto& condition : QuestConditions) sum += condition->CurrentProgress;
    return sum;
}

int Quest::RequiredProgress() const {
    int sum = 0;
    for (const auto& condition : QuestConditions) sum += condition->RequiredProgress;
    return sum;
}

const QuestCondition* Quest::FindCondition(ConditionType type) const {
    const auto found = std::ranges::find(QuestConditions, type, &QuestCondition::ConditionType);
    return found == QuestConditions.end() ? nullptr : found->get();
}

// Sets each condition to Active whatever its status was, but leaves its progress as it is.
void Quest::StartQuest(int64_t tick) {
    Status = Cubora::Status::Active;
    for (const auto& condition : QuestConditions) condition->Activate();
    ActivationTick = tick;
}

void Quest::CheckCompleting() {
    if (QuestConditions.empty()) Complete();
}

// A condition reports again with every further match, so the handler is removed at the first;
// otherwise QuestCompleted would be raised repeatedly. The condition has set its own status before
// it reports, so the test below already sees it as complete.
void Quest::OnConditionCompleted(QuestCondition& condition) {
    condition.ConditionCompleted.Remove(this, &Quest::OnConditionCompleted);
    const auto isMet = [](const auto& each) { return each->Status == Cubora::Status::Complete; };
    if (std::ranges::all_of(QuestConditions, isMet)) Complete();
}

void Quest::Complete() {
    Status = Cubora::Status::Complete;
    QuestCompleted.Raise(*this);
}

// The conditions are cloned too, so that two copies count apart. Reward items are shared, which
// their const type allows.
std::shared_ptr<Quest> Quest::Clone() const {
    Conditions fresh;
    for (const auto& condition : QuestConditions) fresh.push_back(condition->Clone());
    return std::make_shared<Quest>(Id, DependsOnIds, std::move(fresh), QuestRewards, ActivationSet);
}

}  // namespace Vantor::Cubora
