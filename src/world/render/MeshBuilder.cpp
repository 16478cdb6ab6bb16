/*
 * Turns cells into mesh data by filling a config for the native CalculateMesh and copying its
 * result into pooled MeshData. For a section, CreateAndRenderChunkletMesh queues a
 * CreateChunkletMeshTask; when its build completes, a RenderChunkletTask hands the mesh to the
 * chunklet. Models go through CreateMesh directly, without tasks. Era and the chunklet's Life are
 * noted when a build is queued and compared later, so results for a world or column that is gone
 * are dropped. A mesh has one owner at a time, who passes it on or disposes of it.
 */
#include "world/render/MeshBuilder.h"

#include "engine/core/Engine.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"
#include "frame/DebugVantor.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadTaskPool.h"
#include "furniture/FurnitureInfo.h"
#include "native/NativePlugin.h"
#include "network/p2p/INetworkContainer.h"
#include "shared/types/DimensionType.h"
#include "world/render/ChunkletGO.h"
#include "world/render/MeshData.h"
#include "world/render/WorldObjects.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"
#include "world/storage/LightController.h"
#include "world/tables/BlockMap.h"
#include "world/tables/TileMap.h"

namespace Vantor::Cubora {

using namespace NativePlugin;

namespace {

constexpr int ScratchSize = 32'768;

// Rises when the queued builds are dropped.
std::atomic<int> Era{0};

MeshBuilderConfig Template() {
    // What isn't set here stays zero or null, neighbours and light included. The table pointers
    // aren't copies of the tables, and sections keep the config of their first build, so the
    // tables have to be filled before that.
    MeshBuilderConfig config{};
    config.bcfg_ptr = BlockMap::config().data();
    config.face_ptr = BlockMap::face_config().data();
    config.tcoord_ptr = TileMap::tile_coords().data();
    config.remap_ptr = TileMap::remap_table().data();
    config.isChunk = 1;
    // A section has the same length on all three sides. CreateMesh puts its own sizes in their
    // place.
    config.sizeX = config.sizeY = config.sizeZ = Chunklet::SIZE_X;
    config.tile_scale = Constants::TileSize;
    config.max_sky_light = 0x1111;
    config.light_scale_b = 0x15555;
    config.light_scale_k = 397;
    config.night_sky_light = 48;
    return config;
}

// Refers to two pointer fields of a config, so that assigning through it fills the config itself.
// It mustn't outlive that config.
struct Column {
    const BlockData*& cells;
    const LightData*& light;
};

// What isn't loaded yet counts as missing.
const Chunk* Loaded(const Chunk* chunk) {
    return chunk && chunk->IsStable() && chunk->State().IsBiomeInited() ? chunk : nullptr;
}

// Cells and light are set together or are both null, so a neighbour is never half there.
void Show(const Chunk* chunk, Column column) {
    chunk = Loaded(chunk);
    column.cells = chunk ? chunk->Blocks() : nullptr;
    column.light = chunk ? chunk->LightProcessor().GetLightDataInner() : nullptr;
}

// The column towards the front or the back, with those beside it.
void ShowRow(const Chunk* middle, Column column, Column right, Column left) {
    // The corners are reached through the middle column: when that one isn't loaded, both corners
    // count as missing too, even if they are loaded themselves.
    middle = Loaded(middle);
    Show(middle, column);
    Show(middle ? middle->RightNeighbor() : nullptr, right);
    Show(middle ? middle->LeftNeighbor() : nullptr, left);
}

// Fills in the eight columns around the chunk; the chunk's own pointers are set by
// CreateChunkletMesh.
void ShowNeighbors(const Chunk& chunk, MeshBuilderConfig& c) {
    ShowRow(chunk.ForwardNeighbor(), {c.bdat_forward_ptr, c.ldat_forward_ptr},
            {c.bdat_forward_right_ptr, c.ldat_forward_right_ptr}, {c.bdat_forward_left_ptr, c.ldat_forward_left_ptr});
    ShowRow(chunk.BackNeighbor(), {c.bdat_backward_ptr, c.ldat_backward_ptr},
            {c.bdat_backward_right_ptr, c.ldat_backward_right_ptr},
            {c.bdat_backward_left_ptr, c.ldat_backward_left_ptr});
    Show(chunk.RightNeighbor(), {c.bdat_right_ptr, c.ldat_right_ptr});
    Show(chunk.LeftNeighbor(), {c.bdat_left_ptr, c.ldat_left_ptr});
}

// Type tells the library which array to write: 0 vertices, 1 colours, 2 uv, and 3 + layer for the
// triangles of a layer. A list grows when it is too short and otherwise keeps its storage. The
// count is set even for 0, so that nothing from an earlier use of a pooled list remains.
template <class T>
void Copy(MeshResult& result, ArrayList<T>& list, int count, int type) {
    if (list.Capacity() < count) list.ResizeArray(count);
    list.SetCount(count);
    if (count) CopyMeshArray(list.GetArray(), &result, type);
}

// The library's result, with what it holds until it is freed.
struct Result : MeshResult {
    Result() : MeshResult{} {}
    // Frees the native memory on every way out, exceptions included. Copying is forbidden because
    // two copies would free the same memory twice.
    ~Result() { FreeNativeRes(this); }
    Result(const Result&) = delete;

