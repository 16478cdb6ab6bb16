/*
 * Reports zero vertices for any mesh and frees nothing on Dispose, which may be repeated.
 */
#include "world/render/MeshData.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

int MeshData::VertexCount() const {
    Pending("MeshData::VertexCount");
    return 0;
}
void MeshData::Dispose() { Pending("MeshData::Dispose"); }

}  // namespace Vantor::Cubora
