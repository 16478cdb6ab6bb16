/*
 * Runs a season's two kinds of gathering: loose items with a trader, and gift boxes set as blocks.
 * Each kind keeps a list of where its things lie, fed by its own spawning and by what loaders
 * report, and shortened when the world reports a thing gone. ItemsInRange answers from that list.
 * Since several threads touch it, each access holds _lock.
 */
#include "services/season/GatheringEvents.h"

#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/catalogue/humans/SeasonTraders.h"
#include "frame/RandomManager.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/CatalogueItems.h"
#include "items/DropableItem.h"
#include "services/FirebaseAnalyticsController.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// --- Items

ItemGatheringEvent::ItemGatheringEvent(IServiceLocator& container, SeasonEventType season, ItemId itemId,
                                       uint8_t decorId)
    : GatheringEventSpawner(container), _season(season), _itemId(itemId), _decorId(decorId) {}

// Defined here because the header only declares EventTraderLivingCreature, and its unique_ptr
// needs the full type to delete it.
ItemGatheringEvent::~ItemGatheringEvent() = default;

void ItemGatheringEvent::Start(INetworkPlayer* player) {
    GatheringEventSpawner::Start(player);
    ServiceLocator->InjectedGame().Subscribe(this, &ItemGatheringEvent::OnGameInjected);
}

// Follows removed drops and builds the trader, which needs a body to carry its brains.
void ItemGatheringEvent::OnGameInjected() {
    ServiceLocator->DropManager()->ItemRemoved.Add(this, &ItemGatheringEvent::OnDropRemoved);
    auto brains = std::make_unique<EventTraderBrains>(ServiceLocator, _season);
    // The plain pointer is taken before the move below empties brains; from then on the body holds
    // them.
    EventTrader = brains.get();
    _traderBody = std::make_unique<EventTraderLivingCreature>(ServiceLocator, EntityId::Trader);
    _traderBody->SetController(std::move(brains));
    _traderBody->Init(nullptr, {.Id = EntityId::EventTrader}, {});
}

void ItemGatheringEvent::SpawnDrop(Vector3i worldPos) {
    const Guid guid = Guid::NewGuid();
    // Registered before the drop exists, under the same guid. In the other order, a drop removed
    // at once would stay in the list for good.
    RegisterDropFromSave(_itemId, _decorId, guid, worldPos);
    const Engine::Vector3 place(float(worldPos.x), float(worldPos.y), float(worldPos.z));
    ServiceLocator->DropManager()->Drop(place, Utils::GetItemClone(_itemId, _decorId), DropType::InstantPlace, guid);
}

// Takes only this event's own item and design. A guid reported twice just overwrites its place.
void ItemGatheringEvent::RegisterDropFromSave(ItemId itemId, uint8_t decorId, const Guid& guid, Vector3i worldPos) {
    if (itemId != _itemId || decorId != _decorId) return;
    std::lock_guard lock(_lock);
    _items[guid] = worldPos;
}

void ItemGatheringEvent::OnDropRemoved(DropableItem& drop) {
    std::lock_guard lock(_lock);
    // Called for other drops as well; erasing an unknown guid does nothing.
    _items.erase(drop.Guid);
}

// Returns a copy, so the caller needs no lock. With nothing near, the list is empty rather than
// absent.
std::optional<std::vector<Vector3i>> ItemGatheringEvent::ItemsInRange(Vector3i playerChunkPos) {
    std::lock_guard lock(_lock);
    std::vector<Vector3i> near;
    for (const auto& [guid, position] : _items) {
        if (InRange(position, playerChunkPos)) near.push_back(position);
    }
    return near;
}

// --- Gift boxes

BlockGatheringEvent::BlockGatheringEvent(IServiceLocator& container, SeasonEventType season, ItemId itemId,
                                         uint8_t firstDecorId)
    : GatheringEventSpawner(container), _season(season), _itemId(itemId), _firstDecorId(firstDecorId) {}

void BlockGatheringEvent::Start(INetworkPlayer* player) {
    GatheringEventSpawner::Start(player);
    ServiceLocator->World()->BlockChanged.Subscribe(this, &BlockGatheringEvent::OnBlockChanged);
}

void BlockGatheringEvent::SpawnBlock(Chunk& chunk, Vector3i localPos) {
    const auto design = uint8_t(_firstDecorId + RandomManager::Next(Designs));
    chunk.SetBlock(localPos, BlockData(_itemId, design), {.Render = true});
    // OnBlockChanged only removes boxes, so a new one must be entered here, with its place in the
    // chunk turned into a place in the world.
    RegisterBlockFromSave(_itemId, design, localPos + chunk.WorldPos().Pos);
}

void BlockGatheringEvent::RegisterBlockFromSave(ItemId itemId, uint8_t decorId, Vector3i worldPos) {
    // A first design of 4 accepts 4 to 7; boxes of other seasons are left out.
    if (itemId != _itemId || decorId < _firstDecorId || decorId >= _firstDecorId + Designs) return;
    std::lock_guard lock(_lock);
    // A box may be reported again when its chunk is loaded once more; a second entry would count
    // it twice in ItemsInRange.
    if (std::ranges::find(_blocks, worldPos) == _blocks.end()) _blocks.push_back(worldPos);
}

void BlockGatheringEvent::OnBlockChanged(Chunk*, const std::vector<Vector3i>& positions,
                                         const std::vector<BlockData>& oldBlocks,
                                         const std::vector<BlockData>& newBlocks) {
    for (size_t i = 0; i < positions.size(); i++) {
        // Only a box that turned into something else counts. One replaced by another gift box
        // stays listed.
        if (oldBlocks[i].ItemId() != _itemId || newBlocks[i].ItemId() == _itemId) continue;
        std::lock_guard lock(_lock);
        // A box that wasn't listed belongs to no count here, so nothing is reported for it.
        if (std::erase(_blocks, positions[i]) == 0) continue;
        // The values are copied into the task, which therefore doesn't depend on this event still
        // existing when the main thread runs it.
        ScheduleToMainThread([season = _season, box = _itemId] {
            FirebaseAnalyticsController::Instance().SendGiftBoxDestroy(season, box);
        });
    }
}

std::optional<std::vector<Vector3i>> BlockGatheringEvent::ItemsInRange(Vector3i playerChunkPos) {
    std::lock_guard lock(_lock);
    std::vector<Vector3i> near;
    std::ranges::copy_if(_blocks, std::back_inserter(near), [&](Vector3i box) { return InRange(box, playerChunkPos); });
    return near;
}

}  // namespace Vantor::Cubora
