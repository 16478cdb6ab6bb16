#include "tileentities/ItemContainer.h"

#include <algorithm>

#include "entities/catalogue/CrossbowHelper.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/Stacks.h"

namespace Vantor::Cubora {

bool ItemContainer::Lock(IPlayerController* playerController) {
    SetInteractPlayerController(playerController);
    return false;
}

void ItemContainer::AddItem(Stack item, AddOptions options) {
    ContentsLock lock;
    if (TileEntityCallbacks* peers = options.sendToNetwork ? Peers() : nullptr)
        peers->SendUpdateChest(*this, *item, item->StackCount(), BackpackEventType::Add);
    Backpack::AddItem(item, {.backpackId = options.backpackId, .merge = options.merge});
    OnUpdateItem.Raise(item);
    InvokeOnChange();
}

void ItemContainer::RemoveItem(const Item& item, int count, RemoveOptions options) {
    ContentsLock lock;
    const Stack removed = item.Clone();
    if (TileEntityCallbacks* peers = options.sendToNetwork ? Peers() : nullptr)
        peers->SendUpdateChest(*this, *removed, count, BackpackEventType::Remove);
    Backpack::RemoveItem(item, count, options);
    OnUpdateItem.Raise(removed);
    InvokeOnChange();
}

void ItemContainer::InvokeOnChange() {
    ContentsLock lock;
    UpdateLevel();
    RaiseOnChange();
}

void ItemContainer::RestoreItems(std::vector<Stack> stacks) {
    std::erase_if(stacks, [](const Stack& stack) { return stack->StackCount() < 1; });
    for (const Stack& stack : stacks) stack->SetStackCount(std::min(stack->StackCount(), stack->MaxStackCount));
    ContentsLock lock;
    Items.clear();
    Restore(std::move(stacks));
    if (std::ssize(Items) > Size()) {
        DebugVantor::LogError("A stored container holds more stacks than it has slots");
        Items.resize(size_t(Size()));
    }
    MendSlots();
    UpdateLevel();
}

int ItemContainer::SwapItem(const Item& item, Backpack& source, Backpack& receiver, int count) {
    const Stack stack = source.ContainsItem(&item);
    if (stack) count = std::min(count, Helper::CanSwapCount(*stack, receiver));
    if (!stack || count < 1) return 0;
    OnShowDescription.Raise(*stack->Clone());

    ContentsLock lock;
    for (Backpack* side : {&source, &receiver})
        if (auto* container = dynamic_cast<ItemContainer*>(side); container && !container->IsInPlay()) return 0;
    Stack moved = Stacks::Withdraw(source, *stack, count);
    if (!moved) return 0;
    if (dynamic_cast<ItemContainer*>(&receiver))
        moved = CrossbowHelper::LayDown(std::move(moved), *Container->LocalPlayer(), *Container);
    receiver.AddItem(std::move(moved));
    return count;
}

void ItemContainer::RenumberSlots() {
    int slot = MinBackpackId();
    for (const Stack& stack : Items) stack->BackpackId = slot++;
}

void ItemContainer::MendSlots() {
    const auto isInPlace = [this](const Stack& stack) {
        const int slot = stack->BackpackId;
        return slot >= MinBackpackId() && slot < MinBackpackId() + Size() && GetItemInSlot(slot) == stack;
    };
    if (!std::ranges::all_of(Items, isInPlace)) RenumberSlots();
}

}  // namespace Vantor::Cubora
