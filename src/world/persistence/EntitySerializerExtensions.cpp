#include "world/persistence/EntitySerializerExtensions.h"

#include "frame/DebugVantor.h"
#include "shared/util/EnumNames.h"
#include "world/persistence/RecordFrames.h"

namespace Vantor::Cubora::EntitySerializerExtensions {

bool Deserialize(ByteReader& reader, std::vector<EntityData>& entities, IServiceLocator& container) {
    return RecordFrames::ReadRecord(
        reader, "SCS: Not enough file size for deserialization of entity (1)", [&](ByteReader& body) {
            auto id = body.Int16<EntityId>();
            DeserializeBody(body, id, entities, container);
            if (!body.AtEnd()) DebugVantor::LogError("SCS: EntitySerializer deserialize wrong size: " + ToString(id));
        });
}

bool DeserializeEntities(ByteReader& reader, std::vector<EntityData>& entities, IServiceLocator& container) {
    return RecordFrames::ReadSection(reader, "SCS: Not enough file size for deserialization of entities",
                                     [&] { return Deserialize(reader, entities, container); });
}

}  // namespace Vantor::Cubora::EntitySerializerExtensions
