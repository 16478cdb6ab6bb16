/*
 * Moves items from above into its slots and on through its face. Pull draws from a connected
 * container, Suck takes lying items when none is connected, and Push hands on one item. Each keeps
 * its own last tick and does nothing until the delay has passed. The neighbours are cached as
 * pipes in _in and _out; Update and ResetPipes only mark a side stale, and Connection looks it up
 * at the next move.
 */
#include "tileentities/Hopper.h"

#include "common/Vector3iExtension.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/DropableItem.h"
#include "player/ItemHandling.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/Stacks.h"
#include "tileentities/pipes/HopperPipes.h"
#include "world/blocks/Is.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

Hopper::Hopper(IServiceLocator& container, Vector3i position, std::string blockName, Direction face)
    : Dropper(container, position, std::move(blockName)) {
    SetFaceDirection(face);
    // The first move of each sort waits a full delay from construction.
    _lastPullTick = _lastPushTick = _lastSuckTick = container.EngineEvents()->Time();
}

UIElement Hopper::DefaultUIElement() const {
    return UIElement::HopperHeader;
}

void Hopper::OnPlaced(int16_t dimension) {
    Dropper::OnPlaced(dimension);
    ResetPipes();
}

void Hopper::UpdateData(const BlockData& cell) {
    Dropper::UpdateData(cell);
    ResetPipes();
}

void Hopper::Move(Vector3i newPos) {
    Dropper::Move(newPos);
    // Connect also clears IsStale, so neither side is looked up again until ResetPipes or Update
    // asks for it.
    _in.Connect(nullptr);
    _out.Connect(nullptr);
}

// --- Its work

// The clock may have been set back.
bool Hopper::IsDue(int64_t tick, int64_t last) const {
    // With a delay of 8 and a last move at tick 100, it is due from 108 on, and also at 99 or
    // earlier.
    return _enable && (tick >= last + HopperDelay() || tick < last);
}

void Hopper::RestartPushDelay() {
    SetPushDelay(Container->EngineEvents()->Time());
}

void Hopper::Push(int64_t tick) {
    ContentsLock lock;
    if (!IsDue(tick, _lastPushTick) || Items.empty() || !IsInPlay()) return;
    const Pipe pipe = BackpackToPush();
    if (!pipe) return;
    for (const Stack& stack : Items) {
        // The stacks are offered in order, and a refused one makes way for the next. The delay
        // restarts only on success, so a blocked hopper tries again at the next call.
        if (!pipe->AddItem(Stacks::Copy(*stack, 1))) continue;
        _lastPushTick = tick;
        DecreaseItemCount(stack);
        return InvokeOnChange();
    }
}

void Hopper::Pull(int64_t tick) {
    ContentsLock lock;
    if (!IsDue(tick, _lastPullTick) || !IsInPlay()) return;
    const Pipe pipe = BackpackToPull();
    Stack item = pipe && pipe->CanGetItems() ? pipe->GetItem() : nullptr;
    // All or nothing: the whole stack must fit before the source is touched.
    if (!item || Helper::CanSwapCount(*item, *this) < item->StackCount()) return;
    // The push delay restarts too, so that what was just pulled rests here before it is handed on.
    _lastPullTick = _lastPushTick = tick;
    // Must precede AddItem, which the pointer is moved into.
    pipe->RemoveItem(*item);
    AddItem(std::move(item));
}

bool Hopper::Catches(Vector3i cell) const {
    const Vector3i above = Up(WorldPos());
    // A slab lifts items by one cell: a hopper at height 10 catches at 11, and at 12 if a slab
    // fills 11.
    return cell == above || (cell == Up(above) && Is::Slab(CellOf(above).ItemId()));
}

