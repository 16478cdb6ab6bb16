#pragma once
#include <deque>

#include "ui/Panel.h"
#include "ui/quests/QuestPanelOptions.h"
#include "ui/quests/QuestViewers.h"

namespace Vantor::Cubora {

// Congratulates on a quest and shows the rewards, which the player has by then.
class QuestCompletedPanel : public Panel {
public:
    // Opens it. While it is open, further quests wait for their turn.
    static void Present(QuestsJournal& journal, std::shared_ptr<const Quest> quest);

    QuestCompletedPanel() : Panel(PanelType::QuestCompletedPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void TryClose();

    Engine::Ref<Engine::Text> _questNameText;
    Engine::Ref<Engine::Button> _collectButton;
    Engine::Ref<Engine::Transform> _tweenTarget;
    ViewList<QuestRewardViewer> _banners;
    std::deque<PanelOptionsPtr> _pendingQuests;
    Engine::Tween _tween;
};

}  // namespace Vantor::Cubora
