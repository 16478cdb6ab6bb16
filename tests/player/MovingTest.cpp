/*
 * Checks how the body moves through the world: walking, jumping, sneaking, climbing, swimming,
 * flying and teleporting. Most tests build a small obstacle near the start, press keys for a
 * number of ticks and then measure the way gone, in blocks from the start. The last test has its
 * own session on generated land and steers at random, checking after every frame that the body is
 * neither in a block nor below the world. Its helpers decide what counts as being inside a block
 * and dig the player out of fallen sand.
 */
#include <random>

#include "SurvivalPlay.h"
#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/Vehicles.h"
#include "player/PlayerTeleportationController.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

using Moving = SurvivalPlay;
using Flying = CreativePlay;
namespace Key = Engine::Key;

TEST_F(Moving, WalksRunsAndStandsStillAtAWall) {
    int cells = 0;
    // Counts a call only if the player still reports the old cell, so the event must come before
    // the position changes. The total must then match the cells walked along z, with none skipped
    // or reported twice.
    Player().OnPlayerWorldPosChange.Add(
        [&](INetworkPlayer* player, Vector3i old, Vector3i) { cells += player->CurrentPosWorld() == old; });
    HoldKeys({'w'}, 40);
    EXPECT_NEAR(Way().z, 8.6f, 0.5f);
    EXPECT_EQ(cells, Player().CurrentPosWorld().z - At().z);

    StandAt(At());
    // A short press followed by a long one makes him run: more than 11 blocks in 40 ticks, where
    // walking gives about 8.6.
    HoldKeys({'w'}, 1);
    HoldKeys({'w'}, 40);
    EXPECT_GT(Way().z, 11);

    // Cells are centred on whole numbers, so the wall at z = 2 begins at 1.5. The width of the
    // body keeps its middle below 1.3.
    Fill(At(-1, 0, 2), At(1, 1, 2), BlockData(ItemId::Stone));
    StandAt(At());
    HoldKeys({'w'}, 20);
    const Engine::Vector3 atWall = Player().TrPosition();
    EXPECT_LT(Way().z, 1.3f);
    // Short presses of one to five ticks must not push him into the wall bit by bit.
    for (int i = 0; i < 5; i++) {
        HoldKeys({'w'}, 1 + i);
        EXPECT_LT(Engine::Distance(Player().TrPosition(), atWall), 0.001f);
    }
}

TEST_F(Moving, JumpsOneBlockAndDoesNotFly) {
    float highest = 0;
    HoldKeys({Key::Space}, 1);
    // Looks at the height after every tick, because the top of the jump lasts only a moment. It
    // must clear one block but not one and a half.
    for (int i = 0; i < 20; i++, Ticks(1)) highest = std::max(highest, Way().y);
    EXPECT_GT(highest, 1);
    EXPECT_LT(highest, 1.5f);
    // The same double press starts flying in creative mode and must do nothing of the kind here.
    PressTwice(Key::Space);
    Ticks(20);
    EXPECT_FALSE(Body().InSoarState());
    EXPECT_EQ(Player().CurrentPosWorld(), At());
}

TEST_F(Moving, WalksByKeysWhileThePointerTurnsTheView) {
    Engine::Input::PressKey('w');
    Engine::Input::MoveMouse({600, 400});
    Engine::Input::PressMouse();
    // Drags the pressed pointer 160 pixels to the right while the key stays down. The way must
    // bend with the view, hence the demand on x as well as on z.
    for (int i = 1; i <= 20; i++, Ticks(1)) Engine::Input::MoveMouse({600.0f + float(i) * 8, 400});
    Engine::Input::Reset();
    EXPECT_GT(Player().TrRotation().EulerAngles().y, 10);
    EXPECT_GT(Way().x, 0.3f);
    EXPECT_GT(Way().z, 1);
}

