/*
 * Cooks food in four slots and drops it as an item when it is done or the fire goes out. Food
 * comes in through Lay for the player here and LayOn for a friend; OnTick finds what is finished,
 * and CleanSlot decides whether this device drops it. Every change of a slot passes through
 * SetSlot, which also updates the view, and every later change of the fire through SetLit. The
 * view belongs to the main thread and is made only when needed.
 */
#include "tileentities/Campfire.h"

#include <algorithm>

#include "common/Vector3iExtension.h"
#include "crafting/CraftManager.h"
#include "entities/ai/IDropManager.h"
#include "frame/RandomManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/DropableItem.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "network/transport/RelayNetwork.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "tileentities/CampfireView.h"
#include "tileentities/ContentsLock.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

// Ticks that a finished meal waits at most for word of who got it.
constexpr int64_t LongestWait = 200;

void Campfire::Init(bool lit, const Slots& slots) {
    ContentsLock lock;
    // What a host tells of it may be older than its block.
    const BlockData cell = Cell();
    _lit = cell.ItemId() == ItemId::Campfire ? cell.AdditionalData() == 0 : lit;
    for (size_t i = 0; i < _slots.size(); i++) {
        Slot stored = CraftManager::Instance().CanCookOnCampfire(slots[i].Item) ? slots[i] : Slot();
        // The same food already lying there keeps its cook, so that a second Init doesn't change
        // who gets the meal.
        if (_slots[i].Item == stored.Item) stored.Cook = _slots[i].Cook;
        SetSlot(i, stored);
    }
}

void Campfire::SetSlot(size_t index, const Slot& slot) {
    _slots[index] = slot;
    // Without a view it is enough to store the slot: View() shows all of them when it makes one.
    if (!_view) return;
    ContentsLock::Afterwards(
        [view = _view, index, item = slot.Item] { InvokeInMainThread([=] { view->ShowItem(index, item); }); });
}

// Also after a piston's push.
std::shared_ptr<CampfireView> Campfire::View() {
    ContentsLock lock;
    if (_view) return _view;
    _view = std::make_shared<CampfireView>(*Container, WorldPos());
    // Works on copies, as the slots may change before it runs. Unlike SetSlot it doesn't switch
    // threads, so View() has to be called on the main thread.
    ContentsLock::Afterwards([view = _view, slots = _slots, lit = _lit] {
        for (size_t i = 0; i < slots.size(); i++) view->ShowItem(i, slots[i].Item);
        view->ShowSmoke(lit);
    });
    return _view;
}

void Campfire::Dispose() {
    // Should it come back into play, its first tick looks around anew.
    _mustLookAround = true;
    UnLock();
    if (auto view = std::exchange(_view, nullptr)) InvokeInMainThread([view] { view->Clear(); });
    PlacedTileEntity::Dispose();
}

// --- Cooking

bool Campfire::Use(IPlayerController& playerController) {
    const std::shared_ptr<Item> held = playerController.ItemInHand();
    if (!held || !IsInPlay()) return false;
    // Comes first, so a shovel or food does nothing to a fire that is out.
    if (!_lit) {
        const bool kindles = held->ItemId == ItemId::Flint_and_Steel ||
                             held->ItemProperties.Enchantment.Has(EnchantmentType::FireAspect);
        if (kindles) LitUp(true);
        return kindles;
    }
    if (held->ItemProperties.Tool.ToolType == ToolType::Shovel) {
        Extinguish();
        return true;
    }
    if (CraftManager::Instance().CanCookOnCampfire(held->ItemId)) Lay(playerController, *held);
    return false;
}

void Campfire::Lay(IPlayerController& player, const Item& food) {
    const auto free = std::ranges::find(_slots, ItemId::Air, &Slot::Item);
    if (free == _slots.end()) return;
    if (TileEntityCallbacks* peers = Peers()) peers->SendFood(*this, food, BackpackEventType::Add);
    LayOn(food.ItemId, RelayNetwork::ConnectionId());
    if (Container->GameData()->WorldData.GameType == GameType::Survival)
        player.Backpack().RemoveExactItem(food, 1, true);
}

