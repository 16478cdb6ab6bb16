#pragma once
#include <array>
#include <vector>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/SubmeshID.h"
#include "world/render/ArrayList.h"

namespace Engine {
class Mesh;
}

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;

// A block mesh on its way to the engine: one stream of vertices, and a list of triangles for each render layer.
//
// It has two halves that never mix. The array lists take what the world library made, in bulk; the engine's meshes are
// made from them. The plain lists are appended to by code that draws blocks itself.
class MeshData : public Pool::IConditionalObject {
public:
    static constexpr float W = 0.075f;  // a liquid's surface lies so much below its level
    static constexpr int SubMeshCount = 14;
    static constexpr SubmeshID BlueprintSubmeshDefaultId = SubmeshID::BlueprintBlocks;

    MeshData();

    ArrayList<Engine::Vector3> Vertices2;
    ArrayList<Engine::Color32> Colors2;
    ArrayList<Engine::Vector2> Uv2;
    std::array<ArrayList<int>, SubMeshCount> Triangles2;
    int VertexCount() const { return Vertices2.Count(); }

    std::vector<Engine::Vector3>& Vertices() { return _vertices; }
    std::vector<Engine::Color32>& Colors() { return _colors; }
    std::vector<Engine::Vector2>& Uv() { return _uv; }
    std::array<std::vector<int>, SubMeshCount>& Triangles() { return _triangles; }

    // Only the colours of a mesh that stands already.
    bool OnlyLight = false;
    // Whose section this is; null for models outside the world.
    Cubora::Chunk* Chunk = nullptr;

    // The layer that a face of the cell goes to. Only the upward face of a liquid is told apart.
    static SubmeshID GetSubmeshId(const BlockData& blockData, Direction direction);

    // Bit n: layer n holds something.
    uint16_t Layers() const;
    // Fills a mesh: its sub-meshes are the layers that hold something, in their order.
    void CopyTo(Engine::Mesh& mesh) const;
    Engine::Ref<Engine::Mesh> ToMesh() const;

    // Keeps the memory.
    void Clear();
    // Back into its pool. Nobody may touch it afterwards.
    void Dispose();
    int GetConditionalValue() const override { return Vertices2.Capacity(); }

private:
    std::vector<Engine::Vector3> _vertices;
    std::vector<Engine::Color32> _colors;
    std::vector<Engine::Vector2> _uv;
    std::array<std::vector<int>, SubMeshCount> _triangles;
};

// Calls `visit` for each layer of the set, in order, with the number of its sub-mesh.
template <class Visit>
void ForEachLayer(uint16_t layers, Visit&& visit) {
    for (int layer = 0, subMesh = 0; layer < MeshData::SubMeshCount; layer++)
        if (layers >> layer & 1) visit(layer, subMesh++);
}

}  // namespace Vantor::Cubora
