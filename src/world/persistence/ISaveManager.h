#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "shared/types/Chunk2i.h"

namespace Vantor::Orbweave {
class ByteReader;
class ByteWriter;
struct EnchantmentTableRecords;
struct ItemData;
class PlayerData;
struct QuestData;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class ChunkSerializer;
class DropableItem;
struct EntityData;
struct GameData;
class IChunkSerializer;
class ISerializeWorldHandler;
class IServiceLocator;
class Item;
class NbtCompound;
class SaveStore;
class ThreadTask;

// What is written to the disk.
struct SaveFlags {
    bool Player = false, World = false, Chunks = false;
};

// Saves and loads worlds. Any thread.
//
// A world is saved in moments: what its players hold and what its columns hold belong together, so neither is ever
// written alone. There are two ways to have a column saved now:
//     chunk->SaveMe(false)       // if it changed; Files().Read finds it at once, the disk gets it with the next moment
//     world->SaveNow(whenDone)   // ends the moment, and queues the task when all of it is on the disk
class ISaveManager {
public:
    virtual ~ISaveManager() = default;

    virtual void SetSaveSettings(SaveFlags saves) = 0;
    virtual bool SavePlayer() const = 0;
    virtual bool SaveWorld() const = 0;
    virtual bool SaveChunks() const = 0;
    virtual std::string EditorSavePath() const = 0;  // spare
    // Also holds what the disk didn't take.
    virtual SaveStore& Files() = 0;
    // Runs on the main thread once the disk holds what the world and its players hold now; at once where nothing is
    // saved.
    virtual void WhenSaved(std::function<void()> action) = 0;

    // --- The world's record
    // With its players; does nothing while saving is off.
    virtual void SerializeWorld(GameData& gameData) = 0;
    // The same for all that changed until now, which a worker then writes. Behind that the handler is called, or
    // without one `nextTask` is queued; both may be null. While saving is off only `nextTask` is queued. Main thread.
    virtual void SerializeWorld(IServiceLocator& container, GameData& gameData, ISerializeWorldHandler* handler,
                                std::shared_ptr<ThreadTask> nextTask, bool mainThread) = 0;
    // Brings what was kept of the world to the disk; a failure is logged.
    virtual void CommitWorld(int worldId) = 0;
    // Without players, also while saving is off.
    virtual void SerializeMinigameWorld(GameData& gameData) = 0;
    // Fills a new game data from a world's folder; throws when there is no such world.
    virtual void DeserializeWorld(const std::string& worldName, int worldId, GameData& gameData,
                                  bool worldNameFromFS) = 0;
    // The same from a record that another device sent; throws when that tells of no world. It gets another id when a
    // world here has the same.
    virtual void DeserializeWorld(std::span<const uint8_t> data, GameData& gameData) = 0;
    virtual std::vector<uint8_t> ReadBinaryGameData(const std::string& worldName, int worldId) = 0;  // for tests

    // --- Chunks
    // For the world's next save. Calls back before it returns; false also while saving is off.
    virtual void SerializeChunk(Chunk& chunk, const std::function<void(bool)>& onComplete) = 0;
    // False without a sound file. Throws when the system keeps it from being read now.
    virtual bool DeserializeChunk(Chunk& chunk) = 0;
    virtual bool IsChunkSaved(Chunk2i pos) = 0;
    virtual IChunkSerializer& ChunkSerializer() = 0;
    virtual Cubora::ChunkSerializer& LegacyChunkSerializer() = 0;

    // --- Records inside others
    // Nothing while saving is off.
    virtual void SerializePlayer(const PlayerData& player, ByteWriter& writer) = 0;
    virtual std::shared_ptr<PlayerData> DeserializePlayer(ByteReader& reader) = 0;
    virtual void SerializeItem(const ItemData& data, ByteWriter& writer, int version) = 0;
    virtual ItemData DeserializeItem(ByteReader& reader, int version) = 0;
    virtual void SerializeQuest(const QuestData& questData, ByteWriter& writer) = 0;
    virtual QuestData DeserializeQuest(ByteReader& reader) = 0;
    virtual void SerializeEnchantmentTableRecords(const EnchantmentTableRecords& records, ByteWriter& writer) = 0;
    virtual EnchantmentTableRecords DeserializeEnchantmentTableRecords(ByteReader& reader) = 0;

    // --- The same from older versions
    virtual ItemData LegacyDeserializeItem(ByteReader& reader) = 0;
    virtual std::shared_ptr<PlayerData> DeserializePlayer(GameData& gameData, const NbtCompound& nbt) = 0;
    virtual std::shared_ptr<Item> DeserializeItem(const NbtCompound& nbt) = 0;
    virtual std::shared_ptr<DropableItem> DeserializeItemEntity(const NbtCompound& nbt) = 0;
    virtual QuestData DeserializeQuest(const NbtCompound& nbt) = 0;
    virtual EnchantmentTableRecords DeserializeEnchantmentTableRecords(const NbtCompound& nbt) = 0;
    virtual EntityData DeserializePig(const NbtCompound& nbt) = 0;
    virtual EntityData DeserializeHorse(const NbtCompound& nbt) = 0;
    virtual EntityData DeserializeWolf(const NbtCompound& nbt) = 0;
    virtual EntityData DeserializeOcelot(const NbtCompound& nbt) = 0;
};

}  // namespace Vantor::Cubora
