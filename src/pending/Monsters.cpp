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

}  // namespace Vantor::Cubora
