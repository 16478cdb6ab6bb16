#include "engine/core/Object.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "player/IClientPlayerController.h"
#include "world/persistence/ISaveManager.h"
#include "world/processes/moving/IMovingManager.h"
#include "world/storage/Chunk.h"
#include "world/storage/ChunkSaveTask.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {
constexpr int SaveDelayMin = 100, SaveDelayMax = 200;  // ticks
constexpr int LongestWaitForMovingBlocks = 300;        // ticks; a piston on a fast clock never rests
constexpr int NearColumns = 3;                         // as far as a player runs between two saves of the record

// In columns.
int DistanceToPlayer(const Chunk& chunk) {
    const Vector3i player = chunk.Container().LocalPlayer()->CurrentPosChunk();
    const Vector2i corner = chunk.WorldPos().Pos;
    return std::max(std::abs(corner.x - player.x), std::abs(corner.z - player.z)) / Chunk::SIZE_X;
}

// A block on its way is in no cell, and so it would be in no file.
bool HasMovingBlocks(const Chunk& chunk) {
    const auto moving = chunk.Container().MovingManager();
    return moving && moving->HoldsCellsIn(chunk.WorldPos().Pos);
}
}  // namespace

void ChunkSaveTask::ScheduleNearPlayer(IServiceLocator& container) {
    if (!container.LocalPlayer()) return;
    std::multimap<int, Cubora::Chunk*> byDistance;
    for (Cubora::Chunk* chunk : container.World()->GetAllChunks()) {
        if (!IsStable(chunk) || !chunk->State().IsHasLight() || !chunk->IsChanged()) continue;
        const int distance = DistanceToPlayer(*chunk);
        if (distance <= NearColumns && !HasMovingBlocks(*chunk)) byDistance.emplace(distance, chunk);
    }
    for (auto [distance, chunk] : byDistance) {
        chunk->_currentTick = 0;
        chunk->ChangeSaveState(Chunk::SaveState::Scheduled);
    }
}

void ChunkSaveTask::Execute() {
    if (!Neighbors) {
        Chunk->SaveMe(true);
        return;
    }
    std::vector<Chunk2i> neighbors = std::move(*Neighbors);
    Cubora::Chunk* chunk = Chunk;
    {
        std::lock_guard lock(chunk->SaveMeLock);
        chunk->Save(true, true);
    }
    // The chunk leaves its lock before it goes back to the pool.
    chunk->PostDispose(neighbors);
}

void Chunk::SetIsChanged(bool value) {
    std::lock_guard lock(_isChangedLock);
    if (value == _isChanged) return;
    if (value) _tickToSave = RandomManager::Next(SaveDelayMin, SaveDelayMax);
    _isChanged = value;
}

void Chunk::OnTick(int64_t) {
    if (_disposeProtectionTimer > 0) _disposeProtectionTimer--;
    if (!_state.IsHasLight() || !IsChanged() || IsSaving() || !_container.LocalPlayer()) return;
    if (++_currentTick < _tickToSave) return;
    if (_currentTick <= SaveDelayMax && DistanceToPlayer(*this) <= NearColumns)
        return;  // the record's save comes first
    if (_currentTick < _tickToSave + LongestWaitForMovingBlocks && HasMovingBlocks(*this)) return;
    _currentTick = 0;
    ChangeSaveState(SaveState::Scheduled);
}

bool Chunk::IsSaving() const {
    std::lock_guard lock(_saveStateLock);
    return _saveChunkState == SaveState::Saving || _saveChunkState == SaveState::SaveAndSchedule;
}

// A save that is asked for while another one runs follows it.
void Chunk::ChangeSaveState(SaveState request) {
    std::lock_guard lock(_saveStateLock);
    SaveState now = _saveChunkState;
    if (request == SaveState::Scheduled && now == SaveState::Saving) {
        _saveChunkState = SaveState::SaveAndSchedule;
    } else if ((request == SaveState::Scheduled && now == SaveState::Idle) ||
               (request == SaveState::Idle && now == SaveState::SaveAndSchedule)) {
        _saveChunkState = SaveState::Scheduled;
        ScheduleSave();
    } else if (now != SaveState::SaveAndSchedule) {
        _saveChunkState = request;
    }
}

void Chunk::ScheduleSave() {
    auto* task = ThreadTaskPool<ChunkSaveTask>::Get(Priority::High);
    task->Chunk = this;
    ThreadProcessor::Instance().AddTask(task);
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

    ChangeSaveState(SaveState::Saving);
    SaveResult result = Write();
    ChangeSaveState(SaveState::Idle);
    return result;
}

Chunk::SaveResult Chunk::Write() {
    const GameData& game = *_container.GameData();
    if (game.WorldData.SharedInfo.IsBenchmark || game.IsPeer2PeerClient) return SaveResult::WrongGameMode;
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
    _currentTick = 0;
    // What wasn't written still has to be, unless this world keeps no chunks.
    if (result != SaveResult::Success && saver.SaveChunks()) SetIsChanged(true);
    return result;
}

}  // namespace Vantor::Cubora
