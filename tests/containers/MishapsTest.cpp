#include "ContainerTest.h"
#include "blueprints/Blueprint.h"
#include "entities/Entity.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "shared/types/PlayerData.h"
#include "support/IdlePlayer.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/inventory/slots/BaseItemViewer.h"
#include "world/blocks/BlockSet.h"
#include "world/processes/ExplosionManager.h"
#include "world/processes/explosions/ExplosionController.h"

namespace Vantor::Cubora {

namespace {

// What the rest of the world does to blocks that keep something.
class Mishaps : public ContainerTest {
protected:
    static constexpr ItemId Holders[] = {ItemId::Chest,   ItemId::Dropper,       ItemId::Dispenser, ItemId::Hopper,
                                         ItemId::Furnace, ItemId::Brewing_stand, ItemId::Campfire};
    static constexpr ItemId Food = ItemId::Potato_Item;

    // With four pieces of food.
    static void BuildFilled(ItemId block, Vector3i cell) {
        const auto entity = Build<ITileEntity>(block, cell);
        if (auto* container = dynamic_cast<ItemContainer*>(entity.get())) container->AddItem(Stack(Food, 4));
        if (auto* furnace = dynamic_cast<Furnace*>(entity.get()))
            furnace->AddIngredientInternal(*Stack(Food), 4, false);
        if (auto* stand = dynamic_cast<BrewingStand*>(entity.get()))
            stand->Add(BrewingSlot::Ingredient, nullptr, *Stack(Food), 4);
        if (auto* campfire = dynamic_cast<Campfire*>(entity.get())) {
            Give(Food, 4);
            for (int i = 0; i < 4; i++) campfire->Use(Player());
        }
    }
    static int Loose() { return Lying(Food) + Owned(Food); }
    static void Open(Vector3i cell) { BlockOf(CellAt(cell)).Use(&Player(), cell, Engine::Vector3::Up, Locator()); }
    static void Power(Vector3i cell) {
        Put(cell, BlockData(ItemId::Block_of_Redstone));
        Ticks(10);
    }
    static void BlowUp(Vector3i cell) {
        Locator().ExplosionManager()->ActivateController().Explosion(Utils::ToV3(cell), 4, {});
        Ticks(4);
    }
    // With a blueprint that is built at once, and with one that is only planned.
    static void BuildOver(Vector3i cell) { PlaceStone(cell, true); }
    static void PlanOver(Vector3i cell) { PlaceStone(cell, false); }
    static void PlaceStone(Vector3i cell, bool instant) {
        Schedule(
            [=] {
                Blueprint({BlockData(ItemId::Stone)}, {}, {1, 1, 1}).Build(cell, instant, BlueprintRotation::Degree0);
            },
            Priority::High);
        Ticks(4);
    }
    void ChangeDimension(DimensionType dimension) {
        Player().TeleportToAnotherDimension(dimension);
        Ticks(2);
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen() && MissingChunks() == 0; });
        Ticks(5);
    }
};

}  // namespace

TEST_F(Mishaps, AContainerForgetsItsUserOnceHeHasLeftTheWorld) {
    const auto chest = BuildChest(At(2, 0, 2));
    {
        IdlePlayer visitor;
        chest->Lock(&visitor);
        EXPECT_EQ(chest->InteractPlayerController(), &visitor);
    }
    EXPECT_FALSE(chest->InteractPlayerController());
}

TEST_F(Mishaps, WhatIsDugBlownUpOrBuiltOverSpillsItsContentsOnce) {
    int spilled = 0, z = -30;
    for (ItemId block : Holders) {
        SCOPED_TRACE(ToString(block));
        z += 3;
        for (int x = 12; const auto end : {Break, BlowUp, BuildOver, PlanOver}) {
            const Vector3i cell = At(x += 3, 8, z);
            BuildFilled(block, cell);
            end(cell);
            EXPECT_NE(CellAt(cell).ItemId(), block);
            EXPECT_FALSE(Tiles().GetTileEntityManager(block)->GetEntity(cell));
            EXPECT_EQ(Loose(), spilled += 4);
        }
    }
}

TEST_F(Mishaps, WhatIsPushedKeepsItsContentsOrSpillsThem) {
    int spilled = 0, z = 2;
    for (ItemId block : Holders) {
        for (int height : {0, 2}) {
            SCOPED_TRACE(ToString(block) + " at height " + std::to_string(height));
            const Vector3i from = At(6, height, z += 2), to = from + Vector3i::Right;
            Put(from + Vector3i::Down, BlockData(ItemId::Stone));
            BuildFilled(block, from);
            Build<ITileEntity>(ItemId::Piston, from + Vector3i::Left, Direction::East);
            Power(from + Vector3i::Left * 2);
            EXPECT_EQ(CellAt(from).ItemId(), ItemId::Piston_Head);
            if (CellAt(to).ItemId() == block) {
                EXPECT_EQ(Loose(), spilled);
                Break(to);
            }
            EXPECT_EQ(Loose(), spilled + 4);
            spilled = Loose();
        }
    }
}

