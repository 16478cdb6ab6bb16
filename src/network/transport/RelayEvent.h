#pragma once
#include <atomic>

#include "network/transport/CompressedNetworkData.h"

namespace Vantor::Cubora {

// Something that a player does, told once with the next state.
class RelayEvent {
public:
    // On the other devices.
    Engine::Event<> OnRaised;

    void Send() { _activated = true; }

    void Serialize(UdpPacket& packet) { packet.Write(_activated.exchange(false)); }
    void Deserialize(ByteReader& reader) {
        if (reader.Bool()) OnRaised.RaiseGuarded(&LogListenerError);
    }

private:
    std::atomic<bool> _activated = false;
};

}  // namespace Vantor::Cubora
