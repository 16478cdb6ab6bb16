/*
 * Feeds hand-made item and tile records to the readers of the old binary format and checks what
 * comes out. The sword and the inline records go through Read, which runs Item::Init on a new
 * item, while tile headers go straight to Item::Deserialize_TC. Good records are compared field by
 * field; shortened or damaged ones must end in std::out_of_range.
 */
#include "items/LegacyRecords.h"

#include "ItemWorld.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

using LegacyItem = ItemWorld;

// clang-format off
const std::vector<uint8_t> Tail = {
    0, 0, 0, 7,
    0, 0, 0, 3,  'B', 0xc3, 0xa4,
    0, 0, 0, 18, 0, 0, 0, 5,  0, 0, 0, 2,  0, 0, 0, 4, 12,  0, 0, 0, 1, 28,
    0, 0, 0, 8,  0, 0, 0, 6,  0, 0, 0, 2,
};
// clang-format on

ItemCfg Sword(std::span<const uint8_t> tail) {
    // The two durabilities and the two damages all differ, so swapped fields show in the
    // comparison. The tail is passed as a view, so its bytes must live until Read has returned.
    return {.durability_f = 100,
            .max_durability_f = 1562,
            .damage_f = 7,
            .max_damage_f = 8,
            .x_points = 9,
            .id = Diamond_Sword,
            .burning_time = 300,
            .category = 0x81,
            .sub_category = 1,
            .material = 4,
            .count = 1,
            .max_count = 1,
            .slot = 255,
            .tail = tail};
}

// An exception from Init passes through to the caller, and the half-filled item is freed on the
// way.
std::shared_ptr<Item> Read(const ItemCfg& record) {
    auto item = std::make_shared<Item>();
    item->Init(record);
    return item;
}

}  // namespace

TEST_F(LegacyItem, TakesEverythingFromItsRecord) {
    auto sword = Read(Sword(Tail));
    EXPECT_EQ(sword->ToString(),
              "[Item: Diamond_Sword, decor: 0, potion: Swiftness#2, enchant: Sharpness#4+Mending#1]");
    EXPECT_EQ(sword->ItemName, "Bä");
    EXPECT_EQ(sword->BackpackId, 255);
    EXPECT_EQ(sword->BurningTime, 300);
    EXPECT_EQ(sword->ExperienceCount, 9);
    const ItemProperties& properties = sword->ItemProperties;
    EXPECT_EQ(properties.Enchantment.WorkPenalty, 5);
    EXPECT_EQ(properties.Weapon.WeaponType, WeaponType::Sword);
    EXPECT_EQ(properties.ItemMaterial(), ItemMaterial::Dimond);
    EXPECT_EQ(
        (std::array{properties.Durability(), properties.MaxDurability(), properties.Damage(), properties.MaxDamage()}),
        (std::array<float, 4>{100, 1562, 7, 8}));

    int breaks = 0;
    sword->OnItemBroken.Add([&](Item&) { ++breaks; });
    // Going from 100 to 0 must raise the event exactly once.
    sword->ItemProperties.SetDurability(0);
    EXPECT_EQ(breaks, 1);
}

TEST_F(LegacyItem, TheCategoryChoosesTheRecord) {
    // c_points packs three values: 4 in the low four bits, 48 from bit 4 up (768) and the flag
    // 0x800 (2048), together 2820. Read as food, it gives 4 points, a saturation of 9.6 and the
    // ignored hunger level.
    ItemCfg record{.durability_f = 10,
                   .max_durability_f = 20,
                   .damage_f = 3,
                   .max_damage_f = 4,
                   .c_points = 4 | 48 << 4 | 0x800,
                   .id = Stick,
                   .category = ItemCfg::Tool,
                   .sub_category = 4};
    ItemProperties tool = Read(record)->ItemProperties;
    EXPECT_EQ(tool.Tool.ToolType, ToolType::Pickaxe);
    EXPECT_EQ((std::array{tool.Durability(), tool.MaxDurability(), tool.Damage(), tool.MaxDamage()}),
              (std::array<float, 4>{10, 20, 3, 4}));

    record.category = ItemCfg::Food;
    FoodProperties food = Read(record)->ItemProperties.Food;
    EXPECT_EQ(food.FoodPoints, 4);
    EXPECT_FLOAT_EQ(food.SaturationPoints, 9.6f);
    EXPECT_TRUE(food.IgnoreHungerLevel);

    // The sub_category 4 that meant a pickaxe for a tool means boots here.
    record.category = ItemCfg::Armor;
    record.c_points = 6;
    locator.Settings.IsWearOn = false;
    ArmorProperties armor = Read(record)->ItemProperties.Armor;
    EXPECT_EQ(armor.ArmorType, ArmorType::Boots);
    EXPECT_EQ(armor.DefensePoints, 6);
    EXPECT_EQ(armor.Durability(), 10);
    EXPECT_EQ(armor.MaxDurability, 20);

    // For a category without a record of its own the maximum is 1, not the 20 that the record
    // holds.
    record.category = 9;
    EXPECT_EQ(Read(record)->ItemProperties.MaxDurability(), 1);
}

TEST_F(LegacyItem, ItsSizeIsThatOfItsKind) {
    auto slab = Read({.id = Wood_Slab, .count = 200, .decor_id = 2, .is_block = 2});
    EXPECT_EQ(slab->Height, 9);
    EXPECT_EQ(slab->StackCount(), 200);
    EXPECT_TRUE(slab->IsBlock);
    ExpectErrors(1);
    EXPECT_EQ(Read({.id = Bedrock})->Height, 15);
    EXPECT_THROW(Read({.id = Wood_Slab, .decor_id = 6}), std::out_of_range);
}

// The first loop cuts the tail to every length from 0 up to one byte short, so each field in turn
// is the one that is missing its end.
TEST_F(LegacyItem, ReadingStaysInsideTheRecord) {
    for (size_t size = 0; size < Tail.size(); ++size)
        EXPECT_THROW(Read(Sword(std::span(Tail).first(size))), std::out_of_range) << size;
    // The name's length, that of the enchantments, their count, the potion's length.
    for (size_t length : {4, 11, 19, 33}) {
        // As the highest byte of a length of 3, 0x7f makes 2130706435, far past the end, and 0xff
        // makes -16777213 if the number is read as signed.
        for (uint8_t highByte : {0x7f, 0xff}) {
            std::vector<uint8_t> tail = Tail;
            tail[length] = highByte;
            EXPECT_THROW(Read(Sword(tail)), std::out_of_range) << length;
        }
    }
}

TEST(LegacyTile, TheHeaderIsHighByteFirst) {
    // A two-byte id and four four-byte numbers make 2 + 4 * 4 = 18 bytes. The numbers are signed,
    // so a set top bit gives a negative one, even for the count.
    const uint8_t bytes[TileCfg::Size] = {0, 54, 0xff, 0xff, 0xff, 0xfe, 0, 0, 0, 64, 0, 0, 1, 0, 0x80, 0, 0, 3};
    TileCfg header = Item::Deserialize_TC(bytes);
    EXPECT_EQ(header.id, Chest);
    EXPECT_EQ((std::array{header.pos_x, header.pos_y, header.pos_z, header.x_count}),
              (std::array{-2, 64, 256, INT32_MIN + 3}));
    EXPECT_THROW(Item::Deserialize_TC(std::span(bytes).first(17)), std::out_of_range);
}

}  // namespace Vantor::Cubora
