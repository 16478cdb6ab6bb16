/*
 * Holds the data of the item, combat and health messages as plain structs on top of the common
 * Message header. A sender fills in the members and calls Serialize; a receiver gets a filled
 * struct back from the static Deserialize. Most members are sent in the width of their C++ type,
 * so changing a type here changes the bytes on the wire, while reordering the declarations does
 * not.
 */
#pragma once

#include "shared/messages/Message.h"
#include "shared/messages/MinigameRecords.h"
#include "shared/types/DimensionType.h"
#include "shared/types/Guid.h"

// Items that change hands, shots, hits and health.
namespace Vantor::Orbweave {

struct DropItemMessage : Message {
    int64_t UserId = 0;
    bool FromBackpack = false;
    DimensionType Dimension = DimensionType::Upper;
    // Whole coordinates, sent as three 32-bit integers, unlike the float positions of shots and
    // hits.
    Vector3i WorldPos;
    MinigameItem Item;
    // The member has the same name as its type, so the type is written with its namespace.
    Orbweave::Guid Guid;  // of the dropped item

    MessageBytes Serialize(uint8_t version) const;
    static DropItemMessage Deserialize(MessageSource data);
};

struct CollectItemMessage : Message {
    int64_t UserId = 0;
    Orbweave::Guid Guid;  // of the item lying in the world

    MessageBytes Serialize(uint8_t version) const;
    static CollectItemMessage Deserialize(MessageSource data);
};

struct UseItemMessage : Message {
    int64_t UserId = 0;
    MinigameItem Item;

    MessageBytes Serialize(uint8_t version) const;
    static UseItemMessage Deserialize(MessageSource data);
};

struct ReceiveItemMessage : Message {
    MinigameItem Item;
    int64_t UserId = 0;

    MessageBytes Serialize(uint8_t version) const;
    static ReceiveItemMessage Deserialize(MessageSource data);
};

struct RemoveFromInventory : Message {
    int64_t UserId = 0;
    MinigameItem Item;

    MessageBytes Serialize(uint8_t version) const;
    static RemoveFromInventory Deserialize(MessageSource data);
};

struct ShootMessage : Message {
    int64_t UserId = 0;
    MinigameItem Item;  // what is shot
    // Direction, angles and position travel as separate floats; nothing here normalizes the
    // direction or ties it to the angles.
    float DirX = 0;
    float DirY = 0;
    float DirZ = 0;
    float AngleX = 0;
    float AngleY = 0;
    float AngleZ = 0;
    float PosX = 0;
    float PosY = 0;
    float PosZ = 0;

    MessageBytes Serialize(uint8_t version) const;
    static ShootMessage Deserialize(MessageSource data);
};

struct HitMessage : Message {
    int64_t UserId = 0;    // who hits
    int64_t TargetId = 0;  // who is hit
    float PosX = 0;
    float PosY = 0;
    float PosZ = 0;
    float DirectionX = 0;
    float DirectionY = 0;
    float DirectionZ = 0;
    float Damage = 0;

    MessageBytes Serialize(uint8_t version) const;
    static HitMessage Deserialize(MessageSource data);
};

struct UpdateHealthMessage : Message {
    int64_t UserId = 0;
    float Health = 0;
    float MaxHealth = 0;
    // Sent beside Health and MaxHealth as a value of its own; reading doesn't check that the three
    // agree.
    float ChangeHealth = 0;

    MessageBytes Serialize(uint8_t version) const;
    static UpdateHealthMessage Deserialize(MessageSource data);
};

struct ResurrectMessage : Message {
    int64_t UserId = 0;

    MessageBytes Serialize(uint8_t version) const;
    static ResurrectMessage Deserialize(MessageSource data);
};

}  // namespace Vantor::Orbweave
