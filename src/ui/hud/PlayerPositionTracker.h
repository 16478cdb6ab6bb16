#pragma once

#include <functional>

#include "engine/core/Event.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Cart;
class IClientPlayerController;

// As long as it lives, tells a panel at each step that leaves the player too far from the block or cart in use. The
// action may destroy it.
class PlayerPositionTracker : public Engine::Subscriber {
public:
    PlayerPositionTracker(IClientPlayerController& player, Vector3i interactableBlockPos,
                          std::function<void()> onPlayerTooFar);
    PlayerPositionTracker(IClientPlayerController& player, Cart& cart, std::function<void()> onPlayerTooFar);

    void Dispose() { DropSubscriptions(); }  // spare

private:
    void Check(Vector3i playerPosition) const;

    Vector3i _target;
    std::function<void()> _onPlayerTooFar;
};

}  // namespace Vantor::Cubora
