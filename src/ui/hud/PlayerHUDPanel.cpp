/*
 * Runs the main screen of the game: it opens and closes the panels around it and passes the player
 * on to them. What belongs to the session is subscribed once in OnCreate; what belongs to the
 * player is subscribed on each Open under WhileOpen(). Two further owners live shorter:
 * _whileRiding for the current horse and _whileDead for a pending resurrection. Most parts are set
 * from the present state first and then follow an event, because an event reports only later
 * changes. The player comes with the options of Open, so Player() must not be called before that.
 */
#include "ui/hud/PlayerHUDPanel.h"

#include "entities/IVehicle.h"
#include "entities/catalogue/animals/Horse.h"
#include "entities/effects/IEffectManager.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/UIElement.h"
#include "network/minigames/EggWarsManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/HandsController.h"
#include "player/avatar/input/MoveControlButtonsPlayer.h"
#include "player/avatar/input/PlayerFocus.h"
#include "player/building/BuildManager.h"
#include "services/season/SeasonEventsController.h"
#include "ui/UIManager.h"
#include "ui/hud/ActionButtonPanelOptions.h"
#include "ui/hud/ControlsPanel.h"
#include "ui/hud/HudOptions.h"
#include "ui/hud/HudTopRight.h"
#include "ui/hud/SeasonEventsTradeButton.h"
#include "ui/hud/StatsPanel.h"
#include "ui/widgets/ProgressBar.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PlayerHUDPanel);

static IGameSettings& HudSettings() {
    return *IServiceLocator::Current().GameSettings();
}

// Some panels may be missing from the game; asking for one of those does nothing instead of
// failing.
static void ShowIfPresent(PanelType type, PanelOptionsPtr options = nullptr) {
    if (UIManager::HasPanel(type)) UIManager::Instance().Show(type, std::move(options));
}

static void ShowMinigameStats(MinigameStatsState state) {
    auto options = std::make_shared<MinigameStatsPanelOptions>();
    options->State = state;
    ShowIfPresent(PanelType::MinigameStatsPanel, std::move(options));
}

static void CloseIfOpen(PanelType type) {
    if (UIManager::Instance().IsOpen(type)) UIManager::Instance().GetPanel(type)->Close(false);
}

PlayerHUDPanel::PlayerHUDPanel()
    : Panel(PanelType::PlayerHUDPanel, {PanelType::HotbarPanel, PanelType::ActionButtonPanel, PanelType::TeamsPanel,
                                        PanelType::DamagePanel, PanelType::MinigameResurrectPanel}) {}

void PlayerHUDPanel::Fields(Engine::FieldList& fields) {
    fields("topLeftRect", _topLeftRect)("statsViewer", _statsViewer)("topRight", _topRight);
    fields("controlsViewer", _controlsViewer)("fpsContainer", _fpsContainer)("crosshair", _crosshair);
    fields("minigameStatsRoom", _minigameStatsRoom);
    fields("chatButton", _chatButton)("potionsButton", _potionsButton)("consoleButton", _consoleButton);
    fields("destructionIndicator", _destructionIndicator)("horseJumpStrengthBar", _horseJumpStrengthBar);
    // The button may be missing from the template, so _eventTradeButton is checked for null before
    // use.
    fields.Optional("eventTradeButton", _eventTradeButton);
}

ControlsPanel& PlayerHUDPanel::Controls() const {
    return *_controlsViewer;
}

IClientPlayerController& PlayerHUDPanel::Player() const {
    return *_player;
}

void PlayerHUDPanel::OnCreate() {
    _world = HudWorld::Current();
    _minigameStatsRoom->SetActive(_world.Minigame);
    _chatButton->clicked.Add(this, [] { UIManager::Instance().Show(PanelType::ChatPanel); });
    _consoleButton->clicked.Add(this, [] { UIManager::Instance().Show(PanelType::ConsolePanel); });
    _potionsButton->clicked.Add(this, [this] {
        auto options = std::make_shared<EffectsPanelOptions>();
        // The effects are fetched at the click, so they are those of the player the panel has by
        // then.
        options->Effects = _player->PlayerMob().Effects();
        UIManager::Instance().Show(PanelType::EffectsPanel, std::move(options));
    });
    CheckButtons();
    FollowSession();
}

