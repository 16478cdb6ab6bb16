#pragma once
#include <vector>

#include "entities/EntityData.h"

namespace Vantor::Orbweave {
class ByteReader;
class ByteWriter;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

class Chunk;
class IServiceLocator;

// A stored entity: the length of what follows (0 for none), its kind (16 bits) and its record.
namespace EntitySerializerExtensions {

void Serialize(const EntityData& entityData, ByteWriter& writer, IServiceLocator& container);
// Adds the entity, if it can be read. False when the bytes end before it does.
bool Deserialize(ByteReader& reader, std::vector<EntityData>& entities, IServiceLocator& container);

// Of those that are stored with the column.
std::vector<EntityData> RecordsOf(Chunk& chunk, IServiceLocator& container);
// The section of a chunk's file: their number, then each of them.
void SerializeEntities(ByteWriter& writer, Chunk& chunk, IServiceLocator& container);
void SerializeEntities(ByteWriter& writer, const std::vector<EntityData>& records, IServiceLocator& container);
bool DeserializeEntities(ByteReader& reader, std::vector<EntityData>& entities, IServiceLocator& container);

// One record, by the serializer of its kind.
void DeserializeBody(ByteReader& body, EntityId id, std::vector<EntityData>& entities, IServiceLocator& container);

}  // namespace EntitySerializerExtensions

}  // namespace Vantor::Cubora
