#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/Chunk.h"
#include "world/storage/ChunkSaveTask.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

void ChunkSaveTask::Execute() {
    Cubora::Chunk* chunk = Chunk;
    chunk->SaveForTheLastTime();
    chunk->PostDispose(std::exchange(Neighbors, {}));
}

void Chunk::OnTick(int64_t) {
    if (_disposeProtectionTimer > 0) _disposeProtectionTimer--;
}

Chunk::SaveResult Chunk::SaveMe(bool forced) {
    std::lock_guard lock(SaveMeLock);
    return Save(forced);
}

void Chunk::SaveForTheLastTime() {
    std::lock_guard lock(SaveMeLock);
    // It may have been filled on its way out, with what friends had changed there.
    if (BiomeInitedCounter == CompleteBiome && IsChanged()) _awaitsLastSave = true;
    Save(true);
    _awaitsLastSave = false;
}

Chunk::SaveResult Chunk::Save(bool forced) {
    const ChunkStateType state = _state.State();
    if (state <= ChunkStateType::Cached) return SaveResult::StateUndefined;
    if (state == ChunkStateType::IsDisposing && !_awaitsLastSave) return SaveResult::AlreadySavedOnDispose;
    if (!forced && !IsChanged()) return SaveResult::NotChanged;
    // The object may have been given a new column since the save was queued: that one has nothing to write yet.
    if (state == ChunkStateType::Inited) return SaveResult::WasNotFilled;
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
    if (result == SaveResult::Success) game.Diffs->OnSaved(_worldPos);
    return result;
}

}  // namespace Vantor::Cubora
