#pragma once

#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/maths/Maths.h"
#include "items/DropType.h"
#include "shared/types/EntityId.h"
#include "shared/types/Guid.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class DropableItem;
enum class FishingLootType : int32_t;
class IPlayerController;
class Item;
struct LootData;

// What the loot of a block is drawn for.
struct BrokenBlock {
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    // Of its kind.
    bool SilkTouch = false;
    IPlayerController* Player = nullptr;
    uint8_t AdditionalData = 0;
};

// The items that lie in the world. Each is a copy of the stack that it was made from. Main thread, unless said.
class IDropManager {
public:
    using ItemList = std::vector<std::shared_ptr<DropableItem>>;

    virtual ~IDropManager() = default;

    // The item, whether it left the world, and whether its movement has ended.
    Engine::Event<DropableItem&, bool, bool> OnDropableItemPositionChanged;
    // A drop that the game server has to make: the stack, its cell, and whether it comes from a backpack.
    Engine::Event<const Item&, Vector3i, bool> ItemDropped;
    Engine::Event<DropableItem&> ItemRemoved;
    // The item may not lie where it is.
    Engine::Event<const Guid&> ItemMultilayerConditionChanged;

    // --- Dropping, from any thread

    virtual void DropItem(Vector3i dropPos, std::shared_ptr<Item> item) = 0;
    virtual void DropItem(Vector3i dropPos, const BrokenBlock& block) = 0;
    // The loot of a dead creature; none in hosted worlds.
    virtual void DropItem(Vector3i dropPos, EntityId entityId, IPlayerController* playerController, uint8_t decorId,
                          bool isBurning) = 0;
    // What a creature carried.
    virtual void DropItemEquiped(Vector3i dropPos, const LootData& equipLoot) = 0;
    // The catch flies to the player.
    virtual void DropFishingItem(IPlayerController& playerController, std::shared_ptr<Item> fishingItem,
                                 Engine::Vector3 dropPos) = 0;
    virtual void DropAndMove(std::shared_ptr<Item> item, Engine::Vector3 dropPos, Engine::Vector3 moveTo) = 0;  // spare

    // --- Dropping at once

    // Null in a server's world without a guid: the item comes back with one.
    virtual std::shared_ptr<DropableItem> Drop(Engine::Vector3 position, std::shared_ptr<Item> item, DropType dropType,
                                               const Guid& guid = Guid::Empty, bool fromBackpack = false,
                                               Engine::Vector3 direction = {}) = 0;
    // Draws a catch; null for an empty line.
    virtual std::shared_ptr<Item> GetFishingItem(const IPlayerController& playerController,
                                                 FishingLootType& lootType) = 0;

    // --- The list

    // In the order of their coming. Walk a copy when items may go meanwhile.
    virtual const ItemList& Items() const = 0;
    // Null without one.
    virtual std::shared_ptr<DropableItem> GetItem(const Guid& guid) const = 0;
    // An item that was made elsewhere; with `drop` it gets its view and its place too.
    virtual void RegisterExistingItem(std::shared_ptr<DropableItem> item, bool drop) = 0;
    virtual void AddItem(std::shared_ptr<DropableItem> item) = 0;
    // Only from the list.
    virtual void RemoveItem(DropableItem& item) = 0;
    // Out of the world.
    virtual void RemoveItem(const Guid& guid) = 0;
    virtual void RemoveAllItems() = 0;
    // By the local player.
    virtual void PickUp(const Guid& guid) = 0;

    // --- For the items

    // Not in lava, nor at the bottom of a minigame.
    virtual bool CanBeInPos(Vector3i wp, const Guid& guid) = 0;
    void DroppableItemPositionChanged(DropableItem& item, bool removed, bool movementFinished) {
        OnDropableItemPositionChanged.Raise(item, removed, movementFinished);
    }
    void DisposeItem(DropableItem& item) { RemoveItem(item); }
};

}  // namespace Vantor::Cubora
