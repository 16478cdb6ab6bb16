#include "common/Vector3Extension.h"
#include "frame/records/GameData.h"
#include "monsters/MonsterTest.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/avatar/remote/RemotePlayerMob.h"
#include "world/generation/IGenerator.h"

namespace Vantor::Cubora {

namespace {

// A player on another device, who stands where he is put and remembers what hits him.
struct Friend : INetworkPlayer {
    Engine::Vector3 Place;
    std::vector<std::pair<DamageType, float>> Hits;
    std::unique_ptr<RemotePlayerMob> Mob;

    explicit Friend(Vector3i cell) : Place(Utils::ToV3(cell)) {
        Mob = std::make_unique<RemotePlayerMob>(
            *this, &IServiceLocator::Current(),
            [this](float damage, Engine::Vector3, DamageType type) { Hits.emplace_back(type, damage); });
        IServiceLocator::Current().Network()->PlayerManager()->AddPlayer(this);
    }
    ~Friend() override { IServiceLocator::Current().Network()->PlayerManager()->RemovePlayer(this); }

    std::string PlayerId() const override { return "friend"; }
    std::string Nickname() const override { return "Friend"; }
    void SetNickname(const std::string&) override {}
    Vector3i CurrentPosWorld() const override { return RoundToV3i(Place); }
    Vector3i CurrentPosChunk() const override { return {CurrentPosWorld().x & ~15, 0, CurrentPosWorld().z & ~15}; }
    int WorldSize() const override { return 5; }
    Engine::Vector3 TrPosition() const override { return Place; }
    Engine::Quat TrRotation() const override { return Engine::Quat::Identity; }
    LivingCreature* Creature() const override { return Mob.get(); }
    Orbweave::PlayerData* PlayerData() const override { return nullptr; }
    void SavePlayer() override {}
    void TakeItemInHand(std::shared_ptr<Item>) override {}
};

// Beside a friend who is out of the local player's sight.
class Friends : public MonsterTest {
protected:
    static constexpr int Far = 192;

    void SetUp() override {
        MonsterTest::SetUp();
        const Vector3i place = At(Far, 0, Far);
        Locator().Generator()->BuildOrKeepChunksInRadius(Chunk2i(place.x & ~15, place.z & ~15, 0), 2);
        Until([&] { return IsStable(World().GetChunk(place)) && World().GetChunk(place)->State().IsBiomeInited(); });
        Locator().GameData()->IsPeer2PeerServer = true;
        ada = std::make_unique<Friend>(place);
        Ticks(2);
    }
    void TearDown() override {
        ada = nullptr;
        Locator().GameData()->IsPeer2PeerServer = false;
        MonsterTest::TearDown();
    }
    static Vector3i Beside(int x, int z) { return At(Far + x, 0, Far + z); }

    std::unique_ptr<Friend> ada;
};

}  // namespace

TEST_F(Friends, AreHuntedFarFromTheHost) {
    for (EntityId kind : {EntityId::Zombie, EntityId::Spider, EntityId::Lion, EntityId::Skeleton}) {
        SCOPED_TRACE(ToString(kind));
        CreatureBrains& hunter = Spawn(kind, Beside(3, 6));
        hunter.Body().LookAtTarget(ada->Place, 1);
        EXPECT_TRUE(Within(400, [&] { return !ada->Hits.empty(); }));
        if (!ada->Hits.empty()) {
            EXPECT_NEAR(ada->Hits.front().second, hunter.AttackDamage(), 0.01);
        }
        EXPECT_EQ(Stats().Health(), 20);
        ClearStage();
        ada->Hits.clear();
    }
}

TEST_F(Friends, KeepMonstersAround) {
    Spawn(EntityId::Zombie, Beside(20, 0));
    auto walk = [] {
        for (int x : {1, 0}) {
            StandAt(At(x));
            Ticks(2);
        }
    };
    walk();
    EXPECT_TRUE(Find(EntityId::Zombie));
    ada = nullptr;
    walk();
    EXPECT_FALSE(Find(EntityId::Zombie)) << "nobody is near any more";
}

TEST_F(Friends, AreHitByRocketsAndArrows) {
    Put(Beside(1, 0) + Vector3i::Up * 2, BlockData(ItemId::Stone));
    EntityData rocket{.Id = EntityId::Rocket, .Pos = Beside(1, 0), .AdditionalData = {15}};
    rocket.vectorsData = {Engine::Vector3::Up, Utils::ToV3(rocket.Pos)};
    Spawner().ObligateSpawn(World().GetChunk(rocket.Pos), rocket);
    ASSERT_TRUE(Within(200, [&] { return !ada->Hits.empty(); }));
    EXPECT_EQ(ada->Hits.front().first, DamageType::RocketBlast);
    ada->Hits.clear();

    ada->Place = Utils::ToV3(At(0, 0, 6));
    Give(ItemId::Arrow, 8);
    Give(ItemId::Bow);
    LookAt(ada->Place);
    Hold(30);
    Ticks(20);
    ASSERT_FALSE(ada->Hits.empty());
    EXPECT_EQ(ada->Hits.front().first, DamageType::ServerPlayer);
    EXPECT_GE(ada->Hits.front().second, 9);
}

}  // namespace Vantor::Cubora
