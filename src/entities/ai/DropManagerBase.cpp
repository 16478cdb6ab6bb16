/*
 * Makes dropped items, keeps the list of them and passes events on to them. The DropItem calls go
 * to the main thread, where DropAll either raises ItemDropped, in a multiplayer world, or has Drop
 * create the item, list it and let it fall. In a multiplayer world, Drop creates an item only when
 * given its Guid. An item that has come to rest absorbs equal ones nearby through StackItems.
 * Adding to and removing from _items takes no lock, so code that changes the list belongs on the
 * main thread.
 */
#include "entities/ai/DropManagerBase.h"

#include <algorithm>
#include <ranges>

#include "common/Vector3Extension.h"
#include "entities/ai/AwayItems.h"
#include "entities/vehicles/Cart.h"
#include "frame/RandomManager.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/DropableItem.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/FromOthers.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/ItemHandling.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/PlayerData.h"
#include "tileentities/TileContents.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float CarrySpeed = 7;
// Items at this height and below have fallen out of a minigame's world.
constexpr int MinigameAbyss = 1;

// Stacks merge whole or not at all: with a maximum of 64, 40 and 24 fit, 40 and 25 don't. Only the
// other item is tested for being in play and not empty; StackItems tests its own item itself.
bool CanStack(const DropableItem& other, const DropableItem& item) {
    return &other != &item &&
           SquareDistanceTo(other.ItemPosition(), item.ItemPosition()) <= Constants::STACK_DISTANCE &&
           other.IsInPlay() && other.StackCount() > 0 && other.IsSameItem(item) && other.ItemName == item.ItemName &&
           other.MaxStackCount >= other.StackCount() + item.StackCount() &&
           other.CanBeAddedToInventory() == item.CanBeAddedToInventory();
}

bool IsVehicle(EntityId id) {
    return id == EntityId::Boat || Cart::IsCart(id);
}

}  // namespace

DropManagerBase::DropManagerBase(IServiceLocator& container) : Container(container), _dropSet(*container.GameData()) {
    container.World()->BlockChanged.Subscribe(this, &DropManagerBase::OnBlockChanged);
    container.EjectedGame().Subscribe(this, &DropManagerBase::OnEjectedGame);
}

void DropManagerBase::OnEjectedGame() {
    DropSubscriptions();
    AwayItems::Current().Clear();
}

MultiplayerType DropManagerBase::Mode() const {
    return Container.GameData()->WorldData.MultiplayerType;
}

// Null when there is no local player or it is of another class, so callers must test it.
ClientPlayerController* DropManagerBase::LocalPlayer() const {
    return dynamic_cast<ClientPlayerController*>(Container.LocalPlayer().Get());
}

// --- Dropping

void DropManagerBase::DropItem(Vector3i dropPos, std::shared_ptr<Item> item) {
    // Asked before the hand-over, since the answer belongs to the moment of the call and may
    // differ once the lambda runs.
    if (FromOthers::Now()) return;
    // All but experience orbs are marked as coming from a backpack. A missing item gives false,
    // and DropAll skips it.
    const bool wasOwned = item && item->ItemId != ItemId::XpOrb;
    InvokeInMainThread([=, this] { DropAll(dropPos, {item}, DropType::Fall, wasOwned); });
}

void DropManagerBase::DropItem(Vector3i dropPos, const BrokenBlock& block) {
    if (FromOthers::Now()) return;
    InvokeInMainThread([=, this] {
        // Fetched once, so that what is noted in ChangeOutbox is the very list that gets dropped.
        // The lambda holds its own copy of the block's record, but the Player in it must still be
        // alive by then.
        const DropSet::Items loot =
            _dropSet.GetDrop(block.ItemId, block.DecorId, block.SilkTouch, block.Player, block.AdditionalData);
        if (const auto* player = LocalPlayer())
            ChangeOutbox::NoteGot({dropPos, int16_t(player->PlayerData()->DimensionType)}, loot);
        DropAll(dropPos, loot, DropType::Fall);
    });
}

