/*
 * Builds a small house by hand, takes it as a blueprint and places it elsewhere, either at once or
 * as a plan that FollowGuide fills cell by cell. ExpectAlike then compares the result with a house
 * built by hand, and ExpectToWork tries it out. Other tests look at leaving and coming back
 * halfway, wiping, digging out, chests in the way, selection and cells of arbitrary bytes. Much of
 * the work is scheduled, so ticks have to pass before the world is read.
 */
#include <fmt/format.h>

#include "HouseChecks.h"
#include "blueprints/BlueprintAnimation.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "engine/platform/Preferences.h"
#include "entities/ai/IDropManager.h"
#include "frame/records/GameData.h"
#include "items/DropableItem.h"
#include "tileentities/Chest.h"
#include "tileentities/ChestManager.h"
#include "tileentities/Door.h"
#include "tileentities/SignManager.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintBuiltPanelParams.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora {
namespace {

class BlueprintBuilding : public HouseChecks {
protected:
    void AwaitEndOfFlight() {
        // A finished blueprint stays in the game data until its flight is over. The ticks after
        // that let the remaining scheduled work reach the world.
        Until([] { return Locator().GameData()->Blueprints.empty(); });
        Ticks(20);
    }
    // The house stays standing after it was taken, so it can serve as the yardstick for copies
    // that are not turned.
    std::shared_ptr<Blueprint> HouseToTheWest() {
        BuildHouse({At(-14, 0, 3)});
        return TakeHouse({At(-14, 0, 3)});
    }
};

class InEachDirection : public BlueprintBuilding, public testing::WithParamInterface<int> {
protected:
    // The original's turn differs from the parameter for all four values: (p * 3 + 1) % 4 makes 1,
    // 0, 3 and 2 out of 0, 1, 2 and 3. Placing the house therefore has to turn it each time.
    void SetUp() override {
        BlueprintBuilding::SetUp();
        // Taken in a direction of its own, too.
        const Site original{At(-14, 0, 14), Rotation((GetParam() * 3 + 1) % 4)};
        // Model and Plot share a turn, so the house built by hand on the one shows what the
        // blueprint should look like on the other.
        Model = {At(14, 0, 14), Rotation(GetParam())};
        Plot = {At(14, 0, -14), Model.Turn};
        BuildHouse(original);
        BuildHouse(Model);
        House = TakeHouse(original);
    }

