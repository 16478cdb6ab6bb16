#pragma once
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"

namespace Vantor::Cubora {

// Blocks that players change.
class WorldEventController : public Engine::Object, public IRelayMessageListener<WorldChangeEvent> {
public:
    // From the host to his guests, from a guest to everybody else. Any thread.
    void SendWorldChange(const std::vector<Vector3i>& positions, const std::vector<BlockData>& blocks);
    void OnEvent(const WorldChangeEvent& event) override;
};

}  // namespace Vantor::Cubora
