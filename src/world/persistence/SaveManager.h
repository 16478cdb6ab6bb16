/*
 * Puts one interface before the serializers of worlds, chunks, players, items, quests and
 * enchantment tables, with many methods just passing the call on. The world serializer and both
 * chunk serializers are given the same SaveStore, the one that Files returns. Overloads with a
 * ByteReader and those with an NbtCompound read two different stored forms into the same kinds of
 * data.
 */
#pragma once
#include <atomic>
#include <functional>
#include <mutex>
#include <vector>

#include "world/persistence/EnchantmentTableSerializer.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/PlayerSerializer.h"
#include "world/persistence/QuestSerializer.h"
#include "world/persistence/SafeChunkSerializer.h"
#include "world/persistence/WorldSerializer.h"
#include "world/persistence/legacy/ChunkSerializer.h"
#include "world/persistence/legacy/EntitySerializerBase.h"
#include "world/persistence/legacy/ItemEntitySerializer.h"
#include "world/persistence/legacy/ItemSerializer.h"

namespace Vantor::Cubora {

// The game's own.
class SaveManager : public ISaveManager {
public:
    // A developer's switch for all worlds.
    static inline std::atomic<bool> ChunkSerializationEnabled{true};

    // Keeps a reference, so the container must outlive the manager.
    explicit SaveManager(IServiceLocator* container);

    void SetSaveSettings(SaveFlags saves) override;
    bool SavePlayer() const override { return _savePlayer; }
    bool SaveWorld() const override { return _saveWorld; }
    // Both must be on: a world whose settings allow chunks still saves none while the switch above
    // is off.
    bool SaveChunks() const override { return _saveChunks && ChunkSerializationEnabled; }
    std::string EditorSavePath() const override;
    SaveStore& Files() override { return *_files; }
    // The action runs in the main thread, after a save that left nothing unwritten; if the disk
    // refused something, it waits for a later one. It can therefore come late, or not at all if no
    // such save follows.
    void WhenSaved(std::function<void()> action) override;

    // Does its work within the call, where the overload below queues a task and returns.
    void SerializeWorld(GameData& gameData) override;
    void SerializeWorld(IServiceLocator& container, GameData& gameData, ISerializeWorldHandler* handler,
                        std::shared_ptr<ThreadTask> nextTask, bool mainThread) override;
    void CommitWorld(int worldId) override;
    void SerializeMinigameWorld(GameData& gameData) override;
    void DeserializeWorld(const std::string& worldName, int worldId, GameData& gameData, bool worldNameFromFS) override;
    void DeserializeWorld(std::span<const uint8_t> data, GameData& gameData) override;
    std::vector<uint8_t> ReadBinaryGameData(const std::string& worldName, int worldId) override;

    void SerializeChunk(Chunk& chunk, const std::function<void(bool)>& onComplete) override;
    bool DeserializeChunk(Chunk& chunk) override;
    bool IsChunkSaved(Chunk2i pos) override;
    IChunkSerializer& ChunkSerializer() override { return _safeChunks; }
    Cubora::ChunkSerializer& LegacyChunkSerializer() override { return _legacyChunks; }

    void SerializePlayer(const PlayerData& player, ByteWriter& writer) override;
    std::shared_ptr<PlayerData> DeserializePlayer(ByteReader& reader) override { return _players.Deserialize(reader); }
    void SerializeItem(const ItemData& data, ByteWriter& writer, int version) override;
    ItemData DeserializeItem(ByteReader& reader, int version) override;
    void SerializeQuest(const QuestData& quest, ByteWriter& writer) override { _quests.Serialize(quest, writer); }
    QuestData DeserializeQuest(ByteReader& reader) override { return _quests.Deserialize(reader); }
    void SerializeEnchantmentTableRecords(const EnchantmentTableRecords& records, ByteWriter& writer) override {
        _enchantmentTables.Serialize(records, writer);
    }
    EnchantmentTableRecords DeserializeEnchantmentTableRecords(ByteReader& reader) override {
        return _enchantmentTables.Deserialize(reader);
    }

    // From here on there is reading only: what these return is saved again through the methods
    // above.
    ItemData LegacyDeserializeItem(ByteReader& reader) override;
    std::shared_ptr<PlayerData> DeserializePlayer(GameData& gameData, const NbtCompound& nbt) override {
        return _players.Deserialize(gameData, nbt);
    }
    std::shared_ptr<Item> DeserializeItem(const NbtCompound& nbt) override { return ItemSerializer::Deserialize(nbt); }
    std::shared_ptr<DropableItem> DeserializeItemEntity(const NbtCompound& nbt) override {
        return _itemEntities.Deserialize(nbt);
    }
    QuestData DeserializeQuest(const NbtCompound& nbt) override { return _quests.Deserialize(nbt); }
    EnchantmentTableRecords DeserializeEnchantmentTableRecords(const NbtCompound& nbt) override {
        return _enchantmentTables.Deserialize(nbt);
    }
    // All four kinds share one reader that gets the compound alone, so which of these methods is
    // called makes no difference to the result.
    EntityData DeserializePig(const NbtCompound& nbt) override { return EntitySerializerBase::Deserialize(nbt); }
    EntityData DeserializeHorse(const NbtCompound& nbt) override { return EntitySerializerBase::Deserialize(nbt); }
    EntityData DeserializeWolf(const NbtCompound& nbt) override { return EntitySerializerBase::Deserialize(nbt); }
    EntityData DeserializeOcelot(const NbtCompound& nbt) override { return EntitySerializerBase::Deserialize(nbt); }

private:
    using Actions = std::vector<std::function<void()>>;

    // Empties the list; whoever takes it must pass it to Tell, or the actions are lost.
    Actions TakeWhenSaved();
    void Tell(const Actions& whenSaved);

    // Members are initialised in the order of their declaration: this and _files must stay above
    // the serializers, whose initialisers use them.
    IServiceLocator& _container;
    // Atomic, because the task of a world save may ask on another thread than the one that changes
    // the settings.
    std::atomic<bool> _savePlayer{true}, _saveWorld{true}, _saveChunks{true};
    const std::shared_ptr<SaveStore> _files = std::make_shared<SaveStore>();
    // Guards _whenSaved alone, and is free while the actions run, as an action may call WhenSaved
    // itself.
    std::mutex _lock;
    Actions _whenSaved;

    EnchantmentTableSerializer _enchantmentTables;
    QuestSerializer _quests;
    WorldSerializer _worlds{_container, _files};
    PlayerSerializer _players{_container};
    Cubora::ChunkSerializer _legacyChunks{_container, _files};
    SafeChunkSerializer _safeChunks{_container, _files};
    ItemEntitySerializer _itemEntities{_container};
};

}  // namespace Vantor::Cubora
