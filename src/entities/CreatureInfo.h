#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"
#include "shared/types/CloneId.h"
#include "shared/types/LevelDifficulty.h"
#include "shared/types/PotionType.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// What an entity can do with its legs, wings and fins. Speeds in blocks per second.
struct MovementBaseData {
    bool IsAbleToClimb = false, IsAbleToMove = false, NoGravity = false, CanBouncing = false;
    float GravityMultiplier = 0, FlowingWaterSpeed = 0, FlowingLavaSpeed = 0, ClimbingSpeed = 0, JumpSpeed = 0,
          FlySpeed = 0, WalkSpeed = 0, WaterSpeed = 0, LavaSpeed = 0, RunSpeed = 0, SneakSpeed = 0, EatingSpeed = 0,
          ShootingSpeed = 0;
};

// The numbers of one kind of entity, from assets/EntitySettings. All entities of the kind share them.
struct EntityInfo {
    MovementBaseData MovementData;
    // About the entity's position, of which y is the middle of the cell that the feet stand in.
    Engine::Box BoundBox;
    bool IsFatMove = false;       // moves as a wide body
    int SafeFallingDistance = 3;  // in blocks
    bool HasShadow = true;
    // The flames of a burning entity: where, and their size, speed and lifetime; of grown ones and of young.
    Engine::Vector3 HPFireParticleShift{0, 1, 0}, HPFireParticleSizeSpeedLifetime{1, 1.5f, 0.75f};
    Engine::Vector3 HPKidFireParticleShift{0, 1, 0}, HPKidFireParticleSizeSpeedLifetime{1, 1.5f, 0.75f};
    Engine::Vector3 HPLoveHearts{0, 1, 0};
};

struct CreatureInfo : EntityInfo {
    float MaxHealth = 10;
    int Armor = 0;
    std::vector<PotionType> Immunity;
    int MaxChaseDistance = 9;
    int AttackCooldown = 10;  // game ticks
    float AttackRange = 1.5f;
    std::vector<int> AttackDamage{2, 2, 3};  // in easy, normal, hard and, with a fourth, peaceful worlds
    int MaxFollowDistance = 8;
    float KnockBackStrength = 5;
    Vector2i ExperienceRange;  // from x up to less than z
    Engine::Vector3 HeadPosition;
    std::vector<Vector3i> OccupiedBlocks{{0, 0, 0}, {0, 0, 1}};  // must be free where it appears

    bool CanAttack() const { return AttackRange > 0; }
    int AttackDamageIn(LevelDifficulty difficulty) const;

    // {"Ironholm": {"MaxHealth": 20, ...}, ...}: a record per edition; what one leaves out keeps its default. Throws
    // std::runtime_error for anything else.
    static std::map<CloneId, CreatureInfo> ReadEditions(const std::string& json);
};

}  // namespace Vantor::Cubora
