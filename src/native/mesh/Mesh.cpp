/*
 * Turns a section of cells or a model into a mesh and hands its arrays over in steps.
 * CalculateMesh takes buffers from the thread's spares, fills them and leaves the owning pointer
 * in the bytes of the result. The calls that copy and count read through that pointer, so they
 * belong between CalculateMesh and FreeNativeRes, which takes ownership back and may keep the
 * buffers for a later mesh.
 */
#include <algorithm>
#include <cstring>
#include <exception>
#include <memory>
#include <vector>

#include "native/mesh/Drawing.h"
#include "native/mesh/Furniture.h"
#include "native/mesh/Visibility.h"

namespace Vantor::NativePlugin::Meshing {
namespace {

/// Every thread reuses the buffers that it freed.
using Spares = std::vector<std::unique_ptr<MeshBuffers>>;
Spares& SparesOfThread() {
    thread_local Spares spares;
    return spares;
}
constexpr size_t MostSpares = 4;

MeshBuffers* BuffersOf(const MeshResult& result) {
    MeshBuffers* buffers;
    std::memcpy(&buffers, result.do_not_touch, sizeof buffers);
    return buffers;
}
void Attach(MeshResult& result, MeshBuffers* buffers) {
    std::memcpy(result.do_not_touch, &buffers, sizeof buffers);
}

std::unique_ptr<MeshBuffers> TakeBuffers() {
    Spares& spares = SparesOfThread();
    if (spares.empty()) return std::make_unique<MeshBuffers>();
    std::unique_ptr<MeshBuffers> buffers = std::move(spares.back());
    spares.pop_back();
    // Clear sets the counts to 0 but keeps the allocated memory, so a reused set seldom has to
    // grow.
    buffers->Clear();
    return buffers;
}

void Draw(const Drawing& drawing) {
    DrawCubes(drawing);
    DrawShapes(drawing);
}

uint32_t MeshSection(const MeshBuilderConfig& request, MeshBuffers& mesh, CellGrid& grid) {
    const BlockKinds kinds(request.bcfg_ptr);
    const Tiles tiles(request.remap_ptr, request.tcoord_ptr, request.tile_scale);
    // A limit of 300 becomes 255, while 0 or less means the same floor as for models.
    const int floor = request.min_sky_light > 0 ? std::min(request.min_sky_light, 255) : ModelFloor;
    grid.TakeSection(request, kinds);
    Draw({grid, kinds, tiles, request.face_ptr, Shading::ForThread(floor), mesh, {}, false});
    if (mesh.positions.Count()) mesh.solidLayers = SolidLayers(grid);
    return JoinedFaces(grid);
}

void MeshModel(const MeshBuilderConfig& request, MeshBuffers& mesh, CellGrid& grid) {
    const BlockKinds kinds(request.bcfg_ptr);
    const Tiles tiles(request.remap_ptr, request.tcoord_ptr, request.tile_scale);
    const Shading& shading = Shading::ForThread(ModelFloor);
    // The grid takes the model in strides of 16: a sizeX of 40 gives x = 0, 16 and 32. The origin
    // of each piece puts its vertices in place within the one mesh.
    for (int y = 0; y < request.sizeY; y += 16)
        for (int x = 0; x < request.sizeX; x += 16)
            for (int z = 0; z < request.sizeZ; z += 16) {
                grid.TakeModel(request, kinds, x, y, z);
                Draw({grid, kinds, tiles, request.face_ptr, shading, mesh, {x, y, z}, true});
            }
    // This waits for the last piece, as it concerns the whole mesh, and the furniture is kept
    // after the fitting.
    if (request.customSize > 0) {
        FitIntoBlock(mesh, request);
        KeepFurniture(request.customId, mesh);
    }
}

}  // namespace

}  // namespace Vantor::NativePlugin::Meshing

