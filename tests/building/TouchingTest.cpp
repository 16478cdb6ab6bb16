/*
 * Digs and builds as a player does with the mouse, where holding the button digs and a tap builds.
 * SetUp points the view at Target(), and Hold, HoldUntil and Tap then act on whatever the view
 * meets, so a test that needs another aim has to call LookAt again. OnDigStart of the BuildManager
 * reports the start of a dig with its duration, which lets the tests compare the foretold time
 * with the real one or count the starts.
 */
#include "building/BuildingPlay.h"
#include "entities/effects/IEffectManager.h"
#include "frame/settings/IGameSettings.h"
#include "items/PotionSet.h"
#include "player/building/BuildManager.h"

namespace Vantor::Cubora {

// With the mouse, on the block at eye level three cells to the north.
struct Touching : BuildingPlay {
    using BuildingPlay::BuildingPlay;

    void SetUp() override {
        // The base comes first, because looking at a block needs the player and the world.
        BuildingPlay::SetUp();
        LookAt(Utils::ToV3(Target()));
    }
    static Vector3i Target() { return At(0, 1, 3); }
    // From the press until the block is gone.
    static float SecondsToDig() {
        Ticks(12);
        // HoldUntil counts ticks of a twentieth of a second, so 28 ticks make 1.4 seconds. The
        // twelve ticks before the press are not part of it.
        return float(HoldUntil([] { return IdAt(Target()) == ItemId::Air; })) * 0.05f;
    }
};

struct TouchingInCreative : Touching {
    TouchingInCreative() : Touching(GameType::Creative) {}
};

TEST_F(Touching, DiggingTakesTheTimeOfBlockAndTool) {
    using enum ItemId;
    float told = 0;
    Player().BuildManager()->OnDigStart.Add([&](float seconds) { told = seconds; });
    // Block, tool in hand and seconds to dig. Stone shows the steps between tools: 7.5 with a
    // stick, 1.125 with a wooden pickaxe, half of that with a stone one and about a quarter with a
    // diamond one.
    const std::tuple<ItemId, ItemId, float> cases[] = {{Dirt, Stick, 0.9f},
                                                       {Wood, Stick, 3},
                                                       {Wood, Iron_Axe, 0.5f},
                                                       {Stone, Wooden_Pickaxe, 1.125f},
                                                       {Stone, Stick, 7.5f},
                                                       {Stone, Stone_Pickaxe, 0.5625f},
                                                       {Stone, Diamon_Pickaxe, 0.28f},
                                                       {Iron_Ore, Wooden_Pickaxe, 7.5f},
                                                       {Obsidian, Diamon_Pickaxe, 9.375f},
                                                       {Dirt, Wooden_Shovel, 0.45f}};
    for (auto [block, tool, seconds] : cases) {
        SCOPED_TRACE(ToString(block) + " with " + ToString(tool));
        Set(Target(), block);
        const auto held = HoldOnly(tool);
        const float taken = SecondsToDig();
        EXPECT_NEAR(told, seconds, 0.03f);
        // The measured time also holds the wait after the press, so dirt with a stick may take
        // between 1.15 and 1.9 seconds.
        EXPECT_THAT(taken - seconds, testing::AllOf(testing::Gt(0.25f), testing::Lt(1.0f)))
            << "the wait before it starts";
        // A stick does not wear, so durability is checked for the real tools alone.
        if (tool != Stick) {
            EXPECT_LT(held->ItemProperties.Durability(), held->ItemProperties.MaxDurability());
        }
    }
}

TEST_F(Touching, TheHandIsSlowerUnderWaterAndOnALadderAndFasterInHaste) {
    auto expectDig = [](float seconds) {
        Set(Target(), ItemId::Dirt);
        LookAt(Utils::ToV3(Target()));
        EXPECT_NEAR(SecondsToDig(), seconds + 0.5f, 0.3f) << "with the wait before it starts";
    };
    expectDig(0.9f);

    Set(At(-1), ItemId::Stone);
    // The ladder hangs on the stone to the west and fills the player's own cell, which doubles the
    // 0.9 seconds.
    Put(At(), BlockData({.ItemId = ItemId::Ladder, .Overlay = Direction::West}));
    expectDig(1.8f);

    // The water also replaces the ladder, so the two hindrances do not add up: 4.5 is five times
    // 0.9, not five times 1.8.
    for (int y : {0, 1, 2}) World().SetBlock(At(0, y), BlockDatas::WaterBlock);
    expectDig(4.5f);
    // Haste takes a fifth off the 4.5 seconds. The difference of 0.9 is wider than the tolerance
    // of 0.3 on both sides, so the two cases cannot be confused.
    Body().Effects()->AddPotion(PotionSet::GetPotion(PotionType::Haste, 2, false, 1000));
    expectDig(3.6f);
}

TEST_F(Touching, WhoLeansAgainstARockBuildsAnywhereButInHimself) {
    using enum ItemId;
    for (int y : {0, 1, 2})
        for (int z : {1, 2}) Set(At(0, y, z), Stone);
    StandAt(At());
    HoldKeys({'w'}, 20);
    auto tap = [](ItemId held, Vector3i cell, Vector3i face) {
        HoldOnly(held);
        LookAt(cell, face);
        Tap();
        Ticks(12);
    };
    // The torch goes into the cell of the player's own head, which is allowed for it, whereas the
    // dirt at the end is refused in the cell of his feet.
    tap(Torch, At(0, 1, 1), Vector3i::Back);
    EXPECT_EQ(IdAt(At(0, 1)), Torch) << "on the wall before his nose";

    Set(At(0, 1), Air);
    Set(At(0, 1, 1), Air);
    tap(Crafting_Table, At(0, 1, 2), Vector3i::Back);
    EXPECT_EQ(IdAt(At(0, 1, 1)), Crafting_Table)
        << "into the hole before him, from " << Body().Position().z - float(At().z);

    tap(Dirt, At(0, -1), Vector3i::Up);
    EXPECT_EQ(IdAt(At()), Air) << "where he stands";
}

TEST_F(Touching, FromBehindOnlyWhatTheHeadSeesIsDug) {
    Set(Target(), ItemId::Dirt);
    Locator().GameSettings()->SetCamType(1);
    Ticks(20);
    EXPECT_LT(SecondsToDig(), 2);

    // This camera faces the player, and so points behind it.
    for (int x = -2; x <= 2; x++)
        for (int y = 0; y <= 3; y++) Set(At(x, y, -2), ItemId::Dirt);
    Locator().GameSettings()->SetCamType(2);
    Ticks(20);
    int digs = 0;
    Player().BuildManager()->OnDigStart.Add([&](float) { digs++; });
    Hold(40);
    EXPECT_EQ(digs, 0);
}

TEST_F(Touching, LettingGoEndsTheDig) {
    Set(Target(), ItemId::Wood);
    // Wood takes 3 seconds with a stick, so 40 ticks end too early. The 60 ticks after that would
    // be enough to finish a dig that went on by itself.
    Hold(40);
    Ticks(60);
    EXPECT_EQ(IdAt(Target()), ItemId::Wood);
}

TEST_F(Touching, WhatFliesIntoTheEmptyHandLeavesTheDigGoing) {
    int digs = 0, ticks = 0;
    Player().BuildManager()->OnDigStart.Add([&](float) { digs++; });
    Set(Target(), ItemId::Wood);
    HoldUntil([&] {
        // True once, at the forty-first call, when the wood is about two thirds done. A dig that
        // began anew with the changed hand would be counted twice.
        if (ticks++ == 40) Give(ItemId::Dirt);
        return IdAt(Target()) == ItemId::Air;
    });
    EXPECT_EQ(Player().ItemInHand()->ItemId, ItemId::Dirt);
    EXPECT_EQ(digs, 1);
}

TEST_F(Touching, ATapBuildsAgainstTheBlockThroughWater) {
    Set(Target(), ItemId::Stone);
    World().SetBlock(At(0, 1, 2), BlockDatas::WaterBlock);
    HoldOnly(ItemId::Furnace, 2);
    Tap();
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Furnace);
    EXPECT_EQ(CellAt(At(0, 1, 2)).FaceDirection(), Direction::South) << "towards the player";
    EXPECT_EQ(Carried(), (Counts{{ItemId::Furnace, 1}}));
}

