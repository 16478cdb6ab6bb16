/*
 * Checks the old binary and tag records one at a time, without a running world. Tables of hex
 * bodies are put behind a common header, read through the fixture's helpers and compared with the
 * expected fields; the newest forms are also written back and compared byte for byte. Other tests
 * cover stacks, players, tags and blueprint infos. Damaged records must be refused with a known
 * exception or read to some result, and nothing else.
 */
#include "LegacyFiles.h"
#include "entities/LeadData.h"
#include "items/DropableItem.h"
#include "items/ItemSet.h"
#include "player/Backpack.h"
#include "shared/types/PlayerData.h"
#include "world/persistence/SharedInfoSerializationExtensions.h"

namespace Vantor::Cubora {

namespace {

using Numbers = std::vector<int32_t>;

// One creature record: the body that follows the header, and the fields it must yield. A field
// left at its default is still compared, so a health of 0 claims that the reader yields no health,
// even where the body holds bytes for one.
struct BodyCase {
    EntityId Id;
    uint8_t Version;
    const char* Body;
    float Health = 0;
    Numbers Data = {};
    int16_t Age = 0;
    const char* Text = "";
};

// The health is 10: 41200000.
const std::vector<BodyCase> NewestBodies{
    {EntityId::Zombie, 1, "00002041", 10},
    {EntityId::GrizzlyBear, 1, "00002041", 10},
    {EntityId::Mummy, 1, "00002041", 10},
    {EntityId::Bird, 1, "00002041", 10},
    {EntityId::Spider, 1, "00002041", 10},
    {EntityId::Witch, 1, "41200000", 10},
    {EntityId::Slime, 1, "41200000 04", 10, {4}},
    {EntityId::Creeper, 1, "1E 01 00002041", 10, {30, 1}},
    {EntityId::Cow, 2, "FEFF 00002041", 10, {}, -2},
    {EntityId::Pig, 2, "FFFE 00000003 00002041", 10, {3}, -2},
    {EntityId::Chicken, 2, "00010000 0500 00002041", 10, {256}, 5},
    {EntityId::Sheep, 3, "00010000 01 0E 0500 00002041", 10, {1, 14, 256}, 5},
    {EntityId::Wolf, 3, "00000002 616231320000 0500 00002041 0E000000", 10, {2, 14}, 5, "ab12"},
    {EntityId::Ocelot, 4, "00000002 61E900000000 0500 00002041 0E000000 03000000", 10, {2, 14, 3}, 5, "aé"},
    {EntityId::Horse, 5, "02 63 616263646566 0500 00002041 FFFF 0001", 10, {2, 99, -1, 256}, 5, "abcdef"},
    {EntityId::PeacefulFish, 1, "00000002 00002041", 10, {2}},
    {EntityId::AggressiveFish, 1, "00000002 616200000000 00002041", 10, {2}, 0, "ab"},
    {EntityId::PrimedTNT, 0, "C8", 0, {200}},
    {EntityId::CartTNT, 0, "FFFF", 0, {-1}},
    {EntityId::Blueprint, 0, "01000000 02000000 686F75736500000000000000", 0, {1, 2}, 0, "house"},
    {EntityId::Cart, 0, "000178 0000", 0, {}, 0, "x"},
    {EntityId::ZombieTrader, 1, "41200000 00000002 00000007 00000016", 10, {7, 22}},
    {EntityId::Butcher, 3, "02 05000000 00002041 01 09 01 0403 FFFE", 10, {2, 5}, -2},
    {EntityId::Ghost, 1, ""},
};

// Bodies in forms that are read but no longer written. Some bytes are consumed without being kept:
// a Zombie of version 0 has the four bytes of a health, yet 0 is expected. The same holds for a
// Chicken of 3 and a Sheep of 5, which lie above the newest 2 and 3. Values a form lacks get
// defaults, such as the -1 that ends the Ocelot's data. A Boat's two texts are joined as "x;y",
// while the Cart above, whose second is empty, gives just "x".
const std::vector<BodyCase> EarlierBodies{
    {EntityId::Zombie, 0, "00002041"},
    {EntityId::PolarBear, 0, ""},
    {EntityId::Mummy, 0, "00"},
    {EntityId::Spider, 64, "00000001 616200000000", 0, {1}, 0, "ab"},
    {EntityId::Pig, 1, "0005 00000003 00002041", 0, {3}, 5},
    {EntityId::Chicken, 64, "00000100", 0, {256}},
    {EntityId::Chicken, 3, "00010000 0500 00002041"},
    {EntityId::Sheep, 64, "00000100 01 0E", 0, {1, 14, 256}},
    {EntityId::Sheep, 5, "00010000 01 0E 0500 00002041"},
    {EntityId::Wolf, 1, "00000002 616200000000 0500", 0, {2, 0}, 5, "ab"},
    {EntityId::Ocelot, 2, "00000002 000000000000 0500 00002041", 10, {2, 0, -1}, 5},
    {EntityId::Elephant, 0, "00000002 00000063 616200000000", 0, {2, 99, 0, 0}, 0, "ab"},
    {EntityId::Boat, 0, "000178 000179", 0, {}, 0, "x;y"},
    {EntityId::Farmer, 0, ""},
    {EntityId::Farmer, 1, "02 05000000 00 00", 0, {2, 5}},
};

class LegacyRecordTest : public SavedGameTest {
protected:
    // At 1, 64, -3, turned by 90 degrees.
    static FileBytes Header(EntityId id, uint8_t version) {
        // Two bytes, three coordinates and a float make 18 bytes; FFFFFFFD is -3 and 42B40000 is
        // 90. The high bit of the version says that a common block stands between header and body.
        return FileBytes{version, uint8_t(id)} + FromHex("00000001 00000040 FFFFFFFD 42B40000");
    }
    // Records carry no length of their own, so a body read too short or too long shows up at the
    // end of the reader. This holds for creatures that are dropped, too.
    std::vector<EntityData> Entities(const FileBytes& record) {
        std::vector<EntityData> entities;
        ByteReader reader(record);
        Saver.LegacyChunkSerializer().DeserializeMobEntityData(reader, entities);
        EXPECT_TRUE(reader.AtEnd());
        return entities;
    }
    static FileBytes RecordOf(const Item* item) {
        ByteWriter writer;
        ItemSerializer::Serialize(writer, item);
        return writer.Take();
    }
    // Gives null for an empty or unknown stack, but still expects its bytes to be used up, since
    // the next record in a file begins right behind them.
    static std::shared_ptr<Item> StackOf(const FileBytes& record) {
        ByteReader reader(record);
        const auto item = ItemSerializer::Deserialize(reader);
        EXPECT_TRUE(reader.AtEnd());
        return item;
    }
};

}  // namespace

// Reading alone could hide two mistakes that cancel out, so the fields are checked first and the
// rewritten bytes after them.
TEST_F(LegacyRecordTest, StacksAreLaidOutByteForByte) {
    const auto sword = StackOf(Old::Sword());
    ASSERT_TRUE(sword);
    const ItemProperties& properties = sword->ItemProperties;
    EXPECT_EQ(std::tuple(sword->ItemId, sword->BackpackId, sword->ExperienceCount), std::tuple(ItemId(276), 2, 9));
    EXPECT_EQ(std::tuple(properties.Durability(), properties.MaxDurability(), properties.Damage()),
              std::tuple(1000.f, 1561.f, 7.f));
    EXPECT_EQ(properties.Enchantment.LevelOf(EnchantmentType::Sharpness), 3);
    EXPECT_EQ(RecordOf(sword.get()), Old::Sword());

    const FileBytes stone = Old::Blocks(ItemId::Stone, 64, 3);
    EXPECT_EQ(RecordOf(StackOf(stone).get()), stone);
    EXPECT_EQ(StackOf(RecordOf(nullptr)), nullptr);
    // The id 30000 belongs to no item: the result is null, but the record is read to its end.
    EXPECT_EQ(StackOf(Old::Blocks(ItemId(30000), 1, 0)), nullptr);
}

TEST_F(LegacyRecordTest, NamesPotionsAndFoodComeBack) {
    Item potion(1, ItemId::Potion, 1, false, PotionProperties{PotionType(1), 2});
    potion.ItemName = "Grüße";
    // The slot is stored in one byte without a sign, so -1 comes back as 255.
    potion.BackpackId = -1;
    const auto read = StackOf(RecordOf(&potion));
    EXPECT_EQ(std::tuple(read->ItemName, read->ItemProperties.Potion, read->BackpackId),
              std::tuple(potion.ItemName, potion.ItemProperties.Potion, 255));

    const Item apple(1, ItemId::Apple, 0, false, FoodProperties{4, 2.4f, true});
    const FoodProperties food = StackOf(RecordOf(&apple))->ItemProperties.Food;
    EXPECT_EQ(std::tuple(food.FoodPoints, food.SaturationPoints, food.IgnoreHungerLevel), std::tuple(4, 2.4f, true));
}

TEST_F(LegacyRecordTest, EveryBodyIsReadByItsVersion) {
    for (const auto& cases : {NewestBodies, EarlierBodies})
        for (const BodyCase& c : cases) {
            // The cases share one loop body, so a failure needs the creature and version to tell
            // which of them it was.
            SCOPED_TRACE(ToString(c.Id) + " " + std::to_string(c.Version));
            const EntityData entity = Entities(Header(c.Id, c.Version) + FromHex(c.Body)).at(0);
            EXPECT_EQ(std::tuple(entity.Id, entity.Pos, entity.Rotation), std::tuple(c.Id, Vector3i(1, 64, -3), 90.f));
            EXPECT_EQ(std::tuple(entity.HealF, entity.AdditionalData, entity.AgeLove, entity.StrData),
                      std::tuple(c.Health, c.Data, c.Age, c.Text));
        }
    // A Fireball has no body and yields no creature, yet its header is consumed.
    EXPECT_TRUE(Entities(Header(EntityId::Fireball, 1)).empty());
}

TEST_F(LegacyRecordTest, BodiesAreWrittenInTheirNewestVersion) {
    // The common block with no effects and no lead: two bytes to begin with, 2 each for the effect
    // count, the lead, the dimension and the spawn type, 16 for the Guid, 8 for the timestamp and
    // 4 for the variant, which makes 38.
    constexpr int CommonBlockSize = 38;
    for (const BodyCase& c : NewestBodies) {
        const EntityData entity = Entities(Header(c.Id, c.Version) + FromHex(c.Body)).at(0);
        ByteWriter writer;
        ASSERT_TRUE(ChunkSerializer::SerializeMobEntityData(writer, entity));
        FileBytes written = writer.Take();
        EXPECT_EQ(Entities(written).at(0).AdditionalData, c.Data);
        // The block starts right behind the 18 bytes of the header. It isn't in the table's
        // bodies, so it is cut out before the comparison; what is left differs from the input just
        // in the high bit of the version.
        written.erase(written.begin() + 18, written.begin() + 18 + CommonBlockSize);
        EXPECT_EQ(written, Header(c.Id, c.Version | 0x80) + FromHex(c.Body)) << ToString(c.Id);
    }
    ByteWriter writer;
    // A Rocket isn't stored, and the writer says so by returning false.
    EXPECT_FALSE(ChunkSerializer::SerializeMobEntityData(writer, {.Id = EntityId::Rocket}));
}

// Version n of the block holds the first n additions, so the fields grow by one entry in each
// round. The health stands behind the block: it is 10 only if exactly the right number of bytes
// was taken for that version.
TEST_F(LegacyRecordTest, TheCommonBlockGrewWithItsVersions) {
    const std::vector<std::string> additions{"0001 0002 0001 0000000000000064 00000000000000C8",
                                             "0001 0000 3F800000 40000000 40400000",
                                             "0001",
                                             "0001",
                                             "0102030405060708090A0B0C0D0E0F10",
                                             "0000000000000009",
                                             "00000003"};
    std::string fields;
    for (uint8_t version = 1; version <= additions.size(); version++) {
        fields += additions[version - 1];
        // In 0x81 the high bit announces the block and the 1 is the version of the Zombie's body.
        // The block's own version follows as two bytes.
        const EntityData zombie =
            Entities(Header(EntityId::Zombie, 0x81) + FileBytes{0, version} + FromHex(fields + "00002041")).at(0);
        EXPECT_EQ(zombie.HealF, 10);
        EXPECT_EQ(zombie.PotionData->at(0).FullDuration, 200);
        EXPECT_EQ(zombie.LeadKnot ? zombie.LeadKnot->FencePos.z : 0, version >= 2 ? 3 : 0);
        // The third and the fourth addition each set one of these values to 1, so the sum is 0, 1
        // or 2.
        EXPECT_EQ(int(zombie.dimension) + int(zombie.SpawnType), (version >= 3) + (version >= 4));
        EXPECT_EQ(zombie.Guid != Guid::Empty, version >= 5);
        // The timestamp is 9 from version 6 on and the variant 3 from version 7 on, so the sums
        // are 0, 9 and 12.
        EXPECT_EQ(zombie.Timestamp + zombie.TemplateVariant, (version >= 6) * 9 + (version >= 7) * 3);
    }
}

TEST_F(LegacyRecordTest, ACartKeepsItsLoad) {
    // The load is laid out like a chest tile: id 54, a cell, and the count 2 with its high bit
    // set. The last 0000 is the length of an empty name.
    const FileBytes load =
        FromHex("0036 00000005 00000006 00000007 80000002 0001 0000") + Old::Sword() + Old::Blocks(ItemId::Stone, 9, 4);
    const EntityData cart = Entities(Header(EntityId::CartChest, 0) + load).at(0);
    EXPECT_EQ(cart.backpack->ItemAvailable(ItemId::Stone), 9);
    ByteWriter writer;
    ChunkSerializer::SerializeMobEntityData(writer, cart);
    EXPECT_EQ(Entities(writer.Take()).at(0).backpack->GetItems().size(), 2u);
}

TEST_F(LegacyRecordTest, TagsBecomeStacksAndCreatures) {
    using namespace Old;
    const NbtCompound pick =
        StackTags("Iron_Pickaxe", 1, 4,
                  Tags({{"ItemType", "Tool"},
                        {"ToolType", "Pickaxe"},
                        {"ItemMaterial", "Iron"},
                        {"Damage", int16_t{3}},
                        {"MaxDamage", int16_t{4}},
                        {"Durability", 20},
                        {"MaxDurability", 250},
                        {"Enchantment", ListOf({Tags({{"EnchantLevel", 2}, {"EnchantType", "Efficiency"}})})}}));
    // Shared by the calls of read below, so the sizes checked later count the results of four tags
    // together.
    std::vector<std::shared_ptr<DropableItem>> items;
    std::vector<EntityData> entities;
    const auto read = [&](NbtCompound tags) { Saver.LegacyChunkSerializer().DeserializeEntity(tags, items, entities); };
    read(Tags({{"Id", "Iron_Pickaxe"}, {"Age", int16_t{12}}, {"Item", pick}, {"OnGround", uint8_t{0}}}));
    // The name Turtlillo stands for a Pig. Coordinates are cut toward zero, so -1.9 becomes -1 and
    // not -2, and an age keeps its low 16 bits: 0x10005 becomes 5.
    read(Tags({{"Id", "Turtlillo"}, {"Pos", ListOf({1.9, -1.9, 0.5})}, {"AgeLove", 0x10005}}));
    // A Cow with nothing but an id is kept as an empty entry, while an unknown name such as
    // Dragonfly adds none.
    read(Tags({{"Id", "Cow"}}));
    read(Tags({{"Id", "Dragonfly"}}));

    ASSERT_EQ(std::pair(items.size(), entities.size()), std::pair(size_t{1}, size_t{2}));
    const ItemProperties& tool = items[0]->ItemProperties;
    EXPECT_EQ(std::tuple(items[0]->DropType(), items[0]->Age.load()), std::tuple(DropType::Fall, 12));
    EXPECT_EQ(std::tuple(tool.Durability(), tool.Damage(), tool.MaxDamage()), std::tuple(20.f, 3.f, 4.f));
    EXPECT_EQ(tool.Enchantment.LevelOf(EnchantmentType::Efficiency), 2);
    EXPECT_EQ(std::tuple(entities[0].Id, entities[0].Pos, entities[0].AgeLove),
              std::tuple(EntityId::Pig, Vector3i(1, -1, 0), 5));
    EXPECT_TRUE(entities[1].IsEmpty());
    // Missing properties give null, but a stack that can't be understood throws. A Wolf without
    // its tags throws as well, unlike the Cow.
    EXPECT_EQ(Saver.DeserializeItem(StackTags("Stone", 1, 0, {})), nullptr);
    EXPECT_THROW(Saver.DeserializeItem(StackTags("Pebble", 1, 0, Tags({{"ItemType", "None"}}))), FormatError);
    EXPECT_THROW(read(Tags({{"Id", "Wolf"}})), FormatError);
}

TEST_F(LegacyRecordTest, APlayerOfTheFirstBinaryVersionIsRead) {
    // Two stacks and two creatures, each list behind its count. The creatures differ in version
    // and so in length; the Wolf's text is found only if the Pig before it was read to its exact
    // end.
    const FileBytes record = FromHex("0001") + FileBytes(152, 0) + FromHex("00000002") + Old::Sword() +
                             Old::Blocks(ItemId::Stone, 9, 4) + FileBytes(9 * 4, 0) + FromHex("00000002") +
                             Header(EntityId::Pig, 2) + FromHex("0000 00000001 00002041") + Header(EntityId::Wolf, 0) +
                             FromHex("00000002 616200000000");
    ByteReader reader(record);
    const auto player = Saver.DeserializePlayer(reader);
    EXPECT_TRUE(reader.AtEnd());
    EXPECT_EQ(player->InventoryItems.at(0).Durability, 1000);
    EXPECT_EQ(player->InventoryItems.at(1).StackCount, 9);
    EXPECT_EQ(player->PlayerMobs.at(1).StrData, "ab");
}

TEST_F(LegacyRecordTest, DamagedBytesAreRefusedOrRead) {
    // The first record nests the most: a common block of version 2, a load with one stack, and an
    // enchantment in that. Odd rounds take this one, even rounds a random one.
    std::vector<FileBytes> records{Header(EntityId::CartHopper, 0x80) + FromHex("0002 0000 0000") +
                                   FromHex("009A 00000000 00000000 00000000 00000001") + Old::Sword()};
    for (const BodyCase& c : NewestBodies) records.push_back(Header(c.Id, c.Version) + FromHex(c.Body));
    // A fixed seed, so that a failing round comes again on the next run.
    std::mt19937 random(1);
    int refused = 0;
    for (int round = 0; round < 6000; round++) {
        const FileBytes bytes = Damaged(records[round % 2 ? 0 : random() % records.size()], random);
        ByteReader reader(bytes);
        std::vector<EntityData> entities;
        try {
            // Nothing but out_of_range may leave the reader; another exception ends the test as a
            // failure. A refused record must not leave a half-read creature in the list.
            Saver.LegacyChunkSerializer().DeserializeMobEntityData(reader, entities);
        } catch (const std::out_of_range&) {
            refused++;
            EXPECT_TRUE(entities.empty());
        }
    }
    // Guards the test itself: were the damage too mild, the rounds would pass without proving
    // much.
    EXPECT_GT(refused, 1000);
    TakeErrors();
}

TEST(LegacyBlueprintInfo, IsLaidOutByteForByte) {
    using namespace SharedInfoSerializationExtensions;
    const auto block = [](const std::string& category) {
        const FileBytes fields = FromHex(
            "0000000161 0000000162 0000000163 0000000000000100 0000000164"
            "00000001 00000002 00000003 00000004" +
            category + "0000000165 00000005 00000001 00000007 01 00 01 00000002");
        return ByteWriter().Block(fields).Take();
    };
    // 313A78 is "1:x". The prefix is dropped on reading, and again on writing below, where the
    // category is stored as "x" with length 1.
    const FileBytes stored = block("00000003 313A78");
    ByteReader reader(stored);
    ClientSharedBlueprintInfo info = FromByteArray(reader);
    EXPECT_EQ(std::tuple(info.Url, info.Size, info.Downloads, info.Category, info.Price, info.IsDownloaded),
              std::tuple("c", 256, 3, "x", 7, false));

    info.Category = "1:x";
    ByteWriter writer;
    ToByteArray(writer, &info);
    ToByteArray(writer, nullptr);
    EXPECT_EQ(writer.Written(), block("00000001 78") + FromHex("00000000"));
    // The null info was written last as four zero bytes, so this reader starts four before the end
    // and finds an info that isn't shared. The other one lacks the last byte of a full record and
    // must throw.
    ByteReader empty(writer.Written(), writer.Size() - 4), cut({stored.data(), stored.size() - 1});
    EXPECT_FALSE(FromByteArray(empty).IsShared());
    EXPECT_THROW(FromByteArray(cut), std::out_of_range);
}

}  // namespace Vantor::Cubora
