/*
 * Decides by three flags what may be saved and passes worlds, chunks, players and items on to
 * their serializers. A world save by task has three steps: the calling thread hands over the
 * chunks and the record, the task commits them, and its completion in the main thread runs the
 * actions that waited for the save. Those actions sit in a list under a lock; while files stay
 * unwritten they go back to it for the next save.
 */
#include "world/persistence/SaveManager.h"

#include "common/PathHelper.h"
#include "engine/core/Object.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/tasks/ThreadTask.h"
#include "network/minigames/DataMapper.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/ISerializeWorldHandler.h"
#include "world/persistence/ItemSerializerExtensions.h"
#include "world/persistence/SaveWatch.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Execute writes, then Complete runs in the main thread. With a Handler, the next task is handed
// over and starting it is the handler's matter; without one it goes straight to the processor.
class SerializeWorldTask : public ThreadTask {
public:
    using ThreadTask::ThreadTask;

    std::function<void()> Write, AfterWrite;
    ISerializeWorldHandler* Handler = nullptr;
    std::shared_ptr<ThreadTask> NextTask;

    void Execute() override { Write(); }
    bool CompletesOnMainThread() const override { return true; }
    void Complete() override {
        AfterWrite();
        if (Handler)
            Handler->OnWorldSerializationCompleted(std::move(NextTask));
        else if (NextTask)
            ThreadProcessor::Instance().AddTask(std::move(NextTask));
    }
};

}  // namespace

SaveManager::SaveManager(IServiceLocator* container) : _container(Engine::Need(container)) {
    // Trouble is raised by whichever thread is writing, so the report moves to the main thread.
    // The lambda's shared pointer keeps the watch alive until a scheduled report has run.
    _files->Trouble.Add([watch = std::make_shared<SaveWatch>(_files)](SaveTrouble trouble) {
        ScheduleToMainThread([watch, trouble] { watch->OnTrouble(trouble); });
    });
}

void SaveManager::SetSaveSettings(SaveFlags saves) {
    _savePlayer = saves.Player;
    _saveWorld = saves.World;
    _saveChunks = saves.Chunks;
}

void SaveManager::WhenSaved(std::function<void()> action) {
    // With world saving off there is no save to wait for, so the action goes to the main thread at
    // once.
    if (!SaveWorld()) return InvokeInMainThread(std::move(action));
    std::lock_guard lock(_lock);
    _whenSaved.push_back(std::move(action));
}

std::string SaveManager::EditorSavePath() const {
    return PathHelper::EditorSavePath;
}

SaveManager::Actions SaveManager::TakeWhenSaved() {
    std::lock_guard lock(_lock);
    // Swapped for an empty list in one step: an action added from now on waits for the next save.
    return std::exchange(_whenSaved, {});
}

// What the disk didn't take is part of the next save.
void SaveManager::Tell(const Actions& whenSaved) {
    for (const auto& action : whenSaved) _files->UnwrittenCount() == 0 ? action() : WhenSaved(action);
}

// --- The world's record

void SaveManager::SerializeWorld(GameData& gameData) {
    if (_saveWorld) _worlds.Serialize(gameData);
}

void SaveManager::SerializeWorld(IServiceLocator& container, GameData& gameData, ISerializeWorldHandler* handler,
                                 std::shared_ptr<ThreadTask> nextTask, bool mainThread) {
    if (SaveWorld()) {
        // What passes between the player and the land stands in several files, so all are of the same moment.
        if (const auto world = container.World()) world->SaveAllChunks({});
        _worlds.Keep(gameData);
        auto task = std::make_shared<SerializeWorldTask>(mainThread ? Priority::MainThreadLow : Priority::Caching);
        task->Write = [this, id = gameData.WorldData.WorldId] {
            // Asked again, since the setting may have changed while the task was queued; files
            // still held for the world are then dropped instead of written.
            SaveWorld() ? _worlds.CommitKept(id) : _files->Forget(PathHelper::WorldPath("", id));
        };
        task->AfterWrite = [this, actions = TakeWhenSaved()] { Tell(actions); };
        task->Handler = handler;
        // The save slips in front: for a given task T, the new task keeps T as its successor and
        // takes its place in nextTask, so T comes after the save. With saving off, T itself is
        // queued below and the handler isn't called.
        task->NextTask = std::exchange(nextTask, task);
    }
    if (nextTask) ThreadProcessor::Instance().AddTask(std::move(nextTask));
}

