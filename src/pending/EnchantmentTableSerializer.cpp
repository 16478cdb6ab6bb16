/*
 * Both directions name themselves to Pending and leave the writer, reader or compound untouched,
 * and the two Deserialize overloads return default-built records.
 */
#include "world/persistence/EnchantmentTableSerializer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void EnchantmentTableSerializer::Serialize(const EnchantmentTableRecords&, ByteWriter&) {
    Pending("EnchantmentTableSerializer::Serialize");
}
EnchantmentTableRecords EnchantmentTableSerializer::Deserialize(ByteReader&) {
    Pending("EnchantmentTableSerializer::Deserialize");
    return {};
}
// Passes the same text as the ByteReader overload, so the Pending name alone can't tell which one
// ran.
EnchantmentTableRecords EnchantmentTableSerializer::Deserialize(const NbtCompound&) {
    Pending("EnchantmentTableSerializer::Deserialize");
    return {};
}

}  // namespace Vantor::Cubora