    Site Model, Plot;
    std::shared_ptr<Blueprint> House;
};
INSTANTIATE_TEST_SUITE_P(Blueprint, InEachDirection, testing::Range(0, 4));

TEST_P(InEachDirection, ArrivesAtOnceAsIfBuiltThere) {
    PlaceAt(*House, Plot, true);
    ExpectAlike(Plot, Model);
    ExpectToWork(Plot);
    EXPECT_TRUE(BlueprintEntity::ActiveEntities().empty());
}

TEST_P(InEachDirection, IsLeftHalfBuiltFoundAgainAndFinishedByHand) {
    // The test keeps the Guid and not the instance, because it enters the world again below and
    // has to find the plan anew.
    const Guid id = PlaceAt(*House, Plot, false)->Guid;
    const int all = PlannedCells(Plot);
    EXPECT_EQ(all, House->GetSolidBlocksCount());
    FollowGuide(75);
    EXPECT_EQ(Manager().CountBlocks(id).Count, PlannedCells(Plot));

    PlayAgain();
    // The initial count must still be that of the whole house and not of what was left when the
    // player went.
    EXPECT_EQ(Manager().CountBlocks(id).InitialBlockCount, all);
    ASSERT_EQ(BlueprintEntity::ActiveEntities().size(), 1u);
    FollowGuide();
    EXPECT_EQ(Manager().CountBlocks(id).Count, 0);
    AwaitEndOfFlight();
    ExpectAlike(Plot, Model);
    ExpectToWork(Plot);
}

TEST_P(InEachDirection, IsCompletedOnAWorker) {
    const Guid id = PlaceAt(*House, Plot, false)->Guid;
    FollowGuide(10);
    // The id is captured by value, as the job runs after this statement has returned.
    Schedule([id] { Manager().CompleteAndRemove(id, false); }, Priority::Low);
    Ticks(20);
    EXPECT_FALSE(Manager().IsBlueprintValid(id));
    EXPECT_TRUE(BlueprintEntity::ActiveEntities().empty());
    ExpectAlike(Plot, Model);
    ExpectToWork(Plot);
}

// Places one block of each kind by hand in a grid on two sites, one of them turned by 90 degrees.
// The unturned grid is taken as a blueprint and built with the other site's turn, so both ways of
// turning a block can be compared cell by cell.
TEST_F(BlueprintBuilding, EveryBlockIsTurnedLikeOneThatWasBuiltSoAndIsCounted) {
    constexpr int Row = 13;
    constexpr Vector3i Size{2 * Row, 3, 3 * Row};
    const Site original{At(-30, 0, -20)}, model{At(2, 0, 28), Rotation::Degree90}, plot{At(2, 0, -2), model.Turn};
    std::set<ItemId> kinds;
    for (const auto& item : ItemSet::GetAllItems())
        if (item->IsBlock && item->ItemId != ItemId::Air && !Is::Liquid(item->ItemId) &&
            !Is::OneOf(item->ItemId, ItemId::Fire, ItemId::Portal, ItemId::Furniture, ItemId::Sign_item))
            kinds.insert(item->ItemId);
    // The grid holds 13 * 13 = 169 kinds. More would run past Size and be left out of the
    // blueprint.
    ASSERT_TRUE(kinds.size() > 100 && kinds.size() <= Row * Row) << kinds.size();
    kinds.erase(ItemId::Monster_Spawner);  // its creature is drawn by lot
    World().TurnOffEvolution();
    for (Site site : {original, model, plot})
        CellBox::ForEach(Size + Vector3i::Up, [&](Vector3i cell) {
            // The box is one cell higher than the grid and moved down by one, so its lowest layer,
            // y 0, becomes a grass floor at -1 and the rest is cleared.
            World().SetBlock(site[cell + Vector3i::Down], BlockData(cell.y == 0 ? ItemId::Grass_Block : ItemId::Air));
        });
    for (Site site : {original, model}) {
        for (int i = 0; ItemId kind : kinds) {
            // Kind i stands at x = i % 13 * 2 and z = i / 13 * 3, so number 14 comes to (2, 3) and
            // has free cells around it. The direction is turned along with the site, as if the
            // player had turned too.
            TapOn(site[{i % Row * 2, -1, i / Row * 3}], Vector3i::Up, kind, 0, CellBox::Turn({0, 0, 1}, site.Turn));
            i++;
        }
    }
    Ticks(2);
    Blueprint all;
    all.Take(original.Corner, Size, original.Turn);
    const auto instance = PlaceAt(all, plot, false);
    FollowGuide();
    EXPECT_EQ(instance->CountBlocks().Blocks, CountBlocksData::Empty.Blocks);
    CellBox::ForEach(Size, [&](Vector3i cell) {
        BlockData built = World().GetBlockData(plot[cell]);
        // Some kinds face south however they are placed.
        const Direction face = World().GetBlockData(model[cell]).FaceDirection();
        // If a kind faces the same way on the turned site as on the unturned one, placing it
        // ignores the direction. The blueprint does turn it, so its facing is levelled before the
        // comparison.
        if (face == World().GetBlockData(original[cell]).FaceDirection()) built.SetFaceDirection(face);
        EXPECT_EQ(Told(built), Told(World().GetBlockData(model[cell])));
    });
}

TEST_F(BlueprintBuilding, WhoLeavesDuringTheFlightFindsTheBuilding) {
    const auto post =
        std::make_shared<Blueprint>(std::vector{BlockData(ItemId::Stone)}, std::vector<uint8_t>(), Vector3i(1, 1, 1));
    // The job holds its own share of the blueprint, which keeps it alive until the job has run.
    const auto build = [post](const auto&) {
        Schedule([post] { post->Build(At(3, 0, 3), true, Rotation::Degree0); }, Priority::High);
    };
    Locator().BlueprintCamera()->Animation()->Build(post, At(3, 0, 3), true, build, nullptr);
    Ticks(10);
    // Still air, which shows that the player leaves before the camera has come to the point of
    // building. The stone must be there all the same when he returns.
    EXPECT_EQ(World().GetBlockData(At(3, 0, 3)).ItemId(), ItemId::Air);
    PlayAgain();
    EXPECT_EQ(World().GetBlockData(At(3, 0, 3)).ItemId(), ItemId::Stone);
}

TEST_F(BlueprintBuilding, ACircuitThatWasOnArrivesOnAndCanBeSwitchedOff) {
    const Site original{At(-14, 0, 3)}, atOnce{At(4, 0, 3)}, byHand{At(4, 0, -12)};
    BuildHouse(original);
    // The circuit is switched on before the house is taken, so the blueprint holds it in that
    // state.
    Flip(original);
    const auto house = TakeHouse(original);
    PlaceAt(*house, atOnce, true);
    PlaceAt(*house, byHand, false);
    FollowGuide();
    AwaitEndOfFlight();
    for (Site site : {atOnce, byHand}) {
        EXPECT_TRUE(IsLit(site));
        ExpectToWork(site);
    }
}

TEST_F(BlueprintBuilding, WhatIsDugOutIsPlannedAgainAsItWas) {
    const Site plot{At(4, 0, 3)};
    const auto instance = PlaceAt(*HouseToTheWest(), plot, false);
    FollowGuide(125);
    // The number beside each cell is how many cells become planned again. Digging one half of the
    // door takes away both, so it counts 2, and the carpet counts 1.
    for (auto [cell, cells] : {std::pair(DoorCell, 2), {CarpetCell, 1}}) {
        const BlockData built = World().GetBlockData(plot[cell]),
                        above = World().GetBlockData(plot[cell + Vector3i::Up]);
        const int missing = instance->TotalBlockCount;
        // Both have to be built by now; on a cell still planned the digging would prove nothing.
        ASSERT_FALSE(built.IsBlueprint());
        Locator().GeneralBuildManager()->Dig(plot[cell], &Player(), false);
        Ticks(2);
        EXPECT_EQ(instance->TotalBlockCount, missing + cells);
        // One tap on the planned cell brings back the whole thing, for the count returns to its
        // old value with the door too.
        ASSERT_TRUE(TapOn(plot[cell], Vector3i::Up));
        Ticks(2);
        EXPECT_EQ(instance->TotalBlockCount, missing);
        EXPECT_EQ(Told(World().GetBlockData(plot[cell])), Told(built));
        EXPECT_EQ(World().GetBlockData(plot[cell + Vector3i::Up]).DecorId(), above.DecorId());
    }
}

TEST_F(BlueprintBuilding, FillingGoesOnUntilNothingIsMissing) {
    const Site plot{At(4, 0, 3)};
    const auto instance = PlaceAt(*HouseToTheWest(), plot, false);
    int counted = 0;
    Manager().RemovedFromWaitlist.Add([&](BlueprintDimensions) { counted++; });
    // Each call fills a part and tells how much is left. Five rounds at most, so a plan that stops
    // shrinking fails instead of looping.
    for (int step = 0; step < 5 && instance->TotalBlockCount > 0; step++) {
        const std::optional<int32_t> left = Manager().TryFinishBlueprint(instance->Guid);
        Ticks(2);
        EXPECT_EQ(instance->TotalBlockCount, PlannedCells(plot));
        // More cells may be filled during the ticks than the call had reported, hence not an
        // equality.
        EXPECT_LE(instance->TotalBlockCount, left.value());
        // The counter is set back to zero while it is read, so every round has to take something
        // off the waitlist itself.
        EXPECT_GT(std::exchange(counted, 0), 0);
    }
    EXPECT_EQ(instance->TotalBlockCount, 0);
    AwaitEndOfFlight();
    ExpectAlike(plot, {At(-14, 0, 3)});
    // With the blueprint gone the call returns no number at all, which differs from a remainder of
    // zero.
    EXPECT_FALSE(Manager().TryFinishBlueprint(instance->Guid));
}

TEST_F(BlueprintBuilding, WipingLeavesNeitherBlocksNorBasementNorTileEntities) {
    // The plot lies one cell above the ground, so that a basement of grass is put beneath it. The
    // box checked below starts at that layer and is one cell higher than the house.
    const Site plot{At(4, 1, 3)};
    const auto instance = PlaceAt(*HouseToTheWest(), plot, false);
    EXPECT_EQ(World().GetBlockData(At(4, 0, 3)).ItemId(), ItemId::Grass_Block);
    // Wiping has to deal with built and planned cells together, so part of the house is built
    // first.
    FollowGuide(100);
    Schedule([id = instance->Guid] { Manager().WipeBlueprintBlocks(id); }, Priority::Low);
    Ticks(4);
    CellBox::ForEach(HouseSize + Vector3i::Up, [&](Vector3i cell) {
        EXPECT_EQ(World().GetBlockData(At(4, 0, 3) + cell).InnerItemId(), ItemId::Air) << cell.ToString();
    });
    // The sign and the two chests that remain belong to the house in the west, which wiping the
    // copy must not touch.
    EXPECT_EQ(Locator().TileEntityManager()->SignManager()->Entities().size(), 1u);
    EXPECT_EQ(Locator().TileEntityManager()->ChestManager()->Entities().size(), 2u);
    EXPECT_TRUE(BlueprintEntity::ActiveEntities().empty() && Locator().GameData()->Blueprints.empty());
    EXPECT_TRUE(Locator().DropManager()->Items().empty());
}

TEST_F(BlueprintBuilding, WhatLiesInChestsFallsOutWhenABlueprintTakesTheirPlace) {
    const Blueprint block(std::vector(27, BlockData(ItemId::Stone)), {}, {3, 3, 3});
    const auto lying = [] {
        int count = 0;
        for (const auto& item : Locator().DropManager()->Items())
            if (item->ItemId == ItemId::Diamond) count += item->StackCount();
        return count;
    };
    // Puts a chest on the cell by tapping the block below it, then five diamonds into it. The
    // ticks are there because the chest's tile entity has to exist before it is asked for.
    const auto fill = [](Vector3i cell) {
        TapOn(cell + Vector3i::Down, Vector3i::Up, ItemId::Chest);
        Ticks(2);
        Locator().TileEntityManager()->GetChest(cell)->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 5));
    };
    StandAt(At(-9, 0, -9));
    fill(At(5, 0, 4));
    // The 3 by 3 by 3 cube starts at (4, 0, 3) and so covers the chest at (5, 0, 4).
    PlaceAt(block, {At(4, 0, 3)}, true);
    EXPECT_EQ(lying(), 5) << "at once";

    fill(At(-6, 0, 4));
    const auto plan = PlaceAt(block, {At(-7, 0, 3)}, false);
    EXPECT_EQ(lying(), 10) << "by plan";

    // One that was built in its place since stays when the plan is removed.
    Put(At(-6, 0, 4), BlockData());
    fill(At(-6, 0, 4));
    // The chest now standing in a cell of the plan counts as a beginning, though it is not the
    // stone that was planned.
    EXPECT_TRUE(plan->HasBegun());
    Manager().WipeOnWorker(plan->Guid);
    Ticks(4);
    EXPECT_EQ(Locator().TileEntityManager()->GetChest(At(-6, 0, 4))->ItemAvailable(ItemId::Diamond), 5);
    EXPECT_EQ(lying(), 10);
}

