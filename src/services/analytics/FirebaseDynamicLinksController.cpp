/*
 * Builds the link that invites into a room, and finds the room in a text that holds such a link.
 * GetMultiplayerLink writes the form that RoomOf takes apart, so LinkParameter, the escaping and
 * the "&" after the room must change in both together. LoadFromMainMenu enters the room that was
 * found, and FollowInvitation feeds it from the command line.
 */
#include "services/analytics/FirebaseDynamicLinksController.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/platform/Device.h"
#include "frame/DebugVantor.h"
#include "network/p2p/OpenWorlds.h"
#include "services/GameAnalyticsController.h"
#include "services/OncePerRun.h"
#include "services/UriData.h"
#include "services/outside/AnalyticsServices.h"
#include "services/outside/ServiceKeys.h"
#include "shared/types/Guid.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

constexpr std::string_view LinkParameter = "?link=";

FirebaseDynamicLinksController& FirebaseDynamicLinksController::Instance() {
    return OncePerRun::Get<FirebaseDynamicLinksController>();
}

void FirebaseDynamicLinksController::Init() {
    if (std::exchange(_initialized, true)) return;
    MobileAnalyticsService::Get().DynamicLinkReceived.Add(
        this, [](const std::string& link) { DebugVantor::Log("DL Received " + link); });
}

std::string FirebaseDynamicLinksController::GetMultiplayerLink(const std::string& roomId) {
    // The share is counted first, so also where only the bare id is returned.
    GameAnalyticsController::Instance().SendMultiplayerLinkShared();
    const ServiceKeys& keys = ServiceKeys::Get();
    if (keys.DynamicLinkDomain.empty()) return roomId;
    return fmt::format("{}/{}{}&apn={}", keys.DynamicLinkDomain, LinkParameter,
                       EscapeUriData(keys.DeepLinkPrefix + roomId), EscapeUriData(Engine::Device::ApplicationId()));
}

std::optional<std::string> FirebaseDynamicLinksController::RoomOf(std::string linkData) {
    const std::string& prefix = ServiceKeys::Get().DeepLinkPrefix;
    linkData = Orbweave::Utils::Trim(linkData);
    // Only the last word is kept. Without white space find_last_of gives npos, and npos + 1 wraps
    // to 0, so nothing is erased.
    linkData.erase(0, linkData.find_last_of(" \t\r\n") + 1);
    // In an invitation it stands escaped, and only its own part of the link counts.
    if (const size_t link = linkData.find(LinkParameter); link != linkData.npos) {
        linkData = linkData.substr(link + LinkParameter.size());
        // Without an "&" find gives npos, and substr then keeps the whole text.
        linkData = linkData.substr(0, linkData.find('&'));
        if (linkData.starts_with(EscapeUriData(prefix))) linkData.erase(0, EscapeUriData(prefix).size());
    } else if (linkData.starts_with(prefix)) {
        linkData.erase(0, prefix.size());
    }
    try {
        // A text that Guid refuses with an exception names no room; one that it takes comes back
        // in the form that ToString writes.
        return Guid(linkData).ToString();
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

void FirebaseDynamicLinksController::LoadFromMainMenu(const std::string& linkData) {
    const std::optional<std::string> room = RoomOf(linkData);
    if (!room) return DebugVantor::LogWarning("An invitation names no room");
    OpenWorlds::EnterInvited(*room);
}

void FirebaseDynamicLinksController::FollowInvitation() {
    if (std::exchange(_followed, true)) return;
    const std::vector<std::string>& arguments = Engine::Device::CommandLine();
    // The first argument that RoomOf accepts wins, so other arguments may stand before it.
    const auto invitation = std::ranges::find_if(arguments, [](const auto& text) { return RoomOf(text).has_value(); });
    if (invitation != arguments.end()) LoadFromMainMenu(*invitation);
}

}  // namespace Vantor::Cubora
