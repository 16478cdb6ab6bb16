/*
 * Opens a whole world of the old form in the running game, saves it and opens it again. SetUp
 * writes one column and a level file; Visit loads them through the world list and waits until the
 * column is there; ExpectAllAsItWas then compares blocks, tiles, creatures, items and player with
 * what was written. A second test writes the tiles back and feeds damaged ones to the reader.
 */
#include "LegacyFiles.h"
#include "common/GZipHelper.h"
#include "entities/Entity.h"
#include "items/DropableItem.h"
#include "support/PlayTest.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/KindManagers.h"
#include "ui/menu/worlds/WorldLauncher.h"

namespace Vantor::Cubora {

namespace {

namespace fs = std::filesystem;

// The stone fills the layers 0 to 2, so y 3 is the first free one, and these cells stand on the
// ground.
constexpr Vector3i OldHome{8, 3, 8}, OldChest{2, 3, 2}, OldSign{3, 3, 2}, OldFrame{4, 3, 2}, OldFurnace{5, 3, 2},
    OldSpawner{6, 3, 2};

// The meaning of the count depends on the tile: stacks for the chest, with the high bit set, but
// the four letters of "Home" for the sign.
FileBytes TileHead(ItemId id, Vector3i cell, uint32_t count) {
    return ByteWriter().Int16(id).Position(cell).Int32(count).Take();
}

// Keyed by block id, with the cell beside the record, because SetUp must also place the block that
// the record belongs to.
std::map<ItemId, std::pair<Vector3i, FileBytes>> OldTiles() {
    const auto tile = [](ItemId id, Vector3i cell, uint32_t count, FileBytes tail) {
        return std::pair(id, std::pair(cell, TileHead(id, cell, count) + tail));
    };
    return {
        tile(ItemId::Chest, OldChest, 0x80000002,
             FromHex("0001 0003 426F78") + Old::Sword() + Old::Blocks(ItemId::Stone, 9, 4)),
        tile(ItemId::Standing_Sign, OldSign, 4, FromHex("00000000 486F6D65")),
        tile(ItemId::Item_Frame, OldFrame, 0x01000000, FromHex("00000000 03") + Old::Sword()),
        tile(ItemId::Furnace, OldFurnace, 0x80000004,
             FromHex("0001 0000 00000000 00000000 0000000000000000") + Old::Blocks(ItemId::Glass, 5, 0)),
        tile(ItemId::Monster_Spawner, OldSpawner, 0, FromHex("000000C8 00000008")),
    };
}

void WriteOldFile(const fs::path& path, const FileBytes& bytes) {
    fs::create_directories(path.parent_path());
    SafeFile::Write(path, bytes);
}

class LegacyWorldTest : public PlayTest {
protected:
    // In a folder of its name, without an id, as the first versions left it.
    void SetUp() override {
        StartProgram(7);
        Old::Column home;
        for (const auto& [id, tile] : OldTiles()) {
            home.At(tile.first) = BlockData({.ItemId = id, .Face = Direction::North});
            home.Records.emplace(7, tile.second);
        }
        // The first two stand on both sides of the item frame along z. The third hangs alone in
        // the air, as proof that the cells themselves were read.
        home.At({4, 3, 1}) = home.At({4, 3, 3}) = home.At({9, 20, 9}) = BlockData(ItemId::Dirt);
        // A Sheep of version 3 at 12, 3, 12: its colour is the 0E, checked later as 14, and
        // 0000A040 is a health of 5 with the low byte first.
        home.Records.emplace(6, FromHex("03 06 0000000C 00000003 0000000C 00000000  00000000 00 0E 0000 0000A040"));
        // Three pieces of glass lying at 14, 3, 1, given as floats.
        home.Records.emplace(5, Old::Blocks(ItemId::Glass, 3, 0) + FromHex("41600000 40400000 3F800000") +
                                    FileBytes(26, 0) + FileBytes{1});
        const fs::path folder = fs::path(PathHelper::WorldsSavePath()) / "Old home";
        WriteOldFile(folder / "c.0.0.lcf", home.File());
        const NbtCompound root = Old::Tags({{"Seed", int64_t{1}},
                                            {"WorldType", int(WorldType::Flat)},
                                            {"Time", int64_t{3000}},
                                            {"Player", Old::PlayerTags(OldHome)}});
        WriteOldFile(folder / "level", GZipHelper::Compress(NbtFile{"WorldData", root}.Save()));
    }
    // A failed ASSERT in here leaves just this method, and the calling test goes on.
    void Visit() {
        const auto worlds = WorldHelper::GetSavedWorldsFromFS(Locator());
        ASSERT_EQ(worlds.size(), 1u);
        // The level file has no id, so the folder is looked up by the one that the world list
        // reports.
        Folder = PathHelper::WorldPath("", worlds[0]->WorldData.WorldId);
        ASSERT_TRUE(WorldLauncher::LoadData(*worlds[0]));
        Until([] { return Locator().GameInjected() && MissingChunks() == 0 && World().IsWorldBuilded(); });
        Until([] { return Home().Entities().Items().size() >= 2; });  // creatures come a little later
        Ticks(4);
    }
    static Chunk& Home() { return *World().GetChunk(OldHome); }
    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }
    // Returns copies of the data, so the result stays valid when the creatures move on or vanish.
    static std::vector<EntityData> AtHome(EntityId id) {
        std::vector<EntityData> found;
        for (Entity* entity : Home().Entities().Items())
            if (entity->Id() == id) found.push_back(entity->GetEntityData());
        return found;
    }
    // Called before and after saving, so it may check only what a few ticks of play don't change.
    // The Pig is the player's "Hog", with its health of 6.
    static void ExpectAllAsItWas() {
        EXPECT_EQ(World().GetBlockData({9, 20, 9}).ItemId(), ItemId::Dirt);
        EXPECT_EQ(Tiles().GetChest(OldChest)->TileName(), "Box");
        EXPECT_EQ(Tiles().GetChest(OldChest)->ItemAvailable(ItemId::Stone), 9);
        EXPECT_EQ(Tiles().GetSign(OldSign, ItemId::Wall_Sign)->Text(), "Home");
        EXPECT_EQ(Tiles().GetItemFrame(OldFrame)->Item()->ItemProperties.Durability(), 1000);
        EXPECT_EQ(Tiles().GetItemFrame(OldFrame)->ItemRotation(), 3);
        EXPECT_EQ(Tiles().GetFurnace(OldFurnace)->Product()->StackCount(), 5);
        EXPECT_EQ(Tiles().GetMobSpawner(OldSpawner)->EntityId(), EntityId::Skeleton);
        EXPECT_EQ(AtHome(EntityId::Sheep).at(0).AdditionalData.at(1), 14);
        EXPECT_EQ(AtHome(EntityId::Pig).at(0).HealF, 6);
        EXPECT_EQ(Home().ChunkItems().Items().at(0)->StackCount(), 3);
        EXPECT_EQ(Owned(ItemId::Apple), 7);
        EXPECT_EQ(Player().PlayerData()->FoodLevel, 11);
        EXPECT_EQ(Body().VoxelPosition(), OldHome);
    }

