/*
 * Declares the common part of the drop managers: one list of the items that lie in the world, the
 * calls that put items in and take them out, and the handlers that react to time, player moves and
 * block changes. It can only be built through a derived class, because its constructor is
 * protected. OnTick, OnUpdate and OnPlayerMoved are protected too, so that the derived class picks
 * when they are attached; DropManagerClient ties the first two to the life of the world.
 */
#pragma once

#include "entities/ai/IDropManager.h"
#include "shared/types/BlockData.h"
#include "shared/types/MultiplayerType.h"
#include "world/blocks/DropSet.h"

namespace Vantor::Cubora {

class Chunk;
class ClientPlayerController;
class IServiceLocator;

// Makes the items that lie in the world, lists them, merges equal ones and tells them what happens around.
class DropManagerBase : public IDropManager, public Engine::Subscriber {
public:
    void DropItem(Vector3i dropPos, std::shared_ptr<Item> item) override;
    void DropItem(Vector3i dropPos, const BrokenBlock& block) override;
    void DropItem(Vector3i dropPos, EntityId entityId, IPlayerController* playerController, uint8_t decorId,
                  bool isBurning) override;
    void DropItemEquiped(Vector3i dropPos, const LootData& equipLoot) override;
    void DropFishingItem(IPlayerController& playerController, std::shared_ptr<Item> fishingItem,
                         Engine::Vector3 dropPos) override;
    void DropAndMove(std::shared_ptr<Item> item, Engine::Vector3 dropPos, Engine::Vector3 moveTo) override;
    // These defaults repeat those of IDropManager and have to stay equal to them: C++ takes a
    // default argument from the static type of the call, not from the override that runs.
    std::shared_ptr<DropableItem> Drop(Engine::Vector3 position, std::shared_ptr<Item> item, DropType dropType,
                                       const Guid& guid = Guid::Empty, bool fromBackpack = false,
                                       Engine::Vector3 direction = {}) override;
    std::shared_ptr<Item> GetFishingItem(const IPlayerController& playerController, FishingLootType& lootType) override;

    const ItemList& Items() const override { return _items; }
    std::shared_ptr<DropableItem> GetItem(const Guid& guid) const override;
    void RegisterExistingItem(std::shared_ptr<DropableItem> item, bool drop) override;
    void AddItem(std::shared_ptr<DropableItem> item) override;
    // The reference keeps nothing alive: the list may hold the last shared_ptr, so a caller that
    // uses the item afterwards needs a shared_ptr of its own.
    void RemoveItem(DropableItem& item) override;
    void RemoveItem(const Guid& guid) override;
    void RemoveAllItems() override;
    void PickUp(const Guid& guid) override;
    bool CanBeInPos(Vector3i wp, const Guid& guid) override;

protected:
    explicit DropManagerBase(IServiceLocator& container);

    void OnTick(int64_t tick);
    void OnUpdate();
    void OnPlayerMoved(ClientPlayerController* player, Vector3i position);

    // Held by reference, so the container has to outlive the manager.
    IServiceLocator& Container;

private:
    // Those that are in play when their turn comes; the action may add and remove items.
    template <class Action>
    void ForEachItem(Action action);

    void DropAll(Vector3i dropPos, const DropSet::Items& items, DropType dropType, bool wasOwned = false);
    void Discard(std::shared_ptr<DropableItem> item);
    const DropableItem* GetStackItem(const DropableItem& item) const;
    void StackItems(DropableItem& item);
    void OnMovementFinished(DropableItem& item);
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions, const std::vector<BlockData>& oldData,
                        const std::vector<BlockData>& newData);
    void OnEjectedGame();
    MultiplayerType Mode() const;
    ClientPlayerController* LocalPlayer() const;

    DropSet _dropSet;
    ItemList _items;
    // Keeps its room from one walk to the next.
    ItemList _walked;
};

}  // namespace Vantor::Cubora
