#pragma once
#include "ui/inventory/slots/BaseItemsPanel.h"

namespace Vantor::Cubora {

// A list of the world's pieces of furniture.
class FurnitureItemsPanel : public BaseItemsPanel {
public:
    using Pieces = std::vector<std::shared_ptr<const Item>>;

    virtual void Open(const Pieces& items, const BaseItemViewer::InteractionParams& params);
};

// A list of pieces from other stores, with those stores' icons.
class SharedFurnitureItemsPanel : public FurnitureItemsPanel {
public:
    void Open(const Pieces& items, const BaseItemViewer::InteractionParams& params) override;
};

}  // namespace Vantor::Cubora
