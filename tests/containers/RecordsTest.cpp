#include "ContainerTest.h"
#include "common/nbt/NbtTag.h"
#include "crafting/CraftManager.h"
#include "tileentities/Sign.h"
#include "world/persistence/BlockRegistration.h"
#include "world/persistence/EnchantmentTableSerializer.h"
#include "world/persistence/TileEntitySerializerExtensions.h"
#include "world/persistence/legacy/LegacyTileRecords.h"

namespace Vantor::Cubora {

namespace {

using Bytes = std::vector<uint8_t>;

class TileRecords : public ContainerTest {
protected:
    static Chunk& Column() { return *World().GetChunk(Border()); }
    static Bytes Written() {
        ByteWriter writer;
        const auto* cells = reinterpret_cast<const uint8_t*>(Column().Blocks());
        TileEntitySerializerExtensions::SerializeTileEntities(writer, Column(), {cells, Chunk::BLOCKS_COUNT * 8},
                                                              Locator());
        return writer.Take();
    }
    static void Reload(const Bytes& bytes) {
        Tiles().UnregisterTileEntitiesOnChunk(Column().WorldPos());
        ByteReader reader(bytes);
        TileEntitySerializerExtensions::DeserializeTileEntities(reader, Column(), Locator());
        TileEntitySerializerExtensions::RegisterMissing(Column(), Locator());
    }
    static void BuildOneOfEach() {
        int x = 0;
        for (ItemId id : {ItemId::Chest, ItemId::Chest, ItemId::Dropper, ItemId::Dispenser, ItemId::Hopper}) {
            const auto container = Build<ItemContainer>(id, Border(x++));
            container->SetTileName("Löot");
            container->AddItem(Stack(ItemId::Wool, x, 3), {.backpackId = 4});
        }
        const auto furnace = BuildFurnace(Border(x++));
        furnace->AddIngredientInternal(*Stack(ItemId::Iron_Ore), 5, false);
        furnace->AddFuelInternal(*Stack(ItemId::Lava_Bucket), 1, false);
        const auto& recipe = *CraftManager::Instance().GetPotionRecipes().back();
        const auto stand = Build<BrewingStand>(ItemId::Brewing_stand, Border(x++));
        stand->SetByHopper(BrewingSlot::MiddleBottle, recipe.Bottle()->Clone());
        stand->SetByHopper(BrewingSlot::Ingredient, recipe.Ingridient()->Clone());
        Give(ItemId::Raw_Beef);
        Build<Campfire>(ItemId::Campfire, Border(x++))->Use(Player());
        Ticks(5);
    }
};

}  // namespace

TEST_F(TileRecords, ACampfireIsWrittenAsWorkedOutByHand) {
    Build<Campfire>(ItemId::Campfire, Border())->Init(true, {{{}, {ItemId::Raw_Beef, 0x0102}, {}, {}}});
    ByteWriter expected;
    expected.Bytes(Bytes{0, 0, 0, 1, 0, 137, 0, 0, 0, 55, 1}).Position(Border()).Bytes(Bytes{1, 4});
    expected.Bytes(Bytes(10)).Bytes(Bytes{1, 107, 0, 0, 0, 0, 0, 0, 1, 2}).Bytes(Bytes(20));
    EXPECT_EQ(Written(), expected.Written());
}

// A guest may have written the record. Nobody could go there any more while it is drawn.
TEST_F(TileRecords, NoSignIsEndless) {
    Build<Sign>(ItemId::Standing_Sign, Border())->Init(std::string(5000, 'x'));
    Reload(Written());
    const auto sign = Tiles().GetTileEntityManager(ItemId::Standing_Sign)->GetEntity(Border());
    EXPECT_EQ(dynamic_cast<Sign&>(*sign).Text(), "");
}

TEST_F(TileRecords, EachKindComesBackEqual) {
    BuildOneOfEach();
    const auto furnace = Tiles().GetFurnace(Border(5));
    const Bytes before = Written();
    Reload(before);
    EXPECT_NE(Tiles().GetFurnace(Border(5)), furnace);
    EXPECT_EQ(Count(Tiles().GetChest(Border(1))->GetItemInSlot(31)), 2);
    EXPECT_EQ(Written(), before);
}

TEST_F(TileRecords, DamagedBytesLeaveEveryBlockWithASoundTileEntity) {
    BuildOneOfEach();
    const Bytes whole = Written();
    for (size_t at = 0; at < whole.size(); at++) {
        for (uint8_t mask : {0x81, 0x7E}) {
            Bytes damaged = whole;
            damaged[at] ^= mask;
            Reload(damaged);
            for (int x = 0; x < 8; x++) {
                const auto entity = Tiles().GetTileEntityManager(CellAt(Border(x)).ItemId())->GetEntity(Border(x));
                ASSERT_TRUE(entity) << at;
                if (const auto input = std::dynamic_pointer_cast<IComparatorInput>(entity)) {
                    ASSERT_LE(input->Level(), 15) << at;
                }
            }
            ASSERT_EQ(Tiles().ChestManager()->Entities().size(), 2u) << at;
        }
        if (at % 40 == 0) Ticks(1);
    }
    Ticks(1);
    ExpectErrors(errors.size());
}

TEST_F(TileRecords, OlderRecordsHaveTheirFixedLayout) {
    const auto read = [](const ByteWriter& record, Vector3i place) {
        ByteReader tail(record.Written(), TileCfg::Size);
        LegacyTileRecords::Deserialize_U(Item::Deserialize_TC(record.Written()), tail, place, Locator());
        EXPECT_TRUE(tail.AtEnd());
    };
    const CauldronContent potion{.Level = 2, .PotionId = 9, .PotionLevel = 1, .IsSplash = true};
    const auto cauldron = Build<Cauldron>(ItemId::Cauldron, Border());
    cauldron->SetContent(potion);
    ByteWriter record, expected;
    LegacyTileRecords::Serialize_U(record, *cauldron);
    expected.Int16(118).Position(Border()).Int32(0).Bytes(Bytes{2, 0, 0, 0, 9, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1, 1, 0});
    EXPECT_EQ(record.Written(), expected.Written());
    cauldron->ClearCauldron();
    read(record, Border());
    EXPECT_EQ(cauldron->Content(), potion);

    const auto furnace = BuildFurnace(Border(1));
    furnace->SetTileName("Forge");
    record.Clear();
    LegacyTileRecords::Serialize_U(record, *furnace);
    EXPECT_EQ(record.Size(), 38 + 5);
    const auto other = BuildFurnace(Border(2));
    read(record, Border(2));
    EXPECT_EQ(other->TileName(), "Forge");
}

TEST_F(TileRecords, FlatIceOfOlderWorldsSinksIntoItsWater) {
    const BlockData sheet({.ItemId = ItemId::Ice, .Height = 0});
    World().SetBlock(Border(0, -1), BlockData(ItemId::Flowing_Water));
    World().SetBlock(Border(0), sheet);
    World().SetBlock(Border(1), sheet);
    World().SetBlock(Border(2), BlockData(ItemId::Ice));
    BlockRegistration::RegisterBlocks(Column());
    EXPECT_EQ(CellAt(Border(0, -1)), BlockData(ItemId::Ice));
    EXPECT_EQ(CellAt(Border(0)).ItemId(), ItemId::Air);
    EXPECT_EQ(CellAt(Border(1)).ItemId(), ItemId::Air);
    EXPECT_NE(CellAt(Border(1, -1)).ItemId(), ItemId::Ice);
    EXPECT_EQ(CellAt(Border(2)), BlockData(ItemId::Ice));
}

TEST(EnchantmentOffers, ComeBackWithTheirCostsAndRefuseImpossibleCounts) {
    EnchantElement element;
    element.Level = 3;
    element.EnchantmentType = EnchantmentType::FireAspect;
    const EnchantmentTableRecords stored{
        .Seed = -5, .ArmorType = ArmorType::Helmet, .Enchants = std::vector(3, EnchantRecord{{element, element}, 7})};
    EnchantmentTableSerializer serializer;
    ByteWriter writer;
    serializer.Serialize(stored, writer);
    Bytes bytes = writer.Take();
    ASSERT_EQ(bytes.size(), 106u);
    ByteReader reader(bytes);
    const EnchantmentTableRecords read = serializer.Deserialize(reader);
    EXPECT_EQ(read.Seed, -5);
    EXPECT_EQ(read.ArmorType, ArmorType::Helmet);
    EXPECT_EQ(read.Enchants.at(2).EnchantmentCost, 3);
    EXPECT_EQ(read.Enchants.at(2).Enchantments.at(1).EnchantmentType, EnchantmentType::FireAspect);

    bytes[30] = 0x7F;
    ByteReader damaged(bytes);
    EXPECT_THROW(serializer.Deserialize(damaged), std::out_of_range);

    NbtCompound tags;
    tags.Add("Seed", int32_t{4}).Add("BookshelfCount", int32_t{2}).Add("ItemId", std::string("Iron_Sword"));
    for (const char* name : {"ToolType", "WeaponType", "ArmorType", "ItemMaterial"})
        tags.Add(name, std::string("None"));
    EXPECT_EQ(serializer.Deserialize(tags).ItemId, ItemId::Iron_Sword);
    EXPECT_EQ(serializer.Deserialize(tags).Enchants.size(), 3u);
}

}  // namespace Vantor::Cubora
