#pragma once
#include "ui/shop/ItemShopBasePanel.h"

namespace Vantor::Cubora {

// A minigame's shopkeeper, who is paid from the backpack.
class ItemShopEggWarsPanel : public ItemShopBasePanel {
public:
    ItemShopEggWarsPanel() : ItemShopBasePanel(PanelType::ItemShopEggWarsPanel) {}

private:
    ItemShopCategory DefaultCategory() const override { return ItemShopCategory::Weapon; }
    void GetItems() override;
    void Buy(const ShopItem& offer) override;
    bool CheckItemType(const ShopItem& offer, const Item& item, ItemShopCategory category) const override;
};

}  // namespace Vantor::Cubora
