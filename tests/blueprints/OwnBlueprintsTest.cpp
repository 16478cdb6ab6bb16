/*
 * Plays through the player's own blueprints: marking a box, naming and saving it, searching and
 * deleting, placing it as a plan, and building or removing that plan. The tests drive the panels
 * by widget paths, keys and pointer, then compare the marker, the world, the banners and the
 * files. Taps are followed by Ticks or Screen::Wait where the result needs frames to appear.
 * Several tests end in ExpectPlayersOwnView, which shows that the blueprint camera has given the
 * controls back.
 */
#include "PanelsTest.h"
#include "blueprints/camera/BlueprintFlight.h"
#include "blueprints/files/LegacyBlueprintFile.h"
#include "common/PathHelper.h"
#include "frame/records/GameData.h"
#include "frame/settings/IGameSettings.h"
#include "ui/LoadingScreenPanel.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {
namespace {

class OwnBlueprints : public PanelsTest {
protected:
    static void StartMaking() { TapAll({"BlueprintButton", "CreateBanner"}); }
    // Of one block of the ground.
    static void StartNaming() {
        StartMaking();
        // Ends with the name field on show: the box is lowered into the ground, then the box and
        // the screenshot are accepted in turn.
        TapAll({"Lift/Down", "AcceptButton", "AcceptScreenshotButton"});
    }
    static void ExpectPlayersOwnView() {
        EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
        EXPECT_FALSE(Camera().Enabled());
        EXPECT_TRUE(Player().Camera()->MainCamera()->Running());
        const Vector3i before = Player().CurrentPosWorld();
        // An enabled camera alone does not prove that the keys reach the player again, so he has
        // to walk a little.
        HoldKeys({'s'}, 15);
        EXPECT_NE(Player().CurrentPosWorld(), before);
    }
};

TEST_F(OwnBlueprints, TheBoxGrowsAcrossAndAlongTheViewWithinItsLimits) {
    // Turned by 90, the player looks along x. Width therefore grows the box in z and depth in x.
    StandAt(At(), 90);
    StartMaking();
    EXPECT_EQ(Marker().Position(), Utils::ToV3(At()));
    TapAll({"Width/More", "Width/More", "Depth/More", "Height/Less"});
    // From one block, two steps of width give z = 3 and one of depth gives x = 2. Height cannot go
    // below 1. The label names width, depth and height in that order.
    EXPECT_EQ(Marker().Size(), Vector3i(2, 1, 3));
    EXPECT_EQ(Screen::TextOf("Sizes/Size"), "3 × 2 × 1");

    const Vector3i least = Marker().Origin();
    Marker().Rotate();
    EXPECT_EQ(Marker().Size(), Vector3i(3, 1, 2));
    // The box turns about a corner cell and not its middle: what was the far end in z, two cells
    // on, becomes the new origin.
    EXPECT_EQ(Marker().Origin(), least + Vector3i(0, 0, 2));
    Marker().SizeY(1000);
    // A size far beyond the limit is cut down to the limit and not refused.
    EXPECT_EQ(Marker().Size().y, Locator().GameSettings()->MaxBlueprintSizeY());

    Screen::Escape();
    Screen::Escape();
    ExpectPlayersOwnView();
}

TEST_F(OwnBlueprints, NeitherAirNorBedrockIsCopied) {
    StartMaking();
    TapAll({"AcceptButton"});
    // The box starts above the ground and holds nothing but air, so accepting it gives a message
    // instead of the next panel.
    EXPECT_TRUE(Says(UIElement::BlueprintBlockCountCantBeEmpty));
    while (Marker().Origin().y > 0) TapAll({"Lift/Down"});
    // In the lowest layer the marker itself turns invalid, and accepting must leave the panel
    // where it is.
    EXPECT_FALSE(Marker().Valid());
    TapAll({"AcceptButton"});
    EXPECT_EQ(Active(), PanelType::MakeBlueprintPanel);
}

TEST_F(OwnBlueprints, ANameIsCorrectedBeforeItIsTaken) {
    StartNaming();
    // Blanks alone count as an empty name.
    ASSERT_TRUE(Screen::Type("NameField", "   "));
    TapAll({"AcceptNameButton"});
    EXPECT_TRUE(Says(UIElement::NameCantBeEmpty));
    // The slash becomes a blank and the dollar sign is dropped, giving "Old mill". The first tap
    // merely shows the corrected name; nothing is saved until it is accepted again.
    ASSERT_TRUE(Screen::Type("NameField", "Old/mill$"));
    TapAll({"AcceptNameButton"});
    EXPECT_TRUE(Says(UIElement::BlueprintNameWasCorrected));
    EXPECT_TRUE(DataCache::GetBlueprints(true).empty());

    const auto save = Engine::Scenes::Find("AcceptNameButton")->GetComponent<Engine::Button>();
    // Raised twice with no frame in between, like a hasty double tap. One blueprint may come of
    // it, not two.
    save->clicked.Raise();
    save->clicked.Raise();
    Ticks(10);
    EXPECT_EQ(BannerNames(), std::vector<std::string>{"Old mill"});
    Screen::Escape();
    ExpectPlayersOwnView();
}

TEST_F(OwnBlueprints, ASaveThatFailsIsToldAndLeavesNothing) {
    StartNaming();
    ASSERT_TRUE(Screen::Type("NameField", "Mill"));
    // The hook is static and would make later saves fail as well, so it is cleared right after the
    // click. This relies on the save reaching its first step while the click is still being
    // handled.
    SafeFile::BeforeStep = [](const char*) { throw std::runtime_error("The disk is full"); };
    ExpectErrors(1);
    Engine::Scenes::Find("AcceptNameButton")->GetComponent<Engine::Button>()->clicked.Raise();
    SafeFile::BeforeStep = nullptr;
    Ticks(4);
    EXPECT_TRUE(Says(UIElement::MadeBlueprintSaveFailed));
    EXPECT_TRUE(BannerNames().empty());
}

TEST_F(OwnBlueprints, AreFoundByNameAndDeleted) {
    SaveWall("Garden wall");
    SaveWall("Tower");
    TapAll({"BlueprintButton", "SearchTab"});
    EXPECT_EQ(UIManager::Instance().ActivePanel()->BackgroundType(), BackgroundType::Transparent) << "of the world";
    Draw("Search");
    // Case does not matter, and a match may lie inside the name. Two letters are too few: "to"
    // finds nothing though "Tower" begins with it, while "tow" does.
    const std::pair<const char*, std::vector<std::string>> searches[] = {
        {"WALL", {"Garden wall"}}, {"to", {}}, {"tow", {"Tower"}}, {"castle", {}}};
    for (const auto& [text, found] : searches) {
        ASSERT_TRUE(Screen::Type("SearchField", text));
        Screen::PressKey(Engine::Key::Return);
        Ticks(2);
        EXPECT_EQ(BannerNames(), found) << text;
    }
    EXPECT_TRUE(Says(UIElement::BlueprintNotFound));
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::SpinnerPanel));

    Screen::Wait(6);
    // Cancelling the question keeps both blueprints. Only OK deletes one, from the banners and
    // from the stored list alike.
    TapAll({"LocalTab", "DeleteButton", "CancelButton"});
    EXPECT_EQ(BannerNames().size(), 2u);
    TapAll({"DeleteButton", "OkButton"});
    EXPECT_EQ(BannerNames().size(), 1u);
    EXPECT_EQ(DataCache::GetBlueprints(true).size(), 1u);
    TapAll({"BackButton"});
    ExpectPlayersOwnView();
}

