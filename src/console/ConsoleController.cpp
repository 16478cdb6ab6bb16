/*
 * Turns a typed line into words, finds the command by the first word and runs its handler. A
 * handler checks its words, acts on the world, the player or the settings, and ends with a refusal
 * that stays in the console or an alert that closes it. The same table of commands and names feeds
 * the hints shown during typing. The two paths share _firstHintItem: the hints remember a block,
 * and a later command may name it by a part of its name. Apart from commands, an update handler
 * ends ordered weather when its time is up.
 */
#include "console/ConsoleController.h"

#include <algorithm>
#include <map>

#include "common/WholeNumber.h"
#include "console/ConsoleBuilder.h"
#include "engine/core/Engine.h"
#include "environment/WeatherController.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "items/EnchantSet.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/ItemHandling.h"
#include "shared/types/PlayerData.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

namespace {

// Over eleven days, so weather without a given duration practically stays until it is changed.
constexpr int64_t DefaultWeatherSeconds = 1'000'000;
constexpr int64_t DefaultTimeStep = 1000;
// Three years of play; far beyond it the tick counter would overflow.
constexpr int64_t LargestTime = INT32_MAX;
// Outside these heights /setblock refuses the coordinate, whereas a fill is clipped to the
// builder's own range.
constexpr int LowestSetBlock = 1, HighestSetBlock = 125;

struct NamedWeather {
    WeatherType Type;
    UIElement Name;
};

const std::map<std::string, NamedWeather> WeatherWords = {
    {"rain", {WeatherType::Rain, UIElement::Rain}},
    {"snow", {WeatherType::Snow, UIElement::Snow}},
    {"lightning", {WeatherType::Lightning, UIElement::Lightning}},
};

const std::map<std::string, int64_t> TimeWords = {
    {"day", 1000}, {"noon", 6000}, {"night", 13'000}, {"midnight", 18'000}};

const std::map<std::string, FillMode> FillWords = {
    {"destroy", FillMode::Destroy}, {"hollow", FillMode::Hollow}, {"outline", FillMode::Outline}};

// In the order of LevelDifficulty. The number or the first letter will do.
constexpr std::pair<std::string_view, UIElement> DifficultyWords[] = {{"peaceful", UIElement::Peaceful},
                                                                      {"easy", UIElement::Easy},
                                                                      {"normal", UIElement::Normal},
                                                                      {"hard", UIElement::Hard}};

std::string WithValue(UIElement message, const std::string& value) {
    return ReplaceAll(Localized(message), "#", value);
}

std::string Red(const std::string& text) {
    return "<color=red>" + text + "</color>";
}

// With nothing typed the name is returned plain, so ReplaceAll isn't asked to look for an empty
// string.
std::string Highlighted(const std::string& name, const std::string& typed) {
    return typed.empty() ? name : ReplaceAll(name, typed, Red(typed));
}

// Asked twice: the constructor drops the command from the table, and the handler refuses without
// it.
bool HasWeather(const IServiceLocator& container) {
    return container.GameSettings()->Performance() == DevicePerformance::High;
}

// Judged against the enchantments that the item already carries, so the answer can change after
// each enchanting.
bool Fits(const Item& item, EnchantmentType enchantment) {
    return EnchantSet::IsCompatible(item, item.ItemProperties.Enchantment.Enchantments, enchantment);
}

}  // namespace

