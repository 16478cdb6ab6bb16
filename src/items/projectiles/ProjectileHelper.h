#pragma once

#include <memory>

#include "engine/maths/Maths.h"
#include "shared/types/DamageType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class BaseProjectile;
class Entity;
class IPlayerController;
class IServiceLocator;
class Item;

// A shot of somebody who doesn't follow its flight: a dispenser, a witch.
struct ProjectileShot {
    std::shared_ptr<const Item> item;
    // Credited with the hit; may be null, as may `who` and the two that aren't hit.
    std::shared_ptr<Item> weapon{};
    DamageType damageType = DamageType::None;
    IPlayerController* who = nullptr;
    Engine::Vector3 shootPos{};
    float speed = 0;
    Engine::Vector3 angle{};  // pitch and yaw in degrees
    int damage = 0;
    Engine::Vector3 shootDirection{}, damageDirection{};
    bool isBobber = false;
    Entity *exclude1 = nullptr, *exclude2 = nullptr;
    bool firstBlocks = false;
};

// What all shooters share. Main thread.
class ProjectileHelper {
public:
    // Not launched yet; null for an item that doesn't fly. With `cannonrider` a trident carries its thrower.
    static std::shared_ptr<BaseProjectile> GetProjectile(const Item& item, Engine::Vector3 shootPos,
                                                         IServiceLocator& container, bool cannonrider = false);
    // With its sounds, and all that it does where it lands.
    static void ShootProjectile(IServiceLocator& container, const ProjectileShot& shot);
    // They see what a creature of the host has just shot.
    static void TellFriends(IServiceLocator& container, const BaseProjectile& projectile, Engine::Vector3 start);

    // --- What a hit does
    // To a creature that lives; nothing for an item without a potion.
    static void ApplyPotion(const Item& projectile, Entity& entity);
    // Of an arrow, to whom it hits. A thrown potion works where it bursts.
    static void ApplyTip(const Item& projectile, Entity& entity);
    static bool SetsOnFire(const Item* weapon);
    // The cell that is struck by what came to rest in this one.
    static Vector3i StruckCell(IServiceLocator& container, Vector3i blockWorldPos, Engine::Vector3 impactDirection);
    // Fire lights TNT and campfires. True when a painting was knocked down.
    static bool StrikeBlock(IServiceLocator& container, Vector3i cell, bool withFire, IPlayerController* who);
    // With its drops, and announced.
    static void DestroyBlock(IServiceLocator& container, Vector3i cell, IPlayerController* who);
};

}  // namespace Vantor::Cubora
