#pragma once
#include <array>
#include <memory>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "shared/types/Direction.h"
#include "shared/types/SubmeshID.h"
#include "world/render/ArrayList.h"

namespace Engine {
class Mesh;
struct MeshContent;
}  // namespace Engine

namespace Vantor::Orbweave {
struct BlockData;
}

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;

// A block mesh on its way to the engine: one stream of vertices, and a list of triangles for each render layer. The
// world library fills it in bulk, the builders of shapes/ face by face.
class MeshData : public Pool::IConditionalObject {
public:
    static constexpr int SubMeshCount = 14;

    MeshData();
    ~MeshData() override;

    ArrayList<Engine::Vector3> Vertices;
    ArrayList<Engine::Color32> Colors;
    ArrayList<Engine::Vector2> Uv;
    std::array<ArrayList<int>, SubMeshCount> Triangles;
    // So many faces at the end of the vertices, and of the leaves' triangles, lie between two leaves.
    int InnerLeafFaces = 0;
    bool LacksInnerLeaves = false;
    // For each pillar of 4 x 4 cells of a section, z fastest: bit y says that its layer y is all opaque.
    std::array<uint16_t, 16> SolidLayers{};
    int VertexCount() const { return Vertices.Count(); }

    // For the builders: they add nothing but colours, for a mesh that exists already.
    bool OnlyLight = false;
    // Where the builders read the light; without a chunk faces lie under the open sky.
    const Cubora::Chunk* Chunk = nullptr;

    void AddVertex(Engine::Vector3 position) { Vertices.Add(position); }
    // Two triangles over the last four vertices, split from the first to the third. `invNormal` shows their back.
    void AddQuadTriangles(bool invNormal, SubmeshID subMeshId) { AddQuad(0, invNormal, subMeshId); }
    // The same along the other diagonal.
    void AddQuadTrianglesSwaped(bool invNormal, SubmeshID subMeshId) { AddQuad(1, invNormal, subMeshId); }
    // The layer of a cell's face.
    static SubmeshID GetSubmeshId(const BlockData& blockData, Direction direction);

    // For a section far from the player, whose leaves have no gaps and hide what lies between them.
    void DropInnerLeaves();
    // Saves a section one of its draws: the blocks go in front of the leaves into their layer, whose material knows
    // leaves by the r of their colour.
    void JoinBlocksToLeaves();

    // Last of all, on the worker: takes the lists for the mesh that MoveSectionTo hands over. With it the engine can
    // leave out the section's blocks and leaves that face away, and what lies behind its solid ground.
    void PackSection();
    // Packs the section if that wasn't done.
    void MoveSectionTo(Engine::Mesh& mesh);

    // Bit n: layer n holds something.
    uint16_t Layers() const;
    // So many indices of the leaves' layer don't lie between two leaves.
    int OuterLeafIndices() const;
    // Fills a mesh: its sub-meshes are the layers that hold something, in their order.
    void CopyTo(Engine::Mesh& mesh) const;
    Engine::Ref<Engine::Mesh> ToMesh() const;

    // Keeps the memory.
    void Clear();
    // Back into its pool. Nobody may touch it afterwards.
    void Dispose();
    int GetConditionalValue() const override { return Vertices.Capacity(); }

private:
    void AddQuad(int firstCorner, bool invNormal, SubmeshID subMeshId);
    Engine::MeshContent Content() const;

    std::unique_ptr<Engine::MeshContent> _packed;
    uint16_t _packedLayers = 0;
    int _packedLeafIndices = 0;  // the outer ones
};

// Calls `visit` for each layer of the set, in order, with the number of its sub-mesh.
template <class Visit>
void ForEachLayer(uint16_t layers, Visit&& visit) {
    for (int layer = 0, subMesh = 0; layer < MeshData::SubMeshCount; layer++)
        if (layers >> layer & 1) visit(layer, subMesh++);
}

}  // namespace Vantor::Cubora
