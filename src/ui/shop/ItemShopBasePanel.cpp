/*
 * Runs a shop: a grid of offers, the tabs that filter it, the selected offer and the button that
 * buys it. Open first shows an empty shop, then GetItems of the derived class brings the offers to
 * OpenInternal, which fills, sorts and filters the grid. Selecting a viewer makes it the current
 * one, and the button passes its offer to the derived Buy. Viewers come from a pool and go back
 * through ClearAllItems, at each refill and on closing.
 */
#include "ui/shop/ItemShopBasePanel.h"

#include <ranges>

#include "engine/resources/Assets.h"
#include "frame/DebugVantor.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/IClientPlayerController.h"
#include "shared/util/EnumNames.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

constexpr size_t MostShopOffers = 500;

static std::invalid_argument UnhandledCategory(ItemShopCategory category) {
    return std::invalid_argument("Given category is not handled: " + ToString(category));
}

void ItemShopBasePanel::Fields(Engine::FieldList& fields) {
    fields("shopItemsGridLayout", _shopItemsGridLayout)("shopItemsSelectableGroup", _shopItemsSelectableGroup);
    fields("shopItemsScrollRect", _shopItemsScrollRect)("buyItemButton", _buyItemButton);
    fields("itemNameText", _itemNameText)("backpackItemsPanel", _backpackItemsPanel)("tabs", _tabs);
}

void ItemShopBasePanel::OnCreate() {
    _buyItemButton->clicked.Add(this, &ItemShopBasePanel::OnBuyItemButtonClicked);
    for (const Tab& tab : _tabs) {
        // The handler keeps the address of its tab, so the list of tabs must not grow or be
        // replaced after this.
        tab.Toggle->valueChanged.Add(this, [this, &tab](bool isOn) { OnTriggerCategory(tab.Category, isOn); });
    }
}

void ItemShopBasePanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    // Sets up the tab and the backpack at once, as the offers may come later, and removes what an
    // earlier visit left.
    OpenInternal({});
    GetItems();
}

void ItemShopBasePanel::Close(bool bySystemButton) {
    UIManager::Instance().SpinnerPanel().Close(false);
    ClearAllItems();
    _backpackItemsPanel->Close();
    Panel::Close(bySystemButton);
}

IPlayerController& ItemShopBasePanel::Buyer() const {
    return Engine::Need(Engine::Need(Options<ItemShopPanelOptions>().get()).Player);
}

// --- The grid

void ItemShopBasePanel::OpenInternal(const std::vector<ShopItem>& offers) {
    ClearAllItems();
    GetCategoryToggleFromCategoryType(DefaultCategory()).SetOn(true);
    // Set here as well, since a tab that was already on has no change to report. The grid is empty
    // by now, so a change that is reported has nothing to filter yet.
    _category = DefaultCategory();
    // This method runs more than once in a visit, so the backpack is closed before it is opened
    // again.
    _backpackItemsPanel->Close();
    _backpackItemsPanel->Open(Buyer().Backpack(), {});
    // The limit counts offers before the check below. Of 600, the last 100 are never looked at,
    // even if some of the first 500 are left out.
    for (const ShopItem& offer : offers | std::views::take(MostShopOffers)) {
        if (offer.ItemId != ItemId::Air && offer.Count > 0 && ItemSet::GetItemClone(offer)) AddItem(offer);
    }
    SortViewers(_shopItemViewers);
    // Sorting changes just the vector. Moving each viewer to the end in turn gives the grid the
    // same order.
    for (const auto& viewer : _shopItemViewers) viewer->GetTransform().SetAsLastSibling();
    ShowCategory();
}

void ItemShopBasePanel::AddItem(const ShopItem& offer) {
    const Engine::Ref<NewShopItemViewer> viewer = IServiceLocator::Current().PoolManager()->GetNewShopItemViewer();
    viewer->Group = _shopItemsSelectableGroup;
    viewer->GetTransform().SetParent(_shopItemsGridLayout.Get(), false);
    viewer->Initialize(offer, {.Selected = [this, viewer](BaseItemViewer&) { OnViewerSelected(*viewer); }});
    _shopItemViewers.push_back(viewer);
}

