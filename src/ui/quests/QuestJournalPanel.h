#pragma once
#include "ui/Panel.h"
#include "ui/quests/QuestViewers.h"

namespace Engine {
class ScrollView;
}

namespace Vantor::Cubora {

// Lists the active quests, then the completed ones. Opened with QuestJournalPanelOptions.
class QuestJournalPanel : public Panel {
public:
    QuestJournalPanel() : Panel(PanelType::QuestJournalPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;

private:
    ViewList<QuestBanner> _banners;
    Engine::Ref<Engine::ScrollView> _list;
    Engine::Ref<Engine::SceneObject> _completedContainer;  // says that all are done
};

}  // namespace Vantor::Cubora
