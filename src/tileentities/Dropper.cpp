/*
 * Sends single items out of a dropper's face and moves items between it and a player's backpack.
 * Eject picks a stack, passes on a copy of one item, then takes one from the stack itself. The
 * copy goes into a container in front that has room, or else is thrown into the world.
 */
#include "tileentities/Dropper.h"

#include "common/Vector3iExtension.h"
#include "entities/ai/IDropManager.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "player/IPlayerController.h"
#include "player/ItemHandling.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemSignalCalculator.h"
#include "tileentities/Stacks.h"

namespace Vantor::Cubora {

Vector3i Dropper::FacePoint() const {
    return Shift(WorldPos(), _faceDirection);
}

UIElement Dropper::DefaultUIElement() const {
    return UIElement::DropperHeader;
}

void Dropper::UpdateLevel() {
    SetLevel(ItemSignalCalculator::CalculateDropperLikeSignal(*this));
}

void Dropper::PutToDropper(IPlayerController& player, const Item& item, int count) {
    // All or nothing at this point: with fewer than count items of that id in the backpack, no
    // swap is tried.
    if (player.Backpack().ItemAvailable(item.ItemId) >= count) SwapItem(item, player.Backpack(), *this, count);
}

void Dropper::CheckItem(IPlayerController& player, const Item& item, int count) {
    if (ItemAvailable(item.ItemId) >= count) SwapItem(item, *this, player.Backpack(), count);
}

void Dropper::Eject() {
    // Held from choice to decrease, so that the chosen stack and the one that shrinks belong to
    // the same state of the contents.
    ContentsLock lock;
    const Stack stack = SelectItem();
    if (!stack) return;
    EjectItem(*stack);
    DecreaseItemCount(stack);
}

Dropper::Stack Dropper::SelectItem() const {
    if (Items.empty() || !IsInPlay() || !ColumnOf(FacePoint())) return nullptr;
    // The draw is among stacks, not items: a stack of 64 is as likely as a stack of 1.
    return Items[size_t(RandomManager::Next(int(Items.size())))];
}

void Dropper::EjectItem(const Item& stack) {
    Stack one = Stacks::Copy(stack, 1);
    const auto receiver = Container->TileEntityManager()->GetContainer(PlaceOf(FacePoint()));
    if (receiver && Helper::CanSwapCount(*one, *receiver) > 0) return receiver->AddItem(std::move(one));
    // The throw waits until the contents lock is released. It captures values instead of this, so
    // it doesn't depend on the dropper still being there.
    ContentsLock::Afterwards([container = Container, one, from = WorldPos(), towards = _faceDirection] {
        container->DropManager()->Drop(Utils::ToV3(from), one, DropType::Throw, {}, false, Utils::ToV3(towards));
    });
}

void Dropper::DecreaseItemCount(const Stack& stack) {
    ContentsLock lock;
    // The parameter may refer to an element of Items, which the erase below would pull away. This
    // copy keeps the item alive for the event.
    const Stack held = stack;
    if (std::ranges::find(Items, held) == Items.end()) return;
    held->SetStackCount(held->StackCount() - 1);
    if (held->StackCount() < 1) std::erase(Items, held);
    MarkColumnChanged();
    OnUpdateItem.Raise(held);
}

}  // namespace Vantor::Cubora
