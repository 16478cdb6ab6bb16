#include "entities/catalogue/Animals.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool Fish::CanSpawn(const Cubora::Chunk&, Vector3i) {
    Pending("Fish::CanSpawn");
    return {};
}

}  // namespace Vantor::Cubora
