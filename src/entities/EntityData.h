#pragma once

#include <any>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"
#include "shared/types/DimensionType.h"
#include "shared/types/EntityDataBuf.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Backpack;
struct LeadData;

// The head of an entity's record in legacy chunk files.
#pragma pack(push, 1)
struct EntityCfg {
    uint8_t version = 0, id = 0;
    int32_t pos_x = 0, pos_y = 0, pos_z = 0;
    int32_t rotation_f = 0;  // the bits of a float
};
#pragma pack(pop)
static_assert(sizeof(EntityCfg) == 18);

// One entity of the world, to be spawned, stored or sent.
struct EntityData {
    EntityId Id = EntityId::NotSet;
    Vector3i Pos;
    float Rotation = 0;  // yaw in degrees

    // --- Their meaning belongs to the kind of entity.
    std::vector<int32_t> AdditionalData;
    std::string StrData, StrData2;
    std::vector<Engine::Vector3> vectorsData;
    std::vector<std::any> CustomData;

    DimensionType dimension = DimensionType::Upper;
    TerrainSpawnType SpawnType = TerrainSpawnType::None;
    Orbweave::Guid Guid;
    int64_t Timestamp = 0;
    int32_t TemplateVariant = 0;  // which of the kind's looks

    // --- Of what can be hurt. Health 0 means unharmed.
    float HealF = 0;
    std::optional<std::vector<Orbweave::PotionData>> PotionData;

    // --- Of living creatures.
    int16_t AgeLove = 0;
    std::shared_ptr<LeadData> LeadKnot;
    std::vector<uint8_t> BlockedBargains;
    std::map<uint8_t, uint8_t> FinishedBargains;

    std::shared_ptr<Backpack> backpack;  // the load of a cart
    Orbweave::Guid OwnerGuid;            // who shot a fireball

    // --- Only legacy records have these.
    Vector3i Motion;
    float FallDistance = 0;
    bool OnGround = false, Invulnerable = false;

    static const EntityData Empty;
    bool IsEmpty() const { return Id == EntityId::NotSet; }

    // Facing any way.
    static EntityData Random(EntityId id, Vector3i pos);  // spare
    void Init(EntityId id, Vector3i position, float rotation);
    // From a head as it stands in the file.
    void Init(EntityId id, EntityCfg cfg);
    // Turns a filled head into the file's byte order.
    static void Serialize_MC(EntityCfg& cfg);
    // Forgets what the entity is and where; what it carries, its age and its time stay.
    void Clear();  // spare

    EntityDataBuf ToBuf() const;
    static EntityData FromBuf(const EntityDataBuf& buf);
};

}  // namespace Vantor::Cubora
