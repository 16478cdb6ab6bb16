#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"
#include "ui/hud/ActionButtonPanelOptions.h"

namespace Vantor::Cubora {

// The one button for what the player can do right now: fish, ride, feed, trade.
class ActionButtonPanel : public Panel {
public:
    ActionButtonPanel() : Panel(PanelType::ActionButtonPanel) {}

    void Fields(Engine::FieldList& fields) override { fields("button", _button)("text", _text); }
    void OnCreate() override;
    // Without options it keeps the last ones.
    void Open(PanelOptionsPtr options) override;

private:
    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Text> _text;
    std::shared_ptr<ActionButtonPanelOptions> _options;
};

}  // namespace Vantor::Cubora
