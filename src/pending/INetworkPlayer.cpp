/*
 * Player state queries return fixed values after noting the call: null for pointers,
 * value-initialised vectors for positions, and a real direction for TrForward. SavePlayer writes
 * nothing.
 */
#include "player/INetworkPlayer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Orbweave::Vector3i INetworkPlayer::CurrentPosWorld() const {
    Pending("INetworkPlayer::CurrentPosWorld");
    return {};
}
Orbweave::PlayerData* INetworkPlayer::PlayerData() const {
    Pending("INetworkPlayer::PlayerData");
    return nullptr;
}
Vector3i INetworkPlayer::CurrentPosChunk() const {
    Pending("INetworkPlayer::CurrentPosChunk");
    return {};
}
Engine::Vector3 INetworkPlayer::TrPosition() const {
    Pending("INetworkPlayer::TrPosition");
    return {};
}
Engine::Vector3 INetworkPlayer::TrForward() const {
    Pending("INetworkPlayer::TrForward");
    // A named direction instead of `{}`, so callers that aim or move along it get the forward
    // vector.
    return Engine::Vector3::Forward;
}
Engine::Transform* INetworkPlayer::Head() const {
    Pending("INetworkPlayer::Head");
    return nullptr;
}
void INetworkPlayer::SavePlayer() {
    Pending("INetworkPlayer::SavePlayer");
}

}  // namespace Vantor::Cubora
