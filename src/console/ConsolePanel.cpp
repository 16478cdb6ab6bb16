/*
 * Connects the console's text field, buttons and text areas with the ConsoleController. Typed text
 * goes to the controller as a request for hints or as a command, and its answers come back through
 * events that write the hint area or the history. A successful command may close the panel by such
 * an event while it is still running.
 */
#include "console/ConsolePanel.h"

#include <fmt/format.h>

#include "console/ConsoleController.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "services/FirebaseAnalyticsController.h"

namespace Vantor::Cubora {

static ConsoleController& Console() {
    return *IServiceLocator::Current().ConsoleController();
}

REGISTER_COMPONENT(ConsolePanel);

void ConsolePanel::Fields(Engine::FieldList& fields) {
    fields("commandsText", _commandsText)("commandsScroll", _commandsScroll);
    fields("hintText", _hintText)("hintScroll", _hintScroll);
    fields("inputField", _inputField)("sendButton", _sendButton)("exitButton", _exitButton);
}

void ConsolePanel::OnCreate() {
    _sendButton->clicked.Add(this, &ConsolePanel::OnCommandInitiated);
    _exitButton->clicked.Add(this, GoBack);
    // Leaving the field empty brings back the prompt for help.
    _inputField->endEdit.Add(this, [this](const std::string& text) {
        if (text.empty()) OnConsoleClearAndPrint(Localized(UIElement::EnterHelp));
    });
    _inputField->submitted.Add(this, [this] {
        if (!_inputField->GetText().empty()) OnCommandInitiated();
    });
    // Empty text is ignored, so emptying the field after a command asks for no hints that would
    // replace its answer.
    _inputField->valueChanged.Add(this, [](const std::string& text) {
        if (!text.empty()) Console().DescriptionOnValueChanged(text);
    });

    ConsoleController& console = Console();
    console.ConsoleUpdate.Add(
        this, [this](const std::string& line) { _hintText->SetText(_hintText->GetText() + line + "\n"); });
    console.ConsoleClearAndPrint.Add(this, &ConsolePanel::OnConsoleClearAndPrint);
    console.ClearConsole.Add(this, [this] { OnConsoleClearAndPrint(""); });
    console.CommandsUpdate.Add(this, &ConsolePanel::OnCommandsUpdate);
    console.HideConsole.Add(this, &ConsolePanel::EmergencyExit);
}

void ConsolePanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    OnConsoleClearAndPrint(Localized(UIElement::EnterHelp));
    _commandsScroll->SetVerticalPosition(0);
    _inputField->Activate();
}

// The hint text is cleared last, so whatever emptying the field or closing writes there is gone
// too.
void ConsolePanel::Close(bool bySystemButton) {
    _inputField->SetText("");
    Panel::Close(bySystemButton);
    _hintText->SetText("");
}

void ConsolePanel::OnCommandInitiated() {
    // A copy, as the field is emptied before the command runs and the line is still needed
    // afterwards.
    const std::string line = _inputField->GetText();
    if (line.empty()) return OnConsoleClearAndPrint(Localized(UIElement::EnterHelp));
    _inputField->SetText("");
    const bool ran = Console().CommandExecute(line);
    FirebaseAnalyticsController::Instance().SendConsoleCommand(ran ? "Success" : "Fail", line);
    // The command may have closed the panel through HideConsole, and a closed panel's field must
    // not be activated again.
    if (!IsOpen()) return;
    // To be corrected. The answer stays, in place of hints.
    if (!ran) _inputField->SetTextSilently(line);
    _inputField->Activate();
}

void ConsolePanel::OnConsoleClearAndPrint(const std::string& message) {
    _hintText->SetText(message);
    _hintScroll->SetVerticalPosition(1);
}

void ConsolePanel::OnCommandsUpdate(const std::string& message) {
    if (message.empty()) return;
    // The oldest line makes room before the new one is added, so the history never exceeds its
    // maximum.
    if (_commands.size() == MAX_COMMANDS_COUNT) _commands.pop_front();
    _commands.push_back(message);
    _commandsText->SetText(fmt::to_string(fmt::join(_commands, "\n")));
    _commandsScroll->SetVerticalPosition(0);
}

// The event can arrive with the panel closed, and going back then would leave some other panel.
void ConsolePanel::EmergencyExit() {
    if (IsOpen()) GoBack();
}

}  // namespace Vantor::Cubora
