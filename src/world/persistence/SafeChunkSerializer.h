#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>

#include "shared/coding/ByteWriter.h"
#include "world/persistence/IChunkSerializer.h"
#include "world/persistence/SaveStore.h"

namespace Vantor::Cubora {

struct EntityData;
class IServiceLocator;

// A column's own file, "c.<x>.<z>.scs" in the world's folder. Any thread; one writer a chunk.
//
//     metadata (39 bytes) | cells | light | heights | biomes | tile entities | items | entities | liquid heights
class SafeChunkSerializer : public IChunkSerializer {
public:
    static constexpr int32_t Version = 10;

    explicit SafeChunkSerializer(IServiceLocator& container,
                                 std::shared_ptr<SaveStore> files = std::make_shared<SaveStore>())
        : _container(container), _files(std::move(files)) {}

    // For the next commit of the world's files. False while another thread works on the chunk's file.
    bool Serialize(Chunk& chunk) override;
    // A file loads without the records that can't be read, and a copy of it is kept aside.
    SerializationResult Deserialize(Chunk& chunk) override;
    bool IsSaved(Chunk2i chunkPos) const override;
    void SafeDelete(Chunk& chunk) override;
    // Changes a column's file while nothing of it comes to life: `chunk` gets the cells alone, and `change` the
    // creatures' records. False without a sound file.
    bool Edit(Chunk& chunk, const std::function<void(std::vector<EntityData>&)>& change);

    // In the folder of the world being played.
    std::string GetChunkPath(Chunk2i chunkPos) const;
    static std::string GetChunkPath(int worldId, Chunk2i chunkPos);

private:
    // The column as it is now; packing it takes ten times as long.
    struct Copy {
        ByteWriter Start, Rest;
        std::vector<uint8_t> Cells, Lights;
    };
    // `writeContents` adds tile entities, items and entities.
    Copy CopyOf(Chunk& chunk, const std::function<void(ByteWriter&)>& writeContents) const;
    Copy CopyOf(Chunk& chunk) const;
    static std::vector<uint8_t> Pack(const Copy& copy);
    // False when records are lost.
    bool Parse(std::span<const uint8_t> bytes, Chunk& chunk) const;

    IServiceLocator& _container;
    const std::shared_ptr<SaveStore> _files;
};

}  // namespace Vantor::Cubora
