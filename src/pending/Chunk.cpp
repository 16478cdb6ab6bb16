/*
 * Answers chunk queries with fixed values: the chunk counts as stable, its light is not ready and
 * reads as Undefined, and it has no neighbours on its four sides. Callers must handle the null
 * neighbours, and block changes are not recorded.
 */
#include "world/storage/Chunk.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool Chunk::IsStable() const {
    Pending("Chunk::IsStable");
    return true;
}
LightData Chunk::GetLightData(Vector3i) const {
    Pending("Chunk::GetLightData");
    return LightData::Undefined;
}
bool Chunk::IsLightReady() const {
    Pending("Chunk::IsLightReady");
    return false;
}
Chunk* Chunk::LeftNeighbor() const {
    Pending("Chunk::LeftNeighbor");
    return nullptr;
}
Chunk* Chunk::RightNeighbor() const {
    Pending("Chunk::RightNeighbor");
    return nullptr;
}
Chunk* Chunk::BackNeighbor() const {
    Pending("Chunk::BackNeighbor");
    return nullptr;
}
Chunk* Chunk::ForwardNeighbor() const {
    Pending("Chunk::ForwardNeighbor");
    return nullptr;
}
void Chunk::BlockChanged(Vector3i, const BlockData&, bool, bool) {
    Pending("Chunk::BlockChanged");
}

}  // namespace Vantor::Cubora
