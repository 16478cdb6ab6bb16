/*
 * Presents a peer that stays offline: starting it in either role calls Pending and changes no
 * state, and the queries return fixed answers. Code that polls IsRunning or IsConnected after a
 * start therefore keeps seeing false. Local server control, player settings and game data records
 * follow the same pattern, with false or empty results.
 */
#include "network/transport/RelayPeer.h"

#include "network/transport/GameDataRecord.h"
#include "network/transport/RelayNetwork.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

void RelayPeer::StartServer(const std::string&, const Guid&, bool) {
    Pending("RelayPeer::StartServer");
}
void RelayPeer::StartClient(const std::string&, const Guid&, bool) {
    Pending("RelayPeer::StartClient");
}
void RelayPeer::Shutdown() {
    Pending("RelayPeer::Shutdown");
}
bool RelayPeer::IsRunning() const {
    Pending("RelayPeer::IsRunning");
    return false;
}
bool RelayPeer::IsConnected() const {
    Pending("RelayPeer::IsConnected");
    return false;
}
// PreClient is the fixed answer, whichever of StartServer or StartClient was called before.
RelayNetworkAuthority RelayPeer::Authority() const {
    Pending("RelayPeer::Authority");
    return RelayNetworkAuthority::PreClient;
}
// Unlike IsRunning and IsConnected, this answers true, even after StartServer.
bool RelayPeer::HasToBeClient() const {
    Pending("RelayPeer::HasToBeClient");
    return true;
}
int64_t RelayPeer::ConnectionId() const {
    Pending("RelayPeer::ConnectionId");
    return 0;
}
int64_t RelayPeer::HostId() const {
    Pending("RelayPeer::HostId");
    return 0;
}
void RelayPeer::Send(const RelayMessageEvent&) {
    Pending("RelayPeer::Send");
}

bool RelayNetwork::RestartLocalServer() {
    Pending("RelayNetwork::RestartLocalServer");
    return false;
}
void RelayNetwork::StopLocalServer() {
    Pending("RelayNetwork::StopLocalServer");
}

std::vector<uint8_t> PlayerInitialSetting::Serialize() const {
    Pending("PlayerInitialSetting::Serialize");
    return {};
}
PlayerInitialSetting PlayerInitialSetting::Deserialize(std::span<const uint8_t>) {
    Pending("PlayerInitialSetting::Deserialize");
    return {};
}
// Pending gets the label GameDataEvent::Serialize, so search for that text rather than this
// function's name.
std::vector<uint8_t> WriteGameDataRecord(const GameDataEvent&) {
    Pending("GameDataEvent::Serialize");
    return {};
}
// The event is an output parameter and keeps whatever values the caller gave it.
void ReadGameDataRecord(std::span<const uint8_t>, GameDataEvent&) {
    Pending("GameDataEvent::Deserialize");
}

}  // namespace Vantor::Cubora
