#pragma once
#include <memory>
#include <string>
#include <vector>

#include "frame/records/WorldData.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {
using namespace Orbweave;

struct BlueprintData;
class DiffController;

// The world being played: its record, players and blueprints, and this device's part in it.
struct GameData {
    GameData();
    // With a world record of its own; it shares the rest.
    std::shared_ptr<GameData> Copy() const { return std::make_shared<GameData>(*this); }

    std::shared_ptr<DiffController> Diffs;
    Orbweave::WorldData WorldData;
    std::vector<std::shared_ptr<BlueprintData>> Blueprints;
    int64_t BlueprintsLastUpdated = 0;  // local time in units of 100 ns since the year 1

    Relaxed<bool> IsPeer2PeerEnabled = false;
    std::string Peer2PeerId;  // of the session
    Relaxed<bool> IsPeer2PeerServer = false;
    Relaxed<bool> IsPeer2PeerClient = false;
    bool IsPeer2Peer() const { return IsPeer2PeerServer || IsPeer2PeerClient; }

    // The first record with this id, or a new one.
    std::shared_ptr<PlayerData> GetPlayerData(const std::string& playerId, bool& isNewPlayer);
    std::shared_ptr<PlayerData> GetPlayerData(const std::string& playerId);
    // In place of the last record with the same id, or at the end; one without an id is the local user's.
    void SetPlayerData(std::shared_ptr<PlayerData> record);
    bool HasPlayerData(const std::string& playerId) const;
    void RemovePlayerData(const std::string& playerId);
    // The local user's, also where it was saved under an id that he had before; else a new one.
    std::shared_ptr<PlayerData> GetOwnPlayerData(bool& isNewPlayer);
    void UpdatePlayerId(const std::string& oldId, const std::string& newId);  // spare
    // The first record is the owner's.
    void UpdateWorldOwner(const std::string& playerId);  // spare
    std::vector<std::shared_ptr<PlayerData>> GetPlayers() const { return _playersData; }
    void ClearPlayers() { _playersData.clear(); }
    // So that a copy no longer shares them.
    void CopyPlayers();

private:
    std::vector<std::shared_ptr<PlayerData>> _playersData;
};

}  // namespace Vantor::Cubora