TEST_F(BlueprintBuilding, TheGuideFinishesItsOwnBlueprintNotTheSelectedOne) {
    const Blueprint post({BlockData(ItemId::Stone), BlockData(ItemId::Stone)}, {}, {1, 2, 1});
    const auto first = PlaceAt(post, {At(3, 0, 3)}, false), second = PlaceAt(post, {At(6, 0, 3)}, false);
    // The tap fills the lower cell, and air overwrites the plan in the upper one. Nothing is left
    // to build, so the guide has to end this blueprint although the other was placed last.
    TapOn(At(3, 0, 3), Vector3i::Up);
    Put(At(3, 1, 3), BlockData(ItemId::Air));
    Until([&] { return !Manager().IsBlueprintValid(first->Guid); });
    EXPECT_TRUE(Manager().IsBlueprintValid(second->Guid));
    EXPECT_TRUE(World().GetBlockData(At(6, 0, 3)).IsVisibleBlueprint());
    EXPECT_TRUE(World().GetBlockData(At(6, 1, 3)).IsInvisibleBlueprint());
}

TEST_F(BlueprintBuilding, TwoThatAreFinishedAtOnceAreBothComplete) {
    const Blueprint post({BlockData(ItemId::Stone), BlockData(ItemId::Stone)}, {}, {1, 2, 1});
    for (const int x : {3, 6}) PlaceAt(post, {At(x, 0, 3)}, false);
    // No tick passes between these blocks, so both plans run out before either has been dealt
    // with.
    for (const int x : {3, 6})
        for (const int y : {0, 1}) Put(At(x, y, 3), BlockData(ItemId::Stone));
    AwaitEndOfFlight();
    for (const int x : {3, 6})
        for (const int y : {0, 1}) EXPECT_EQ(World().GetBlockData(At(x, y, 3)).ItemId(), ItemId::Stone);
}

