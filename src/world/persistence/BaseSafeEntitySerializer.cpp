/*
 * Writes and reads the part of a record that all entities share, then hands over to the specific
 * serializer for the rest. Fields have no names or lengths of their own, so both directions must
 * keep the same order and widths. The version byte goes first and is passed on to the specific
 * reader.
 */
#include "world/persistence/BaseSafeEntitySerializer.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "entities/LeadData.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

namespace {

// EffectBytes is the width of one stored effect: 2 + 4 + 8 + 8. It must change together with
// WriteEffects.
constexpr int32_t NoEffectList = -1, EffectBytes = 22;

float FiniteFloat(ByteReader& reader) {
    // NaN and infinity become 0, so a damaged number doesn't spread into later arithmetic.
    const float value = reader.Float();
    return std::isfinite(value) ? value : 0;
}

void WriteEffects(ByteWriter& writer, const std::optional<std::vector<PotionData>>& effects) {
    // -1 marks a missing list, which stays distinct from an empty one with count 0.
    writer.Int32(effects ? int32_t(effects->size()) : NoEffectList);
    if (!effects) return;
    for (const PotionData& effect : *effects)
        writer.Int16(effect.PotionType).Int32(effect.Lvl).Int64(effect.Duration).Int64(effect.FullDuration);
}

std::optional<std::vector<PotionData>> ReadEffects(ByteReader& reader) {
    // Peeks through a copy, so the reader itself hasn't moved: a negative number is then skipped,
    // any other is read again by Count.
    if (ByteReader(reader).Int32() < 0) {
        reader.Int32();
        return {};
    }
    std::vector<PotionData> effects(size_t(reader.Count(EffectBytes)));
    // Braces evaluate from left to right, which keeps the reads in the stored order.
    for (PotionData& effect : effects)
        effect = {reader.Int16<PotionType>(), reader.Int32(), reader.Int64(), reader.Int64()};
    return effects;
}

void WriteLead(ByteWriter& writer, const LeadData* lead) {
    writer.Bool(lead);
    if (!lead) return;
    writer.Text(BaseSafeEntitySerializer::HolderOf(*lead));
    writer.Float(lead->FencePos.x).Float(lead->FencePos.y).Float(lead->FencePos.z);
}

// Whoever held it, the player of this device holds it now. A guest doesn't get what his host holds.
std::shared_ptr<LeadData> ReadLead(ByteReader& reader, IServiceLocator& container) {
    if (!reader.Bool()) return nullptr;
    auto lead = std::make_shared<LeadData>();
    // An empty holder means that the lead is tied to the fence position alone.
    const bool isHeld = !reader.Text().empty();
    if (isHeld) lead->player = container.LocalPlayer();
    lead->FencePos = {FiniteFloat(reader), FiniteFloat(reader), FiniteFloat(reader)};
    // Decided only after the position was read; returning earlier would leave the reader in the
    // middle of the record.
    return isHeld && Rules::IsGuest(*container.GameData()) ? nullptr : lead;
}

}  // namespace

std::string BaseSafeEntitySerializer::HolderOf(const LeadData& lead) {
    return lead.player ? lead.player->PlayerId() : "";
}

void BaseSafeEntitySerializer::Serialize(ByteWriter& writer, const EntityData& entityData) const {
    writer.Byte(GetVersion()).Int16(entityData.Id).Position(entityData.Pos).Float(entityData.Rotation);
    writer.Byte(entityData.dimension).Byte(entityData.SpawnType);
    // The time of writing is stored, not the entity's Timestamp, so after loading that field tells
    // when the entity was saved.
    writer.Id(entityData.Guid).Int64(Engine::Clock::UtcTicks()).Int32(entityData.TemplateVariant);
    WriteEffects(writer, entityData.PotionData);
    WriteLead(writer, entityData.LeadKnot.get());
    SerializeSpecificData(writer, entityData);
}

void BaseSafeEntitySerializer::Deserialize(ByteReader& reader, std::vector<EntityData>& entities,
                                           IServiceLocator& container) const {
    const uint8_t version = reader.Byte();
    EntityData entityData{.Id = reader.Int16<EntityId>(), .Pos = reader.Position3(), .Rotation = FiniteFloat(reader)};
    entityData.dimension = reader.Byte<DimensionType>();
    entityData.SpawnType = reader.Byte<TerrainSpawnType>();
    entityData.Guid = reader.Id();
    entityData.Timestamp = reader.Int64();
    entityData.TemplateVariant = reader.Int32();
    entityData.PotionData = ReadEffects(reader);
    entityData.LeadKnot = ReadLead(reader, container);
    DeserializeSpecificData(reader, version, entityData, container);
    // Added last: if a read throws, the list gets no half-filled entity.
    entities.push_back(std::move(entityData));
}

}  // namespace Vantor::Cubora
