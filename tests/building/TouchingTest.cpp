#include "building/BuildingPlay.h"
#include "player/building/BuildManager.h"

namespace Vantor::Cubora {

// With the mouse, on the block at eye level three cells to the north.
struct Touching : BuildingPlay {
    using BuildingPlay::BuildingPlay;

    void SetUp() override {
        BuildingPlay::SetUp();
        LookAt(Utils::ToV3(Target()));
    }
    static Vector3i Target() { return At(0, 1, 3); }
    // From the press until the block is gone.
    static float SecondsToDig() {
        Ticks(12);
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
    const std::tuple<ItemId, ItemId, float> cases[] = {
        {Dirt, Stick, 0.9f}, {Wood, Stick, 3}, {Wood, Iron_Axe, 0.5f}, {Stone, Wooden_Pickaxe, 1.125f}};
    for (auto [block, tool, seconds] : cases) {
        SCOPED_TRACE(ToString(block) + " with " + ToString(tool));
        Set(Target(), block);
        const auto held = HoldOnly(tool);
        const float taken = SecondsToDig();
        EXPECT_NEAR(told, seconds, 0.03f);
        EXPECT_THAT(taken - seconds, testing::AllOf(testing::Gt(0.25f), testing::Lt(1.0f)))
            << "the wait before it starts";
        if (tool != Stick) {
            EXPECT_LT(held->ItemProperties.Durability(), held->ItemProperties.MaxDurability());
        }
    }
}

TEST_F(Touching, LettingGoEndsTheDig) {
    Set(Target(), ItemId::Wood);
    Hold(40);
    Ticks(60);
    EXPECT_EQ(IdAt(Target()), ItemId::Wood);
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

TEST_F(Touching, TheLockLeavesOnlyItsExceptions) {
    Set(Target(), ItemId::Dirt);
    HoldOnly(ItemId::Glass);
    Player().BuildManager()->DisableBuilding(true);
    Tap();
    Hold(60);
    EXPECT_EQ(IdAt(Target()), ItemId::Dirt);
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Air);

    Player().BuildManager()->DisableBuilding(true, {At(0, 1, 2)});
    Tap();
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Glass);
}

TEST_F(Touching, TheReachIsSixBlocks) {
    const Engine::Vector3 head = Player().Head()->Position();
    EXPECT_TRUE(Player().BuildManager()->CanDig(head + Engine::Vector3::Forward * 5.9f));
    EXPECT_FALSE(Player().BuildManager()->CanDig(head + Engine::Vector3::Forward * 6.1f));
}

TEST_F(TouchingInCreative, BlocksGoAtOnceAndCostNothing) {
    Set(Target(), ItemId::Obsidian);
    const int count = HoldOnly(ItemId::Glass)->StackCount();
    EXPECT_LT(SecondsToDig(), 0.8f);
    EXPECT_TRUE(Lying().empty());
    Set(Target(), ItemId::Stone);
    Tap();
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Glass);
    EXPECT_EQ(Player().Hotbar().GetSelected()->StackCount(), count);
}

}  // namespace Vantor::Cubora