void DropManagerBase::DropItem(Vector3i dropPos, EntityId entityId, IPlayerController* playerController,
                               uint8_t decorId, bool isBurning) {
    // Boats and carts give their items even where the rules deny loot from creatures.
    if (!IsVehicle(entityId) && !Rules::CreaturesLeaveLoot(*Container.GameData())) return;
    if (FromOthers::Now()) return;
    // The player is captured as a bare pointer, which may be null but must not dangle when the
    // lambda runs.
    InvokeInMainThread([=, this] {
        DropAll(dropPos, _dropSet.GetDrop(entityId, playerController, decorId, isBurning), DropType::Fall);
    });
}

void DropManagerBase::DropItemEquiped(Vector3i dropPos, const LootData& equipLoot) {
    if (FromOthers::Now()) return;
    InvokeInMainThread([=, this] { DropAll(dropPos, DropSet::GetLoot(equipLoot, nullptr), DropType::InstantPlace); });
}

void DropManagerBase::DropAll(Vector3i dropPos, const DropSet::Items& items, DropType dropType, bool wasOwned) {
    for (const auto& item : items) {
        if (!item) continue;
        if (Mode() != MultiplayerType::None) {
            // In a multiplayer world nothing is created here; the event is all that happens.
            ItemDropped.Raise(*item, dropPos, false);
        } else if (CanBeInPos(dropPos, item->Guid)) {
            Drop(Utils::ToV3(dropPos), item, dropType, {}, wasOwned);
        }
    }
}

std::shared_ptr<Item> DropManagerBase::GetFishingItem(const IPlayerController& playerController,
                                                      FishingLootType& lootType) {
    return DropSet::GetFishingLoot(playerController, lootType);
}

void DropManagerBase::DropFishingItem(IPlayerController& playerController, std::shared_ptr<Item> fishingItem,
                                      Engine::Vector3 dropPos) {
    // The player is captured by reference and has to outlive the hand-over to the main thread.
    InvokeInMainThread([=, this, &playerController] {
        if (Mode() != MultiplayerType::Spectator) {
            // Drop gives null in a multiplayer world, where no item was made that could fly to the
            // player.
            if (const auto caught = Drop(dropPos, fishingItem, DropType::InstantPlace))
                caught->MoveTo(playerController, Constants::FishingItemMoveSpeed);
        } else if (Helper::CanSwapCount(*fishingItem, playerController.Backpack()) < 1) {
            Helper::ThrowItem(playerController, *fishingItem, Container, 0, false);
        } else {
            playerController.Backpack().AddItem(fishingItem);
        }
    });
}

void DropManagerBase::DropAndMove(std::shared_ptr<Item> item, Engine::Vector3 dropPos, Engine::Vector3 moveTo) {
    InvokeInMainThread([=, this] {
        const auto dropped = Drop(dropPos, item, DropType::InstantPlace);
        if (!dropped) return;
        const Vector3i cell = RoundToV3i(dropPos);
        // An item that starts inside a solid block is sent to the nearest empty one, and moveTo is
        // ignored.
        const bool isWalledIn = BlockOf(Container.World()->GetBlockData(cell)).IsCollider();
        dropped->MoveTo(
            isWalledIn ? Utils::ToV3(BlockHelper::GetNearestEmptyBlock(cell, true, false, Container)) : moveTo,
            CarrySpeed);
    });
}

