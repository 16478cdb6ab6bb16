#pragma once
#include <memory>

#include "ui/inventory/InventoryInnerPanel.h"
#include "ui/inventory/furniture/FurnitureItemsPanel.h"

namespace Vantor::Cubora {

// The page of the pieces that came with the game or were designed in any world. A tap brings one into this world.
class SharedFurnitureBackpackPanel : public InventoryInnerPanel {
public:
    using Piece = std::shared_ptr<const Item>;

    void Fields(Engine::FieldList& fields) override { fields("itemsPanel", _itemsPanel); }
    void Open(IClientPlayerController& player) override;
    void Close() override;

    // The world has no room for a copy of this piece.
    Engine::Event<const Piece&> FurnitureReplacementRequested;

private:
    void OnSharedFurnitureItemViewerClick(Piece piece);
    void CopyFromSharedFurniture(const Item& piece);
    void OfferReplacement(const Piece& piece);

    Engine::Ref<SharedFurnitureItemsPanel> _itemsPanel;
};

}  // namespace Vantor::Cubora
