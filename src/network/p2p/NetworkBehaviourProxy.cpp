/*
 * Passes what this device has to tell about a player on to his NetworkBehaviour while there is
 * one, and drops it otherwise. The three getters work both ways: with an entity they read from it
 * and store the value in a mutable field, and without one they return what was stored last. So
 * callers need no check of their own before a call.
 */
#include "network/p2p/NetworkBehaviourProxy.h"

#include "network/p2p/NetworkBehaviour.h"

namespace Vantor::Cubora {

// Called with null when the entity goes; the same object then takes the next one, and the stored
// values bridge the gap.
void NetworkBehaviourProxy::UpdateEntity(Engine::Ref<NetworkBehaviour> entity) {
    _entity = std::move(entity);
    // Called for what they store: a new entity's place is known here before anyone asks. With null
    // they change nothing, so the last place read stays.
    GetPosition();
    GetRotation();
}

bool NetworkBehaviourProxy::IsOwner() const {
    return _entity && _entity->IsOwner();
}

void NetworkBehaviourProxy::ParentEntity(Engine::Transform& transform) {
    if (!_entity) return;
    Engine::Transform& own = _entity->GetTransform();
    own.SetParent(&transform, false);
    // Zero offset and no turn put the entity exactly on its new parent, wherever it was before.
    own.SetLocalPosition(Engine::Vector3::Zero);
    own.SetLocalRotation(Engine::Quat::Identity);
}

Engine::Vector3 NetworkBehaviourProxy::GetPosition() const {
    if (_entity) _position = _entity->GetTransform().Position();
    return _position;
}
Engine::Quat NetworkBehaviourProxy::GetRotation() const {
    if (_entity) _rotation = _entity->GetTransform().Rotation();
    return _rotation;
}
Engine::Vector3 NetworkBehaviourProxy::GetHeadRotation() const {
    if (_entity) _headRotation = _entity->State().HeadRotation.Value();
    return _headRotation;
}

void NetworkBehaviourProxy::InitializeDummyState() {
    if (_entity) _entity->InitializeDummyState();
}
void NetworkBehaviourProxy::SendDig() {
    if (_entity) _entity->SendDig();
}
void NetworkBehaviourProxy::SendAttack() {
    if (_entity) _entity->SendAttack();
}
void NetworkBehaviourProxy::SendPutBlock() {
    if (_entity) _entity->SendPutBlock();
}
void NetworkBehaviourProxy::SendHit(float damage, Engine::Vector3 direction, Orbweave::DamageType damageType) {
    if (_entity) _entity->SendHit(damage, direction, damageType);
}
void NetworkBehaviourProxy::SendBowChanged(bool isShooting, float charge) {
    if (_entity) _entity->SendBowChanged(isShooting, charge);
}
void NetworkBehaviourProxy::SendHeadRotation(Engine::Vector3 position) {
    if (_entity) _entity->SendHeadRotation(position);
}
void NetworkBehaviourProxy::SendCameraInverseMode(bool value) {
    if (_entity) _entity->SendCameraInverseMode(value);
}
void NetworkBehaviourProxy::UpdateNickname(const std::string& name) {
    if (_entity) _entity->UpdateNickname(name);
}
void NetworkBehaviourProxy::UpdateItemInHand(const Item* item) {
    if (_entity) _entity->UpdateItemInHand(item);
}
void NetworkBehaviourProxy::UpdateArmors() {
    if (_entity) _entity->UpdateArmors();
}
void NetworkBehaviourProxy::UpdateStatePlayerData(const Orbweave::PlayerData& playerData) {
    if (_entity) _entity->UpdateStatePlayerData(playerData);
}

}  // namespace Vantor::Cubora
