#include "network/transport/RelayPeer.h"

namespace Vantor::Cubora {

RelayPeer::RelayPeer() = default;
RelayPeer::~RelayPeer() = default;

bool RelayPeer::HasToBeServer() const {
    return !HasToBeClient();
}

void RelayPeer::SetLocalHost(const std::string& host, int32_t port) {
    _localHost = host;
    _localPort = port;
}

void RelayPeer::SetNetworkSettings(const RelayNetworkSettings& settings) {
    _settings = settings;
}

void RelayPeer::RegisterGlobalEventListener(Engine::Ref<GlobalEventListener> listener) {
    _globalListener = std::move(listener);
}

Engine::Ref<EntityEventListener> RelayPeer::Instantiate(const Engine::SceneObject& source,
                                                        PlayerInitialSetting settings, Engine::Vector3 position,
                                                        Engine::Quat rotation, const Guid& networkId, bool isOwner) {
    if (_players.contains(networkId)) return nullptr;
    auto entity = Engine::Instantiate(source, position, rotation)->GetComponent<EntityEventListener>();
    entity->Init(networkId, std::move(settings), isOwner);
    _players.emplace(networkId, entity);
    if (isOwner) entity->Attach();
    return entity;
}

}  // namespace Vantor::Cubora
