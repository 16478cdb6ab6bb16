#include "world/render/MeshData.h"

#include <bit>

#include "common/pools/IPoolManager.h"
#include "engine/graphics/Mesh.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

namespace {

constexpr int StartVertices = 1800, StartIndices = 96;

template <size_t... Layer>
std::array<ArrayList<int>, sizeof...(Layer)> IndexLists(std::index_sequence<Layer...>) {
    return {((void)Layer, ArrayList<int>(StartIndices))...};
}

IPoolManager* Pools() {
    IServiceLocator* locator = IServiceLocator::Instance();
    return locator ? locator->PoolManager() : nullptr;
}

}  // namespace

template <class T>
void ArrayList<T>::Dispose() {
    Clear();
    if (IPoolManager* pools = Pools()) pools->Put(this);
}
template void ArrayList<int>::Dispose();
template void ArrayList<Engine::Vector3>::Dispose();

MeshData::MeshData()
    : Vertices(StartVertices),
      Colors(StartVertices),
      Uv(StartVertices),
      Triangles(IndexLists(std::make_index_sequence<SubMeshCount>())) {}

void MeshData::AddQuad(int firstCorner, bool invNormal, SubmeshID subMeshId) {
    constexpr std::array Front{0, 1, 2, 0, 2, 3}, Back{0, 2, 1, 0, 3, 2};
    for (int corner : invNormal ? Back : Front)
        Triangles[size_t(subMeshId)].Add(VertexCount() - 4 + (firstCorner + corner) % 4);
}

SubmeshID MeshData::GetSubmeshId(const BlockData& blockData, Direction direction) {
    const bool isPlanned = blockData.IsBlueprint();
    const bool isStill = direction == Direction::Up && blockData.AdditionalData() == 0;
    switch (blockData.InnerItemId()) {
        case ItemId::Flowing_Water:
            return isPlanned ? SubmeshID::BlueprintWater : isStill ? SubmeshID::StillWater : SubmeshID::Water;
        case ItemId::Flowing_Lava:
            return isPlanned ? SubmeshID::BlueprintLava : isStill ? SubmeshID::StillLava : SubmeshID::Lava;
        case ItemId::Painting: return isPlanned ? SubmeshID::BlueprintPainting : SubmeshID::Painting;
        case ItemId::Fire: return isPlanned ? SubmeshID::BlueprintFire : SubmeshID::Fire;
        default: return isPlanned ? SubmeshID::BlueprintBlocks : InnerBlockOf(blockData).SubMeshId();
    }
}

void MeshData::DropInnerLeaves() {
    const int faces = std::exchange(InnerLeafFaces, 0), vertices = VertexCount() - 4 * faces;
    LacksInnerLeaves = faces > 0;
    Vertices.SetCount(vertices);
    Colors.SetCount(vertices);
    Uv.SetCount(vertices);
    ArrayList<int>& leaves = Triangles[size_t(SubmeshID::Leaves)];
    leaves.SetCount(leaves.Count() - 6 * faces);
}

void MeshData::JoinBlocksToLeaves() {
    ArrayList<int>&blocks = Triangles[size_t(SubmeshID::Blocks)], &leaves = Triangles[size_t(SubmeshID::Leaves)];
    const int own = leaves.Count();
    if (own == 0) return;
    for (int vertex : leaves.GetList()) Colors.GetArray()[vertex].r = 255;
    leaves.SetCount(own + blocks.Count());
    std::copy_backward(leaves.GetArray(), leaves.GetArray() + own, leaves.GetArray() + leaves.Count());
    std::ranges::copy(blocks.GetList(), leaves.GetArray());
    blocks.Clear();
}

uint16_t MeshData::Layers() const {
    uint16_t layers = 0;
    for (int layer = 0; layer < SubMeshCount; layer++)
        if (Triangles[size_t(layer)].Count()) layers |= uint16_t(1 << layer);
    return layers;
}

void MeshData::CopyTo(Engine::Mesh& mesh) const {
    const uint16_t layers = Layers();
    mesh.Clear(true);
    mesh.SetSubMeshCount(std::popcount(layers));
    mesh.SetVertices(Vertices.GetList());
    mesh.SetColors(Colors.GetList());
    mesh.SetUv(Uv.GetList());
    ForEachLayer(layers,
                 [&](int layer, int subMesh) { mesh.SetTriangles(Triangles[size_t(layer)].GetList(), subMesh); });
}

Engine::Ref<Engine::Mesh> MeshData::ToMesh() const {
    auto mesh = Engine::Make<Engine::Mesh>();
    if (VertexCount()) CopyTo(*mesh);
    return mesh;
}

void MeshData::Clear() {
    Vertices.Clear();
    Colors.Clear();
    Uv.Clear();
    for (auto& list : Triangles) list.Clear();
    InnerLeafFaces = 0;
    LacksInnerLeaves = false;
    Chunk = nullptr;
}

void MeshData::Dispose() {
    Clear();
    if (IPoolManager* pools = Pools()) pools->Put(this);
}

}  // namespace Vantor::Cubora
