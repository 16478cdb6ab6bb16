/*
 * Keeps the list of players in the running game, with the local one noted apart, and tells
 * subscribers who comes and goes. Others pick from it by id or by dimension. Changes to the list
 * take the lock, which is let go before an event is raised. When the game is ejected, the list is
 * emptied.
 */
#include "network/p2p/PlayerManager.h"

#include <algorithm>
#include <limits>

#include "engine/core/Object.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/webapi/UserData.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

PlayerManager::PlayerManager(IServiceLocator* container) : _container(container) {
    container->InjectedGame().Subscribe(this, &PlayerManager::OnInjectedGame);
    container->EjectedGame().Subscribe(this, &PlayerManager::OnEjectedGame);
}

INetworkPlayer* PlayerManager::Find(const std::string& id) const {
    auto found = std::find_if(_players.begin(), _players.end(), [&](auto* player) { return player->PlayerId() == id; });
    return found == _players.end() ? nullptr : *found;
}

INetworkPlayer* PlayerManager::GetPlayer(const std::string& id) const {
    // An empty id finds nobody here, though Find itself would match a player whose id is empty.
    return id.empty() ? nullptr : Find(id);
}

INetworkPlayer* PlayerManager::GetSavedPlayer(const std::string& id) const {
    if (INetworkPlayer* player = GetPlayer(id)) return player;
    // In a world of another's such an id is the host's.
    const bool mayBeOwn = !id.empty() && Rules::KeepsWorld(*_container->GameData());
    // A former id stands for the local player, which is null while there is none.
    return mayBeOwn && UserData::Instance().IsFormerId(id) ? _localPlayer : nullptr;
}

bool PlayerManager::IsHere(const INetworkPlayer& player) const {
    const PlayerData* own = _localPlayer ? _localPlayer->PlayerData() : nullptr;
    const PlayerData* other = player.PlayerData();
    // Where the data of either side is missing, the player counts as here.
    return !own || !other || own->DimensionType == other->DimensionType;
}

std::vector<INetworkPlayer*> PlayerManager::GetPlayersHere() const {
    std::vector<INetworkPlayer*> here = _players;
    std::erase_if(here, [this](const INetworkPlayer* player) { return !IsHere(*player); });
    return here;
}

float PlayerManager::DistanceToNearest(Vector3i cell) const {
    std::lock_guard lock(_lock);
    // Stays infinite when nobody is here.
    float nearest = std::numeric_limits<float>::infinity();
    for (const INetworkPlayer* player : _players)
        if (IsHere(*player)) nearest = std::min(nearest, Vector3i::Distance(player->CurrentPosWorld(), cell));
    return nearest;
}

void PlayerManager::AddLocalPlayer(IClientPlayerController* player) {
    // Set first, so that who hears OnPlayerAdded already gets him from GetLocalPlayer.
    _localPlayer = player;
    AddPlayer(player);
}

void PlayerManager::AddPlayer(INetworkPlayer* player) {
    // An id already in the list isn't entered twice, but the event goes out again.
    if (!Find(player->PlayerId())) {
        std::lock_guard lock(_lock);
        _players.push_back(player);
    }
    OnPlayerAdded.Raise(player);
}

void PlayerManager::RemovePlayer(INetworkPlayer* player) {
    // The lock ends with the lambda. The mutex isn't recursive, so a handler that asks for
    // DistanceToNearest or removes another player would otherwise lock it twice.
    const bool wasListed = [&] {
        std::lock_guard lock(_lock);
        return std::erase(_players, player) > 0;
    }();
    if (wasListed) OnPlayerRemoved.Raise(player);
}

void PlayerManager::RemovePlayer(const std::string& playerId) {
    if (INetworkPlayer* player = Find(playerId)) RemovePlayer(player);
}

void PlayerManager::OnInjectedGame() {
    // Goes through a copy, since a handler that adds or removes a player would invalidate the
    // iterators.
    for (auto* player : std::vector(_players)) OnPlayerAdded.Raise(player);
}

// Those dropped here get no OnPlayerRemoved.
void PlayerManager::OnEjectedGame() {
    std::lock_guard lock(_lock);
    _players.clear();
    _localPlayer = nullptr;
}

}  // namespace Vantor::Cubora
