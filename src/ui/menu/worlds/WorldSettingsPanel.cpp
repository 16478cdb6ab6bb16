/*
 * Runs one panel that either sets up a new world or edits a saved one. Open puts a record into the
 * options, draws or reads the seed, and brings the controls in line; after that, changes to game
 * type and daylight go straight into that record. A new world is finished by CreateWorld, which
 * collects the remaining choices and hands the record to the network, while an edited one is
 * serialized on a change of game type and again in Close. Deletion empties the options' record
 * first, which is how Close knows to save nothing.
 */
#include "ui/menu/worlds/WorldSettingsPanel.h"

#include <fmt/format.h>
#include <algorithm>

#include "common/PathHelper.h"
#include "common/WholeNumber.h"
#include "engine/text/UpperCase.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/p2p/INetworkContainer.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/GameServices.h"
#include "shared/types/PlayerData.h"
#include "shared/util/EnumNames.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "ui/widgets/PlainCharacters.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/DataCache.h"
#include "world/persistence/ISaveManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WorldSettingsPanel);

constexpr size_t SeedDigits = 10;

// Compares pure names, because WorldName as stored is built from the name and the world's id (see
// OnWorldNameEdited) and would not match what the player typed.
static bool IsNameTaken(const std::string& name) {
    return std::ranges::any_of(IServiceLocator::Current().DataCache()->GetGameDatas(), [&](const auto& game) {
        return PathHelper::GetPureName(game->WorldData.WorldName) == name;
    });
}

// One that no world has, unless most are taken.
static std::string RandomWorldName() {
    constexpr int Attempts = 20;
    std::string name;
    // Stops at the first free name. After twenty taken ones the last draw is kept, so callers must
    // live with a duplicate.
    for (int i = 0; i < Attempts && (name.empty() || IsNameTaken(name)); i++)
        name = IServiceLocator::Current().LocalizationController()->GetRandomWorldName();
    return name;
}

// "My World_0", or with the first number that no world has.
static std::string DefaultWorldName() {
    // Needs no limit, since saved worlds are finite: with numbers 0 and 1 taken, the third pass
    // returns 2.
    for (int number = 0;; number++) {
        std::string name = fmt::format("{0}_{1}", Localized(UIElement::MyWorld), number);
        if (!IsNameTaken(name)) return name;
    }
}

// Full stacks tell of a player who fetches things from creative mode.
static void ReportGameTypeChange(GameData& game, GameType gameType) {
    bool isNewPlayer = false;
    const auto player = game.GetOwnPlayerData(isNewPlayer);
    const auto fullStacks = std::ranges::count_if(player->InventoryItems, [](const ItemData& stack) {
        // Furniture is never looked up and so never counts. An item whose MaxStackCount is 1
        // counts as a full stack with a single piece; 63 of 64 does not.
        const auto kind = stack.ItemId == ItemId::Furniture ? nullptr : ItemSet::GetItem(stack.ItemId, stack.DecorId);
        return kind && stack.StackCount == kind->MaxStackCount;
    });
    FirebaseAnalyticsController::Instance().SendWorldTypeChanged(ToString(game.WorldData.SharedInfo.SharingType),
                                                                 ToString(game.WorldData.GameType), ToString(gameType),
                                                                 int(fullStacks));
}

void WorldSettingsPanel::ShowToCreate(GameType gameType) {
    auto options = std::make_shared<WorldSettings>();
    options->GameType = gameType;
    UIManager::Instance().Show(PanelType::WorldSettingsPanel, std::move(options));
}

void WorldSettingsPanel::ShowToEdit(std::shared_ptr<GameData> world) {
    auto options = std::make_shared<WorldSettings>();
    options->Mode = WorldSettingsPanelMode::Edit;
    options->GameType = world->WorldData.GameType;
    options->GameData = std::move(world);
    UIManager::Instance().Show(PanelType::WorldSettingsPanel, std::move(options));
}

