/*
 * Writes no bytes and reads none: Serialize leaves the writer untouched, and both Deserialize
 * overloads return null and log under one shared name.
 */
#include "world/persistence/PlayerSerializer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void PlayerSerializer::Serialize(const PlayerData&, ByteWriter&) {
    Pending("PlayerSerializer::Serialize");
}
std::shared_ptr<PlayerData> PlayerSerializer::Deserialize(ByteReader&) {
    Pending("PlayerSerializer::Deserialize");
    return nullptr;
}
std::shared_ptr<PlayerData> PlayerSerializer::Deserialize(GameData&, const NbtCompound&) {
    Pending("PlayerSerializer::Deserialize");
    return nullptr;
}

}  // namespace Vantor::Cubora
