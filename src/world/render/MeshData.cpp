/*
 * Collects a block mesh in lists and hands it over either as copies, through CopyTo and ToMesh, or
 * by giving the lists away, through PackSection and MoveSectionTo. Builders add four vertices and
 * then their triangles. DropInnerLeaves and JoinBlocksToLeaves work on the lists and so must come
 * before PackSection, which empties them. From then until the move, Layers and OuterLeafIndices
 * answer from noted values, so they are to be asked before MoveSectionTo. Dispose clears the
 * object and returns it to its pool.
 */
#include "world/render/MeshData.h"

#include <bit>

#include "engine/graphics/Mesh.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

namespace {

// One box for the highest run of solid layers of a pillar, and of those behind it that have the same.
std::vector<Engine::Box> SolidsOf(const std::array<uint16_t, 16>& solidLayers) {
    std::vector<Engine::Box> solids;
    // Returns the run as [bottom, top). The shift brings the highest set bit to bit 15, where
    // countl_one measures the run below it: for 0b01101110 top is 7, two ones lead, and the result
    // is (5, 7). No layers give (0, 0), which the loop skips as empty.
    auto highestRun = [&](int x, int z) {
        const uint16_t layers = solidLayers[size_t(4 * x + z)];
        const int top = std::bit_width(layers);
        return std::pair(top - std::countl_one(uint16_t(layers << (16 - top))), top);
    };
    for (int x = 0; x < 4; x++) {
        for (int z = 0, end; z < 4; z = end) {
            const auto [bottom, top] = highestRun(x, z);
            // Pillars join along z only, within the same x, and `end` becomes the next z to look
            // at.
            for (end = z + 1; end < 4 && highestRun(x, end) == std::pair(bottom, top);) end++;
            if (bottom == top) continue;
            // Cells are centred on whole coordinates, hence the half cell: a run (5, 7) over the
            // first two pillars becomes a box from (-0.5, 4.5, -0.5) to (3.5, 6.5, 7.5).
            const Engine::Vector3 low(float(4 * x), float(bottom), float(4 * z)), halfCell = Engine::Vector3::One / 2;
            const Engine::Vector3 high(float(4 * x + 4), float(top), float(4 * end));
            solids.push_back(Engine::Box::FromMinMax(low - halfCell, high - halfCell));
        }
    }
    return solids;
}

template <class T>
std::vector<T> VectorOf(const ArrayList<T>& list) {
    const auto items = list.GetList();
    return {items.begin(), items.end()};
}

IPoolManager* Pools() {
    IServiceLocator* locator = IServiceLocator::Instance();
    return locator ? locator->PoolManager() : nullptr;
}

}  // namespace

// The body stands here and not in the header, so each element type that calls Dispose needs an
// instantiation like those below.
template <class T>
void ArrayList<T>::Dispose() {
    Clear();
    if (IPoolManager* pools = Pools()) pools->Put(this);
}
template void ArrayList<int>::Dispose();
template void ArrayList<Engine::Vector3>::Dispose();

// Both are defined here because the header only declares MeshContent, and the unique_ptr needs the
// whole type to delete it.
MeshData::MeshData() = default;
MeshData::~MeshData() = default;

// Needs the quad's four vertices to be the last ones added. With 8 vertices and firstCorner 1 the
// front is 5, 6, 7, 5, 7, 4: the split moves to the other diagonal and the winding stays.
void MeshData::AddQuad(int firstCorner, bool invNormal, SubmeshID subMeshId) {
    constexpr std::array Front{0, 1, 2, 0, 2, 3}, Back{0, 2, 1, 0, 3, 2};
    for (int corner : invNormal ? Back : Front)
        Triangles[size_t(subMeshId)].Add(VertexCount() - 4 + (firstCorner + corner) % 4);
}

