/*
 * A shop panel that depends on a web request: GetItems starts it and Close cancels it. The other
 * overrides choose the first category and decide how offers are filtered, ordered and bought.
 */
#pragma once
#include "network/webapi/IRESTApiRequest.h"
#include "ui/shop/ItemShopBasePanel.h"

namespace Vantor::Cubora {

// Sells the server's offers for coins.
class ItemShopSurvivalPanel : public ItemShopBasePanel {
public:
    ItemShopSurvivalPanel() : ItemShopBasePanel(PanelType::ItemShopSurvivalPanel, {PanelType::CoinsPanel}) {}

    void Fields(Engine::FieldList& fields) override;
    void Close(bool bySystemButton) override;

private:
    ItemShopCategory DefaultCategory() const override { return ItemShopCategory::TopSeller; }
    void GetItems() override;
    void SortViewers(Viewers& viewers) override;
    void Buy(const ShopItem& offer) override;
    bool CheckItemType(const ShopItem& offer, const Item& item, ItemShopCategory category) const override;

    // Hidden whenever GetItems begins, shown when its request fails.
    Engine::Ref<Engine::SceneObject> _notConnected;
    // Stays set after the answer, so non-null doesn't mean still running.
    ApiRequest _requestItems;
};

}  // namespace Vantor::Cubora
