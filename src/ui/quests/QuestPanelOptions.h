/*
 * Carries to each quest panel what it shows. The journal is a bare pointer that the options don't
 * own, so it must outlive them, while a quest is shared and lives at least as long as its options.
 */
#pragma once
#include "frame/panels/PanelOptions.h"

namespace Vantor::Cubora {

class Quest;
class QuestsJournal;

struct QuestJournalPanelOptions : PanelOptions {
    explicit QuestJournalPanelOptions(Cubora::QuestsJournal* journal) : QuestsJournal(journal) {}

    // Qualified, because the member has the same name as its type.
    Cubora::QuestsJournal* QuestsJournal;
};

struct QuestDescriptionPanelOptions : PanelOptions {
    explicit QuestDescriptionPanelOptions(std::shared_ptr<const Cubora::Quest> quest) : Quest(std::move(quest)) {}

    std::shared_ptr<const Cubora::Quest> Quest;
};

struct QuestCompletedPanelOptions : PanelOptions {
    QuestCompletedPanelOptions(Cubora::QuestsJournal* journal, std::shared_ptr<const Quest> quest)
        : QuestsJournal(journal), CompletedQuest(std::move(quest)) {}

    Cubora::QuestsJournal* QuestsJournal;
    std::shared_ptr<const Quest> CompletedQuest;
};

}  // namespace Vantor::Cubora