TEST_F(Touching, PlantsAreNotInTheWayOfTheGroundBehindThem) {
    World().TurnOffEvolution();  // dry farmland ends as dirt
    constexpr uint8_t TallGrass = 1;
    Set(At(), ItemId::Shrub, TallGrass);
    LookAt(Utils::ToV3(At(0, -1, 3)) + Engine::Vector3::Up * 0.5f);
    HoldOnly(ItemId::Furnace);
    Tap();
    EXPECT_EQ(IdAt(At(0, 0, 3)), ItemId::Furnace);

    Set(At(0, 0, 3), ItemId::Air);
    Set(At(0, -1, 3), ItemId::Farmland);
    // The crops stand between the player and the farmland, and the aim is still the one set above,
    // so the seeds have to get past them.
    Set(At(0, 0, 2), ItemId::Crops);
    HoldOnly(ItemId::Seeds);
    Tap();
    EXPECT_EQ(IdAt(At(0, 0, 3)), ItemId::Crops);
}

TEST_F(Touching, TheLockLeavesOnlyItsExceptions) {
    Set(Target(), ItemId::Dirt);
    HoldOnly(ItemId::Glass);
    Player().BuildManager()->DisableBuilding(true);
    Tap();
    Hold(60);
    EXPECT_EQ(IdAt(Target()), ItemId::Dirt);
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Air);

    // The exception names the cell where the block will stand, not the clicked one behind it.
    Player().BuildManager()->DisableBuilding(true, {At(0, 1, 2)});
    Tap();
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Glass);
}

TEST_F(Touching, TheReachIsSixBlocks) {
    // The reach is measured from the head, and 5.9 and 6.1 enclose the limit closely.
    const Engine::Vector3 head = Player().Head()->Position();
    EXPECT_TRUE(Player().BuildManager()->CanDig(head + Engine::Vector3::Forward * 5.9f));
    EXPECT_FALSE(Player().BuildManager()->CanDig(head + Engine::Vector3::Forward * 6.1f));
}

TEST_F(TouchingInCreative, BlocksGoAtOnceAndCostNothing) {
    Set(Target(), ItemId::Obsidian);
    // The count is kept to show that building takes nothing from the stack.
    const int count = HoldOnly(ItemId::Glass)->StackCount();
    EXPECT_LT(SecondsToDig(), 0.8f);
    EXPECT_TRUE(Lying().empty());
    Set(Target(), ItemId::Stone);
    Tap();
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Glass);
    EXPECT_EQ(Player().Hotbar().GetSelected()->StackCount(), count);
}

}  // namespace Vantor::Cubora
