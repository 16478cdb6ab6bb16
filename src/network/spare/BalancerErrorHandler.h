#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Event.h"
#include "network/spare/BaseData.h"

namespace Vantor::Network {

// Acts on the errors that the balancer reports. Main thread.
class BalancerErrorHandler {
public:
    Engine::Event<const Cubora::BaseData&> ErrorReceived;

    void OnError(const Cubora::BaseData& data);
    void ClearSubscriptions() { ErrorReceived.Clear(); }
};

}  // namespace Vantor::Network
