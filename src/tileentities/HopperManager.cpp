#include "tileentities/HopperManager.h"

#include <unordered_set>

#include "common/Vector3iExtension.h"
#include "entities/ai/IDropManager.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

HopperManager::HopperManager(IServiceLocator* container) : FacingManager(container) {
    Watch.FollowTicks(container, [this](int64_t tick) { OnTick(tick); });
    Watch.FollowCells(container, [this](Vector3iD place, const BlockData& cell) {
        // A container that goes ends its connections by itself.
        if (Hopper::IsConnectingToHopper(cell.ItemId())) BlockChanged(place);
    });
    if (!WorldWatch::IsInGame(container)) return;
    container->InjectedGame().Subscribe(&Watch, [this] {
        if (!Container->DropManager()) return;
        Container->DropManager()->OnDropableItemPositionChanged.Add(
            &Watch, [this](DropableItem& item, bool removed, bool) { UpdateDropableItem(item, removed); });
        Container->World()->ColumnAwoke.Add(&Watch, [this](Chunk& column) {
            for (const auto& item : column.ChunkItems().Items()) UpdateDropableItem(*item, false);
        });
    });
}

bool HopperManager::IsResting() const {
    return !Rules::HoppersWork(*Container->GameData());
}

void HopperManager::OnTick(int64_t tick) {
    if (IsResting()) return;
    try {
        const auto hoppers = Listed();
        for (const auto& hopper : *hoppers) hopper->Push(tick);
        for (const auto& hopper : *hoppers) hopper->Pull(tick);
        OfferDroppedItems(tick);
    } catch (const std::exception& error) {
        DebugVantor::Log(std::string("Exception in HopperManager: ") + error.what());
    }
}

void HopperManager::UpdateDropableItem(DropableItem& item, bool removed) {
    if (removed || IsResting() || item.ItemId == ItemId::XpOrb || !item.CanBeAddedToInventory()) return;
    if (_droppedItems.empty() || _droppedItems.back().get() != &item) _droppedItems.push_back(item.shared_from_this());
}

void HopperManager::OfferDroppedItems(int64_t tick) {
    std::unordered_set<const DropableItem*> offered;
    for (const auto& item : std::exchange(_droppedItems, {})) {
        const auto hopper = item->IsInPlay() ? HopperBeneath(*item) : nullptr;
        if (hopper && offered.insert(item.get()).second && !hopper->Suck(tick, *item)) _droppedItems.push_back(item);
    }
}

std::shared_ptr<Hopper> HopperManager::HopperBeneath(const DropableItem& item) {
    const Vector3i cell = Utils::ToV3i(item.ItemPosition());
    for (Vector3i below : {Down(cell), Down(Down(cell))})
        if (auto hopper = Find(below); hopper && hopper->Catches(cell)) return hopper;
    return nullptr;
}

void HopperManager::BlockChanged(Vector3iD place) {
    for (Vector3i step : Vector3i::Directions6)
        if (const auto hopper = Find({place.Pos + step, place.Dim})) hopper->Update(place.Pos);
}

void HopperManager::CartBackpacMoved(Vector3i from, Vector3i to, const Hopper::Pipe& pipe) {
    for (Vector3i step : Vector3i::Directions6)
        if (const auto hopper = Find(from + step)) hopper->Update(from, nullptr);
    for (Vector3i step : Vector3i::Directions6)
        if (const auto hopper = Find(to + step)) hopper->Update(to, pipe);
}

}  // namespace Vantor::Cubora
