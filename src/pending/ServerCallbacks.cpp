/*
 * Offers the server's outgoing notices for time sync, settings, ads and chunk readiness; each call
 * goes to Pending and sends nothing itself.
 */
#include "network/p2p/ServerCallbacks.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void ServerCallbacks::SendSyncTime(int64_t) {
    Pending("ServerCallbacks::SendSyncTime");
}
void ServerCallbacks::SendUpdateGameSettings() {
    Pending("ServerCallbacks::SendUpdateGameSettings");
}
void ServerCallbacks::SendShowAd(int) {
    Pending("ServerCallbacks::SendShowAd");
}
void ServerCallbacks::SendChunkReady() {
    Pending("ServerCallbacks::SendChunkReady");
}

}  // namespace Vantor::Cubora
