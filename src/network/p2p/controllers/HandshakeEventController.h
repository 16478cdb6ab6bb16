#pragma once
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"

namespace Vantor::Cubora {

// A guest introduces himself, and the host answers with the world.
class HandshakeEventController : public Engine::Object, public IRelayMessageListener<HandshakeEvent> {
public:
    void Send();
    void OnEvent(const HandshakeEvent& event) override;

private:
    static void AddClientPlayer(const std::string& playerId);
};

}  // namespace Vantor::Cubora
