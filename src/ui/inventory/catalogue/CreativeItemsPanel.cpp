/*
 * Fills the scrolling list of the catalogue with slots from the pool, either from groups by family
 * or from a plain list of items. Both ways start at the top, so a list opened after another
 * doesn't keep its scroll position.
 */
#include "ui/inventory/catalogue/CreativeItemsPanel.h"

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "ui/inventory/catalogue/CreativeItemViewerContainer.h"
#include "ui/inventory/slots/PooledItemViewers.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CreativeItemsPanel);

void CreativeItemsPanel::Open(const CreativeBackpack::Groups& itemsByContainerType, const Params& itemViewerParams) {
    BaseItemsPanel::Open();
    ScrollToTop();
    for (const auto& [family, items] : itemsByContainerType) {
        // Items without a family get a slot each, and any other family gets one slot for all its
        // items. Three loose items and a family of five thus make four entries until the family is
        // unfolded.
        if (family == ItemContainerType::None)
            CreateCreativeItemViewers(items, itemViewerParams);
        else
            CreateCreativeItemContainer(items, itemViewerParams);
    }
}

void CreativeItemsPanel::Open(const ItemSet::Templates& items, const Params& itemViewerParams) {
    BaseItemsPanel::Open();
    ScrollToTop();
    CreateCreativeItemViewers(items, itemViewerParams);
}

void CreativeItemsPanel::CreateCreativeItemContainer(const ItemSet::Templates& items,
                                                     const Params& containedItemViewerParams) {
    const auto family = IServiceLocator::Current().PoolManager()->GetCreativeItemViewerContainer();
    // The slot must be in the list before it can unfold, because it places its items under its own
    // parent.
    Append(*family);
    family->Initialize(items, containedItemViewerParams);
}

BaseItemViewer& CreativeItemsPanel::CreateCreativeItemViewer(const ItemSet::Template& item,
                                                             const Params& itemViewerParams) {
    const auto viewer = IServiceLocator::Current().PoolManager()->GetSimpleItemViewer();
    Append(*viewer);
    viewer->Initialize(item, itemViewerParams);
    return *viewer;
}

void CreativeItemsPanel::CreateCreativeItemViewers(const ItemSet::Templates& items, const Params& itemViewerParams) {
    for (const ItemSet::Template& item : items) CreateCreativeItemViewer(item, itemViewerParams);
}

}  // namespace Vantor::Cubora
