// Whole games of bare messages: what a client may rely on, whoever writes the server.
#include <gmock/gmock.h>

#include "minigames/BareClient.h"

namespace Vantor::Cubora {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAre;

namespace {

// Block data is optional and absent in a new block, so emplace creates it before the id goes in.
// The id is narrowed to a byte, and everything else keeps its default.
MinigameBlock Cell(ItemId id) {
    MinigameBlock block;
    block.BlockData.emplace().ItemId = uint8_t(id);
    return block;
}

// Each test gets a fresh server and two clients. A room holds two here, so a game starts once Ann
// and Ben have both greeted; a test with more players raises RoomSize before the first greeting.
// Server is declared ahead of the clients because they are built from it.
struct GameServer : testing::Test {
    GameServer() { Server.Rules.RoomSize = 2; }

    InitEggWarsMessage Wars() {
        InitEggWarsMessage wars;
        wars.MultiplayerType = MultiplayerType::EggWars;
        wars.TeamSpawnPoints = {{Team::Team_1, {0, 55, 0}}, {Team::Team_2, {100, 55, 0}}};
        wars.Eggs = {{Team::Team_1, {0, 55, 20}}, {Team::Team_2, {100, 55, 20}}};
        wars.Distributors.resize(1);
        wars.Distributors[0].Id = EntityId::DistributorIron;
        wars.Distributors[0].Tier = 1;
        wars.Distributors[0].DropPosition = {5, 55, 5};
        return wars;
    }
    template <class M>
    static M Hit(const BareClient& target, float damage) {
        M hit;
        hit.TargetId = target.Id;
        hit.Damage = damage;
        return hit;
    }

