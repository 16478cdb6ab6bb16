/*
 * Stores the state of an enchantment table and reads it from two forms: the binary one that
 * Serialize writes, and tags. Both readers fill the same EnchantmentTableRecords and finish with
 * SetOfferCosts, because the costs are in neither form. The binary form keeps as many offers as
 * the table had, while the reader of tags always returns three. Fields have no names in the binary
 * form, so the order of calls in Serialize and Deserialize is the format itself.
 */
#include "world/persistence/EnchantmentTableSerializer.h"

#include "common/nbt/NbtTag.h"
#include "shared/util/EnumNames.h"
#include "world/persistence/legacy/TagValues.h"

namespace Vantor::Cubora {

namespace {

constexpr int16_t OffersVersion = 1;
// The least an offer takes is its required level and its number of elements, 4 bytes each. An
// element is a level and a type, again 4 bytes each.
constexpr int32_t OfferBytes = 8, OfferElementBytes = 8;
constexpr size_t OffersInTags = 3;

// Costs aren't stored: each offer takes one more than the one before.
void SetOfferCosts(EnchantmentTableRecords& records) {
    int cost = 1;
    // Goes by position, so the list must be complete first: three offers cost 1, 2 and 3.
    for (EnchantRecord& offer : records.Enchants) offer.EnchantmentCost = cost++;
}

EnchantRecord OfferOfTags(const NbtCompound& tags) {
    EnchantRecord offer{.EnchantmentRequiredLevel = tags.At("EnchantmentRequiredLevel").IntValue()};
    // An offer without this tag is valid and has just its required level.
    if (!tags.Contains("EnchantRecords")) return offer;
    for (const NbtTag& tag : tags.At("EnchantRecords").AsList()) {
        EnchantElement& element = offer.Enchantments.emplace_back();
        element.Level = tag.AsCompound().At("EnchantmentLevel").IntValue();
        element.EnchantmentType = EnumOfTag<EnchantmentType>(tag.AsCompound(), "EnchantmentType");
    }
    return offer;
}

}  // namespace

// The fixed part is 2 bytes of version, seven numbers and the number of offers, 34 bytes in all.
// Three offers with two enchantments each add 3 * (8 + 2 * 8) = 72, which makes 106.
void EnchantmentTableSerializer::Serialize(const EnchantmentTableRecords& records, ByteWriter& writer) {
    writer.Int16(OffersVersion).Int32(records.Seed).Int32(records.BookshelfCount).Int32(records.ItemId);
    writer.Int32(records.ToolType).Int32(records.WeaponType).Int32(records.ArmorType).Int32(records.ItemMaterial);
    writer.Int32(records.Enchants.size());
    for (const EnchantRecord& offer : records.Enchants) {
        writer.Int32(offer.EnchantmentRequiredLevel).Int32(offer.Enchantments.size());
        for (const EnchantElement& element : offer.Enchantments)
            writer.Int32(element.Level).Int32(element.EnchantmentType);
    }
}

EnchantmentTableRecords EnchantmentTableSerializer::Deserialize(ByteReader& reader) {
    // Not used, but it must be read so that the seed comes next.
    reader.Int16();  // the version
    // Initializers in braces run in the order written, so each one takes the next number from the
    // reader. Moving a line here without moving it in Serialize would swap the fields.
    EnchantmentTableRecords records{.Seed = reader.Int32(),
                                    .BookshelfCount = reader.Int32(),
                                    .ItemId = reader.Int32<ItemId>(),
                                    .ToolType = reader.Int32<ToolType>(),
                                    .WeaponType = reader.Int32<WeaponType>(),
                                    .ArmorType = reader.Int32<ArmorType>(),
                                    .ItemMaterial = reader.Int32<ItemMaterial>()};
    // Count is given the smallest size of an offer, since the real size depends on the elements
    // that follow.
    records.Enchants.resize(size_t(reader.Count(OfferBytes)));
    for (EnchantRecord& offer : records.Enchants) {
        offer.EnchantmentRequiredLevel = reader.Int32();
        offer.Enchantments.resize(size_t(reader.Count(OfferElementBytes)));
        for (EnchantElement& element : offer.Enchantments) {
            element.Level = reader.Int32();
            element.EnchantmentType = reader.Int32<EnchantmentType>();
        }
    }
    SetOfferCosts(records);
    return records;
}

EnchantmentTableRecords EnchantmentTableSerializer::Deserialize(const NbtCompound& tags) {
    EnchantmentTableRecords records{.Seed = tags.At("Seed").IntValue(),
                                    .BookshelfCount = tags.At("BookshelfCount").IntValue(),
                                    .ItemId = EnumOfTag<ItemId>(tags, "ItemId"),
                                    .ToolType = EnumOfTag<ToolType>(tags, "ToolType"),
                                    .WeaponType = EnumOfTag<WeaponType>(tags, "WeaponType"),
                                    .ArmorType = EnumOfTag<ArmorType>(tags, "ArmorType"),
                                    .ItemMaterial = EnumOfTag<ItemMaterial>(tags, "ItemMaterial")};
    // Offers after the third are ignored, and a missing list is the same as an empty one.
    if (tags.Contains("Enchants"))
        for (const NbtTag& offer : tags.At("Enchants").AsList())
            if (records.Enchants.size() < OffersInTags) records.Enchants.push_back(OfferOfTags(offer.AsCompound()));
    // Pads a short list: one stored offer is followed by two without enchantments. This comes
    // before the costs are set, so the added offers get theirs too.
    records.Enchants.resize(OffersInTags);
    SetOfferCosts(records);
    return records;
}

}  // namespace Vantor::Cubora