SubmeshID MeshData::GetSubmeshId(const BlockData& blockData, Direction direction) {
    const bool isPlanned = blockData.IsBlueprint();
    // Only the upper face of a fluid with no additional data counts as still; its sides use the
    // flowing layer.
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
    // Cutting the tails is enough because the inner faces come last in both lists. A face has 4
    // vertices and 6 indices, so 10 faces take away 40 and 60.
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
    // This must happen while the list holds leaves alone; after the blocks are in, their vertices
    // would be marked too.
    for (int vertex : leaves.GetList()) Colors.GetArray()[vertex].r = 255;
    leaves.ResizeArray(own + blocks.Count());
    leaves.SetCount(own + blocks.Count());
    // Source and target may overlap, so the copy runs from the back. With 12 leaf and 30 block
    // indices the leaves move to 30..41. Inner leaves stay at the very end, as OuterLeafIndices
    // expects.
    std::copy_backward(leaves.GetArray(), leaves.GetArray() + own, leaves.GetArray() + leaves.Count());
    std::ranges::copy(blocks.GetList(), leaves.GetArray());
    blocks.Take();
}

void MeshData::PackSection() {
    // Both values are counted from the lists, so they have to be read before Take empties those.
    const uint16_t layers = Layers();
    const int outerLeaves = OuterLeafIndices();
    Engine::MeshContent content{Vertices.Take(), Colors.Take(), Uv.Take()};
    content.solids = SolidsOf(SolidLayers);
    ForEachLayer(layers, [&](int layer, int) {
        Engine::MeshContent::Part& part = content.subMeshes.emplace_back(Triangles[size_t(layer)].Take());
        if (layer != int(SubmeshID::Blocks) && layer != int(SubmeshID::Leaves)) return;
        const std::span<int> all = part.triangles;
        // Leaves get one order for the outer indices and another for the rest: of 600 indices with
        // 20 inner faces, the first covers 480 and the second 120, starting at 480. Blocks have a
        // single order.
        const size_t outer = layer == int(SubmeshID::Leaves) ? size_t(outerLeaves) : all.size();
        part.orders.emplace_back(content.vertices, all.first(outer), 0);
        if (outer < all.size()) part.orders.emplace_back(content.vertices, all.subspan(outer), int(outer));
    });
    _packed = std::make_unique<Engine::MeshContent>(std::move(content));
    _packedLayers = layers;
    _packedLeafIndices = outerLeaves;
}

void MeshData::MoveSectionTo(Engine::Mesh& mesh) {
    if (!_packed) PackSection();
    mesh.SetContent(std::move(*std::exchange(_packed, nullptr)));
}

uint16_t MeshData::Layers() const {
    if (_packed) return _packedLayers;
    uint16_t layers = 0;
    for (int layer = 0; layer < SubMeshCount; layer++)
        if (Triangles[size_t(layer)].Count()) layers |= uint16_t(1 << layer);
    return layers;
}

int MeshData::OuterLeafIndices() const {
    return _packed ? _packedLeafIndices : Triangles[size_t(SubmeshID::Leaves)].Count() - 6 * InnerLeafFaces;
}

Engine::MeshContent MeshData::Content() const {
    Engine::MeshContent content{VectorOf(Vertices), VectorOf(Colors), VectorOf(Uv)};
    // Empty layers get no sub-mesh: if only layers 0 and 3 hold triangles, they become sub-meshes
    // 0 and 1.
    ForEachLayer(Layers(), [&](int layer, int) { content.subMeshes.push_back({VectorOf(Triangles[size_t(layer)])}); });
    return content;
}

void MeshData::CopyTo(Engine::Mesh& mesh) const {
    mesh.SetContent(Content());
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
    SolidLayers = {};
    // Content that was packed but never moved goes too, or Layers would still answer for the old
    // section.
    _packed.reset();
    Chunk = nullptr;
}

void MeshData::Dispose() {
    Clear();
    // Put comes last, as the pool may hand the object out again. Without a locator it is only
    // cleared.
    if (IPoolManager* pools = Pools()) pools->Put(this);
}

}  // namespace Vantor::Cubora
