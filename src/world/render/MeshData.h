#pragma once
#include <array>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "shared/types/SubmeshID.h"
#include "world/render/ArrayList.h"

namespace Engine {
class Mesh;
}

namespace Vantor::Cubora {
using namespace Orbweave;

// A block mesh on its way from the world library to the engine: one stream of vertices, and a list of triangles for
// each render layer.
class MeshData : public Pool::IConditionalObject {
public:
    static constexpr int SubMeshCount = 14;

    MeshData();

    ArrayList<Engine::Vector3> Vertices;
    ArrayList<Engine::Color32> Colors;
    ArrayList<Engine::Vector2> Uv;
    std::array<ArrayList<int>, SubMeshCount> Triangles;
    int VertexCount() const { return Vertices.Count(); }

    // Bit n: layer n holds something.
    uint16_t Layers() const;
    // Fills a mesh: its sub-meshes are the layers that hold something, in their order.
    void CopyTo(Engine::Mesh& mesh) const;
    Engine::Ref<Engine::Mesh> ToMesh() const;

    // Keeps the memory.
    void Clear();
    // Back into its pool. Nobody may touch it afterwards.
    void Dispose();
    int GetConditionalValue() const override { return Vertices.Capacity(); }
};

// Calls `visit` for each layer of the set, in order, with the number of its sub-mesh.
template <class Visit>
void ForEachLayer(uint16_t layers, Visit&& visit) {
    for (int layer = 0, subMesh = 0; layer < MeshData::SubMeshCount; layer++)
        if (layers >> layer & 1) visit(layer, subMesh++);
}

}  // namespace Vantor::Cubora
