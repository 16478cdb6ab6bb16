#pragma once

#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class ClientPlayerController;
class IServiceLocator;

struct TeleportOptions {
    // The loaded world stays, however far the way is.
    bool dontRebuild = false;
    // A target that is blocked gives way to a free cell beside it.
    bool tryToFindValidPos = false;
};

// Moves the local player at once, out of any seat; after a long way the world is built anew around the target.
class PlayerTeleportationController {
public:
    PlayerTeleportationController(IServiceLocator& container, ClientPlayerController& player)
        : _container(container), _player(player) {}

    // False from a far teleport until the world is asked for again.
    bool CanTeleport = true;

    void TeleportTo(Engine::Vector3 position, TeleportOptions options = {});
    void TeleportTo(Vector3i position, TeleportOptions options = {});
    // Only where there is room for a body.
    bool TryTeleportTo(Engine::Vector3 position, TeleportOptions options = {});
    bool TryTeleportTo(Vector3i position, TeleportOptions options = {});
    // Moves `position` to the room that it found.
    bool IsValidForTeleport(Engine::Vector3& position, bool tryFindValidPos) const;
    // Neither the cell nor the one above it stops a body.
    bool HasRoomForBody(Vector3i feet) const;
    // Whether the world loaded around `position` also serves where the body is.
    bool IsNear(Vector3i position) const;

private:
    IServiceLocator& _container;
    ClientPlayerController& _player;
};

}  // namespace Vantor::Cubora
