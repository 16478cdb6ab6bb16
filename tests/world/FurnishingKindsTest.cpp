#include <gtest/gtest.h>

#include "TestWorld.h"
#include "world/blocks/PaintingController.h"

using namespace Vantor::Cubora;

namespace {

using Id = ItemId;

constexpr Vector3i Ground(4, 10, 4), Above(4, 11, 4), North(4, 11, 5);

struct FurnishingKindsTest : testing::Test, TestGame {};

}  // namespace

// --- Stations

TEST_F(FurnishingKindsTest, StationsOpenForPlayersButSeldomForSpectators) {
    const struct {
        ItemId Station;
        bool TakesSpectators;
    } cases[] = {{Id::Chest, false},          {Id::Crafting_Table, false},   {Id::Furnace, false},
                 {Id::Burning_Furnace, true}, {Id::Enchantment_Table, true}, {Id::Anvil, false},
                 {Id::Brewing_stand, false}};
    for (const auto& c : cases) {
        Blocks.Put(Ground, c.Station);
        Game.WorldData.MultiplayerType = MultiplayerType::None;
        Player.Sneaks = true;
        Player.Hold(Id::Stone);
        EXPECT_FALSE(Tap(Ground)) << NameOf(c.Station);
        Player.Held = nullptr;
        EXPECT_TRUE(Tap(Ground)) << NameOf(c.Station);
        Game.WorldData.MultiplayerType = MultiplayerType::Spectator;
        EXPECT_EQ(Tap(Ground), c.TakesSpectators) << NameOf(c.Station);
    }
    EXPECT_EQ(TileEntities.AnyFurnace->User, &Player);
    Blocks.Put(Ground, Id::Beacon);
    Game.WorldData.MultiplayerType = MultiplayerType::None;
    EXPECT_FALSE(Tap(Ground));
}

TEST_F(FurnishingKindsTest, StationsAreBuiltWithTheirTileEntities) {
    EXPECT_TRUE(Place(Above, Id::Chest, 2));
    EXPECT_EQ(At(Above).DecorId(), 0);
    LetsFall = true;
    EXPECT_TRUE(Place(Above, Id::Anvil, 2));
    EXPECT_EQ(At(Above).DecorId(), 2);
    EXPECT_FALSE(SendsChanges);
    EXPECT_EQ(KindAt(Above).GetBoundBox(BlockData({.ItemId = Id::Anvil, .Face = Direction::East})).Size().x, 0.7f);
    EXPECT_EQ(TileEntities.Registered.size(), 2u);
}

TEST_F(FurnishingKindsTest, SpawnerHoldsACreature) {
    for (int i = 0; i < 200; ++i) {
        EXPECT_TRUE(Place(Above, Id::Monster_Spawner));
        auto creature = static_cast<EntityId>(At(Above).AdditionalData());
        EXPECT_TRUE(creature != EntityId::NotSet && creature != EntityId::Creeper);
    }
    Player.Hold(Id::Spawn_Egg);
    EXPECT_TRUE(Tap(Above));
    EXPECT_NE(TileEntities.AnySpawner->Creature, EntityId::NotSet);
    EXPECT_EQ(Player.Spent, 0);
}

// --- Furnishings

TEST_F(FurnishingKindsTest, SignHangsOnWhatHoldsSigns) {
    const Block& sign = BlockSet::GetBlock(Id::Sign_item, 0);
    for (auto [wall, id] : {std::pair{Id::Stone, Id::Wall_Sign}, {Id::Oak_fence_gate, Id::Standing_Sign}}) {
        Blocks.Put(North, wall);
        BlockData cell;
        EXPECT_TRUE(sign.Construct({.Position = Blocks.GetBlockDataPosition(Above, false),
                                    .LookDirection = Engine::Vector3::Forward,
                                    .ItemId = Id::Sign_item,
                                    .NormalDirInv = Direction::North,
                                    .Container = *this},
                                   cell));
        EXPECT_EQ(cell.ItemId(), id);
        EXPECT_EQ(cell.FaceDirection(), Direction::South);
        EXPECT_EQ(cell.GetWidth(), id == Id::Wall_Sign ? 1 : 15);
    }
}

