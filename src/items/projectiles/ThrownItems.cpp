/*
 * Says what becomes of a snowball, an egg and an ender pearl when their flight ends. Each lets the
 * base class finish the flight, does its own work and then disposes of itself. The pearl also
 * looks out for portals on its way, because it vanishes in them instead of carrying its thrower
 * through.
 */
#include "items/projectiles/ThrownItems.h"

#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/PlayerMob.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void Snowball::OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) {
    BaseProjectile::OnFlyFinished(reachDestination, entity, blockWorldPos);
    // Before Dispose, while the position still belongs to a projectile in play.
    Container.ParticleManager()->ShowSnowballHit(ItemPosition());
    Dispose();
}

// --- Egg

void Egg::OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) {
    BaseProjectile::OnFlyFinished(reachDestination, entity, blockWorldPos);
    if (!IsInPlay()) return;  // only a picture of somebody else's
    SpawnChicken();
    Dispose();
}

void Egg::SpawnChicken() {
    // One step back from the hit, so the chick appears in front of the block and not inside it.
    EntityData chick{.Id = EntityId::Chicken, .Pos = RoundToV3i(DestinationPos - LastDirection)};
    // Drawn once, before the loop, so all chicks of one egg look alike.
    chick.TemplateVariant = RandomManager::Next(int(Container.TemplateManager()->GetEntityTemplates(chick.Id).size()));
    SpawnManagerBase::TransformEntityToChild(chick);
    Cubora::Chunk* chunk = Container.World()->GetChunk(chick.Pos);
    if (!chunk) return;
    for (int left = ChicksOf(RandomManager::NextFloat()); left > 0; left--)
        Container.SpawnManager()->SpawnEntityByPlayer(chunk, chick, Vector3i::Up, {}, {.sendToServer = true});
}

// --- EnderPearl

EnderPearl::EnderPearl(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age)
    : BaseProjectile(container, pos, item, age),
      _thrower(dynamic_cast<ClientPlayerController*>(container.LocalPlayer().Get())) {
    // A thrower who goes through a portal loses the pearl, so it can't pull them back afterwards.
    if (_thrower) _thrower->PlayerMob().NetherPortalEntered.Add(this, [this](const PortalResult&) { Dispose(); });
}

Vector3i EnderPearl::TargetPosition() const {
    return RoundToV3i(DestinationPos - LastDirection);
}

bool EnderPearl::IsPortal(Vector3 position) const {
    return BlockIdAt(RoundToV3i(position)) == Orbweave::ItemId::Portal;
}

EnderPearl::ProcessPositionResultType EnderPearl::ProcessPosition(const VoxelPtr&, Vector3 finalPos) {
    const Vector3 way = finalPos - ItemPosition();
    // Looks at each full block along the step, short of its end: a step of 3.5 is tested at 1, 2
    // and 3, one of 0.8 not at all.
    for (float along = 1; along < way.Length(); along++) {
        if (!IsPortal(ItemPosition() + way.Normalised() * along)) continue;
        Dispose();
        return ProcessPositionResultType::Break;
    }
    return ProcessPositionResultType::Continue;
}

EnderPearl::PositionKind EnderPearl::GetPossitionToUse(Vector3 testPos) const {
    return IsPortal(testPos) ? PositionKind::Constrained : PositionKind::Unconstrained;
}

void EnderPearl::OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) {
    // The pearl may already have been disposed of in a portal.
    if (!IsInPlay()) return;
    // TargetPosition takes one step back, so this step forward cancels it: a hit at 10 flying
    // along x gives 10 instead of 9.
    if (IsPortal(Utils::ToV3(blockWorldPos))) DestinationPos += LastDirection;
    BaseProjectile::OnFlyFinished(reachDestination, entity, blockWorldPos);
    if (IsInPlay() && _thrower) ApplyItemEffect(entity);
    Dispose();
}

void EnderPearl::ApplyItemEffect(const Entity* entity) {
    _thrower->ProduceImpactInternal(EFFECT_DAMAGE, {}, nullptr, DamageType::EnderPearl, nullptr);
    // The pearl's damage comes first and may kill; the dead aren't moved.
    if (_thrower->PlayerMob().IsDead()) return;
    // After hitting an entity the thrower goes to its cell, otherwise to the one just before the
    // hit.
    _thrower->Teleportation().TryTeleportTo(entity ? entity->VoxelPosition() : TargetPosition(),
                                            {.tryToFindValidPos = true});
}

}  // namespace Vantor::Cubora
