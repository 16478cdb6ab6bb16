/*
 * Rebuilds the banners from the journal at each opening, so they show the current progress, and
 * tells the journal that its news has been seen.
 */
#include "ui/quests/QuestJournalPanel.h"

#include "engine/ui/ScrollView.h"
#include "quests/QuestsJournal.h"
#include "ui/quests/QuestPanelOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(QuestJournalPanel);

void QuestJournalPanel::Fields(Engine::FieldList& fields) {
    fields("bannerTemplate", _banners.Template)("grid", _banners.Parent);
    fields("list", _list)("completedContainer", _completedContainer);
}

void QuestJournalPanel::Open(PanelOptionsPtr options) {
    // Has to be compared before the options are moved away. The same options mean a return, and
    // then the list keeps its scroll position.
    const bool returns = options == PanelParams();  // from a quest's page
    Panel::Open(std::move(options));
    QuestsJournal& journal = Engine::Need(Engine::Need(Options<QuestJournalPanelOptions>().get()).QuestsJournal);
    journal.NotificationShowed();
    _banners.Clear();
    for (const auto& quest : journal.ActiveQuests()) _banners.Add().Show(quest);
    for (const auto& quest : journal.CompletedQuests()) _banners.Add().Show(quest);
    _completedContainer->SetActive(journal.ActiveQuests().empty());
    if (!returns) _list->SetVerticalPosition(1);
}

}  // namespace Vantor::Cubora