TEST_F(FurnishingKindsTest, ItemFrameTakesOnePieceAndTurnsIt) {
    Blocks.Put(North, Id::Stone);
    EXPECT_FALSE(Place(Above, Id::Item_Frame));
    EXPECT_TRUE(Place(Above, Id::Item_Frame, 0, Direction::North));
    EXPECT_EQ(At(Above).FaceDirection(), Direction::South);

    EXPECT_TRUE(Tap(Above));
    EXPECT_FALSE(TileEntities.AnyFrame->Held);
    Player.Hold(Id::Torch);
    EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(Player.Spent, 1);
    for (int i = 0; i < 9; ++i) EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(TileEntities.AnyFrame->Rotation, 1);
    EXPECT_EQ(Player.Spent, 1);
}

TEST_F(FurnishingKindsTest, BedAsksForGroundUnderBothHalves) {
    Blocks.Put(Ground, Id::Stone);
    EXPECT_FALSE(Place(Above, Id::Bed));
    Blocks.Put(Ground + Vector3i::Forward, Id::Stone);
    EXPECT_TRUE(Place(Above, Id::Bed));
    EXPECT_EQ(At(Above), BlockData({.ItemId = Id::Bed, .Height = 11, .Face = Direction::South}));
    EXPECT_EQ(At(North).DecorId(), 1);
    EXPECT_FALSE(SendsChanges);
}

TEST_F(FurnishingKindsTest, CakeHasSevenSlices) {
    Blocks.Put(Ground, Id::Farmland);
    EXPECT_FALSE(Place(Above, Id::Cake_Block));
    Blocks.Put(Ground, Id::Stone);
    EXPECT_TRUE(Place(Above, Id::Cake_Block));
    EXPECT_EQ(KindAt(Above).GetBoundBox(At(Above)).centre.y, -0.15625f);
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(Tap(Above));
    Engine::Box box = KindAt(Above).GetBoundBox(At(Above));
    EXPECT_EQ(box.Size().x, 0.5625f);
    EXPECT_EQ(box.centre.x, -0.1875f);
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(Tap(Above));
    EXPECT_EQ(At(Above), BlockDatas::AirBlock);
    EXPECT_EQ(Player.Meals, 7);
}

// --- Paintings

TEST_F(FurnishingKindsTest, PaintingFitsTheFreeWall) {
    EXPECT_FALSE(Place(Above, Id::Painting));
    EXPECT_FALSE(Place(Above, Id::Painting, 0, Direction::North));

    // A strip of three: pictures of 1 by 1 and 2 by 1.
    for (int x = 0; x < 3; ++x) Blocks.Put(North + Vector3i(x, 0, 0), Id::Stone);
    std::set<uint8_t> seen;
    for (int i = 0; i < 200; ++i) seen.insert(PaintingController(*this).ChoosePicture(Direction::South, Above));
    EXPECT_EQ(seen, (std::set<uint8_t>{0, 1, 2, 3, 4, 5}));

    seen.clear();
    for (int x = 0; x < 4; ++x)
        for (int y = 0; y < 4; ++y) Blocks.Put(North + Vector3i(x, y, 0), Id::Stone);
    for (int i = 0; i < 2000; ++i) seen.insert(PaintingController(*this).ChoosePicture(Direction::South, Above));
    EXPECT_EQ(seen.size(), 16u);
}

TEST_F(FurnishingKindsTest, PaintingComesAndGoesAsAWhole) {
    const Vector3i right = Above + Vector3i::Right, corner = right + Vector3i::Up;
    Blocks.Put(North, Id::Stone);
    Blocks.Put(North + Vector3i::Right, Id::Stone);
    // A part that a blueprint stored, with what stands beside it left alone.
    const BlockData part({.ItemId = Id::Painting,
                          .DecorId = 8,
                          .Height = 1,
                          .Width = 1,
                          .Face = Direction::South,
                          .Overlay = Direction::North,
                          .AdditionalData = 2});
    Blocks.Put(corner, Id::Chest);
    EXPECT_TRUE(Build(right, part));
    EXPECT_EQ(At(right), part);
    EXPECT_EQ(At(Above).AdditionalData(), 0);
    EXPECT_EQ(At(Above + Vector3i::Up).AdditionalData(), 1);
    EXPECT_EQ(At(corner).ItemId(), Id::Chest);
    EXPECT_FALSE(Build(right, part));

    PaintingController(*this).Remove(Blocks.GetBlockDataPosition(right, false), part);
    for (Vector3i cell : {Above, right, Above + Vector3i::Up}) EXPECT_EQ(At(cell), BlockDatas::AirBlock);
    EXPECT_EQ(At(corner).ItemId(), Id::Chest);
}
