/*
 * Bursts a thrown potion where its flight ends: particles and sound, then an effect that depends
 * on the potion's type. Experience drops an orb and nothing more. Water and fire resistance first
 * put out fires around the place, and then the creatures in reach. Types other than experience and
 * water give their effect to those creatures through ProjectileHelper.
 */
#include "items/projectiles/SplashPotion.h"

#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "environment/ISoundManager.h"
#include "frame/RandomManager.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemSet.h"
#include "items/projectiles/ProjectileHelper.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "tileentities/Campfire.h"
#include "tileentities/ITileEntityManager.h"
#include "world/render/IParticleManager.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int LeastSplashedExperience = 3, MostSplashedExperience = 11;
// Compared with the height within the chunk, both for where a column starts and for how far it
// climbs.
constexpr int HighestSplash = 125;
// The water rises through so many cells of air.
constexpr int SplashedAirCells = 2;

}  // namespace

void SplashPotion::OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) {
    BaseProjectile::OnFlyFinished(reachDestination, entity, blockWorldPos);
    if (Rules::PotionsWork(*Container.GameData())) Burst(blockWorldPos, entity);
    // Last, since Burst still reads the potion's properties, and also done where potions don't
    // work, so the bottle never stays behind.
    Dispose();
}

void SplashPotion::Burst(Vector3i pos, Entity* struck) {
    const Vector3 above = Utils::ToV3(pos + Vector3i::Up);
    Container.ParticleManager()->ShowPotion(above, DecorId);
    Container.SoundsManager()->PlaySplashPotion(above);

    const PotionType type = ItemProperties.Potion.PotionType;
    if (type == PotionType::Experience) return ApplyExperiencePotion(pos);
    // Fire resistance does both: it puts out flames like water and also gives its effect. Water
    // has no effect to give.
    const bool isWet = type == PotionType::WaterBottle || type == PotionType::FireResistance;
    if (isWet) PutOutFires(pos);
    for (LivingCreature* creature : GetEntities(pos, struck)) {
        if (isWet) creature->StopBurning(true);
        if (type != PotionType::WaterBottle) ProjectileHelper::ApplyPotion(*this, *creature);
    }
}

// Who was struck may be large, and stand further off.
std::vector<LivingCreature*> SplashPotion::GetEntities(Vector3i pos, Entity* struck) const {
    std::vector<Entity*> nearby = Container.SpawnManager()->GetNearbyEntities(pos);
    if (const auto player = Container.LocalPlayer()) nearby.push_back(&player->PlayerMob());

    std::vector<LivingCreature*> splashed;
    for (Entity* entity : nearby) {
        const Vector3i way = entity->VoxelPosition() - pos;
        auto* creature = dynamic_cast<LivingCreature*>(entity);
        // The largest offset of the three axes decides: (1, -1, 1) is in reach, (2, 0, 0) only for
        // the one that was struck. Without a struck entity the distance alone counts.
        if (creature && (entity == struck || std::max({std::abs(way.x), std::abs(way.y), std::abs(way.z)}) <= 1))
            splashed.push_back(creature);
    }
    return splashed;
}

void SplashPotion::ApplyExperiencePotion(Vector3i pos) {
    // The upper bound is exclusive, so the 1 added makes 11 possible.
    const int points = RandomManager::Next(LeastSplashedExperience, MostSplashedExperience + 1);
    Container.DropManager()->DropItem(pos, ItemSet::GetXpOrbItem(points));
}

void SplashPotion::PutOutFires(Vector3i pos) {
    // Three of these cells share each column, so the same ground may be visited again; a fire that
    // is gone no longer matches in PutOut.
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 1; y++)
            for (int z = -1; z <= 1; z++) PutOutColumn(VoxelPtr(Container, pos + Vector3i(x, y, z)));
}

void SplashPotion::PutOutColumn(VoxelPtr cell) {
    // Too high a start is skipped, and the ways down and up are bounded as well, so the loops end
    // in a column that is all open or all solid.
    if (!cell.HasValue() || cell.LocalY() > HighestSplash) return;
    while (!cell.IsCollider() && cell.LocalY() > 0) cell.GoDown();
    // A campfire is solid itself.
    PutOut(cell);
    // Climbs out of the solid blocks, also when the start was inside them, and treats the first
    // open cell.
    while (cell.IsCollider() && cell.LocalY() < HighestSplash) {
        cell.GoUp();
        PutOut(cell);
    }
    for (int air = 0; !cell.IsCollider() && cell.LocalY() < HighestSplash; cell.GoUp()) {
        // Only air uses up the two cells; plants or fire don't. With ground at 63, air at 64 and
        // 65 is passed and the air at 66 ends it.
        if (cell.BlockData().ItemId() == Orbweave::ItemId::Air && ++air > SplashedAirCells) break;
        PutOut(cell);
    }
}

void SplashPotion::PutOut(const VoxelPtr& cell) {
    const BlockData block = cell.BlockData();
    if (block.ItemId() == Orbweave::ItemId::Campfire) {
        const Vector3iD place(cell.WorldPos(), cell.Chunk()->WorldPos().Dimension);
        // The flame belongs to the tile entity, found by place and dimension; without one there is
        // nothing to put out. Fire is a block, and is destroyed.
        if (const auto campfire = Container.TileEntityManager()->GetCampfire(place)) campfire->Extinguish();
    } else if (block.ItemId() == Orbweave::ItemId::Fire) {
        ProjectileHelper::DestroyBlock(Container, cell.WorldPos(), nullptr);
    }
}

}  // namespace Vantor::Cubora