std::shared_ptr<DropableItem> DropManagerBase::Drop(Engine::Vector3 position, std::shared_ptr<Item> item,
                                                    DropType dropType, const Guid& guid, bool fromBackpack,
                                                    Engine::Vector3 direction) {
    const bool isServersWorld = Mode() != MultiplayerType::None;
    // An empty Guid means that the item isn't in the shared world yet, so the drop is only
    // announced and the caller gets null. With a Guid the item is created below.
    if (isServersWorld && guid == Guid::Empty) {
        ItemDropped.Raise(*item, RoundToV3i(position), fromBackpack);
        return nullptr;
    }
    const auto dropped = dropType == DropType::InstantPlace
                             ? std::make_shared<DropableItem>(Container, position, *item, 0, item->MetaData)
                             : std::make_shared<DropableItem>(
                                   Container, position, Engine::Vector3(0, RandomManager::NextFloat(0, 360), 0),
                                   Engine::Vector3::Zero, dropType, *item, 0, true, item->MetaData);
    dropped->SetGuid(guid);
    dropped->IsFromBackpack = fromBackpack;
    // Listed before it starts to fall, so that its MovementFinished handler is in place even if
    // the movement ends at once.
    AddItem(dropped);
    // Here it is only sent to the place of a matching stack; the counts are joined later, in
    // StackItems. GetStackItem can't return the item itself, although it is already listed.
    if (const DropableItem* stack = isServersWorld ? nullptr : GetStackItem(*dropped)) {
        dropped->Drop(DropableItem::PosType::Stacked, stack->ItemPosition(), direction);
    } else {
        dropped->Drop(DropableItem::PosType::Voxel, position, direction);
    }
    return dropped;
}

// More than a question: when the place is deadly, it also raises ItemMultilayerConditionChanged
// for the Guid. In a minigame's world an item at height 1 is lost, one at height 2 is kept.
bool DropManagerBase::CanBeInPos(Vector3i wp, const Guid& guid) {
    const bool isLost = Container.World()->GetBlockData(wp).ItemId() == ItemId::Flowing_Lava ||
                        (wp.y <= MinigameAbyss && Utils::IsMinigameWorld(Mode()));
    if (isLost) ItemMultilayerConditionChanged.Raise(guid);
    return !isLost;
}

// --- The list

std::shared_ptr<DropableItem> DropManagerBase::GetItem(const Guid& guid) const {
    const auto found = std::ranges::find_if(_items, [&](const auto& item) { return item->Guid == guid; });
    return found == _items.end() ? nullptr : *found;
}

void DropManagerBase::RegisterExistingItem(std::shared_ptr<DropableItem> item, bool drop) {
    // A column that was just loaded hands in all that it lists, also what fell into it meanwhile.
    if (std::ranges::find(_items, item) != _items.end()) return;
    // The test above compares objects, not Guids: a second object with the same Guid would be
    // listed too.
    AddItem(item);
    if (drop) item->Drop(DropableItem::PosType::Voxel, {}, {});
}

void DropManagerBase::AddItem(std::shared_ptr<DropableItem> item) {
    // Added before the move below, which leaves item empty. The handler captures this and is taken
    // off again in RemoveItem.
    item->MovementFinished.Add([this](DropableItem& settled) { OnMovementFinished(settled); });
    _items.push_back(std::move(item));
}

void DropManagerBase::RemoveItem(DropableItem& item) {
    // Keeps the item alive after the list has let go of it, as the event still hands it out. The
    // item must therefore be owned by a shared_ptr.
    const auto held = item.shared_from_this();
    // Removing an item that isn't listed does nothing, so ItemRemoved isn't raised twice for one
    // removal.
    if (!std::erase(_items, held)) return;
    item.MovementFinished.Clear();
    ItemRemoved.Raise(item);
}

void DropManagerBase::RemoveItem(const Guid& guid) {
    if (const auto item = GetItem(guid)) Discard(item);
}

void DropManagerBase::RemoveAllItems() {
    while (!_items.empty()) Discard(_items.front());
}

// Takes the pointer by value on purpose: RemoveAllItems passes the list's own first element, and a
// reference to it would not survive the removal.
void DropManagerBase::Discard(std::shared_ptr<DropableItem> item) {
    item->Dispose();
    RemoveItem(*item);
}

