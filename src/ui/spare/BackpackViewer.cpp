/*
 * Builds two grids on the base viewer. BackpackViewer follows a backpack, and its taps move stacks
 * between the hotbar's slots. CreativeBackpackViewer fills itself from a given list and follows
 * nothing, so it bypasses the base Show. Both set the layout flags first, because slots are built
 * according to them.
 */
#include "ui/spare/BackpackViewer.h"

#include "frame/pools/IPoolManager.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "player/Hotbar.h"
#include "player/IPlayerController.h"
#include "ui/inventory/WorldKind.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BackpackViewer);
REGISTER_COMPONENT(BackpackWindow);
REGISTER_COMPONENT(CreativeBackpackViewer);

void BackpackViewer::Show(IPlayerController& playerController, Cubora::Backpack& backpack, const Items& items) {
    IsViewerFilled = AddItemWithViewer = false;
    IsBackgroundEnabled = PregenerateViewers = true;
    SetEnableScroll(true);
    ViewerSize = Constants::BACKPACK_SIZE;
    BaseBackpackViewer::Show(playerController, backpack, items);
    if (!WorldKind::IsCreative()) return;
    playerController.Hotbar().RaiseOnShowStackCounts(true);
    // The slots exist only after the base Show, so their counts can't be switched on earlier.
    for (const auto& viewer : ItemsViewers) viewer->ShowCount(true);
}

void BackpackViewer::Hide() {
    // PlayerController is null if Hide comes before the first Show.
    if (PlayerController && WorldKind::IsCreative()) PlayerController->Hotbar().RaiseOnShowStackCounts(false);
    BaseBackpackViewer::Hide();
}

void BackpackViewer::OnItemClicked(ItemViewer* itemViewer) {
    BaseBackpackViewer::OnItemClicked(itemViewer);
    Hotbar& hotbar = PlayerController->Hotbar();
    // The held stack is read before the hotbar changes, as the swap below needs it.
    const std::shared_ptr<const Item> item = itemViewer->Item(), held = hotbar.GetSelected();
    // Tapping an empty slot empties the hand.
    if (!item) return hotbar.RemoveItem(hotbar.SelectedSlot);
    const int slot = hotbar.GetSlot(item.get());
    if (slot == hotbar.SelectedSlot) return;
    // Suppose slot 2 is selected and the tapped item lies in slot 5. With an empty hand, slot 5 is
    // cleared and the item moves; otherwise the held stack goes to slot 5 at the end, which makes
    // it a swap.
    if (slot != Hotbar::NoSlot && !held) hotbar.RemoveItem(slot);
    hotbar.SetItem(*item);
    if (slot != Hotbar::NoSlot && held) hotbar.SetItem(*held, slot);
}

void CreativeBackpackViewer::Show(IPlayerController& playerController, Cubora::Backpack&, const Items& items) {
    PlayerController = &playerController;
    IsViewerFilled = PregenerateViewers = false;
    IsBackgroundEnabled = AddItemWithViewer = true;
    SetEnableScroll(true);
    ViewerSize = std::max(static_cast<int>(items.size()), Constants::CreativeBackpackMinSize);
    GetObject().SetActive(true);
    // Hide only deactivates the object, so slots of an earlier showing may still be here.
    Clear();
    // Each call appends a slot, and the nulls past the end of the list become empty ones up to the
    // minimum size.
    for (size_t i = 0; i < size_t(ViewerSize); i++) OnItemAdded(i < items.size() ? items[i] : nullptr);
}

Engine::Ref<ItemViewer> CreativeBackpackViewer::Viewer() const {
    return IServiceLocator::Current().PoolManager()->GetCreativeItemViewer();
}

void CreativeBackpackViewer::OnItemClicked(ItemViewer* itemViewer) {
    // Empty slots ignore the tap, and the click event isn't raised for them either.
    if (!itemViewer->Item()) return;
    BaseBackpackViewer::OnItemClicked(itemViewer);
    PlayerController->SelectItemInCreativeBackpack(itemViewer->Item().get());
}

}  // namespace Vantor::Cubora
