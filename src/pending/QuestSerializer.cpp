/*
 * Exposes quest saving and loading, where saving writes no bytes and both loading overloads leave
 * their source unread and return a default QuestData.
 */
#include "world/persistence/QuestSerializer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void QuestSerializer::Serialize(const QuestData&, ByteWriter&) {
    Pending("QuestSerializer::Serialize");
}
QuestData QuestSerializer::Deserialize(ByteReader&) {
    Pending("QuestSerializer::Deserialize");
    return {};
}
QuestData QuestSerializer::Deserialize(const NbtCompound&) {
    Pending("QuestSerializer::Deserialize");
    return {};
}

}  // namespace Vantor::Cubora
