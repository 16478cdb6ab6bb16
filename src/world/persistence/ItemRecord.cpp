/*
 * Writes an item stack as a fixed sequence of fields and reads it back in the same order. From
 * version 2 on, metadata follows, and a crossbow's metadata holds its projectile as another item
 * record, so Serialize and Deserialize call themselves through the metadata functions. Such
 * metadata stands in a block of its own, so that damage inside it costs the metadata and not the
 * item around it.
 */
#include "world/persistence/ItemRecord.h"

#include "frame/DebugVantor.h"
#include "shared/types/ItemMetaData.h"

namespace Vantor::Cubora {

namespace {

// A crossbow in a crossbow in a crossbow: nobody loads that.
constexpr int DeepestMetaData = 4;
// Counts how many metadata bodies this thread is inside of, so that items read on other threads
// don't add to it.
thread_local int depth = 0;

struct Deeper {
    Deeper() {
        if (++depth > DeepestMetaData) {
            // A constructor that throws gets no destructor call, so the step is taken back here.
            // At a depth of 4 the counter goes to 5, back to 4, and then the exception leaves.
            depth--;
            throw std::runtime_error("An item record holds itself too often");
        }
    }
    ~Deeper() { depth--; }
};

// Metadata of other kinds is written as a plain false and is gone after loading.
void SerializeMetaData(ByteWriter& writer, const std::shared_ptr<ItemMetaData>& metaData) {
    auto* crossbow = metaData ? metaData->OfType<CrossbowItemMetaData>() : nullptr;
    writer.Bool(crossbow);
    if (!crossbow) return;
    ByteWriter body;
    // The second byte is the version of the projectile's own record, which the reader uses in
    // place of the outer one.
    body.Byte(0).Byte(ItemRecord::Version);
    ItemRecord::Serialize(body, crossbow->Projectile);
    writer.Byte(ItemMetaDataType::CrossbowProjectile).Block(body.Written());
}

std::shared_ptr<ItemMetaData> DeserializeMetaData(ByteReader& reader) {
    if (!reader.Bool()) return nullptr;
    auto type = reader.Byte<ItemMetaDataType>();
    // The block is taken off before the type is looked at, so that the outer reader stands behind
    // the metadata whatever happens to it.
    std::vector<uint8_t> bytes = reader.Block();
    if (type != ItemMetaDataType::CrossbowProjectile) return nullptr;
    try {
        Deeper deeper;
        ByteReader body(bytes);
        body.Byte();
        int version = body.Byte();
        auto crossbow = std::make_shared<CrossbowItemMetaData>();
        crossbow->Projectile = ItemRecord::Deserialize(body, version);
        if (body.AtEnd()) return crossbow;
        DebugVantor::LogError("ItemMetaDataDeserializers deserialize wrong size");
    } catch (...) {
        // Nesting that is too deep also ends here, at the level that went too far: the fifth
        // metadata is dropped and the four around it are kept.
        DebugVantor::LogException();
    }
    return nullptr;
}

}  // namespace

void ItemRecord::Serialize(ByteWriter& writer, const ItemData& item, int version) {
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
    writer.Int32(item.Enchantments.size());
    for (const EnchantElement& enchant : item.Enchantments) writer.Byte(enchant.EnchantmentType).Int32(enchant.Level);
    if (version >= 2) SerializeMetaData(writer, item.MetaData);
}

ItemData ItemRecord::Deserialize(ByteReader& reader, int version) {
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
    int32_t count = reader.Int32();  // -1 for no list
    // An enchantment takes 5 bytes, one for the type and four for the level. With 12 bytes left, 2
    // can fit and a count of 3 throws. Negative counts pass and leave the list empty.
    if (count > reader.Remaining() / 5) throw std::out_of_range("More enchantments than bytes");
    for (int32_t i = 0; i < count; i++) {
        EnchantElement enchant;
        enchant.EnchantmentType = reader.Byte<EnchantmentType>();
        enchant.Level = reader.Int32();
        item.Enchantments.push_back(enchant);
    }
    if (version >= 2) item.MetaData = DeserializeMetaData(reader);
    return item;
}

}  // namespace Vantor::Cubora
