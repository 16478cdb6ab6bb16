/*
 * Ties together the two halves of a player in a hosted world: the body in this device's world and
 * the entity in the network, which come and go independently. AttachEntity and DetachEntity follow
 * the entity, InitializeDummyPlayer and DestroyAvatar the body of somebody else, and SetPlayer
 * links the body that is there. When the entity of another player is detached, his proxy takes
 * itself out of the session's list, while the own proxy stays and waits for the next entity.
 */
#include "network/p2p/NetworkPlayerProxy.h"

#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/NetworkBehaviour.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/RelayNetwork.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/remote/DummyPlayerController.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

// An IPlayerController was given this proxy by SetPlayer, and would keep a pointer to a dead
// object.
NetworkPlayerProxy::~NetworkPlayerProxy() {
    if (auto* player = dynamic_cast<IPlayerController*>(Player())) player->RegisterNetworkPlayerProxy(nullptr);
}

void NetworkPlayerProxy::SetInitialSettigns(const PlayerInitialSetting& settings, bool isOwner) {
    _isOwner = isOwner;
    _isWorldOwner = settings.IsWorldOwner;
}

bool NetworkPlayerProxy::HasStrangersGame() const {
    const NetworkBehaviour* entity = _entity ? _entity->GetEntity() : nullptr;
    return !entity || !entity->TellsRestOfRecord();
}

void NetworkPlayerProxy::SetPlayer(INetworkPlayer* player) {
    _player = player;
    if (auto* controller = dynamic_cast<IPlayerController*>(player)) controller->RegisterNetworkPlayerProxy(this);
}

// --- The avatar

void NetworkPlayerProxy::InitializeDummyPlayer(const std::string& playerName, int gender, int skin) {
    IServiceLocator& locator = IServiceLocator::Current();
    const auto object = Engine::Instantiate(*locator.WorldObjects()->DummyPlayer);
    auto* avatar = &*object->GetComponent<DummyPlayerController>();
    avatar->Proxy = this;
    avatar->Init(PlayerId, playerName, gender, skin);
    locator.Network()->PlayerManager()->AddPlayer(avatar);
    if (_entity) {
        object->GetTransform().SetPosition(_entity->GetPosition());
        object->GetTransform().SetRotation(_entity->GetRotation());
    }
    SetPlayer(avatar);
    // Comes after SetPlayer, when Player() already gives the avatar that is to be dressed.
    if (_entity) _entity->InitializeDummyState();
}

void NetworkPlayerProxy::DestroyAvatar() {
    // Null for this device's own player and for one without a body, so a caller needn't ask which
    // it has.
    auto* avatar = dynamic_cast<DummyPlayerController*>(Player());
    if (!avatar) return;
    IServiceLocator::Current().Network()->PlayerManager()->RemovePlayer(avatar);
    avatar->Proxy = nullptr;
    Engine::Destroy(&avatar->GetObject());
    _player = nullptr;
}

// --- The entity

void NetworkPlayerProxy::Check(const NetworkBehaviour& entity, const char* error) const {
    // Passes while there is no entity, and Equals does too after a detachment, so a returning
    // player's new entity is accepted; a second one beside a present one isn't.
    if (_entity && !_entity->Equals(entity)) throw std::runtime_error(error);
}

void NetworkPlayerProxy::AttachEntity(NetworkBehaviour& entity) {
    Check(entity, "Attach on wrong proxy!");
    // The existing object is kept, so pointers handed out by Entity() stay good over a
    // reconnection.
    if (_entity)
        _entity->UpdateEntity(&entity);
    else
        _entity = std::make_unique<NetworkBehaviourProxy>(&entity);
    _isAttached = true;
    // From now on he has played, and Dismiss leaves his record in place.
    IsNewcomer = false;
}

void NetworkPlayerProxy::DetachEntity(NetworkBehaviour& entity) {
    Check(entity, "Detach on wrong proxy!");
    if (_entity) _entity->UpdateEntity(nullptr);
    _isAttached = false;
    // May free this very proxy, as the list can hold the last reference; nothing may touch a
    // member after it.
    if (!_isOwner) Peer2PeerManager::Current().RemovePlayer(this);
}

bool NetworkPlayerProxy::TryCreateEntity(const std::string& nickName, int gender, int skinId, bool isWorldOwner) {
    try {
        const PlayerInitialSetting settings{PlayerId, nickName.empty() ? "guest" : nickName, gender, skinId,
                                            isWorldOwner};
        const INetworkPlayer& player = Engine::Need(Player());
        const auto& source = *IServiceLocator::Current().WorldObjects()->NetworkPlayer;
        return static_cast<bool>(RelayNetwork::Instantiate(source, settings, player.TrPosition(), player.TrRotation(),
                                                           Guid::NewGuid(), true));
    } catch (...) {
        DebugVantor::LogException();
        return false;
    }
}

void NetworkPlayerProxy::ParentEntityToPlayer() {
    auto* player = dynamic_cast<IPlayerController*>(Player());
    if (!player) return DebugVantor::LogError("Player is null!");
    if (_entity) _entity->ParentEntity(player->PlayerMob().PlayerGo()->GetTransform());
}

}  // namespace Vantor::Cubora