// The weather command has to stay first in the table, since the erase below removes the first
// entry. Each usage has to begin with the slash and the command's word, because PrintUsages picks
// usages by that prefix. After the constructor the table doesn't change, so pointers from
// FindCommand stay valid.
ConsoleController::ConsoleController(IServiceLocator* container, ClientPlayerController* player)
    : _container(*container), _player(*player), _names(*container->LocalizationController()) {
    using C = ConsoleController;
    using Key = UIElement;
    // clang-format off
    _commands = {
        {"weather", &C::Weather, Key::WeatherCommand, "/weather <clear|rain|snow|lightning> [duration: int]"},
        {"time", &C::Time, Key::TimeCommand, "/time <add|set> <value : int | string: day, night, noon, midnight>"},
        {"me", &C::Me, Key::MeCommand, "/me"},
        {"difficulty", &C::Difficulty, Key::DifficultyCommand, "/difficulty <difficulty: int | string : peaceful, easy, normal, hard>"},
        {"enchant", &C::Enchant, Key::EnchantCommand, "/enchant <enchantment: string> [level: int]"},
        {"setblock", &C::SetBlock, Key::SetBlockCommand, "/setblock <position: x y z> <tileName: Block>", true},
        {"fill", &C::Fill, Key::FillCommand, "/fill <from: x y z> <to: x y z> <tileName: Block> [outline|hollow|destroy]", true},
        {"help", &C::Help, Key::HelpCommand, "/help [command]"},
    };
    // clang-format on
    if (!HasWeather(_container)) _commands.erase(_commands.begin());
    _container.EngineEvents()->OnUpdate().Add(this, &ConsoleController::StopWeatherWhenDue);
}

// Takes the whole word without its slash; beginnings of words are matched only by the hints.
const ConsoleController::Command* ConsoleController::FindCommand(const std::string& word) const {
    const auto found = std::ranges::find(_commands, word, &Command::Word);
    return found == _commands.end() ? nullptr : &*found;
}

bool ConsoleController::CommandExecute(const std::string& line) {
    // The first word is read unchecked below, so Split has to give at least one word even for a
    // blank line.
    const Words words = ConsoleWords::Split(ConsoleWords::Trim(line));
    const Vector3i place = _player.CurrentPosWorld();
    // The history gets the line before the command runs, so refused lines are in it too. For /me
    // the position is written along with it.
    CommandsUpdate.Raise(words[0] == "/me" ? fmt::format("/me [{},{},{}]", place.x, place.y, place.z) : line);
    // The slash is required: "time add" is refused, "/time add" runs.
    const Command* command = words[0].starts_with('/') ? FindCommand(words[0].substr(1)) : nullptr;
    return command ? (this->*command->Run)(words) : Refuse(UIElement::WrongCommand);
}

bool ConsoleController::Refuse(UIElement reason) {
    ConsoleClearAndPrint.Raise(Localized(reason));
    return false;
}

bool ConsoleController::HideChatAndShowAlert(const std::string& message) {
    HideConsole.Raise();
    UIManager::Instance().ShowAlert(message);
    return true;
}

bool ConsoleController::IsInNether() const {
    return _player.PlayerData()->DimensionType == DimensionType::Nether;
}

// --- The commands

bool ConsoleController::Weather(const Words& words) {
    // Empty if the third word is no whole number, which the next check refuses. The word is read
    // only if there are exactly three.
    const auto seconds = words.size() == 3 ? ParseWholeNumber<int64_t>(words[2]) : DefaultWeatherSeconds;
    if (words.size() < 2 || words.size() > 3 || !seconds || !HasWeather(_container))
        return Refuse(UIElement::WrongCommand);
    // Handled before the check for the Nether, so clearing works there while ordering weather
    // doesn't.
    if (words[1] == "clear") {
        _weatherEnd.reset();
        _container.WeatherController()->DisableWether();
        return HideChatAndShowAlert(Localized(UIElement::ClearMessage));
    }
    const auto weather = WeatherWords.find(words[1]);
    if (weather == WeatherWords.end() || IsInNether()) return Refuse(UIElement::WrongCommand);
    _container.WeatherController()->SetCreativeWeather(weather->second.Type);
    // Lightning sets no end and leaves an earlier one in force: rain ordered for 60 seconds still
    // ends on time if lightning is ordered meanwhile.
    if (weather->second.Type != WeatherType::Lightning) _weatherEnd = Engine::Clock::Now() + double(*seconds);
    return HideChatAndShowAlert(WithValue(UIElement::WeatherChanged, Localized(weather->second.Name)));
}

// Runs on each engine update. The end is reset first, so the weather is switched off once and not
// again on later updates.
void ConsoleController::StopWeatherWhenDue() {
    if (!_weatherEnd || Engine::Clock::Now() < *_weatherEnd) return;
    _weatherEnd.reset();
    _container.WeatherController()->DisableWether();
}

