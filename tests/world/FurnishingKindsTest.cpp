/*
 * Tests how signs, item frames, beds, cakes, furniture and campfires react to being placed, tapped
 * and lit. The fixture's world records what the block kinds do to it: announced changes,
 * registered tile entities, sounds, panels, meals and nights. A test sets up the cells around
 * Above, acts through Place, Tap or BuildForNobody, and compares the cell and those records.
 * Several cases act once before a support or tile entity exists and again afterwards, so the order
 * of the steps is part of the check.
 */
#include "KindsTest.h"
#include "frame/panels/FurniturePanelOptions.h"
#include "frame/panels/SignPanelOptions.h"
#include "world/blocks/CakeComparatorInput.h"

using namespace Vantor::Cubora;
using testing::ElementsAre;

namespace {

struct TestFrame : TestTileEntity<ItemFrame> {
    std::shared_ptr<Vantor::Cubora::Item> Held;
    uint8_t Rotation = 0;

    std::shared_ptr<Vantor::Cubora::Item> Item() const override { return Held; }
    // Keeps a copy, so the frame does not share the item object that was passed in. The item must
    // not be null.
    void SetItem(const Vantor::Cubora::Item* item) override { Held = item->Clone(); }
    uint8_t ItemRotation() const override { return Rotation; }
    // Wraps to 0 through 7, so eight turns lead back to the start.
    void SetItemRotation(uint8_t rotation, bool) override { Rotation = rotation & 7; }
};

struct TestCampfire : TestTileEntity<Campfire> {
    bool IsLit = false;

    // Agrees to whatever is asked, so a refused tap in the test comes from the block kind and not
    // from this entity.
    bool Use(IPlayerController&) override { return true; }
    void LitUp(bool isLit) override { IsLit = isLit; }
};

using FurnishingKindsTest = KindsTest;

}  // namespace

TEST_F(FurnishingKindsTest, SignHangsOnWhatHoldsSignsAndAsksForItsText) {
    // The same item becomes a different block depending on what is tapped: a wall sign on stone, a
    // standing sign on a fence gate.
    const struct {
        Id Tapped;
        BlockData Sign;
    } cases[] = {
        {Id::Stone, BlockData({.ItemId = Id::Wall_Sign,
                               .Width = 1,
                               .Face = Direction::South,
                               .Overlay = Direction::North,
                               .AdditionalData = 8})},
        {Id::Oak_fence_gate,
         BlockData(
             {.ItemId = Id::Standing_Sign, .Face = Direction::West, .Overlay = Direction::North, .AdditionalData = 1})},
    };
    Blocks.Put(Ground, Id::Stone);
    for (const auto& c : cases) {
        Blocks.Put(North, c.Tapped);
        EXPECT_TRUE(Place(Above, Id::Sign_item, 0, Direction::North, 0, Engine::Vector3::Right));
        EXPECT_EQ(At(Above), c.Sign);
        EXPECT_EQ(Blocks.Announced.back().New, c.Sign);
        // A sign placed by a player is registered under the id of the finished block, with no name
        // and no earlier entity.
        EXPECT_EQ(TileEntities.Registered.back(), (Registration{c.Sign.ItemId(), Above, "", nullptr}));
        auto options = Panels.Take<SignPanelOptions>(PanelType::SignPanel);
        ASSERT_TRUE(options);
        EXPECT_EQ(options->Sign, TileEntities.SignManager()->GetBlankSign(Above));
        EXPECT_EQ(options->Player, &Player);
    }
}

TEST_F(FurnishingKindsTest, SignOfABlueprintKeepsItsTextAndNeedsItsWall) {
    const BlockData sign({.ItemId = Id::Wall_Sign, .Width = 1, .Overlay = Direction::North});
    auto written = std::make_shared<TestTileEntity<Sign>>();
    // With no wall to the north the build is refused. The single registration expected below shows
    // that this attempt left none behind.
    EXPECT_FALSE(BuildForNobody(Above, sign, written));
    Blocks.Put(North, Id::Stone);
    EXPECT_TRUE(BuildForNobody(Above, sign, written));
    // Here the entity that came with the blueprint is passed on under its own name, and it is
    // registered as Sign_item instead of the wall sign's id.
    EXPECT_THAT(TileEntities.Registered, ElementsAre(Registration{Id::Sign_item, Above, "own name", written}));
    EXPECT_TRUE(Panels.Shown.empty());
}

TEST_F(FurnishingKindsTest, ItemFrameTakesOnePieceAndTurnsIt) {
    Blocks.Put(North, Id::Stone);
    EXPECT_FALSE(Place(Above, Id::Item_Frame));
    EXPECT_TRUE(Place(Above, Id::Item_Frame, 0, Direction::North));
    const BlockData cell({.ItemId = Id::Item_Frame, .Width = 1, .Overlay = Direction::North, .AdditionalData = 8});
    EXPECT_EQ(At(Above), cell);
    // The block alone is not enough: until a frame entity exists at the cell, a tap does nothing.
    EXPECT_FALSE(Tap(Above));

    auto frame = TileEntities.Put<TestFrame>(Id::Item_Frame, Above);
    // A tap before the player holds anything is accepted, but it makes no sound.
    EXPECT_TRUE(Tap(Above));
    EXPECT_TRUE(Sounds.empty());
    Player.Hold(Id::Torch);
    // The first tap hangs the torch and the other nine turn it: 9 & 7 leaves a rotation of 1. Only
    // one torch is spent, while each of the ten taps is heard.
    for (int i = 0; i < 10; ++i) EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(frame->Held->ItemId, Id::Torch);
    EXPECT_EQ(frame->Rotation, 1);
    EXPECT_EQ(Player.Spent, 1);
    EXPECT_EQ(Sounds, std::vector<std::string>(10, "Built Item_Frame"));
    ASSERT_EQ(Blocks.Announced.size(), 1u);
    // Old and new are the same cell: the piece and its rotation live in the tile entity, so the
    // block data does not change.
    EXPECT_EQ(Blocks.Announced[0].Old, cell);
    EXPECT_EQ(Blocks.Announced[0].New, cell);

    Game.WorldData.MultiplayerType = MultiplayerType::Spectator;
    EXPECT_FALSE(Tap(Above));
}

