/*
 * Fills a scrolling list with one pooled viewer for each piece, in the order given; for pieces of
 * other stores it then goes over the finished viewers and swaps their icons.
 */
#include "ui/inventory/furniture/FurnitureItemsPanel.h"

#include "engine/graphics/Sprite.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "furniture/FurnitureLookup.h"
#include "furniture/FurnitureManager.h"
#include "ui/inventory/slots/PooledItemViewers.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FurnitureItemsPanel);
REGISTER_COMPONENT(SharedFurnitureItemsPanel);

void FurnitureItemsPanel::Open(const Pieces& items, const BaseItemViewer::InteractionParams& params) {
    BaseItemsPanel::Open();
    ScrollToTop();
    for (const auto& item : items) {
        const auto viewer = IServiceLocator::Current().PoolManager()->GetSimpleItemViewer();
        Append(*viewer);
        viewer->Initialize(item, params);
    }
}

void SharedFurnitureItemsPanel::Open(const Pieces& items, const BaseItemViewer::InteractionParams& params) {
    FurnitureItemsPanel::Open(items, params);
    for (BaseItemViewer* viewer : Viewers()) {
        const Item& piece = *viewer->Item();
        // The store is looked up for each piece, because one list can mix pieces of several
        // stores.
        viewer->SetIcon(Utils::GetFurnitureSharedManager(piece, IServiceLocator::Current())->GetFurnitureSprite(piece));
    }
}

}  // namespace Vantor::Cubora
