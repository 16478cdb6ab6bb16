/*
 * Empty versions of the services for drops, building and spawning. Requests are accepted and
 * forgotten, and the answers are chosen so that callers mostly carry on: places are free and vines
 * are held, while falling blocks report nothing. Two parts do hold something: the builder owns a
 * painting controller, and the spawner can be given entities that a test made itself.
 */
#pragma once

#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "player/building/IBuildManager.h"
#include "world/blocks/PaintingController.h"

// Services that do nothing; a test overrides what it wants to see.
namespace Vantor::Cubora {

class IdleDrops : public IDropManager {
public:
    void DropItem(Vector3i, std::shared_ptr<Item>) override {}
    void DropItem(Vector3i, const BrokenBlock&) override {}
    void DropItem(Vector3i, EntityId, IPlayerController*, uint8_t, bool) override {}
    void DropItemEquiped(Vector3i, const LootData&) override {}
    void DropFishingItem(IPlayerController&, std::shared_ptr<Item>, Engine::Vector3) override {}
    void DropAndMove(std::shared_ptr<Item>, Engine::Vector3, Engine::Vector3) override {}
    // Null means that no item came into being. Code that goes on to use the dropped item needs an
    // override that returns one.
    std::shared_ptr<DropableItem> Drop(Engine::Vector3, std::shared_ptr<Item>, DropType, const Guid&, bool,
                                       Engine::Vector3) override {
        return nullptr;
    }
    std::shared_ptr<Item> GetFishingItem(const IPlayerController&, FishingLootType&) override { return nullptr; }
    // Returns a reference, so the empty list has to be a member and not a temporary. AddItem and
    // RegisterExistingItem leave it empty.
    const ItemList& Items() const override { return _none; }
    std::shared_ptr<DropableItem> GetItem(const Guid&) const override { return nullptr; }
    void RegisterExistingItem(std::shared_ptr<DropableItem>, bool) override {}
    void AddItem(std::shared_ptr<DropableItem>) override {}
    void RemoveItem(DropableItem&) override {}
    void RemoveItem(const Guid&) override {}
    void RemoveAllItems() override {}
    void PickUp(const Guid&) override {}
    // No position is refused, whatever blocks are there.
    bool CanBeInPos(Vector3i, const Guid&) override { return true; }

private:
    ItemList _none;
};

// Only its paintings are real.
class IdleBuilder : public IBuildManager {
public:
    // The container goes straight to the painting controller. It may be left out when a test does
    // not touch paintings.
    explicit IdleBuilder(IServiceLocator* container = nullptr) : _paintings(container) {}

    Cubora::PaintingController& PaintingController() override { return _paintings; }
    NetBuildResult Build(const BuildRequest&) override { return {}; }
    bool Use(Vector3i, IPlayerController*, Engine::Vector3, IServiceLocator&) override { return false; }
    void Dig(Vector3i, IPlayerController*, bool) override {}
    void Dig(EvolvedBlocks&, Vector3i, IPlayerController*, DigFlags) override {}
    void ProcessDestroy(const BlockDataPosition&, IPlayerController*, EvolvedBlocks&, DestroyFlags) override {}
    void ProcessDestroy(const BlockDataPosition&, const BlockData&, IPlayerController*, EvolvedBlocks&,
                        DestroyFlags) override {}
    void CheckAndRemoveFire(Vector3i) override {}
    void RemoveFence(Vector3i) override {}
    void RemovePainting(const BlockDataPosition&, const BlockData&) override {}
    bool CheckFallingBlock(const BlockDataPosition&, bool) override { return false; }
    bool CheckFallingBlock(Vector3i, bool) override { return false; }
    void CheckGroundPtr(const VoxelPtr&) override {}
    // Answers yes without looking at the world, so vines are not taken for unsupported ones.
    bool VinesHasTrunk(const BlockDataPosition&, TrunkFlags) override { return true; }
    void RemoveNeighborsFenceConnections(Vector3i) override {}
    void TryUpdateNeighbors(Vector3i, Chunk*, const BlockData&, const BlockData&, EvolvedBlocks&,
                            NeighborFlags) override {}

private:
    Cubora::PaintingController _paintings;
};

// Inherits the entity bookkeeping of SpawnManagerBase, with a null argument to its constructor,
// and replaces only the spawning.
class IdleSpawner : public SpawnManagerBase {
public:
    IdleSpawner() : SpawnManagerBase(nullptr) {}

    // Reports success although no entity appears; ObligateSpawn, which has to hand one over,
    // returns null.
    bool SpawnEntity(Chunk*, const EntityData&, SpawnFlags) override { return true; }
    void SpawnEntityByPlayer(Chunk*, EntityData, Vector3i, const std::function<void()>&, PlayerSpawnFlags) override {}
    Entity* ObligateSpawn(Chunk*, const EntityData&, SpawnFlags) override { return nullptr; }

    // As if it had been there since the last tick.
    void Admit(Entity& entity) {
        // Only the address is passed on, so the entity must outlive its use by the spawner. Save
        // comes second in order to include it.
        _entities.Add(&entity);
        _entities.Save([](Entity&) {});
    }
};

}  // namespace Vantor::Cubora
