/*
 * Hands over a completed quest, with shared ownership, and the journal, without ownership.
 */
#pragma once

#include "ui/UIManager.h"

namespace Vantor::Cubora {

class Quest;
class QuestsJournal;

struct QuestCompletedPanelOptions : PanelOptions {
    std::shared_ptr<Quest> CompletedQuest;
    Cubora::QuestsJournal* QuestsJournal = nullptr;
};

}  // namespace Vantor::Cubora