TEST_F(BlueprintBuilding, IsSelectedByPointingAndForgottenFarAway) {
    const auto instance = PlaceAt(Blueprint({BlockData(ItemId::Stone)}, {}, {1, 1, 1}), {At(3, 0, 3)}, false);
    std::vector<BlueprintDimensions> told;
    Manager().BlueprintOnSightChanged.Add([&](BlueprintDimensions which) { told.push_back(which); });
    Manager().BlueprintBlockSelected(At(9, 9, 9), false);
    // The plan is at x 3. Pointing 25 cells away leaves the selection as it is, while 26 cells
    // away it is dropped, which is told as empty dimensions. The first call names a cell that
    // belongs to no blueprint and is ignored too.
    Manager().BlueprintBlockSelected(At(28, 0, 3), true);
    EXPECT_TRUE(told.empty());
    Manager().BlueprintBlockSelected(At(29, 0, 3), true);
    Manager().BlueprintBlockSelected(At(3, 0, 3), false);
    EXPECT_EQ(told, (std::vector<BlueprintDimensions>{{}, instance->Dimensions()}));
    // Neither a stone in the wrong dimension nor dirt where stone is planned may use up the cell,
    // so one stays missing.
    EXPECT_EQ(Manager().Use(At(3, 0, 3), BlockData(ItemId::Stone), DimensionType::Nether), 1);
    EXPECT_EQ(Manager().Use(At(3, 0, 3), BlockData(ItemId::Dirt), DimensionType::Upper), 1);
    EXPECT_EQ(instance->TotalBlockCount, 1);
}

