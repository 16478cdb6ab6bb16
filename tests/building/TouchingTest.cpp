#include "building/BuildingPlay.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "player/avatar/CameraController.h"
#include "player/building/BuildManager.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

// With the mouse, on the block at eye level three cells to the north.
struct Touching : BuildingPlay {
    using BuildingPlay::BuildingPlay;

    void SetUp() override {
        BuildingPlay::SetUp();
        Me().LookAtTarget(Utils::ToV3(Target()));
        Ticks(20);
    }
    static Vector3i Target() { return At(0, 1, 3); }
    static Engine::Vector2 Pointer() { return Me().Camera()->MainCamera()->WorldToScreen(Utils::ToV3(Target())).XY(); }
    static void Press() {
        Engine::Input::MoveMouse(Pointer());
        Engine::Input::PressMouse();
    }
    static void Release() {
        Engine::Input::ReleaseMouse();
        Ticks(12);
    }
    static void Tap() {
        Press();
        Ticks(1);
        Release();
    }
    // From the press until the block is gone, five at most.
    static float SecondsToDig() {
        Press();
        int ticks = 0;
        for (; IdAt(Target()) != ItemId::Air && ticks < 100; ticks++) Ticks(1);
        Release();
        return float(ticks) * 0.05f;
    }
};

struct TouchingInCreative : Touching {
    TouchingInCreative() : Touching(GameType::Creative) {}
};

TEST_F(Touching, DiggingTakesTheTimeOfBlockAndTool) {
    using enum ItemId;
    float told = 0;
    Me().BuildManager()->OnDigStart.Add([&](float seconds) { told = seconds; });
    const std::tuple<ItemId, ItemId, float> cases[] = {
        {Dirt, Stick, 0.75f}, {Wood, Stick, 3}, {Wood, Iron_Axe, 0.5f}, {Stone, Wooden_Pickaxe, 1.125f}};
    for (auto [block, tool, seconds] : cases) {
        SCOPED_TRACE(ToString(block) + " with " + ToString(tool));
        Set(Target(), block);
        const auto held = Hold(tool);
        const float before = SecondsToDig();
        EXPECT_NEAR(told, seconds, 0.03f);
        EXPECT_THAT(before - seconds, testing::AllOf(testing::Gt(0.25f), testing::Lt(1.0f)))
            << "the wait before it starts";
        if (tool != Stick) {
            EXPECT_LT(held->ItemProperties.Durability(), held->ItemProperties.MaxDurability());
        }
    }
}

TEST_F(Touching, LettingGoEndsTheDig) {
    Set(Target(), ItemId::Wood);
    Press();
    Ticks(40);
    Release();
    Ticks(60);
    EXPECT_EQ(IdAt(Target()), ItemId::Wood);
}

TEST_F(Touching, ATapBuildsAgainstTheBlockThroughWater) {
    Set(Target(), ItemId::Stone);
    World().SetBlock(At(0, 1, 2), BlockDatas::WaterBlock);
    Hold(ItemId::Furnace, 0, 2);
    Tap();
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Furnace);
    EXPECT_EQ(CellAt(At(0, 1, 2)).FaceDirection(), Direction::South) << "towards the player";
    EXPECT_EQ(Carried(), (Counts{{ItemId::Furnace, 1}}));
}

TEST_F(Touching, TheLockLeavesOnlyItsExceptions) {
    Set(Target(), ItemId::Dirt);
    Hold(ItemId::Glass);
    Me().BuildManager()->DisableBuilding(true);
    Tap();
    SecondsToDig();
    EXPECT_EQ(IdAt(Target()), ItemId::Dirt);
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Air);

    Me().BuildManager()->DisableBuilding(true, {At(0, 1, 2)});
    Tap();
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Glass);
}

TEST_F(Touching, TheReachIsSixBlocks) {
    const Engine::Vector3 head = Me().Head()->Position();
    EXPECT_TRUE(Me().BuildManager()->CanDig(head + Engine::Vector3::Forward * 5.9f));
    EXPECT_FALSE(Me().BuildManager()->CanDig(head + Engine::Vector3::Forward * 6.1f));
}

TEST_F(TouchingInCreative, BlocksGoAtOnceAndCostNothing) {
    Set(Target(), ItemId::Obsidian);
    const int count = Hold(ItemId::Glass)->StackCount();
    EXPECT_LT(SecondsToDig(), 0.8f);
    EXPECT_TRUE(Lying().empty());
    Set(Target(), ItemId::Stone);
    Tap();
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Glass);
    EXPECT_EQ(Me().Hotbar().GetSelected()->StackCount(), count);
}

}  // namespace Vantor::Cubora
