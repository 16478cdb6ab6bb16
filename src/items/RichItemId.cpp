#include "items/RichItemId.h"

#include "shared/coding/ByteConverter.h"

namespace Vantor::Cubora {

int32_t RichItemId::Serialize(std::span<uint8_t> destination, int32_t offset) const {
    int32_t size = ByteConverter::ToByteArray(static_cast<int32_t>(ItemId), destination, offset);
    return size + ByteConverter::ToByteArray(DecorId, destination, offset + size);
}

int32_t RichItemId::Deserialize(std::span<const uint8_t> source, int32_t offset, RichItemId& richItemId) {
    int32_t itemId = 0;
    int32_t size = ByteConverter::FromByteArray(source, offset, itemId);
    richItemId.ItemId = static_cast<Orbweave::ItemId>(itemId);
    return size + ByteConverter::FromByteArray(source, offset + size, richItemId.DecorId);
}

}  // namespace Vantor::Cubora
