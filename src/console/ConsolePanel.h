#pragma once
#include <deque>
#include <string>

#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

// Where slash commands are typed: the latest lines, and the hints and answers of the ConsoleController.
class ConsolePanel : public Panel {
public:
    static constexpr size_t MAX_COMMANDS_COUNT = 15;

    ConsolePanel() : Panel(PanelType::ConsolePanel) {}
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void OnCommandInitiated();
    void OnConsoleClearAndPrint(const std::string& message);
    void OnCommandsUpdate(const std::string& message);
    void EmergencyExit();

    Engine::Ref<Engine::Text> _commandsText, _hintText;
    Engine::Ref<Engine::TextField> _inputField;
    Engine::Ref<Engine::Button> _sendButton, _exitButton;
    Engine::Ref<Engine::ScrollView> _commandsScroll, _hintScroll;
    std::deque<std::string> _commands;  // the oldest first
};

}  // namespace Vantor::Cubora