bool ConsoleController::Time(const Words& words) {
    if (words.size() < 2 || words.size() > 3) return Refuse(UIElement::WrongCommand);
    // Stays empty for a word such as "noon", so the range check below applies to numbers only.
    // Without a third word it is the default step.
    const auto ticks = words.size() == 3 ? ParseWholeNumber<int64_t>(words[2]) : DefaultTimeStep;
    if (ticks && (*ticks < 0 || *ticks > LargestTime)) return Refuse(UIElement::WrongCommand);

    IEngineEvents& clock = *_container.EngineEvents();
    if (words[1] == "add") {
        clock.AddTime(ticks.value_or(0));
    } else if (words[1] != "set") {
        // Neither "add" nor "set" shows the usage, yet the line counts as taken and the console
        // stays open.
        ConsoleClearAndPrint.Raise(FindCommand("time")->Usage);
        return true;
    } else if (!ticks) {
        // The third word surely exists here, as the number can only be missing if three words were
        // given and the last didn't parse.
        const auto named = TimeWords.find(words[2]);
        if (named == TimeWords.end()) return Refuse(UIElement::WrongCommand);
        SetTime(named->second);
    } else {
        // A number is the total time and not a time of day. At 5000, "/time set 1000" is refused,
        // while "/time set day" moves on to the next day's 1000.
        if (*ticks < clock.Time()) return Refuse(UIElement::WrongCommand);
        clock.SetTime(*ticks);
    }
    return HideChatAndShowAlert(WithValue(UIElement::TimeChanged, std::to_string(clock.Time())));
}

// Time only goes forward: to this time of day itself it is a whole day.
void ConsoleController::SetTime(int64_t timeOfDay) {
    IEngineEvents& clock = *_container.EngineEvents();
    // At time 1000, noon gives 6000 - 1000 = 5000 ticks ahead. At 7000, day gives 1000 - 7000 =
    // -6000, so one DAY_DURATION less 6000 is added.
    const int64_t ahead = timeOfDay - clock.Time() % Constants::DAY_DURATION;
    clock.AddTime(ahead > 0 ? ahead : ahead + Constants::DAY_DURATION);
}

bool ConsoleController::Me(const Words&) {
    const Vector3i place = _player.CurrentPosWorld();
    ConsoleClearAndPrint.Raise(
        fmt::format("{0} ({1}, {2}, {3})", Localized(UIElement::PlayerCoordinate), place.x, place.y, place.z));
    return true;
}

bool ConsoleController::Difficulty(const Words& words) {
    // The word count is part of the loop's condition, so a wrong count skips the loop and ends in
    // the refusal.
    for (int level = 0; words.size() == 2 && level < std::ssize(DifficultyWords); level++) {
        const auto& [word, name] = DifficultyWords[level];
        // For level 2 the words "2", "normal" and "n" all pass. A word that isn't a number parses
        // to an empty optional, which equals no level. First letters have to stay distinct, or the
        // earlier entry would win.
        if (ParseWholeNumber(words[1]) != level && words[1] != word && words[1] != word.substr(0, 1)) continue;
        _container.GameSettings()->SetDifficulty(static_cast<LevelDifficulty>(level));
        return HideChatAndShowAlert(WithValue(UIElement::DifficultyChanged, Localized(name)));
    }
    return Refuse(UIElement::WrongCommand);
}

bool ConsoleController::Enchant(const Words& words) {
    if (words.size() < 2 || words.size() > 3) return Refuse(UIElement::WrongCommand);
    const std::optional<int32_t> level = words.size() == 3 ? ParseWholeNumber(words[2]) : 1;
    if (!level) return Refuse(UIElement::EnchantLevel);
    const std::shared_ptr<Item> held = _player.ItemInHand();
    if (!held) return Refuse(UIElement::EnchantFailed);
    const auto named = std::ranges::find(_names.Enchants, words[1], &ConsoleNames::EnchantName::Name);
    if (named == _names.Enchants.end()) return Refuse(UIElement::WrongCommand);
    // Checked before anything is changed, so a refusal leaves the held item as it was.
    if (!Fits(*held, named->Type)) return Refuse(UIElement::EnchantFailed);

    const std::shared_ptr<Item> enchanted = held->Clone();
    const int highest = EnchantSet::GetEnchantData(named->Type).MaxLevel;
    // Levels out of range are pulled in, not refused: 0 becomes 1, and 9 becomes the highest level
    // if that is 5.
    EnchantSet::EnchantItem(*enchanted, named->Type, std::min(std::max(*level, 1), highest));
    // The whole held stack is taken out before its enchanted clone goes in, so the backpack
    // doesn't hold both. The shared pointer keeps the old item alive during the call.
    _player.Backpack().RemoveItem(*held, held->StackCount());
    Helper::TakeItemToBackpack(_player, enchanted, _container);
    return HideChatAndShowAlert(Localized(UIElement::EnchantSuccessful));
}

