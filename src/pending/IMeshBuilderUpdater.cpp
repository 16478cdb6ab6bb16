/*
 * Notes the request and returns; the callback is never invoked, so a caller must not wait on it.
 */
#include "world/render/IMeshBuilderUpdater.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void IMeshBuilderUpdater::AddChunkletToRender(Chunk*, int, bool, bool, std::function<void(Chunklet*, MeshData*)>) {
    Pending("IMeshBuilderUpdater::AddChunkletToRender");
}

}  // namespace Vantor::Cubora
