/*
 * Shows catalogue items in a grid, either as families folded into one slot each or as a flat list
 * of templates. The virtual methods let a derived panel replace how viewers are made;
 * SearchItemsPanel does so to bind them on demand.
 */
#pragma once

#include "items/CreativeBackpack.h"
#include "ui/inventory/slots/BaseItemsPanel.h"

namespace Vantor::Cubora {

// A grid of the catalogue's items.
class CreativeItemsPanel : public BaseItemsPanel {
public:
    using Params = BaseItemViewer::InteractionParams;

    // Each family as one folded slot.
    void Open(const CreativeBackpack::Groups& itemsByContainerType, const Params& itemViewerParams);
    virtual void Open(const ItemSet::Templates& items, const Params& itemViewerParams);

protected:
    void CreateCreativeItemContainer(const ItemSet::Templates& items, const Params& containedItemViewerParams);
    virtual BaseItemViewer& CreateCreativeItemViewer(const ItemSet::Template& item, const Params& itemViewerParams);
    // Must be able to take an empty list, as a search without hits passes one.
    virtual void CreateCreativeItemViewers(const ItemSet::Templates& items, const Params& itemViewerParams);
};

}  // namespace Vantor::Cubora