void PlayerHUDPanel::FollowSession() {
    IServiceLocator& locator = IServiceLocator::Current();
    if (_world.Minigame) {
        ShowMinigameStats(MinigameStatsState::Stats);
        Engine::Need(locator.Network()->MultiplayerManager())
            .ResurrectRequest.Add(this, &PlayerHUDPanel::OnResurrectRequest);
    }
    Peer2PeerManager& peers = Engine::Need(locator.Network()->Peer2PeerManager());
    // A peer session can start and stop while the world is being played, so the chat, the buttons
    // and the weather are adjusted on the spot. ShowMiniChatSoon does nothing while this panel is
    // closed.
    peers.Peer2PeerStarted.Add(this, [this] {
        ShowMiniChatSoon();
        CheckButtons();
        _topRight->HideWeather();
    });
    peers.Peer2PeerStoped.Add(this, [this] {
        CloseIfOpen(PanelType::MiniChatPanel);
        CheckButtons();
        _topRight->CheckTopRightGroup();
    });
    locator.SeasonEvents()->Initialized.Add(this, [this](SeasonEventType) { CheckEventButton(); });
    // These subscriptions do not end with Close, so they are dropped when the game is left.
    locator.EjectedGame().Subscribe(this, [this] { DropSubscriptions(); });
}

// --- Opening and closing

void PlayerHUDPanel::Open(PanelOptionsPtr options) {
    // Opening again without such options keeps the earlier player. The first opening has to bring
    // one, as the code below dereferences it.
    if (auto given = OptionsAs<PlayerHUDPanelOptions>(options)) _player = given->Player;
    Panel::Open(std::move(options));
    // A resurrection still pending from before takes the hotbar's place, so leaving and reopening
    // the HUD does not lose it.
    if (_resurrectPanelOptions) {
        UIManager::Instance().Show(PanelType::MinigameResurrectPanel, _resurrectPanelOptions);
    } else {
        ShowHotbar(!_player->Deceased());
    }
    _fpsContainer->SetActive(HudSettings().FPSIndicator());
    FollowPlayer();
    FollowDigging();
    if (_world.Minigame) {
        ShowIfPresent(PanelType::TeamsPanel);
        ShowMinigameStats(MinigameStatsState::Show);
    } else if (!_world.Creative) {
        _statsViewer->Open(_player->PlayerStats());
    }
    _controlsViewer->Open(*_player);
    // Spectators are left out because their mini chat depends on the chat setting, which
    // OnChatStatusChange applies at the end of this method.
    if (_world.Hosted || (_world.Multiplayer && _world.Type != MultiplayerType::Spectator)) ShowMiniChatSoon();
    _topRight->Open(*_player);
    CheckEventButton();

    IServiceLocator::Current().World()->WorldBuilded.Subscribe(WhileOpen(),
                                                               [this] { _topRight->CheckTopRightGroup(); });
    HudSettings().OnChatStatusChange.Add(WhileOpen(), [this] { OnChatStatusChange(); });
    OnChatStatusChange();
}

void PlayerHUDPanel::FollowPlayer() {
    PlayerMob& body = _player->PlayerMob();
    IEffectManager& effects = Engine::Need(body.Effects());
    ShowPotionsButton(!effects.Potions().empty());
    // The event's last argument is the number of active effects, so the button goes when it
    // reaches 0.
    effects.PotionEffectChanged.Add(WhileOpen(),
                                    [this](Potion&, bool, int activeNumber) { ShowPotionsButton(activeNumber > 0); });

    ShowActionButton(_player->ActionButtonPanelOptions());
    _player->ActionButtonStateChanged.Add(WhileOpen(), [this](const auto& options) { ShowActionButton(options); });

    CheckCrosshair();
    _player->CrosshairEnabled.Add(WhileOpen(), [this](bool) { CheckCrosshair(); });
    Engine::Need(_player->Camera()).CamTypeChanged.Add(WhileOpen(), [this](int) { CheckCrosshair(); });

    _player->DeceasedChanged.Add(WhileOpen(), [this](bool deceased) { ShowHotbar(!deceased); });
    // The event does not fire for a player who is already riding, so the present vehicle is passed
    // in by hand with no previous one.
    OnVehicleChanged(nullptr, body.Vehicle());
    body.VehicleChanged.Add(WhileOpen(),
                            [this](IVehicle* previous, IVehicle* current) { OnVehicleChanged(previous, current); });
}

