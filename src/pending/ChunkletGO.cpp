/*
 * Keeps a chunklet's scene object inert: attaching, detaching, initialising and rendering change
 * nothing and just call Pending.
 */
#include "world/render/ChunkletGO.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void ChunkletGO::Attach() { Pending("ChunkletGO::Attach"); }
void ChunkletGO::Detach() { Pending("ChunkletGO::Detach"); }
void ChunkletGO::Init(Vector3i, Chunklet*) { Pending("ChunkletGO::Init"); }
void ChunkletGO::RenderMesh(MeshData&, bool) { Pending("ChunkletGO::RenderMesh"); }

}  // namespace Vantor::Cubora
