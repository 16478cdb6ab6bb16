#pragma once
#include <memory>

#include "engine/ui/Tween.h"
#include "ui/inventory/InventoryInnerPanel.h"
#include "ui/inventory/furniture/FurnitureItemsPanel.h"
#include "ui/localization/ButtonLocalization.h"

namespace Vantor::Cubora {

// The page of the world's own pieces of furniture: a tap takes one, holding it opens the designer.
class FurnitureBackpackPanel : public InventoryInnerPanel {
public:
    void Fields(Engine::FieldList& fields) override { fields("itemsPanel", _itemsPanel)("hint", _hint); }

    using InventoryInnerPanel::Open;
    // With the piece that was just designed, or null.
    void Open(IClientPlayerController& player, const std::shared_ptr<const Item>& newlyCreatedFurniture);
    void Close() override;

    // The next piece that the player taps makes room for this one.
    void PrepareToReplaceItemFromSharedFurniture(std::shared_ptr<const Item> sharedFurniture);
    void ResetSharedFurnitureReplacement() { PrepareToReplaceItemFromSharedFurniture(nullptr); }

private:
    void ShowHint();
    void MarkNewlyCreatedFurniture(const Item& item);
    void OnFurnitureViewerHold(BaseItemViewer& viewer);
    void OnFurnitureViewerClicked(BaseItemViewer& viewer);
    void ReplaceFurnitureFromShared(BaseItemViewer& viewer, const Item& sharedItem);

    Engine::Ref<FurnitureItemsPanel> _itemsPanel;
    Engine::Ref<ButtonLocalization> _hint;
    std::shared_ptr<const Item> _sharedFurnitureItemToReplace;
    Engine::Tween _mark;
};

}  // namespace Vantor::Cubora
