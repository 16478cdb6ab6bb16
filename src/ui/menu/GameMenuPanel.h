#pragma once
#include "engine/ui/Selectable.h"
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
    Engine::Ref<Engine::Button> _infoButton, _optionsButton, _shareWorldButton, _respawnButton, _quitButton;
};

}  // namespace Vantor::Cubora
