#pragma once
#include <string>

#include "engine/core/Event.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

class PregeneratedBlueprintsController;
class PregeneratedWorldsController;

NAMED_ENUM(ServerType, int32_t, Release, Develop, Localhost, Custom)
NAMED_ENUM(Peer2PeerConnectMode, int32_t, Udp, Relay)

// The root of the game's networking. Main thread.
class INetRoot {
public:
    virtual ~INetRoot() = default;

    // The address of the web API; empty when there is none.
    virtual std::string IP() const = 0;
    // What the developer settings chose, else the scene's. A change makes IP fall back on the default addresses.
    virtual Cubora::ServerType ServerType() const = 0;
    virtual void SetServerType(Cubora::ServerType type) = 0;
    virtual std::string CustomServerUrl() const = 0;
    virtual void SetCustomServerUrl(const std::string& address) = 0;

    // As of the last check.
    virtual bool HasInternetConnection() const = 0;
    Engine::Event<bool> InternetConnectionStatusChanged;

    virtual bool IsRenderOff() const = 0;
    virtual Peer2PeerConnectMode ConnectMode() const = 0;
    virtual PregeneratedWorldsController* PregeneratedWorlds() = 0;
    virtual PregeneratedBlueprintsController* PregeneratedBlueprints() = 0;
};

}  // namespace Vantor::Cubora
