#pragma once

#include "player/INetworkPlayer.h"

namespace Vantor::Cubora {

class NetworkBehaviourProxy;

// The avatar of a player on another device.
class DummyPlayerController : public virtual INetworkPlayer {
public:
    virtual Cubora::NetworkBehaviourProxy& NetworkBehaviourProxy() const = 0;
};

}  // namespace Vantor::Cubora
