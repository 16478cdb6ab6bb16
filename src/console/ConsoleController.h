#pragma once
#include <optional>
#include <string>
#include <vector>

#include "console/ConsoleNames.h"
#include "console/ConsoleWords.h"
#include "engine/core/Event.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;
enum class UIElement : int32_t;

// Runs the slash commands of a world, and tells the console what to show. Main thread.
class ConsoleController : public Engine::Subscriber {
public:
    // Between the corners of a fill, on each axis.
    static constexpr int MAX_FILL_SIZE = 15;

    ConsoleController(IServiceLocator* container, ClientPlayerController* player);

    // Whether a command took the line.
    bool CommandExecute(const std::string& line);
    // Writes the hints for what is being typed.
    void DescriptionOnValueChanged(const std::string& text);

    // --- The area of hints and answers, in rich text
    Engine::Event<const std::string&> ConsoleUpdate;  // one more line
    Engine::Event<const std::string&> ConsoleClearAndPrint;
    Engine::Event<> ClearConsole;
    // A line for the history.
    Engine::Event<const std::string&> CommandsUpdate;
    Engine::Event<> HideConsole;

private:
    using Words = ConsoleWords::Words;

    struct Command {
        std::string Word;  // without the slash
        bool (ConsoleController::*Run)(const Words&);
        UIElement Help;
        std::string Usage;
        bool TakesCoordinates = false;
    };

    // Null for a word that is no command on this device.
    const Command* FindCommand(const std::string& word) const;

    bool Weather(const Words& words);
    bool Time(const Words& words);
    bool Me(const Words& words);
    bool Difficulty(const Words& words);
    bool Enchant(const Words& words);
    bool SetBlock(const Words& words);
    bool Fill(const Words& words);
    bool Help(const Words& words);

    void SetTime(int64_t timeOfDay);
    void StopWeatherWhenDue();
    // A part of a name means the block that the hints last led to. Null without either.
    const ConsoleNames::BlockName* FindItem(const std::string& name) const;
    bool IsInNether() const;
    bool CanPlace(ItemId id) const { return id != ItemId::Flowing_Water || !IsInNether(); }

    void PrintUsages(const std::string& firstWord);
    void PrintHintEnchants(const std::string& typed);
    void PrintHintItems(const std::string& typed);
    // Stays in the console. Always false.
    bool Refuse(UIElement reason);
    // Leaves it. Always true.
    bool HideChatAndShowAlert(const std::string& message);

    IServiceLocator& _container;
    ClientPlayerController& _player;
    const ConsoleNames _names;
    std::vector<Command> _commands;
    const ConsoleNames::BlockName* _firstHintItem = nullptr;
    // Of the weather that was ordered last, in game seconds.
    std::optional<double> _weatherEnd;
};

}  // namespace Vantor::Cubora
