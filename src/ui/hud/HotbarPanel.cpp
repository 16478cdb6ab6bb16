/*
 * Builds a viewer for each slot of the player's hotbar, then keeps the row in step with it through
 * events. Selection runs both ways: a tap goes from the viewer to SelectItem, and a change in the
 * hotbar comes back through OnItemSelected to Highlight, with _following keeping the second from
 * setting off the first. The viewers' order in _viewers is their slot number, and _showCount is
 * applied again whenever a viewer is filled anew.
 */
#include "ui/hud/HotbarPanel.h"

#include "frame/panels/ContainerPanelOptions.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/Hotbar.h"
#include "shared/types/PlayerData.h"
#include "ui/AlertPanelOptions.h"
#include "ui/UIManager.h"
#include "ui/hud/HudWorld.h"
#include "ui/hud/PlayerHUDPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(HotbarItemViewer);
REGISTER_COMPONENT(HotbarPanel);

bool HotbarItemViewer::CanShowDurability() const {
    return !HudWorld::Current().Creative;
}

void HotbarItemViewer::Dispose() {
    ShowEmpty();
    SetActiveCount(false);
}

void HotbarPanel::Fields(Engine::FieldList& fields) {
    fields("backpackButton", _backpackButton)("grid", _grid);
    fields("selectableGroup", _selectableGroup)("viewerTemplate", _viewerTemplate);
}

bool HotbarPanel::ShouldShowCount() {
    // Stack counts are hidden in one case: a creative world that is no minigame. A creative
    // minigame still shows them.
    const HudWorld world = HudWorld::Current();
    return world.Minigame || !world.Creative;
}

Hotbar& HotbarPanel::Hotbar() const {
    return _player->Hotbar();
}

void HotbarPanel::OnCreate() {
    // The HUD panel must have been opened with a player before this one is created, as Player()
    // dereferences it. The viewers come before the subscriptions because the handlers look them up
    // by slot with at().
    auto& hud = Engine::Need(UIManager::Instance().GetPanel<PlayerHUDPanel>(PanelType::PlayerHUDPanel));
    _player = &dynamic_cast<ClientPlayerController&>(hud.Player());
    _showCount = ShouldShowCount();
    for (int slot = 0; slot < Hotbar().SlotsCount(); slot++) AddViewer(slot);

    Hotbar().OnItemInitialize.Add(this, &HotbarPanel::OnItemInitialize);
    Hotbar().OnItemRemove.Add(this, &HotbarPanel::OnItemRemove);
    Hotbar().ItemSelected.Add(this, &HotbarPanel::OnItemSelected);
    Hotbar().OnShowStackCounts.Add(this, &HotbarPanel::OnShowStackCounts);
    _player->Backpack().ItemUpdated.Add(this, &HotbarPanel::OnItemUpdated);
    _backpackButton->clicked.Add(this, &HotbarPanel::OnBackpackClicked);
}

void HotbarPanel::AddViewer(int slot) {
    Engine::Ref<HotbarItemViewer> viewer = Engine::Instantiate(_viewerTemplate, _grid.Get());
    viewer->GetObject().SetName("Slot" + std::to_string(slot));
    viewer->GetTransform().SetSiblingIndex(slot);
    viewer->Group = _selectableGroup;
    auto drop = [this](BaseItemViewer& held, float progress) {
        // The stack is read from the viewer at the time of the hold, so the callback stays right
        // after the slot's item changes. An empty slot requests no drop.
        const bool waits = UIManager::Instance().MakesPlayerWait();
        if (Stack stack = held.Stack(); stack && !waits) _player->RequestDropOnHotbarViewerHold(stack, progress);
    };
    viewer->Initialize(Hotbar().GetItemInSlot(slot), {.Held = drop});
    viewer->SetActiveCount(_showCount);
    viewer->Selected.Add(this, [this, slot](ISelectable*) {
        if (!_following) Hotbar().SelectItem(slot);
    });
    _viewers.push_back(std::move(viewer));
}

void HotbarPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    // This can switch the counts on but not off: a false result leaves _showCount as it was.
    if (ShouldShowCount()) OnShowStackCounts(true);
    // The remainder keeps the id inside the row: with 9 viewers, an id of 9 selects viewer 0 and
    // 10 selects viewer 1.
    _viewers[size_t(_player->PlayerData()->SelectedId) % _viewers.size()]->Select();
}

void HotbarPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    for (const auto& viewer : _viewers) viewer->ResetHolding();
    WithdrawName();
}

// --- Following the hotbar

void HotbarPanel::Highlight(int slot) {
    _following = true;
    if (slot == Hotbar::NoSlot) {
        for (const auto& viewer : _viewers) viewer->Deselect();
    } else {
        _viewers.at(size_t(slot))->Select();
    }
    _following = false;
}

void HotbarPanel::OnItemInitialize(const Stack& item, int slot, bool selected) {
    HotbarItemViewer& viewer = *_viewers.at(size_t(slot));
    viewer.Initialize(item, viewer.Params());
    viewer.SetActiveCount(_showCount);
    if (selected) OnItemSelected(item, slot);
}

void HotbarPanel::OnItemRemove(int slot) {
    _viewers.at(size_t(slot))->Dispose();
    // The emptied slot is still the selected one, so its highlight is applied again after Dispose.
    if (slot == Hotbar().SelectedSlot) Highlight(slot);
}

void HotbarPanel::OnItemSelected(const Stack& item, int slot) {
    Highlight(slot);
    // Other panels, such as a trade, fill and empty the hand too.
    if (!item || !IsOpen()) return;
    // The options are kept because WithdrawName knows its own alert by this very object. An alert
    // opened with other options stays open.
    _name = std::make_shared<AlertPanelOptions>(item->GetDescription());
    UIManager::Instance().Show(PanelType::AlertPanel, _name);
}

// Else it would lie over the panel that opens in the hotbar's place.
void HotbarPanel::WithdrawName() {
    UIManager& manager = UIManager::Instance();
    if (!manager.IsOpen(PanelType::AlertPanel)) return;
    Panel& alert = *manager.GetPanel(PanelType::AlertPanel);
    if (alert.PanelParams() == _name) alert.Close(false);
}

void HotbarPanel::OnShowStackCounts(bool show) {
    _showCount = show;
    for (const auto& viewer : _viewers) viewer->SetActiveCount(show);
}

void HotbarPanel::OnItemUpdated(const Stack& item) {
    for (const auto& viewer : _viewers) {
        // Compares pointers, so a different stack of the same kind of item does not match.
        if (viewer->Stack() == item) viewer->SetActiveCount(_showCount);
    }
}

void HotbarPanel::OnBackpackClicked() {
    UIManager& manager = UIManager::Instance();
    // With the inventory already in front, the button leads back instead of opening it again.
    if (manager.ActivePanel() && manager.ActivePanel()->Type() == PanelType::InventoryPanel) return GoBack();
    auto options = std::make_shared<InventoryPanelOptions>();
    options->Player = _player.Get();
    manager.Show(PanelType::InventoryPanel, std::move(options));
}

}  // namespace Vantor::Cubora
