/*
 * Defines the byte layout of the messages that set up, run and end minigames. Small element coders
 * describe one list entry each, and the Fields templates hand them to List, which adds the count.
 * As the same description serves writer and reader, a field's place is settled once for both.
 * Later protocol versions append fields behind version checks, and a reader of older data leaves
 * those members as the message was constructed.
 */
#include "shared/messages/MinigameMessages.h"

#include "shared/messages/FieldCoder.h"

namespace Vantor::Orbweave {

namespace {

// Generic over the coder, so that one description serves both FieldWriter and FieldReader.
constexpr auto DropPoint = [](auto& code, DropPointData& point) { code(point.Team, point.DropPosition); };

constexpr auto Distributor = [](auto& code, DistributorData& d) {
    // The two calls form one unbroken run of fields; nothing on the wire marks the split.
    code(d.Id, d.Tier, d.MaxTier, d.Position, d.Item, d.DecorId, d.DropPosition);
    code(d.StackCount, d.DropInterval, d.UpgradeCost);
};

constexpr auto ShopItem = [](auto& code, MinigameShopItem& item) {
    code(item.ItemId, item.DecorId, item.PotionLvl, item.StackCount);
    code(item.CurrencyItemId, item.CurrencyDecorId, item.Price, item.DecorDependsOnTeam);
};

}  // namespace

template <class Coder>
static void Fields(Coder& code, InitSnowballFightMessage& m) {
    // The size is the least an entry can take and only serves the reader's check: a count of 2
    // needs 26 more bytes. A team may occur repeatedly in this list, whereas TeamPoints fills a
    // map and throws when a team comes twice.
    code.List(m.DropPoints, TeamPointSize, DropPoint);
    code.TeamPoints(m.TeamSpawnPoints);
    if (code.Version() > 3) code(m.ReconnectTimeoutInSec, m.RoomSize, m.TeamsCount);
}

template <class Coder>
static void Fields(Coder& code, InitEggWarsMessage& m) {
    // SerializationSize must not exceed the smallest possible entry, or the reader would refuse
    // valid lists.
    code.List(m.Distributors, DistributorData::SerializationSize, Distributor);
    code.TeamPoints(m.Eggs);
    code.List(m.Goods, MinigameShopItem::SerializationSize, ShopItem);
    code.TeamPoints(m.TeamSpawnPoints);
    code(m.ResurectTimeout);
    // The checks have to stay in ascending order. Version 2 ends with the timeout above, version 3
    // adds MultiplayerType, and version 4 puts three more fields after that.
    if (code.Version() > 2) code(m.MultiplayerType);
    if (code.Version() > 3) code(m.ReconnectTimeoutInSec, m.RoomSize, m.TeamsCount);
}

template <class Coder>
static void Fields(Coder& code, InitSpectatorMessage& m) {
    code(m.ReconnectTimeoutInSec, m.RoomSize, m.TeamsCount);
}

template <class Coder>
static void Fields(Coder& code, UpgradeDistributorMessage& m) {
    DistributorData& d = m.Distributor;
    // Only part of the distributor is sent, and Position comes before Tier here. After reading,
    // Id, MaxTier, Item and the other members left out keep their initial values, so the position
    // has to tell which distributor is meant.
    code(m.UserId, d.Position, d.Tier, d.StackCount, d.DropInterval, d.UpgradeCost);
}

// The message is its header alone. This overload takes a writer only, so it doesn't serve
// ReadMessage.
static void Fields(FieldWriter&, StartGameMessage&) {}

template <class Coder>
static void Fields(Coder& code, BrokenEggMessage& m) {
    code(m.KillingTeam, m.LosingTeam);
}

template <class Coder>
static void Fields(Coder& code, EndGameMessage& m) {
    // The nickname has a variable length, so LeastSize has to hold for an entry whose name is
    // empty.
    code.List(m.Results, PlayerResultData::LeastSize, [](Coder& each, PlayerResultData& result) {
        each(result.UserId, result.Team, result.Reward, result.IsWinner, result.NickName);
    });
}

MessageBytes InitSnowballFightMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::InitSnowballFight, version, 1);
}
InitSnowballFightMessage InitSnowballFightMessage::Deserialize(MessageSource data) {
    return ReadMessage<InitSnowballFightMessage>(data);
}

MessageBytes InitEggWarsMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::InitEggWars, version, 1);
}
InitEggWarsMessage InitEggWarsMessage::Deserialize(MessageSource data) {
    return ReadMessage<InitEggWarsMessage>(data);
}

MessageBytes InitSpectatorMessage::Serialize(uint8_t version) const {
    // The first version is 4 here, so asking for version 3 or lower gives empty bytes. That is why
    // the layout needs no version check for its three fields, which the other two setup messages
    // also send only from version 4 on.
    return WriteMessage(*this, MessageType::InitSpectator, version, 4);
}
InitSpectatorMessage InitSpectatorMessage::Deserialize(MessageSource data) {
    return ReadMessage<InitSpectatorMessage>(data);
}

MessageBytes UpgradeDistributorMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::UpgradeDistributor, version, 1);
}
UpgradeDistributorMessage UpgradeDistributorMessage::Deserialize(MessageSource data) {
    return ReadMessage<UpgradeDistributorMessage>(data);
}

MessageBytes StartGameMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::StartGame, version, 1);
}

MessageBytes BrokenEggMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::BrokenEgg, version, 1);
}
BrokenEggMessage BrokenEggMessage::Deserialize(MessageSource data) {
    return ReadMessage<BrokenEggMessage>(data);
}

MessageBytes EndGameMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::EndGame, version, 1);
}
EndGameMessage EndGameMessage::Deserialize(MessageSource data) {
    return ReadMessage<EndGameMessage>(data);
}

}  // namespace Vantor::Orbweave