TEST_F(OwnBlueprints, ASpotIsRefusedWhileSomethingIsInTheWay) {
    SaveWall("Wall");
    StandAt(At());
    StartPlacing();
    // The second cell of the wall, so that an obstacle is noticed away from the origin, too.
    const Vector3i inside = Marker().Origin() + Vector3i::Right;
    // Part of another plan is in the way even though nothing has been built there yet.
    BlockData planned(ItemId::Stone);
    planned.SetIsBlueprint(true);
    for (const BlockData& obstacle : {planned, BlockData(ItemId::Flowing_Water)}) {
        ASSERT_TRUE(Marker().Valid());
        World().SetBlock(inside, obstacle);
        Ticks(6);
        EXPECT_FALSE(Marker().Valid()) << obstacle.ToString();
        // Cleared again, so that the next round starts from a valid spot, which the assertion at
        // its top demands.
        World().SetBlock(inside, BlockData());
        Ticks(6);
    }
    // The last obstacle is the player himself. Here the tap is tried as well, and no plan may be
    // recorded.
    StandAt(inside);
    Ticks(6);
    Draw("Refused");
    TapAll({"ManualPlaceButton"});
    EXPECT_TRUE(Says(UIElement::CannotBuildHere));
    EXPECT_TRUE(Locator().GameData()->Blueprints.empty());
}