void PlayerHUDPanel::FollowDigging() {
    BuildManager& digging = Engine::Need(_player->BuildManager());
    digging.OnDigStart.Add(WhileOpen(), [this](float duration) {
        // The setting is read at the start of each dig, so a change takes effect with the next
        // block. In creative worlds the indicator is not started.
        if (_world.Creative || !HudSettings().BlockDestructionIndicator()) return;
        _destructionIndicator->GetObject().SetActive(true);
        _destructionIndicator->StartDig(duration);
    });
    digging.OnDigStop.Add(WhileOpen(), [this] { _destructionIndicator->StopDig(); });
    _player->PlayerStats()->PlayerDied.Add(WhileOpen(), [this](DamageType) { _destructionIndicator->ForceStopDig(); });
}

void PlayerHUDPanel::Close(bool bySystemButton) {
    // A drawn bow is let down.
    if (_player && _player->Camera()) _player->Camera()->OnBow(false, 1);
    if (_player && _player->HandsController()) _player->HandsController()->PlayBowShootAnimation(false, 0);
    if (_world.Minigame) ShowMinigameStats(MinigameStatsState::Hide);
    CloseIfOpen(PanelType::MiniChatPanel);
    _topRight->Close();
    _controlsViewer->ControlButtons().ResetButtonsState();
    _destructionIndicator->ForceStopDig();
    // The horse is not followed under WhileOpen(), so its subscriptions are dropped here. The next
    // Open subscribes again through FollowPlayer.
    _whileRiding.DropSubscriptions();
    Panel::Close(bySystemButton);
}

void PlayerHUDPanel::AdjustForScreen() {
    _controlsViewer->ShiftControls();
}

// --- What shows

void PlayerHUDPanel::CloseInner(PanelType type) {
    // The types passed here are among those the constructor names. A panel that has not been made
    // yet is null and needs no closing.
    if (const Engine::Ref<Panel>& inner = InnerPanel(type)->Panel) inner->Close(false);
}

void PlayerHUDPanel::ShowHotbar(bool shown) {
    if (shown) return UIManager::Instance().Show(PanelType::HotbarPanel, PanelParams());
    CloseInner(PanelType::HotbarPanel);
}

void PlayerHUDPanel::ShowActionButton(const std::shared_ptr<ActionButtonPanelOptions>& options) {
    // Missing options and an element of None both mean that there is no action to offer.
    if (!options || options->UIElement == UIElement::None) return CloseInner(PanelType::ActionButtonPanel);
    UIManager::Instance().Show(PanelType::ActionButtonPanel, options);
}

void PlayerHUDPanel::ShowPotionsButton(bool shown) {
    _potionsButton->GetObject().SetActive(shown);
}

void PlayerHUDPanel::CheckCrosshair() {
    // Both conditions are read anew, which is why the subscribers ignore the values their events
    // carry: either one alone can hide the crosshair.
    _crosshair->SetEnabled(_player->EnableCrosshair() && Engine::Need(_player->Camera()).CamType() == CamType::FPC);
}

void PlayerHUDPanel::CheckButtons() {
    // Hosting can begin or end after OnCreate, so the snapshot is renewed before the buttons are
    // judged.
    _world = HudWorld::Current();
    // Hosted and peer worlds offer the chat whatever the setting says; in other multiplayer worlds
    // ChatStatus decides. The console needs a creative world played alone.
    const bool chats = _world.Hosted || _world.Type == MultiplayerType::Peer2Peer ||
                       (_world.Multiplayer && HudSettings().ChatStatus());
    _chatButton->GetObject().SetActive(chats);
    _consoleButton->GetObject().SetActive(!_world.Multiplayer && !_world.Hosted && _world.Creative);
}

