/*
 * Declares the panel that lies over the running game and ties its inner widgets to one player. The
 * widgets are held as engine references, while the player reaches it through the options given to
 * Open. The private methods split the work by subject: following the session, the player and
 * digging, showing or hiding single buttons, and handling chat and resurrection requests.
 */
#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"
#include "ui/Panel.h"
#include "ui/hud/HudWorld.h"
#include "ui/hud/PlayerHUDPanelOptions.h"

namespace Vantor::Cubora {

// These types appear here only behind pointers, references and engine handles, so a declaration is
// enough. HudWorld is a member by value and needs its full header.
struct ActionButtonPanelOptions;
class ControlsPanel;
class HudTopRight;
class IVehicle;
struct MinigameResurrectPanelOptions;
class PlayerFocus;
class ProgressBar;
class SeasonEventsTradeButton;
class StatsPanel;

// What lies over the world while the player plays. The local player opens it with PlayerHUDPanelOptions.
class PlayerHUDPanel : public Panel {
public:
    PlayerHUDPanel();

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    void AdjustForScreen() override;

    ControlsPanel& Controls() const;
    // Throws until it was opened.
    IClientPlayerController& Player() const;

protected:
    // Each has its own time and options.
    void OpenInnerPanels() override {}

private:
    void FollowSession();
    void FollowPlayer();
    void FollowDigging();
    void CloseInner(PanelType type);
    void ShowHotbar(bool shown);
    void ShowActionButton(const std::shared_ptr<ActionButtonPanelOptions>& options);
    void ShowPotionsButton(bool shown);
    void CheckCrosshair();
    void CheckButtons();
    void CheckEventButton();
    void OnVehicleChanged(IVehicle* previous, IVehicle* current);
    void OnSaddledChanged(bool saddled);

    void OnChatStatusChange();
    void ShowMiniChatSoon();
    // A routine, so its body can wait between steps without holding up the frame.
    Engine::Routine ShowMiniChat();
    void OnResurrectRequest(std::shared_ptr<MinigameResurrectPanelOptions> options);
    void CancelResurrection();

    Engine::Ref<Engine::RectTransform> _topLeftRect;
    Engine::Ref<StatsPanel> _statsViewer;
    Engine::Ref<HudTopRight> _topRight;
    Engine::Ref<ControlsPanel> _controlsViewer;
    Engine::Ref<Engine::Button> _chatButton, _potionsButton, _consoleButton;
    Engine::Ref<SeasonEventsTradeButton> _eventTradeButton;  // may be left out
    Engine::Ref<Engine::SceneObject> _fpsContainer, _minigameStatsRoom;
    Engine::Ref<Engine::Image> _crosshair;
    Engine::Ref<PlayerFocus> _destructionIndicator;
    Engine::Ref<ProgressBar> _horseJumpStrengthBar;

    HudWorld _world;
    Engine::Ref<IClientPlayerController> _player;
    std::shared_ptr<MinigameResurrectPanelOptions> _resurrectPanelOptions;  // while one is awaited
    // Subscriptions belong to the Subscriber they were added with. Two separate ones let those for
    // riding and those for death be dropped as groups, without touching each other or the panel's
    // own.
    Engine::Subscriber _whileRiding, _whileDead;
};

}  // namespace Vantor::Cubora
