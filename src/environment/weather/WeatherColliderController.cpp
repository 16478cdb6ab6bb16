/*
 * Keeps one mesh collider for each chunk in a window around the player and builds its mesh from
 * the tops of the columns. The colliders come from a pool on activation; when the player enters
 * another chunk, those out of range are moved instead of made anew. News of changed blocks may
 * come on a worker, so it goes to the main thread as a chunk corner, and the surface at that
 * corner, if there still is one, is rebuilt.
 */
#include "environment/weather/WeatherColliderController.h"

#include "engine/graphics/Collider.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/INetworkPlayer.h"
#include "tileentities/TileContents.h"
#include "world/blocks/Is.h"
#include "world/render/MeshColliderGO.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {
// Blocks: drops reach this far into a fire.
constexpr float FireSurfaceDepth = 0.05f;
}  // namespace

WeatherColliderController::WeatherColliderController(int sideX, int sideZ) : _sideX(sideX), _sideZ(sideZ) {
    _chunkChanged.Add([this](Vector2i corner) { Refresh(corner); });
}

void WeatherColliderController::Activate(INetworkPlayer* player) {
    // A second call would add surfaces beyond the window, while CoverAround relies on exactly one
    // for each place.
    if (!_surfaces.empty()) return;
    IServiceLocator& locator = IServiceLocator::Current();
    for (int i = 0; i < (2 * _sideX + 1) * (2 * _sideZ + 1); i++) {
        // The undefined position matches no chunk, so CoverAround gives each new surface a place.
        // Sides of 1 and 1 make 9 surfaces.
        _surfaces.push_back({Vector2i::Undefined, locator.PoolManager()->GetMeshCollider()});
        _surfaces.back().Collider->GetObject().SetRenderLayer(Engine::Layer::Ground);
    }
    CoverAround(player->CurrentPosChunk());

    player->OnPlayerChunkPosChange.Add(this, &WeatherColliderController::OnChunkPosChanged);
    IWorld& world = *locator.World();
    world.BlockChanged.Subscribe(this, &WeatherColliderController::OnBlockChanged);
    world.LiquidBlockChanged.Subscribe(this, &WeatherColliderController::OnBlockChanged);
    world.OnChunkRenderer.Add(this, &WeatherColliderController::OnChunkRendered);
}

void WeatherColliderController::Deactivate() {
    DropSubscriptions();
    // The list is emptied as it is read, so news still on its way finds no surface, and Activate
    // can run again.
    for (const Surface& surface : std::exchange(_surfaces, {})) {
        if (surface.Collider) IServiceLocator::Current().PoolManager()->Put(surface.Collider.Get());
    }
}

void WeatherColliderController::OnChunkPosChanged(INetworkPlayer*, Vector3i, Vector3i newPos) {
    CoverAround(newPos);
}

void WeatherColliderController::OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>&,
                                               const std::vector<BlockData>& before,
                                               const std::vector<BlockData>& now) {
    if (chunk && !TileContents::AreAllThatChanged(before, now)) OnChunkRendered(chunk);
}

void WeatherColliderController::OnChunkRendered(Chunk* chunk) {
    // Carries the corner and not the pointer, since the chunk may be gone when the main thread
    // gets to it.
    InvokeInMainThread([raise = _chunkChanged.Weak(), corner = chunk->WorldPos().Pos] { raise(corner); });
}

// The surfaces that fall behind go to the chunks that come into range.
void WeatherColliderController::CoverAround(Vector3i chunkCorner) {
    std::vector<Vector2i> open;
    for (int i = -_sideX; i <= _sideX; i++) {
        for (int j = -_sideZ; j <= _sideZ; j++)
            open.emplace_back(chunkCorner.x + i * Chunk::SIZE_X, chunkCorner.z + j * Chunk::SIZE_Z);
    }
    std::vector<Surface*> behind;
    for (Surface& surface : _surfaces) {
        // A surface that already covers a wanted chunk strikes its corner off and keeps its mesh.
        // There are as many surfaces as corners, so behind and open end up equally long. With
        // sides of 1, a step of one chunk moves 3 of the 9.
        if (!std::erase(open, surface.WorldPos)) behind.push_back(&surface);
    }
    for (size_t i = 0; i < behind.size(); i++) {
        behind[i]->WorldPos = open[i];
        behind[i]->Collider->GetTransform().SetLocalPosition(
            {static_cast<float>(open[i].x), 0, static_cast<float>(open[i].z)});
        CalculateMesh(*behind[i]);
    }
}

void WeatherColliderController::Refresh(Vector2i chunkCorner) {
    auto surface = std::ranges::find(_surfaces, chunkCorner, &Surface::WorldPos);
    // No match means that the surface has moved on, and CoverAround has built its mesh for the new
    // chunk.
    if (surface != _surfaces.end()) CalculateMesh(*surface);
}

void WeatherColliderController::CalculateMesh(const Surface& surface) {
    _vertices.clear();
    _triangles.clear();
    // A chunk that isn't stable gets an empty mesh, which is filled when news of the chunk
    // arrives.
    if (const Chunk* chunk = IServiceLocator::Current().World()->GetChunk(surface.WorldPos); IsStable(chunk)) {
        for (int x = 0; x < Chunk::SIZE_X; x++) {
            for (int z = 0; z < Chunk::SIZE_Z; z++) AddColumn(*chunk, x, z);
        }
    }
    Engine::MeshCollider& collider = *surface.Collider->MeshCollider;
    const Engine::Ref<Engine::Mesh> mesh = collider.GetMesh();
    // Cleared first, or old triangles could point past the end of a shorter list of vertices.
    mesh->Clear();
    mesh->SetVertices(_vertices);
    mesh->SetTriangles(_triangles);
    collider.SetMesh(mesh);
}

void WeatherColliderController::AddColumn(const Chunk& chunk, int x, int z) {
    // The height may lie at the bottom of a lake, so the column climbs through the liquid to its
    // surface.
    int y = chunk.GetHeight(x, z);
    while (Is::Liquid(chunk.GetBlockId({x, y + 1, z}))) y++;
    const BlockData top = chunk.GetBlock(x, y, z);
    const float height = top.Height() - (top.InnerItemId() == ItemId::Fire ? FireSurfaceDepth : 0);

    // Blocks are centred on whole coordinates, hence the halves: y 64 with height 1 gives 64.5,
    // and a fire of that height 64.45. All is relative to the chunk, since the collider itself
    // stands at the chunk's corner.
    const Engine::Vector3 corner(static_cast<float>(x) - 0.5f, static_cast<float>(y) - 0.5f + height,
                                 static_cast<float>(z) - 0.5f);
    const Engine::Vector3 east = Engine::Vector3::Right, north = Engine::Vector3::Forward;
    const int first = static_cast<int>(_vertices.size());
    _vertices.insert(_vertices.end(), {corner + north, corner + north + east, corner + east, corner});
    // The corners run north-west, north-east, south-east, south-west, and both triangles keep that
    // turn, so they face the same way. Columns share no vertices: the second one, with first at 4,
    // gets 4, 5, 6 and 4, 6, 7. A step in height between two columns has no wall.
    _triangles.insert(_triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

}  // namespace Vantor::Cubora
