/*
 * Answers DeserializeNbt with false after naming it to Pending, leaving the GameData argument
 * untouched.
 */
#include "world/persistence/WorldSerializer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool WorldSerializer::DeserializeNbt(const std::string&, int, GameData&, bool) {
    Pending("WorldSerializer::DeserializeNbt");
    return false;
}

}  // namespace Vantor::Cubora
