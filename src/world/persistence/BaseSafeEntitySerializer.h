#pragma once
#include <vector>

#include "entities/EntityData.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The stored record of one kind of entity. Keeps no state; any thread.
class IEntitySerializer {
public:
    virtual ~IEntitySerializer() = default;
    virtual void Serialize(ByteWriter& writer, const EntityData& entityData) const = 0;
    // Adds the entity. Throws for a damaged record, and then adds nothing.
    virtual void Deserialize(ByteReader& reader, std::vector<EntityData>& entities,
                             IServiceLocator& container) const = 0;
};

// What the records of all kinds begin with: version, kind, place, identity, the time of writing, effects and lead.
class BaseSafeEntitySerializer : public IEntitySerializer {
public:
    void Serialize(ByteWriter& writer, const EntityData& entityData) const override;
    void Deserialize(ByteReader& reader, std::vector<EntityData>& entities, IServiceLocator& container) const override;

    // The name under which the holder of a lead is stored; empty for a fence.
    static std::string HolderOf(const LeadData& lead);

protected:
    virtual uint8_t GetVersion() const = 0;
    virtual void SerializeSpecificData(ByteWriter& writer, const EntityData& entityData) const = 0;
    virtual void DeserializeSpecificData(ByteReader& reader, uint8_t version, EntityData& entityData,
                                         IServiceLocator& container) const = 0;
};

}  // namespace Vantor::Cubora
