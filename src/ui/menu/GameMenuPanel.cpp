/*
 * Runs the menu inside a world: settings, sharing, respawning, quitting and letting friends in.
 * OnCreate links the buttons and hides those that don't suit the kind of world, which is decided
 * once. What depends on friends is worked out anew by ShowForFriends on opening and whenever
 * Peer2PeerManager reports a start or stop. A click on open or close therefore doesn't touch the
 * buttons itself; they follow those events.
 */
#include "ui/menu/GameMenuPanel.h"

#include "engine/core/Engine.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/OpenWorlds.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IClientPlayerController.h"
#include "services/AdvertisingController.h"
#include "services/FirebaseAnalyticsController.h"
#include "shared/util/Ticks.h"
#include "ui/DialogPanelOptions.h"
#include "ui/menu/Menus.h"
#include "ui/menu/settings/SettingsPanelOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(GameMenuPanel);

using OpenWorlds::Reach;

static MultiplayerType PlayedMultiplayerType() {
    return IServiceLocator::Current().GameData()->WorldData.MultiplayerType;
}

static void ReportWarsQuit(MultiplayerType type) {
    const auto minigame = IServiceLocator::Current().Network()->MultiplayerManager();
    // Only the two wars modes are reported, and only while a minigame manager exists.
    if (!minigame || (type != MultiplayerType::EggWars && type != MultiplayerType::BedWars)) return;
    // Whole seconds: 90.9 seconds of play are sent as 90.
    const int64_t seconds = (Engine::Clock::LocalTicks() - minigame->GameStartedTime()) / TicksPerSecond;
    FirebaseAnalyticsController::Instance().SendWarsQuit(WarsQuitStatus::ByMenu, seconds, type);
}

static void LeavePlayedWorld() {
    IServiceLocator::Current().LeaveWorldRequest();
}

static void LeaveMultiplayerWorld() {
    // Reported before leaving, while the services still hold this world's game data and minigame.
    ReportWarsQuit(PlayedMultiplayerType());
    if (!Rules::IsShared(*IServiceLocator::Current().GameData())) return LeavePlayedWorld();
    // Leaving is handed over as the callback of the advertisement call, so it doesn't happen here
    // directly.
    AdvertisingController::Instance().ShowWithTimeCheckInterstitial(true, LeavePlayedWorld);
}

static void OpenToFriends(Reach reach) {
    if (!OpenWorlds::Open(reach)) return Menus::ShowNotice(UIElement::WorldPortTaken, Localized(UIElement::Close));
    if (reach == Reach::Anywhere) Menus::ShowPopUp(UIElement::InvitationCopied);
}

static void ChooseWhoMayCome() {
    // The question is asked only if both ways are allowed. If neither is, this line still tries
    // the network, and the result of OpenWorlds::Open decides.
    if (!OpenWorlds::MayOpen(Reach::Anywhere)) return OpenToFriends(Reach::Network);
    if (!OpenWorlds::MayOpen(Reach::Network)) return OpenToFriends(Reach::Anywhere);
    auto choice = std::make_shared<TwoButtonPanelOptions>();
    choice->MessageText = Localized(UIElement::OpenQuestion);
    choice->OkButtonText = Localized(UIElement::OpenOnNetwork);
    choice->OkButtonAction = [] {
        // The question goes first, because OpenToFriends may put a notice into the same
        // DialogPanel.
        UIManager::Instance().RaiseBackClicked(false);
        OpenToFriends(Reach::Network);
    };
    choice->CancelButtonText = Localized(UIElement::OpenAnywhere);
    // The cancel slot carries the second answer here, not a refusal.
    choice->CancelButtonAction = [] { OpenToFriends(Reach::Anywhere); };
    choice->BackgroundCanClosePanel = true;
    UIManager::Instance().Show(PanelType::DialogPanel, std::move(choice));
}

void GameMenuPanel::Fields(Engine::FieldList& fields) {
    fields("infoButton", _infoButton)("optionsButton", _optionsButton)("shareWorldButton", _shareWorldButton);
    fields("withServer", _withServer);
    fields("respawnButton", _respawnButton)("quitButton", _quitButton);
    fields("openButton", _openButton)("inviteButton", _inviteButton)("closeButton", _closeButton);
    fields("whileOpen", _whileOpen)("openNote", _openNote);
}

