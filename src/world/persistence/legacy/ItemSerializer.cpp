/*
 * Converts item stacks to and from the older raw records, and reads them from tags. A raw record
 * has a fixed head, then, if flagged, a tail of optional sections, and zeros up to a multiple of
 * four bytes. The head holds one category of properties in shared fields; name, enchantments and
 * potion go into the tail, which is read as plain bytes and left to Item::Init. The helpers for
 * strings, floats and vectors serve the entity records as well.
 */
#include "world/persistence/legacy/ItemSerializer.h"

#include <bit>
#include <cmath>

#include "frame/tasks/TaskErrors.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "world/persistence/legacy/TagValues.h"

namespace Vantor::Cubora {

namespace {

// The most that the 16-bit length in front of a string can tell.
constexpr size_t LongestRawString = 0xFFFF;
constexpr int ItemRecordAlignment = 4;
// How food's values are packed into one number.
constexpr int SaturationScale = 5, SaturationShift = 4, IgnoresHungerBit = 0x800;

// Gives 0 to 3: a size of 49 needs 3 bytes to reach 52, and 52 needs none. The mask works only
// while the alignment is a power of two.
int PaddingAfter(int size) {
    return -size & (ItemRecordAlignment - 1);
}

// Fills the fields that weapons, tools and armor have in common; the caller adds damage or defense
// points.
void DescribeWear(ItemCfg& record, ItemCfg::Category category, auto type, const BaseProperties& wear) {
    record.category = category;
    record.sub_category = uint8_t(type);
    record.material = uint8_t(wear.ItemMaterial);
    record.durability_f = wear.Durability();
    record.max_durability_f = wear.MaxDurability;
}

ItemCfg CategoryOf(const ItemProperties& properties) {
    ItemCfg record;
    // A record has room for one category, so the first match in this order wins.
    if (const auto& weapon = properties.Weapon; weapon.WeaponType != WeaponType::None) {
        DescribeWear(record, ItemCfg::Weapon, weapon.WeaponType, weapon);
        record.damage_f = weapon.Damage;
        record.max_damage_f = weapon.MaxDamage;
    } else if (const auto& tool = properties.Tool; tool.ToolType != ToolType::None) {
        DescribeWear(record, ItemCfg::Tool, tool.ToolType, tool);
        record.damage_f = tool.Damage;
        record.max_damage_f = tool.MaxDamage;
    } else if (const auto& armor = properties.Armor; armor.ArmorType != ArmorType::None) {
        DescribeWear(record, ItemCfg::Armor, armor.ArmorType, armor);
        record.c_points = armor.DefensePoints;
    } else if (const auto& food = properties.Food; food.FoodPoints != 0) {
        record.category = ItemCfg::Food;
        // Food points take the lowest four bits, saturation times 5 starts at bit 4, and the flag
        // is bit 11. With 5 points, a saturation of 2 and the flag this is 5 + 160 + 2048 = 2213.
        // The parts stay apart only while the points are below 16 and the scaled saturation is
        // below 128.
        record.c_points = food.FoodPoints | int32_t(food.SaturationPoints * SaturationScale) << SaturationShift |
                          (food.IgnoreHungerLevel ? IgnoresHungerBit : 0);
    } else {
        // The bit pattern 1, not the number 1.0: the field's four bytes then hold the integer 1.
        record.damage_f = std::bit_cast<float>(1);
    }
    return record;
}

// One bit for each section that the tail will hold. Zero means that the item needs no sections.
int32_t SectionsOf(const Item& item) {
    return (item.ItemName.empty() ? 0 : ItemCfg::HasName) |
           (item.ItemProperties.Enchantment.Enchantments.empty() ? 0 : ItemCfg::HasEnchantments) |
           (item.ItemProperties.Potion.PotionType == PotionType::None ? 0 : ItemCfg::HasPotion);
}

// The sections follow in the order name, enchantments, potion. Each starts with its length, on
// which TakeItemTail relies to step over it.
void WriteItemTail(ByteWriter& writer, const Item& item) {
    const int32_t sections = SectionsOf(item);
    writer.Int32(sections);
    if (sections & ItemCfg::HasName) writer.Text(item.ItemName);
    if (sections & ItemCfg::HasEnchantments) {
        const EnchantProperties& magic = item.ItemProperties.Enchantment;
        // Collected apart, because the length in front is known only when the last element is
        // written.
        ByteWriter section;
        section.Int32(magic.WorkPenalty).Int32(magic.Enchantments.size());
        for (const EnchantElement& element : magic.Enchantments)
            section.Int32(element.Level).Byte(element.EnchantmentType);
        writer.Block(section.Written());
    }
    if (sections & ItemCfg::HasPotion) {
        const PotionProperties& potion = item.ItemProperties.Potion;
        writer.Block(ByteWriter().Int32(potion.PotionType).Int32(potion.Lvl).Written());
    }
}

// Sections that only a later version knew are stepped over like the others.
std::vector<uint8_t> TakeItemTail(ByteReader& reader) {
    // A copy runs ahead to measure the tail, while the reader itself stays at its start and then
    // takes all of it at once.
    ByteReader ahead = reader;
    // Each set bit stands for one section, so a word of binary 101 means two lengths to read and
    // skip.
    for (int left = std::popcount(ahead.Int32<uint32_t>()); left > 0; left--) ahead.Skip(ahead.Count(1));
    std::vector<uint8_t> tail = reader.Bytes(ahead.Position() - reader.Position());
    // The tail's size is enough here: the head is 36 bytes long, a multiple of four, and doesn't
    // change the padding.
    reader.Skip(PaddingAfter(int(tail.size())));
    return tail;
}

// ItemType decides which other tags are needed. A type that is none of the five gives empty
// properties.
ItemProperties PropertiesOfTags(const NbtCompound& tags, ItemId id, uint8_t decor) {
    const auto number = [&](const char* name) { return tags.At(name).FloatValue(); };
    const auto material = [&] { return EnumOfTag<ItemMaterial>(tags, "ItemMaterial"); };
    const std::string& type = tags.At("ItemType").StringValue();
    if (type == "Tool")
        return ToolProperties(EnumOfTag<ToolType>(tags, "ToolType"), material(), number("MaxDamage"), number("Damage"),
                              number("Durability"), number("MaxDurability"));
    if (type == "Weapon")
        return WeaponProperties(number("Durability"), number("MaxDurability"), number("Damage"), number("MaxDamage"),
                                EnumOfTag<WeaponType>(tags, "WeaponType"), material());
    if (type == "Armor")
        return ArmorProperties(number("Durability"), number("MaxDurability"), tags.At("DefensePoints").ByteValue(),
                               EnumOfTag<ArmorType>(tags, "ArmorType"), material());
    if (type == "Potion")
        return PotionProperties{EnumOfTag<PotionType>(tags, "PotionType"), tags.At("PotionLevel").IntValue()};
    if (type != "Food") return {};
    // Food has no values of its own in the tags. They come from the game's item with this id and
    // decor, so there has to be one.
    const ItemSet::Template kind = ItemSet::GetItem(id, decor);
    if (!kind) throw FormatError(ToString(id) + " is no food");
    return kind->ItemProperties.Food;
}

}  // namespace

void ItemSerializer::Serialize(ByteWriter& writer, const Item* item) {
    // Stands in for an empty slot, so that null also takes up a record. Deserialize turns it back
    // into null.
    static const Item itemVoid(0, ItemId::Void, 0, false);
    Serialize_U(writer, item ? *item : itemVoid);
}

void ItemSerializer::Serialize_U(ByteWriter& writer, const Item& item) {
    // The writer may already hold other data, and the padding counts from the start of this
    // record.
    const int start = writer.Size();
    const ItemCfg record = CategoryOf(item.ItemProperties);
    // Any category but Plain gets a tail, even without sections; it is then just a zero word, and
    // the record has 40 bytes. A plain item without sections has only the 36 of the head.
    const bool hasTail = record.category != ItemCfg::Plain || SectionsOf(item) != 0;
    for (float value : {record.durability_f, record.max_durability_f, record.damage_f, record.max_damage_f})
        SerializeFloat(writer, value);
    writer.Int32(record.c_points).Int32(item.ExperienceCount).Int16(item.ItemId).Int16(item.BurningTime);
    // The flag for the tail shares the byte with the category.
    writer.Byte(record.category | (hasTail ? ItemCfg::HasTail : 0)).Byte(record.sub_category).Byte(record.material);
    writer.Byte(item.StackCount()).Byte(item.MaxStackCount).Byte(item.BackpackId).Byte(item.DecorId).Bool(item.IsBlock);
    if (hasTail) WriteItemTail(writer, item);
    for (int left = PaddingAfter(writer.Size() - start); left > 0; left--) writer.Byte(0);
}

// Reads the head in the order of Serialize_U. The category in the result keeps its tail flag.
ItemCfg ItemSerializer::Deserialize_U(ByteReader& reader, std::vector<uint8_t>& tailBytes) {
    ItemCfg record;
    for (float* value : {&record.durability_f, &record.max_durability_f, &record.damage_f, &record.max_damage_f})
        *value = DeserializeFloat(reader);
    record.c_points = reader.Int32();
    record.x_points = reader.Int32();
    record.id = reader.Int16<ItemId>();
    record.burning_time = reader.Int16();
    for (uint8_t* value : {&record.category, &record.sub_category, &record.material, &record.count, &record.max_count,
                           &record.slot, &record.decor_id, &record.is_block})
        *value = reader.Byte();
    // The bytes go into the caller's vector, which has to be kept while the record is in use.
    // Without the flag the vector isn't touched.
    if (record.category & ItemCfg::HasTail) record.tail = tailBytes = TakeItemTail(reader);
    return record;
}

std::shared_ptr<Item> ItemSerializer::Deserialize(ByteReader& reader) {
    std::vector<uint8_t> tail;
    const ItemCfg record = Deserialize_U(reader, tail);
    // By now the whole record has been read, so the next one can follow even when this one gives
    // null.
    if (record.id == ItemId::Void || NameOf(record.id).empty()) return nullptr;
    auto item = std::make_shared<Item>();
    // An item that Init couldn't fill is dropped for null, whereas damage met while reading the
    // bytes above is thrown.
    return LogErrorsOf([&] { item->Init(record); }) ? item : nullptr;
}

std::shared_ptr<Item> ItemSerializer::Deserialize(const NbtCompound& tags) {
    const auto byte = [&](const char* name) { return tags.At(name).ByteValue(); };
    const NbtTag* found = tags.Find("Properties");
    // Decided before the other tags are looked up, so an empty slot doesn't need them.
    if (!found || !found->AsCompound().Contains("ItemType")) return nullptr;

    const auto id = EnumOfTag<ItemId>(tags, "Id");
    ItemProperties properties = PropertiesOfTags(found->AsCompound(), id, byte("DecorId"));
    if (const NbtTag* penalty = tags.Find("WorkPenalty")) properties.Enchantment.WorkPenalty = penalty->IntValue();
    // Read whatever the ItemType is, so any kind of item can carry enchantments.
    ForEachCompound(found->AsCompound(), "Enchantment", [&](const NbtCompound& element) {
        properties.Enchantment.Enchantments.push_back(
            {element.At("EnchantLevel").IntValue(), EnumOfTag<EnchantmentType>(element, "EnchantType")});
    });
    // These two may be missing, which leaves no experience and no name. The tags read with At have
    // to be there.
    const NbtTag *experience = tags.Find("Experience"), *name = tags.Find("ItemName");
    auto item = std::make_shared<Item>(byte("Count"), id, byte("DecorId"), byte("IsBlock") != 0, properties,
                                       tags.At("BurningTick").ShortValue(), byte("MaxCount"),
                                       experience ? experience->IntValue() : 0);
    item->BackpackId = byte("Slot");
    if (name) item->ItemName = name->StringValue();
    return item;
}

void ItemSerializer::SerializeString(ByteWriter& writer, std::string_view text) {
    // Steps back while the first byte left out continues a UTF-8 character, so none is cut in two.
    // If a character of three bytes starts at 65534 in a longer text, the length goes from 65535
    // to 65534 and the character is left out whole.
    size_t length = std::min(text.size(), LongestRawString);
    while (length > 0 && length < text.size() && (text[length] & 0xC0) == 0x80) length--;
    writer.Int16(length).TextBytes(text.substr(0, length));
}

// Stores the bits unchanged, in the form that DeserializeFloat expects.
void ItemSerializer::SerializeFloat(ByteWriter& writer, float value) {
    writer.Int32(std::bit_cast<int32_t>(value));
}

float ItemSerializer::DeserializeFloat(ByteReader& reader) {
    const float value = std::bit_cast<float>(reader.Int32());
    // Damaged bytes can spell NaN or infinity; as 0 they can't spread into places and
    // durabilities.
    return std::isfinite(value) ? value : 0;
}

void ItemSerializer::SerializeVector(ByteWriter& writer, Engine::Vector3 vector) {
    for (float value : {vector.x, vector.y, vector.z}) SerializeFloat(writer, value);
}

Engine::Vector3 ItemSerializer::DeserializeVector(ByteReader& reader) {
    // The braces guarantee that x is read first, then y, then z.
    return {DeserializeFloat(reader), DeserializeFloat(reader), DeserializeFloat(reader)};
}

}  // namespace Vantor::Cubora
