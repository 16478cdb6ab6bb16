/*
 * Plays with doors and beds as a player would: building them, walking into them, tapping,
 * sleeping, dying and digging them up. Both fill two cells, so many checks act on one half and
 * read the other. Beds builds a bed before each test and turns spawning off. Its tests set the
 * clock first, because the hour decides whether a sleeper is accepted, and several call PlayAgain
 * to see what outlasts the session.
 */
#include "StationTest.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/PlayerData.h"
#include "tileentities/BedManager.h"
#include "tileentities/DoorManager.h"
#include "ui/LoadingScreenPanel.h"

namespace Vantor::Cubora {

namespace {

using Doors = StationTest;

class Beds : public StationTest {
protected:
    static Vector3i Foot() { return At(0, 0, 2); }
    static Vector3i Head() { return At(0, 0, 3); }
    // Asks for the head half, whereas TapBed taps the foot. A None answer does not put the player
    // to bed, so the question can be repeated under changed conditions.
    static SleepingFail Ask() { return Tiles().BedManager()->TryToLieOnBed(Player(), Head()); }
    static int64_t Time() { return Locator().EngineEvents()->Time(); }
    static void TapBed() { TapPoint(Utils::ToV3(Foot())); }

    void SetUp() override {
        StationTest::SetUp();
        // A stray monster near the bed would turn the expected answers into Enemies.
        Locator().SpawnManager()->DisableSpawn = true;
        StandAt(At());
        Build(ItemId::Bed, Foot());
        ASSERT_EQ(Cell(Head()).ItemId(), ItemId::Bed);
    }
};

}  // namespace

TEST(DoorLeaf, StandsAgainstTheSideThatItsStateSays) {
    using enum Direction;
    // Each row holds the face, then the side where the leaf lies when closed, when open with a
    // left hinge, and when open with a right hinge. A door facing South closes at North and opens
    // to West or East.
    const Direction rows[][4] = {
        {South, North, West, East}, {East, West, South, North}, {North, South, East, West}, {West, East, North, South}};
    for (const auto& [face, closed, openLeft, openRight] : rows) {
        // The hinge bit must not matter while the door is closed, just as the UpperHalf bit must
        // not matter below.
        EXPECT_EQ(Door::GetOverlayDirection(face, Door::RightHinge), closed);
        EXPECT_EQ(Door::GetOverlayDirection(face, Door::Open), openLeft);
        EXPECT_EQ(Door::GetOverlayDirection(face, Door::Open | Door::RightHinge | Door::UpperHalf), openRight);
    }
}

TEST_F(Doors, StopThePlayerUntilOpenedAndGoAsOne) {
    const Vector3i lower = At(0, 0, 2), upper = At(0, 1, 2);
    StandAt(At());
    Build(ItemId::Wooden_door, lower);
    // Two cells make one door: it is registered once, and either cell leads to the same object.
    ASSERT_EQ(Tiles().DoorManager()->GetDoors().size(), 1u);
    EXPECT_EQ(Tiles().GetDoor(upper), Tiles().GetDoor(lower));
    StandAt(At());
    HoldKeys({'w'}, 30);
    // The closed leaf must hold the player in front of the door's cell; the same walk after
    // opening has to end beyond it.
    EXPECT_LT(Player().TrPosition().z, lower.z);

    StandAt(At());
    // The tap lands on the upper half, yet both halves must take the Open bit.
    Use(upper, Vector3i::Back);
    EXPECT_EQ(Cell(lower).DecorId(), Door::Open | Door::RightHinge);
    EXPECT_EQ(Cell(upper).DecorId(), Door::Open | Door::RightHinge | Door::UpperHalf);
    Picture("OpenDoor");
    PlayAgain();
    StandAt(At());
    HoldKeys({'w'}, 30);
    EXPECT_GT(Player().TrPosition().z, lower.z + 1);

    // Closing brings the leaf back across the near edge of the cell, which is where the dig at z
    // -0.4 aims.
    ASSERT_TRUE(Tiles().GetDoor(upper)->TryOpenCloseDoor());
    StandAt(At());
    Dig(upper, {0, 0, -0.4f});
    EXPECT_EQ(Cell(lower).ItemId(), ItemId::Air);
    EXPECT_TRUE(Tiles().DoorManager()->GetDoors().empty());
    // Standing where the door was lets the player pick up the drop; two halves must yield one
    // item.
    StandAt(lower);
    Ticks(40);
    EXPECT_EQ(Owned(ItemId::Wooden_door), 1);
}

// Their second half would swallow what stands in its cell.
TEST_F(Doors, AndBedsAreNotBuiltOverThings) {
    StandAt(At());
    for (const ItemId thing : {ItemId::Lever, ItemId::Item_Frame, ItemId::Dandelion, ItemId::Redstone}) {
        // A door needs the cell above and a bed the cell ahead. The thing stands in both, so
        // neither may be built and the place stays air.
        const Vector3i place = At(0, 0, 2);
        Put(place + Vector3i::Up, BlockData(thing));
        Put(place + Vector3i::Forward, BlockData(thing));
        Build(ItemId::Wooden_door, place);
        Build(ItemId::Bed, place);
        EXPECT_EQ(Cell(place).ItemId(), ItemId::Air) << int(thing);
        EXPECT_EQ(Cell(place + Vector3i::Up).ItemId(), thing);
        EXPECT_EQ(Cell(place + Vector3i::Forward).ItemId(), thing);
    }
    // Clearing the cell ahead is enough for a bed, although the last thing still stands above its
    // foot.
    Put(At(0, 0, 3), BlockDatas::AirBlock);
    Build(ItemId::Bed, At(0, 0, 2));
    EXPECT_EQ(Cell(At(0, 0, 3)).ItemId(), ItemId::Bed);
}

TEST_F(Doors, OfIronIgnoreTapsAndBrokenOnesStayPut) {
    const Vector3i lower = At(0, 0, 2);
    StandAt(At());
    Build(ItemId::Iron_Door, lower);
    Use(lower, Vector3i::Back);
    const auto door = Tiles().GetDoor(lower);
    ASSERT_TRUE(door);
    EXPECT_TRUE(door->IsClosed());
    // Overwrites the upper half behind the door manager's back. The half left over must refuse to
    // move, and destroying it must not take the stone along.
    Put(lower + Vector3i::Up, BlockData(ItemId::Stone));
    EXPECT_FALSE(door->TryOpenCloseDoor());
    Tiles().DoorManager()->DestroyDoor(lower);
    EXPECT_EQ(Cell(lower + Vector3i::Up).ItemId(), ItemId::Stone);
}

TEST_F(Beds, SkipTheNightAndTakeThePlayerBackAfterDeath) {
    SetTimeOfDay(13'000);
    TapBed();
    ASSERT_TRUE(IsOpen(PanelType::SleepPanel));
    EXPECT_TRUE(Player().InBed());
    // Someone already lying in bed gets Busy, whatever the hour.
    EXPECT_EQ(Ask(), SleepingFail::Busy);
    const int64_t bedtime = Time();
    Picture("SleepNight");
    Screen::Wait(2.1f);
    Picture("SleepHalfway");
    Screen::Tap("GetUpButton");
    EXPECT_TRUE(Player().InBed()) << "too late to get up";
    // The clock stands still during the sleep and jumps at its end, from about 13'000 to 24'000.
    EXPECT_EQ(Time(), bedtime);
    Screen::Wait(2.5f);
    Picture("SleepMorning");
    Until([] { return !Player().InBed(); });
    // A few ticks may pass before Until notices that the player is up, hence the small margin.
    EXPECT_THAT(Time(), testing::AllOf(testing::Ge(24'000), testing::Le(24'003)));
    EXPECT_EQ(UIManager::Instance().ActivePanel()->Type(), PanelType::PlayerHUDPanel);
    Ticks(20);
    Picture("Awake");

    PlayAgain();
    // Some 14 cells from the bed, so ending up within 1.6 of it can only be the work of the
    // respawn. Since PlayAgain came first, the respawn place must have outlasted the session too.
    StandAt(At(9, 0, -9));
    Stats().ReceiveDamage(100, DamageType::Falling, EntityId::NotSet);
    Until([] { return IsOpen(PanelType::DeathPanel); });
    Screen::Wait(2);
    ASSERT_TRUE(Screen::Tap("OkButton"));
    Until([] { return !Stats().IsDead() && World().IsWorldBuilded(); });
    Ticks(40);
    EXPECT_LT((Player().TrPosition() - Utils::ToV3(Foot())).Length(), 1.6f);
}

TEST_F(Beds, LetThePlayerGetUpInTimeOrSleepOnWithoutThePanel) {
    SetTimeOfDay(13'000);
    TapBed();
    ASSERT_TRUE(Screen::Tap("GetUpButton"));
    EXPECT_FALSE(Player().InBed());
    EXPECT_FALSE(Locator().EngineEvents()->Paused());
    // Longer than a whole sleep takes, so a night that was skipped in spite of getting up would
    // show in the clock.
    Screen::Wait(7);
    EXPECT_LT(Time(), 14'000);

    StandAt(At());
    TapBed();
    // Escape closes the panel but does not wake the player, and the night must still pass.
    Screen::Escape();
    Screen::Wait(1);
    Picture("InBed");
    Until([] { return !Player().InBed(); });
    EXPECT_GE(Time(), 24'000);
    EXPECT_EQ(UIManager::Instance().ActivePanel()->Type(), PanelType::PlayerHUDPanel);

    SetTimeOfDay(13'000);
    StandAt(At());
    TapBed();
    ASSERT_TRUE(Player().InBed());
    // Leaving in the middle of a sleep must not carry the paused clock into the next session.
    PlayAgain();
    EXPECT_FALSE(Locator().EngineEvents()->Paused());
}

TEST_F(Beds, SayWhyNotAndAreForgottenWhenBroken) {
    SetTimeOfDay(11'000);
    EXPECT_EQ(Ask(), SleepingFail::Time);
    TapBed();
    EXPECT_FALSE(Player().InBed());
    // Too early to sleep, but the tap still makes the bed the respawn place, one cell above its
    // foot.
    EXPECT_EQ(Player().PlayerData()->RespawnPosition, Foot() + Vector3i::Up);

    SetTimeOfDay(13'000);
    EXPECT_EQ(Ask(), SleepingFail::None);
    EXPECT_EQ(Tiles().BedManager()->TryToLieOnBed(Player(), At(5)), SleepingFail::Position);
    // A block two cells above the head leaves no room to lie down, so the answer is Position
    // again.
    Put(At(0, 2, 3), BlockData(ItemId::Stone));
    EXPECT_EQ(Ask(), SleepingFail::Position);
    Put(At(0, 2, 3), BlockDatas::AirBlock);
    Body().SetFire(100);
    EXPECT_EQ(Ask(), SleepingFail::Fire);
    Body().StopBurning(true);
    // The far zombie goes first, because neither is removed and a near one would spoil the None
    // answer. Spawning is off, but ObligateSpawn works all the same.
    for (const auto& [distance, answer] : {std::pair(14, SleepingFail::None), {7, SleepingFail::Enemies}}) {
        const Vector3i place = At(distance, 0, 2);
        Locator().SpawnManager()->ObligateSpawn(World().GetChunk(place), EntityData::Random(EntityId::Zombie, place));
        Ticks(3);
        EXPECT_EQ(Ask(), answer) << distance;
    }

    // Breaking the foot takes the head with it, and the respawn place falls back to the world's
    // own spawn.
    Dig(Foot());
    EXPECT_EQ(Cell(Head()).ItemId(), ItemId::Air);
    EXPECT_EQ(Player().PlayerData()->RespawnPosition, Locator().GameData()->WorldData.WorldSpawnPosition);
}

TEST_F(Beds, ExplodeInTheOtherDimension) {
    Player().TeleportToAnotherDimension(DimensionType::Nether);
    Until([] { return Player().PlayerData()->DimensionType == DimensionType::Nether && World().IsWorldBuilded(); });
    // The world can be built while the portal or the loading screen still holds the player, so
    // both are waited for.
    Until([] { return !Player().IsEnteringPortal() && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    Ticks(20);
    const Vector3i place = Player().CurrentPosWorld() + Vector3i(6, 0, 0);
    // Gives both halves a free cell, with dirt below to show the blast afterwards.
    for (Vector3i half : {place, place + Vector3i::Forward}) {
        Put(half, BlockDatas::AirBlock);
        Put(half + Vector3i::Down, BlockData(ItemId::Dirt));
    }
    ASSERT_TRUE(
        Tiles().BedManager()->BuildBed(place, BlockData({.ItemId = ItemId::Bed, .Face = Direction::South}), false));
    const Vector3i home = Player().PlayerData()->RespawnPosition;
    Player().SleepInBed(place, SleepingFail::None);
    Ticks(20);
    EXPECT_FALSE(Player().InBed());
    EXPECT_NE(Cell(place + Vector3i::Forward).ItemId(), ItemId::Bed);
    // The missing dirt tells an explosion from a bed that was merely removed.
    EXPECT_NE(Cell(place + Vector3i::Down).ItemId(), ItemId::Dirt);
    EXPECT_EQ(Player().PlayerData()->RespawnPosition, home);
}

}  // namespace Vantor::Cubora
