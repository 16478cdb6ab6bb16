/*
 * Makes entity records from a kind and a place, from the head of a legacy record or from an
 * EntityDataBuf, and turns them back into such a buffer. The legacy path swaps bytes first and
 * then shares the plain Init with Clear. ToBuf and FromBuf copy field by field and carry only part
 * of the record: StrData2, dimension, the lead and the bargains, for instance, fall back to their
 * defaults after a round trip.
 */
#include "entities/EntityData.h"

#include <endian.h>

#include <bit>

#include "frame/RandomManager.h"

namespace Vantor::Cubora {

const EntityData EntityData::Empty;

EntityData EntityData::Random(EntityId id, Vector3i pos) {
    return {.Id = id, .Pos = pos, .Rotation = float(RandomManager::Next(0, 359))};
}

void EntityData::Init(EntityId id, Vector3i position, float rotation) {
    Id = id;
    Pos = position;
    Rotation = rotation;
}

// The head comes by value, so the swap leaves the caller's copy in file order. Its own id and
// version aren't read; the kind is the caller's id.
void EntityData::Init(EntityId id, EntityCfg cfg) {
    Serialize_MC(cfg);  // is its own reverse
    // The braces copy each field out of the packed struct, so that no reference is bound to a
    // misaligned one. The rotation is reinterpreted, not converted: the bits 0x42B40000 become 90
    // degrees.
    Init(id, Vector3i(int32_t{cfg.pos_x}, int32_t{cfg.pos_y}, int32_t{cfg.pos_z}),
         std::bit_cast<float>(int32_t{cfg.rotation_f}));
}

void EntityData::Serialize_MC(EntityCfg& cfg) {
    // On a little-endian machine 1 becomes 0x01000000, and a second pass gives 1 again. On a
    // big-endian one nothing changes.
    auto highFirst = [](int32_t value) { return static_cast<int32_t>(htobe32(static_cast<uint32_t>(value))); };
    cfg.pos_x = highFirst(cfg.pos_x);
    cfg.pos_y = highFirst(cfg.pos_y);
    cfg.pos_z = highFirst(cfg.pos_z);
    cfg.rotation_f = highFirst(cfg.rotation_f);
}

void EntityData::Clear() {
    Init(EntityId::NotSet, Vector3i::Zero, 0);
    Motion = {};
    FallDistance = HealF = 0;
    OnGround = true;
    Invulnerable = false;
    AdditionalData.clear();
    StrData.clear();
    StrData2.clear();
    SpawnType = TerrainSpawnType::None;
    Guid = {};
    TemplateVariant = 0;
}

EntityDataBuf EntityData::ToBuf() const {
    // A missing potion list goes out as an empty one, so FromBuf gives back a list that is present
    // but empty.
    return {.PotionData = PotionData.value_or(std::vector<Orbweave::PotionData>()),
            .AgeLove = AgeLove,
            .Id = Id,
            .Pos = Pos,
            .Rotation = Rotation,
            .HealF = HealF,
            .AdditionalData = AdditionalData,
            .StrData = StrData,
            .SpawnType = SpawnType,
            .Guid = Guid,
            .Timestamp = Timestamp,
            .TemplateVariant = TemplateVariant};
}

EntityData EntityData::FromBuf(const EntityDataBuf& buf) {
    return {.Id = buf.Id,
            .Pos = buf.Pos,
            .Rotation = buf.Rotation,
            .AdditionalData = buf.AdditionalData,
            .StrData = buf.StrData,
            .SpawnType = buf.SpawnType,
            .Guid = buf.Guid,
            .Timestamp = buf.Timestamp,
            .TemplateVariant = buf.TemplateVariant,
            .HealF = buf.HealF,
            .PotionData = buf.PotionData,
            .AgeLove = buf.AgeLove};
}

}  // namespace Vantor::Cubora
