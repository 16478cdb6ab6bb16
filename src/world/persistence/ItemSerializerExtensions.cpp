/*
 * Stores item stacks as an untagged sequence of fields and reads them back. SerializeItem and
 * ReadItem have to agree on order and widths. From version 2 on, a crossbow's projectile follows
 * as a nested item record inside a block, which makes both directions recursive; reading passes
 * the depth along as a parameter. Metadata that proves unreadable is dropped, while the item that
 * holds it survives.
 */
#include "world/persistence/ItemSerializerExtensions.h"

#include "frame/DebugVantor.h"
#include "shared/types/ItemMetaData.h"

namespace Vantor::Cubora::ItemSerializerExtensions {

namespace {

constexpr int32_t NoList = -1, EnchantBytes = 5;
// A crossbow in a crossbow in a crossbow: nobody loads that.
constexpr int DeepestMetaData = 4;

// Declared ahead because it and the metadata readers call each other.
ItemData ReadItem(ByteReader& reader, int version, int depth);

void SerializeEnchantments(ByteWriter& writer, const ItemData& item) {
    // An empty slot gets -1 and an item without enchantments gets 0. The reader makes an empty
    // list of both.
    bool isEmptySlot = item.ItemId == ItemId::Void && item.Enchantments.empty();
    writer.Int32(isEmptySlot ? NoList : int32_t(item.Enchantments.size()));
    for (const EnchantElement& enchant : item.Enchantments) writer.Byte(enchant.EnchantmentType).Int32(enchant.Level);
}

std::vector<EnchantElement> DeserializeEnchantments(ByteReader& reader) {
    int32_t count = reader.Int32();
    // With 23 bytes left, at most 4 enchantments fit. The check has to precede the vector, which
    // is allocated at the size of the count.
    if (count > reader.Remaining() / EnchantBytes) throw std::out_of_range("More enchantments than bytes");
    // Without the max, -1 would turn into a huge size_t.
    std::vector<EnchantElement> enchantments(size_t(std::max(count, 0)));
    for (EnchantElement& enchant : enchantments) {
        enchant.EnchantmentType = reader.Byte<EnchantmentType>();
        enchant.Level = reader.Int32();
    }
    return enchantments;
}

void SerializeCrossbowMetaData(ByteWriter& body, ItemMetaData& metaData) {
    auto* crossbow = metaData.OfType<CrossbowItemMetaData>();
    if (!crossbow) return DebugVantor::LogError("ItemMetaData is not crossbow");
    body.Byte(0).Byte(Version);
    // Written with the default version, which has to be the same as the version byte just before
    // it.
    SerializeItem(body, crossbow->Projectile);
}

std::shared_ptr<ItemMetaData> DeserializeCrossbowMetaData(ByteReader& body, int depth) {
    if (body.Remaining() < 2) {
        DebugVantor::LogError("DeserializeCrossbowMetaData: not enough size!");
        return nullptr;
    }
    // The metadata of the outermost item has depth 0, so depths 0 to 3 are read and depth 4
    // throws. DeserializeMetaData catches that at the same level, so only the innermost metadata
    // is lost.
    if (depth >= DeepestMetaData) throw std::out_of_range("An item record holds itself too often");
    body.Byte();  // the format
    int version = body.Byte();
    auto crossbow = std::make_shared<CrossbowItemMetaData>();
    crossbow->Projectile = ReadItem(body, version, depth + 1);
    return crossbow;
}

void SerializeMetaData(ByteWriter& writer, ItemMetaData* metaData) {
    bool isStored = metaData && metaData->Type() == ItemMetaDataType::CrossbowProjectile;
    writer.Bool(isStored);
    if (!isStored) return;
    // A block begins with its length, so the body has to be complete before it is written.
    ByteWriter body;
    SerializeCrossbowMetaData(body, *metaData);
    writer.Byte(metaData->Type()).Block(body.Written());
}

std::shared_ptr<ItemMetaData> DeserializeMetaData(ByteReader& reader, int depth) {
    if (!reader.Bool()) return nullptr;
    auto type = reader.Byte<ItemMetaDataType>();
    // Taking the whole block first puts the outer reader behind the metadata, even when the type
    // is unknown or the body is damaged.
    std::vector<uint8_t> bytes = reader.Block();
    if (type != ItemMetaDataType::CrossbowProjectile) return nullptr;
    // Only out_of_range is turned into missing metadata; other exceptions reach the caller of
    // DeserializeItem.
    try {
        ByteReader body(bytes);
        auto metaData = DeserializeCrossbowMetaData(body, depth);
        // A body with bytes left over isn't accepted either and goes on to the error below.
        if (body.AtEnd()) return metaData;
    } catch (const std::out_of_range&) {
        // The projectile is longer than the body.
    }
    DebugVantor::LogError("ItemMetaDataDeserializers deserialize wrong size");
    return nullptr;
}

ItemData ReadItem(ByteReader& reader, int version, int depth) {
    ItemData item;
    item.ItemId = reader.Int16<ItemId>();
    item.DecorId = reader.Byte();
    item.BackpackId = reader.Int32();
    item.StackCount = reader.Int32();
    item.Durability = reader.Float();
    item.IsBlock = reader.Bool();
    item.Experience = reader.Int32();
    item.WorkPenalty = reader.Int32();
    item.PotionLvl = reader.Int32();
    item.ItemName = reader.Text();
    item.Enchantments = DeserializeEnchantments(reader);
    if (version >= 2) item.MetaData = DeserializeMetaData(reader, depth);
    return item;
}

}  // namespace

// The version isn't written here, so the caller has to store it or be able to derive it. It
// decides only whether metadata follows; a projectile inside is written with the current version.
void SerializeItem(ByteWriter& writer, const ItemData& item, int version) {
    writer.Int16(item.ItemId)
        .Byte(item.DecorId)
        .Int32(item.BackpackId)
        .Int32(item.StackCount)
        .Float(item.Durability)
        .Bool(item.IsBlock)
        .Int32(item.Experience)
        .Int32(item.WorkPenalty)
        .Int32(item.PotionLvl)
        .Text(item.ItemName);
    SerializeEnchantments(writer, item);
    if (version >= 2) SerializeMetaData(writer, item.MetaData.get());
}

ItemData DeserializeItem(ByteReader& reader, int version) {
    return ReadItem(reader, version, 0);
}

}  // namespace Vantor::Cubora::ItemSerializerExtensions
