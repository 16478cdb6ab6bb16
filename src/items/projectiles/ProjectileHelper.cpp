/*
 * Makes projectiles from items, fires those whose shooter doesn't follow them, and holds the
 * effects of a hit. ShootProjectile creates the projectile, hangs the outcome on its OnFlyFinish
 * event, launches it and then tells the other players. When the flight ends, FinishShot either
 * hurts the entity or strikes the block, with the same small functions that other shooters and
 * projectiles can call on their own. There is no state here; all of it travels in the shot and the
 * projectile.
 */
#include "items/projectiles/ProjectileHelper.h"

#include "common/Vector3Extension.h"
#include "entities/effects/IEffectManager.h"
#include "environment/ISoundManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/PotionSet.h"
#include "items/projectiles/Arrow.h"
#include "items/projectiles/Bobber.h"
#include "items/projectiles/Cannonrider.h"
#include "items/projectiles/SplashPotion.h"
#include "items/projectiles/ThrownItems.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/IBuildManager.h"
#include "world/blocks/Is.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

void FinishShot(IServiceLocator& container, const ProjectileShot& shot, const Item& projectile, Entity* entity,
                Vector3i cell) {
    if (entity) {
        entity->ProduceImpact(float(shot.damage), shot.damageDirection, shot.weapon.get(), shot.damageType,
                              shot.who ? &shot.who->PlayerMob() : nullptr);
        // The tip comes after the damage, and ApplyPotion passes over the dead, so an arrow that
        // kills leaves no effect.
        return ProjectileHelper::ApplyTip(projectile, *entity);
    }
    // The flight reports the cell where it ended, and StruckCell turns that into the one that was
    // hit.
    ProjectileHelper::StrikeBlock(container, ProjectileHelper::StruckCell(container, cell, shot.damageDirection),
                                  ProjectileHelper::SetsOnFire(shot.weapon.get()), shot.who);
}

}  // namespace

std::shared_ptr<BaseProjectile> ProjectileHelper::GetProjectile(const Item& item, Engine::Vector3 shootPos,
                                                                IServiceLocator& container, bool cannonrider) {
    switch (item.ItemId) {
        case ItemId::Arrow: return std::make_shared<Arrow>(container, shootPos, item);
        case ItemId::Snowball: return std::make_shared<Snowball>(container, shootPos, item);
        case ItemId::Egg: return std::make_shared<Egg>(container, shootPos, item);
        case ItemId::Splash_Potion: return std::make_shared<SplashPotion>(container, shootPos, item);
        case ItemId::Bobber: return std::make_shared<Bobber>(container, shootPos, item);
        case ItemId::Ender_Pearl: return std::make_shared<EnderPearl>(container, shootPos, item);
        case ItemId::Trident:
            // The flag matters for a trident alone; other items ignore it.
            if (cannonrider) return std::make_shared<Cannonrider>(container, shootPos, item);
            return std::make_shared<Trident>(container, shootPos, item);
        default: return nullptr;
    }
}

void ProjectileHelper::ShootProjectile(IServiceLocator& container, const ProjectileShot& shot) {
    const auto projectile = GetProjectile(*shot.item, shot.shootPos, container);
    if (!projectile) return;
    container.SoundsManager()->PlayProjectileShoot(shot.shootPos, projectile->ItemId);
    // The shot is copied, since the handler runs long after the caller's own may be gone; the copy
    // keeps item and weapon alive, but `who` is a plain pointer and must outlast the flight. The
    // projectile is taken by reference because the handler sits in its own event, and a shared
    // pointer there would make it own itself. Added before Shoot, so that even the shortest flight
    // is heard.
    projectile->OnFlyFinish.Add([&container, shot, &flying = *projectile](bool reached, Entity* entity, Vector3i cell) {
        if (reached) container.SoundsManager()->PlayProjectileHit(Utils::ToV3(cell), flying.ItemId);
        FinishShot(container, shot, flying, entity, cell);
    });
    projectile->Shoot(shot.speed, shot.angle, shot.shootDirection,
                      {.exclude1 = shot.exclude1,
                       .exclude2 = shot.exclude2,
                       .firstBlocks = shot.firstBlocks,
                       .canDrop = true,
                       .isBobber = shot.isBobber});
    // After Shoot, because the message is built from what Launched() reports.
    TellFriends(container, *projectile, shot.shootPos);
}

