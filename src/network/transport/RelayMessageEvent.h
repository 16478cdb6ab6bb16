#pragma once
#include <memory>

#include "network/transport/UdpPacket.h"
#include "shared/types/GlobalTargets.h"
#include "shared/types/ReliabilityModes.h"

namespace Vantor::Cubora {

// From whom devices take an event: the transport drops what another sends. Anybody can come into a host's room; a
// player has shaken hands with him.
enum class RelaySender { Anybody, Player, Host };

// What one player of a hosted world tells others. RelayEvents.h has all its kinds.
//
//     auto hit = HitPlayerEvent::Create(GlobalTargets::Others);
//     hit.Damage = 3;
//     hit.Send();
class RelayMessageEvent {
public:
    int64_t EventTypeId;
    GlobalTargets Targets = GlobalTargets::Everyone;
    ReliabilityModes ReliabilityMode = ReliabilityModes::ReliableOrdered;
    int64_t Receiver = 0;  // the one player who gets it; 0 leaves that to the targets
    int64_t RaisedBy = 0;  // the sender of a received one

    virtual ~RelayMessageEvent() = default;

    // Through RelayNetwork, from any thread. Without a connection nothing is sent.
    void Send() const;

    // The payload of the envelope: the kind's number and the fields.
    std::vector<uint8_t> Serialize() const;
    // Takes over the fields of a payload. Throws for what isn't sound.
    void Deserialize(int64_t sender, std::span<const uint8_t> payload);

protected:
    explicit RelayMessageEvent(int64_t eventTypeId) : EventTypeId(eventTypeId) {}

private:
    virtual void SerializePayload(UdpPacket& packet) const = 0;
    virtual void DeserializePayload(ByteReader& reader) = 0;
};

}  // namespace Vantor::Cubora
