/*
 * Plain records for block, raycast, build, use and hit data, without methods of their own. Each
 * member starts at a default or at zero, so a record can be filled in piece by piece.
 */
#pragma once

#include "shared/types/DamageType.h"
#include "shared/types/Direction.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3f.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {

struct NetBlockData {
    // The member takes the name of its type, so the type has to be qualified here.
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    uint8_t Height = 0;
    uint8_t Width = 0;
    Direction FaceDirection = Direction::South;
    Direction OverlayDirection = Direction::South;
    uint8_t AdditionalData = 0;
    int64_t Timestamp = 0;
    uint8_t StateData = 0;
};

struct NetAABBRaycastResult {
    Vector3f Normal;
    Vector3f Point;
    float Distance = 0;
};

struct NetBuildResult {
    bool Success = false;
    // Starts at the origin, not at Vector3i::Undefined, so only Success tells a failed build
    // apart.
    Vector3i WorldPos;
    NetBlockData Block;
};

struct NetUseData {
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    Vector3i BlockWorldPos;
    Vector3f Normal;
};

struct NetHitData {
    std::string PlayerId;
    int32_t EntityNetworkId = 0;
    float Damage = 0;
    Vector3f Dir;
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    Orbweave::DamageType DamageType = Orbweave::DamageType::None;
};

}  // namespace Vantor::Orbweave
