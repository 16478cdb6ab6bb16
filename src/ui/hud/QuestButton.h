#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

class QuestsJournal;

// Opens the quest journal, and shows that there is news in it.
class QuestButton : public Engine::Component {
public:
    void Init(QuestsJournal& journal);
    void Setup(bool isOnScreen);
    void Dispose();
};

}  // namespace Vantor::Cubora