void WorldSettingsPanel::Fields(Engine::FieldList& fields) {
    fields("header", _header)("createButton", _createButton)("deleteButton", _deleteButton);
    fields("worldNameField", _worldNameField)("randomWorldNameButton", _randomWorldNameButton)("wrongWorldName",
                                                                                               _wrongWorldName);
    fields("seedField", _seedField)("seedPencil", _seedPencil)("seedContainer", _seedContainer);
    fields("survivalToggle", _survivalToggle)("creativeToggle", _creativeToggle)("gameTypeDescription",
                                                                                 _gameTypeDescription);
    fields("worldTypeSlider", _worldTypeSlider)("worldTypeContainer", _worldTypeContainer);
    fields("alwaysDaySlider", _alwaysDaySlider)("alwaysDayContainer", _alwaysDayContainer);
    fields("lakesToggle", _lakesToggle)("villagesToggle", _villagesToggle)("decorationsContainer",
                                                                           _decorationsContainer);
    fields("difficulty", _difficulty)("difficultyText", _difficultyText);
}

void WorldSettingsPanel::OnCreate() {
    RefuseSurrogates(*_worldNameField);
    _worldNameField->valueChanged.Add(this, [this](const std::string&) { _wrongWorldName->SetText(""); });
    _worldNameField->endEdit.Add(this, [this](const std::string& name) { OnWorldNameEdited(name); });
    _randomWorldNameButton->clicked.Add(this, [this] { OnWorldNameEdited(RandomWorldName()); });
    _seedField->valueChanged.Add(this, &WorldSettingsPanel::OnSeedChanged);
    _seedField->endEdit.Add(this, [this](const std::string&) { ShowSeed(); });
    _difficulty->valueChanged.Add(this, &WorldSettingsPanel::OnDifficultyChanged);
    _survivalToggle->valueChanged.Add(this, [this](bool on) {
        if (on) SetGameType(GameType::Survival);
    });
    _creativeToggle->valueChanged.Add(this, [this](bool on) {
        if (on) SetGameType(GameType::Creative);
    });
    _worldTypeSlider->valueChanged.Add(this, [this](float) { OnWorldTypeChanged(); });
    _alwaysDaySlider->valueChanged.Add(this,
                                       [this](float value) { _options->GameData->WorldData.AlwaysDay = value == 1; });
    _createButton->clicked.Add(this, [this] { CreateWorld(_worldNameField->GetText()); });
    _deleteButton->clicked.Add(this, &WorldSettingsPanel::OnDeletePressed);
}

// --- Opening and closing

void WorldSettingsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    _options = Options<WorldSettings>();
    if (!_options) _options = std::make_shared<WorldSettings>();
    _header->SetText(Localized(Creates() ? UIElement::NewWorldHeader : UIElement::EditWorld));
    Menus::SetShown(*_createButton, Creates());
    Menus::SetShown(*_deleteButton, !Creates());
    _seedField->SetInteractable(Creates());
    _seedPencil->SetActive(Creates());
    // Moved silently, then handled by hand, so lakes and villages from an earlier opening are
    // cleared even if the slider already stood at zero.
    _worldTypeSlider->SetValueSilently(0);
    OnWorldTypeChanged();
    // Either branch leaves a record in GameData and a number in _seed; the steps below read them,
    // so they must come after.
    Creates() ? OpenNewWorld() : OpenSavedWorld();

    const WorldData& world = _options->GameData->WorldData;
    _openingSeed = _seed;
    ShowSeed();
    _seedContainer->SetActive(!world.SharedInfo.IsDownloaded);
    _wrongWorldName->SetText("");
    _alwaysDaySlider->SetValueSilently(world.AlwaysDay);
    (_options->GameType == GameType::Creative ? _creativeToggle : _survivalToggle)->SetOn(true);
    // Needed although a toggle was just set: SetGameType returns at once when the type is
    // unchanged, which it is here, and so refreshes nothing.
    ShowGameType();
    _difficulty->SetValueSilently(float(IServiceLocator::Current().GameSettings()->Difficulty()));
    OnDifficultyChanged(_difficulty->Value());
    if (Creates() && _options->GameType == GameType::Creative) NotifyAboutCreative();
}

void WorldSettingsPanel::OpenNewWorld() {
    _options->GameData = std::make_shared<GameData>();
    _options->GameData->WorldData.GameType = _options->GameType;
    OnWorldNameEdited(RandomWorldName());
    _seed = RandomManager::Next(INT32_MIN, INT32_MAX);
}