bool Hopper::Suck(int64_t tick, DropableItem& item) {
    ContentsLock lock;
    if (!IsDue(tick, _lastSuckTick) || !IsInPlay() || !item.IsInPlay() || BackpackToPull()) return false;
    // Of 10 items with room for 6, 6 are taken, 4 stay lying and the result is false.
    const int fitting = Helper::CanSwapCount(item, *this), rest = item.StackCount() - fitting;
    if (fitting < 1 || !Catches(Utils::ToV3i(item.ItemPosition()))) return false;
    _lastSuckTick = tick;
    AddItem(Stacks::Copy(item, fitting));
    // What has no items isn't saved.
    item.SetStackCount(rest);
    // The captured pointer keeps the item alive until it is disposed of.
    if (rest == 0) ContentsLock::Afterwards([gone = item.shared_from_this()] { gone->Dispose(); });
    return rest == 0;
}

// --- Its connections

bool Hopper::IsConnectingToHopper(ItemId item) {
    // The same blocks for which GetPipe has a case; the two lists must stay in step.
    return Is::OneOf(item, ItemId::Dispenser, ItemId::Chest, ItemId::Furnace, ItemId::Burning_Furnace,
                     ItemId::Brewing_stand, ItemId::Dropper, ItemId::Hopper);
}

template <class PipeKind>
static Hopper::Pipe PipeIfThere(auto target, auto... how) {
    return target ? std::make_shared<PipeKind>(std::move(target), how...) : nullptr;
}

Hopper::Pipe Hopper::GetPipe(ItemId itemId, Vector3i pos) const {
    ITileEntityManager& tiles = *Container->TileEntityManager();
    const Vector3iD place = PlaceOf(pos);
    switch (itemId) {
        case ItemId::Dispenser: return PipeIfThere<ContainerPipe>(tiles.GetDispenser(place), true);
        case ItemId::Dropper: return PipeIfThere<ContainerPipe>(tiles.GetDropper(place), true);
        case ItemId::Hopper: return PipeIfThere<ContainerPipe>(tiles.GetHopper(place), false);
        case ItemId::Chest: return PipeIfThere<ChestPipe>(tiles.GetChest(place));
        case ItemId::Furnace:
        case ItemId::Burning_Furnace: return PipeIfThere<FurnacePipe>(tiles.GetFurnace(place), FaceDirection());
        case ItemId::Brewing_stand: return PipeIfThere<BrewingPipe>(tiles.GetBrewingStand(place), FaceDirection());
        default: return nullptr;
    }
}

// A side whose column isn't there stays stale until it is.
const Hopper::Pipe& Hopper::Connection(Side& side, Vector3i pos) {
    // Drops a pipe whose container is gone or no longer stands in that cell, such as a cart that
    // rolled on.
    if (side.Pipe && (!side.Pipe->IsConnected() || side.Pipe->WorldPos() != pos)) {
        side.Pipe = nullptr;
        side.IsStale = true;
    }
    if (side.IsStale && ColumnOf(pos)) {
        // Cleared before the lookup, so that a change reported by another thread meanwhile marks
        // the side again instead of being lost.
        side.IsStale = false;
        // Without a container in the cell, a cart that stands there stays connected.
        if (Pipe found = GetPipe(CellOf(pos).ItemId(), pos)) side.Pipe = std::move(found);
    }
    return side.Pipe;
}

const Hopper::Pipe& Hopper::BackpackToPull() {
    return Connection(_in, Up(WorldPos()));
}

const Hopper::Pipe& Hopper::BackpackToPush() {
    return Connection(_out, FacePoint());
}

void Hopper::Update(Vector3i worldPos, Pipe pipe) {
    if (worldPos == Up(WorldPos()))
        _in.Connect(std::move(pipe));
    else if (worldPos == FacePoint())
        _out.Connect(std::move(pipe));
}

void Hopper::Update(Vector3i worldPos) {
    // Touches only the atomic flag, because the pipe itself is a plain pointer that a move may be
    // using.
    if (worldPos == Up(WorldPos())) _in.IsStale = true;
    if (worldPos == FacePoint()) _out.IsStale = true;
}

}  // namespace Vantor::Cubora
