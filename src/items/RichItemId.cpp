/*
 * Converts an item's key, a kind and a variant, to and from bytes, reads it from NBT tags and
 * prints it.
 */
#include "items/RichItemId.h"

#include "common/nbt/NbtTag.h"
#include "shared/coding/ByteConverter.h"
#include "shared/types/BlockData.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

RichItemId::RichItemId(const BlockData& blockData) : RichItemId(blockData.InnerItemId(), blockData.DecorId()) {}

int32_t RichItemId::Serialize(std::span<uint8_t> destination, int32_t offset) const {
    // The kind is written as four bytes and the variant adds one, which makes the 5 of
    // GetSerializedSize. Deserialize reads them in the same order.
    int32_t size = ByteConverter::ToByteArray(static_cast<int32_t>(ItemId), destination, offset);
    return size + ByteConverter::ToByteArray(DecorId, destination, offset + size);
}

int32_t RichItemId::Deserialize(std::span<const uint8_t> source, int32_t offset, RichItemId& richItemId) {
    int32_t itemId = 0;
    int32_t size = ByteConverter::FromByteArray(source, offset, itemId);
    richItemId.ItemId = static_cast<Orbweave::ItemId>(itemId);
    return size + ByteConverter::FromByteArray(source, offset + size, richItemId.DecorId);
}

void RichItemId::Deserialize(const NbtCompound& nbtCompound, Orbweave::ItemId& itemId, uint8_t& decorId) {
    const NbtTag *kind = nbtCompound.Find(ItemIdTag), *variant = nbtCompound.Find(DecorIdTag);
    // Both tags are checked before either output is written, so a missing one leaves the caller's
    // values as they were.
    if (!kind || !variant) throw FormatError("Tag(s) for RichItemId not found");
    itemId = static_cast<Orbweave::ItemId>(kind->IntValue());
    decorId = variant->ByteValue();
}

std::string RichItemId::ToString() const {
    // The byte is turned into an int here, so variant 3 ends in the digit 3 and not in a control
    // character.
    return Orbweave::ToString(ItemId) + "/" + std::to_string(DecorId);
}

}  // namespace Vantor::Cubora
