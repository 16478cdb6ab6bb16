/*
 * Keeps two maps in step under one lock: the plates by cell with their press counts, and for each
 * presser the plate it stands on. Entity steps, new entities, resting items and departures end in
 * MoveOnto, which takes the presser off its old plate, puts it on the new one and has Count note
 * the powers that changed. Those go to the world after the lock is released. An awoken column gets
 * its signals again from the counts.
 */
#include "redstone/PressurePlateManager.h"

#include <algorithm>
#include "common/Utils.h"
#include "entities/Entity.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/MovementController.h"
#include "entities/vehicles/Cart.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "redstone/IRedstoneManager.h"
#include "redstone/RedstoneActivationData.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

namespace {

constexpr int PressesForHeavyLevel = 10;

// Undefined when there is none, or the feet are in a block above it.
Vector3i GetPressurePlatePoint(const VoxelPtr& ground, const VoxelPtr& feet) {
    const bool isInPlate = Is::PressurePlate(feet.BlockData().ItemId());
    // A solid block in the foot cell keeps the feet off a plate below it, unless that block is a
    // plate itself.
    if (!isInPlate && BlockOf(feet.BlockData()).IsCollider()) return Vector3i::Undefined;
    // The ground is asked first, so with a plate in both cells the lower one is pressed.
    if (Is::PressurePlate(ground.BlockData().ItemId())) return ground.WorldPos();
    return isInPlate ? feet.WorldPos() : Vector3i::Undefined;
}

}  // namespace

PressurePlateManager::PressurePlateManager(IServiceLocator* container) : _container(container) {
    container->InjectedGame().Subscribe(this, &PressurePlateManager::OnInjectedGame);
    container->EjectedGame().Subscribe(this, [this] { DropSubscriptions(); });
}

void PressurePlateManager::OnInjectedGame() {
    _container->World()->BlockChanged.Subscribe(this, &PressurePlateManager::OnBlockChanged);
    _container->World()->ColumnAwoke.Add(this, &PressurePlateManager::OnColumnAwoke);
    if (SpawnManagerBase* spawner = _container->SpawnManager())
        spawner->Inited.Add(this, &PressurePlateManager::OnEntityInited);
    if (IDropManager* drops = _container->DropManager())
        drops->OnDropableItemPositionChanged.Add(this, &PressurePlateManager::UpdateDroppableItem);
}

uint8_t PressurePlateManager::GetActivationPower(ItemId plate, int presses) {
    if (!Is::PressurePlate(plate)) throw std::out_of_range("id");
    // Rounds up: no press gives 0, 1 to 10 give 1, 11 give 2, and 141 reach 15.
    if (plate == ItemId::Weighted_Pressure_Plate_Heavy)
        presses = (presses + PressesForHeavyLevel - 1) / PressesForHeavyLevel;
    else if (plate != ItemId::Weighted_Pressure_Plate_Light)
        presses = RedstoneActivationData::ActivationPower(presses > 0);
    // Clamped before the cast, or 256 presses of a light plate would wrap to 0.
    return static_cast<uint8_t>(std::clamp<int>(presses, 0, FullSignal));
}

// --- Plates

void PressurePlateManager::RegisterPressurePlate(Vector3i worldPos, ItemId itemId) {
    std::lock_guard lock(_lock);
    _plates[worldPos].Type = itemId;
}

void PressurePlateManager::RemovePressurePlate(Vector3i worldPos) {
    std::lock_guard lock(_lock);
    _plates.erase(worldPos);
    // Its pressers are forgotten too, since Count would throw at the missing plate when they step
    // off later.
    std::erase_if(_pressers, [&](const auto& presser) { return presser.second == worldPos; });
}

void PressurePlateManager::OnBlockChanged(Chunk*, const std::vector<Vector3i>& worldPos,
                                          const std::vector<BlockData>& oldBlocks,
                                          const std::vector<BlockData>& newBlocks) {
    for (size_t i = 0; i < worldPos.size(); i++) {
        const ItemId was = oldBlocks.at(i).ItemId(), now = newBlocks.at(i).ItemId();
        if (was == now) continue;
        // The old plate goes before the new one is registered, so a change from one plate kind to
        // another starts without presses.
        if (Is::PressurePlate(was)) RemovePressurePlate(worldPos[i]);
        if (Is::PressurePlate(now)) RegisterPressurePlate(worldPos[i], now);
    }
}

