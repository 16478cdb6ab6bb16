#pragma once
#include "engine/core/Event.h"
#include "network/balancer/BaseData.h"

namespace Vantor::Network {

// Acts on the errors that the balancer reports. Main thread.
class BalancerErrorHandler {
public:
    Engine::Event<const Cubora::BaseData&> ErrorReceived;

    void OnError(const Cubora::BaseData& data);
    void ClearSubscriptions() { ErrorReceived.Clear(); }
};

}  // namespace Vantor::Network
