#pragma once
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RateLimit.h"
#include "network/transport/RelayEvents.h"

namespace Vantor::Cubora {

// A guest introduces himself, and the host answers with the world.
class HandshakeEventController : public Engine::Object, public IRelayMessageListener<HandshakeEvent> {
public:
    void Send();
    void OnEvent(const HandshakeEvent& event) override;

private:
    // False when the world has known him before.
    static bool AddClientPlayer(const std::string& playerId);

    RateLimit _greetings{5};  // each answer takes the host a while
};

}  // namespace Vantor::Cubora