// --- Who presses them

// Nobody heard who came and went while the circuits rested.
void PressurePlateManager::OnColumnAwoke(Chunk& chunk) {
    IRedstoneManager& circuits = *_container->RedstoneManager();
    // This comes before the carts and plates below give their signals, so that theirs are the last
    // word.
    circuits.ReleaseSensors(chunk.WorldPos());
    for (Entity* entity : chunk.Entities().Items())
        if (auto* cart = dynamic_cast<Cart*>(entity)) cart->SignalDetector(true);
    // The lock is held during Activate, so that call must not lead back into this class on the
    // same thread: the mutex isn't recursive.
    std::lock_guard lock(_lock);
    for (const auto& [place, plate] : _plates)
        if (plate.Presses > 0 && BlockHelper::WorldToChunkPosition(place) == chunk.WorldPos().Pos)
            circuits.Activate(place, GetActivationPower(plate.Type, plate.Presses));
}

// One that nobody sees may take no step for long.
void PressurePlateManager::OnEntityInited(Entity& entity) {
    const MovementController& movement = entity.MovementController();
    UpdateEntityMovement(entity, movement.GroundPtr(), movement.FeetPtr());
}

void PressurePlateManager::UpdateEntityMovement(Entity& entity, const VoxelPtr& groundPtr, const VoxelPtr& feetPtr) {
    // In the air an entity presses nothing, so a jump releases the plate.
    const Vector3i point = entity.IsGrounded() ? GetPressurePlatePoint(groundPtr, feetPtr) : Vector3i::Undefined;
    MoveOnto(&entity, point, std::unique_lock(_lock));
}

void PressurePlateManager::Unregister(Entity& entity) {
    MoveOnto(&entity, Vector3i::Undefined, std::unique_lock(_lock));
}

void PressurePlateManager::UpdateDroppableItem(DropableItem& item, bool removed, bool movementFinished) {
    // While an item is still moving, it keeps the plate that it last pressed.
    if (!removed && !movementFinished) return;
    const Vector3i cell = Utils::ToV3i(item.ItemPosition());
    std::unique_lock lock(_lock);
    Vector3i point = Vector3i::Undefined;
    // The first of these cells with a plate decides, even if it is a stone plate that the item
    // can't press. A removed item gets no point, but MoveOnto still takes it off its old plate.
    for (Vector3i place : {cell, cell + Vector3i::Down, cell + Vector3i::Up}) {
        const auto plate = _plates.find(place);
        if (plate == _plates.end()) continue;
        if (!removed && plate->second.Type != ItemId::Stone_Pressure_Plate) point = place;
        break;
    }
    MoveOnto(&item, point, std::move(lock));
}

// The presser serves as a key by its address and isn't dereferenced. It has to be taken off before
// it is destroyed, or a new object at that address would pass for it.
void PressurePlateManager::MoveOnto(const void* presser, Vector3i worldPos, std::unique_lock<std::mutex> lock) {
    Powers powers;
    if (const auto known = _pressers.find(presser); known != _pressers.end()) {
        // Further steps on the same plate end here, so nobody is counted twice.
        if (known->second == worldPos) return;
        Count(known->second, -1, powers);
        _pressers.erase(known);
    }
    if (_plates.contains(worldPos)) {
        _pressers[presser] = worldPos;
        Count(worldPos, 1, powers);
    }
    // World handlers may come back here, as OnBlockChanged takes the same lock. The powers are in
    // a local list and need no lock.
    lock.unlock();
    for (const auto& [plate, power] : powers) _container->World()->PressPressurePlate(plate, power);
}

void PressurePlateManager::Count(Vector3i worldPos, int change, Powers& powers) {
    Plate& plate = _plates.at(worldPos);
    const uint8_t before = GetActivationPower(plate.Type, plate.Presses);
    plate.Presses += change;
    const uint8_t after = GetActivationPower(plate.Type, plate.Presses);
    // A second presser on a wooden plate leaves 15 at 15 and isn't told; on a light one 1 becomes
    // 2 and is.
    if (after != before) powers.emplace_back(worldPos, after);
}

}  // namespace Vantor::Cubora
