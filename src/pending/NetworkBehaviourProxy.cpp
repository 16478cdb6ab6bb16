/*
 * Player actions and appearance changes end here as log notes: nothing is sent to a peer, and no
 * argument is read or kept. Repeated calls add nothing to the log, so a stream of head rotations
 * leaves one line.
 */
#include "network/p2p/NetworkBehaviourProxy.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void NetworkBehaviourProxy::SendDig() {
    Pending("NetworkBehaviourProxy::SendDig");
}
void NetworkBehaviourProxy::SendAttack() {
    Pending("NetworkBehaviourProxy::SendAttack");
}
void NetworkBehaviourProxy::SendPutBlock() {
    Pending("NetworkBehaviourProxy::SendPutBlock");
}
void NetworkBehaviourProxy::SendBowChanged(bool, float) {
    Pending("NetworkBehaviourProxy::SendBowChanged");
}
void NetworkBehaviourProxy::SendHeadRotation(Engine::Vector3) {
    Pending("NetworkBehaviourProxy::SendHeadRotation");
}
void NetworkBehaviourProxy::SendCameraInverseMode(bool) {
    Pending("NetworkBehaviourProxy::SendCameraInverseMode");
}
void NetworkBehaviourProxy::UpdateNickname(const std::string&) {
    Pending("NetworkBehaviourProxy::UpdateNickname");
}
// Takes a raw pointer that is never dereferenced here, so null is accepted.
void NetworkBehaviourProxy::UpdateItemInHand(const Item*) {
    Pending("NetworkBehaviourProxy::UpdateItemInHand");
}
void NetworkBehaviourProxy::UpdateArmors() {
    Pending("NetworkBehaviourProxy::UpdateArmors");
}
// The player data is taken by reference and not copied, so nothing is held after the return.
void NetworkBehaviourProxy::UpdateStatePlayerData(const Orbweave::PlayerData&) {
    Pending("NetworkBehaviourProxy::UpdateStatePlayerData");
}

void NetworkBehaviourProxy::SendHit(float, Engine::Vector3, Orbweave::DamageType) {
    Pending("NetworkBehaviourProxy::SendHit");
}

}  // namespace Vantor::Cubora
