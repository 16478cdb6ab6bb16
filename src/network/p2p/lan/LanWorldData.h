#pragma once
#include "shared/types/GameType.h"
#include "shared/types/JavaPlayer.h"
#include "shared/types/Provider.h"
#include "shared/types/WorldStatus.h"
#include "shared/types/WorldType.h"

namespace Vantor::Cubora {

// A world on the local network that friends can join, as its host announces it.
struct LanWorldData {
    std::string WorldId;  // the room, a Guid's text
    std::string WorldName;
    Orbweave::GameType GameType = Orbweave::GameType::Creative;
    Orbweave::WorldType WorldType = Orbweave::WorldType::Endless;
    Orbweave::JavaPlayer Owner;
    Orbweave::WorldStatus WorldStatus = Orbweave::WorldStatus::Online;
    Orbweave::Provider Provider = Orbweave::Provider::Google;
    std::string ProtocolVersion;
    std::string Host;       // an IPv4 address
    std::string HeardFrom;  // the one that the announcement came from, which it doesn't hold itself

    // The texts that go over the network: to everybody, and to a multicast group. Either is read; that throws for
    // whatever no host would say.
    std::string Announcement() const;
    std::string GroupAnnouncement() const;
    static LanWorldData FromAnnouncement(const std::string& text);
};

}  // namespace Vantor::Cubora
