/*
 * The common part of the item shops. It owns the grid, the tabs and the selection, while a derived
 * shop names the first category, fetches the offers and carries out the purchase, and may also
 * sort and sift them.
 */
#pragma once
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "shared/util/NamedEnum.h"
#include "ui/Panel.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"
#include "ui/shop/NewShopItemViewer.h"

namespace Vantor::Cubora {

class IPlayerController;

// The base's CheckItemType knows Armor, Weapon, Misc and Block. A shop with a tab for another
// category has to override it.
NAMED_ENUM(ItemShopCategory, int32_t, None = 0, Armor = 1, Weapon = 2, Misc = 3, TopSeller = 4, Block = 5)

// A grid of offers under category tabs, beside the buyer's backpack. Opened with ItemShopPanelOptions.
class ItemShopBasePanel : public Panel {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

protected:
    using Viewers = std::vector<Engine::Ref<NewShopItemViewer>>;

    using Panel::Panel;

    // Must have a tab, since OpenInternal looks up its toggle and throws if there is none.
    virtual ItemShopCategory DefaultCategory() const = 0;
    // Leads to OpenInternal, now or later.
    virtual void GetItems() = 0;
    // Called once the grid is filled and before it is filtered, so the order also decides which
    // offer is selected first. By default the offers keep the order they came in.
    virtual void SortViewers(Viewers& viewers) {}
    // Gets the selected offer, and isn't called while nothing is selected.
    virtual void Buy(const ShopItem& offer) = 0;
    // Throws for a category that the shop lacks.
    virtual bool CheckItemType(const ShopItem& offer, const Item& item, ItemShopCategory category) const;

    // Leaves out offers of things that this game doesn't know.
    void OpenInternal(const std::vector<ShopItem>& offers);
    ItemShopCategory SelectedItemShopCategory() const { return _category; }
    IPlayerController& Buyer() const;

private:
    struct Tab {
        ItemShopCategory Category = ItemShopCategory::None;
        Engine::Ref<Engine::Toggle> Toggle;
        void Fields(Engine::FieldList& fields) { fields("category", Category)("toggle", Toggle); }
    };

    Engine::Toggle& GetCategoryToggleFromCategoryType(ItemShopCategory category) const;
    void AddItem(const ShopItem& offer);
    void ClearAllItems();
    void SelectNothing();
    void OnTriggerCategory(ItemShopCategory category, bool isOn);
    void ShowCategory();
    bool CheckCategoryFilter(const NewShopItemViewer& viewer) const;
    void OnViewerSelected(NewShopItemViewer& viewer);
    void OnBuyItemButtonClicked();

    Engine::Ref<Engine::Transform> _shopItemsGridLayout;
    Engine::Ref<SelectableGroup> _shopItemsSelectableGroup;
    Engine::Ref<Engine::ScrollView> _shopItemsScrollRect;
    Engine::Ref<Engine::Button> _buyItemButton;
    Engine::Ref<Engine::Text> _itemNameText;
    Engine::Ref<SurvivalItemsPanel> _backpackItemsPanel;
    // The toggles' handlers point into this vector, so it has to stay as it is after OnCreate.
    std::vector<Tab> _tabs;

    ItemShopCategory _category = ItemShopCategory::None;
    Viewers _shopItemViewers;
    // Null while nothing is selected, and the buy button is disabled then.
    Engine::Ref<NewShopItemViewer> _currentShopItemViewer;
};

}  // namespace Vantor::Cubora
