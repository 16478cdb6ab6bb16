/*
 * Keeps a square of chunks around the player stocked. Start hooks up the triggers: a new world is
 * filled once over the whole square when it is built, and a change of the player's chunk considers
 * just the edge the player moves towards. Both end in Place, which draws chunks at random and lets
 * PlaceIn find a cell and call the spawn hooks. Leaving the game drops the subscriptions before
 * the locator becomes null, since the handlers use it unchecked.
 */
#include "entities/ai/spawning/GatheringEventSpawner.h"

#include <algorithm>
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "player/INetworkPlayer.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {
constexpr int ChunkAttempts = 10, CellAttempts = 20;
}

bool GatheringEventSpawner::InRange(Vector3i blockWorldPos, Vector3i playerChunkPos) const {
    const Vector3i way = playerChunkPos - BlockHelper::WorldToChunkPosition(blockWorldPos);
    // The larger offset counts, so with a radius of 2 a chunk two over on both axes is still in
    // range.
    return std::max(std::abs(way.x), std::abs(way.z)) <= Radius() * Chunk::SIZE_X;
}

void GatheringEventSpawner::Start(INetworkPlayer* player) {
    if (!player) return;
    Player = player;
    player->OnPlayerChunkPosChange.Add(this, &GatheringEventSpawner::OnPlayerChunkPosChange);
    ServiceLocator->World()->WorldBuilded.Subscribe(this, &GatheringEventSpawner::OnWorldBuilded);
    ServiceLocator->EjectedGame().Subscribe(this, &GatheringEventSpawner::OnGameEjected);
}

void GatheringEventSpawner::OnGameEjected() {
    DropSubscriptions();
    ServiceLocator = nullptr;
}

template <class Skip>
std::vector<Vector2i> GatheringEventSpawner::ChunksAround(Vector3i corner, Skip skip) const {
    std::vector<Vector2i> corners;
    for (int x = -Radius(); x <= Radius(); x++)
        for (int z = -Radius(); z <= Radius(); z++)
            if (!skip(x, z)) corners.emplace_back(corner.x + x * Chunk::SIZE_X, corner.z + z * Chunk::SIZE_Z);
    return corners;
}

void GatheringEventSpawner::OnWorldBuilded() {
    // Unsubscribed before the test for a new world, so that later builds don't fill the square
    // again.
    ServiceLocator->World()->WorldBuilded.Unsubscribe(this, &GatheringEventSpawner::OnWorldBuilded);
    if (!ServiceLocator->GameData()->WorldData.IsNew) return;
    Place({}, ChunksAround(Player->CurrentPosChunk(), [](int, int) { return false; }), CanBeInRange());
}

void GatheringEventSpawner::OnPlayerChunkPosChange(INetworkPlayer*, Vector3i oldCorner, Vector3i newCorner) {
    const auto inRange = ItemsInRange(newCorner);
    if (!inRange) return;
    const Vector3i way = newCorner - oldCorner;
    // Going towards +x with a radius of 2 keeps x = 2, five chunks; a diagonal move keeps nine, as
    // the two edges share a corner.
    auto isAhead = [&](int offset, int moved) { return moved != 0 && offset == (moved > 0 ? Radius() : -Radius()); };
    const auto edge = ChunksAround(newCorner, [&](int x, int z) { return !isAhead(x, way.x) && !isAhead(z, way.z); });
    // With 6 wanted and 5 there, one is added. The radius bounds what one crossing brings, and a
    // surplus makes the count negative, which places nothing.
    Place(*inRange, edge, std::min(CanBeInRange() - int(inRange->size()), Radius()));
}

void GatheringEventSpawner::Place(std::vector<Vector3i> inRange, const std::vector<Vector2i>& candidates, int count) {
    for (int attempt = 0; attempt < ChunkAttempts && count > 0 && !candidates.empty(); attempt++) {
        const Vector2i corner = candidates[size_t(RandomManager::Next(int(candidates.size())))];
        auto liesThere = [&](Vector3i cell) { return BlockHelper::WorldToChunkPosition(cell) == corner; };
        // A skipped chunk still costs a try, so fewer than `count` may be placed.
        if (liesThere(Player->CurrentPosChunk()) || std::ranges::any_of(inRange, liesThere)) continue;
        if (const auto place = PlaceIn(corner)) {
            inRange.push_back(*place);
            count--;
        }
    }
}

std::optional<Vector3i> GatheringEventSpawner::PlaceIn(Vector2i corner) {
    Chunk* chunk = ServiceLocator->World()->GetChunk(corner);
    for (int attempt = 0; chunk && attempt < CellAttempts; attempt++) {
        Vector3i cell{RandomManager::Next(Chunk::SIZE_X), RandomManager::Next(Chunk::SIZE_Z)};
        cell.y = chunk->GetHeight(cell.x, cell.z) + 1;
        const ItemId there = chunk->GetBlockId(cell);
        if (there == ItemId::Flowing_Water || there == ItemId::Flowing_Lava || !Chunk::IsInRange(cell)) continue;
        // Below the crown of a tree, where there is room.
        Vector3i below = cell + Vector3i::Down;
        while (below.y > 0 && chunk->GetBlockId(below) == ItemId::Leaves) below.y--;
        // With leaves from y 70 down to 68 and air at 67, the cell moves from 71 to 67; with a
        // trunk at 67 it stays on top.
        if (below.y > 0 && chunk->GetBlockId(below) == ItemId::Air) cell = below;
        // The block hook gets a cell within the chunk, the drop hook one in the world.
        SpawnBlock(*chunk, cell);
        SpawnDrop(cell + corner);
        return cell + corner;
    }
    return {};
}

}  // namespace Vantor::Cubora