    MeshData* ToMeshData() {
        IPoolManager& pools = *IServiceLocator::Current().PoolManager();
        // What is filled here is a copy, so the mesh outlives this result and its native memory.
        MeshData& mesh = Engine::Need(pools.GetMeshData(vertex_count));
        Copy(*this, mesh.Vertices, vertex_count, 0);
        Copy(*this, mesh.Colors, vertex_count, 1);
        Copy(*this, mesh.Uv, vertex_count, 2);
        // Without vertices each layer is taken as empty, whatever index_count says, so no index
        // can point at a missing vertex.
        for (int layer = 0; layer < MeshData::SubMeshCount; layer++)
            Copy(*this, mesh.Triangles[size_t(layer)], vertex_count ? index_count[layer] : 0, 3 + layer);
        mesh.InnerLeafFaces = CountInnerLeafFaces(this);
        CopySolidLayers(mesh.SolidLayers.data(), this);
        return &mesh;
    }
};

// Puts a finished mesh on show. A newer one takes its place while it waits.
class RenderChunkletTask : public ThreadTask {
public:
    Cubora::Chunklet* Chunklet = nullptr;
    Cubora::MeshData* MeshData = nullptr;
    bool DataValid = true;
    int Life = 0;

    static void Queue(Cubora::Chunklet& chunklet, Cubora::MeshData* meshData, bool dataValid, int life) {
        auto* task = ThreadTaskPool<RenderChunkletTask>::Get(Priority::MainThread);
        task->Chunklet = &chunklet;
        task->MeshData = meshData;
        task->DataValid = dataValid;
        task->Life = life;
        // Has to come before AddTask: from then on the task may run and be disposed of, and
        // OnDispose takes this entry back.
        chunklet.SetRenderTask(task);
        ThreadProcessor::Instance().AddTask(task);
    }

    void Execute() override {
        // The exchange gives the mesh to the chunklet and leaves null here, so OnDispose doesn't
        // dispose of it a second time. If Life has changed, the mesh stays and OnDispose gives it
        // back.
        if (Chunklet->Life == Life) Chunklet->RenderChunklet(std::exchange(MeshData, nullptr), DataValid);
    }

protected:
    void OnDispose() override {
        Chunklet->ClearRenderTask(this);
        if (MeshData) std::exchange(MeshData, nullptr)->Dispose();
    }
};

class CreateChunkletMeshTask : public ThreadTask {
public:
    Cubora::Chunklet* Chunklet = nullptr;
    int Life = 0, Era = 0;
    bool IsNear = false;

