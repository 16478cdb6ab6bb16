// A guest's copies of creatures and vehicles are as the host's, whatever anybody does. LUCK chooses other runs.
#include "common/Utils.h"
#include "engine/core/Scenes.h"
#include "entities/EntityData.h"
#include "entities/LeadData.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/CreatureActions.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/catalogue/Rocket.h"
#include "entities/movement/MovementController.h"
#include "frame/records/Constants.h"
#include "frame/settings/IGameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "items/ItemGO.h"
#include "items/projectiles/Bobber.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "player/building/IBuildManager.h"
#include "shared/types/ColorId.h"
#include "support/Steps.h"
#include "together/Agreement.h"
#include "together/CutLine.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/render/Particle.h"

namespace Vantor::Cubora {

class Copies : public Agreement {
protected:
    explicit Copies(GameType type = GameType::Survival) : Agreement(type) {}

    static SpawnManagerBase& Spawner() { return *Locator().SpawnManager(); }
    static Guid Add(EntityData record) {
        record.Guid = Guid::NewGuid();
        Spawner().SpawnEntity(World().GetChunk(record.Pos), record, {.stored = true});
        Until([&] { return Spawner().GetEntity(record.Guid) != nullptr; });
        return record.Guid;
    }
    static LivingCreature* Creature(const Guid& guid) {
        return dynamic_cast<LivingCreature*>(Spawner().GetEntity(guid));
    }
    // As a walk does that takes an hour.
    static void Walk(const Guid& guid, Vector3i cell) {
        LivingCreature& creature = Engine::Need(Creature(guid));
        creature.SetTransform(Utils::ToV3(cell));
        creature.MovementController().UpdateInPlace();
        creature.OnVoxelPositionChanged(cell);
    }
    // In the guest's game.
    static bool Sees(Companion& guest, const Guid& guid) {
        return guest.Do([](Guid id) { return Spawner().GetEntity(id) != nullptr; }, guid);
    }
    static void Travel(Vector3i cell) {
        Place(Utils::ToV3(cell), 0);
        Until([] { return MissingChunks() == 0; });
        StandAt(cell);
    }
    static void BuildGolem(Vector3i feet) {
        const Vector3i breast = feet + Vector3i::Up;
        for (const Vector3i cell : {feet, breast, breast + Vector3i::Left, breast + Vector3i::Right})
            Put(cell, BlockData(ItemId::Block_of_Iron));
        Ticks(20);
        Put(breast + Vector3i::Up, BlockData(ItemId::Pumpkin));
        Ticks(20);
    }
    static int HowMany(EntityId id) {
        return int(std::ranges::count(Spawner().Entities().WithNewcomers(), id, &Entity::Id));
    }
    void AwaitAgreement() { ExpectTheSameEverywhere(At()); }
    Companion& Welcome(int port = SharedTime::Ports().Relay) {
        _guests.push_back(&InviteGuest("Ann", port));
        return *_guests.back();
    }
};

// Whatever its record says shows in its size, its coat and its lead.
TEST_F(Copies, LookLikeTheHosts) {
    const Vector3i post = At(-4, 0, 4);
    Put(post, BlockData(ItemId::Oak_Fence));
    const auto lead = std::make_shared<LeadData>(LeadData{.FencePos = Utils::ToV3(post)});
    const EntityData kinds[] = {{.Id = EntityId::Slime, .AdditionalData = {1}},
                                {.Id = EntityId::Slime, .AdditionalData = {4}},
                                {.Id = EntityId::Sheep, .AdditionalData = {1, int(ColorId::Pink), -1}},
                                {.Id = EntityId::Pig, .AgeLove = -Constants::ChildPeriod},
                                {.Id = EntityId::Farmer, .AdditionalData = {1, 0}},
                                {.Id = EntityId::Cow, .LeadKnot = lead},
                                {.Id = EntityId::Boat},
                                {.Id = EntityId::Cart}};
    for (int i = 0; EntityData kind : kinds) {
        kind.Pos = At(i++ * 3 - 9, 0, 6);
        Add(kind);
    }
    Open();
    Welcome();
    EXPECT_EQ(Spawner().Entities().Count(), int(std::size(kinds)));
    AwaitAgreement();
}

TEST_F(Copies, ComeAndGoWithTheHosts) {
    const Guid cow = Add({.Id = EntityId::Cow, .Pos = At()});
    Open();
    Companion& ann = Welcome();
    ann.Do([](Vector3i cell) { Travel(cell); }, At(160));
    Until([&] { return !Sees(ann, cow); });
    for (const int place : {150, -30, 170}) {
        Walk(cow, At(place));
        Until([&] { return Sees(ann, cow) == (place > 0); });
        AwaitAgreement();
    }
}

// She has shaken hands, and her world is being loaded.
TEST_F(Copies, AreThereThoughTheHostsWalkedWhileAGuestArrived) {
    const Guid cow = Add({.Id = EntityId::Cow, .Pos = At()});
    Open();
    Ticks(20);
    _guests.push_back(&Invite("Ann"));
    _guests[0]->Begin([](std::string room) { Enter(room, SharedTime::Ports().Relay); }, Session().RoomId());
    Until([] { return Session().GetPlayers().size() == 2; });
    Walk(cow, At(20));
    Session().EntityRpc().SendChanges(*Creature(cow));
    _guests[0]->Finish();
    AwaitAgreement();
}

// Guests of other programs are told to forget whom they hear of again. His own game would lose an animal for good.
TEST_F(Copies, TheHostIsNoGuestWhileHeConnects) {
    ASSERT_TRUE(Session().StartServer(false));
    EXPECT_TRUE(Session().GetPlayers().at(0)->IsOwner());
}

TEST_F(Copies, KnowAfterABreakWhoIsGone) {
    const Guid cow = Add({.Id = EntityId::Cow, .Pos = At(3)}), boat = Add({.Id = EntityId::Boat, .Pos = At(6)});
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = Welcome(line.Port());
    Until([&] { return Sees(ann, cow) && Sees(ann, boat); });
    line.Cut();
    for (const Guid& gone : {cow, boat})
        Spawner().DisposeEntity(Spawner().GetEntity(gone)->Chunk(), Spawner().GetEntity(gone));
    Add({.Id = EntityId::Pig, .Pos = At(3)});
    Ticks(40);
    line.Mend();
    Until([] { return PlayersHere() == 2; });
    AwaitAgreement();
    EXPECT_FALSE(Sees(ann, cow) || Sees(ann, boat));
}

TEST_F(Copies, LeaveOneLeadWhereAGuestDigsThePost) {
    const Vector3i post = At(3, 0, 4);
    Put(post, BlockData(ItemId::Oak_Fence));
    const Guid cow = Add({.Id = EntityId::Cow,
                          .Pos = At(3, 0, 6),
                          .LeadKnot = std::make_shared<LeadData>(LeadData{.FencePos = Utils::ToV3(post)})});
    Open();
    Companion& ann = Welcome();
    AwaitAgreement();
    ann.Do(
        [](Vector3i cell) {
            BlockOf(World().GetBlockData(cell)).Use(&Player(), cell, Engine::Vector3::Up, Locator());
            Ticks(10);
            EXPECT_EQ(CountOf(ItemId::Lead), 0) << "only the host can untie it";
            Locator().GeneralBuildManager()->Dig(cell, &Player(), false);
        },
        post);
    Until([&] { return !Creature(cow)->LeadKnot; });
    AwaitAgreement();
    EXPECT_EQ(CountOf(ItemId::Lead) + ann.Do([] { return CountOf(ItemId::Lead); }), 1);
}

// Hers is older than the host's, but no trader until he says so.
TEST_F(Copies, GrowUpWithTheHosts) {
    const Guid child = Add({.Id = EntityId::TraderBaby, .Pos = At(3), .AgeLove = -200});
    Open();
    Companion& ann = Welcome();
    Until([&] { return Sees(ann, child); });
    ann.Do(
        [](Guid id) {
            Creature(id)->SetAgeLove(-2);
            Ticks(20);
        },
        child);
    EXPECT_TRUE(Spawner().GetEntity(child));
    Until([&] { return !Spawner().GetEntity(child); });
    AwaitAgreement();
    EXPECT_EQ(Spawner().TraderCounter(), 1);
}

TEST_F(Copies, AreNotPulledByAFriendsLine) {
    Open();
    Companion& ann = Welcome();
    const Guid hooked[] = {Add({.Id = EntityId::Boat, .Pos = At(-4)}), Add({.Id = EntityId::Cow, .Pos = At(4)})};
    Spawner().Stop();  // or the cow would walk out of the float's way
    CreatureActions::PlayIdle(Engine::Need(CreatureBrains::Of(Creature(hooked[1]))));
    Until([&] { return Sees(ann, hooked[0]) && Sees(ann, hooked[1]); });
    Ticks(40);  // its copy stands still, too
    for (const Guid& guid : hooked) {
        ann.Do(
            [](Guid id) {
                const Entity& copy = *Spawner().GetEntity(id);
                StandAt(copy.VoxelPosition() + Vector3i(0, 0, -5));
                Give(ItemId::Fishing_Rod);
                Ticks(2);
                LookAt(copy.RealBoundBox().centre + Engine::Vector3::Up * 0.2f);
                Hold(10);
                Ticks(8);
                ASSERT_EQ(Engine::Need(Player().Bobber()).Location(), BobberLocation::Entity);
                const Engine::Vector3 place = copy.Position();
                Hold(10);
                EXPECT_FALSE(Player().Bobber());
                EXPECT_LT(Distance(copy.Position(), place), 2);
            },
            guid);
    }
}

// It pulls towards its post, and can't get there.
TEST_F(Copies, StayInTheirPenWithTheHosts) {
    const Vector3i pen = At(0, 0, 6), post = pen + Vector3i(6, 0, 0);
    for (int x = -1; x <= 1; x++)
        for (int z = -1; z <= 1; z++)
            if (x || z) Put(pen + Vector3i(x, 0, z), BlockData(ItemId::Oak_Fence));
    Put(post, BlockData(ItemId::Oak_Fence));
    const Guid cow = Add({.Id = EntityId::Cow,
                          .Pos = pen,
                          .LeadKnot = std::make_shared<LeadData>(LeadData{.FencePos = Utils::ToV3(post)})});
    Open();
    Companion& ann = Welcome();
    Until([&] { return Sees(ann, cow); });
    for (int second = 0; second < 15; second++) {
        Ticks(20);
        const auto place = [](Guid id) { return Creature(id)->Position(); };
        EXPECT_LT(Distance(ann.Do(place, cow), place(cow)), 1) << "after " << second << " s";
    }
}

// The host's rests while nobody is near.
TEST_F(Copies, StopOnTheirWayWithTheHosts) {
    const Guid cow = Add({.Id = EntityId::Cow, .Pos = At(80)});
    Open();
    Companion& ann = Welcome();
    Until([&] { return Sees(ann, cow); });
    Creature(cow)->MoveOnTarget(At(85), {});
    Ticks(100);
    AwaitAgreement();
}

TEST_F(Copies, BurstWithTheHosts) {
    constexpr int HeavyAndRed = 2 * Rocket::RocketColors + 2;
    Open();
    Companion& ann = Welcome();
    const Guid rocket = Add(
        {.Id = EntityId::Rocket, .Pos = At(3), .AdditionalData = {HeavyAndRed}, .vectorsData = {Engine::Vector3::Up}});
    Until([&] { return Sees(ann, rocket); });
    dynamic_cast<Rocket&>(*Spawner().GetEntity(rocket)).Explode();
    ann.Do([] {
        Until([] {
            return std::ranges::count(Engine::Scenes::FindAll<Particle>(), ParticleType::Fireworks,
                                      [](const auto& shown) { return shown->ParticleType; }) > 0;
        });
    });
}

TEST_F(Copies, SeeTheArrowsFlyThatTheHostsShoot) {
    const Guid skeleton = Add({.Id = EntityId::Skeleton, .Pos = At(0, 0, 10)});
    Open();
    Companion& ann = Welcome();
    Until([&] { return Sees(ann, skeleton); });
    dynamic_cast<CreatureBrains&>(*Creature(skeleton)->Controller()).Attack(Body());
    ann.Do([] { Until([] { return !Engine::Scenes::FindAll<ItemGO>().empty(); }); });
}

// Alone she would have hers in peace and by day.
TEST_F(Copies, AreAsDangerousAsTheHostsInANewcomersFirstLesson) {
    const Guid skeleton = Add({.Id = EntityId::Skeleton, .Pos = At(0, 0, 10)});
    Locator().GameSettings()->SetDifficulty(LevelDifficulty::Hard);
    Open();
    Companion& ann = Invite("Ann");
    ann.Do(
        [](std::string room) {
            PrefsManager::I().TutorialBasicSurvivalPassed.Set(false);
            Enter(room, SharedTime::Ports().Relay);
            Until([] { return Engine::Scenes::Find("TutorialBasic") != nullptr; });
            Ticks(20);
            EXPECT_EQ(Locator().GameSettings()->Difficulty(), LevelDifficulty::Hard);
            EXPECT_FALSE(Locator().GameSettings()->AlwaysDay());
        },
        Session().RoomId());
    EXPECT_TRUE(Sees(ann, skeleton));
}

// Weak devices bear few creatures.
TEST_F(Copies, ACrowdCostsNobodyABoatAnEggIronOrAChild) {
    Locator().GameSettings()->SetPerformance(DevicePerformance::ExtraLow);
    for (int i = 0; i < 25; i++) Add({.Id = EntityId::Cow, .Pos = At(10)});
    for (const EntityId id : ValuesOf<EntityId>())
        if (id != EntityId::Trader && SpawnManagerExtentions::IsTrader(id) &&
            SpawnManagerExtentions::IsAllowedEntityId(id))
            Add({.Id = id, .Pos = At(-10), .AgeLove = -100});
    const int villagers = Spawner().TraderCounter();
    Open();
    const auto use = [](ItemId item, uint8_t decor, Vector3i cell) {
        Give(item, 1, decor);
        StandAt(cell + Vector3i(0, 0, -3));
        LookAt(cell + Vector3i::Down);
        Tap();
        Ticks(20);
    };
    use(ItemId::Boat, 0, At());
    use(ItemId::Boat, 0, At(4));
    EXPECT_EQ(HowMany(EntityId::Boat), 2);
    use(ItemId::Spawn_Egg, SpawnEgg::GetDecorId(EntityId::Cow), At(0, 0, 8));
    EXPECT_EQ(Owned(ItemId::Spawn_Egg), 1);
    for (const int x : {-4, 4}) BuildGolem(At(x, 0, 12));
    EXPECT_EQ(HowMany(EntityId::IronGolem), 1) << "the first of a kind is let in";
    EXPECT_EQ(World().GetBlockData(At(4, 0, 12)).ItemId(), ItemId::Block_of_Iron);
    Ticks(100);
    EXPECT_EQ(Spawner().TraderCounter(), villagers);
}

TEST_F(Copies, AGolemIsMadeOfWhatAGuestBuilds) {
    Open();
    Companion& ann = Welcome();
    ann.Do([](Vector3i feet) { BuildGolem(feet); }, At(0, 0, 6));
    Until([] { return HowMany(EntityId::IronGolem) == 1; });
    EXPECT_EQ(World().GetBlockData(At(0, 0, 6)).ItemId(), ItemId::Air);
    AwaitAgreement();
}

// The boat goes where the pig looks.
TEST_F(Copies, RideWhereTheHostsRide) {
    for (int x = -12; x <= 12; x++)
        for (int z = 2; z <= 14; z++) Put(At(x, -1, z), BlockData(ItemId::Flowing_Water));
    Add({.Id = EntityId::Boat, .Pos = At(0, 0, 8)});
    const Guid pig = Add({.Id = EntityId::Pig, .Pos = At(0, 0, 8)});
    Until([&] { return Creature(pig)->Vehicle() != nullptr; });
    Open();
    Welcome();
    Ticks(200);
    AwaitAgreement();
}

TEST_F(Copies, LeaveTheirPartsOnceWhenBroken) {
    const Guid boat = Add({.Id = EntityId::Boat, .Pos = At(0, 0, 3)});
    Open();
    Companion& ann = Welcome();
    Until([&] { return Sees(ann, boat); });
    ann.Do(
        [](Guid id, Vector3i stand) {
            StandAt(stand);
            for (int blow = 0; blow < 20 && Spawner().GetEntity(id); blow++) {
                LookAt(Spawner().GetEntity(id)->RealBoundBox().centre);
                Tap();
                Ticks(15);
            }
        },
        boat, At(0, 0, 1));
    Until([&] { return !Spawner().GetEntity(boat); });
    Ticks(20);
    EXPECT_EQ(CountOf(ItemId::Boat) + ann.Do([] { return CountOf(ItemId::Boat); }), 1);
}

// Open worlds have none.
TEST_F(Copies, FishAreBackWhenTheWorldCloses) {
    for (int x = 0; x < 6; x++)
        for (int z = 3; z < 9; z++)
            for (int y : {-1, -2}) Put(At(x, y, z), BlockData(ItemId::Flowing_Water));
    Add({.Id = EntityId::PeacefulFish, .Pos = At(3, -1, 6)});
    Open();
    Ticks(40);
    EXPECT_EQ(Spawner().FishCounter(), 0);
    Session().Stop();
    Until([] { return Spawner().FishCounter() == 1; });
}

TEST_F(Copies, AHerdCostsLittle) {
    constexpr int Animals = 100, Seconds = 30, MostBytes = 7700;  // a second of play
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Welcome(line.Port());
    const auto pass = [&] {
        Ticks(100);
        const size_t bytes = line.Passed();
        const double start = Engine::Clock::Stopwatch();
        Ticks(Seconds * 20);
        return std::pair(double(line.Passed() - bytes), Engine::Clock::Stopwatch() - start);
    };
    const auto [usualBytes, usualTime] = pass();  // of the players, who tell of themselves by real time
    for (int i = 0; i < Animals; i++) Add({.Id = EntityId::Cow, .Pos = At(i % 10 * 3 - 15, 0, i / 10 * 3 - 15)});
    const auto [bytes, time] = pass();
    EXPECT_LT((bytes - usualBytes / usualTime * time) / Seconds, MostBytes);
    AwaitAgreement();
}

}  // namespace Vantor::Cubora
