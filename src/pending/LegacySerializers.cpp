/*
 * NBT readers that ignore their input: an item gives null, while an entity gives a
 * value-initialised EntityData, which can't be tested like a pointer.
 */
#include "world/persistence/LegacySerializers.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<DropableItem> ItemEntitySerializer::Deserialize(const NbtCompound&) {
    Pending("ItemEntitySerializer::Deserialize");
    return nullptr;
}
EntityData EntitySerializerBase::Deserialize(const NbtCompound&) {
    Pending("EntitySerializerBase::Deserialize");
    return {};
}

}  // namespace Vantor::Cubora