void DropManagerBase::PickUp(const Guid& guid) {
    ClientPlayerController* player = LocalPlayer();
    // Goes through ForEachItem so that the list may change during the pick-up and an item out of
    // play is passed over.
    ForEachItem([&](DropableItem& item) {
        if (player && item.Guid == guid) player->PickUp(item, player->PlayerId());
    });
}

// --- Merging

const DropableItem* DropManagerBase::GetStackItem(const DropableItem& item) const {
    // Takes the first match in the list, which need not be the nearest.
    const auto found = std::ranges::find_if(_items, [&](const auto& other) { return CanStack(*other, item); });
    return found == _items.end() ? nullptr : found->get();
}

void DropManagerBase::OnMovementFinished(DropableItem& item) {
    ClientPlayerController* player = LocalPlayer();
    // Merges only what the player can't pick up where he stands now; without a local player
    // nothing is merged.
    if (player && !item.CheckIfCanPickup(*player, player->TrPosition())) StackItems(item);
}

void DropManagerBase::StackItems(DropableItem& item) {
    if (Utils::IsMinigameWorld(Mode())) return;
    ItemList absorbed;
    // Covers only the moving of counts. Dispose waits until the lock is released and the walk is
    // over, because a change to _items inside the loop would break it.
    std::unique_lock lock(DropableItem::Passing);
    for (const auto& other : _items) {
        // Tested anew with the grown count: with a maximum of 64, an item of 10 takes 30 and then
        // 20, and leaves a further 10 lying, since 70 is too many.
        if (!item.IsInPlay() || !CanStack(*other, item)) continue;
        item.SetStackCount(item.StackCount() + other->StackCount());
        item.IsFromBackpack |= other->IsFromBackpack;
        // An empty stack fails CanStack, so it can't be absorbed a second time before it is
        // disposed of.
        other->SetStackCount(0);
        absorbed.push_back(other);
    }
    lock.unlock();
    for (const auto& other : absorbed) other->Dispose();
    if (Chunk* chunk = item.Chunk) chunk->MarkAsChanged(!absorbed.empty());
}

// --- Driving the items

template <class Action>
void DropManagerBase::ForEachItem(Action action) {
    // Walks a copy, so an action may add or remove items; those added wait for the next walk. The
    // buffer is kept in _walked to reuse its memory, and is moved out meanwhile so that a nested
    // walk gets one of its own.
    ItemList items = std::move(_walked);
    items = _items;
    // Asked right before each action, as an earlier one may have taken this item out of play.
    for (const auto& item : items)
        if (item->IsInPlay()) LogErrorsOf([&] { action(*item); });
    // Lets go of the items, or the spare buffer would keep removed ones alive until the next walk.
    items.clear();
    _walked = std::move(items);
}

void DropManagerBase::OnTick(int64_t tick) {
    ForEachItem([tick](DropableItem& item) { item.OnTick(tick); });
}

void DropManagerBase::OnUpdate() {
    ForEachItem([](DropableItem& item) { item.OnUpdate(); });
}

void DropManagerBase::OnPlayerMoved(ClientPlayerController* player, Vector3i position) {
    // The items don't hear of a dead player's movements.
    if (player->PlayerMob().IsDead()) return;
    ForEachItem([&](DropableItem& item) { item.OnPlayerPositionChanged(*player, position); });
}

void DropManagerBase::OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions,
                                     const std::vector<BlockData>& oldData, const std::vector<BlockData>& newData) {
    if (!chunk || TileContents::AreAllThatChanged(oldData, newData)) return;
    // Copies the three lists, which belong to the caller and may be gone when the lambda runs.
    InvokeInMainThread([=, this] {
        // A copy again, since an item's answer to the change may alter _items. Unlike ForEachItem,
        // this walk also reaches items that are out of play.
        const ItemList items = _items;
        for (const auto& item : items | std::views::reverse) item->OnBlockChanged(positions, oldData, newData);
    });
}

}  // namespace Vantor::Cubora
