/*
 * Answers consistently that no chunk is stored: IsSaved and Serialize return false, and
 * Deserialize returns Failed, leaving the chunk as it was. The two entity readers add nothing to
 * the lists passed in, and the byte reader does not move forward.
 */
#include "world/persistence/legacy/ChunkSerializer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool ChunkSerializer::Serialize(Chunk&) {
    Pending("ChunkSerializer::Serialize");
    return false;
}
SerializationResult ChunkSerializer::Deserialize(Chunk&) {
    Pending("ChunkSerializer::Deserialize");
    return SerializationResult::Failed;
}
bool ChunkSerializer::IsSaved(Chunk2i) const {
    Pending("ChunkSerializer::IsSaved");
    return false;
}
void ChunkSerializer::SafeDelete(Chunk&) {
    Pending("ChunkSerializer::SafeDelete");
}

void ChunkSerializer::DeserializeMobEntityData(Orbweave::ByteReader&, std::vector<EntityData>&) {
    Pending("ChunkSerializer::DeserializeMobEntityData");
}
void ChunkSerializer::DeserializeEntity(const NbtCompound&, std::vector<std::shared_ptr<DropableItem>>&,
                                        std::vector<EntityData>&) {
    Pending("ChunkSerializer::DeserializeEntity");
}

}  // namespace Vantor::Cubora
