/*
 * Checks that item records keep their byte layout and cope with damage: single items, items lying
 * on the ground, and the section that holds the items of a chunk. Expected bytes are spelled out
 * as hex digits and compared with what is written, then read and written once more, for several
 * versions of the format. Damaged metadata or a damaged record must cost no more than itself, and
 * the reader has to end up behind it.
 */
#include "SavedGame.h"
#include "items/DropableItem.h"
#include "shared/types/ItemMetaData.h"
#include "world/persistence/ChunkItemsSerializerExtensions.h"
#include "world/persistence/ItemSerializerExtensions.h"

namespace Vantor::Cubora {

using namespace ItemSerializerExtensions;
using testing::ElementsAre;

namespace {

// clang-format off
//                             id   decor slot     count    wear     block xp       penalty  potion   name          enchantments
const std::string Stack =     "0105 02    00000003 00000004 0000C03F 01    00000005 00000006 00000007 00000002 C3A9 00000001 02 00000003";
const std::string EmptySlot = "00E8 00    FFFFFFFF FFFFFFFF 00000000 00    00000000 00000000 00000000 00000000      FFFFFFFF";
// clang-format on
// Present, a crossbow's, 39 bytes, format 0, version 2.
const std::string Loaded = "01 00 00000027 00 02" + EmptySlot + "00";

// The item that Stack spells out. Whole numbers stand with the high byte first but floats with the
// low byte first, so a wear of 1.5, 3FC00000, becomes 0000C03F. The 2 before the name counts
// bytes, not letters.
ItemData StackData() {
    return {ItemId(0x105), 2, 3, 4, 1.5f, true, 5, 6, {{3, EnchantmentType(2)}}, "é", 7};
}

FileBytes Written(const ItemData& item, int version) {
    ByteWriter writer;
    SerializeItem(writer, item, version);
    return writer.Take();
}

ItemData Read(const std::string& digits, int version) {
    FileBytes bytes = FromHex(digits);
    ByteReader reader(bytes);
    ItemData item = DeserializeItem(reader, version);
    EXPECT_TRUE(reader.AtEnd()) << digits;
    return item;
}

using ItemRecordTest = SavedGameTest;

}  // namespace

TEST_F(ItemRecordTest, IsLaidOutByteForByte) {
    struct Book : ItemMetaData {
        ItemMetaDataType Type() const override { return ItemMetaDataType::Book; }
    };
    ItemData book = StackData(), crossbow = StackData();
    book.MetaData = std::make_shared<Book>();
    auto loaded = std::make_shared<CrossbowItemMetaData>();
    loaded->Projectile = ItemData::Undefined;
    crossbow.MetaData = loaded;
    // Version 1 has no place for metadata, so the crossbow loses its projectile there. In version
    // 2 a 00 follows an item that has none, and the book is written as if it had none.
    const std::tuple<ItemData, int, std::string> cases[] = {{StackData(), 2, Stack + "00"},
                                                            {ItemData::Undefined, 1, EmptySlot},
                                                            {book, 2, Stack + "00"},
                                                            {crossbow, 1, Stack},
                                                            {crossbow, 2, Stack + Loaded}};
    for (const auto& [item, version, digits] : cases) {
        EXPECT_EQ(Written(item, version), FromHex(digits));
        EXPECT_EQ(Written(Read(digits, version), version), FromHex(digits));
    }
}

TEST_F(ItemRecordTest, BadMetaDataCostsOnlyItself) {
    const std::string wrongSize = "ItemMetaDataDeserializers deserialize wrong size";
    // A kind other than the crossbow's is skipped by its size without an error. The crossbow's
    // needs exactly 39 bytes, 2 + 36 for the empty item + 1, so 1, 3 and 0x28 = 40 are all
    // refused.
    const std::pair<std::string, std::vector<std::string>> cases[] = {
        {"01 01 00000002 AABB", {}},
        {"01 00 00000001 00", {"DeserializeCrossbowMetaData: not enough size!", wrongSize}},
        {"01 00 00000003 00 02 00", {wrongSize}},
        {"01 00 00000028 00 02" + EmptySlot + "00 00", {wrongSize}}};
    for (const auto& [metaData, logged] : cases) {
        ItemData item = Read(Stack + metaData, 2);
        EXPECT_TRUE(item.ItemName == "é" && !item.MetaData);
        EXPECT_EQ(TakeErrors(), logged) << metaData;
    }
    const FileBytes whole = FromHex(Stack + Loaded);
    // Every one of the 88 shorter pieces has to throw. That needs a default version with metadata:
    // otherwise the first 43 bytes, Stack alone, would pass as a whole item.
    for (size_t size = 0; size < whole.size(); size++) {
        ByteReader cut({whole.data(), size});
        EXPECT_THROW(DeserializeItem(cut), std::out_of_range);
    }
}

TEST_F(ItemRecordTest, ItemsOnTheGroundGrewWithTheChunkFile) {
    // At (1, 2, -2), turned by 90 degrees, in the air, 258 ticks old.
    const std::string lying =
        "0000803F 00000040 000000C0  00000000 0000B442 00000000  00000000 00000000 0000003F 00 0102";
    // Version 7 adds the metadata byte after the item, 8 the byte for CanBeAddedToInventory before
    // it, and 9 the drop type behind that byte. Older records read as true and Fall.
    const std::tuple<int, std::string, bool, DropType> cases[] = {{6, Stack, true, DropType::Fall},
                                                                  {7, Stack + "00", true, DropType::Fall},
                                                                  {8, "00" + Stack + "00", false, DropType::Fall},
                                                                  {9, "00 01" + Stack + "00", false, DropType::Throw}};
    for (const auto& [version, rest, canBeAdded, type] : cases) {
        FileBytes bytes = FromHex(lying + rest);
        ByteReader reader(bytes);
        ChunkItemRecord record = ChunkItemRecord::Read(reader, version);
        EXPECT_EQ(std::tuple(record.Position.z, record.Rotation.y, record.MeshRotation.z, record.Age),
                  std::tuple(-2, 90, 0.5f, 258));
        EXPECT_EQ(std::pair(record.CanBeAddedToInventory, record.DropType), std::pair(canBeAdded, type)) << version;
        ByteWriter writer;
        record.Write(writer, version);
        EXPECT_EQ(writer.Written(), bytes) << version;
    }
}

TEST_F(ItemRecordTest, TheChunksSectionGoesOnAfterABadItem) {
    using namespace ChunkItemsSerializerExtensions;
    auto chunk = Empty();
    for (int count : {0, 3}) {
        const Item stack(count, ItemId::Stone, 0, true);
        chunk->AddItem(std::make_shared<DropableItem>(Game, Engine::Vector3::Zero, stack, 0, nullptr));
    }
    ByteWriter section;
    SerializeChunkItems(section, *chunk, 10);
    chunk->ChunkItems().Clear();
    ByteReader written(section.Written());
    EXPECT_EQ(written.Int32(), 1) << "an empty stack isn't stored";
    FileBytes record = written.Block();
    EXPECT_TRUE(written.AtEnd());

    ByteWriter damaged;
    // Claims three records: one cut to 9 bytes, one with a byte too many, one whole. Each carries
    // its own length, so the reader finds the next one after an error.
    damaged.Int32(3).Block(std::span(record).first(9)).Block(record + FileBytes(1)).Block(record);
    ByteReader reader(damaged.Written());
    std::vector<std::shared_ptr<DropableItem>> items;
    EXPECT_TRUE(DeserializeChunkItems(reader, items, 10, Game) && reader.AtEnd());
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::_, "SCS: ChunkItemsSerializer deserialize wrong size"));
}

}  // namespace Vantor::Cubora
