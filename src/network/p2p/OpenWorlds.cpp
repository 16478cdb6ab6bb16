/*
 * Turns the player's wish to open his world or visit another into a session of Peer2PeerManager.
 * Opening picks between the local network, which is told of the world by multicast, and the relay,
 * for which an invitation is copied. Entering sets the address first, then shows the loading
 * screen and lets an advertisement run, and only then starts the client.
 */
#include "network/p2p/OpenWorlds.h"

#include <charconv>

#include "engine/platform/Device.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/lan/LanWorldsController.h"
#include "network/transport/RelayNetwork.h"
#include "network/webapi/ServerAddresses.h"
#include "player/IClientPlayerController.h"
#include "services/AdvertisingController.h"
#include "services/analytics/FirebaseDynamicLinksController.h"
#include "shared/types/PlayerData.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

namespace {

constexpr const char* ThisComputer = "127.0.0.1";

const GameData& PlayedWorld() {
    return *IServiceLocator::Current().GameData();
}

// "HOST:PORT"; the port may be missing.
void AimAtRelay() {
    // For "HOST:7000" rfind finds the last colon, which gives Host "HOST" and Port 7000. Without a
    // colon substr takes the whole text and the port keeps its default.
    const std::string& address = ServerAddresses::Get().Relay;
    if (address.empty()) return;
    RelayNetworkSettings settings;
    const size_t colon = address.rfind(':');
    settings.Host = address.substr(0, colon);
    if (colon != address.npos)
        std::from_chars(address.data() + colon + 1, address.data() + address.size(), settings.Port);
    RelayNetwork::SetNetworkSettings(settings);
}

void Enter(const std::string& roomId, bool isRemote, const std::string& otherHost = "") {
    Peer2PeerManager::Current().SetPeer2PeerGame(true);
    UIManager::Instance().LoadingScreenPanel().OpenBlocker(Localized(UIElement::Connecting),
                                                           CancelStrategy::Peer2PeerConnect);
    // Captured by value, since the callback may run after this function has returned.
    AdvertisingController::Instance().ShowWithTimeCheckInterstitial(true, [=] {
        Peer2PeerManager& visits = Peer2PeerManager::Current();
        // Stop clears this flag, so a visit given up in the meantime isn't begun.
        if (visits.IsPeer2PeerGameEnabled()) visits.StartClient(roomId, isRemote, otherHost);
    });
}

}  // namespace

bool OpenWorlds::MayOpen(Reach reach) {
    const GameData& game = PlayedWorld();
    if (Rules::IsGuest(game) || game.WorldData.MultiplayerType != MultiplayerType::None) return false;
    // The local network hears of no survival world.
    return reach == Reach::Anywhere ? !ServerAddresses::Get().Relay.empty()
                                    : game.WorldData.GameType == GameType::Creative;
}

bool OpenWorlds::IsBehindPortal() {
    return IServiceLocator::Current().LocalPlayer()->PlayerData()->DimensionType != DimensionType::Upper;
}

bool OpenWorlds::IsOpen() {
    return Rules::IsHost(PlayedWorld());
}
bool OpenWorlds::IsOpenAnywhere() {
    return IsOpen() && Peer2PeerManager::Current().IsRemote();
}

bool OpenWorlds::Open(Reach reach) {
    LanWorldsController& neighbours = LanWorldsController::Instance();
    if (reach == Reach::Anywhere) {
        neighbours.StopMulticast();
        // Has to come before StartServer, which connects with these settings.
        AimAtRelay();
        if (!Peer2PeerManager::Current().StartServer(true)) return false;
        // Only now does the world surely have a room id, which StartServer gives it if need be.
        CopyInvitation();
        return true;
    }
    if (!Peer2PeerManager::Current().StartServer(false)) return false;
    neighbours.StartMulticast();
    return true;
}

void OpenWorlds::Close() {
    LanWorldsController::Instance().StopMulticast();
    Peer2PeerManager::Current().Stop();
}

void OpenWorlds::CopyInvitation() {
    const std::string& room = PlayedWorld().Peer2PeerId;
    const std::string link = FirebaseDynamicLinksController::GetMultiplayerLink(room);
    // A result equal to the room id means that there is no link to share.
    Engine::Device::SetClipboard(link == room ? Localized(UIElement::InvitationLine, room) : link);
}

// A computer with several networks may announce an address that doesn't lead to it from here.
void OpenWorlds::Enter(const LanWorldData& world) {
    // Say A is announced and B was heard: B is tried first and A is passed on as the other host,
    // for when B fails. If both are missing, this computer is tried and there is no other.
    const std::string announced = world.Host.empty() ? ThisComputer : world.Host;
    const std::string& heard = world.HeardFrom.empty() ? announced : world.HeardFrom;
    RelayNetwork::SetLocalHost(heard);
    Cubora::Enter(world.WorldId, false, announced == heard ? "" : announced);
}

void OpenWorlds::EnterInvited(const std::string& roomId) {
    AimAtRelay();
    Cubora::Enter(roomId, true);
}

}  // namespace Vantor::Cubora
