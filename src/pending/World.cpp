/*
 * Gives each World member a body that passes the member's own name to Pending and ignores its
 * other arguments, SaveWorld's task aside. Those that return something then answer with a neutral
 * value: a null chunk, the void block, empty positions or lists, false or zero. Callers therefore
 * have to cope with a null chunk and an empty result. SaveWorld also passes its completion task on
 * to ThreadProcessor.
 */
#include "world/storage/World.h"

#include "frame/tasks/ThreadProcessor.h"
#include "pending/Pending.h"
#include "shared/types/BlockDatas.h"

namespace Vantor::Cubora {

World::World(IServiceLocator*) {
    Pending("World::World");
}
void World::Init() {
    Pending("World::Init");
}

Chunk* World::GetChunk(Vector2i) {
    Pending("World::GetChunk");
    return nullptr;
}
Chunk* World::GetChunk(Chunk2i) {
    Pending("World::GetChunk");
    return nullptr;
}
Chunk* World::GetChunk(Vector3i) {
    Pending("World::GetChunk");
    return nullptr;
}
BlockData World::GetBlockData(Vector3i) {
    Pending("World::GetBlockData");
    // The result is a real block value, so callers can read it without a null check.
    return BlockDatas::VoidBlock;
}
void World::SetBlock(Vector3i, const BlockData&, bool, bool) {
    Pending("World::SetBlock");
}
BlockDataPosition World::GetBlockDataPosition(Vector3i, bool) {
    Pending("World::GetBlockDataPosition");
    return {};
}
BlockDataPosition World::GetBlockDataPosition(Chunk*, Vector3i) {
    Pending("World::GetBlockDataPosition");
    return {};
}
std::array<BlockDataPosition, 4> World::GetBlocksAroundCurrent(Vector3i) {
    Pending("World::GetBlocksAroundCurrent");
    // The array still has four entries, each value-initialised, so indexes 0 to 3 stay valid.
    return {};
}
void World::RiseOnBlockChanged(Chunk*, std::vector<Vector3i>, std::vector<BlockData>, std::vector<BlockData>, bool,
                               bool) {
    Pending("World::RiseOnBlockChanged");
}
void World::RiseOnLiquidBlockChanged(Chunk*, std::vector<Vector3i>, std::vector<BlockData>, std::vector<BlockData>) {
    Pending("World::RiseOnLiquidBlockChanged");
}
bool World::RaiseUpdatedBlockEvents(const EvolvedBlocks&) {
    Pending("World::RaiseUpdatedBlockEvents");
    return false;
}

bool World::IsWorldBuilded() const {
    Pending("World::IsWorldBuilded");
    return false;
}
void World::SaveWorld(std::shared_ptr<ThreadTask> onComplete) {
    Pending("World::SaveWorld");
    // Queued without waiting for anything, so work that hangs on the save still gets its turn; a
    // null task is skipped.
    if (onComplete) ThreadProcessor::Instance().AddTask(std::move(onComplete));
}
std::vector<ChunkSaveResult> World::SaveAllChunks(bool, bool) {
    Pending("World::SaveAllChunks");
    return {};
}
int World::DestroyAllChunk(std::optional<Chunk2i>) {
    Pending("World::DestroyAllChunk");
    return 0;
}
void World::SimulateLiquidFlow() {
    Pending("World::SimulateLiquidFlow");
}
void World::OnGameQuit() {
    Pending("World::OnGameQuit");
}

}  // namespace Vantor::Cubora