void ProjectileHelper::TellFriends(IServiceLocator& container, const BaseProjectile& projectile,
                                   Engine::Vector3 start) {
    // Only the host sends; for anyone else this does nothing.
    if (!Rules::IsHost(*container.GameData())) return;
    const auto& [speed, angle, direction] = projectile.Launched();
    container.Network()->Peer2PeerManager()->EntityRpc().SendShoot(projectile.ItemId, start, speed, angle, direction);
}

// --- What a hit does

void ProjectileHelper::ApplyPotion(const Item& projectile, Entity& entity) {
    const auto* creature = dynamic_cast<LivingCreature*>(&entity);
    // Things that aren't creatures, the dead, and creatures without effects are passed over.
    if (!creature || creature->IsDead() || !creature->Effects()) return;
    const PotionProperties& potion = projectile.ItemProperties.Potion;
    // The last argument tells a tipped arrow from a thrown potion. No effect, no change.
    if (auto effect = PotionSet::GetPotion(potion.PotionType, potion.Lvl, projectile.ItemId == ItemId::Arrow))
        creature->Effects()->AddPotion(std::move(effect));
}

void ProjectileHelper::ApplyTip(const Item& projectile, Entity& entity) {
    if (projectile.ItemId == ItemId::Arrow) ApplyPotion(projectile, entity);
}

bool ProjectileHelper::SetsOnFire(const Item* weapon) {
    // Either enchantment is enough, and no weapon means no fire.
    return weapon && (weapon->ItemProperties.Enchantment.Has(EnchantmentType::FireAspect) ||
                      weapon->ItemProperties.Enchantment.Has(EnchantmentType::Flame));
}

Vector3i ProjectileHelper::StruckCell(IServiceLocator& container, Vector3i blockWorldPos,
                                      Engine::Vector3 impactDirection) {
    const ItemId id = container.World()->GetBlockData(blockWorldPos).ItemId();
    // These are hit in the very cell where the flight ended, so no step is added.
    if (Is::OneOf(id, ItemId::TNT, ItemId::Painting, ItemId::Campfire)) return blockWorldPos;
    // One step on along the rounded direction: from cell (4, 64, 7) with direction (0.9, -0.2,
    // 0.1) that is (5, 64, 7). A slanting direction such as (0.7, 0, 0.7) steps on both axes.
    return blockWorldPos + RoundToV3i(impactDirection);
}

bool ProjectileHelper::StrikeBlock(IServiceLocator& container, Vector3i cell, bool withFire, IPlayerController* who) {
    // Read once, so all the tests below see the block as it was before the strike.
    const BlockData block = container.World()->GetBlockData(cell);
    if (withFire && block.ItemId() == ItemId::TNT) Block::IgniteTNT(cell, container, nullptr);
    if (withFire && block.ItemId() == ItemId::Campfire) BlockOf(block).Ignite(nullptr, block, cell, {}, container);
    // False says only that no painting fell; TNT or a campfire may have been lit all the same.
    if (block.ItemId() != ItemId::Painting) return false;
    DestroyBlock(container, cell, who);
    return true;
}

void ProjectileHelper::DestroyBlock(IServiceLocator& container, Vector3i cell, IPlayerController* who) {
    const BlockDataPosition position = container.World()->GetBlockDataPosition(cell, false);
    // Without a chunk there is nothing to destroy.
    if (!position.Chunk) return;
    EvolvedBlocks updated;
    // ProcessDestroy collects the changed blocks in `updated`, so they can only be announced after
    // it.
    container.GeneralBuildManager()->ProcessDestroy(position, who, updated, {});
    container.World()->RaiseUpdatedBlockEvents(updated);
}

}  // namespace Vantor::Cubora