bool Campfire::LayOn(ItemId food, int64_t cook) {
    ContentsLock lock;
    const auto free = std::ranges::find(_slots, ItemId::Air, &Slot::Item);
    if (free == _slots.end() || !CraftManager::Instance().CanCookOnCampfire(food)) return false;
    // Before SetSlot, which shows the food only if there is a view.
    if (IsInPlay()) View();
    SetSlot(size_t(free - _slots.begin()), {food, Container->EngineEvents()->Time() + COOKING_TIME, cook});
    MarkColumnChanged();
    return true;
}

bool Campfire::TakeOff(ItemId food, int slot) {
    ContentsLock lock;
    const auto holdsIt = [food](const Slot& held) {
        if (held.Item == ItemId::Air) return false;
        return held.Item == food || CraftManager::Instance().GetCampfireProduct(held.Item)->ItemId == food;
    };
    // The slot named is tried first, held to 0 to 3; if it has no such food, the first slot that
    // does is used.
    auto held = _slots.begin() + std::clamp(slot, 0, int(MAX_COOKING_CAPACITY) - 1);
    if (!holdsIt(*held)) held = std::ranges::find_if(_slots, holdsIt);
    if (held == _slots.end()) return false;
    Clear(size_t(held - _slots.begin()));
    return true;
}

void Campfire::Clear(size_t index) {
    ContentsLock lock;
    SetSlot(index, {});
    MarkColumnChanged();
}

void Campfire::Restore(const Slots& slots) {
    ContentsLock lock;
    for (size_t i = 0; i < _slots.size(); i++) SetSlot(i, slots[i]);
}

// One that is out holds food as it comes from a file; what was done by then comes off all the same. And friends lay
// some on it before they know.
void Campfire::OnTick(int64_t tick) {
    if (!IsInPlay()) return;
    // Read and cleared in one step, so a change that another thread reports during this tick still
    // counts in the next.
    const bool looksAround = _mustLookAround.exchange(false), isShared = Peers();
    for (size_t i = 0; i < _slots.size(); i++) {
        if (_slots[i].Item == ItemId::Air) continue;
        if (tick < _slots[i].FinishTick) {
            if (isShared && !_lit) CleanSlot(i, ItemSet::GetItemClone(_slots[i].Item, 0, 1));
        } else if (isShared || _lit || looksAround) {
            CleanSlot(i, CraftManager::Instance().GetCampfireProduct(_slots[i].Item));
        }
    }
    // Last, since it may put the fire out, and then food falls raw: what is done has to come off
    // before.
    if (looksAround) LookAround();
}

std::vector<std::shared_ptr<Item>> Campfire::Contents() const {
    std::vector<std::shared_ptr<Cubora::Item>> food;
    for (size_t i = 0; i < _slots.size(); i++)
        if (_slots[i].Item != ItemId::Air)
            food.emplace_back(ItemSet::GetItemClone(_slots[i].Item, 0, 1))->BackpackId = int(i);
    return food;
}

void Campfire::DropCookingItems() {
    for (size_t i = 0; i < _slots.size(); i++)
        if (_slots[i].Item != ItemId::Air) CleanSlot(i, ItemSet::GetItemClone(_slots[i].Item, 0, 1));
}

void Campfire::CleanSlot(size_t index, std::shared_ptr<Item> item) {
    if (!IsInPlay()) return;
    if (TileEntityCallbacks* peers = Peers()) {
        const Slot& slot = _slots[index];
        const int64_t waiting = TicksOfWaiting(slot);
        // Where somebody else gets the meal, it stays in its slot until TakeOff removes it. After
        // 200 ticks of waiting it is cleared here without a drop.
        if (!peers->GetsMeal(slot.Cook, waiting, WorldPos())) {
            if (waiting > LongestWait) Clear(index);  // who gets it tells so, or is a stranger's game
            return;
        }
        item->BackpackId = int(index);
        peers->SendFood(*this, *item, BackpackEventType::Remove);
    }
    View();
    Clear(index);
    const auto dropped =
        Container->DropManager()->Drop(Utils::ToV3(WorldPos()), std::move(item), DropType::InstantPlace);
    if (!dropped) return;
    Engine::Vector3 leap =
        Engine::Vector3{RandomManager::NextFloat() - 0.5f, 0, RandomManager::NextFloat() - 0.5f}.Normalised();
    // Set after normalising, so the sideways part keeps length 1 in whatever direction it goes.
    leap.y = (RandomManager::NextFloat() + 1) * 0.5f;
    dropped->Jump(leap, RandomManager::NextFloat(2, 3));
}