// A full name wins over the remembered hint. If the hints last led to a block whose name contains
// "sto", then "sto" alone picks that block, unless a block is called exactly so.
const ConsoleNames::BlockName* ConsoleController::FindItem(const std::string& name) const {
    if (name.empty()) return nullptr;
    const auto found = std::ranges::find(_names.Blocks, name, &ConsoleNames::BlockName::Name);
    if (found != _names.Blocks.end()) return &*found;
    return _firstHintItem && _firstHintItem->Name.find(name) != std::string::npos ? _firstHintItem : nullptr;
}

bool ConsoleController::SetBlock(const Words& words) {
    // The command, three coordinates and the name make five words, so a block name has to be a
    // single word.
    if (words.size() != 5) return Refuse(UIElement::WrongCommand);
    const auto cell = ConsoleWords::ParsePosition(words, 1, _player.CurrentPosWorld());
    if (!cell || cell->y < LowestSetBlock || cell->y > HighestSetBlock) return Refuse(UIElement::WrongCoordinate);
    const ConsoleNames::BlockName* block = FindItem(words[4]);
    if (!block) return Refuse(UIElement::WrongCommand);
    // The builder is made, and the world touched, only if the item may be placed in this
    // dimension.
    if (!CanPlace(block->Id) || !ConsoleBuilder(_container, block->Id, block->Decor).SetBlock(*cell))
        return Refuse(UIElement::SetBlockFailed);
    return HideChatAndShowAlert(Localized(UIElement::SetBlockSuccessful));
}

bool ConsoleController::Fill(const Words& words) {
    // Eight words leave out the mode, which then is "destroy". Wrong counts get that default too,
    // but the next line refuses them.
    const auto mode = FillWords.find(words.size() == 9 ? words[8] : "destroy");
    if (words.size() < 8 || words.size() > 9 || mode == FillWords.end()) return Refuse(UIElement::WrongCommand);
    const Vector3i origin = _player.CurrentPosWorld();
    const auto a = ConsoleWords::ParsePosition(words, 1, origin), b = ConsoleWords::ParsePosition(words, 4, origin);
    if (!a || !b) return Refuse(UIElement::WrongCoordinate);
    // The builder needs the lowest and the highest corner, while a player may type any two
    // opposite ones.
    const Vector3i from(std::min(a->x, b->x), std::min(a->y, b->y), std::min(a->z, b->z));
    const Vector3i to(std::max(a->x, b->x), std::max(a->y, b->y), std::max(a->z, b->z));
    // Subtracted in 64 bits, since far corners could overflow an int. The limit is on the
    // difference: x from 0 to 15 passes and covers 16 cells, 0 to 16 is refused. The largest box
    // thus has 16 * 16 * 16 = 4096 cells.
    if (std::max({int64_t{to.x} - from.x, int64_t{to.y} - from.y, int64_t{to.z} - from.z}) > MAX_FILL_SIZE)
        return Refuse(UIElement::FillTooBig);
    const ConsoleNames::BlockName* block = FindItem(words[7]);
    if (!block) return Refuse(UIElement::WrongCommand);
    if (!CanPlace(block->Id)) return Refuse(UIElement::FillFailed);

    using enum ConsoleBuilder::Outcome;
    const auto outcome = ConsoleBuilder(_container, block->Id, block->Decor).Fill(from, to, mode->second);
    if (outcome == Failed) return Refuse(UIElement::FillFailed);
    return HideChatAndShowAlert(
        Localized(outcome == Filled ? UIElement::FillSuccessful : UIElement::SetBlockSuccessful));
}

