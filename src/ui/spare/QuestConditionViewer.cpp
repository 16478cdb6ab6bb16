/*
 * Displays one quest condition: its description, its progress as a bar and a text, and an item if
 * it has one. Init may be called again with another condition and overwrites what was shown.
 */
#include "ui/spare/QuestConditionViewer.h"

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "ui/inventory/slots/ItemViewer.h"
#include "ui/quests/QuestViewers.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(QuestConditionViewer);

void QuestConditionViewer::Fields(Engine::FieldList& fields) {
    fields("conditionDescription", _conditionDescription)("itemsContainer", _itemsContainer);
    fields("progressBar", _progressBar)("progressFill", _progressFill)("progressText", _progressText);
}

void QuestConditionViewer::Init(const QuestCondition& condition) {
    const int current = condition.CurrentProgress, required = condition.RequiredProgress;
    // Progress 3 of 4 fills 0.75 of the bar. A requirement of 0 leaves it empty instead of
    // dividing by zero.
    _progressFill->SetFillAmount(required > 0 ? float(current) / float(required) : 0);
    _progressText->SetText(QuestProgressText(current, required));
    _progressBar->SetActive(condition.ConditionType != ConditionType::GoToPosition);
    _conditionDescription->SetText(condition.Description());
    ShowItem(condition.ShownItem());
}

void QuestConditionViewer::ShowItem(std::shared_ptr<const Item> item) {
    // Without an item only the container is hidden; a viewer fetched earlier is kept.
    _itemsContainer->SetActive(item != nullptr);
    if (!item) return;
    // Fetched from the pool at the first item, then reused for later ones.
    if (!_itemViewer) _itemViewer = IServiceLocator::Current().PoolManager()->GetItemViewer();
    _itemViewer->GetTransform().SetParent(&_itemsContainer->GetTransform(), false);
    _itemViewer->Init(std::move(item));
    _itemViewer->EnableBackground(true);
}

}  // namespace Vantor::Cubora
