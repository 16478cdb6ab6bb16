#pragma once

#include "shared/messages/Message.h"
#include "shared/messages/WorldChangesRepository.h"
#include "shared/types/AnimantionType.h"
#include "shared/types/ArmorType.h"

// A player's place, animation, equipment and inventory, and changes of the world.
namespace Vantor::Orbweave {

struct PlayerDataMessage : Message {
    int64_t UserId = 0;
    int64_t Filter = 0;  // the column that the player is in, see ComplexFilter
    float PosX = 0;
    float PosY = 0;
    float PosZ = 0;
    float Yaw = 0;
    uint8_t Dimension = 0;

    MessageBytes Serialize(uint8_t version) const;
    static PlayerDataMessage Deserialize(MessageSource data);
};

struct PlayAnimationMessage : Message {
    int64_t UserId = 0;
    AnimantionType AnimationType = AnimantionType::Stop;
    bool Active = false;

    MessageBytes Serialize(uint8_t version) const;
    static PlayAnimationMessage Deserialize(MessageSource data);
};

struct UpdateEquipmentMessage : Message {
    int64_t UserId = 0;
    MinigameItem Item;
    Orbweave::ArmorType ArmorType = Orbweave::ArmorType::None;

    MessageBytes Serialize(uint8_t version) const;
    static UpdateEquipmentMessage Deserialize(MessageSource data);
};

struct UpdateInventoryMessage : Message {
    int64_t UserId = 0;
    std::vector<MinigameItem> Items;
    MinigameItem Helmet;
    MinigameItem Chestplate;
    MinigameItem Leggings;
    MinigameItem Boots;

    MessageBytes Serialize(uint8_t version) const;
    static UpdateInventoryMessage Deserialize(MessageSource data);
};

struct SetBlockMessage : Message {
    int64_t UserId = 0;
    DimensionType Dimension = DimensionType::Upper;
    Vector3i WorldPos;
    std::optional<MinigameBlock> ReferenceBlock;  // what the sender expected there
    MinigameBlock CurrentBlock;                   // what is there now

    MessageBytes Serialize(uint8_t version) const;
    static SetBlockMessage Deserialize(MessageSource data);
};

// How a whole chunk column differs from the column as generated.
struct ChunkDiffMessage : Message {
    DimensionType Dimension = DimensionType::Upper;
    int64_t Filter = 0;
    WorldChangesRepository::Blocks Blocks;
    WorldChangesRepository::Items Items;

    MessageBytes Serialize(uint8_t version) const;
    static ChunkDiffMessage Deserialize(MessageSource data);
};

}  // namespace Vantor::Orbweave
