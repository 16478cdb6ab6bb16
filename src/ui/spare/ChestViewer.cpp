/*
 * Sets up the base grid for a chest, alone or with its neighbour, and for the backpack beside it.
 * Both build their slots ahead, so stacks take free slots and leave them behind.
 */
#include "ui/spare/ChestViewer.h"

#include "player/Backpack.h"
#include "tileentities/Chest.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ChestViewer);
REGISTER_COMPONENT(ChestBackpackViewer);

void ChestViewer::Show(Chest& chest, Chest* neighborChest) {
    IsViewerFilled = IsBackgroundEnabled = PregenerateViewers = true;
    AddItemWithViewer = false;
    SetEnableScroll(true);
    ViewerSize = chest.Size() + (neighborChest ? neighborChest->Size() : 0);
    const auto stacks = chest.AllChestItems();
    ShowItems(chest, {stacks.begin(), stacks.end()});
    // Comes after ShowItems, whose Clear would drop this subscription.
    if (neighborChest) Follow(*neighborChest);
}

void ChestViewer::UpdateView(const std::shared_ptr<Item>& item) {
    ItemViewer* viewer = ViewerOfSlot(item->BackpackId);
    // A count of zero means the stack is gone, so it is tested before a slot is refreshed or
    // filled.
    if (item->StackCount() == 0)
        OnItemRemoved(item);
    else if (viewer)
        viewer->Init(item);
    else
        OnItemAdded(item);
}

void ChestBackpackViewer::Show(IPlayerController& playerController, Cubora::Backpack& backpack, const Items& items) {
    IsViewerFilled = PregenerateViewers = true;
    AddItemWithViewer = false;
    SetEnableScroll(true);
    ViewerSize = Constants::BACKPACK_SIZE;
    BaseBackpackViewer::Show(playerController, backpack, items);
}

}  // namespace Vantor::Cubora