    // Spares the build if the task is outdated before its turn. Complete asks again, since the
    // world or the column can change while the build runs.
    bool SkipExecute() override { return IsOutdated(); }
    void Execute() override {
        // Taken when the build starts, not when it is queued, and before any cell is read: a
        // higher number means a later look at the cells.
        _number = ++Chunklet->BuildsStarted;
        Cubora::Chunk& chunk = Chunklet->Chunk;
        // A section that isn't shown still has its light brought up to date. Its empty mesh takes
        // the usual way through Complete and so replaces an older one.
        if (!Chunklet->IsShown()) {
            chunk.LightProcessor().DoLight(false);
            _meshData = chunk.Container().PoolManager()->GetMeshData(0);
            return;
        }
        _meshData = MeshBuilder::CreateChunkletMesh(chunk, Chunklet->Index);
        // Inner leaves are dropped for sections that were far from the player when the build was
        // queued. These last steps are for sections; models leave CreateMesh without them.
        if (!IsNear) _meshData->DropInnerLeaves();
        _meshData->JoinBlocksToLeaves();
        _meshData->PackSection();
    }
    void Complete() override {
        if (IsOutdated()) return;
        // The last request was answered by nothing: without another one the section would stay as it is.
        if (!_meshData) return Chunklet->RetryMesh();
        // Builds of one section may overtake each other; what looked at the cells later is right.
        if (_number < Chunklet->NewestBuild) return;
        // If builds 4 and 5 finish in reverse, 5 is noted here first; then 4 < 5 holds and the
        // older mesh goes back in OnDispose.
        Chunklet->NewestBuild = _number;
        RenderChunkletTask::Queue(*Chunklet, std::exchange(_meshData, nullptr), true, Life);
    }

protected:
    void OnDispose() override {
        // Reached with a mesh when Complete didn't pass it on, because it was outdated or
        // overtaken.
        if (_meshData) std::exchange(_meshData, nullptr)->Dispose();
    }

private:
    // The world was left, or the chunk's object is another column by now.
    bool IsOutdated() const { return Era != Cubora::Era || Life != Chunklet->Life; }