void WorldSettingsPanel::OpenSavedWorld() {
    const WorldData& world = Engine::Need(_options->GameData.get()).WorldData;
    _worldNameField->SetText(PathHelper::GetPureName(world.WorldName));
    _seed = static_cast<int32_t>(world.RandomSeed);
    // Going back to creative is no news for a survival world that was creative before, so its
    // notice is switched off.
    if (world.WasCreative && _options->GameType == GameType::Survival) _options->NotifyAboutCreativeLimitations = false;
}

void WorldSettingsPanel::Close(bool bySystemButton) {
    if (!IsOpen()) return;
    // Must come before SerializeWorld: ending the edit runs OnWorldNameEdited, which puts the name
    // into the record.
    _worldNameField->Deactivate();  // a name that is still being typed counts
    Panel::Close(bySystemButton);
    if (Creates() || !_options->GameData) return;
    IServiceLocator::Current().SaveManager()->SerializeWorld(*_options->GameData);
    // The panel's own message has gone with it.
    if (!_wrongWorldName->GetText().empty()) Menus::ShowPopUp(UIElement::WorldNameErrorEngine);
}

// --- Choices

// Tells whether the name will do.
bool WorldSettingsPanel::OnWorldNameEdited(std::string worldName) {
    // CheckName may shorten its argument, so emptiness is tested afterwards: a name of blanks
    // passes the check, becomes empty and is refused.
    const bool accepted = WorldHelper::CheckName(worldName) && !worldName.empty();
    _worldNameField->SetText(worldName);
    // Set after the field, whose valueChanged handler blanks this message.
    _wrongWorldName->SetText(accepted ? "" : Localized(UIElement::WorldNameErrorEngine));
    if (accepted && !Creates()) {
        WorldData& world = _options->GameData->WorldData;
        world.WorldName = PathHelper::GetComplexDirName(worldName, world.WorldId);
    }
    return accepted;
}

// What is no number brings back the one that was offered.
void WorldSettingsPanel::OnSeedChanged(const std::string& seed) {
    // The limit grows by one for a minus sign: "12345678901" is cut to "1234567890",
    // "-12345678901" to "-1234567890".
    _seed = ParseWholeNumber(seed.substr(0, SeedDigits + seed.starts_with('-'))).value_or(_openingSeed);
}

void WorldSettingsPanel::ShowSeed() {
    // Silent, or rewriting the text would run OnSeedChanged.
    _seedField->SetTextSilently(std::to_string(_seed));
}

void WorldSettingsPanel::OnDifficultyChanged(float value) {
    constexpr UIElement Names[] = {UIElement::Peaceful, UIElement::Easy, UIElement::Normal, UIElement::Hard};
    const auto level = static_cast<size_t>(value);
    // Takes effect in the game settings at once, even if the panel is left without creating a
    // world. Slider value 2 stores level 2 and shows Normal; a level beyond the four names is
    // labelled Easy.
    IServiceLocator::Current().GameSettings()->SetDifficulty(static_cast<LevelDifficulty>(level));
    _difficultyText->SetText(fmt::format("{0}: {1}", Localized(UIElement::Difficulty),
                                         Localized(level < std::size(Names) ? Names[level] : UIElement::Easy)));
}

bool WorldSettingsPanel::IsFlat() const {
    return static_cast<WorldType>(_worldTypeSlider->Value()) == WorldType::Flat;
}

void WorldSettingsPanel::OnWorldTypeChanged() {
    // Flat worlds are creative only. This reaches SetGameType through the toggle, and picking
    // survival there moves the slider back to zero, so each control corrects the other.
    if (IsFlat()) _creativeToggle->SetOn(true);
    _decorationsContainer->SetActive(IsFlat());
    _lakesToggle->SetOn(false);
    _villagesToggle->SetOn(false);
}

void WorldSettingsPanel::SetGameType(GameType gameType) {
    // The new type is stored before anything else happens, so a call that comes back through the
    // toggles or the slider ends here.
    if (std::exchange(_options->GameType, gameType) == gameType) return;
    GameData& game = *_options->GameData;
    // Must stay ahead of the next line, since the report reads the old type from the record.
    ReportGameTypeChange(game, gameType);
    game.WorldData.GameType = gameType;
    if (gameType == GameType::Survival) {
        // Not silent: the sliders' handlers must reset AlwaysDay in the record and hide the flat
        // world's decorations.
        _alwaysDaySlider->SetValue(0);
        _worldTypeSlider->SetValue(0);
    } else {
        NotifyAboutCreative();
    }
    ShowGameType();
    if (Creates()) return;
    GameAnalyticsController::Instance().SendGameTypeChanged(game);
    IServiceLocator::Current().SaveManager()->SerializeWorld(game);
}

