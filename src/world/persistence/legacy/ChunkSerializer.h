#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3iD.h"
#include "world/persistence/IChunkSerializer.h"

namespace Vantor::Cubora {

class ChunkStore;
class DropableItem;
struct EntityData;
class IServiceLocator;
class NbtCompound;
class SaveStore;

// The ".lcf" files of older versions, and the records in them, which blueprints and older players' records hold too.
// The game only reads such files. A missing one counts as Failed.
class ChunkSerializer : public IChunkSerializer {
public:
    ChunkSerializer(IServiceLocator& container, std::shared_ptr<SaveStore> files)
        : _container(container), _files(std::move(files)) {}

    // --- The files of the world being played

    bool Serialize(Chunk& chunk) override;
    SerializationResult Deserialize(Chunk& chunk) override;
    bool IsSaved(Chunk2i chunkPos) const override;
    // Whether that folder has a file of the column as well.
    bool IsSaved(const std::string& worldPath, Chunk2i chunkPos) const;  // spare
    void SafeDelete(Chunk& chunk) override;
    void WriteNow(const std::string& path, std::vector<uint8_t> content);
    std::string LCFChunkPath(Chunk2i chunkPos) const;
    // Whether the file opens as a store.
    static bool IsChunkSaveValid(const std::string& path);  // spare

    // The creatures that were on their way through a portal. No version kept any: the file is written empty, and what
    // is read from it is dropped.
    void PortalEntitiesSave();  // spare
    bool PortalEntitiesLoad();

    // --- Tile entities

    // Appends the record. False, and nothing is written, for a kind without records and a place without a tile entity.
    static bool SerializeTileEntity(ByteWriter& writer, ItemId itemId, Vector3iD worldPos, IServiceLocator& container);
    // Registers a tile entity for the cell at `worldPos`, whatever place the record names, and fills it. False when
    // there is one already, or the kind has no records. Throws for damaged bytes, and when the cell is of another kind.
    static bool DeserializeTileEntity(std::span<const uint8_t> record, Vector3i worldPos, Chunk& chunk,
                                      IServiceLocator& container);

    // --- Entities

    // False, and nothing is written, for a kind that isn't stored.
    static bool SerializeMobEntityData(ByteWriter& writer, const EntityData& entity);
    // Each adds what it read, unless its kind isn't kept, and throws for damage.
    void DeserializeMobEntityData(ByteReader& reader, std::vector<EntityData>& entities);
    void DeserializeEntity(const NbtCompound& entity, std::vector<std::shared_ptr<DropableItem>>& items,
                           std::vector<EntityData>& entities);

private:
    std::vector<uint8_t> Compose(Chunk& chunk) const;
    // Both are false when a record had to be left out.
    bool LoadChunkData(ChunkStore& store, Chunk& chunk);
    bool ReadEntities(ChunkStore& store, std::vector<EntityData>& entities);
    bool IsWorldPlayed() const;
    std::string PathInWorld(const std::string& name) const;

    IServiceLocator& _container;
    const std::shared_ptr<SaveStore> _files;
};

}  // namespace Vantor::Cubora
