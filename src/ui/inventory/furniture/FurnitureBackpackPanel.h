#pragma once

#include <memory>

#include "ui/inventory/InventoryInnerPanel.h"

namespace Vantor::Cubora {

class Item;

// The page of the world's own pieces of furniture.
class FurnitureBackpackPanel : public InventoryInnerPanel {
public:
    using InventoryInnerPanel::Open;
    // With the piece that was just designed, or null.
    void Open(IClientPlayerController& player, std::shared_ptr<const Item> newlyCreatedFurniture);
    // At the next opening the player picks the piece that makes room for this one.
    void PrepareToReplaceItemFromSharedFurniture(std::shared_ptr<const Item> item);
};

// The page of the pieces that came with the game or with other worlds.
class SharedFurnitureBackpackPanel : public InventoryInnerPanel {
public:
    // The world has no room for a copy of this piece.
    Engine::Event<const std::shared_ptr<const Item>&> FurnitureReplacementRequested;
};

}  // namespace Vantor::Cubora
