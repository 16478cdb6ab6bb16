#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/RelayNetwork.h"
#include "player/avatar/remote/DummyPlayerController.h"
#include "shared/net/TcpServerAsync.h"
#include "support/TogetherTest.h"
#include "tileentities/Chest.h"
#include "tileentities/Furnace.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

// This game hosts, the others come to it.
struct Joining : TogetherTest {
    Joining() : TogetherTest(GameType::Creative) {}

    static Peer2PeerManager& Session() { return *Locator().Network()->Peer2PeerManager(); }
    static void Enter(std::string room, int port) {
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", port);
        Session().StartClient(room, false);
        Until([] { return Locator().GameInjected() && World().IsWorldBuilded(); });
    }
    void SetUp() override {
        TogetherTest::SetUp();
        TcpServerAsync probe("localhost", 0);
        probe.StartListening();
        _port = probe.Port();
    }
    void Open() {
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", _port);
        ASSERT_TRUE(Session().StartServer(false));
        Until([] { return RelayNetwork::ConnectionId() != 0; });
    }

    int _port = 0;
};

TEST_F(Joining, AFriendIsInTheWorldAndSeen) {
    Companion& ann = Invite("Ann");
    Open();
    Put(At(3), BlockData(ItemId::Stone));
    ann.Do([](std::string room, int port) { Enter(room, port); }, Session().RoomId(), _port);
    EXPECT_EQ(ann.Do([](Vector3i cell) { return World().GetBlockData(cell).ItemId(); }, At(3)), ItemId::Stone);
    Until([] { return Locator().Network()->PlayerManager()->Count() == 2; });
    auto* avatar = dynamic_cast<DummyPlayerController*>(Locator().Network()->PlayerManager()->GetPlayers()[1]);
    ASSERT_TRUE(avatar);
    EXPECT_EQ(avatar->Nickname(), "Ann");
    ann.Do([](Vector3i cell) { StandAt(cell); }, At(1, 0, 6));
    Until([&] { return avatar->CurrentPosWorld() == At(1, 0, 6); });
    ann.Do([](Vector3i cell) { Put(cell, BlockData(ItemId::Dirt)); }, At(4));
    Until([] { return World().GetBlockData(At(4)).ItemId() == ItemId::Dirt; });
    ann.Do([] { LeaveWorld(); });
    Until([] { return Locator().Network()->PlayerManager()->Count() == 1; });
}

// All that stands and lives there is the same for both.
struct Visiting : Joining {
    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }
    static int InChest(Vector3i cell) { return Tiles().GetChest(cell)->ItemAvailable(ItemId::Diamond); }
    static void Take(Vector3i cell, int count) {
        const auto chest = Tiles().GetChest(cell);
        chest->CheckItem(Player(), *chest->GetItems().at(0), count);
    }
    static Entity* Pig() {
        for (Chunk* chunk : World().GetAllChunks())
            for (Entity* entity : chunk->Entities().Items())
                if (entity->Id() == EntityId::Pig) return entity;
        return nullptr;
    }
    static int CountPigs() {
        int count = 0;
        for (Chunk* chunk : World().GetAllChunks())
            count += int(std::ranges::count(chunk->Entities().Items(), EntityId::Pig, &Entity::Id));
        return count;
    }
};

TEST_F(Visiting, ThingsAndCreaturesAreShared) {
    const Vector3i chest = At(3), oven = At(-3);
    Put(chest, BlockData(ItemId::Chest));
    Tiles().GetChest(chest)->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 9));
    Put(oven, BlockData(ItemId::Furnace));
    Locator().SpawnManager()->SpawnEntity(World().GetChunk(At(5, 0, 5)),
                                          EntityData::Random(EntityId::Pig, At(5, 0, 5)));
    Until([] { return Pig() != nullptr; });
    Companion& ann = Invite("Ann");
    Open();
    ann.Do([](std::string room, int port) { Enter(room, port); }, Session().RoomId(), _port);

    EXPECT_EQ(ann.Do([](Vector3i cell) { return InChest(cell); }, chest), 9);
    ann.Do([](Vector3i cell) { Take(cell, 2); }, chest);
    Until([&] { return InChest(chest) == 7; });
    // Both reach for the same.
    ann.Do([](Vector3i cell) { Take(cell, 6); }, chest);
    Take(chest, InChest(chest));
    Ticks(40);
    const int hers = ann.Do([] { return Owned(ItemId::Diamond); });
    EXPECT_EQ(Owned(ItemId::Diamond) + hers + InChest(chest), 9);
    EXPECT_EQ(ann.Do([](Vector3i cell) { return InChest(cell); }, chest), InChest(chest));

    ann.Do(
        [](Vector3i cell) {
            const auto furnace = Tiles().GetFurnace(cell);
            furnace->AddIngredient(Player(), *Give(ItemId::Sand, 1), 1);
            furnace->AddFuel(Player(), *Give(ItemId::Coal, 1), 1);
        },
        oven);
    Until([&] { return Tiles().GetFurnace(oven)->Product() != nullptr; });
    ann.Do(
        [](Vector3i cell) {
            const auto furnace = Tiles().GetFurnace(cell);
            Until([&] { return furnace->Product() != nullptr; });
            furnace->TakeProduct(Player());
        },
        oven);
    Until([&] { return Tiles().GetFurnace(oven)->Product() == nullptr; });

    EXPECT_EQ(ann.Do([] { return CountPigs(); }), CountPigs());
    const float health = dynamic_cast<LivingCreature&>(*Pig()).CurHealth();
    ann.Do([] {
        StandAt(Pig()->VoxelPosition() + Vector3i(0, 0, -2));
        LookAt(Pig()->Position());
        Tap();
    });
    Until([&] { return dynamic_cast<LivingCreature&>(*Pig()).CurHealth() < health; });
    EXPECT_EQ(CountPigs(), ann.Do([] { return CountPigs(); }));
    ann.Do([] { LeaveWorld(); });
}

}  // namespace Vantor::Cubora
