/*
 * Stores the items of a chest and keeps the two halves of a double chest in step. Each half has
 * its own slots and a weak link to the other, and which one is primary is worked out from
 * positions and facing, not stored. Counting, moving items, signal level and lid all go through
 * that link, so both halves must be linked or split together. Contents and pairing are handled
 * under the ContentsLock, while the lid is worked out from the cells and entities above and then
 * set on both halves.
 */
#include "tileentities/Chest.h"

#include "common/Vector3iExtension.h"
#include "entities/Entity.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/IPlayerController.h"
#include "player/ItemHandling.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/ItemSignalCalculator.h"
#include "tileentities/Stacks.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

// --- Its slots

void Chest::AddItem(Stack item, AddOptions options) {
    ContentsLock lock;
    // Callers may count slots from 0 in either half: slot 5 of a secondary half becomes 5 + 27 =
    // 32, while 32 itself stays as it is.
    if (options.backpackId != AddOptions::AnySlot && options.backpackId < MinBackpackId())
        options.backpackId += SlotCount;
    ItemContainer::AddItem(std::move(item), options);
}

void Chest::FillUpChest(const std::vector<Stack>& items) {
    for (const Stack& item : items)
        if (item) AddItem(item, {.sendToNetwork = false});
}

void Chest::UpdateLevel() {
    SetLevel(ItemSignalCalculator::CalculateChestSignal(*this));
    if (const auto other = DupleNeighbor()) other->SetLevel(Level());
}

void Chest::InvokeOnChange() {
    ContentsLock lock;
    ItemContainer::InvokeOnChange();
    // Calling InvokeOnChange on the other half would come straight back here, without end.
    if (const auto other = DupleNeighbor()) other->RaiseOnChange();
}

// --- Both halves

std::vector<Chest::Stack> Chest::AllChestItems() const {
    ContentsLock lock;
    std::vector<Stack> all = Items;
    // The other half goes behind the items of a primary and before those of a secondary, so both
    // halves return the same order.
    if (const auto other = DupleNeighbor())
        all.insert(IsPrimary() ? all.end() : all.begin(), other->Items.begin(), other->Items.end());
    return all;
}

int Chest::ItemAvailable(ItemId itemId) const {
    ContentsLock lock;
    const auto other = DupleNeighbor();
    // The qualified call counts one half alone; the virtual one would count this half again and
    // never return.
    return Backpack::ItemAvailable(itemId) + (other ? other->Backpack::ItemAvailable(itemId) : 0);
}

void Chest::PutToChest(IPlayerController& player, const Item& item, int count) {
    if (player.Backpack().ItemAvailable(item.ItemId) < count) return;
    const Stack wanted = item.Clone();
    // The second half is asked for what the first didn't take: of 10 items with 6 swapped into the
    // primary, 4 are left for the secondary.
    for (const auto& half : Halves())
        if (half) count -= SwapItem(*wanted, player.Backpack(), *half, count);
}

void Chest::CheckItem(IPlayerController& player, const Item& item, int count) {
    // Slots from 27 up belong to the second half, which is null for a single chest; then nothing
    // is moved.
    const auto source = Halves()[item.BackpackId < SlotCount ? 0 : 1];
    if (source && ItemAvailable(item.ItemId) >= count) SwapItem(item, *source, player.Backpack(), count);
}

void Chest::CheckNeighbour() {
    if (Peers()) return;  // two players who open it would both do it
    ContentsLock lock;
    const auto [primary, secondary] = Halves();
    if (secondary && primary->IsInPlay() && secondary->IsInPlay()) PutToPrimary(*primary, *secondary);
}

void Chest::PutToPrimary(Chest& primary, Chest& neighbor) {
    // Goes through a copy of the list, since withdrawing may remove stacks from the original. Only
    // as many items as the primary has room for are withdrawn.
    for (const Stack& stack : std::vector(neighbor.Items))
        if (Stack moved = Stacks::Withdraw(neighbor, *stack, Helper::CanSwapCount(*stack, primary)))
            primary.AddItem(std::move(moved));
}