namespace Vantor::NativePlugin {

using namespace Meshing;

/// Answers 0, or -1 for a request that can't be meshed.
int32_t CalculateMesh(MeshResult* m_result, const MeshBuilderConfig* mb_cfg) {
    if (!m_result || !mb_cfg) return -1;
    const MeshBuilderConfig& request = *mb_cfg;
    m_result->vertex_count = 0;
    std::fill(std::begin(m_result->index_count), std::end(m_result->index_count), 0);
    m_result->visibility_flags = 0;
    // As unsigned, a negative index becomes huge, so one comparison refuses both ends. The index
    // is checked for sections alone.
    if (!request.bcfg_ptr || !request.face_ptr || !request.tcoord_ptr || !request.remap_ptr ||
        !request.bdat_current_ptr || (request.isChunk && unsigned(request.chunklet_idx) >= unsigned(SectionCount)))
        return -1;
    // A failed allocation while the arrays grow ends here as -1, and the unique_ptr deletes the
    // half-filled set on the way.
    try {
        thread_local const auto grid = std::make_unique<CellGrid>();
        std::unique_ptr<MeshBuffers> mesh = TakeBuffers();
        if (request.isChunk)
            m_result->visibility_flags = int32_t(MeshSection(request, *mesh, *grid));
        else
            MeshModel(request, *mesh, *grid);
        m_result->vertex_count = mesh->positions.Count();
        for (int i = 0; i < SubmeshCount; i++) m_result->index_count[i] = mesh->indices[i].Count();
        // Released last: from here on the result owns the buffers, until FreeNativeRes.
        Attach(*m_result, mesh.release());
        return 0;
    } catch (const std::exception&) {
        return -1;
    }
}

// Types 0 to 2 are the vertex arrays and 3 upwards the index lists, so 5 copies the list of
// submesh 2. dst_ptr needs room for the whole array, as counted by CalculateMesh.
int32_t CopyMeshArray(void* dst_ptr, MeshResult* m_res, int32_t array_type) {
    const MeshBuffers* mesh = m_res ? BuffersOf(*m_res) : nullptr;
    if (!dst_ptr || !mesh || array_type < 0 || array_type >= 3 + SubmeshCount) return -1;
    auto copy = [&](const auto& items) {
        std::copy(items.begin(), items.end(), static_cast<std::remove_cvref_t<decltype(items[0])>*>(dst_ptr));
    };
    if (array_type == 0)
        copy(mesh->positions);
    else if (array_type == 1)
        copy(mesh->colours);
    else if (array_type == 2)
        copy(mesh->uvs);
    else
        copy(mesh->indices[array_type - 3]);
    return 0;
}

int32_t CountInnerLeafFaces(const MeshResult* m_res) {
    const MeshBuffers* mesh = m_res ? BuffersOf(*m_res) : nullptr;
    return mesh ? mesh->innerLeafFaces : 0;
}

int32_t CopySolidLayers(uint16_t* dst_ptr, const MeshResult* m_res) {
    const MeshBuffers* mesh = m_res ? BuffersOf(*m_res) : nullptr;
    if (!dst_ptr || !mesh) return -1;
    std::ranges::copy(mesh->solidLayers, dst_ptr);
    return 0;
}

int32_t FreeNativeRes(MeshResult* m_res) {
    if (!m_res) return -1;
    std::unique_ptr<MeshBuffers> mesh(BuffersOf(*m_res));
    // With the pointer cleared, a second call finds nothing to delete and still answers 0.
    Attach(*m_res, nullptr);
    // A set that finds the list full is deleted when the function returns, which bounds the memory
    // that idle buffers hold.
    if (mesh && SparesOfThread().size() < MostSpares) SparesOfThread().push_back(std::move(mesh));
    return 0;
}

/// Answers 0, or -1 when there is nothing to filter.
int32_t ChunkletVisibilityFilter(int32_t /*alg*/, int32_t* mask_ptr, int32_t world_size, int32_t start_chunklet) {
    constexpr int LargestWorld = 1024;
    if (!mask_ptr || world_size < 1 || world_size > LargestWorld) return -1;
    // A start outside the range is moved to its nearest end instead of refused: -3 becomes 0.
    SpreadWave(reinterpret_cast<uint32_t*>(mask_ptr), world_size, std::clamp(start_chunklet, 0, SectionCount - 1));
    return 0;
}

void nCustomMeshesClear(int32_t id) {
    ForgetFurniture(id);
}

int32_t GetTileID(uint16_t itemId, uint8_t decorId) {
    return TileIndex(itemId, decorId);
}

}  // namespace Vantor::NativePlugin
