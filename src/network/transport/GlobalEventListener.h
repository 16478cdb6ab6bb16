#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// What RelayNetwork tells the session of the connection. Main thread.
class GlobalEventListener : public Engine::Component {
public:
    // The relay has let this device into the room, under this id.
    virtual void Connected(int64_t connectionId) {}
    // Nobody answered at the relay's address; the connection is lost next.
    virtual void ConnectFailed() {}
    // It has ended without Shutdown, or fell silent, or never stood. Every entity is detached before.
    virtual void ConnectionLost() {}
    // Another device has come into the room under this one's id; the connection is lost next.
    virtual void PlaceTaken() {}
    // To a host: the room is another host's.
    virtual void RoomTaken() {}
    // Another player is gone, and his entity with him.
    virtual void PlayerLeft(int64_t connectionId) {}
    // --- To a guest
    // The host is in the room: from now on he hears what is sent to him. Again whenever he returns, anew and without
    // the entity that he had.
    virtual void HostCame() {}
    // He has ended the visit.
    virtual void WorldClosed() {}

    // For another player's entity; it has the session's kind of EntityEventListener. Null while this device has no
    // world to put one into: then it is asked again a second later.
    virtual const Engine::SceneObject* PlayerTemplate() { return nullptr; }
    // Whether that guest has shaken hands with this host.
    virtual bool IsPlayer(int64_t connectionId) const { return true; }
};

// Receives one kind of event, see RelayEvents.h. Main thread.
template <class E>
class IRelayMessageListener {
public:
    virtual ~IRelayMessageListener() = default;
    virtual void OnEvent(const E& event) = 0;
};

}  // namespace Vantor::Cubora
