/*
 * Answers chunk queries with zero or false and turns the build and request calls into log notes,
 * so no chunk work starts here.
 */
#include "world/generation/IGenerator.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

int IGenerator::RequiredChunksCountForStart() const {
    Pending("IGenerator::RequiredChunksCountForStart");
    return 0;
}
int IGenerator::GetPotentiallyVisibleChunksCount() const {
    Pending("IGenerator::GetPotentiallyVisibleChunksCount");
    return 0;
}
// False for every pair of chunks, even two equal ones, because neither position is read.
bool IGenerator::IsChunkInMinimalRange(Chunk2i, Chunk2i) const {
    Pending("IGenerator::IsChunkInMinimalRange");
    return false;
}
void IGenerator::AbortBuild() { Pending("IGenerator::AbortBuild"); }
void IGenerator::CreateChunkRequest(int, int, int16_t) { Pending("IGenerator::CreateChunkRequest"); }
void IGenerator::ClearDontDestroyChunks(const std::vector<Chunk2i>&) { Pending("IGenerator::ClearDontDestroyChunks"); }

}  // namespace Vantor::Cubora