bool ConsoleController::Help(const Words& words) {
    if (words.size() == 1) {
        ClearConsole.Raise();
        for (const Command& command : _commands)
            ConsoleUpdate.Raise(Red(command.Word) + ": " + Localized(command.Help));
        return true;
    }
    // The word is looked up without a slash, so "/help time" works and "/help /time" is refused.
    const Command* command = words.size() == 2 ? FindCommand(words[1]) : nullptr;
    if (!command) return Refuse(UIElement::WrongCommand);
    ClearConsole.Raise();
    ConsoleUpdate.Raise(Localized(command->Help));
    PrintUsages("/" + command->Word);
    return true;
}

// --- Hints

void ConsoleController::DescriptionOnValueChanged(const std::string& text) {
    const Words words = ConsoleWords::Split(text);
    // Slashes are dropped, so "ti" and "/ti" both lead to the time command. A lone slash leaves an
    // empty key, and the hints on show stay.
    const std::string key = ReplaceAll(words[0], "/", "");
    if (key.empty()) return;
    ClearConsole.Raise();

    if (words[0] == "/setblock" && words.size() >= 5) {
        // The pointer is used unchecked, which holds as long as the table keeps "setblock" and
        // "fill" in it.
        ConsoleUpdate.Raise(FindCommand(key)->Usage);
        return PrintHintItems(words[4]);
    }
    if (words[0] == "/fill" && words.size() >= 8) {
        ConsoleUpdate.Raise(FindCommand(key)->Usage);
        // The eighth word is the block's name and gets matching names; a ninth is the mode and
        // gets the list of modes.
        return words.size() == 8 ? PrintHintItems(words[7])
                                 : ConsoleUpdate.Raise(Localized(UIElement::FillCommandMethods));
    }
    if (words.size() > 1) {
        PrintUsages(words[0]);
    } else {
        for (const Command& command : _commands)
            if (command.Word.starts_with(key)) ConsoleUpdate.Raise(Red(command.Word) + ": " + Localized(command.Help));
    }
    if (words[0] == "/enchant") PrintHintEnchants(words.size() > 1 ? words[1] : "");
}

// Usages are picked by prefix, the note on coordinates by the whole word: "/fi" prints the usage
// of /fill, "/fill" prints the note as well.
void ConsoleController::PrintUsages(const std::string& firstWord) {
    for (const Command& command : _commands) {
        if (command.Usage.starts_with(firstWord)) ConsoleUpdate.Raise(command.Usage);
        if (command.TakesCoordinates && firstWord == "/" + command.Word)
            ConsoleUpdate.Raise(Localized(UIElement::ConsoleExclamationMarkMessage));
    }
}

void ConsoleController::PrintHintEnchants(const std::string& typed) {
    const std::shared_ptr<Item> held = _player.ItemInHand();
    if (!held) return;
    // An empty text is found in each name, so before anything is typed all enchantments that fit
    // the held item are listed.
    for (const auto& [name, type] : _names.Enchants)
        if (name.find(typed) != std::string::npos && Fits(*held, type)) ConsoleUpdate.Raise(Highlighted(name, typed));
}

void ConsoleController::PrintHintItems(const std::string& typed) {
    if (typed.empty()) return;
    const ConsoleNames::BlockName* firstPlain = nullptr;
    for (const ConsoleNames::BlockName& block : _names.Blocks) {
        if (block.Name.find(typed) == std::string::npos) continue;
        ConsoleUpdate.Raise(Highlighted(block.Name, typed));
        // Only a block with decor 0 is remembered, so a part of a name stands for the plain
        // variant.
        if (!firstPlain && block.Decor == 0) firstPlain = &block;
    }
    // Without such a match the earlier block stays remembered, and FindItem therefore tests the
    // typed text against its name again. The pointer leads into _names, which is const, so it
    // stays valid.
    if (firstPlain) _firstHintItem = firstPlain;
}

}  // namespace Vantor::Cubora
