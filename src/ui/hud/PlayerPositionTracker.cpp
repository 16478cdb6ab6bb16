/*
 * Measures the way from player to target whenever the player moves, and calls the given action
 * once it is too long. A cart is a moving target, so its steps update the position and are
 * measured too.
 */
#include "ui/hud/PlayerPositionTracker.h"
#include "entities/catalogue/Vehicles.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

PlayerPositionTracker::PlayerPositionTracker(IClientPlayerController& player, Vector3i interactableBlockPos,
                                             std::function<void()> onPlayerTooFar)
    : _target(interactableBlockPos), _onPlayerTooFar(std::move(onPlayerTooFar)) {
    player.OnPlayerWorldPosChange.Add(this,
                                      [this](INetworkPlayer*, Vector3i, Vector3i newPosition) { Check(newPosition); });
}

PlayerPositionTracker::PlayerPositionTracker(IClientPlayerController& player, Cart& cart,
                                             std::function<void()> onPlayerTooFar)
    : PlayerPositionTracker(player, cart.VoxelPosition(), std::move(onPlayerTooFar)) {
    cart.VoxelPositionChanged.Add(this, [this, &player](Vector3i position) {
        _target = position;
        Check(player.CurrentPosWorld());
    });
}

void PlayerPositionTracker::Check(Vector3i playerPosition) const {
    constexpr int64_t Reach = 6;
    const Vector3i way = _target - playerPosition;
    // Squares are summed in 64 bits, so long ways don't overflow. A way of (4, 4, 2) gives 36 and
    // is still in reach; (6, 1, 0) gives 37 and is not.
    if (int64_t{way.x} * way.x + int64_t{way.y} * way.y + int64_t{way.z} * way.z <= Reach * Reach) return;
    // A copy, because the action may destroy this tracker and the member with it while it runs.
    const auto tell = _onPlayerTooFar;
    tell();
}

}  // namespace Vantor::Cubora
