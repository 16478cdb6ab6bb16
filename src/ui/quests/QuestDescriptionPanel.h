#pragma once
#include "ui/Panel.h"
#include "ui/quests/QuestViewers.h"

namespace Vantor::Cubora {

// The page of one quest: its story, its task and its rewards. Opened with QuestDescriptionPanelOptions.
class QuestDescriptionPanel : public Panel {
public:
    QuestDescriptionPanel() : Panel(PanelType::QuestDescriptionPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;

private:
    void ShowTask(const Quest& quest);

    Engine::Ref<Engine::Text> _questNameText, _questDescriptionText, _questTaskText;
    ViewList<QuestItemViewer> _taskItemViewers;
    ViewList<QuestRewardViewer> _rewardItemViewers;
};

}  // namespace Vantor::Cubora