TEST_F(BlueprintBuilding, ThePlayerIsNotWalledInAndContentsStayWithTheirCells) {
    const Vector3i feet = Player().CurrentPosWorld();
    const auto house = HouseToTheWest();
    // The sign would be where the head is.
    const Site plot{feet + Vector3i::Up - SignCell};
    const auto instance = PlaceAt(*house, plot, false);
    EXPECT_EQ(World().GetBlockData(feet + Vector3i::Up).InnerItemId(), ItemId::Air);
    EXPECT_EQ(instance->TotalBlockCount, PlannedCells(plot));
    // Contents are stored apart from the cells. Leaving out the sign must not shift them, so the
    // frame still has to find its own item.
    const auto frame = Locator().TileEntityManager()->GetItemFrame(plot[FrameCell]);
    EXPECT_TRUE(frame && frame->Item());
}

TEST_F(BlueprintBuilding, HalvesCutByTheBoxAreLeftOut) {
    const Site site{At(4, 0, 3), Rotation::Degree90};
    BuildHouse(site);
    const auto count = [&](Vector3i size, ItemId id) {
        Blueprint part;
        part.Take(site.Corner, size, site.Turn);
        return std::ranges::count(part.Items, id, &BlockData::ItemId);
    };
    // Two layers cut off the upper half of the door, and neither half is taken. With three layers
    // both are in. The bed behaves the same with a depth of 2 and 3.
    EXPECT_EQ(count({4, 2, 3}, ItemId::Wooden_door), 0);
    EXPECT_EQ(count({4, 3, 3}, ItemId::Wooden_door), 2);
    EXPECT_EQ(count({4, 2, 2}, ItemId::Bed), 0);
    EXPECT_EQ(count({4, 2, 3}, ItemId::Bed), 2);
}

TEST_F(BlueprintBuilding, APlanVanishesFromAWorldOfSurvival) {
    const Site plot{At(4, 0, 3)};
    PlaceAt(*HouseToTheWest(), plot, false);
    FollowGuide(3);
    // The type is changed in the running world. What is planned disappears, while the cells
    // already built stay as ordinary blocks.
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    Ticks(2);
    EXPECT_EQ(PlannedCells(plot), 0);
    EXPECT_EQ(World().GetBlockData(plot.Corner).ItemId(), ItemId::Cobblestone);
    EXPECT_TRUE(BlueprintEntity::ActiveEntities().empty() && Locator().GameData()->Blueprints.empty());
}