    fs::path Folder;
};

}  // namespace

TEST_F(LegacyWorldTest, OpensAndIsSavedInTheCurrentForm) {
    Visit();
    ExpectAllAsItWas();
    LeaveWorld();
    EXPECT_TRUE(fs::exists(Folder / "c.0.0.scs"));
    // The level file keeps its name but is no longer NBT, so the old loader must fail on it.
    EXPECT_THROW(NbtFile::LoadFromFile(Folder / "level"), std::exception);
    // Without the old column the second visit has to read the new one; left in place, it could
    // hide a loss in saving.
    ASSERT_TRUE(fs::remove(Folder / "c.0.0.lcf"));
    Close();
    StartAgain();
    Visit();
    ExpectAllAsItWas();
}

TEST_F(LegacyWorldTest, TileRecordsAreWrittenAsTheyWereReadAndBearDamage) {
    Visit();
    std::mt19937 random(4);
    for (const auto& [id, tile] : OldTiles()) {
        const auto& [cell, record] = tile;
        ByteWriter writer;
        ASSERT_TRUE(ChunkSerializer::SerializeTileEntity(writer, id, cell, Locator()));
        // Size is compared for each tile, but the bytes just for the sign.
        EXPECT_EQ(writer.Size(), std::ssize(record)) << ToString(id);
        if (id == ItemId::Standing_Sign) {
            EXPECT_EQ(writer.Written(), record);
        }
        EXPECT_FALSE(ChunkSerializer::DeserializeTileEntity(record, cell, Home(), Locator())) << "It is there already";
        for (int round = 0; round < 300; round++) {
            // A tile that is already there is turned down at once, as shown above, so it must go
            // before each round or the damaged bytes would not be read.
            Tiles().GetTileEntityManager(id)->UnregisterEntity(cell);
            try {
                ChunkSerializer::DeserializeTileEntity(Damaged(record, random), cell, Home(), Locator());
            } catch (const std::exception&) {
            }
            // Some damaged records are accepted, and the game must be able to run on with such
            // tiles: six ticks for each kind.
            if (round % 50 == 0) Ticks(1);
        }
    }
    ByteWriter nothing;
    EXPECT_FALSE(ChunkSerializer::SerializeTileEntity(nothing, ItemId::Chest, OldHome, Locator()));
    // The record names the cell 2, 3, 2 but is offered for 8, 3, 8, where no chest stands.
    EXPECT_THROW(ChunkSerializer::DeserializeTileEntity(OldTiles()[ItemId::Chest].second, OldHome, Home(), Locator()),
                 FormatError);
    errors.clear();
}

}  // namespace Vantor::Cubora
