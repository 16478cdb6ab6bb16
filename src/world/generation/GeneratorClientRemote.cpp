/*
 * Asks the host for columns and lets the base class make them from its answers. A column stays in
 * _asked from the request until a task on the main thread drops it after the making, and an answer
 * for a column that isn't there is ignored. _askedLock guards _asked and _lastAnswer and is
 * released before a request is sent or a chunk is made.
 */
#include "world/generation/GeneratorClientRemote.h"

#include "engine/core/Engine.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/controllers/TileEventController.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

constexpr double PatienceWithHost = 5;  // seconds

static ClientCallbacks& Host() {
    return Peer2PeerManager::Current().ClientRpc();
}

void GeneratorClientRemote::CreateChunkRequest(int x, int z, int16_t dimType) {
    const Chunk2i column(x, z, dimType);
    {
        std::lock_guard lock(_askedLock);
        const double now = Engine::Clock::Stopwatch();
        const auto [asked, isNew] = _asked.try_emplace(column, now);
        // Asked at 10 with the last answer at 13, a column is asked for again from 18 on.
        if (!isNew && now - std::max(asked->second, _lastAnswer) < PatienceWithHost) return;
        asked->second = now;
        // From now on the changes of the column are kept, for who knows what its file will hold.
        if (isNew) _container->GameData()->Diffs->ResetDiffs(column);
    }
    Host().SendChunkRequest(column);
}

void GeneratorClientRemote::OnChunkResponse(Chunk2i chunkPos, bool isSaved) {
    {
        // The lock ends with this block because IsAwaited takes it again.
        std::lock_guard lock(_askedLock);
        _lastAnswer = Engine::Clock::Stopwatch();
    }
    if (IsAwaited(chunkPos)) CreateChunkData(chunkPos, {.Saved = isSaved, .IsOverride = isSaved});
}

void GeneratorClientRemote::CreateChunk(Chunk2i chunkPos, ChunkData data) {
    // This makes nothing if the column is unneeded, yet the column leaves _asked all the same, so
    // a later request starts anew.
    GeneratorBase::CreateChunk(chunkPos, data);
    // It is awaited until all were told that it awoke.
    ScheduleToMainThread([this, chunkPos] {
        {
            std::lock_guard lock(_askedLock);
            _asked.erase(chunkPos);
        }
        Host().TileEventController().AskForMissed(chunkPos);
    });
}

bool GeneratorClientRemote::IsAwaited(Chunk2i chunkPos) {
    auto* self = dynamic_cast<GeneratorClientRemote*>(IServiceLocator::Current().Generator().Get());
    if (!self) return false;
    std::lock_guard lock(self->_askedLock);
    return self->_asked.contains(chunkPos);
}

void GeneratorClientRemote::AskForAllAgain() {
    {
        std::lock_guard lock(_askedLock);
        // Otherwise the patience in CreateChunkRequest could swallow the repeats below.
        _asked.clear();
    }
    for (Chunk2i column : _container->World()->GetAllChunksPos())
        CreateChunkRequest(column.Pos.x, column.Pos.z, column.Dimension);
}

}  // namespace Vantor::Cubora
