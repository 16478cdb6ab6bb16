/*
 * Decides which of the player's actions count towards a quest, and when a condition is met. The
 * Update of each kind compares the action with what is required; a match goes through Count, or
 * for a journey straight to RaiseComplete. RaiseComplete sets the status before it raises
 * ConditionCompleted, so listeners see the finished state. Clone builds a new condition from
 * OwnTerms and the kind's own requirements, leaving status and progress behind.
 */
#include "quests/QuestConditions.h"

#include "engine/maths/Maths.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "items/Item.h"

namespace Vantor::Cubora {

static bool IsOfKind(const Item& item, const Item& required, bool ignoreDecorId) {
    return item.ItemId == required.ItemId && (ignoreDecorId || item.DecorId == required.DecorId);
}

QuestCondition::QuestCondition(const Terms& terms)
    : ConditionType(terms.ConditionType),
      RequiredProgress(terms.RequiredProgress),
      _questId(terms.QuestId),
      _conditionId(terms.ConditionId) {}

std::string QuestCondition::Description() const {
    return IServiceLocator::Current().LocalizationController()->GetQuestConditionDescription(_questId, _conditionId);
}

// The numbers are taken over unclamped. Completion is raised from within this call, so a listener
// has to be subscribed before progress is restored, as the constructor of Quest does.
void QuestCondition::DeserializeProgress(int currentProgress, int requiredProgress) {
    CurrentProgress = currentProgress;
    RequiredProgress = requiredProgress;
    if (CurrentProgress == RequiredProgress) RaiseComplete();
}

// The sum is made in 64 bits so that it can't overflow before the clamp. With 8 of 10, a step of
// 64 gives 72 and is cut to 10. Once full, another match leaves the number as it is but raises
// completion again.
void QuestCondition::Count(int step) {
    // Both numbers may come from a file.
    CurrentProgress = int(Engine::Clamp<int64_t>(int64_t(CurrentProgress) + step, 0, RequiredProgress));
    if (CurrentProgress >= RequiredProgress) RaiseComplete();
}

void QuestCondition::RaiseComplete() {
    DebugVantor::Log("Condition completed");
    Status = Cubora::Status::Complete;
    ConditionCompleted.Raise(*this);
}

// --- The kinds

void QuestCollectCondition::Update(const Item& item, int count) {
    if (IsOfKind(item, *RequiredItem, IgnoreDecorId)) Count(count);
}

std::shared_ptr<QuestCondition> QuestCollectCondition::Clone() const {
    return std::make_shared<QuestCollectCondition>(OwnTerms(), RequiredItem, IgnoreDecorId);
}

// Only the ItemId is compared, so any DecorId of the food counts.
void QuestEatCondition::Update(const Item& eaten) {
    if (eaten.ItemId == RequiredItem->ItemId) Count(1);
}

std::shared_ptr<QuestCondition> QuestEatCondition::Clone() const {
    return std::make_shared<QuestEatCondition>(OwnTerms(), RequiredItem);
}

void QuestKillCondition::Update(EntityId killed) {
    if (killed == RequiredEntity) Count(1);
}

std::shared_ptr<QuestCondition> QuestKillCondition::Clone() const {
    return std::make_shared<QuestKillCondition>(OwnTerms(), RequiredEntity);
}

// Counts one for each use, however many items come of it; GainingItem plays no part in the match.
void QuestUseOnEntityCondition::Update(const Item& usedItem, EntityId usedEntity) {
    if (usedEntity == RequiredEntity && IsOfKind(usedItem, *RequiredItem, IgnoreDecorId)) Count(1);
}

std::shared_ptr<QuestCondition> QuestUseOnEntityCondition::Clone() const {
    return std::make_shared<QuestUseOnEntityCondition>(OwnTerms(), RequiredItem, RequiredEntity, GainingItem,
                                                       IgnoreDecorId);
}

// An empty hand never counts, even where any block will do, because the item is tested first.
void QuestUseOnBlockCondition::Update(const Item* usedItem, const BlockData& usedBlock) {
    if (!usedItem || !IsOfKind(*usedItem, *RequiredItem, _leniency.IgnoreItemDecorId)) return;
    const bool isThatBlock = usedBlock.ItemId() == RequiredBlock.ItemId() &&
                             (_leniency.IgnoreBlockDecorId || usedBlock.DecorId() == RequiredBlock.DecorId());
    if (isThatBlock || RequiredBlock.ItemId() == ItemId::Void) Count(1);
}

std::shared_ptr<QuestCondition> QuestUseOnBlockCondition::Clone() const {
    return std::make_shared<QuestUseOnBlockCondition>(OwnTerms(), RequiredItem, RequiredBlock, _leniency);
}

// The qualified name picks this class's version, the only one a virtual call could reach during
// construction.
QuestMoveCondition::QuestMoveCondition(const Terms& terms, Vector3i finishBlockPos, Vector2i finishChunkPos)
    : QuestCondition(terms) {
    QuestMoveCondition::DeserializeProgress(finishBlockPos, finishChunkPos);
}

// Completes without Count, so CurrentProgress stays put. The override that takes two numbers is
// empty for the same reason: a journey has 0 of 0, which the base version would take for complete.
void QuestMoveCondition::Update(Vector2i currentChunkPos) {
    if (currentChunkPos == FinishChunkPosition) RaiseComplete();
}

void QuestMoveCondition::DeserializeProgress(Vector3i finishBlockPos, Vector2i finishChunkPos) {
    FinishBlockPosition = finishBlockPos;
    FinishChunkPosition = finishChunkPos;
}

std::shared_ptr<QuestCondition> QuestMoveCondition::Clone() const {
    return std::make_shared<QuestMoveCondition>(OwnTerms(), FinishBlockPosition, FinishChunkPosition);
}

std::shared_ptr<QuestCondition> QuestBuyCondition::Clone() const {
    return std::make_shared<QuestBuyCondition>(OwnTerms());
}

}  // namespace Vantor::Cubora
