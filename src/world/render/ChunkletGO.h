#pragma once
#include "engine/core/Component.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunklet;
class MeshData;

// The pooled scene object that shows a section. Main thread, but for Detach.
class ChunkletGO : public Engine::Component {
public:
    void Attach();
    // Hides it and puts it back into its pool.
    void Detach();
    void Init(Vector3i worldPos, Chunklet* chunklet);
    void RenderMesh(MeshData& meshData, bool isEmpty);
};

}  // namespace Vantor::Cubora