    uint32_t _number = 0;
    MeshData* _meshData = nullptr;
};

std::vector<Engine::Ref<Engine::Material>> BlueprintMaterials(uint16_t layers) {
    const WorldObjects& objects = *IServiceLocator::Current().WorldObjects();
    std::vector<Engine::Ref<Engine::Material>> materials;
    // The materials follow the order in which ForEachLayer visits the layers of the mask, with no
    // entry for a layer that isn't in it.
    ForEachLayer(layers, [&](int layer, int) { materials.push_back(objects.BlueprintPreviewMaterial(layer)); });
    return materials;
}

}  // namespace

void MeshBuilder::CreateAndRenderChunkletMesh(Chunk& chunk, int chunkletIndex, bool isHighPriority) {
    // The request ends here for a chunk that isn't stable; nothing is queued for later.
    if (!chunk.IsStable()) return;
    Chunklet& chunklet = *chunk.Chunklets().at(size_t(chunkletIndex));
    chunklet.MeshUpdatedTime = Engine::Clock::LocalTicks();
    const INetworkContainer* network = chunk.Container().Network();
    // With rendering off, an empty mesh marked as not valid goes straight to the render task and
    // no build is queued.
    if (network && network->IsRenderOff()) {
        MeshData* nothing = chunk.Container().PoolManager()->GetMeshData(0);
        if (nothing) RenderChunkletTask::Queue(chunklet, nothing, false, chunklet.Life);
        return;
    }
    auto* task = ThreadTaskPool<CreateChunkletMeshTask>::Get(isHighPriority ? Priority::ExtraHigh : Priority::Medium);
    task->Chunklet = &chunklet;
    // The numbers of this moment. A later change of either makes the task outdated.
    task->Life = chunklet.Life;
    task->Era = Era;
    // Worked out now and carried along, so the worker doesn't have to ask where the player is.
    task->IsNear = ChunkletGO::IsCloseToPlayer(chunk.Container(), chunklet.WorldPos);
    ThreadProcessor::Instance().AddTask(task);
}

MeshData* MeshBuilder::CreateChunkletMesh(Chunk& chunk, int chunkletIndex) {
    static const MeshBuilderConfig chunkletTemplate = Template();
    // One work space for each thread, so that builds running side by side don't write into each
    // other's.
    alignas(16) thread_local uint8_t scratch[ScratchSize];

    // Before the light pointers are taken, so that the mesh is built from current light.
    chunk.LightProcessor().DoLight(false);

    // Each build changes a copy of its own; the shared template stays as it was made.
    MeshBuilderConfig config = chunkletTemplate;
    const LightController* light = chunk.Container().Light();
    config.simple_light = light && light->IsSimpleLight() ? -1 : 0;
    // Darkness is never black, and in the Nether less so.
    config.min_sky_light = LightController::GetLightIntensityThreshold(chunk.WorldPos().Dimension);
    config.chunklet_idx = chunkletIndex;
    config.hmap = chunk.HeightMap.data();
    config.bdat_current_ptr = chunk.Blocks();
    config.ldat_current_ptr = chunk.LightProcessor().GetLightDataInner();
    ShowNeighbors(chunk, config);

    Result result;
    result.cull_ptr = scratch;
    CalculateMesh(&result, &config);
    MeshData* mesh = result.ToMeshData();
    // The mask is stored before the version rises, so that whoever reacts to the new version finds
    // the new mask.
    chunk.Chunklets()[size_t(chunkletIndex)]->VisibilityMask = result.visibility_flags;
    VisibilityMaskVersion++;
    return mesh;
}

void MeshBuilder::ClearTasks() {
    // Nothing is taken out of the queue: a build that waits skips itself on its turn, and one that
    // runs is dropped in Complete. Render tasks look at Life alone, so this doesn't stop them.
    Era++;
}

// --- Models

MeshData* MeshBuilder::CreateMesh(const std::vector<BlockData>& blocks, Vector3i dimensions,
                                  const FurnitureInfo* customInfo) {
    // Widened before multiplying: 2,048 · 2,048 · 1,024 = 4,294,967,296 doesn't fit into an int.
    const int64_t cells = int64_t(dimensions.x) * dimensions.y * dimensions.z;
    // Each side is tested by itself because the product can hide a wrong sign: -1 · -1 · 4 matches
    // four blocks.
    if (blocks.empty() || dimensions.x < 1 || dimensions.y < 1 || dimensions.z < 1 || cells != int64_t(blocks.size()))
        return nullptr;
    try {
        MeshBuilderConfig config = Template();
        config.isChunk = 0;
        config.sizeX = dimensions.x;
        config.sizeY = dimensions.y;
        config.sizeZ = dimensions.z;
        // Set for all models, as they bring no light data; the light pointers and the neighbours
        // stay null.
        config.simple_light = -1;
        // -1 stands for a model that isn't furniture.
        config.customId = config.customSize = -1;
        if (customInfo) {
            config.customId = customInfo->Id;
            config.customSize = customInfo->BoxSize;
            config.customOffsX = customInfo->Offset.x;
            config.customOffsZ = customInfo->Offset.z;
            config.customAngle = customInfo->Angle;
            config.customFlip = customInfo->Flip;
        }
        config.bdat_current_ptr = blocks.data();
        // Declared inside the try, so the native memory is freed before a failure is logged and
        // turned into null.
        Result result;
        CalculateMesh(&result, &config);
        return result.ToMeshData();
    } catch (const std::exception&) {
        DebugVantor::LogException();
        return nullptr;
    }
}

void MeshBuilder::GetBlueprintMesh(const std::vector<BlockData>& blocks, Vector3i size, Engine::MeshRenderer& renderer,
                                   Engine::Vector3 shift, float scaleFactor, bool newMesh) {
    MeshData* mesh = CreateMesh(blocks, size);
    if (!mesh) return;
    if (mesh->VertexCount()) {
        for (int i = 0; i < mesh->VertexCount(); i++) {
            Engine::Vector3& vertex = mesh->Vertices.GetArray()[i];
            // Moved first and scaled after, in the pooled data itself, before it is copied to the
            // renderer. With a shift of -1.5 and a factor of 0.5, x = 4 becomes (4 - 1.5) · 0.5 =
            // 1.25.
            vertex = (vertex + shift) * scaleFactor;
        }
        // A mesh that the renderer already has is filled again instead of being replaced.
        if (!renderer.GetMesh()) renderer.SetMesh(Engine::Make<Engine::Mesh>());
        mesh->CopyTo(*renderer.GetMesh());
        if (!newMesh) renderer.SetMaterials(BlueprintMaterials(mesh->Layers()));
    }
    mesh->Dispose();
}

void MeshBuilder::UpdateAllFurniture(const std::vector<FurnitureInfo*>& infos) {
    // -1 clears all furniture at once, so pieces that are no longer in the list disappear as well.
    // Null entries are passed over.
    nCustomMeshesClear(-1);
    for (const FurnitureInfo* info : infos)
        if (info) AddFurniture(*info);
}

void MeshBuilder::AddFurniture(const FurnitureInfo& info) {
    // The build is made for what the library remembers from it; the mesh itself isn't needed and
    // goes back at once.
    if (MeshData* mesh = CreateMesh(info.BlockDatas, info.Dimensions, &info)) mesh->Dispose();
}

void MeshBuilder::RemoveFurniture(uint8_t id) {
    nCustomMeshesClear(id);
}

}  // namespace Vantor::Cubora