void SaveManager::CommitWorld(int worldId) {
    // If this throws, the waiting actions haven't been taken yet and stay for a later save.
    _worlds.Commit(worldId);
    InvokeInMainThread([this, actions = TakeWhenSaved()] { Tell(actions); });
}

void SaveManager::SerializeMinigameWorld(GameData& gameData) {
    // This empties the caller's players too, and the record is passed on whatever the world flag
    // says.
    gameData.ClearPlayers();
    _worlds.Serialize(gameData);
}

void SaveManager::DeserializeWorld(const std::string& worldName, int worldId, GameData& gameData,
                                   bool worldNameFromFS) {
    _worlds.Deserialize(worldName, worldId, gameData, worldNameFromFS);
}

void SaveManager::DeserializeWorld(std::span<const uint8_t> data, GameData& gameData) {
    if (!_worlds.Deserialize(data, gameData)) throw FormatError("A world's record that can't be read");
    // A guest saves this record, and its folder is deleted later: that must never be a world of the player's own.
    WorldData& world = gameData.WorldData;
    if (WorldHelper::IsFreeWorldId(world.WorldId)) return;
    world.WorldId = WorldHelper::DrawFreeWorldId();
    world.WorldName = PathHelper::GetComplexDirName(world.WorldName, world.WorldId);
}

std::vector<uint8_t> SaveManager::ReadBinaryGameData(const std::string& worldName, int worldId) {
    return _worlds.ReadBinaryGameData(worldName, worldId, false);
}

// --- Chunks

void SaveManager::SerializeChunk(Chunk& chunk, const std::function<void(bool)>& onComplete) {
    bool written = SaveChunks() && _safeChunks.Serialize(chunk);
    if (onComplete) onComplete(written);
}

bool SaveManager::DeserializeChunk(Chunk& chunk) {
    using enum SerializationResult;
    SerializationResult result = _safeChunks.Deserialize(chunk);
    // The legacy form is tried when the new one has no such chunk, not when reading the new one
    // failed otherwise. A failure there leaves result at NotFound, which is how the branch below
    // picks the side to clear: NotFound means the legacy one, anything else the new one.
    if (result == Success || (result == NotFound && _legacyChunks.Deserialize(chunk) == Success)) return true;
    DebugVantor::LogError("DeserializeChunk: result = " + ToString(result));
    if (result == NotFound)
        _legacyChunks.SafeDelete(chunk);
    else
        _safeChunks.SafeDelete(chunk);
    return false;
}

bool SaveManager::IsChunkSaved(Chunk2i pos) {
    return _safeChunks.IsSaved(pos) || _legacyChunks.IsSaved(pos);
}

// --- Records inside others

void SaveManager::SerializePlayer(const PlayerData& player, ByteWriter& writer) {
    // With player saving off the writer gets no bytes at all, not even an empty record.
    if (_savePlayer) _players.Serialize(player, writer);
}

void SaveManager::SerializeItem(const ItemData& data, ByteWriter& writer, int version) {
    ItemSerializerExtensions::SerializeItem(writer, data, version);
}

ItemData SaveManager::DeserializeItem(ByteReader& reader, int version) {
    return ItemSerializerExtensions::DeserializeItem(reader, version);
}

ItemData SaveManager::LegacyDeserializeItem(ByteReader& reader) {
    return DataMapper::Convert(ItemSerializer::Deserialize(reader).get());
}

}  // namespace Vantor::Cubora
