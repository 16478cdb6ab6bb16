#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

// The menu inside a world. The world goes on behind it.
class GameMenuPanel : public Panel {
public:
    GameMenuPanel() : Panel(PanelType::GameMenuPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    // What depends on whether friends can come.
    void ShowForFriends();
    // Opening and closing change places: the second of two quick clicks would undo the first.
    bool IsDoubleClick() const;

    Engine::Ref<Engine::Button> _infoButton, _optionsButton, _shareWorldButton, _respawnButton, _quitButton;
    Engine::Ref<Engine::Button> _openButton, _inviteButton, _closeButton;
    Engine::Ref<Engine::SceneObject> _withServer, _whileOpen;
    Engine::Ref<Engine::Text> _openNote;
    float _openOrClosedAt = -1;
};

}  // namespace Vantor::Cubora
