/*
 * Checks the tables for block properties, face boxes and tiles against expected entries and
 * against a JSON file of the tools. An id and decor lead through SlotOf to a Configuration, and
 * through GetTileID and the remap table to a tile id, which picks twelve numbers in the place
 * table. TileSet, TexturePosition and PaintingTileSet give tiles without a tile id. The last test
 * ties both ways together, so tile ids, places and pictures have to change in step.
 */
#include <gtest/gtest.h>

#include <bit>
#include <fstream>
#include <set>

#include <nlohmann/json.hpp>

#include "shared/types/BlockType.h"
#include "shared/types/FaceType.h"
#include "shared/types/SubmeshID.h"
#include "shared/util/EnumNames.h"
#include "world/tables/BlockMap.h"
#include "world/tables/TileMap.h"
#include "world/tables/TileSet.h"

using namespace Vantor::Cubora;
using enum ItemId;

namespace {

const Configuration& Slot(ItemId id, int decor = 0) {
    return BlockMap::config()[size_t(Configuration::SlotOf(int(id), decor))];
}
// Two steps: GetTileID makes a key, and the remap table turns it into the tile id. A result of 0
// means that the pair has no tile. The decor is cut to eight bits on the way, so 256 would be
// looked up as 0.
int TileId(ItemId id, int decor) {
    return TileMap::remap_table()[size_t(TileMap::GetTileID(id, uint8_t(decor)))];
}

constexpr FaceTiles Empty{};

}  // namespace

TEST(BlockMap, StoredValuesWinOverTheRegistry) {
    const Configuration& bedrock = Slot(Bedrock);
    EXPECT_EQ(std::bit_cast<uint32_t>(bedrock.hardness), 0x7CCCCCCCu);
    EXPECT_EQ(bedrock.blast_resistance, 180000000.0f);
    EXPECT_EQ(bedrock.is_destroyable, 0);
    EXPECT_EQ(bedrock.inventory_type, 0);

    EXPECT_EQ(Slot(Air).solid, 0);
    EXPECT_EQ(Slot(Air).transparency, 255);
    EXPECT_EQ(Slot(Air).is_collider, 0);
    EXPECT_EQ(Slot(Air), Slot(Air, 1));

    // Fractions are spread over sixteen bits: 0.2 times 65535 is exactly 13107, while 0.05 times
    // 65535 is 3276.75, which gives 3277 when rounded and 3276 when cut.
    EXPECT_EQ(Slot(Wooden_Planks).fire_enc, 3277);  // rounded, where the registry's values are cut
    EXPECT_EQ(Slot(Wooden_Planks).flammability, 13107);
    EXPECT_EQ(Slot(Bookshelf).flammability, 13107);  // 0.2 from the registry
    EXPECT_EQ(Slot(TNT).explosion_power, 4);
    EXPECT_EQ(Slot(Redstone_Torch_inactive).light_level, 0);
    EXPECT_EQ(Slot(Redstone_Torch_active).light_level, 7);
    EXPECT_EQ(Slot(Portal).light_level, 11);  // only the registry knows it
    EXPECT_EQ(Slot(Wooden_Trapdoor).slab_type, 1);
    EXPECT_EQ(Slot(Snow).slab_type, 2);
    for (const Configuration& slot : BlockMap::config()) ASSERT_EQ(slot.is_falling, 0);
}

TEST(BlockMap, DecoratedSlots) {
    EXPECT_EQ(Slot(Sapling, 3), Slot(Sapling));
    EXPECT_EQ(Slot(Melon_Stem, 8).block_type, uint8_t(BlockType::FlatInMiddle));
    EXPECT_EQ(Slot(Melon_Stem).block_type, uint8_t(BlockType::Cross));
    EXPECT_EQ(Slot(Shrub, 1).block_type, uint8_t(BlockType::Cross));
    EXPECT_EQ(Slot(Rail, 2), Configuration());
    EXPECT_EQ(Slot(SlopeGlass, 5), Configuration());
    EXPECT_EQ(Slot(Standing_Sign), Slot(Sign_item));
    EXPECT_EQ(Slot(Nether_Wart).max_decor_id, 3);
    EXPECT_EQ(Slot(Potato_Block), Slot(Crops));
    EXPECT_EQ(Slot(Cloud).inventory_type, 0);
    EXPECT_EQ(Slot(Iron_Shovel), Configuration());
}

