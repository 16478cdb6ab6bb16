#pragma once
#include <atomic>

#include "world/persistence/ISaveManager.h"
#include "world/persistence/SafeChunkSerializer.h"
#include "world/persistence/WorldSerializer.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The game's own. Any thread.
class SaveManager : public ISaveManager {
public:
    explicit SaveManager(IServiceLocator* container);

    void SetSaveSettings(bool savePlayer, bool saveWorld, bool saveChunks) override;
    bool SaveWorld() const override { return _saveWorld; }
    bool SaveChunks() const override { return _saveChunks && ChunkSerializationEnabled; }
    // A developer's switch for all worlds.
    static inline std::atomic<bool> ChunkSerializationEnabled{true};

    void SerializeWorld(GameData& gameData) override;
    void SerializeWorldLater(GameData& gameData, std::function<void()> onComplete) override;
    void SerializeMinigameWorld(GameData& gameData) override;
    void DeserializeWorld(const std::string& worldName, int worldId, GameData& gameData, bool worldNameFromFS) override;
    void DeserializeWorld(std::span<const uint8_t> data, GameData& gameData) override;
    std::vector<uint8_t> ReadBinaryGameData(const std::string& worldName, int worldId) override;

    void SerializeChunk(Chunk& chunk, const std::function<void(bool)>& onComplete) override;
    bool DeserializeChunk(Chunk& chunk) override;
    bool IsChunkSaved(Chunk2i pos) override;

private:
    std::atomic<bool> _savePlayer{true}, _saveWorld{true}, _saveChunks{true};
    WorldSerializer _worldSerializer;
    SafeChunkSerializer _safeChunkSerializer;
};

}  // namespace Vantor::Cubora