TEST_F(BlueprintBuilding, AnyBytesMayBeCellsAndTheTopOfTheWorldCutsThem) {
    constexpr Vector3i Size{16, 4, 16};
    std::vector<BlockData> cells;
    uint64_t bits = 1;
    for (size_t i = 0; i < CellBox::Volume(Size); i++) {
        // The numbers are the same in each run, and the unsigned multiplication may overflow, as
        // it wraps. The low byte is set from the index, so in 1024 cells each of its values occurs
        // four times.
        bits = bits * 6364136223846793005u + 1442695040888963407u;
        cells.push_back(std::bit_cast<BlockData>((bits ^ bits >> 32) << 8 | (i & 255)));
        // One of an unknown creature is reported, as in any world.
        if (cells.back().InnerItemId() == ItemId::Monster_Spawner)
            cells.back().SetAdditionalData(uint8_t(EntityId::Pig));
    }
    const Blueprint noise(cells, {}, Size);
    Vector3i corner = At(4, 0, 3);
    // The noise is 4 high and begins 3 below the top, so its uppermost layer falls outside the
    // world and must be skipped.
    corner.y = Chunk::SIZE_Y - 3;
    PlaceAt(noise, {corner, Rotation::Degree90}, true);
    const Guid id = PlaceAt(noise, {corner + Vector3i(-24, 0, 0)}, false)->Guid;
    Manager().CompleteAndRemove(id, false);
    Ticks(20);
    EXPECT_FALSE(Manager().IsBlueprintValid(id));
}

TEST_F(BlueprintBuilding, ASpawnerKeepsItsCreatureAndARailInACornerJoinsTheTrack) {
    const Vector3i original = At(-6, 0, 3);
    ASSERT_TRUE(TapOn(original + Vector3i::Down, Vector3i::Up, ItemId::Rail));
    // The two lie side by side along z, so in the blueprint the rail is cell 0 and the spawner
    // cell 1.
    ASSERT_TRUE(TapOn(original + Vector3i(0, -1, 1), Vector3i::Up, ItemId::Monster_Spawner));
    Ticks(2);
    Blueprint taken;
    taken.Take(original, {1, 1, 2}, Rotation::Degree0);
    ASSERT_FALSE(taken.AdditionalData.empty());

    for (bool instant : {true, false}) {
        const Vector3i plot = At(4, 0, instant ? 3 : 9);
        // Two rails along x lead up to the plot. The one from the blueprint was taken without
        // neighbours and has to turn into their line, which is why it is compared with the first
        // of them and not with the original.
        for (int x : {-2, -1}) TapOn(plot + Vector3i(x, -1, 0), Vector3i::Up, ItemId::Rail);
        PlaceAt(taken, {plot}, instant);
        FollowGuide();
        AwaitEndOfFlight();
        EXPECT_EQ(Told(World().GetBlockData(plot)), Told(World().GetBlockData(plot + Vector3i(-2, 0, 0)))) << instant;
        EXPECT_EQ(Told(World().GetBlockData(plot + Vector3i::Forward)), Told(taken.Items[1]));
        EXPECT_TRUE(Locator().TileEntityManager()->GetTileEntity(
            World().GetBlockDataPosition(plot + Vector3i::Forward, false)));
    }
}

TEST_F(BlueprintBuilding, APlanOfAnOlderWorldIsFinishedWithoutItsCellsOrItsBlueprint) {
    const auto instance =
        PlaceAt(Blueprint(std::vector(2, BlockData(ItemId::Stone)), {}, {1, 2, 1}), {At(3, 0, 3)}, false);
    // Without this list the saved plan consists of nothing but its planned cells in the world.
    // They have to be enough to finish it after the return.
    instance->BlueprintBlocks.clear();
    PlayAgain();
    FollowGuide();
    AwaitEndOfFlight();
    EXPECT_EQ(World().GetBlockData(At(3, 1, 3)).ItemId(), ItemId::Stone);
}

// The world may end for a guest while the camera circles what he has built.
TEST_F(BlueprintBuilding, NothingOfTheShowIsLeftInTheMenu) {
    const auto built = std::make_shared<BlueprintBuiltPanelParams>();
    built->PlayerPos = At(3, 0, 3);
    built->PlayerSize = {3, 3, 3};
    UIManager::Instance().Show(PanelType::BlueprintBuiltPanel, built);
    Ticks(5);
    // The panel is still open at this point. Leaving the world has to close it, as nobody else
    // does.
    LeaveWorld();
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::BlueprintBuiltPanel));
}

}  // namespace
}  // namespace Vantor::Cubora
