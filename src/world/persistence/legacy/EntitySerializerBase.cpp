/*
 * Handles what the older records of all creatures share. From tags, three readers fill one
 * EntityData, each with its own fields. Raw records start with a fixed header; the common block
 * behind it has its own version, which tells how many of the later fields are there. Nothing marks
 * the fields in the bytes, so reading must keep to the order of writing.
 */
#include "world/persistence/legacy/EntitySerializerBase.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "entities/LeadData.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "world/persistence/BaseSafeEntitySerializer.h"
#include "world/persistence/legacy/ItemSerializer.h"
#include "world/persistence/legacy/TagValues.h"

namespace Vantor::Cubora {

namespace {

// The versions of the common block that brought them.
enum CommonBlockVersion { WithLead = 2, WithDimension, WithSpawnType, WithGuid, WithTimestamp, WithVariant };

// A 16-bit flag comes first; holder and fence place follow only when it is 1. LoadLead reads the
// same order.
void SaveLead(ByteWriter& writer, const LeadData* lead) {
    writer.Int16(lead ? 1 : 0);
    if (!lead) return;
    ItemSerializer::SerializeString(writer, BaseSafeEntitySerializer::HolderOf(*lead));
    ItemSerializer::SerializeVector(writer, lead->FencePos);
}

// Whoever held it, the player of this device holds it now.
std::shared_ptr<LeadData> LoadLead(ByteReader& reader, IServiceLocator& container) {
    // A zero flag is the whole entry, so nothing more may be read for it.
    if (reader.Int16() == 0) return nullptr;
    auto lead = std::make_shared<LeadData>();
    if (!ItemSerializer::DeserializeString(reader).empty()) lead->player = container.LocalPlayer();
    lead->FencePos = ItemSerializer::DeserializeVector(reader);
    return lead;
}

// The negated comparison also refuses NaN, for which every "less than" is false. The limit keeps
// the callers' casts to int defined: 3e9 throws, while 2147483646 passes.
double CoordinateOf(const NbtTag& list, size_t axis) {
    const double value = list.AsList().At(axis).DoubleValue();
    if (!(std::abs(value) < INT32_MAX)) throw FormatError("A stored place lies outside of the world");
    return value;
}

}  // namespace

// --- Tags

void EntitySerializer::Deserialize(const NbtCompound& tags, EntityData& entity) {
    entity.Id = EnumOfTag<EntityId>(tags, "Id");
    const NbtTag& pos = tags.At("Pos");
    // The casts cut towards zero: 12.9 becomes 12.
    entity.Pos = {int(CoordinateOf(pos, 0)), int(CoordinateOf(pos, 1)), int(CoordinateOf(pos, 2))};
    // A missing, infinite or NaN rotation leaves the value that the entity already has.
    if (const NbtTag* rotation = tags.Find("Rotation"); rotation && std::isfinite(rotation->FloatValue()))
        entity.Rotation = rotation->FloatValue();
    if (const NbtTag* numbers = tags.Find("AdditionalData")) entity.AdditionalData = numbers->IntArrayValue();
}

// Goes through CoordinateOf, so rotations read this way have to be finite and within the same
// limit too.
Engine::Vector3 EntitySerializer::VectorOf(const NbtCompound& tags, std::string_view name) {
    const NbtTag* list = tags.Find(name);
    if (!list) return {};
    return {float(CoordinateOf(*list, 0)), float(CoordinateOf(*list, 1)), float(CoordinateOf(*list, 2))};
}

void MobEntitySerializer::Deserialize(const NbtCompound& tags, EntityData& entity) {
    if (const NbtTag* health = tags.Find("HealF")) entity.HealF = health->FloatValue();
    if (const NbtTag* text = tags.Find("StrData")) entity.StrData = text->StringValue();
    // Without the tag PotionData stays unset, which isn't the same as an empty list.
    if (tags.Contains("Potions")) entity.PotionData = EffectsOfTags(tags, "Potions");
}

void BreedMobEntitySerializer::Deserialize(const NbtCompound& tags, EntityData& entity) {
    if (const NbtTag* age = tags.Find("AgeLove")) entity.AgeLove = int16_t(age->IntValue());
}

// The parts set different fields, so none overwrites what another has read.
EntityData EntitySerializerBase::Deserialize(const NbtCompound& tags) {
    EntityData entity;
    EntitySerializer::Deserialize(tags, entity);
    MobEntitySerializer::Deserialize(tags, entity);
    BreedMobEntitySerializer::Deserialize(tags, entity);
    return entity;
}

// --- Raw records

void EntitySerializerBase::SaveCommonData(ByteWriter& writer, const EntityData& entity, uint8_t version) {
    // Version and id take one byte each, the position 12 and the rotation 4, which makes the 18
    // bytes of the header.
    writer.Byte(version).Byte(entity.Id).Position(entity.Pos);
    ItemSerializer::SerializeFloat(writer, entity.Rotation);
}

uint8_t EntitySerializerBase::LoadCommonData(ByteReader& reader, EntityData& entity) {
    EntityCfg header;
    // Copied as it stands, so the layout of EntityCfg has to match what SaveCommonData writes.
    std::memcpy(static_cast<void*>(&header), reader.Bytes(sizeof header).data(), sizeof header);
    entity.Init(EntityId(header.id), header);
    if (!std::isfinite(entity.Rotation)) entity.Rotation = 0;
    // Still holds the flag that the caller may have put into it; the caller takes it off.
    return header.version;
}

void EntitySerializerBase::SaveCommonData2(ByteWriter& writer, const EntityData& entity) {
    // Unset effects are written as a count of zero, and so come back as an empty list.
    const auto effects = entity.PotionData.value_or(std::vector<PotionData>());
    // The newest version, 7, is written each time, so all the fields below have to be written too.
    writer.Int16(WithVariant).Int16(effects.size());
    for (const PotionData& effect : effects)
        writer.Int16(effect.PotionType).Int16(effect.Lvl).Int64(effect.Duration).Int64(effect.FullDuration);
    SaveLead(writer, entity.LeadKnot.get());
    writer.Int16(entity.dimension).Int16(entity.SpawnType).Id(entity.Guid);
    // The time of saving, not the entity's own Timestamp.
    writer.Int64(Engine::Clock::UtcTicks()).Int32(entity.TemplateVariant);
}

void EntitySerializerBase::LoadCommonData2(ByteReader& reader, EntityData& entity, IServiceLocator& container) {
    const int version = reader.Int16<uint16_t>();
    entity.PotionData.emplace();
    // Braces evaluate their values from left to right, which keeps these reads in the order of the
    // bytes.
    for (int left = reader.Int16<uint16_t>(); left > 0; left--)
        entity.PotionData->push_back({reader.Int16<PotionType>(), reader.Int16(), reader.Int64(), reader.Int64()});
    // A block of version 4 ends after the spawn type, and the entity keeps its Guid, Timestamp and
    // TemplateVariant as they were. A new field has to go to the end, under a higher version.
    if (version >= WithLead) entity.LeadKnot = LoadLead(reader, container);
    if (version >= WithDimension) entity.dimension = reader.Int16<DimensionType>();
    if (version >= WithSpawnType) entity.SpawnType = reader.Int16<TerrainSpawnType>();
    if (version >= WithGuid) entity.Guid = reader.Id();
    if (version >= WithTimestamp) entity.Timestamp = reader.Int64();
    if (version >= WithVariant) entity.TemplateVariant = reader.Int32();
}

}  // namespace Vantor::Cubora