void ItemShopBasePanel::SelectNothing() {
    _itemNameText->SetText("");
    _currentShopItemViewer = nullptr;
    _buyItemButton->SetInteractable(false);
}

void ItemShopBasePanel::ClearAllItems() {
    SelectNothing();
    // Empties the member first, so nothing that runs during the disposal can come upon viewers
    // already given back.
    for (const auto& viewer : std::exchange(_shopItemViewers, {})) {
        if (!viewer) continue;
        viewer->Dispose();
        viewer->PutToPool();
    }
}

void ItemShopBasePanel::OnViewerSelected(NewShopItemViewer& viewer) {
    _itemNameText->SetText(viewer.Item()->GetDescription());
    _currentShopItemViewer = &viewer;
    _buyItemButton->SetInteractable(true);
}

void ItemShopBasePanel::OnBuyItemButtonClicked() {
    // Buys from a copy, which stays valid even if Buy refills the grid and the viewer goes back to
    // the pool.
    if (_currentShopItemViewer) Buy(ShopItem(_currentShopItemViewer->Data()));
}

// --- Categories

Engine::Toggle& ItemShopBasePanel::GetCategoryToggleFromCategoryType(ItemShopCategory category) const {
    const auto tab = std::ranges::find(_tabs, category, &Tab::Category);
    if (tab == _tabs.end()) throw UnhandledCategory(category);
    return *tab->Toggle;
}

void ItemShopBasePanel::OnTriggerCategory(ItemShopCategory category, bool isOn) {
    // Stores the new category and compares the old one, so a tab being switched off, or the
    // current one again, changes nothing.
    if (isOn && std::exchange(_category, category) != category) ShowCategory();
}

void ItemShopBasePanel::ShowCategory() {
    bool first = true;
    for (const auto& viewer : _shopItemViewers) {
        const bool belongs = CheckCategoryFilter(*viewer);
        // Selects the first match. With a weapon and two armors under Armor, the weapon is hidden,
        // the first armor selected and the second just shown.
        if (belongs && std::exchange(first, false)) viewer->Select();
        if (!belongs) viewer->Deselect();
        viewer->GetObject().SetActive(belongs);
    }
    // Still true if nothing matched. The name and the buy button would otherwise stay with an
    // offer that is now hidden.
    if (first) SelectNothing();
    _shopItemsScrollRect->SetVerticalPosition(1);
}

bool ItemShopBasePanel::CheckCategoryFilter(const NewShopItemViewer& viewer) const {
    try {
        return CheckItemType(viewer.Data(), *viewer.Item(), _category);
    } catch (const std::exception& error) {
        DebugVantor::LogError(error.what());
        // An offer whose own check fails appears under Misc alone. A category that isn't handled
        // fails for each viewer, which leaves the grid empty and logs an error for each.
        return _category == ItemShopCategory::Misc;
    }
}

bool ItemShopBasePanel::CheckItemType(const ShopItem&, const Item& item, ItemShopCategory category) const {
    const ItemProperties& parts = item.ItemProperties;
    const bool isArmor = parts.Armor.ArmorType != ArmorType::None;
    // Tools have no tab of their own and count as weapons.
    const bool isWeapon = parts.Weapon.WeaponType != WeaponType::None || parts.Tool.ToolType != ToolType::None;
    switch (category) {
        case ItemShopCategory::Armor: return isArmor;
        case ItemShopCategory::Weapon: return isWeapon;
        case ItemShopCategory::Misc: return !isArmor && !isWeapon && !item.IsBlock;
        // Tabs can overlap: a block with a tool type is listed under both Weapon and Block.
        case ItemShopCategory::Block: return item.IsBlock;
        default: throw UnhandledCategory(category);
    }
}

}  // namespace Vantor::Cubora