void PlayerHUDPanel::CheckEventButton() {
    // The season event may arrive before the first Open, when there is no player yet.
    if (_eventTradeButton && _player) _eventTradeButton->Init(*_player);
}

void PlayerHUDPanel::OnVehicleChanged(IVehicle*, IVehicle* current) {
    // Dropping the whole group lets go of the previous horse, so that argument is not needed. The
    // cast gives null both on foot and in another vehicle, and the jump bar is hidden in either
    // case.
    _whileRiding.DropSubscriptions();
    auto* horse = dynamic_cast<Horse*>(current);
    OnSaddledChanged(horse && horse->IsSaddled());
    if (!horse) return;
    horse->IsSaddledChanged.Add(&_whileRiding, [this](bool saddled) { OnSaddledChanged(saddled); });
    horse->JumpStrengthChanged.Add(&_whileRiding,
                                   [this](float strength) { _horseJumpStrengthBar->SetProgress(strength, 1); });
}

void PlayerHUDPanel::OnSaddledChanged(bool saddled) {
    // Reset before it is shown, so that the bar does not start with the strength of an earlier
    // jump.
    _horseJumpStrengthBar->ResetBar();
    _horseJumpStrengthBar->GetObject().SetActive(saddled);
}

// --- Playing with others

void PlayerHUDPanel::OnChatStatusChange() {
    CheckButtons();
    // For players who are not spectators, the setting changes the chat button but leaves an open
    // mini chat alone.
    if (_world.Type != MultiplayerType::Spectator) return;
    if (HudSettings().ChatStatus()) return ShowMiniChatSoon();
    CloseIfOpen(PanelType::MiniChatPanel);
}

void PlayerHUDPanel::ShowMiniChatSoon() {
    if (IsOpen()) StartRoutine(ShowMiniChat());
}

Engine::Routine PlayerHUDPanel::ShowMiniChat() {
    constexpr Engine::Vector2 BelowTheGroup{20, -120};
    // The height of the upper left group is read after two frames, so that changes made while
    // opening can reach the layout first. At a height of 100 the chat goes to (20, -120 - 100) =
    // (20, -220).
    co_yield Engine::NextFrame;
    co_yield Engine::NextFrame;
    auto options = std::make_shared<MiniChatPanelOptions>();
    options->Offset = BelowTheGroup - Engine::Vector2{0, _topLeftRect->Height()};
    options->Player = _player.Get();
    UIManager::Instance().Show(PanelType::MiniChatPanel, std::move(options));
}

void PlayerHUDPanel::OnResurrectRequest(std::shared_ptr<MinigameResurrectPanelOptions> options) {
    if (!IsOpen()) UIManager::Instance().ReturnToMainPanel();
    // A new request replaces one that is still pending, so the old subscriptions go first;
    // otherwise the earlier options could still cancel the new wait.
    _whileDead.DropSubscriptions();
    // Kept beyond the Show call so that Open can bring the panel back.
    _resurrectPanelOptions = options;
    _player->EnterMinigameAfterDeathMode(true);
    options->ResurrectActivated.Add(&_whileDead, [this] { CancelResurrection(); });
    // The server may bring the player back unasked.
    _player->DeceasedChanged.Add(&_whileDead, [this](bool deceased) {
        if (!deceased) CancelResurrection();
    });
    UIManager::Instance().Show(PanelType::MinigameResurrectPanel, options);
    // In Egg Wars a broken egg ends the wait as well. With another manager the cast gives null and
    // this is skipped.
    if (auto* eggWars = dynamic_cast<EggWarsManager*>(IServiceLocator::Current().Network()->MultiplayerManager())) {
        eggWars->EggBroken.Add(&_whileDead, [this] { CancelResurrection(); });
    }
}

void PlayerHUDPanel::CancelResurrection() {
    // The player's choice, a revival by the server and a broken egg all lead here. Dropping the
    // group first keeps the other two from ending the same wait again, and clearing the options
    // makes the next Open decide about the hotbar instead.
    _whileDead.DropSubscriptions();
    _resurrectPanelOptions = nullptr;
    CloseInner(PanelType::MinigameResurrectPanel);
}

}  // namespace Vantor::Cubora
