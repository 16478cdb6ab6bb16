#include "world/processes/BeaconManager.h"

#include "entities/effects/IEffectManager.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/PlayerData.h"
#include "world/blocks/BlockHelper.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

BeaconManager::BeaconManager(IServiceLocator* container) : _container(*container) {
    container->EngineEvents()->OnTick().Subscribe(this, &BeaconManager::OnTick);
    container->World()->BlockChanged.Subscribe(this, &BeaconManager::OnBlockChanged);
    container->World()->ColumnAwoke.Add(this, &BeaconManager::OnColumnAwoke);
    container->EventManager()->ChunkDisposed.Add(this, &BeaconManager::OnChunkDisposed);
    container->EjectedGame().Subscribe(this, [this] { DropSubscriptions(); });
}

std::vector<Vector3iD> BeaconManager::GetBeacons() const {
    std::lock_guard lock(_syncLock);
    std::vector<Vector3iD> positions;
    for (const auto& [position, beacon] : _beacons) positions.push_back(position);
    return positions;
}

std::optional<BeaconInfo> BeaconManager::GetBeaconInfo(const Vector3iD& worldPos) const {
    std::lock_guard lock(_syncLock);
    const auto found = _beacons.find(worldPos);
    if (found == _beacons.end()) return std::nullopt;
    return BeaconInfo{found->second.Params(), worldPos};
}

bool BeaconManager::EnableBeacon(const Vector3iD& worldPos, BeaconEffectType primary, BeaconEffectType secondary) {
    std::lock_guard lock(_syncLock);
    const auto found = _beacons.find(worldPos);
    return found != _beacons.end() && found->second.Enable(primary, secondary);
}

bool BeaconManager::DisableBeacon(const Vector3iD& worldPos) {
    std::lock_guard lock(_syncLock);
    const auto found = _beacons.find(worldPos);
    return found != _beacons.end() && found->second.Disable();
}

// --- Coming and going

void BeaconManager::RegisterFromSave(Vector3i worldPos, Chunk& chunk, const BlockData& blockData) {
    if (blockData.IsBlueprint()) return;
    std::lock_guard lock(_syncLock);
    _addBeacon.insert({worldPos, chunk.WorldPos().Dimension});
}

void BeaconManager::OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions,
                                   const std::vector<BlockData>& oldData, const std::vector<BlockData>& newData) {
    std::lock_guard lock(_syncLock);
    for (size_t i = 0; i < positions.size(); i++) {
        const Vector3iD position(positions[i], chunk->WorldPos().Dimension);
        for (auto& [place, beacon] : _beacons) beacon.IsUpdateRequired |= beacon.Contains(position);
        const bool was = oldData[i].ItemId() == ItemId::Beacon, is = newData[i].ItemId() == ItemId::Beacon;
        if (was && !is) RemoveBeacon(position);
        if (is && !was) _addBeacon.insert(position);
    }
}

// Pyramids reach into it from the next ones.
void BeaconManager::OnColumnAwoke(Chunk& chunk) {
    std::lock_guard lock(_syncLock);
    std::vector<Vector3iD> gone;
    for (auto& [position, beacon] : _beacons) {
        beacon.IsUpdateRequired = true;
        if (BlockHelper::WorldToChunkPosition(position) == chunk.WorldPos() &&
            chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(position.Pos)).ItemId() != ItemId::Beacon)
            gone.push_back(position);
    }
    for (const Vector3iD& position : gone) RemoveBeacon(position);
}

void BeaconManager::OnChunkDisposed(Chunk* chunk) {
    auto isInChunk = [&](const Vector3iD& one) { return BlockHelper::WorldToChunkPosition(one) == chunk->WorldPos(); };
    const std::vector<Vector3iD> beacons = GetBeacons();
    std::lock_guard lock(_syncLock);
    std::erase_if(_addBeacon, isInChunk);
    for (const Vector3iD& position : beacons)
        if (isInChunk(position)) RemoveBeacon(position);
}

void BeaconManager::RemoveBeacon(const Vector3iD& worldPos) {
    _addBeacon.erase(worldPos);
    if (_beacons.erase(worldPos)) _container.ParticleManager()->HideBeaconBeam(worldPos.Pos);
}

void BeaconManager::AddWaitingBeacons() {
    std::erase_if(_addBeacon, [&](const Vector3iD& position) {
        const Chunk* chunk = _container.World()->GetChunk(position.Pos, position.Dim);
        if (!chunk || !chunk->MeAllNeigboursHaveLight()) return false;
        const BlockData cell = chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(position.Pos));
        if (cell.ItemId() == ItemId::Beacon) _beacons.try_emplace(position, _container, position);
        return true;
    });
}

// --- Working

void BeaconManager::OnTick(int64_t tick) {
    if (!_container.World()->IsWorldBuilded()) return;
    std::lock_guard lock(_syncLock);
    AddWaitingBeacons();
    // The clock may also have been set back.
    if (tick < _nextEffectRefreshTime && tick >= _nextEffectRefreshTime - EffectsRefreshInterval) return;
    _nextEffectRefreshTime = tick + EffectsRefreshInterval;
    for (auto& [position, beacon] : _beacons)
        if (beacon.IsUpdateRequired) beacon.UpdateMultistructure();
    GiveEffects();
}

void BeaconManager::GiveEffects() const {
    const auto player = _container.LocalPlayer();
    if (!player) return;
    for (const auto& [position, beacon] : _beacons) {
        const Vector3i way = position.Pos - player->PlayerMob().VoxelPosition();
        if (position.Dim != int16_t(player->PlayerData()->DimensionType) ||
            std::abs(way.x) + std::abs(way.z) > beacon.Params().GetBeaconRange())
            continue;
        for (auto& effect : beacon.Params().GetEffects()) player->PlayerMob().Effects()->AddPotion(std::move(effect));
    }
}

}  // namespace Vantor::Cubora
