#pragma once
#include "engine/ui/Selectable.h"

namespace Vantor::Cubora {

class QuestsJournal;

// Opens the quest journal, and glows while there is news in it.
class QuestButton : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Init(QuestsJournal& journal);
    void Setup(bool isOnScreen);
    void Dispose();

private:
    void ShowShine();

    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Image> _shineImage;
    Engine::Tween _pulse;
    QuestsJournal* _questsJournal = nullptr;
    Engine::Subscriber _whileFollowing;
    bool _isOnScreen = false;
};

}  // namespace Vantor::Cubora
