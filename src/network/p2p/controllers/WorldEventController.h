#pragma once
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"

namespace Vantor::Cubora {

// Blocks that were changed, by others or by this device, in the one order that holds for all.
class WorldEventController : public Engine::Object, public IRelayMessageListener<WorldChangeEvent> {
public:
    void OnEvent(const WorldChangeEvent& event) override;
};

}  // namespace Vantor::Cubora