TEST_F(Moving, SneaksUpToAnEdge) {
    Fill(At(), At(0, 2, 0), BlockData(ItemId::Stone));
    StandAt(At(0, 3, 0));
    // A double press switches sneaking on, and it stays on without the key. In 40 ticks he would
    // otherwise walk off the pillar, three blocks high.
    PressTwice(Key::LeftShift);
    HoldKeys({'w'}, 40);
    EXPECT_NEAR(Way().y, 3, 0.01f);
    EXPECT_GT(Way().z, 0.3f);
    // Keeps the next double press apart from the first one.
    Ticks(12);
    PressTwice(Key::LeftShift);
    HoldKeys({'w'}, 20);
    EXPECT_NEAR(Way().y, 0, 0.01f);
}

TEST_F(Moving, ClimbsALadderThatItBuilt) {
    // Three deep as well as three high, so that there is a floor to arrive on behind the ladder.
    Fill(At(0, 0, 2), At(0, 2, 4), BlockData(ItemId::Stone));
    Give(ItemId::Ladder, 3);
    for (int y = 0; y < 3; y++) {
        LookAt(At(0, y, 2), Vector3i::Back);
        Tap();
        Ticks(6);
    }
    EXPECT_EQ(Owned(ItemId::Ladder), 0);
    Engine::Input::PressKey('w');
    // Being past z = 2 means standing on top, since the stone blocks the way at any lower height.
    Until([] { return Way().z > 2; });
    Engine::Input::Reset();
    EXPECT_GE(Way().y, 2.99f);
}

TEST_F(Moving, SwimsUpAndDrownsWhenItStaysDown) {
    // Stone first, then water through its middle: what remains is a shaft one block wide with
    // water five high.
    Fill(At(-1, 0, -1), At(1, 4, 1), BlockData(ItemId::Stone));
    Fill(At(), At(0, 4, 0), BlockDatas::WaterBlock);
    Ticks(100);
    EXPECT_TRUE(Body().InLiquid());
    EXPECT_NEAR(Stats().Oxygen(), 14, 1);
    HoldKeys({Key::Space}, 140);
    EXPECT_GT(Way().y, 3);
    EXPECT_GT(Stats().Oxygen(), 17);

    StandAt(At());
    // A lid below the surface, so that swimming up no longer helps.
    Put(At(0, 3, 0), BlockData(ItemId::Stone));
    Until([] { return Stats().IsDead(); });
    EXPECT_EQ(Player().PlayerData()->LastDeathData.DamageType, DamageType::Drowning);
}

TEST_F(Moving, WaitingUnderWaterForTheWorldCostsNoBreath) {
    Fill(At(-1, 0, -1), At(1, 4, 1), BlockData(ItemId::Stone));
    Fill(At(), At(0, 3, 0), BlockDatas::WaterBlock);
    Ticks(40);
    const int before = Stats().Oxygen();
    ASSERT_LT(before, 20);
    // While the world counts as unbuilt, 200 ticks must cost no oxygen. Only the 20 after
    // WorldRendered may, hence the allowance of 2.
    World().SetIsWorldBuilded(false);
    Ticks(200);
    World().WorldRendered();
    Ticks(20);
    EXPECT_GE(Stats().Oxygen(), before - 2);
}

TEST_F(Flying, TakesOffClimbsAndIsStillUpThereTomorrow) {
    int switches = 0;
    Player().FlyActivated.Add([&](bool) { switches++; });
    PressTwice(Key::Space);
    EXPECT_EQ(switches, 1);
    // Holding the key after take-off climbs. The cell reached is compared again after leaving and
    // returning.
    HoldKeys({Key::Space}, 30);
    Ticks(20);
    const Vector3i up = Player().CurrentPosWorld();
    EXPECT_GT(Way().y, 5);
    PlayAgain();
    Ticks(20);
    EXPECT_EQ(Player().CurrentPosWorld(), up);
    // Ends the flight more than five blocks up. The fall must do no harm in creative mode.
    PressTwice(Key::Space);
    Ticks(60);
    EXPECT_EQ(Player().CurrentPosWorld(), At());
    EXPECT_EQ(Stats().Health(), 20);
}

