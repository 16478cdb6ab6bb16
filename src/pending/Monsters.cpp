/*
 * Spawn and position checks for these monsters note the call and return false, since `{}` makes a
 * false bool, whatever chunk or position is given.
 */
#include "entities/catalogue/Monsters.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool Witch::CanSpawn(Cubora::Chunk&, Vector3i) {
    Pending("Witch::CanSpawn");
    return {};
}
bool Enderman::CanSpawn(Cubora::Chunk&, Vector3i) {
    Pending("Enderman::CanSpawn");
    return {};
}
bool Ghast::CanSpawn(Cubora::Chunk&, Vector3i) {
    Pending("Ghast::CanSpawn");
    return {};
}
bool Skeleton::CheckPosition(Vector3i) const {
    Pending("Skeleton::CheckPosition");
    return {};
}

}  // namespace Vantor::Cubora
