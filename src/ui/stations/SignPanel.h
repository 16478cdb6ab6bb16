#pragma once

#include <memory>

#include "ui/Panel.h"
#include "ui/hud/PlayerPositionTracker.h"

namespace Engine {
class Button;
class TextField;
}  // namespace Engine

namespace Vantor::Cubora {

class Sign;

// Asks for the text of a sign that was just placed.
class SignPanel : public Panel {
public:
    SignPanel() : Panel(PanelType::SignPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void Confirm();
    void OnSignDisposed(const Sign* sign);

    Engine::Ref<Engine::TextField> _input;
    Engine::Ref<Engine::Button> _okButton;
    std::shared_ptr<Sign> _sign;
    std::unique_ptr<PlayerPositionTracker> _playerPositionTracker;
};

}  // namespace Vantor::Cubora
