/*
 * Leaves the chunk as it was and calls Pending.
 */
#include "world/generation/Biome.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void Biome::Generate(Chunk&) { Pending("Biome::Generate"); }

}  // namespace Vantor::Cubora
