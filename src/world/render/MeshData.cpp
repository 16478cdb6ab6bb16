#include "world/render/MeshData.h"

#include <bit>

#include "common/pools/IPoolManager.h"
#include "engine/graphics/Mesh.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

namespace {

constexpr int StartVertices = 1800, StartIndices = 2100;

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
    : Vertices2(StartVertices),
      Colors2(StartVertices),
      Uv2(StartVertices),
      Triangles2(IndexLists(std::make_index_sequence<SubMeshCount>())) {}

SubmeshID MeshData::GetSubmeshId(const BlockData& blockData, Direction direction) {
    const ItemId id = blockData.InnerItemId();
    if (blockData.IsBlueprint()) {
        switch (id) {
            case ItemId::Flowing_Water: return SubmeshID::BlueprintWater;
            case ItemId::Flowing_Lava: return SubmeshID::BlueprintLava;
            case ItemId::Painting: return SubmeshID::BlueprintPainting;
            case ItemId::Fire: return SubmeshID::BlueprintFire;
            default: return BlueprintSubmeshDefaultId;
        }
    }
    const SubmeshID layer = InnerBlockOf(blockData).SubMeshId();
    const bool isLiquid = id == ItemId::Flowing_Water || id == ItemId::Flowing_Lava;
    const bool isStill = direction == Direction::Up && blockData._additionalData == 0;
    return isLiquid && !isStill ? SubmeshID(int(layer) + 1) : layer;
}

uint16_t MeshData::Layers() const {
    uint16_t layers = 0;
    for (int layer = 0; layer < SubMeshCount; layer++)
        if (Triangles2[size_t(layer)].Count()) layers |= uint16_t(1 << layer);
    return layers;
}

void MeshData::CopyTo(Engine::Mesh& mesh) const {
    const uint16_t layers = Layers();
    mesh.Clear(true);
    mesh.SetSubMeshCount(std::popcount(layers));
    mesh.SetVertices(Vertices2.GetList());
    mesh.SetColors(Colors2.GetList());
    mesh.SetUv(Uv2.GetList());
    ForEachLayer(layers,
                 [&](int layer, int subMesh) { mesh.SetTriangles(Triangles2[size_t(layer)].GetList(), subMesh); });
}

Engine::Ref<Engine::Mesh> MeshData::ToMesh() const {
    auto mesh = Engine::Make<Engine::Mesh>();
    if (VertexCount()) CopyTo(*mesh);
    return mesh;
}

void MeshData::Clear() {
    _vertices.clear();
    _colors.clear();
    _uv.clear();
    for (auto& list : _triangles) list.clear();
    Vertices2.Clear();
    Colors2.Clear();
    Uv2.Clear();
    for (auto& list : Triangles2) list.Clear();
    Chunk = nullptr;
}

void MeshData::Dispose() {
    Clear();
    if (IPoolManager* pools = Pools()) pools->Put(this);
}

}  // namespace Vantor::Cubora
