/*
 * Keeps the player records of a world and finds, creates, replaces or renames them by player id.
 * The records are held by shared pointers, so what a caller changes in a returned record changes
 * the stored one, also in copies of the GameData until CopyPlayers is called. A lookup that finds
 * nothing adds a starting record through SetPlayerData.
 */
#include "frame/records/GameData.h"

#include <algorithm>

#include "frame/records/Constants.h"
#include "frame/records/WorldRules.h"
#include "network/webapi/UserData.h"
#include "shared/types/PlayerData.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

GameData::GameData() : Diffs(std::make_shared<DiffController>()) {}

static auto HasId(const std::string& id) {
    // Holds the id by reference, so the string must outlive the predicate.
    return [&id](const std::shared_ptr<PlayerData>& record) { return record->PlayerId == id; };
}

std::shared_ptr<PlayerData> GameData::GetPlayerData(const std::string& playerId, bool& isNewPlayer) {
    auto found = std::find_if(_playersData.begin(), _playersData.end(), HasId(playerId));
    isNewPlayer = found == _playersData.end();
    if (!isNewPlayer) return *found;

    auto record = std::make_shared<PlayerData>(Constants::ArmorCount);
    record->PlayerId = playerId;
    record->FoodLevel = Constants::MaxHunger;
    record->HealthLevel = Constants::MaxHealth;
    record->OxygenLevel = Constants::MaxOxygen;
    record->SaturationLevel = 5;
    SetPlayerData(record);
    return record;
}

std::shared_ptr<PlayerData> GameData::GetPlayerData(const std::string& playerId) {
    bool isNewPlayer = false;
    return GetPlayerData(playerId, isNewPlayer);
}

std::shared_ptr<PlayerData> GameData::GetOwnPlayerData(bool& isNewPlayer) {
    const UserData& user = UserData::Instance();
    // A string of its own, since the predicates and the renaming below refer to it.
    const std::string id = user.PlayerId();
    // In a world of another's such a record is the host's.
    if (Rules::KeepsWorld(*this) && std::ranges::none_of(_playersData, HasId(id))) {
        // The latest of several.
        auto former = std::find_if(_playersData.rbegin(), _playersData.rend(),
                                   [&](const auto& record) { return user.IsFormerId(record->PlayerId); });
        // Renamed in place, so the lookup below finds this record and reports no new player.
        // Without a former record that lookup makes one.
        if (former != _playersData.rend()) (*former)->PlayerId = id;
    }
    return GetPlayerData(id, isNewPlayer);
}

void GameData::SetPlayerData(std::shared_ptr<PlayerData> record) {
    // Searches from the end, whereas GetPlayerData searches from the front; with duplicate ids the
    // two reach different records.
    auto found = std::find_if(_playersData.rbegin(), _playersData.rend(), HasId(record->PlayerId));
    if (found != _playersData.rend()) {
        *found = std::move(record);
        return;
    }
    // Filled in only after the search, so a record without an id first replaces a stored one whose
    // id is also empty.
    if (record->PlayerId.empty()) record->PlayerId = UserData::Instance().PlayerId();
    _playersData.push_back(std::move(record));
}

bool GameData::HasPlayerData(const std::string& playerId) const {
    return std::ranges::any_of(_playersData, HasId(playerId));
}

void GameData::RemovePlayerData(const std::string& playerId) {
    std::erase_if(_playersData, HasId(playerId));
}

void GameData::CopyPlayers() {
    // Replaces the pointers, not the contents: a pointer handed out earlier still leads to the old
    // record, and changes to it no longer show here.
    for (auto& record : _playersData) record = std::make_shared<PlayerData>(*record);
}

void GameData::UpdatePlayerId(const std::string& oldId, const std::string& newId) {
    // Copies: the id that a caller passes may stand in a record.
    std::string from = oldId, to = newId;
    for (const auto& record : _playersData) {
        if (record->PlayerId == from) record->PlayerId = to;
    }
}

void GameData::UpdateWorldOwner(const std::string& playerId) {
    if (!_playersData.empty()) _playersData.front()->PlayerId = playerId;
}

}  // namespace Vantor::Cubora
