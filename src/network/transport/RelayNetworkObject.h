#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

class RelayPeer;

// Gives a RelayPeer its turn in every frame, in all scenes.
class RelayNetworkObject : public Engine::Component {
public:
    static Engine::Ref<RelayNetworkObject> Create(RelayPeer& peer);

    void OnCreate() override { GetObject().KeepAcrossScenes(); }
    void OnUpdate() override;
    void OnDestroy() override;

private:
    friend class RelayPeer;
    RelayPeer* _peer = nullptr;  // takes itself out when it ends first
};

}  // namespace Vantor::Cubora
