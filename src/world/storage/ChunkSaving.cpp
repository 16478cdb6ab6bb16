#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/Chunk.h"
#include "world/storage/ChunkSaveTask.h"

namespace Vantor::Cubora {

void ChunkSaveTask::Execute() {
    Cubora::Chunk* chunk = Chunk;
    {
        std::lock_guard lock(chunk->SaveMeLock);
        chunk->Save(true, true);
    }
    // The chunk leaves its lock before it goes back to the pool.
    chunk->PostDispose(std::exchange(Neighbors, {}));
}

void Chunk::OnTick(int64_t) {
    if (_disposeProtectionTimer > 0) _disposeProtectionTimer--;
}

Chunk::SaveResult Chunk::SaveMe(bool forced) {
    std::lock_guard lock(SaveMeLock);
    return Save(forced, false);
}

Chunk::SaveResult Chunk::Save(bool forced, bool isDisposing) {
    if (_state.State() <= ChunkStateType::Cached) return SaveResult::StateUndefined;
    if (_savedOnDispose) return SaveResult::AlreadySavedOnDispose;
    if (!forced && !IsChanged()) return SaveResult::NotChanged;
    // The object may have been given a new column since the save was queued: that one has nothing to write yet.
    if (_state.State() == ChunkStateType::Inited) return SaveResult::WasNotFilled;
    if (isDisposing) _savedOnDispose = true;
    return Write();
}

Chunk::SaveResult Chunk::Write() {
    const GameData& game = *_container.GameData();
    if (game.WorldData.SharedInfo.IsBenchmark || !Rules::KeepsWorld(game)) return SaveResult::WrongGameMode;
    ISaveManager& saver = *_container.SaveManager();
    SaveResult result = SaveResult::Undefined;
    std::lock_guard lock(Lock);
    SetIsChanged(false);
    try {
        saver.SerializeChunk(*this, [&](bool success) { result = success ? SaveResult::Success : SaveResult::Error; });
    } catch (const std::exception&) {
        DebugVantor::LogException();
        result = SaveResult::Exception;
    }
    // What wasn't written still has to be, unless this world keeps no chunks.
    if (result != SaveResult::Success && saver.SaveChunks()) SetIsChanged(true);
    return result;
}

}  // namespace Vantor::Cubora