// A phone ends programs in the background.
TEST_F(Mishaps, AChestOnItsWayIsSavedWhenTheProgramGoesToTheBackground) {
    const Vector3i from = At(6, 0, 4);
    BuildFilled(ItemId::Chest, from);
    Build<ITileEntity>(ItemId::Piston, from + Vector3i::Left, Direction::East);
    Put(from + Vector3i::Left * 2, BlockData(ItemId::Block_of_Redstone));
    Until([&] { return CellAt(from).ItemId() != ItemId::Chest; });
    ASSERT_NE(CellAt(from + Vector3i::Right).ItemId(), ItemId::Chest);
    Engine::SetPaused(true);
    PlayAgainAfterAKill();
    const auto chest = Tiles().GetChest(from + Vector3i::Right);
    ASSERT_TRUE(chest);
    EXPECT_EQ(chest->ItemAvailable(Food), 4);
}

TEST_F(Mishaps, AnOpenDoubleChestShowsWhatIsLeftOfIt) {
    for (int x : {0, 1}) BuildFilled(ItemId::Chest, At(x, 0, 5));
    Open(At(1, 0, 5));
    Ticks(2);
    Break(At(0, 0, 5));
    ASSERT_TRUE(UIManager::Instance().IsOpen(PanelType::ChestPanel));
    for (const auto& slot : Engine::Scenes::Find("Contents")->GetComponentsInChildren<BaseItemViewer>())
        EXPECT_FALSE(slot->Item());
    EXPECT_EQ(Loose(), 8);
}

TEST_F(Mishaps, OpenPanelsLoseNothingToAnotherDimensionOrToDeath) {
    const auto layOnAnvil = [] {
        const auto anvil = Build<Anvil>(ItemId::Anvil, Player().CurrentPosWorld() + Vector3i::Up * 3);
        Open(anvil->WorldPos());
        ASSERT_TRUE(UIManager::Instance().IsOpen(PanelType::AnvilPanel));
        anvil->Target.Add(&Player(), *Give(ItemId::Diamond, 3), 3);
    };
    const Vector3i chest = At(2, 0, 2);
    BuildFilled(ItemId::Chest, chest);
    Open(chest);
    ChangeDimension(DimensionType::Nether);
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::ChestPanel));

    UIManager::Instance().ReturnToMainPanel();
    layOnAnvil();
    ChangeDimension(DimensionType::Upper);
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::AnvilPanel));
    EXPECT_EQ(Owned(ItemId::Diamond), 3);
    UIManager::Instance().ReturnToMainPanel();
    TravelTo(chest + Vector3i::Right);
    EXPECT_EQ(Engine::Need(Tiles().GetChest(chest).get()).ItemAvailable(Food), 4);

    layOnAnvil();
    Stats().ReceiveDamage(100, DamageType::Falling, EntityId::NotSet);
    Ticks(60);
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::AnvilPanel));
    EXPECT_EQ(Owned(ItemId::Diamond) + Lying(ItemId::Diamond), 6);
}

TEST_F(Mishaps, ASignalHasADispenserSetThingsOut) {
    struct Row {
        ItemId Loaded, Front;
        EntityId Appears;
    };
    const Row rows[] = {{ItemId::CartChest, ItemId::Rail, EntityId::CartChest},
                        {ItemId::Boat, ItemId::Flowing_Water, EntityId::Boat},
                        {ItemId::Rocket, ItemId::Air, EntityId::Rocket},
                        {ItemId::TNT, ItemId::Air, EntityId::PrimedTNT}};
    for (int x = -12; const Row& row : rows) {
        SCOPED_TRACE(ToString(row.Loaded));
        const auto dispenser = Build<Dispenser>(ItemId::Dispenser, At(x += 5, 0, 14), Direction::North);
        dispenser->AddItem(Stack(row.Loaded));
        Put(dispenser->FacePoint(), BlockData(row.Front));
        Power(At(x, 1, 14));
        EXPECT_TRUE(dispenser->IsEmpty());
        int appeared = 0;
        for (const Entity* entity : Locator().SpawnManager()->Entities()) appeared += entity->Id() == row.Appears;
        EXPECT_EQ(appeared, 1);
    }
}

}  // namespace Vantor::Cubora