    StandInGameServer Server;
    BareClient Ann{Server, 11, "Ann"}, Ben{Server, 12, "Ben"};
};

}  // namespace

// Await takes a message type and, optionally, which message of that type is meant, counted from 1.
// The numbers below therefore depend on the earlier messages: one more or less of the same type
// shifts them.
TEST_F(GameServer, RunsAGameOfEggWars) {
    Ann.Greet(MultiplayerType::EggWars, Wars());
    const auto welcome = Ann.Await<HelloMessage>(MessageType::Hello);
    EXPECT_EQ(welcome.Team, Team::Team_1);
    EXPECT_NE(welcome.RoomId, Guid::Empty);
    const auto rules = Ann.Await<InitEggWarsMessage>(MessageType::InitEggWars);
    EXPECT_EQ(rules.RoomSize, 2);
    EXPECT_EQ(rules.Distributors.at(0).Item, ItemId::Iron_Ingot);
    EXPECT_FALSE(rules.Goods.empty());

    // Before the start nothing can be built.
    SetBlockMessage build;
    build.WorldPos = {1, 54, 1};
    build.ReferenceBlock = Cell(ItemId::Air);
    build.CurrentBlock = Cell(ItemId::Stone);
    // A refused block comes back with user 0 and the block that was there before, here air, so a
    // client can put the old one back.
    Ann.Say(build);
    const auto refusal = Ann.Await<SetBlockMessage>(MessageType::SetBlock);
    EXPECT_EQ(refusal.UserId, 0);
    EXPECT_EQ(refusal.CurrentBlock, Cell(ItemId::Air));

    Ben.Greet(MultiplayerType::EggWars, Wars());
    EXPECT_EQ(Ann.Await<HelloMessage>(MessageType::Hello, 2).NickName, "Ben");
    EXPECT_EQ(Ben.Await<HelloMessage>(MessageType::Hello, 2).NickName, "Ann");
    Server.Step(0.1f);
    EXPECT_EQ(Ben.Await<UpdateHealthMessage>(MessageType::UpdateHealth).Health, 20);
    const auto ingot = Ann.Await<DropItemMessage>(MessageType::DropItem);
    EXPECT_EQ(ingot.WorldPos, Vector3i(5, 55, 5));

    // Who subscribed to a column hears of its blocks, and the builder always does.
    SubscribeMessage column;
    Ben.Say(column);
    EXPECT_THAT(Ben.Await<ChunkDiffMessage>(MessageType::ChunkDiff).Items, SizeIs(1));
    Ann.Say(build);
    EXPECT_EQ(Ann.Await<SetBlockMessage>(MessageType::SetBlock, 2).UserId, Ann.Id);
    EXPECT_EQ(Ben.Await<SetBlockMessage>(MessageType::SetBlock).CurrentBlock, Cell(ItemId::Stone));

    // Both reach for the ingot.
    CollectItemMessage collect;
    collect.Guid = ingot.Guid;
    Ann.Say(collect);
    EXPECT_EQ(Ben.Await<CollectItemMessage>(MessageType::CollectItem).UserId, Ann.Id);
    // The ingot is gone when Ben asks for it. He has already heard that Ann took it; his own
    // request is answered with user 0, and the server counts a single ingot for Ann.
    Ben.Say(collect);
    EXPECT_EQ(Ben.Await<CollectItemMessage>(MessageType::CollectItem, 2).UserId, 0);
    EXPECT_EQ(Server.RoomOf(Ann.Id)->Players().at(Ann.Id).Count(ItemId::Iron_Ingot), 1);

    // Ben dies, and returns when his time has come.
    Ann.Say(Hit<HitMessage>(Ben, 15));
    Ann.Say(Hit<HitMessage>(Ben, 15));
    EXPECT_EQ(Ann.Await<UpdateHealthMessage>(MessageType::UpdateHealth, 4).Health, 0);
    Ben.Say(ResurrectMessage());
    // Four seconds after he asked he is still dead, so no fifth message has come; at six seconds
    // he is back with full health. The default waiting time has to lie between the two.
    Server.Step(4);
    EXPECT_THAT(Ann.All(MessageType::UpdateHealth), SizeIs(4));
    Server.Step(2);
    EXPECT_EQ(Ann.Await<UpdateHealthMessage>(MessageType::UpdateHealth, 5).Health, 20);

    // Nobody breaks his own egg.
    SetBlockMessage smash;
    smash.CurrentBlock = Cell(ItemId::Air);
    smash.WorldPos = Wars().Eggs[Team::Team_1];
    Ann.Say(smash);
    EXPECT_EQ(Ann.Await<SetBlockMessage>(MessageType::SetBlock, 3).UserId, 0);
    smash.WorldPos = Wars().Eggs[Team::Team_2];
    Ann.Say(smash);
    // Ben is alive again, yet losing the egg puts his team out, and with one team left the game
    // ends.
    const auto broken = Ben.Await<BrokenEggMessage>(MessageType::BrokenEgg);
    EXPECT_EQ(broken.KillingTeam, Team::Team_1);
    EXPECT_EQ(broken.LosingTeam, Team::Team_2);
    const auto end = Ben.Await<EndGameMessage>(MessageType::EndGame);
    ASSERT_THAT(end.Results, SizeIs(2));
    EXPECT_TRUE(end.Results[0].IsWinner);
    EXPECT_FALSE(end.Results[1].IsWinner);
    EXPECT_THAT(Server.Complaints, IsEmpty());
}

// Cat breaks Ann's egg and a second later Ben's. The results run from the winner back to the one
// who fell first: Cat, Ben, Ann.
TEST_F(GameServer, RanksWhoStoodLongerHigher) {
    Server.Rules.RoomSize = 3;
    int paid = 0;
    Server.GameEnded = [&](const EndGameMessage& end) {
        for (const PlayerResultData& player : end.Results) paid += player.Reward;
    };
    InitEggWarsMessage wars = Wars();
    wars.TeamSpawnPoints[Team::Team_3] = {0, 55, 100};
    wars.Eggs[Team::Team_3] = {20, 55, 100};
    BareClient cat(Server, 13, "Cat");
    // Waiting for each Hello fixes the order of arrival and with it the teams: Ann gets the first,
    // Ben the second, Cat the third.
    for (BareClient* player : {&Ann, &Ben, &cat}) {
        player->Greet(MultiplayerType::EggWars, wars);
        player->Await<HelloMessage>(MessageType::Hello);
    }
    cat.Await<UpdateHealthMessage>(MessageType::UpdateHealth);  // the start
    SetBlockMessage smash;
    smash.CurrentBlock = Cell(ItemId::Air);
    for (Team team : {Team::Team_1, Team::Team_2}) {
        Server.Step(1);
        smash.WorldPos = wars.Eggs[team];
        cat.Say(smash);
        // The team's number doubles as the count of broken eggs heard so far, which needs Team_1
        // and Team_2 to have the values 1 and 2.
        cat.Await<BrokenEggMessage>(MessageType::BrokenEgg, size_t(team));
    }
    const auto end = Ann.Await<EndGameMessage>(MessageType::EndGame);
    ASSERT_THAT(end.Results, SizeIs(3));
    for (int place = 0; const BareClient* player : {&cat, &Ben, &Ann})
        EXPECT_EQ(end.Results[place++].UserId, player->Id) << place;
    EXPECT_EQ(paid, Server.Rules.WinnersReward + 2 * Server.Rules.LosersReward);
}

TEST_F(GameServer, KeepsThePlaceOfWhoReturns) {
    Ann.Greet(MultiplayerType::EggWars, Wars());
    Ben.Greet(MultiplayerType::EggWars, Wars());
    const auto welcome = Ann.Await<HelloMessage>(MessageType::Hello);
    Server.Step(0.1f);
    Ann.Await<DropItemMessage>(MessageType::DropItem);
    ReceiveItemMessage bought;
    bought.Item = GameRules::Stack(ItemId::Iron_Boots, 1);
    Ann.Say(bought);
    UpdateEquipmentMessage worn;
    worn.ArmorType = ArmorType::Boots;
    worn.Item = bought.Item;
    Ann.Say(worn);
    // Once Ben hears of the boots, the server has dealt with them, so the cut can't overtake the
    // purchase.
    Ben.Await<UpdateEquipmentMessage>(MessageType::UpdateEquipment);

    Server.Cut(Ann.Id);
    EXPECT_EQ(Ben.Await<DisconnectMessage>(MessageType::Disconnect).UserId, Ann.Id);
    // Ten rounds of 20 seconds keep Ann away for 200 seconds. Ben speaks in each one so that his
    // own line doesn't fall silent, and round is also the number of the chat he waits for.
    for (int round = 1; round <= 10; round++) {
        Server.Step(20);
        Ben.Say(ChatMessage());
        Ben.Await<ChatMessage>(MessageType::Chat, round);
    }
    // After Forget the counting begins anew, so the next Hello of each client is its first.
    Ann.Forget();
    Ben.Forget();
    Ann.Connect();
    Ann.Greet(MultiplayerType::EggWars, Wars());
    EXPECT_EQ(Ann.Await<HelloMessage>(MessageType::Hello).RoomId, welcome.RoomId);
    const auto things = Ann.Await<UpdateInventoryMessage>(MessageType::UpdateInventory);
    EXPECT_EQ(things.Boots, bought.Item);
    EXPECT_THAT(things.Items, IsEmpty());
    EXPECT_EQ(Ben.Await<HelloMessage>(MessageType::Hello).UserId, Ann.Id);

    // A second device of the same account takes over, and the first one hears why.
    BareClient tablet(Server, Ann.Id, "Ann");
    tablet.Greet(MultiplayerType::EggWars, Wars());
    EXPECT_EQ(tablet.Await<HelloMessage>(MessageType::Hello).Team, welcome.Team);
    EXPECT_EQ(Ann.Await<DisconnectMessage>(MessageType::Disconnect).UserId, Ann.Id);

    // Whoever leaves by himself has lost.
    tablet.Say(DisconnectMessage());
    EXPECT_THAT(Ben.Await<EndGameMessage>(MessageType::EndGame).Results, SizeIs(1));
}

TEST_F(GameServer, RunsASnowballFightThatOthersWatch) {
    InitSnowballFightMessage arena;
    arena.TeamSpawnPoints = {{Team::Team_1, {0, 55, 0}}, {Team::Team_2, {100, 55, 0}}};
    arena.DropPoints = {{Team::None, {50, 55, 0}}};
    Ann.Greet(MultiplayerType::SnowballFight, arena);
    Ben.Greet(MultiplayerType::SnowballFight, arena);
    EXPECT_EQ(Ann.Await<ReceiveItemMessage>(MessageType::ReceiveItem).Item.ItemId, ItemId::Snowball);
    EXPECT_EQ(Ann.Await<DropItemMessage>(MessageType::DropItem).WorldPos, Vector3i(50, 55, 0));

    BareClient cat(Server, 13, "Cat");
    cat.Greet(MultiplayerType::Spectator, InitSpectatorMessage());
    EXPECT_EQ(cat.Await<HelloMessage>(MessageType::Hello, 3).NickName, "Ben");
    EXPECT_THAT(Ann.All(MessageType::Hello), SizeIs(2)) << "nobody sees who watches";

    // The hits carry no damage, yet five of them put Ben out: in this game the number of hits
    // decides.
    for (int i = 0; i < 5; i++) Ann.Say(Hit<HitMessage>(Ben, 0));
    EXPECT_EQ(cat.Await<DisconnectMessage>(MessageType::Disconnect).UserId, Ben.Id);
    EXPECT_TRUE(Ann.Await<EndGameMessage>(MessageType::EndGame).Results.at(0).IsWinner);

    // The next game has a room of its own.
    Ben.Connect();
    // Ben hasn't forgotten the first game, so this arena is his second. The finished room is still
    // listed beside the new one.
    Ben.Greet(MultiplayerType::SnowballFight, arena);
    Ben.Await<InitSnowballFightMessage>(MessageType::InitSnowballFight, 2);
    EXPECT_THAT(Server.Rooms, SizeIs(2));
}

TEST_F(GameServer, DropsWhatMakesNoSense) {
    // Four messages of this test are dropped with one complaint each: a single byte, ten bytes of
    // 200, a hit in Ben's name on Ann's line, and a chat whose body can't be read. None of them
    // closes the line, as the last chat shows.
    Ann.Client->Send(MessageBytes{4});
    Ann.Client->Send(MessageBytes(10, 200));
    Ann.Greet(MultiplayerType::EggWars, Wars());
    Ann.Await<HelloMessage>(MessageType::Hello);
    HitMessage forged;
    forged.UserId = Ben.Id;
    Ann.Client->Send(forged.Serialize(GameServerProtocol));
    Ann.Client->Send(MessageBytes{4, uint8_t(MessageType::Chat), 0, 0, 0, 0, 0, 0, 0, 0, 1});
    ChatMessage line;
    line.Message = "Still here";
    Ann.Say(line);
    EXPECT_EQ(Ann.Await<ChatMessage>(MessageType::Chat).Message, "Still here");
    EXPECT_THAT(Server.Complaints, SizeIs(4));
}

}  // namespace Vantor::Cubora
