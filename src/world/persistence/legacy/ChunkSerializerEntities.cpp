/*
 * Turns single entities into the older records and back. A raw record is a header, the common
 * block and the kind's body; the top bit of the header's version tells the reader whether a common
 * block is there. Tagged records are only read: their name sorts them into item stacks and
 * creatures, and the save manager then builds the object.
 */
#include "frame/services/IServiceLocator.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/legacy/ChunkSerializer.h"
#include "world/persistence/legacy/EntitySerializerBase.h"
#include "world/persistence/legacy/LegacyEntityBodies.h"
#include "world/persistence/legacy/TagValues.h"

namespace Vantor::Cubora {

namespace {

// In the version of an entity's record: the common block follows the header.
constexpr uint8_t HasCommonBlock = 0x80;

// Nothing for a name that no kind ever had.
std::optional<EntityId> CheckEntityId(const std::string& name) {
    // Two names that the enum is never asked about, because both stand for Pig.
    return name == "Hog" || name == "Turtlillo" ? EntityId::Pig : ParseEnum<EntityId>(name);
}

// Of two tags with one name the first counts.
NbtCompound UnderPresentName(const NbtCompound& entity, EntityId id) {
    // The old Id stays in the copy behind the new one, so a record named "Hog" is looked up as Pig
    // while its other tags come through unchanged.
    NbtCompound renamed;
    renamed.Add("Id", ToString(id));
    for (const auto& [name, tag] : entity) renamed.Add(name, tag);
    return renamed;
}

}  // namespace

bool ChunkSerializer::SerializeMobEntityData(ByteWriter& writer, const EntityData& entity) {
    using enum EntityId;
    for (EntityId fleeting : {Fireball, SpectatorBoy, SpectatorGirl, Rocket})
        if (entity.Id == fleeting) return false;
    // The body needs its own buffer: Save returns the version that the header in front of it has
    // to carry.
    ByteWriter body;
    const uint8_t version = LegacyEntityBodies::Save(body, entity);
    // Body version 3 is stored as 0x83, so body versions have to stay below 0x80.
    EntitySerializerBase::SaveCommonData(writer, entity, version | HasCommonBlock);
    EntitySerializerBase::SaveCommonData2(writer, entity);
    writer.Bytes(body.Written());
    return true;
}

void ChunkSerializer::DeserializeMobEntityData(ByteReader& reader, std::vector<EntityData>& entities) {
    EntityData entity;
    const uint8_t version = EntitySerializerBase::LoadCommonData(reader, entity);
    // 0x83 has the bit, so the common block is read and the body then loads as version 3. Without
    // the bit the body follows the header at once.
    if (version & HasCommonBlock) EntitySerializerBase::LoadCommonData2(reader, entity, _container);
    LegacyEntityBodies::Load(reader, version & ~HasCommonBlock, entity);
    // A fireball is dropped only after its record was read, which leaves the reader behind it.
    if (entity.Id != EntityId::Fireball) entities.push_back(std::move(entity));
}

void ChunkSerializer::DeserializeEntity(const NbtCompound& entity, std::vector<std::shared_ptr<DropableItem>>& items,
                                        std::vector<EntityData>& entities) {
    ISaveManager& saver = *_container.SaveManager();
    const std::string& name = entity.At("Id").StringValue();
    // Items are tried first, so a name that both enums know counts as a stack.
    if (ParseEnum<ItemId>(name)) {
        if (auto item = saver.DeserializeItemEntity(entity)) items.push_back(std::move(item));
        return;
    }
    const std::optional<EntityId> id = CheckEntityId(name);
    if (!id) return;
    switch (*id) {
        case EntityId::Pig: return entities.push_back(saver.DeserializePig(UnderPresentName(entity, *id)));
        case EntityId::Horse: return entities.push_back(saver.DeserializeHorse(entity));
        case EntityId::Wolf: return entities.push_back(saver.DeserializeWolf(entity));
        case EntityId::Ocelot: return entities.push_back(saver.DeserializeOcelot(entity));
        default: return entities.push_back(EntityData::Empty);
    }
}

}  // namespace Vantor::Cubora
