#include "ui/menu/GameMenuPanel.h"

#include "engine/core/Engine.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/INetworkContainer.h"
#include "player/IClientPlayerController.h"
#include "services/AdvertisingController.h"
#include "services/FirebaseAnalyticsController.h"
#include "ui/Localized.h"
#include "ui/menu/Menus.h"
#include "ui/menu/settings/SettingsPanelOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(GameMenuPanel);

static MultiplayerType PlayedMultiplayerType() {
    return IServiceLocator::Current().GameData()->WorldData.MultiplayerType;
}

static void ReportWarsQuit(MultiplayerType type) {
    constexpr int64_t TicksPerSecond = 10'000'000;
    const auto minigame = IServiceLocator::Current().Network()->MultiplayerManager();
    if (!minigame || (type != MultiplayerType::EggWars && type != MultiplayerType::BedWars)) return;
    const int64_t seconds = (Engine::Clock::LocalTicks() - minigame->GameStartedTime()) / TicksPerSecond;
    FirebaseAnalyticsController::Instance().SendWarsQuit(WarsQuitStatus::ByMenu, seconds, type);
}

static void LeavePlayedWorld() {
    IServiceLocator::Current().LeaveWorldRequest();
}

static void LeaveMultiplayerWorld() {
    ReportWarsQuit(PlayedMultiplayerType());
    if (!Rules::IsShared(*IServiceLocator::Current().GameData())) return LeavePlayedWorld();
    AdvertisingController::Instance().ShowWithTimeCheckInterstitial(true, LeavePlayedWorld);
}

void GameMenuPanel::Fields(Engine::FieldList& fields) {
    fields("infoButton", _infoButton)("optionsButton", _optionsButton)("shareWorldButton", _shareWorldButton);
    fields("respawnButton", _respawnButton)("quitButton", _quitButton);
}

void GameMenuPanel::OnCreate() {
    const MultiplayerType type = PlayedMultiplayerType();
    Menus::Link(*this, *_optionsButton, PanelType::SettingsPanel, std::make_shared<SettingsPanelOptions>);
    Menus::LinkWithServer(*this, *_shareWorldButton, PanelType::ShareWorldFromGamePanel);
    Menus::LinkWithServer(*this, *_infoButton, PanelType::InfoPanel);
    if (type != MultiplayerType::None) Menus::SetShown(*_shareWorldButton, false);
    if (type != MultiplayerType::None && type != MultiplayerType::Spectator) Menus::SetShown(*_infoButton, false);

    _respawnButton->clicked.Add(this, [] {
        IServiceLocator::Current().LocalPlayer()->Resurrect();
        GoBack();
    });
    _quitButton->clicked.Add(this, [] {
        if (PlayedMultiplayerType() == MultiplayerType::None) return LeavePlayedWorld();
        Menus::Ask(Localized(UIElement::WantToExitMultiplayer), LeaveMultiplayerWorld);
    });
}

void GameMenuPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    Menus::SetShown(*_respawnButton, Rules::MayRespawnAtWill(*IServiceLocator::Current().GameData()));
}

}  // namespace Vantor::Cubora