void GameMenuPanel::OnCreate() {
    const MultiplayerType type = PlayedMultiplayerType();
    Menus::Link(*this, *_optionsButton, PanelType::SettingsPanel, std::make_shared<SettingsPanelOptions>);
    Menus::LinkWithServer(*this, *_shareWorldButton, PanelType::ShareWorldFromGamePanel);
    Menus::LinkWithServer(*this, *_infoButton, PanelType::InfoPanel);
    // Own means outside of any multiplayer mode and not as a guest in somebody else's world.
    const bool isOwnWorld = type == MultiplayerType::None && !Rules::IsGuest(*IServiceLocator::Current().GameData());
    if (!isOwnWorld) Menus::SetShown(*_shareWorldButton, false);
    if (type != MultiplayerType::None && type != MultiplayerType::Spectator) Menus::SetShown(*_infoButton, false);
    // Has to come after the links and checks above, since it reads which of the two buttons they
    // left active. If both are hidden, their group goes too.
    _withServer->SetActive(_shareWorldButton->GetObject().ActiveSelf() || _infoButton->GetObject().ActiveSelf());

    _respawnButton->clicked.Add(this, [] {
        IServiceLocator::Current().LocalPlayer()->Resurrect();
        GoBack();
    });
    _openButton->clicked.Add(this, [this] {
        if (!IsDoubleClick()) ChooseWhoMayCome();
    });
    _inviteButton->clicked.Add(this, [] {
        OpenWorlds::CopyInvitation();
        Menus::ShowPopUp(UIElement::InvitationCopied);
    });
    _closeButton->clicked.Add(this, [this] {
        if (!IsDoubleClick()) OpenWorlds::Close();
    });
    _quitButton->clicked.Add(this, [] {
        // Asked at the click and not in OnCreate, because the world may have been opened to
        // friends in between. Someone alone in an ordinary world leaves without a question.
        const bool isAlone = !Rules::IsShared(*IServiceLocator::Current().GameData());
        if (isAlone && PlayedMultiplayerType() == MultiplayerType::None) return LeavePlayedWorld();
        Menus::Ask(Localized(OpenWorlds::IsOpen() ? UIElement::LeavingClosesWorld : UIElement::WantToExitMultiplayer),
                   LeaveMultiplayerWorld);
    });
}

void GameMenuPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    Peer2PeerManager& visits = Peer2PeerManager::Current();
    const auto change = [this] {
        // The time is taken when the change is reported, which is when the buttons swap, not when
        // the first click came.
        _openOrClosedAt = Engine::Clock::RealNow();
        ShowForFriends();
    };
    // Subscribed on each opening, hence under WhileOpen() and not under the panel as in OnCreate.
    visits.Peer2PeerStarted.Add(WhileOpen(), change);
    visits.Peer2PeerStoped.Add(WhileOpen(), change);
    ShowForFriends();
}

bool GameMenuPanel::IsDoubleClick() const {
    constexpr float DoubleClickSeconds = 0.7f;
    // After a change at 10.0 a click at 10.5 is ignored and one at 10.8 counts. The starting value
    // of -1 lets clicks through even when the clock is still at 0, as 0 - (-1) is more than 0.7.
    return Engine::Clock::RealNow() - _openOrClosedAt < DoubleClickSeconds;
}

void GameMenuPanel::ShowForFriends() {
    const bool isOpen = OpenWorlds::IsOpen(), isOpenAnywhere = OpenWorlds::IsOpenAnywhere();
    Menus::SetShown(*_respawnButton, Rules::MayRespawnAtWill(*IServiceLocator::Current().GameData()));
    const bool isOffered = !isOpen && (OpenWorlds::MayOpen(Reach::Network) || OpenWorlds::MayOpen(Reach::Anywhere));
    // Implies that the world isn't open. The open button then gives way to a note that explains
    // why.
    const bool isOutOfReach = isOffered && OpenWorlds::IsBehindPortal();
    Menus::SetShown(*_openButton, isOffered && !isOutOfReach);
    _whileOpen->SetActive(isOpen);
    Menus::SetShown(*_openNote, isOpen || isOutOfReach);
    Menus::SetShown(*_inviteButton, isOpenAnywhere);
    // Out of reach and open can't both hold, so the order of these two tests changes nothing. When
    // neither holds, the network text is set on a note that stays hidden.
    _openNote->SetText(Localized(isOutOfReach     ? UIElement::OpenBehindPortal
                                 : isOpenAnywhere ? UIElement::OpenAnywhereNote
                                                  : UIElement::OpenOnNetworkNote));
}

}  // namespace Vantor::Cubora