void WorldSettingsPanel::ShowGameType() {
    const bool creative = _options->GameType == GameType::Creative;
    _gameTypeDescription->SetText(Localized(creative ? UIElement::CreativeDescription : UIElement::SurviveDescription));
    _alwaysDayContainer->SetActive(creative);
    _worldTypeContainer->SetActive(creative && Creates());
}

void WorldSettingsPanel::NotifyAboutCreative() {
    // The flag is cleared first, so the notice comes at most once for these options, and not later
    // if the services were unavailable this time.
    if (std::exchange(_options->NotifyAboutCreativeLimitations, false) && GameServices::Instance().IsAvailable())
        Menus::ShowNotice(UIElement::LockAchievements, Localized(UIElement::Continue), true);
}

// --- Creating and deleting

void WorldSettingsPanel::CreateWorld(std::string worldName) {
    IServiceLocator& locator = IServiceLocator::Current();
    // CheckName tidies worldName in place, so the string used below is already the tidied one.
    // Blanks alone get a default name instead of the refusal OnWorldNameEdited would give.
    const bool onlyBlanks = WorldHelper::CheckName(worldName) && worldName.empty();
    if (onlyBlanks) worldName = DefaultWorldName();
    if (!locator.MenuInjected() || !OnWorldNameEdited(worldName)) return;
    UIManager::Instance().LoadingScreenPanel().OpenBlocker();

    const std::shared_ptr<GameData> game = _options->GameData;
    WorldData& world = game->WorldData;
    // The toggles count only for flat worlds. Flat with lakes on and villages off gets water and
    // lava lakes but neither dungeons nor villages; an endless world gets them all.
    const bool endless = !IsFlat(), lakes = endless || _lakesToggle->IsOn();
    world.LevelDifficulty = static_cast<LevelDifficulty>(_difficulty->Value());
    world.WorldType = endless ? WorldType::Endless : WorldType::Flat;
    world.RandomSeed = _seed;
    world.GeneratorVersion = WorldHelper::ChosenOptionsVersion;
    world.GeneratorData = {.UseDecorations = true,
                           .UseDungeons = endless,
                           .UseWaterLakes = lakes,
                           .UseLavaLakes = lakes,
                           .UseVillages = endless || _villagesToggle->IsOn()};
    // Comes after the options are filled in and before the record is passed on, so that the
    // locator and the network receive a finished world.
    WorldHelper::CompleteNewWorld(*game, worldName);
    locator.SetGameData(game);
    locator.Network()->CreateWorld(*game);
    FirebaseAnalyticsController::Instance().SendWorldCreated(*game, CreateWorldSource::Created_User);
}

// `onDone` is called without a test and must be set; `onBegin` may be empty. `onDone` is skipped
// when the menu is gone by the time the deletion reports back.
void WorldSettingsPanel::AskToDelete(std::shared_ptr<GameData> world, Deletion deletion) {
    const std::string name = Engine::UpperCase(PureWorldNameHelper::GetPureWorldName(world->WorldData));
    // The flag is shared so that copies of this callback see the same one, and a second press does
    // not start another deletion.
    auto onYes = [world, deletion, begun = std::make_shared<bool>(false)] {
        if (std::exchange(*begun, true)) return;
        if (deletion.onBegin) deletion.onBegin();
        WorldHelper::DeleteData(*world, [deletion](bool) {
            if (IServiceLocator::Current().MenuInjected()) deletion.onDone();
        });
    };
    Menus::AskToDelete(ReplaceAll(Localized(UIElement::DeleteTextWorld), "%", name), onYes, deletion.onCancel);
}

void WorldSettingsPanel::OnDeletePressed() {
    // The record outlives this step because AskToDelete holds its own pointer to the world.
    auto forget = [options = _options] { options->GameData = nullptr; };  // or closing would write it back
    auto leave = [] {
        GoBack();
        GoBack();
    };
    AskToDelete(_options->GameData, {.onBegin = forget, .onDone = leave});
}

}  // namespace Vantor::Cubora