TEST_F(OwnBlueprints, ABuildingInItsPlaceIsAskedAboutOnce) {
    SaveWall("Wall");
    StandAt(At());
    StartPlacing();
    const Vector3i inside = Marker().Origin();
    // Leaves, ore and plain stone pass for nature. Stone with the value 2, signs, doors and planks
    // pass for somebody's building.
    const std::pair<BlockData, bool> cases[] = {
        {BlockData(ItemId::Leaves), false},      {BlockData(ItemId::Iron_Ore), false},
        {BlockData(ItemId::Stone), false},       {BlockData(ItemId::Stone, 2), true},
        {BlockData(ItemId::Wall_Sign), true},    {BlockData(ItemId::Wooden_door), true},
        {BlockData(ItemId::Wooden_Planks), true}};
    for (const auto& [block, isBuilt] : cases) {
        World().SetBlock(inside, block);
        Ticks(6);
        // A building never makes the spot invalid; it just leads to a question before it is
        // replaced.
        EXPECT_TRUE(Marker().Valid()) << block.ToString();
        EXPECT_EQ(Marker().CoversBuildings(), isBuilt) << block.ToString();
    }
    Draw("Replacing");
    TapAll({"ManualPlaceButton"});
    ASSERT_EQ(Active(), PanelType::DialogPanel);
    Draw("ReplacingQuestion");
    // While the question is open, the walking keys must not move the marker, or the answer would
    // apply to another spot.
    HoldKeys({'w'}, 20);
    EXPECT_EQ(Marker().Origin(), inside) << "the plan waits, too";
    TapAll({"CancelButton"});
    EXPECT_EQ(Active(), PanelType::PlaceBlueprintPanel);
    // Planks were the last case of the table and still stand here; cancelling has changed nothing.
    EXPECT_EQ(World().GetBlockData(inside).ItemId(), ItemId::Wooden_Planks);

    TapAll({"ManualPlaceButton", "OkButton"});
    Ticks(4);
    EXPECT_TRUE(World().GetBlockData(inside).IsBlueprint());
    ExpectPlayersOwnView();
}

TEST_F(OwnBlueprints, WhatWasBuiltOfAPlanIsRemovedAfterAQuestion) {
    // A column of two stones. One tap along the guide builds the lower one and leaves the upper
    // one planned.
    const auto plan = PlaceAt(Blueprint(std::vector(2, BlockData(ItemId::Stone)), {}, {1, 2, 1}), {At(3, 0, 3)}, false);
    FollowGuide(1);
    TapAll({"CompassToggle"});
    Screen::Wait(1);
    Draw("Begun");
    TapAll({"CompassHideButton"});
    TapAll({"RemoveButton"});
    ASSERT_EQ(Active(), PanelType::DialogPanel);
    Draw("RemoveQuestion");
    TapAll({"CancelButton"});
    EXPECT_EQ(World().GetBlockData(At(3, 0, 3)).ItemId(), ItemId::Stone);
    // The built stone goes together with the rest of the plan, which is why the player is asked
    // first.
    TapAll({"RemoveButton", "OkButton"});
    Ticks(4);
    EXPECT_EQ(World().GetBlockData(At(3, 0, 3)).ItemId(), ItemId::Air);
    EXPECT_FALSE(Manager().IsBlueprintValid(plan->Guid));
}