TEST(BlockMap, FaceBoxes) {
    const auto& boxes = BlockMap::face_config();
    EXPECT_EQ(boxes[0], boxes[size_t(FaceType::Stairs2)]);
    EXPECT_EQ(boxes[size_t(FaceType::Slope)].max_z, 1);
    EXPECT_EQ(boxes[size_t(FaceType::Water0)].max_u, 32);
    EXPECT_EQ(boxes[size_t(FaceType::Painting)].max_v, 2);
    EXPECT_EQ(boxes[size_t(FaceType::Cocoa1)].min_u, 0.6875f);
    EXPECT_EQ(boxes[size_t(FaceType::Cauldron1)].max_v, 0.6875f);
    EXPECT_EQ(boxes[size_t(FaceType::Hopper4)].min_y, boxes[size_t(FaceType::Hopper4)].max_y);
    EXPECT_EQ(boxes[size_t(FaceType::ArmorStand5)].max_y, 2);
    // Entries from COUNT on belong to no face type and have to keep their defaults.
    for (size_t i = size_t(FaceType::COUNT); i < boxes.size(); i++) EXPECT_EQ(boxes[i], FaceConfiguration());
}

TEST(TileMap, EveryPairHasItsOwnPlace) {
    int mapped = 0;
    std::set<int> tileIds;
    // Pairs may share a tile id: 623 entries are filled, but the set ends up with only 276
    // different ids. Zeros are skipped, as they mark pairs without a tile. A new block or decor
    // changes the first number, and the second only if it brings a new id.
    for (uint16_t tile : TileMap::remap_table())
        if (tile) mapped++, tileIds.insert(tile);
    EXPECT_EQ(mapped, 623);
    EXPECT_EQ(tileIds.size(), 276u);
    EXPECT_EQ(TileId(Stone, 6), 87);
    EXPECT_EQ(TileId(Stone, 7), 0);
    EXPECT_EQ(TileId(Wool, 15), 100);
    EXPECT_EQ(TileId(Wooden_door, 7), 168);
    EXPECT_EQ(TileId(Wooden_door, 8), 0);
    EXPECT_EQ(TileId(Painting, 15), 321);
    EXPECT_EQ(TileId(SlopeSpecial, 34), 146);
    EXPECT_EQ(TileId(Sign_item, 0), 54);
    EXPECT_EQ(TileId(Cloud, 0), 65);
}

// The atlas is drawn from the same table.
TEST(TileMap, PlacesAreThoseOfTheAtlas) {
    std::ifstream file(SOURCE_ASSETS "/tools/atlas_tiles.json");
    const nlohmann::json atlas = nlohmann::json::parse(file);
    const auto& places = TileMap::tile_map_array_new_32();
    const auto& coordinates = TileMap::tile_coords();
    // Each tile id has twelve numbers, two coordinates for each of six faces. The sizes must agree
    // before the loop, since indexing a constant JSON array past its end isn't checked.
    ASSERT_EQ(atlas["tile_ids"].size() * 12, places.size());
    for (size_t i = 0; i < places.size(); i++) {
        // Takes the flat index apart: i = 17 is tile id 17 / 12 = 1, face 17 / 2 % 6 = 2 and
        // coordinate 17 % 2 = 1.
        ASSERT_EQ(atlas["tile_ids"][i / 12][i / 2 % 6][i % 2], places[i]) << "tile id " << i / 12;
        ASSERT_EQ(coordinates[i] * 32, float(places[i]));
    }
    // Rows of the face table that name a tile id of their own.
    auto expectRow = [&](const char* name, ItemId id, int decor, uint8_t data = 0) {
        const FaceTiles& tiles = TileSet::GetTiles(id, decor, data);
        for (size_t face = 0; face < 6; face++) {
            EXPECT_EQ(atlas["rows"][name][face][0], tiles[face].x) << name;
            EXPECT_EQ(atlas["rows"][name][face][1], tiles[face].z) << name;
        }
    };
    expectRow("CactusHigh", Cactus, 4);
    expectRow("GrassBlockHigh", Grass_Block, 0);
    expectRow("ChestRightHigh", Chest, 2);
    expectRow("BlackWoolHigh", Wool, 15);
    expectRow("BlackCarpetHigh", Carpet, 15);
    expectRow("BlackStainedClayHigh", Stained_Clay, 15);
    expectRow("OpenIronTrapDoorHigh", Iron_Trapdoor, 0, 3);
    expectRow("WoodenTrapDoorHigh", Wooden_Trapdoor, 9, 2);
    expectRow("PeonyHigh", Sunflower, 5);
    expectRow("BedFootHigh", Bed, 0);
}