TEST_F(Flying, TakesOffWhenASlowFrameHoldsBothPresses) {
    // Both presses and releases happen before a single tick, so a game that looked only at the
    // key's state once per frame would see nothing.
    for (int i = 0; i < 2; i++) {
        Engine::Input::PressKey(Key::Space);
        Engine::Input::ReleaseKey(Key::Space);
    }
    Ticks(10);
    EXPECT_TRUE(Body().InSoarState());
}

TEST_F(Moving, WhoIsTakenElsewhereLeavesHisSeat) {
    for (const EntityId kind : {EntityId::Boat, EntityId::Cart}) {
        StandAt(At());
        Entity* seat = Locator().SpawnManager()->ObligateSpawn(World().GetChunk(At()), {.Id = kind, .Pos = At()});
        Ticks(25);
        dynamic_cast<VehicleBase&>(Engine::Need(seat)).AddCreature(Body());
        Ticks(5);
        ASSERT_TRUE(Body().Vehicle());
        Player().Teleportation().TeleportTo(At(15, 0, 0));
        Ticks(20);
        EXPECT_FALSE(Body().Vehicle());
        EXPECT_EQ(Player().CurrentPosWorld(), At(15, 0, 0));
    }
}

TEST_F(Moving, AFarTeleportBuildsTheWorldAnewAndFindsRoom) {
    PlayerTeleportationController& teleports = Player().Teleportation();
    // The cell is in the ground: refused without the option, and moved up to y = 0 with it. The
    // way is short, so no rebuilding starts and CanTeleport stays true.
    EXPECT_FALSE(teleports.TryTeleportTo(At(5, -1, 0)));
    EXPECT_TRUE(teleports.TryTeleportTo(At(5, -1, 0), {.tryToFindValidPos = true}));
    EXPECT_EQ(Player().CurrentPosWorld(), At(5, 0, 0));
    EXPECT_TRUE(teleports.CanTeleport);

    teleports.TeleportTo(At(1000, -2, 0));
    // A far journey is still under way when TeleportTo returns. Position and ground can be relied
    // on only after both conditions below hold.
    EXPECT_FALSE(teleports.CanTeleport);
    Until([&] { return teleports.CanTeleport && World().IsWorldBuilded(); });
    Ticks(20);
    // The land around the start must have been given up, not kept beside the new one.
    EXPECT_EQ(World().GetChunk(At()), nullptr);
    const Engine::Vector3 arrival = Way();
    EXPECT_NEAR(arrival.x, 1000, 3);
    EXPECT_EQ(arrival.y, 0);
    HoldKeys({'w'}, 10);
    EXPECT_GT(Way().z, arrival.z + 1);
}

namespace {

// Whether the middle of the legs or of the head is in a full block.
bool IsInsideBlock(IWorld& world, Engine::Vector3 feet) {
    // With the feet at y = 3, the heights 3.1 and 4.0 round to the two cells 3 and 4 that the body
    // fills. Blocks that are no full cube or do not collide are ignored, and so are places without
    // a chunk.
    return std::ranges::any_of(std::array{0.1f, 1.0f}, [&](float height) {
        const Block& block = BlockOf(world.GetBlock(RoundToV3i(feet + Engine::Vector3::Up * height)));
        return block.IsCube() && block.IsCollider() && world.GetChunk(RoundToV3i(feet));
    });
}

std::string BlocksAtBody(IWorld& world, Engine::Vector3 feet) {
    const Vector3i cell = RoundToV3i(feet);
    return ToString(world.GetBlock(cell).ItemId()) + " and " + ToString(world.GetBlock(cell + Vector3i::Up).ItemId());
}

// Sand and gravel that fall on a digger bury it by right.
void ShovelFree(IWorld& world, Engine::Vector3 feet) {
    // Clears the two cells of the body and nothing but sand and gravel, so any other block still
    // fails the test.
    for (const Vector3i cell : {RoundToV3i(feet), RoundToV3i(feet) + Vector3i::Up}) {
        const ItemId id = world.GetBlock(cell).ItemId();
        if (id != ItemId::Sand && id != ItemId::Gravel) continue;
        world.GetBlockDataPosition(cell, false).SetBlock(BlockDatas::AirBlock, {.Render = true, .Announce = true});
    }
}

}  // namespace

