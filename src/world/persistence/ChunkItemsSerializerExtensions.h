#pragma once
#include <memory>
#include <vector>

#include "engine/maths/Maths.h"
#include "items/DropType.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/ItemData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class DropableItem;
class IServiceLocator;

// What is stored of an item that lies in the world. `version` is that of the chunk's file.
struct ChunkItemRecord {
    Engine::Vector3 Position, Rotation, MeshRotation;
    bool OnGround = false;
    int16_t Age = 0;
    bool CanBeAddedToInventory = true;
    Cubora::DropType DropType = Cubora::DropType::InstantPlace;
    ItemData Item;

    void Write(ByteWriter& writer, int version) const;
    // Throws when the bytes end early.
    static ChunkItemRecord Read(ByteReader& reader, int version);
};

// The items of a chunk's file: their number, then each record with its length in front. An item that fails is logged
// and costs only itself.
namespace ChunkItemsSerializerExtensions {

void SerializeChunkItems(ByteWriter& writer, Chunk& chunk, int version);
// Adds to `items`. False when the section breaks off.
bool DeserializeChunkItems(ByteReader& reader, std::vector<std::shared_ptr<DropableItem>>& items, int version,
                           IServiceLocator& container);
// From a file of one version into one of another.
void CopyChunkItems(ByteReader& reader, int version, ByteWriter& writer, int newVersion);

}  // namespace ChunkItemsSerializerExtensions

}  // namespace Vantor::Cubora
