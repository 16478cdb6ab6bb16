/*
 * Plain carriers for a minigame's messages. The sender fills the public fields and calls Serialize
 * with a protocol version, and the receiver gets a filled struct by value from the static
 * Deserialize. StartGameMessage declares only the writing half. Fields that nobody sets keep the
 * defaults given here.
 */
#pragma once

#include "shared/messages/Message.h"
#include "shared/messages/MinigameRecords.h"
#include "shared/types/DistributorData.h"
#include "shared/types/MultiplayerType.h"

// Setting up a minigame's room, and how the game ends.
namespace Vantor::Orbweave {

struct InitSnowballFightMessage : Message {
    std::vector<DropPointData> DropPoints;
    // Keyed by team, so a team has at most one spawn point, and iteration follows the order of the
    // Team values.
    std::map<Team, Vector3i> TeamSpawnPoints;
    uint8_t ReconnectTimeoutInSec = 0;
    uint8_t RoomSize = 0;
    uint8_t TeamsCount = 0;

    MessageBytes Serialize(uint8_t version) const;
    static InitSnowballFightMessage Deserialize(MessageSource data);
};

struct InitEggWarsMessage : Message {
    std::vector<DistributorData> Distributors;
    std::map<Team, Vector3i> Eggs;
    std::vector<MinigameShopItem> Goods;
    std::map<Team, Vector3i> TeamSpawnPoints;
    uint8_t ResurectTimeout = 0;
    // The type is qualified because the member bears the same name and would hide it.
    Orbweave::MultiplayerType MultiplayerType = Orbweave::MultiplayerType::None;
    uint8_t ReconnectTimeoutInSec = 0;
    uint8_t RoomSize = 0;
    uint8_t TeamsCount = 0;

    MessageBytes Serialize(uint8_t version) const;
    static InitEggWarsMessage Deserialize(MessageSource data);
};

struct InitSpectatorMessage : Message {
    uint8_t ReconnectTimeoutInSec = 0;
    uint8_t RoomSize = 0;
    uint8_t TeamsCount = 0;

    MessageBytes Serialize(uint8_t version) const;
    static InitSpectatorMessage Deserialize(MessageSource data);
};

// Of the distributor only its position, tier and numbers travel.
struct UpgradeDistributorMessage : Message {
    int64_t UserId = 0;
    DistributorData Distributor;

    MessageBytes Serialize(uint8_t version) const;
    static UpgradeDistributorMessage Deserialize(MessageSource data);
};

// Nothing but its head.
struct StartGameMessage : Message {
    // There is no Deserialize to match, as it would have no field to fill.
    MessageBytes Serialize(uint8_t version) const;
};

struct BrokenEggMessage : Message {
    Team KillingTeam = Team::None;
    Team LosingTeam = Team::None;

    MessageBytes Serialize(uint8_t version) const;
    static BrokenEggMessage Deserialize(MessageSource data);
};

struct EndGameMessage : Message {
    Orbweave::MultiplayerType MultiplayerType = Orbweave::MultiplayerType::None;  // not sent
    Guid RoomId;                                                                  // not sent
    std::vector<PlayerResultData> Results;

    MessageBytes Serialize(uint8_t version) const;
    // The multiplayer type and the room stay at their defaults in the returned message, so a
    // receiver that needs them must know them from elsewhere.
    static EndGameMessage Deserialize(MessageSource data);
};

}  // namespace Vantor::Orbweave
