#pragma once

#include <mutex>
#include <unordered_map>
#include <vector>
#include "engine/core/Event.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class DropableItem;
class Entity;
class IServiceLocator;
class VoxelPtr;

// Counts who and what presses each plate, and tells the world when that changes the plate's power. Any thread.
class PressurePlateManager : public Engine::Subscriber {
public:
    explicit PressurePlateManager(IServiceLocator* container);

    // A released plate, unless there is one already.
    void RegisterPressurePlate(Vector3i worldPos, ItemId itemId);
    void RemovePressurePlate(Vector3i worldPos);
    // After each step of an entity, and when it leaves the world.
    void UpdateEntityMovement(Entity& entity, const VoxelPtr& groundPtr, const VoxelPtr& feetPtr);
    void Unregister(Entity& entity);
    // Items press where they come to rest, but no stone plates.
    void UpdateDroppableItem(DropableItem& item, bool removed, bool movementFinished);

    // Throws std::out_of_range for a block that is no plate.
    static uint8_t GetActivationPower(ItemId plate, int presses);

private:
    struct Plate {
        ItemId Type = ItemId::Wooden_Pressure_Plate;
        int Presses = 0;
    };
    using Powers = std::vector<std::pair<Vector3i, uint8_t>>;

    void OnInjectedGame();
    void OnColumnAwoke(Chunk& chunk);
    void OnEntityInited(Entity& entity);
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& worldPos, const std::vector<BlockData>& oldBlocks,
                        const std::vector<BlockData>& newBlocks);
    // The entity or item leaves the plate that it pressed, and presses the one at `worldPos` if there is one.
    void MoveOnto(const void* presser, Vector3i worldPos, std::unique_lock<std::mutex> lock);
    void Count(Vector3i worldPos, int change, Powers& powers);

    IServiceLocator* const _container;
    std::mutex _lock;
    std::unordered_map<Vector3i, Plate> _plates;
    std::unordered_map<const void*, Vector3i> _pressers;
};

}  // namespace Vantor::Cubora
