#include "world/generation/GeneratorClientRemote.h"

#include "engine/core/Engine.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

constexpr double PatienceWithHost = 5;  // seconds

void GeneratorClientRemote::CreateChunkRequest(int x, int z, int16_t dimType) {
    const Chunk2i column(x, z, dimType);
    {
        std::lock_guard lock(_askedLock);
        const double now = Engine::Clock::Stopwatch();
        const auto [asked, isNew] = _asked.try_emplace(column, now);
        if (!isNew && now - asked->second < PatienceWithHost) return;
        asked->second = now;
        // From now on the changes of the column are kept, for who knows what its file will hold.
        if (isNew) _container->GameData()->Diffs->ResetDiffs(column);
    }
    _container->Network()->Peer2PeerManager()->ClientRpc().SendChunkRequest(column);
}

void GeneratorClientRemote::OnChunkResponse(Chunk2i chunkPos, bool isSaved) {
    {
        std::lock_guard lock(_askedLock);
        if (!_asked.contains(chunkPos)) return;
    }
    CreateChunkData(chunkPos, {.Saved = isSaved, .IsOverride = isSaved});
}

bool GeneratorClientRemote::WasAskedFor(Chunk2i chunkPos) {
    std::lock_guard lock(_askedLock);
    return _asked.contains(chunkPos);
}

void GeneratorClientRemote::AskForAllAgain() {
    for (Chunk2i column : _container->World()->GetAllChunksPos())
        CreateChunkRequest(column.Pos.x, column.Pos.z, column.Dimension);
}

}  // namespace Vantor::Cubora
