/*
 * Keeps three bottles and one ingredient, and turns them into potions over 400 ticks. OnTick, or
 * Init for the time gone by, asks CanBrewing and then calls Advance, which calls Brew at the end.
 * Players' changes come in through Add and Take, a hopper's through SetByHopper. They hold the
 * ContentsLock and end in OnContentsChanged, so that signal and saved column follow the slots.
 */
#include "tileentities/BrewingStand.h"

#include <algorithm>

#include "crafting/CraftManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "player/ItemHandling.h"
#include "services/FirebaseAnalyticsController.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/ItemSignalCalculator.h"
#include "tileentities/Stacks.h"

namespace Vantor::Cubora {

// A guest's brew stays at tick 399 for 59 ticks and finishes by itself on the 60th, if nothing has
// changed its slots before.
static constexpr int TicksToHearOfIt = 60;

// --- Brewing

void BrewingStand::Init(State saved) {
    _slots = {saved.LeftBottle, saved.MiddleBottle, saved.RightBottle, saved.Ingredient};
    for (Stack& stack : _slots)
        if (stack && stack->StackCount() < 1) stack = nullptr;
    // At most 399, as Advance tests for exactly one tick before the end and would run past it from
    // 400 on.
    _brewingTick = std::clamp(saved.BrewingTick, 0, TickToBrew - 1);
    _totalTime = Container->EngineEvents()->Time();
    OnContentsChanged();
    // Runs the missed ticks one by one and stops early when no bottle has a recipe left. Saved at
    // brewing tick 100 and loaded 1000 ticks later, a host brews after 300 rounds, then goes on
    // only if the results brew further.
    for (int64_t tick = std::max<int64_t>(saved.TotalTime, 0); tick < _totalTime && CanBrewing(); tick++) Advance();
    UpdateSlots.Raise();
}

void BrewingStand::OnTick(int64_t tick) {
    if (Peers()) SetAdditionalData();
    ContentsLock lock;
    if (!IsInPlay()) return;
    // Stays behind while the stand is out of play, so a state saved then still tells Init where to
    // catch up from.
    _totalTime = tick;
    if (CanBrewing()) Advance();
}

std::shared_ptr<const Item> BrewingStand::ResultOf(BrewingSlot slot) const {
    if (!At(slot) || !Ingredient()) return nullptr;
    for (const auto& recipe : CraftManager::Instance().GetPotionRecipes())
        if (Stacks::AreAlike(*recipe->Ingridient(), *Ingredient()) && recipe->Bottle()->IsSameItem(*At(slot)))
            return recipe->GetOutputItem();
    return nullptr;
}

bool BrewingStand::CanBrewing() const {
    return std::ranges::any_of(BottleSlots, [this](BrewingSlot slot) { return ResultOf(slot) != nullptr; });
}

// At its end a guest's waits to hear what came of the host's: nobody may take what the host hasn't got. Where the host
// is far away, it goes on.
void BrewingStand::Advance() {
    // Callers must have asked CanBrewing first, since Brew uses the ingredient without a null
    // check.
    const bool isDone = _brewingTick + 1 == TickToBrew;
    _ticksAtEnd = isDone ? _ticksAtEnd + 1 : 0;
    if (isDone && _ticksAtEnd < TicksToHearOfIt && Rules::IsGuest(*Container->GameData())) return;
    _brewingTick++;
    BrewingTimeChange.Raise();
    if (_brewingTick < TickToBrew) return;
    Brew();
    BrewingFinished.Raise();
    // Reset only after both events, so their listeners still read 400 from BrewingTick().
    _brewingTick = 0;
}

void BrewingStand::Brew() {
    for (BrewingSlot slot : BottleSlots) {
        const auto result = ResultOf(slot);
        if (!result) continue;
        Slot(slot) = result->Clone();
        FirebaseAnalyticsController::Instance().SendCraft(result.get(), CraftType::Brewing_Stand, 0, {}, "Completed");
    }
    // One piece serves all the bottles, so it is taken after the loop: ResultOf needs it for each
    // of them.
    Ingredient()->SetStackCount(Ingredient()->StackCount() - 1);
    if (Ingredient()->StackCount() < 1) Slot(BrewingSlot::Ingredient) = nullptr;
    OnContentsChanged();
    if (TileEntityCallbacks* peers = IsInPlay() ? Peers() : nullptr) peers->OnBrewed(*this);
}

void BrewingStand::Cancel() {
    _brewingTick = 0;
    FirebaseAnalyticsController::Instance().SendCraft(nullptr, CraftType::Brewing_Stand, 0, {}, "Cancel");
    BrewingCanceled.Raise();
}

// --- Its slots

int BrewingStand::RoomFor(BrewingSlot slot, const Item& item) const {
    if (slot != BrewingSlot::Ingredient) return !At(slot) && item.ItemId == ItemId::Potion ? 1 : 0;
    if (!Ingredient()) return item.MaxStackCount;
    return Stacks::AreAlike(*Ingredient(), item) ? Stacks::Room(*Ingredient()) : 0;
}

void BrewingStand::Add(BrewingSlot slot, IPlayerController* player, const Item& item, int count, bool sendToNetwork) {
    ContentsLock lock;
    // May come to 0, for a bottle slot that is taken or an ingredient of another kind; then
    // nothing leaves the backpack.
    count = std::min(count, RoomFor(slot, item));
    if (count < 1 || (player && !IsInPlay())) return;
    const Stack added = player ? Stacks::Withdraw(player->Backpack(), item, count) : Stacks::Copy(item, count);
    if (!added) return;
    TellPeers(slot, added.get(), count, sendToNetwork);
    if (At(slot))
        At(slot)->SetStackCount(At(slot)->StackCount() + count);
    else
        Slot(slot) = added;
    OnContentsChanged();
    // In a shared world a new item starts the brew over. Alone, a bottle added at tick 399 is
    // finished with the others.
    if (Peers()) Update();
}

void BrewingStand::Take(BrewingSlot slot, IPlayerController* player, bool sendToNetwork) {
    ContentsLock lock;
    if (!At(slot) || (player && !IsInPlay())) return;
    TellPeers(slot, nullptr, 0, sendToNetwork);
    const Stack taken = std::exchange(Slot(slot), nullptr);
    if (player)
        ContentsLock::Afterwards(
            [player, taken, container = Container] { Helper::TakeItemToBackpack(*player, taken, *container); });
    const bool hasBottles = LeftBottle() || MiddleBottle() || RightBottle();
    // Taking the ingredient cancels only a brew under way, taking a bottle only when it was the
    // last.
    if (slot == BrewingSlot::Ingredient ? _brewingTick > 0 : !hasBottles) Cancel();
    OnContentsChanged();
    if (Peers()) Update();
}

void BrewingStand::SetByHopper(BrewingSlot slot, Stack item) {
    ContentsLock lock;
    Slot(slot) = std::move(item);
    OnContentsChanged();
    Update();
}

void BrewingStand::TellPeers(BrewingSlot slot, const Item* item, int count, bool sendToNetwork) {
    // The slot's number goes out as the event type, so the two enums must keep the same numbers
    // for the slots.
    if (TileEntityCallbacks* peers = sendToNetwork ? Peers() : nullptr)
        peers->SendUpdateBrewingStand(*this, item, count, static_cast<BrewingStandEventType>(slot));
}

void BrewingStand::Update() {
    _brewingTick = 0;
    ContentsLock::Afterwards([self = Shared(this)] { self->SetAdditionalData(); });
    UpdateSlots.Raise();
}

void BrewingStand::OnContentsChanged() {
    _level = ItemSignalCalculator::CalculateBrewingStandSignal(*this);
    MarkColumnChanged();
}

void BrewingStand::SetAdditionalData() {
    BlockData cell = Cell();
    if (!IsInPlay() || cell.ItemId() != ItemId::Brewing_stand) return;
    // One bit for each bottle: left and right without the middle give 4 + 1 = 5.
    const auto shown = uint8_t((RightBottle() ? 1 : 0) | (MiddleBottle() ? 2 : 0) | (LeftBottle() ? 4 : 0));
    // OnTick comes here each tick in a shared world; without this the cell would be written every
    // time.
    if (cell.AdditionalData() == shown) return;
    cell.SetAdditionalData(shown);
    const ChangeOutbox::Untold scope(Place());  // each device shows what it holds by then
    SetCell(cell);
}

}  // namespace Vantor::Cubora