TEST(TileSet, ChoosesByDecorAndState) {
    // Compares addresses, so it holds only if both lookups end at the same row, not if two rows
    // look alike.
    auto same = [](ItemId a, int decorA, ItemId b, int decorB) {
        return &TileSet::GetTiles(a, decorA, 0) == &TileSet::GetTiles(b, decorB, 0);
    };
    EXPECT_EQ(TileSet::GetTiles(Stone, 7, 0), Empty);
    EXPECT_EQ(TileSet::GetTiles(Air, 0, 0), Empty);
    EXPECT_EQ(TileSet::GetTiles(ItemId(500), 0, 0), Empty);
    // What happens to an odd decor depends on the block: Bed 9 is read as 1, Farmland 8 and
    // Wooden_door 200 as 0, while Stone 7 above gets empty tiles.
    EXPECT_TRUE(same(Bed, 1, Bed, 9));
    EXPECT_TRUE(same(Farmland, 0, Farmland, 8));
    EXPECT_FALSE(same(Farmland, 0, Farmland, 7));
    EXPECT_TRUE(same(Wooden_door, 200, Wooden_door, 0));
    EXPECT_TRUE(same(Sponge, 0, Sponge, 2));
    EXPECT_FALSE(same(Sponge, 0, Sponge, 1));
    EXPECT_TRUE(same(Stone_Slab, 11, Cobblestone, 0));
    EXPECT_EQ(TileSet::GetTiles(Stone_Slab, 16, 0), Empty);
    EXPECT_EQ(TileSet::GetTiles(Bed, 0, 0)[2], Vector2i());
    EXPECT_EQ(TileSet::GetTiles(Bed, 1, 0)[0], Vector2i());
}

TEST(TileSet, FacesOfACellTurnWithIt) {
    using enum Direction;
    BlockData planned(Chest);
    planned.SetIsBlueprint(true);
    const struct {
        BlockData Cell;
        // For the chest only the relation of the two counts: the same direction twice gives {3,
        // 25}, South with East gives {2, 25}, and a Face of None counts as equal to Side. The
        // blueprint chest follows the same rule.
        Direction Side, Face;
        uint8_t AddData;
        Tile Expected;
    } cases[] = {
        {BlockData(Chest), South, South, 0, {3, 25}},
        {BlockData(Chest), East, East, 0, {3, 25}},
        {BlockData(Chest), South, East, 0, {2, 25}},
        {BlockData(Chest), South, None, 0, {3, 25}},
        {planned, West, West, 0, {3, 25}},
        {BlockData(Cactus), Up, North, 0, {5, 29}},
        {BlockData(Wooden_Trapdoor), Up, South, 1, {18, 25}},
        {BlockData(Painting, 3), North, North, 1, {0, 13}},
        {BlockData(Painting, 3), South, North, 1, {15, 15}},
    };
    // c must be a reference into the array: its address minus the start is the number of the case,
    // shown on failure.
    for (const auto& c : cases) EXPECT_EQ(TexturePosition(c.Cell, c.Side, c.Face, c.AddData), c.Expected) << &c - cases;
}

TEST(PaintingTileSet, PartsRunFromTheHighestColumnUpwards) {
    const Vector2i back{15, 15};
    // Only face 0 shows the picture, the other five show the back.
    EXPECT_EQ(PaintingTileSet::GetTile(Painting, 3, 1), (FaceTiles{Vector2i{0, 13}, back, back, back, back, back}));
    EXPECT_EQ(PaintingTileSet::GetTile(Painting, 12, 4)[0], (Vector2i{14, 10}));
    EXPECT_EQ(PaintingTileSet::GetTile(Painting, 3, 2)[0], Vector2i()) << "a part that the picture hasn't";
    EXPECT_EQ(PaintingTileSet::GetTile(Painting, 16, 9)[0], Vector2i());
    EXPECT_EQ(PaintingTileSet::GetTile(Stone, 0, 0)[0], Vector2i());
    // The mesher finds the same parts by their tile ids, at twice the place.
    for (int decor = 0; decor < 16; decor++) {
        // The parts of a picture have consecutive tile ids, so it ends where the next one begins.
        // The last has no successor and is closed by 337: it starts at 321, which makes 16 parts.
        const int next = decor < 15 ? TileId(Painting, decor + 1) : 337;
        for (int part = 0; TileId(Painting, decor) + part < next; part++) {
            const auto* place = &TileMap::tile_map_array_new_32()[size_t(12 * (TileId(Painting, decor) + part))];
            const Vector2i tile = PaintingTileSet::GetTile(Painting, decor, uint8_t(part))[0];
            EXPECT_EQ((Vector2i{place[0], place[1]}), (Vector2i{2 * tile.x, 2 * tile.z})) << decor << ", " << part;
        }
    }
}
