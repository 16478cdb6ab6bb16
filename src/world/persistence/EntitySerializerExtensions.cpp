/*
 * Gathers the entities of a chunk and turns them into framed records and back. RecordsOf merges
 * the entities living in the chunk with those still awaited there, SerializeEntities writes their
 * number, and Serialize adds one block for each. Reading runs the other way: RecordFrames takes
 * the section and its frames apart, Deserialize takes the kind off the front of the body, and
 * DeserializeBody lets the serializer of that kind append to the caller's list.
 */
#include "world/persistence/EntitySerializerExtensions.h"

#include <algorithm>

#include "entities/LivingCreature.h"
#include "entities/ai/AwaitedEntities.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "shared/util/EnumNames.h"
#include "world/persistence/RecordFrames.h"
#include "world/persistence/SafeKindSerializer.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora::EntitySerializerExtensions {

namespace {

// When this time runs out, the records are taken without the lock, so a save is delayed but not
// blocked.
constexpr int TickWaitMilliseconds = 1000;

// Nothing for what isn't stored in this chunk.
std::optional<EntityData> RecordIn(Chunk& chunk, Entity& entity, const std::string& playerId) {
    // Players have a record of their own, and an entity that belongs to another chunk is left to
    // that one.
    if (entity.Id() == EntityId::Player || entity.Chunk() != &chunk) return {};
    auto* creature = dynamic_cast<LivingCreature*>(&entity);
    // A creature that goes with the local player would otherwise be stored with the chunk as well.
    if (creature && (creature->IsDead() || creature->NeedSaveWithPlayer(playerId))) return {};
    EntityData record = entity.GetEntityData();
    // INT32_MIN marks a record without a position. This has to come before the clamping, which
    // would turn it into a plausible place at the chunk's corner.
    if (record.Pos.x == INT32_MIN) return {};
    // No other chunk lists one that leans over the border.
    const Vector2i corner = chunk.WorldPos().Pos;
    // With a corner at 32 and a width of 16, an x of 48 becomes 47.
    record.Pos.x = std::clamp(record.Pos.x, corner.x, corner.x + Chunk::SIZE_X - 1);
    record.Pos.z = std::clamp(record.Pos.z, corner.z, corner.z + Chunk::SIZE_Z - 1);
    return record;
}

// Taken between two ticks or frames. The wait is bounded, since a tick may be waiting for this very save.
std::vector<EntityData> LivingRecordsOf(Chunk& chunk, IServiceLocator& container) {
    std::vector<EntityData> records;
    if (chunk.Entities().Count() == 0) return records;
    // Declared outside the condition, so that the lock is held until the records are complete. It
    // adopts what TryLockFor has already taken and releases it on return.
    std::unique_lock<TimedLock> lock;
    if (const auto spawner = container.SpawnManager();
        spawner && spawner->EntitiesLock.TryLockFor(TickWaitMilliseconds))
        lock = {spawner->EntitiesLock, std::adopt_lock};
    const auto player = container.LocalPlayer();
    const std::string playerId = player ? player->PlayerOfflineId() : "";
    for (Entity* entity : chunk.Entities().Items())
        if (auto record = RecordIn(chunk, *entity, playerId)) records.push_back(std::move(*record));
    return records;
}

}  // namespace

// The awaited are asked for first, so that one that arrives meanwhile is seen twice rather than never.
std::vector<EntityData> RecordsOf(Chunk& chunk, IServiceLocator& container) {
    const auto spawner = container.SpawnManager();
    const auto awaited = spawner ? spawner->Awaited().In(chunk.WorldPos()) : std::vector<EntityData>();
    std::vector<EntityData> records = LivingRecordsOf(chunk, container);
    // Where both lists hold the same Guid, the living record stays, since it is already in the
    // list and the awaited one is dropped.
    for (const EntityData& record : awaited)
        if (std::ranges::count(records, record.Guid, &EntityData::Guid) == 0) records.push_back(record);
    return records;
}

void Serialize(const EntityData& entityData, ByteWriter& writer, IServiceLocator&) {
    // The record is built apart from the writer, so that a serializer that throws halfway leaves
    // no partial bytes behind.
    ByteWriter entry;
    try {
        SafeKindSerializer::Of(entityData.Id).Serialize(entry.Int16(entityData.Id), entityData);
    } catch (const std::exception&) {
        DebugVantor::LogException();
        entry.Clear();
    }
    // After a failure this writes an empty block, which keeps the number of blocks equal to the
    // count that SerializeEntities wrote ahead of them.
    writer.Block(entry.Written());
}

void SerializeEntities(ByteWriter& writer, Chunk& chunk, IServiceLocator& container) {
    SerializeEntities(writer, RecordsOf(chunk, container), container);
}

void SerializeEntities(ByteWriter& writer, const std::vector<EntityData>& records, IServiceLocator& container) {
    writer.Int32(records.size());
    for (const EntityData& record : records) Serialize(record, writer, container);
}

void DeserializeBody(ByteReader& body, EntityId id, std::vector<EntityData>& entities, IServiceLocator& container) {
    SafeKindSerializer::Of(id).Deserialize(body, entities, container);
}

bool Deserialize(ByteReader& reader, std::vector<EntityData>& entities, IServiceLocator& container) {
    return RecordFrames::ReadRecord(
        reader, "SCS: Not enough file size for deserialization of entity (1)", [&](ByteReader& body) {
            auto id = body.Int16<EntityId>();
            try {
                DeserializeBody(body, id, entities, container);
            } catch (const std::exception&) {
                // The kind is logged here because ReadRecord isn't told it; the exception itself
                // goes on to ReadRecord.
                DebugVantor::LogError(std::to_string(int(id)));
                throw;
            }
            // Bytes left over are only logged. What the serializer has added by then stays in the
            // list.
            if (!body.AtEnd()) DebugVantor::LogError("SCS: EntitySerializer deserialize wrong size: " + ToString(id));
        });
}

bool DeserializeEntities(ByteReader& reader, std::vector<EntityData>& entities, IServiceLocator& container) {
    return RecordFrames::ReadSection(reader, "SCS: Not enough file size for deserialization of entities",
                                     [&] { return Deserialize(reader, entities, container); });
}

}  // namespace Vantor::Cubora::EntitySerializerExtensions
