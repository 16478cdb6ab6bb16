/*
 * Turns a decoded legacy record into a live Item, and the first bytes of a tile entity into a
 * TileCfg. Item::Init copies the plain fields, takes the size from the matching ItemSet template,
 * then lets ReadCategory fill the properties that the category names. If the category has its tail
 * bit, ReadTail adds the optional name, enchantments and potion.
 */
#include "items/LegacyRecords.h"

#include "items/Item.h"
#include "items/ItemSet.h"
#include "shared/coding/ByteReader.h"

namespace Vantor::Cubora {

namespace {

constexpr uint8_t FullSize = 15;
// A four-byte number and a one-byte type, as ReadEnchantments reads them.
constexpr int32_t EnchantmentSize = 5;

void ReadCategory(const ItemCfg& record, ItemProperties& properties) {
    auto material = static_cast<ItemMaterial>(record.material);
    // The mask drops the tail flag: 0x83 is armour with a tail, since its low four bits are 3.
    switch (record.category & ItemCfg::CategoryBits) {
        case ItemCfg::Weapon:
            properties.Weapon =
                WeaponProperties(record.durability_f, record.max_durability_f, record.damage_f, record.max_damage_f,
                                 static_cast<WeaponType>(record.sub_category), material);
            break;
        case ItemCfg::Tool:
            properties.Tool = ToolProperties(static_cast<ToolType>(record.sub_category), material, record.max_damage_f,
                                             record.damage_f, record.durability_f, record.max_durability_f);
            break;
        case ItemCfg::Armor:
            // The maximum comes last, so that the stored wear stays even when wear is off.
            properties.Armor = ArmorProperties(record.durability_f, 0, record.c_points,
                                               static_cast<ArmorType>(record.sub_category), material);
            properties.Armor.MaxDurability = record.max_durability_f;
            break;
        case ItemCfg::Food: properties.Food.Init(record.c_points); break;
        default: break;
    }
}

void ReadEnchantments(std::span<const uint8_t> section, EnchantProperties& enchantment) {
    ByteReader reader(section);
    enchantment.WorkPenalty = reader.Int32();
    // Braces evaluate their elements from left to right, so the number is read before the type.
    // Plain function arguments would promise no such order.
    for (int32_t left = reader.Count(EnchantmentSize); left > 0; --left)
        enchantment.Enchantments.push_back({reader.Int32(), reader.Byte<EnchantmentType>()});
}

PotionProperties ReadPotion(std::span<const uint8_t> section) {
    ByteReader reader(section);
    return {reader.Int32<PotionType>(), reader.Int32()};
}

void ReadTail(std::span<const uint8_t> tail, Item& item) {
    ByteReader reader(tail);
    // Says which sections follow. They must be read in this order: 5, for example, means a name
    // and then a potion.
    int32_t sections = reader.Int32();
    if (sections & ItemCfg::HasName) item.ItemName = reader.Text();
    if (sections & ItemCfg::HasEnchantments) ReadEnchantments(reader.Block(), item.ItemProperties.Enchantment);
    if (sections & ItemCfg::HasPotion) item.ItemProperties.Potion = ReadPotion(reader.Block());
}

}  // namespace

void Item::Init(const ItemCfg& record) {
    ItemId = record.id;
    SetStackCount(record.count);
    MaxStackCount = record.max_count;
    BackpackId = record.slot;
    DecorId = record.decor_id;
    IsBlock = record.is_block != 0;
    // The record holds no size, so the template gives it, or 15 by 15 if there is none. For a
    // variant that its kind lacks GetItem throws, which ends Init here.
    ItemSet::Template kind = ItemSet::GetItem(ItemId, DecorId);
    Height = kind ? kind->Height : FullSize;
    Width = kind ? kind->Width : FullSize;
    BurningTime = record.burning_time;
    ExperienceCount = record.x_points;
    ReadCategory(record, ItemProperties);
    if (record.category & ItemCfg::HasTail) ReadTail(record.tail, *this);
}

TileCfg Item::Deserialize_TC(std::span<const uint8_t> record) {
    ByteReader reader(record);
    // Two bytes of id and four numbers of four bytes make up the 18 of TileCfg::Size.
    return {reader.Int16<Orbweave::ItemId>(), reader.Int32(), reader.Int32(), reader.Int32(), reader.Int32()};
}

}  // namespace Vantor::Cubora
