/*
 * Wires the buttons of three menu panels to where they lead and to the two analytics services. The
 * panels share two helpers: LeadToPanel for a plain jump, and LeadToCatalogue for a jump that
 * carries a filled-in request for shared worlds. Both set up the link first and then hand the
 * button to ReportClicks. The buttons are bound by name in Fields and dereferenced in OnCreate, so
 * the binding has to be done before OnCreate runs.
 */
#include "ui/menu/modes/ModePanel.h"

#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "shared/util/EnumNames.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(GameModePanel);
REGISTER_COMPONENT(MultiplayerModePanel);
REGISTER_COMPONENT(MinigameModePanel);

// The last page of the first request: LeadToCatalogue asks for pages 1 to 100.
constexpr int FirstCataloguePage = 100;  // worlds

void ModePanel::LeadToPanel(Engine::Button& button, PanelType type, Report report) {
    Menus::Link(*this, button, type);
    ReportClicks(button, report);
}

void ModePanel::LeadToCatalogue(Engine::Button& button, GameMode gameMode, SharedWorldSortType category,
                                Report report) {
    // The lambda copies the mode and category, since it is called after this method has returned.
    // It makes a new options object each time it runs, so one visit's options aren't shared with
    // the next.
    Menus::Link(*this, button, PanelType::WorldsBannersPanel, [=] {
        auto options = std::make_shared<WorldsPanelOptions>();
        options->GameMode = gameMode;
        options->SharedWorlds = {
            .Category = ToString(category), .PageStartIndex = 1, .PageEndIndex = FirstCataloguePage};
        return options;
    });
    ReportClicks(button, report);
}

void ModePanel::ReportClicks(Engine::Button& button, Report report) {
    // The report is captured by value because the caller's braces-built Report is gone by the time
    // of a click.
    button.clicked.Add(this, [report] {
        GameAnalyticsController::Instance().SendBigButtonClicked(report.bigButton);
        FirebaseAnalyticsController::Instance().SendButtonType(report.mainButton);
    });
}

void GameModePanel::Fields(Engine::FieldList& fields) {
    fields("singleplayerButton", _singleplayerButton)("multiplayerButton", _multiplayerButton);
    fields("languageButton", _languageButton);
}

void GameModePanel::OnCreate() {
    LeadToPanel(*_singleplayerButton, PanelType::SingleplayerModePanel,
                {BigButtonType::Singleplayer, MainButtons::SinglePlayer});
    // The target is chosen once, at creation. Without a server the button skips the multiplayer
    // choices and leads straight to the nearby worlds, yet the click is reported under the same
    // names.
    LeadToPanel(*_multiplayerButton,
                Menus::HasServer() ? PanelType::MultiplayerModePanel : PanelType::NearbyWorldsPanel,
                {BigButtonType::Multiplayer, MainButtons::MultiPlayer});
    // Linked directly, not through LeadToPanel, so this button sends no click report.
    Menus::Link(*this, *_languageButton, PanelType::LanguagePanel);
}

void MultiplayerModePanel::Fields(Engine::FieldList& fields) {
    fields("spectatorButton", _spectatorButton)("minigamesButton", _minigamesButton)("nearbyButton", _nearbyButton);
}

void MultiplayerModePanel::OnCreate() {
    LeadToCatalogue(*_spectatorButton, GameMode::Multiplayer, SharedWorldSortType::EditorsChoice,
                    {BigButtonType::MultiplayerPublicWorlds, MainButtons::MultilayerWorlds});
    LeadToPanel(*_minigamesButton, PanelType::MinigameModePanel,
                {BigButtonType::MultiplayerMinigames, MainButtons::MiniGames});
    // Like the language button, this one is linked without a report.
    Menus::Link(*this, *_nearbyButton, PanelType::NearbyWorldsPanel);
}

void MinigameModePanel::Fields(Engine::FieldList& fields) {
    fields("snowballfightButton", _snowballfightButton)("eggwarsButton", _eggwarsButton)("bedwarsButton",
                                                                                         _bedwarsButton);
}

void MinigameModePanel::OnCreate() {
    // The three minigames differ only in category and report names; each opens the same catalogue
    // panel in multiplayer mode.
    LeadToCatalogue(*_snowballfightButton, GameMode::Multiplayer, SharedWorldSortType::SnowballFight,
                    {BigButtonType::MultiplayerSnowballFight, MainButtons::SnowBallFight});
    LeadToCatalogue(*_eggwarsButton, GameMode::Multiplayer, SharedWorldSortType::EggWars,
                    {BigButtonType::MultiplayerEggWars, MainButtons::EggWars});
    LeadToCatalogue(*_bedwarsButton, GameMode::Multiplayer, SharedWorldSortType::BedWars,
                    {BigButtonType::MultiplayerBedWars, MainButtons::BedWars});
}

}  // namespace Vantor::Cubora
