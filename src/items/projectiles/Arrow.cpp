/*
 * Decides what arrows and tridents do on their way and where they end up. In flight
 * ProcessPosition lets lava set an arrow alight and lets a trident call lightning. At the end
 * OnFlyFinished first poses the item if no entity stopped it, then has the base class announce the
 * landing, and last keeps the item in the world, drops a loose one or disposes of it. The pose
 * comes first so that listeners already find it at rest.
 */
#include "items/projectiles/Arrow.h"

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "engine/particles/ParticleSystem.h"
#include "entities/ai/IDropManager.h"
#include "environment/WeatherController.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemGO.h"
#include "player/ClientPlayerController.h"

namespace Vantor::Cubora {

namespace {

constexpr Engine::Vector3 LyingOffset{0, -0.35f, 0}, LyingMeshRotation{0, 0, 260};
// Only its prongs are in the block.
constexpr float TridentDrawnBack = 0.9f;

}  // namespace

// With air in the cell there is nothing to stick in.
bool PointedProjectile::CheckIfNeedToBeDisposedWhenFinished(const VoxelPtr& pos) const {
    return pos.BlockData().ItemId() == Orbweave::ItemId::Air ||
           BaseProjectile::CheckIfNeedToBeDisposedWhenFinished(pos);
}

void PointedProjectile::ComeToRest(bool reachDestination, float drawnBack) {
    Engine::Transform& mesh = ItemGO->MeshTr();
    if (reachDestination) {
        SetArrowAnchor(ConstrainVoxel().WorldPos());
        // The mesh's up axis points along the flight, so this pulls the item back the way it came:
        // by 0.9 for a trident, by nothing for an arrow.
        ViewTr().SetPosition(DestinationPos - mesh.Rotation() * Vector3::Up * drawnBack);
    } else {
        ViewTr().SetPosition(DestinationPos + LyingOffset);
        mesh.SetLocalEulerAngles(LyingMeshRotation);
    }
    RecordPose();
}

void PointedProjectile::StayInWorld() {
    // A listener to the landing may already have taken it out of play.
    if (!IsInPlay()) return;
    if (Utils::IsMinigameWorld(Container.GameData()->WorldData.MultiplayerType))
        return DisposeAndDrop(ItemPosition(), Cubora::DropType::InstantPlace);
    SetDropType(Cubora::DropType::ProjectileStuckInBlock);
    UpdateCurrentChunk();
    // Asked again, because the chunk update comes between and an item out of play must not be
    // registered.
    if (IsInPlay()) Container.DropManager()->RegisterExistingItem(shared_from_this(), false);
}

// --- Arrow

void Arrow::SetIsFlaming(bool value) {
    // Without a view only the flag is kept. Setting the same value again doesn't restart the
    // particles.
    if (std::exchange(_isFlaming, value) == value || !ItemGO) return;
    ItemGO->FireParticleSystem->SetActive(value);
    if (value) ItemGO->FireParticleSystem->GetComponent<Engine::ParticleSystem>()->Play();
}

Arrow::ProcessPositionResultType Arrow::ProcessPosition(const VoxelPtr& curVoxel, Vector3) {
    // Nothing here puts the fire out, so an arrow that leaves the lava burns on.
    if (curVoxel.BlockData().ItemId() == Orbweave::ItemId::Flowing_Lava) SetIsFlaming(true);
    return ProcessPositionResultType::Continue;
}

void Arrow::OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) {
    if (!entity) ComeToRest(reachDestination, 0);
    BaseProjectile::OnFlyFinished(reachDestination, entity, blockWorldPos);
    if (entity || !CanDrop) return Dispose();
    StayInWorld();
}

// --- Trident

bool Trident::IsRainy(IServiceLocator& container) {
    const WeatherType weather = container.WeatherController()->WeatherType();
    return weather == WeatherType::Rain || weather == WeatherType::Lightning;
}

Trident::ProcessPositionResultType Trident::ProcessPosition(const VoxelPtr& curVoxel, Vector3) {
    const float now = Engine::Clock::Now();
    // ProcessPosition can run several times in a frame; the interval keeps that from giving a bolt
    // for each piece of the way.
    if (ItemProperties.Enchantment.Has(EnchantmentType::Channeling) && IsRainy(Container) && curVoxel.HasValue() &&
        now - _lastLightningTime >= LightningInterval) {
        Container.WeatherController()->ShowLighting(LightningType::LinkToBlock, curVoxel.WorldPos(), true);
        _lastLightningTime = now;
    }
    return ProcessPositionResultType::Continue;
}

void Trident::OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) {
    if (!entity) ComeToRest(reachDestination, TridentDrawnBack);
    BaseProjectile::OnFlyFinished(reachDestination, entity, blockWorldPos);
    // With Loyalty a trident that hit an entity skips the loose drop and goes on to StayInWorld,
    // without having been through ComeToRest.
    if (entity && !ItemProperties.Enchantment.Has(EnchantmentType::Loyalty))
        return DisposeAndDrop(ItemPosition(), Cubora::DropType::InstantPlace);
    StayInWorld();
    if (auto* player = dynamic_cast<ClientPlayerController*>(Container.LocalPlayer().Get()))
        CheckIfCanPickup(*player, player->TrPosition());
}

}  // namespace Vantor::Cubora