using Roaming = GameSession;

// Half a minute of the game; ROAM_MINUTES asks for more.
TEST_F(Roaming, RandomSteeringNeverEndsInABlockOrBelowTheWorld) {
    const char* minutes = std::getenv("ROAM_MINUTES");
    StartProgram();
    CreateWorld(7, GameType::Survival);
    EnterWorld();
    Until([] { return World().IsWorldBuilded(); });

    // A fixed seed gives the same sequence of choices in every run.
    std::mt19937 random(1);
    auto chance = [&](unsigned percent) { return random() % 100 < percent; };
    float way = 0;
    // A value of 2 gives 120 seconds. Text that is no number gives 0, the loop is skipped, and the
    // demand for 20 blocks fails.
    for (float left = minutes ? float(std::atof(minutes)) * 60 : 30; left > 0;) {
        for (auto [key, percent] : {std::pair<int, unsigned>('w', 80),
                                    {'a', 20},
                                    {'d', 20},
                                    {'s', 10},
                                    {Key::Space, 40},
                                    {Key::LeftShift, 5}})
            chance(percent) ? Engine::Input::PressKey(key) : Engine::Input::ReleaseKey(key);
        if (chance(30)) Player().Look({float(random() % 200) - 100, float(random() % 100) - 50});
        Engine::Input::MoveMouse({640, 400});
        chance(20) ? Engine::Input::PressMouse() : Engine::Input::ReleaseMouse();

        // One choice of keys is kept for 1 to 40 frames. About two frames in a hundred last 0.33
        // s, and these long steps put collision to the test.
        for (unsigned frames = 1 + random() % 40; frames > 0; frames--) {
            const float frame = chance(2) ? 0.33f : 1 / 30.0f;
            const Engine::Vector3 before = Player().TrPosition();
            // Refilled before every frame, so that hunger and small wounds do not add up. Death
            // then needs a heavy blow within one step.
            Player().PlayerStats()->SetHealth(20);
            Player().PlayerStats()->SetHunger(20);
            Engine::Step(frame);
            Engine::Settle();
            if (Player().PlayerStats()->IsDead()) {
                Engine::Input::Reset();
                Until([] { return Screen::Shows("OkButton"); });
                Screen::Wait(3);
                ASSERT_TRUE(Screen::Tap("OkButton"));
                Until([] { return !Player().PlayerStats()->IsDead() && World().IsWorldBuilded(); });
                // Drops the remaining frames of this choice, so a new one is drawn after the
                // return. The frame of death is not taken from the time left.
                break;
            }
            const Engine::Vector3 feet = Player().TrPosition();
            ASSERT_GT(feet.y, 0);
            // The old position was free after the last frame. If it is in a block now, something
            // fell there during this step, and that is the one case in which he is dug out.
            if (IsInsideBlock(World(), before)) ShovelFree(World(), feet);
            ASSERT_FALSE(IsInsideBlock(World(), feet))
                << feet.x << " " << feet.y << " " << feet.z << " in " << BlocksAtBody(World(), feet) << ", " << left
                << " s before the end";
            way += Engine::Distance(feet, before);
            left -= frame;
        }
    }
    // Standing still would pass the checks above, so some real distance is required.
    EXPECT_GT(way, 20);
    std::cout << "Went " << way << " blocks\n";
    Close();
}

}  // namespace Vantor::Cubora