TEST_F(OwnBlueprints, ThePlanRestsOnTheRoofOrOnTheFloorThatThePlayerChooses) {
    SaveWall("Post", {1, 1, 1});
    StandAt(At());
    StartPlacing();
    const Vector3i floor = Marker().Origin();
    // A single stone four above the floor serves as a roof. The plan comes to rest on top of it,
    // at 4 + 1 = 5, and skips the free cells between.
    Put(floor + Vector3i(0, 4, 0), BlockData(ItemId::Stone));
    TapAll({"Lift/Up"});
    Ticks(10);
    EXPECT_EQ(Marker().Origin(), floor + Vector3i(0, 5, 0));
    // One step down crosses the whole gap under the stone and ends on the floor again.
    TapAll({"Lift/Up", "Lift/Down"});
    Ticks(10);
    EXPECT_EQ(Marker().Origin(), floor);
}

TEST_F(OwnBlueprints, ThePlayerIsBroughtToAFarPlanAndCanRemoveIt) {
    SaveWall("Wall");
    StandAt(At(0, 0, -10));
    StartPlacing();
    // The marker is walked away while the player stays behind, so that there is a distance to be
    // made up after placing.
    HoldKeys({'w'}, 90);
    const Vector3i corner = Marker().Origin();
    EXPECT_FALSE(Screen::Shows("InstantPlaceButton")) << "coins need a server";
    TapAll({"ManualPlaceButton"});
    Ticks(10);
    EXPECT_LT(Distance(Player().TrPosition(), Utils::ToV3(corner)), 14);
    EXPECT_TRUE(World().GetBlockData(corner).IsBlueprint());

    Screen::Wait(6);
    // None of this plan has been built, so it goes without the question that a begun one raises.
    TapAll({"RemoveButton"});
    Ticks(4);
    EXPECT_FALSE(Screen::Shows("Progressbar"));
    EXPECT_EQ(World().GetBlockData(corner).InnerItemId(), ItemId::Air);
    ExpectPlayersOwnView();
}

TEST_F(OwnBlueprints, TheProgramEndsCleanlyFromEveryPanel) {
    SaveWall("Wall");
    // Three states to quit from: the preview of a blueprint, the naming of a new one, and the
    // placing. Each way starts at the HUD, so the program must come back to it with the saved wall
    // still listed.
    const std::function<void()> ways[] = {[] {
                                              TapAll({"BlueprintButton", "BlueprintBanner(Clone)"});
                                          },
                                          StartNaming, StartPlacing};
    for (const auto& way : ways) {
        way();
        PlayAgain();
    }
    ExpectPlayersOwnView();
}

TEST_F(OwnBlueprints, TheCameraStaysOutOfAWallBehindIt) {
    // A wall four cells off on the x axis, 12 high and 9 wide, on the side away from the view.
    CellBox::ForEach({1, 12, 9}, [](Vector3i cell) { Put(At(4, 0, -4) + cell, BlockData(ItemId::Stone)); });
    StandAt(At(), 270);
    StartMaking();
    Ticks(30);
    // Blocks are centred on whole numbers, so the near side of the wall is at 4 - 0.5 = 3.5 from
    // the player. The camera has to stay short of it.
    EXPECT_LT(Camera().Camera()->GetTransform().Position().x, float(At(4).x) - 0.5f);
}

TEST_F(OwnBlueprints, TheCameraStaysInACaveWhileTheBoxIsInTheRock) {
    CellBox::ForEach({25, 12, 25}, [](Vector3i cell) {
        const Vector3i place = cell - Vector3i(12, 0, 12);
        // The hollow is 3 × 3 × 3: x and z from -1 to 1 and y from 0 to 2. The rest of the 25 × 12
        // × 25 cells is stone.
        const bool isCave = std::abs(place.x) < 2 && place.y < 3 && std::abs(place.z) < 2;
        if (!isCave) World().SetBlock(At() + place, BlockData(ItemId::Stone));
    });
    StandAt(At());
    StartMaking();
    // Moved in short steps, with a look at the camera's cell after each, since a camera that
    // passes through rock for a moment would be missed at the end.
    for (int i = 0; i < 10; i++) {
        HoldKeys({'d'}, 3);
        const Vector3i eye = Utils::ToV3i(Camera().Camera()->GetTransform().Position());
        EXPECT_EQ(World().GetBlockData(eye).ItemId(), ItemId::Air) << (eye - At()).ToString();
    }
    // Makes sure that the box really went into the rock; the hollow ends at x = 1.
    EXPECT_GT(Marker().Position().x, float(At(4).x));
}

