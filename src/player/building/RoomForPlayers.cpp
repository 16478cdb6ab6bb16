/*
 * Tells whether a block would stand inside a player. The plain test compares cells, the one for a
 * given player narrows it by the width of the body, and the one for the whole game runs the plain
 * test on the networked players.
 */
#include "player/building/RoomForPlayers.h"

#include <cmath>

#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

bool Helper::IsBuildingOnPlayer(Engine::Vector3 p, Vector3i build) {
    // Rounding down and up gives the cells that the body touches: 3.3 gives 3 and 4, 3.0 gives 3
    // twice. In 64 bits the negation and the + 1 below can't overflow.
    auto low = [](float v) { return int64_t{MathHelper::Floor(v)}; };
    auto high = [](float v) { return -int64_t{MathHelper::Floor(-v)}; };
    if (build.x != low(p.x) && build.x != high(p.x)) return false;
    if (build.z != low(p.z) && build.z != high(p.z)) return false;
    // Feet at 10.0 take the cells 10 and 11, at 10.4 also 12.
    return build.y == low(p.y) || build.y == high(p.y) || build.y == high(p.y) + 1;
}

bool Helper::IsBuildingOnPlayer(const IPlayerController& player, Vector3i build) {
    constexpr float Touch = 0.02f;  // who leans against a wall isn't in it
    const Engine::Vector3 feet = player.TrPosition();
    // With a half width of 0.3 the reach is 0.78, so feet at x 4.75 block cell 4 and feet at 4.8
    // don't.
    const float reach = 0.5f + player.PlayerMob().BoundBox().extents.x - Touch;
    return IsBuildingOnPlayer(feet, build) && std::abs(feet.x - static_cast<float>(build.x)) < reach &&
           std::abs(feet.z - static_cast<float>(build.z)) < reach;
}

bool Helper::IsBuildingOnPlayer(IServiceLocator& container, Vector3i buildPosition) {
    if (!container.GameData() || !Rules::IsShared(*container.GameData())) return false;
    for (const NetworkPlayerProxy* proxy : Engine::Need(container.Network()->Peer2PeerManager()).GetPlayers()) {
        const INetworkPlayer* player = proxy->Player();
        if (!player) {
            DebugVantor::LogError("Network player null");
        } else if (IsBuildingOnPlayer(player->TrPosition(), buildPosition)) {
            return true;
        }
    }
    return false;
}

}  // namespace Vantor::Cubora
