/*
 * Mirrors a Backpack in slots through its three events. Open subscribes and Close lets go; in
 * between, each handler finds the viewer by the item's pointer, with null standing for an empty
 * slot, and initializes it again. GetItems and GetCapacity need the backpack, so they may be asked
 * only while it is set.
 */
#include "ui/inventory/slots/SurvivalItemsPanel.h"

#include <fmt/format.h>

#include "frame/DebugVantor.h"
#include "player/Backpack.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SurvivalItemsPanel);

void SurvivalItemsPanel::Open(Backpack& survivalBackpack, BaseItemViewer::InteractionParams callbacks,
                              ItemFilter filter) {
    // Opening again without Close would otherwise leave the former backpack's events connected.
    DropSubscriptions();
    _survivalBackpack = &survivalBackpack;
    survivalBackpack.ItemAdded.Add(this, &SurvivalItemsPanel::OnItemAdded);
    survivalBackpack.ItemRemoved.Add(this, &SurvivalItemsPanel::OnItemRemoved);
    survivalBackpack.ItemUpdated.Add(this, &SurvivalItemsPanel::OnItemUpdated);
    // Comes last, so that the backpack is already set for GetItems and GetCapacity.
    BaseSurvivalItemsPanel::Open(std::move(callbacks), std::move(filter));
}

void SurvivalItemsPanel::Close() {
    DropSubscriptions();
    _survivalBackpack = nullptr;
    BaseSurvivalItemsPanel::Close();
}

std::vector<std::shared_ptr<Item>> SurvivalItemsPanel::GetItems() const {
    return Engine::Need(_survivalBackpack).GetItems();
}

int SurvivalItemsPanel::GetCapacity() const {
    return Engine::Need(_survivalBackpack).Size();
}

void SurvivalItemsPanel::OnItemAdded(const std::shared_ptr<Item>& item) {
    if (!Shows(*item)) return;
    if (BaseItemViewer* free = FindViewer(nullptr)) return Initialize(*free, item);
    DebugVantor::LogError("Item added but there are no free slot in survival items panel!");
}

void SurvivalItemsPanel::OnItemRemoved(const std::shared_ptr<Item>& item) {
    // The slot is sought before Shows is asked, so an item that no longer passes still leaves its
    // slot. Shows only decides whether a missing viewer is an error.
    if (BaseItemViewer* viewer = FindViewer(item.get())) return Initialize(*viewer, nullptr);
    if (!Shows(*item)) return;
    DebugVantor::LogError(fmt::format(
        "Item {0} is removed, but there are no such corresponded item viewer in survival panel.", item->ToString()));
}

void SurvivalItemsPanel::OnItemUpdated(const std::shared_ptr<Item>& item) {
    if (!Shows(*item)) return;
    if (BaseItemViewer* viewer = FindViewer(item.get())) return Initialize(*viewer, item);
    DebugVantor::LogError(fmt::format(
        "Item {0} is updated, but there are no such corresponded item viewer in survival panel.", item->ToString()));
}

}  // namespace Vantor::Cubora