// --- Pairing

Vector3i Chest::StepToSecondary(Direction facing) {
    switch (facing) {
        case Direction::South: return {1, 0, 0};
        case Direction::East: return {0, 0, 1};
        case Direction::North: return {-1, 0, 0};
        case Direction::West: return {0, 0, -1};
        default: return {};
    }
}

bool Chest::IsPrimary() const {
    const auto other = DupleNeighbor();
    // Facing south the step is +1 in x: with the other half at x = 4 and this one at x = 5, 4 + 1
    // = 5 makes this the secondary. A single chest counts as primary.
    return !other || other->WorldPos() + StepToSecondary(FaceDirection) != WorldPos();
}

std::array<std::shared_ptr<Chest>, 2> Chest::Halves() {
    ContentsLock lock;
    if (IsPrimary()) return {Shared(this), DupleNeighbor()};
    return {DupleNeighbor(), Shared(this)};
}

void Chest::MakeDuple(const std::shared_ptr<Chest>& neighbor) {
    _dupleNeighbor = neighbor;
    // The link has to be set by now, because IsPrimary and the first slot number depend on it. A
    // secondary half moves from slots 0 to 26 to 27 to 53.
    if (!IsPrimary()) RenumberSlots();
    // One blocked half shuts both. This is read before either lid is set, so the first change
    // can't affect the second.
    const bool closed = Closed() || neighbor->Closed();
    neighbor->SetClosed(closed);
    SetClosed(closed);
    UpdateLevel();
}

void Chest::MakeSingle() {
    // Must come first: without the link the first slot is 0 again, and the renumbering goes by
    // that. The other half needs a call of its own.
    _dupleNeighbor.reset();
    RenumberSlots();
    SetInteractPlayerController(nullptr);
    UpdateLevel();
    ScheduleUpdateClosed();
}

// Its manager split it from its other half as it let go.
void Chest::Move(Vector3i newPos) {
    ItemContainer::Move(newPos);
    _forcedSingle = true;
    ScheduleUpdateClosed();
}

// --- The lid

bool Chest::IsPreventOpen(Vector3i pos) const {
    for (const Entity* entity : Container->SpawnManager()->Entities())
        if (entity->Id() == EntityId::Ocelot && Utils::ToV3i(entity->Position()) == pos) return true;
    const BlockData cell = CellOf(pos);
    // Solid blocks shut the lid, except stairs and the kinds listed here.
    return cell.ItemId() != ItemId::Void && BlockOf(cell).IsCollider() && !Is::Stairs(cell.ItemId()) &&
           !Is::OneOf(cell.ItemId(), ItemId::Glass, ItemId::Sticky_Piston, ItemId::Piston, ItemId::Chest, ItemId::Ice,
                      ItemId::Enchantment_Table, ItemId::Hopper, ItemId::Packed_Ice);
}

bool Chest::GetClosed() {
    const auto [primary, secondary] = Halves();
    return IsPreventOpen(Up(primary->WorldPos())) || (secondary && IsPreventOpen(Up(secondary->WorldPos())));
}

void Chest::UpdateClosed() {
    // Looks at the world before taking the lock for the halves, which are fetched again below in
    // case the pairing has changed since.
    const bool closed = GetClosed();
    ContentsLock lock;
    for (const auto& half : Halves())
        if (half) half->SetClosed(closed);
}

void Chest::ScheduleUpdateClosed() {
    if (!_closeable) return;
    // The weak pointer lets a chest that is removed before its turn go, and one out of play is
    // left alone.
    ScheduleToMainThread([chest = std::weak_ptr(Shared(this))] {
        if (const auto self = chest.lock(); self && self->IsInPlay()) self->UpdateClosed();
    });
}

void Chest::SetClosed(bool closed) {
    // Listeners hear of a real change only, and a chest that isn't closeable keeps its flag
    // untouched.
    if (_closeable && std::exchange(_closed, closed) != closed) InvokeOnChange();
}

}  // namespace Vantor::Cubora
