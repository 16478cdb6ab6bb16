#include "services/analytics/FirebaseDynamicLinksController.h"

#include <fmt/format.h>

#include "engine/platform/Device.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "services/AdvertisingController.h"
#include "services/GameAnalyticsController.h"
#include "services/OncePerRun.h"
#include "services/UriData.h"
#include "services/outside/AnalyticsServices.h"
#include "services/outside/ServiceKeys.h"
#include "shared/types/Guid.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/Localized.h"
#include "ui/UIElement.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

FirebaseDynamicLinksController& FirebaseDynamicLinksController::Instance() {
    return OncePerRun::Get<FirebaseDynamicLinksController>();
}

void FirebaseDynamicLinksController::Init() {
    if (std::exchange(_initialized, true)) return;
    MobileAnalyticsService::Get().DynamicLinkReceived.Add(
        this, [](const std::string& link) { DebugVantor::Log("DL Received " + link); });
}

std::string FirebaseDynamicLinksController::GetMultiplayerLink(const std::string& roomId) {
    GameAnalyticsController::Instance().SendMultiplayerLinkShared();
    const ServiceKeys& keys = ServiceKeys::Get();
    if (keys.DynamicLinkDomain.empty()) return roomId;
    return fmt::format("{}/?link={}&apn={}", keys.DynamicLinkDomain, EscapeUriData(keys.DeepLinkPrefix + roomId),
                       EscapeUriData(Engine::Device::ApplicationId()));
}

std::optional<std::string> FirebaseDynamicLinksController::RoomOf(std::string linkData) {
    const std::string& prefix = ServiceKeys::Get().DeepLinkPrefix;
    if (linkData.starts_with(prefix)) linkData.erase(0, prefix.size());
    try {
        return Guid(linkData).ToString();
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

void FirebaseDynamicLinksController::LoadFromMainMenu(const std::string& linkData) {
    const std::optional<std::string> room = RoomOf(linkData);
    if (!room) return DebugVantor::LogWarning("An invitation names no room");
    auto block = [](CancelStrategy strategy) {
        UIManager::Instance().LoadingScreenPanel().OpenBlocker(Localized(UIElement::Connecting), strategy);
    };
    IServiceLocator::Current().Network()->Peer2PeerManager()->SetPeer2PeerGame(true);
    block(CancelStrategy::Peer2PeerConnect);
    AdvertisingController::Instance().ShowWithTimeCheckInterstitial(true, [=] {
        IServiceLocator::Current().Network()->Peer2PeerManager()->StartClient(*room, true);
        block(CancelStrategy::None);
    });
}

}  // namespace Vantor::Cubora