// Since it is done, or lay on a fire that was out.
int64_t Campfire::TicksOfWaiting(const Slot& slot) const {
    const int64_t now = Container->EngineEvents()->Time();
    // Food laid at 1000 is due at 1600. If the fire went out at 1300 and it is 1350 now, it has
    // waited 50 ticks, not 350.
    return now - (now >= slot.FinishTick ? slot.FinishTick : std::max(slot.FinishTick - COOKING_TIME, _wentOut));
}

// --- The fire

void Campfire::LitUp(bool changeAdditionalData) {
    if (!_lit && IsInPlay() && !IsWaterlogged()) SetLit(true, changeAdditionalData);
}

void Campfire::Extinguish() {
    if (!_lit || !IsInPlay()) return;
    // Before the food drops, because TicksOfWaiting counts from _wentOut. With an older value,
    // food laid 500 ticks ago would already be past LongestWait and vanish on devices that don't
    // get it.
    SetLit(false, true);
    DropCookingItems();
}

void Campfire::SetLit(bool lit, bool changeAdditionalData) {
    {
        ContentsLock lock;
        _lit = lit;
        if (!lit) _wentOut = Container->EngineEvents()->Time();
    }
    View()->ShowSmoke(lit);
    BlockData cell = Cell();
    cell.SetAdditionalData(lit ? 0 : 1);
    // By now _lit agrees with the cell, so an UpdateData that follows finds nothing to do.
    if (changeAdditionalData && cell.ItemId() == ItemId::Campfire) SetCell(cell);
}

// --- Its surroundings

bool Campfire::Minds(Vector3i cell) const {
    const Vector3i way = cell - WorldPos();
    // Looks up to 25 blocks above even where smoke rises only 10, so it need not know about the
    // hay bale.
    return IsNeighbor(cell, WorldPos()) || (way.x == 0 && way.z == 0 && way.y > 0 && way.y <= SIGNAL_SMOKE_HEIGHT);
}

void Campfire::UpdateData(const BlockData& cell) {
    const bool lit = cell.AdditionalData() == 0;
    // The cell already says so and isn't written again. Food is left to OnTick, which drops it
    // from an unlit fire in a shared world.
    if (lit != _lit && IsInPlay()) SetLit(lit, false);
}

void Campfire::LookAround() {
    if (IsWaterlogged()) Extinguish();
    View()->SetSmokeHeight(ActualSmokeHeight());
    CheckCollider();
}

bool Campfire::IsWaterlogged() const {
    return std::ranges::any_of(Vector3i::Directions6, [this](Vector3i step) {
        // The four sides and the cell above count, water below doesn't.
        return step.y >= 0 && CellOf(WorldPos() + step).ItemId() == ItemId::Flowing_Water;
    });
}

int Campfire::ActualSmokeHeight() const {
    return CellOf(Down(WorldPos())).ItemId() == ItemId::Hay_Bale ? SIGNAL_SMOKE_HEIGHT : SMOKE_HEIGHT;
}

// Smoke finds its way around a block right above the fire.
void Campfire::CheckCollider() {
    const int top = ActualSmokeHeight();
    const auto isOpen = [this](int height) {
        const BlockData cell = CellOf(WorldPos() + Vector3i(0, height, 0));
        return cell.ItemId() == ItemId::Void || !BlockOf(cell).IsCollider();
    };
    // With top at 10 and a solid block at 6 it stops at 6, blocked. With nothing in the way it
    // ends at 11, which is not blocked.
    int height = 2;
    while (height <= top && isOpen(height)) height++;
    View()->StopSmokeAt(height, height <= top);
}

}  // namespace Vantor::Cubora