TEST_F(OwnBlueprints, ASecondFlightStartsTheTimeAnewAndEnds) {
    std::vector<bool> states;
    Engine::Subscriber listener;
    Manager().FlyingStateChanged.Add(&listener, [&](bool flying) { states.push_back(flying); });
    for (int flight = 0; flight < 2; flight++) {
        Manager().StartFlyingAroundBlueprint(Guid::NewGuid(), At(3, 0, 3), {4, 4, 4});
        // The first flight has 2 left when the second one starts. Were the time not begun anew, it
        // would run out during the second wait, and the camera would not be detached after it.
        Screen::Wait(BlueprintFlight::SpinTime - 2);
        EXPECT_TRUE(Player().Camera()->IsDetached());
    }
    Screen::Wait(3);
    // The second start tells the listeners nothing new, as the flight never stopped in between.
    // There is one true and one false for both.
    EXPECT_EQ(states, (std::vector{true, false}));
    ExpectPlayersOwnView();
}

TEST_F(OwnBlueprints, OneOfAnOlderVersionIsListedWithoutAServerAndWhatIsDamagedIsKept) {
    namespace fs = std::filesystem;
    const fs::path own = PathHelper::BlueprintsSavePath(false), cached = PathHelper::BlueprintPath("7", true);
    const fs::path damaged = own / Guid::NewGuid().ToString();
    // The same three bytes, which are no blueprint, are put among the player's own and among the
    // cached ones. The two are treated differently below.
    for (const fs::path& folder : {damaged, cached}) {
        fs::create_directories(folder);
        SafeFile::Write(folder / (folder.filename().string() + ".bp2"), std::vector<uint8_t>{1, 2, 3});
    }
    SafeFile::Write(own / "Barn.bp", LegacyBlueprintFile::Serialize({{BlockData(ItemId::Stone)}, {}, {1, 1, 1}}));
    for (int visit = 0; visit < 2; visit++) {
        TapAll({"BlueprintButton"});
        EXPECT_EQ(BannerNames(), std::vector<std::string>{"Barn"});
        // The damaged one is reported on the first visit and not again, though its folder stays on
        // the disk.
        EXPECT_EQ(Says(UIElement::BlueprintUnreadable), visit == 0);
        Screen::Wait(6);
        Screen::Escape();
    }
    EXPECT_FALSE(fs::is_empty(damaged));

    ExpectErrors(1);
    EXPECT_FALSE(DataCache::GetCachedBlueprintById("7"));
    // A cached one that cannot be read yields nothing and is moved aside under another name, not
    // deleted.
    EXPECT_TRUE(fs::exists(cached.string() + ".bak.error/7.bp2"));
}

TEST_F(OwnBlueprints, APlanIsBuiltWithThePointerWhateverTheHandHolds) {
    const Vector3i corner = At(-1, 0, 3);
    StandAt(At());
    const auto instance = PlaceAt(*SaveWall("Wall", {2, 2, 1}), {corner}, false);
    for (int missing = 4; missing > 0; missing--) {
        // The count is of the blocks still missing: 2 × 2 × 1 = 4 at first, and one less after
        // each tap.
        ASSERT_EQ(instance->TotalBlockCount, missing);
        // The first tap is made with what the player holds anyway, the second with dirt and the
        // last two with an apple. Planks must come of all four.
        if (missing == 3) Give(ItemId::Dirt);
        if (missing == 2) Give(ItemId::Apple);
        const Vector3i next = BlueprintEntity::ActiveEntities().at(0)->WorldSelectionPos();
        LookAt(next, Vector3i::Back);
        Tap();
        Ticks(10);
        EXPECT_EQ(World().GetBlockData(next).ItemId(), ItemId::Wooden_Planks);
    }
    EXPECT_EQ(Active(), PanelType::BlueprintBuiltPanel);
}