TEST_F(FurnishingKindsTest, BedAsksForGroundUnderBothHalves) {
    Blocks.Put(Ground, Id::Stone);
    EXPECT_FALSE(Place(Above, Id::Bed));
    // The second half lies in the cell to the north and needs solid ground of its own.
    Blocks.Put(Ground + Vector3i::Forward, Id::Stone);
    EXPECT_TRUE(Place(Above, Id::Bed));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Id::Bed, .Height = 11, .Face = Direction::South}));
    EXPECT_EQ(At(North).DecorId(), 1);
    EXPECT_FALSE(SendsChanges);
    // Both halves are announced, but there is one sound and one tile entity, registered at Above.
    EXPECT_EQ(Blocks.Announced.size(), 2u);
    EXPECT_THAT(Sounds, ElementsAre("Built Bed"));
    EXPECT_THAT(TileEntities.Registered, ElementsAre(Registration{Id::Bed, Above, "", nullptr}));
}

TEST_F(FurnishingKindsTest, BedTellsThePlayerWhetherSleepComes) {
    Blocks.Put(Above, Id::Bed);
    EXPECT_FALSE(Tap(Above));
    TileEntities.Put<TestTileEntity<Bed>>(Id::Bed, Above);
    EXPECT_TRUE(Tap(Above));
    Game.IsPeer2PeerServer = true;
    EXPECT_TRUE(Tap(Above)) << "nothing is built onto it";
    Game.IsPeer2PeerServer = false;
    Game.WorldData.MultiplayerType = MultiplayerType::Spectator;
    EXPECT_FALSE(Tap(Above));
    // Four taps leave a single entry, although two of them return true.
    EXPECT_THAT(Player.Nights, ElementsAre(std::pair(Above, SleepingFail::Enemies)));
}

TEST_F(FurnishingKindsTest, CakeHasSevenSlices) {
    Blocks.Put(Ground, Id::Farmland);
    EXPECT_FALSE(Place(Above, Id::Cake_Block));
    Blocks.Put(Ground, Id::Stone);
    EXPECT_TRUE(Place(Above, Id::Cake_Block));
    EXPECT_EQ(KindAt(Above).GetBoundBox(At(Above)).centre.y, -0.15625f);
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(Tap(Above));
    // The second value, 3, matches the three slices eaten so far.
    EXPECT_EQ(At(Above), BlockData::FromBytes(92, 3, 0, 0xAE, 0x09, 0, 0, 0));
    EXPECT_EQ(CakeComparatorInput(At(Above)).Level(), 6);
    Engine::Box box = KindAt(Above).GetBoundBox(At(Above));
    // A width of 0.5625 around -0.1875 spans x from -0.46875 to 0.09375, so what remains of the
    // cake lies toward negative x.
    EXPECT_EQ(box.Size().x, 0.5625f);
    EXPECT_EQ(box.centre.x, -0.1875f);
    // Three slices and four more make seven, and the last one turns the cell to air.
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above), BlockDatas::AirBlock);
    ASSERT_EQ(Player.Meals.size(), 7u);
    EXPECT_EQ(Player.Meals[0].FoodPoints, 2);
    EXPECT_EQ(Player.Meals[0].SaturationPoints, 0.4f);
}

TEST_F(FurnishingKindsTest, HammerOpensNothingOnFurnitureWithoutAPiece) {
    EXPECT_TRUE(Place(Above, Id::Furniture, 3));
    Player.Hold(Id::Hammer);
    EXPECT_FALSE(Tap(Above));
    Game.WorldData.GameType = GameType::Creative;
    EXPECT_FALSE(Tap(Above));
    // Looked up once at the end, so it covers the tap before the switch to Creative and the one
    // after it.
    EXPECT_FALSE(Panels.Take<FurniturePanelOptions>(PanelType::FurniturePanel));
}

TEST_F(FurnishingKindsTest, CampfireIsUsedWithAnItemAndLitByArrows) {
    Blocks.Put(Above, Id::Campfire);
    // A null player stands for fire that no player has brought, such as a burning arrow.
    auto ignite = [&](IPlayerController* player) {
        return KindAt(Above).Ignite(player, At(Above), Above, Engine::Vector3::Up, *this);
    };
    EXPECT_FALSE(ignite(nullptr));
    auto campfire = TileEntities.Put<TestCampfire>(Id::Campfire, Above);
    EXPECT_FALSE(Tap(Above));
    Player.Hold(Id::Flint_and_Steel);
    EXPECT_TRUE(Tap(Above));
    // The same item that was accepted a moment ago is refused while the player sneaks.
    Player.Sneaks = true;
    EXPECT_FALSE(Tap(Above));

    // With a player given, the campfire refuses and stays unlit; without one, the same call lights
    // it.
    EXPECT_FALSE(ignite(&Player));
    EXPECT_FALSE(campfire->IsLit);
    EXPECT_TRUE(ignite(nullptr));
    EXPECT_TRUE(campfire->IsLit);
}
