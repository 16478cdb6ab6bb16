#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
struct GameData;

// Saves and loads worlds.
class ISaveManager {
public:
    virtual ~ISaveManager() = default;
    virtual void SetSaveSettings(bool savePlayer, bool saveWorld, bool saveChunks) = 0;
    virtual bool SaveWorld() const = 0;
    // The world's record with its players; does nothing while saving is off.
    virtual void SerializeWorld(GameData& gameData) = 0;
    // The same on a worker; `onComplete` follows there, also while saving is off.
    virtual void SerializeWorldLater(GameData& gameData, std::function<void()> onComplete) = 0;
    // The world's record without players, also while saving is off.
    virtual void SerializeMinigameWorld(GameData& gameData) = 0;
    // Fills a new game data from a world's folder; throws when there is no such world.
    virtual void DeserializeWorld(const std::string& worldName, int worldId, GameData& gameData,
                                  bool worldNameFromFS) = 0;
    // The same from a record that another device sent.
    virtual void DeserializeWorld(std::span<const uint8_t> data, GameData& gameData) = 0;
    virtual std::vector<uint8_t> ReadBinaryGameData(const std::string& worldName, int worldId) = 0;

    virtual bool SaveChunks() const = 0;
    // Calls back before it returns; false also while saving is off.
    virtual void SerializeChunk(Chunk& chunk, const std::function<void(bool)>& onComplete) = 0;
    // False without a readable file.
    virtual bool DeserializeChunk(Chunk& chunk) = 0;
    virtual bool IsChunkSaved(Chunk2i pos) = 0;
};

}  // namespace Vantor::Cubora