TEST_F(OwnBlueprints, WhoWorksInTheFieldsBuildsAPlanInAnyOrder) {
    const Vector3i corner = At(-1, 0, 3);
    StandAt(At());
    PlaceAt(*SaveWall("Wall", {3, 1, 1}), {corner}, false);
    // The guide points at the corner, yet the loop steps to the right before its first tap. Both
    // taps therefore land on cells that the guide does not show.
    ASSERT_EQ(BlueprintEntity::ActiveEntities().at(0)->WorldSelectionPos(), corner);
    Vector3i cell = corner;
    for (ItemId held : {ItemId::Iron_Hoe, ItemId::Seeds}) {
        Give(held);
        LookAt(cell += Vector3i::Right, Vector3i::Back);
        Tap();
        Ticks(10);
        EXPECT_EQ(World().GetBlockData(cell).ItemId(), ItemId::Wooden_Planks) << ToString(held);
    }
}

TEST_F(OwnBlueprints, APlannedBlockIsBuiltThroughTheOneThatNeedsIt) {
    constexpr BlockData Air, Plank(ItemId::Wooden_Planks);
    // Listed along x first and then upwards, so the dust, at index 2 + 3 × 1 = 5, lies on the lamp
    // at index 2.
    const Blueprint row({Plank, Plank, BlockData(ItemId::Inactive_Redstone_Lamp),  //
                         Air, Plank, BlockData(ItemId::Redstone)},
                        {}, {3, 2, 1});
    const Vector3i corner = At(-1, 0, 2), lamp = corner + Vector3i(2, 0, 0), dust = lamp + Vector3i::Up;
    StandAt(At());
    PlaceAt(row, {corner}, false);
    const auto build = [](Vector3i cell, Vector3i pointedAt) {
        LookAt(pointedAt, Vector3i::Down);
        Tap();
        Ticks(10);
        EXPECT_FALSE(World().GetBlockData(cell).IsBlueprint()) << World().GetBlockData(cell).ToString();
    };
    for (Vector3i cell : {Vector3i(1, 0, 0), {1, 1, 0}}) build(corner + cell, corner + cell);
    ASSERT_TRUE(World().GetBlockData(dust).IsVisibleBlueprint());
    ASSERT_EQ(BlueprintEntity::ActiveEntities().at(0)->WorldSelectionPos(), corner);
    // The dust cannot lie there before the lamp does. The first tap on it therefore builds the
    // lamp beneath, and the second one the dust itself.
    build(lamp, dust);
    build(dust, dust);
}

TEST_F(OwnBlueprints, InTheNetherAPlanGetsItsGroundAndIsBuilt) {
    SaveWall("Wall", {3, 1, 1});
    Player().TeleportToAnotherDimension(DimensionType::Nether);
    // All of these have to hold together: the player has changed over, the world and its chunks
    // are there, and the loading screen no longer covers the panels.
    Until([] {
        return Player().PlayerData()->DimensionType == DimensionType::Nether && World().IsWorldBuilded() &&
               MissingChunks() == 0 && !UIManager::Instance().LoadingScreenPanel().IsOpen();
    });
    Vector3i feet = Player().CurrentPosWorld();
    feet.y = 70;
    // Carves a room around the player whatever the terrain is like: stone at y = 69 and air from
    // 70 to 74.
    CellBox::ForEach({9, 6, 9}, [&](Vector3i cell) {
        Put(feet + cell - Vector3i(4, 1, 4), BlockData(cell.y == 0 ? ItemId::Stone : ItemId::Air));
    });
    StandAt(feet);
    // An assertion that fails inside StartPlacing leaves just that function, so it has to be
    // passed on for the test to stop here.
    ASSERT_NO_FATAL_FAILURE(StartPlacing());
    const Vector3i corner = Marker().Origin();
    ASSERT_EQ(corner.y, feet.y);
    // The stone under the corner is taken away before placing, so the block found there afterwards
    // comes from the plan.
    Put(corner + Vector3i::Down, BlockData(ItemId::Air));
    TapAll({"ManualPlaceButton"});
    Ticks(4);
    EXPECT_EQ(World().GetBlockData(corner + Vector3i::Down).ItemId(), ItemId::Netherrack);
    FollowGuide();
    EXPECT_EQ(Active(), PanelType::BlueprintBuiltPanel);
}

}  // namespace
}  // namespace Vantor::Cubora
