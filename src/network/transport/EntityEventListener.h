#pragma once
#include "engine/core/Component.h"
#include "network/transport/PlayerInitialSetting.h"
#include "network/transport/PlayerState.h"

namespace Vantor::Cubora {

// A player of a hosted world as each device has it: the owner's device sends its state, the others take it over.
// RelayNetwork makes and ends it; the session derives its own kind, which stands in the template. It survives changes
// of scene. Main thread.
class EntityEventListener : public Engine::Component {
public:
    void OnCreate() override;
    void OnUpdate() override;

    const Guid& NetworkId() const { return _networkId; }
    bool IsOwner() const { return _isOwner; }
    const PlayerInitialSetting& Settings() const { return _settings; }
    PlayerState& State() const { return *_state; }
    bool IsAttached() const { return _isAttached; }

protected:
    // The owner's is attached when it is made, any other by its first state. Afterwards every tracked value of
    // another's is raised once.
    virtual void Attached() {}
    // All of a state has been read.
    virtual void OnState() {}
    // Its player left, or the connection ended; the object is destroyed afterwards.
    virtual void Detached() {}

private:
    friend class RelayPeer;
    void Attach();
    void Detach();
    void Deserialize(ByteReader& reader);

    Guid _networkId;
    PlayerInitialSetting _settings;
    bool _isOwner = false;
    bool _isAttached = false;
    // The sending thread holds it too.
    std::shared_ptr<PlayerState> _state = std::make_shared<PlayerState>();
};

}  // namespace Vantor::Cubora
