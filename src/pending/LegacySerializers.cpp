#include "world/persistence/LegacySerializers.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void ItemSerializer::Serialize_U(ByteWriter&, const Item&) {
    Pending("ItemSerializer::Serialize_U");
}

std::shared_ptr<Item> ItemSerializer::Deserialize(ByteReader&) {
    Pending("ItemSerializer::Deserialize");
    return nullptr;
}
std::shared_ptr<Item> ItemSerializer::Deserialize(const NbtCompound&) {
    Pending("ItemSerializer::Deserialize");
    return nullptr;
}
std::shared_ptr<DropableItem> ItemEntitySerializer::Deserialize(const NbtCompound&) {
    Pending("ItemEntitySerializer::Deserialize");
    return nullptr;
}
EntityData EntitySerializerBase::Deserialize(const NbtCompound&) {
    Pending("EntitySerializerBase::Deserialize");
    return {};
}

}  // namespace Vantor::Cubora
