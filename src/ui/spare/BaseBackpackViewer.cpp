/*
 * Keeps a grid of slot viewers in step with a backpack. ShowItems drops the previous showing,
 * subscribes to the backpack and fills the grid; from then on the backpack's events add and remove
 * stacks. Derived classes set the protected flags before that, which decide whether slots are
 * built ahead and reused or come and go with their stacks. Clear undoes a showing, both for Hide
 * and for the next ShowItems.
 */
#include "ui/spare/BaseBackpackViewer.h"

#include <algorithm>

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/Backpack.h"

namespace Vantor::Cubora {

void BaseBackpackViewer::Fields(Engine::FieldList& fields) {
    fields("grid", _grid).Optional("scrollRect", _scrollRect)("windowName", _windowName);
}

void BaseBackpackViewer::Show(IPlayerController& playerController, Cubora::Backpack& backpack, const Items& items) {
    PlayerController = &playerController;
    ShowItems(backpack, items);
}

void BaseBackpackViewer::ShowItems(Cubora::Backpack& backpack, const Items& items) {
    // Read before the object is activated, since IsOpen would be true afterwards.
    const bool wasOpen = IsOpen();
    GetObject().SetActive(true);
    // Has to precede Follow: it drops everything subscribed under `_following`, the new
    // subscriptions included.
    Clear();
    _backpack = &backpack;
    Follow(backpack);
    // Prebuilt slots must exist before the items arrive, as OnItemAdded may look for a free one.
    if (PregenerateViewers) GenerateViewers();
    for (const ShownItem& item : items) OnItemAdded(item);
    SendOpenWindowEvent(wasOpen, *this);
}

// All subscriptions share one subscriber, so several backpacks can be followed at once and dropped
// together.
void BaseBackpackViewer::Follow(Cubora::Backpack& backpack) {
    backpack.ItemAdded.Add(&_following, [this](const Backpack::Stack& item) { OnItemAdded(item); });
    backpack.ItemUpdated.Add(&_following, [this](const Backpack::Stack& item) { OnItemStacked(item); });
    backpack.ItemRemoved.Add(&_following, [this](const Backpack::Stack& item) { OnItemRemoved(item); });
}

void BaseBackpackViewer::Hide() {
    // Reset here, so a class that wants prebuilt slots sets the flag again at each Show.
    PregenerateViewers = false;
    Clear();
    GetObject().SetActive(false);
}

void BaseBackpackViewer::Clear() {
    // The member list is emptied first, so nothing called during the loop finds a viewer that is
    // being given back.
    for (const Engine::Ref<ItemViewer>& viewer : std::exchange(ItemsViewers, {})) {
        viewer->Remove();
        viewer->Dispose();
    }
    _following.DropSubscriptions();
}

Engine::Ref<ItemViewer> BaseBackpackViewer::Viewer() const {
    return IServiceLocator::Current().PoolManager()->GetItemViewer();
}

ItemViewer* BaseBackpackViewer::AppendViewer() {
    ItemViewer* viewer = ItemsViewers.emplace_back(Viewer()).Get();
    viewer->GetTransform().SetParent(&_grid->GetTransform(), false);
    viewer->SetFilledPossibility(IsViewerFilled);
    viewer->EnableBackground(IsBackgroundEnabled);
    viewer->OnItemClickEvent.Subscribe(this, &BaseBackpackViewer::OnItemClicked);
    viewer->OnHoldFinishedEvent.Subscribe(this, &BaseBackpackViewer::OnItemHoldFinished);
    return viewer;
}

void BaseBackpackViewer::GenerateViewers() {
    for (int i = 0; i < ViewerSize; i++) AppendViewer();
}

void BaseBackpackViewer::OnItemAdded(ShownItem item) {
    // When no slot is free, the stack isn't shown.
    if (ItemViewer* viewer = AddItemWithViewer ? AppendViewer() : GetEmptyViewer()) viewer->Init(std::move(item));
}

void BaseBackpackViewer::OnItemRemoved(const std::shared_ptr<Item>& item) {
    if (ItemViewer* viewer = ViewerOfSlot(item->BackpackId)) RemoveViewer(*viewer);
}

ItemViewer* BaseBackpackViewer::ViewerOfSlot(int backpackId) const {
    // Empty slots have no item, so that is tested before the id is read.
    const auto found = std::ranges::find_if(
        ItemsViewers, [&](const auto& viewer) { return viewer->Item() && viewer->Item()->BackpackId == backpackId; });
    return found == ItemsViewers.end() ? nullptr : found->Get();
}

void BaseBackpackViewer::RemoveViewer(ItemViewer& viewer) {
    viewer.Remove();
    // A prebuilt slot stays in the grid, merely emptied, for the next stack.
    if (PregenerateViewers) return;
    std::erase(ItemsViewers, &viewer);
    viewer.Dispose();
}

ItemViewer* BaseBackpackViewer::GetItemViewer(const Item* item) const {
    // A null item matches the first slot without one, which is how GetEmptyViewer finds a free
    // slot.
    const auto found = std::ranges::find(ItemsViewers, item, [](const auto& viewer) { return viewer->Item().get(); });
    return found == ItemsViewers.end() ? nullptr : found->Get();
}

ItemViewer* BaseBackpackViewer::GetItemViewer(int index) const {
    return index >= 0 && index < std::ssize(ItemsViewers) ? ItemsViewers[size_t(index)].Get() : nullptr;
}

int BaseBackpackViewer::GetViewerIndex(const ItemViewer* viewer) const {
    const auto found = std::ranges::find(ItemsViewers, viewer, &Engine::Ref<ItemViewer>::Get);
    return found == ItemsViewers.end() ? -1 : static_cast<int>(found - ItemsViewers.begin());
}

void BaseBackpackViewer::SetEnableScroll(bool enable) {
    _enableScroll = enable;
    // Without a scroll view only the flag is kept, and EnableScroll answers from it.
    if (!_scrollRect) return;
    _scrollRect->SetEnabled(enable);
    // Each call moves the grid back to its origin, even if `enable` hasn't changed.
    _grid->GetRectTransform()->SetAnchoredPosition({});
}

}  // namespace Vantor::Cubora
