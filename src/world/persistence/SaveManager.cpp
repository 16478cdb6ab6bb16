#include "world/persistence/SaveManager.h"

#include "engine/core/Object.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/tasks/ThreadProcessor.h"

namespace Vantor::Cubora {

SaveManager::SaveManager(IServiceLocator* container)
    : _worldSerializer(Engine::Need(container)), _safeChunkSerializer(Engine::Need(container)) {}

void SaveManager::SetSaveSettings(bool savePlayer, bool saveWorld, bool saveChunks) {
    _savePlayer = savePlayer;
    _saveWorld = saveWorld;
    _saveChunks = saveChunks;
}

void SaveManager::SerializeWorld(GameData& gameData) {
    if (_saveWorld) _worldSerializer.Serialize(gameData);
}

void SaveManager::SerializeWorldLater(GameData& gameData, std::function<void()> onComplete) {
    // The record as it is now; the game goes on changing its own.
    auto record = std::make_shared<GameData>(gameData);
    ThreadProcessor::Instance().AddTask([this, record] { SerializeWorld(*record); }, std::move(onComplete),
                                        Priority::Medium);
}

void SaveManager::SerializeMinigameWorld(GameData& gameData) {
    gameData.ClearPlayers();
    _worldSerializer.Serialize(gameData);
}

void SaveManager::DeserializeWorld(const std::string& worldName, int worldId, GameData& gameData,
                                   bool worldNameFromFS) {
    _worldSerializer.Deserialize(worldName, worldId, gameData, worldNameFromFS);
}

void SaveManager::DeserializeWorld(std::span<const uint8_t> data, GameData& gameData) {
    _worldSerializer.Deserialize(data, gameData);
}

std::vector<uint8_t> SaveManager::ReadBinaryGameData(const std::string& worldName, int worldId) {
    return _worldSerializer.ReadBinaryGameData(worldName, worldId, false);
}

void SaveManager::SerializeChunk(Chunk& chunk, const std::function<void(bool)>& onComplete) {
    bool written = SaveChunks() && _safeChunkSerializer.Serialize(chunk);
    if (onComplete) onComplete(written);
}

bool SaveManager::DeserializeChunk(Chunk& chunk) {
    SerializationResult result = _safeChunkSerializer.Deserialize(chunk);
    if (result == SerializationResult::Success) return true;
    DebugVantor::LogError(std::string("DeserializeChunk: result = ") +
                          (result == SerializationResult::Failed ? "Failed" : "NotFound"));
    if (result == SerializationResult::Failed) _safeChunkSerializer.SafeDelete(chunk);
    return false;
}

bool SaveManager::IsChunkSaved(Chunk2i pos) {
    return _safeChunkSerializer.IsSaved(pos);
}

}  // namespace Vantor::Cubora
