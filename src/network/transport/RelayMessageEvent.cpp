#include "network/transport/RelayMessageEvent.h"

#include "network/transport/RelayNetwork.h"

namespace Vantor::Cubora {

void RelayMessageEvent::Send() const {
    RelayNetwork::Peer().Send(*this);
}

std::vector<uint8_t> RelayMessageEvent::Serialize() const {
    UdpPacket packet(sizeof EventTypeId);
    packet.Write(EventTypeId);
    SerializePayload(packet);
    return packet.Take();
}

void RelayMessageEvent::Deserialize(int64_t sender, std::span<const uint8_t> payload) {
    RaisedBy = sender;
    ByteReader reader(payload, sizeof EventTypeId);
    DeserializePayload(reader);
}

}  // namespace Vantor::Cubora
