/*
 * Copies the players' foot cells once, on construction, and answers from that copy, so later
 * movement goes unseen; the cell above a stored one counts as taken too.
 */
#include "blueprints/TakenByPlayers.h"

#include <algorithm>

#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/INetworkPlayer.h"

namespace Vantor::Cubora {

TakenByPlayers::TakenByPlayers(IServiceLocator& container) {
    for (const INetworkPlayer* player : container.Network()->PlayerManager()->GetPlayers())
        _feet.push_back(player->CurrentPosWorld());
}

bool TakenByPlayers::Contains(Vector3i cell) const {
    return std::ranges::any_of(_feet, [&](Vector3i feet) { return cell == feet || cell == feet + Vector3i::Up; });
}

}  // namespace Vantor::Cubora
