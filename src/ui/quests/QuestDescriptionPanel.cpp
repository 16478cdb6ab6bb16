/*
 * Fills the page of a quest from the options at each opening. ShowTask turns the conditions into
 * both a text and a grid of item tiles, while QuestRewardViewer lays out the rewards.
 */
#include "ui/quests/QuestDescriptionPanel.h"

#include "ui/quests/QuestPanelOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(QuestDescriptionPanel);

void QuestDescriptionPanel::Fields(Engine::FieldList& fields) {
    fields("questNameText", _questNameText)("questDescriptionText", _questDescriptionText);
    fields("questTaskText", _questTaskText);
    fields("taskItemTemplate", _taskItemViewers.Template)("taskGrid", _taskItemViewers.Parent);
    fields("rewardItemTemplate", _rewardItemViewers.Template)("rewardGrid", _rewardItemViewers.Parent);
}

void QuestDescriptionPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const Quest& quest = *Engine::Need(Options<QuestDescriptionPanelOptions>().get()).Quest;
    _questNameText->SetText(quest.QuestName());
    _questDescriptionText->SetText(quest.Description());
    ShowTask(quest);
    QuestRewardViewer::ShowAll(_rewardItemViewers, quest, "");
}

void QuestDescriptionPanel::ShowTask(const Quest& quest) {
    std::string task;
    _taskItemViewers.Clear();
    for (const auto& condition : quest.QuestConditions) {
        // The break goes in front of a line once there is text, so two conditions give two lines
        // and no empty one at the end.
        task += (task.empty() ? "" : "\n") + condition->Description();
        const auto item = condition->ShownItem();
        // Such a condition keeps its line in the text but gets no tile, as there is no item or no
        // amount to show.
        if (!item || condition->RequiredProgress <= 0) continue;
        _taskItemViewers.Add().Show(*item, QuestProgressText(condition->CurrentProgress, condition->RequiredProgress));
    }
    _questTaskText->SetText(task);
    _taskItemViewers.Parent->GetObject().SetActive(!_taskItemViewers.Empty());
}

}  // namespace Vantor::Cubora
