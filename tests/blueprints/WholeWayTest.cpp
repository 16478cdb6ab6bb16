/*
 * Plays the blueprint feature through its own panels, using taps, drags and held keys. A house is
 * copied into a named blueprint, which is then placed at another spot, partly built, taken up
 * again after PlayAgain and finished. CopyHouse ends in the catalogue, where the test body goes
 * on, so the steps can't be reordered. A second house, built beforehand at the tested turn, is the
 * measure for the finished one.
 */
#include "PanelsTest.h"
#include "tileentities/Chest.h"

namespace Vantor::Cubora {
namespace {

class WholeWay : public PanelsTest, public testing::WithParamInterface<int> {
protected:
    // With the keys, while the camera looks north.
    static void SteerOriginTo(Vector3i cell) {
        // Each round moves along one axis, x before z, and measures again, so an overshoot is
        // corrected in the next. A way of (3, 0, -2) holds 'd' until x is 0, then 's'. Height is
        // not steered: if just y differs, 's' is held until the tries run out and the assertion
        // fails.
        for (int tries = 0; tries < 400 && Marker().Origin() != cell; tries++) {
            const Vector3i way = cell - Marker().Origin();
            HoldKeys({way.x > 0 ? 'd' : way.x < 0 ? 'a' : way.z > 0 ? 'w' : 's'}, 2);
        }
        ASSERT_EQ(Marker().Origin(), cell);
    }

    static void CopyHouse(Site house) {
        StandAt(At());
        Player().Camera()->SetLook(0, 35);
        TapAll({"BlueprintButton"});
        Draw("Empty");
        TapAll({"CreateBanner"});
        // The counts begin at 1 because the frame starts one cell long on each side: a width of 5
        // takes four taps.
        for (int x = 1; x < HouseSize.x; x++) TapAll({"Width/More"});
        for (int y = 1; y < HouseSize.y; y++) TapAll({"Height/More"});
        for (int z = 1; z < HouseSize.z; z++) TapAll({"Depth/More"});
        ASSERT_EQ(Marker().Size(), HouseSize);
        SteerOriginTo(house.Corner);
        Drag({20, 0}, 6);
        Ticks(20);
        Draw("Make");

        TapAll({"AcceptButton"});
        Ticks(20);
        Draw("Snapshot");
        TapAll({"AcceptScreenshotButton"});
        ASSERT_TRUE(Screen::Type("NameField", "Cottage"));
        Draw("Name");
        TapAll({"AcceptNameButton"});
        Ticks(10);
    }
};
// The end is excluded, so the turns are 0, 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Blueprint, WholeWay, testing::Range(0, 4));

TEST_P(WholeWay, AHouseIsCopiedPlacedLeftHalfBuiltFoundAgainAndFinished) {
    const Site house{At(-14, 0, 3)}, model{At(-10, 0, -14), Rotation(GetParam())};
    BuildHouse(house);
    BuildHouse(model);
    Locator().TileEntityManager()->GetChest(house[ChestCell])->AddItem(ItemSet::GetItemClone(ItemId::Apple, 0, 5));
    // A failed ASSERT leaves just the helper it stands in; this wrapper stops the test as well.
    ASSERT_NO_FATAL_FAILURE(CopyHouse(house));

    ASSERT_EQ(Active(), PanelType::BlueprintsBannersPanel);
    EXPECT_EQ(BannerNames(), std::vector<std::string>{"Cottage"});
    const auto icon = Engine::Scenes::Find("BlueprintBanner(Clone)/Picture")->GetComponent<Engine::RawImage>();
    EXPECT_EQ(icon->GetColor(), Engine::Color::White) << "the sketch stands in for the picture";
    Draw("Catalogue");

    TapAll({"BlueprintBanner(Clone)"});
    Ticks(45);
    const Engine::Transform& shown = Engine::Scenes::Find("Container/Model")->GetTransform();
    const Engine::Quat before = shown.Rotation();
    Drag({-15, -6}, 4);
    EXPECT_GT(Angle(before, shown.Rotation()), 20);
    Draw("Preview");

    StandAt(At(10, 0, 0));
    TapAll({"GoButton"});
    for (int turn = 0; turn < GetParam(); turn++) TapAll({"RotateButton"});
    Ticks(30);
    Draw("Place");
    // The corner is read from the marker, wherever it was put. The turn is the model's, since
    // RotateButton was tapped that many times.
    const Site plot{Marker().Origin(), model.Turn};
    ASSERT_EQ(plot.Corner.y, house.Corner.y);
    TapAll({"ManualPlaceButton"});
    Ticks(10);
    ASSERT_EQ(Active(), PanelType::PlayerHUDPanel);
    const int all = PlannedCells(plot);
    EXPECT_EQ(Screen::TextOf("Progressbar"), fmt::format("0/{}", all));
    FollowGuide(75);
    Draw("Progress");

    PlayAgain();
    FollowGuide(1);
    ASSERT_TRUE(Screen::Shows("Progressbar"));
    // PlannedCells now counts what is still to be built. With 120 of 200 cells left, the bar must
    // read 80/200.
    EXPECT_EQ(Screen::TextOf("Progressbar"), fmt::format("{}/{}", all - PlannedCells(plot), all));
    FollowGuide();
    Ticks(60);
    Draw("Built");
    TapAll({"SkipButton"});
    Ticks(30);

    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
    EXPECT_FALSE(Screen::Shows("Progressbar"));
    ExpectAlike(plot, model);
    ExpectToWork(plot);
}

}  // namespace
}  // namespace Vantor::Cubora
