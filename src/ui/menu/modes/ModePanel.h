#pragma once
#include "engine/ui/Selectable.h"
#include "services/analytics/ReportNames.h"
#include "shared/types/SharedWorldSortType.h"
#include "ui/Panel.h"
#include "ui/menu/worlds/WorldsPanelOptions.h"

namespace Vantor::Cubora {

// A step in the menu's tree of choices: big buttons, with the coins and the main menu around them.
class ModePanel : public Panel {
protected:
    // The button's names with the two analytics services.
    struct Report {
        BigButtonType bigButton;
        MainButtons mainButton;
    };

    explicit ModePanel(PanelType type) : Panel(type, {PanelType::CoinsPanel, PanelType::MainMenuPanel}) {}

    void LeadToPanel(Engine::Button& button, PanelType type, Report report);
    void LeadToCatalogue(Engine::Button& button, GameMode gameMode, SharedWorldSortType category, Report report);

private:
    void ReportClicks(Engine::Button& button, Report report);
};

// The menu's first panel.
class GameModePanel : public ModePanel {
public:
    GameModePanel() : ModePanel(PanelType::GameModePanel) {}
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

private:
    Engine::Ref<Engine::Button> _singleplayerButton, _multiplayerButton, _languageButton;
};

class MultiplayerModePanel : public ModePanel {
public:
    MultiplayerModePanel() : ModePanel(PanelType::MultiplayerModePanel) {}
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

private:
    Engine::Ref<Engine::Button> _spectatorButton, _minigamesButton, _nearbyButton;
};

class MinigameModePanel : public ModePanel {
public:
    MinigameModePanel() : ModePanel(PanelType::MinigameModePanel) {}
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

private:
    Engine::Ref<Engine::Button> _snowballfightButton, _eggwarsButton, _bedwarsButton;
};

}  // namespace Vantor::Cubora
