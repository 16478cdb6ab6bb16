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

// Between the host of a world and his guests.
constexpr int64_t TicksBetweenClocks = 20;

void Campfire::Init(bool lit, const Slots& slots) {
    ContentsLock lock;
    _lit = lit;
    const int64_t now = Column() && Peers() ? Container->EngineEvents()->Time() : 0;
    for (size_t i = 0; i < _slots.size(); i++) {
        Slot stored = CraftManager::Instance().CanCookOnCampfire(slots[i].Item) ? slots[i] : Slot();
        // The host's clock may be some ticks away: a meal that is due falls by this device's.
        const Slot& own = _slots[i];
        const int64_t due = own.Item != ItemId::Air ? own.FinishTick - TicksBetweenClocks : stored.FinishTick;
        if (now > 0 && own.Item != stored.Item && now >= due) continue;
        if (own.Item == stored.Item) stored.Cook = own.Cook;
        SetSlot(i, stored);
    }
}

void Campfire::SetSlot(size_t index, const Slot& slot) {
    _slots[index] = slot;
    if (!_view) return;
    ContentsLock::Afterwards(
        [view = _view, index, item = slot.Item] { InvokeInMainThread([=] { view->ShowItem(index, item); }); });
}

// Also after a piston's push.
std::shared_ptr<CampfireView> Campfire::View() {
    ContentsLock lock;
    if (_view) return _view;
    _view = std::make_shared<CampfireView>(*Container, WorldPos());
    ContentsLock::Afterwards([view = _view, slots = _slots, lit = _lit] {
        for (size_t i = 0; i < slots.size(); i++) view->ShowItem(i, slots[i].Item);
        view->ShowSmoke(lit);
    });
    return _view;
}

void Campfire::Dispose() {
    _mustLookAround = true;
    UnLock();
    if (auto view = std::exchange(_view, nullptr)) InvokeInMainThread([view] { view->Clear(); });
    PlacedTileEntity::Dispose();
}

// --- Cooking

bool Campfire::Use(IPlayerController& playerController) {
    const std::shared_ptr<Item> held = playerController.ItemInHand();
    if (!held || !IsInPlay()) return false;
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
    if (TileEntityCallbacks* peers = Peers()) peers->SendFood(*this, food);
    LayOn(food.ItemId, RelayNetwork::ConnectionId());
    if (Container->GameData()->WorldData.GameType == GameType::Survival)
        player.Backpack().RemoveExactItem(food, 1, true);
}

bool Campfire::LayOn(ItemId food, int64_t cook) {
    ContentsLock lock;
    const auto free = std::ranges::find(_slots, ItemId::Air, &Slot::Item);
    if (free == _slots.end() || !CraftManager::Instance().CanCookOnCampfire(food)) return false;
    View();
    SetSlot(size_t(free - _slots.begin()), {food, Container->EngineEvents()->Time() + COOKING_TIME, cook});
    MarkColumnChanged();
    return true;
}

bool Campfire::TakeOff(ItemId food) {
    ContentsLock lock;
    const auto held = std::ranges::find(_slots, food, &Slot::Item);
    if (food == ItemId::Air || held == _slots.end()) return false;
    SetSlot(size_t(held - _slots.begin()), {});
    MarkColumnChanged();
    return true;
}

void Campfire::Restore(const Slots& slots) {
    ContentsLock lock;
    for (size_t i = 0; i < _slots.size(); i++) SetSlot(i, slots[i]);
}

// One that is out holds food only as it comes from a file; what was done by then comes off all the same.
void Campfire::OnTick(int64_t tick) {
    if (!IsInPlay()) return;
    const bool looksAround = _mustLookAround.exchange(false);
    for (size_t i = 0; (_lit || looksAround) && i < _slots.size(); i++)
        if (_slots[i].Item != ItemId::Air && tick >= _slots[i].FinishTick)
            CleanSlot(i, CraftManager::Instance().GetCampfireProduct(_slots[i].Item));
    if (looksAround) LookAround();
}

std::vector<std::shared_ptr<Item>> Campfire::Contents() const {
    std::vector<std::shared_ptr<Cubora::Item>> food;
    for (const Slot& slot : _slots)
        if (slot.Item != ItemId::Air) food.push_back(ItemSet::GetItemClone(slot.Item, 0, 1));
    return food;
}

void Campfire::DropCookingItems() {
    for (size_t i = 0; i < _slots.size(); i++)
        if (_slots[i].Item != ItemId::Air) CleanSlot(i, ItemSet::GetItemClone(_slots[i].Item, 0, 1));
}

void Campfire::CleanSlot(size_t index, std::shared_ptr<Item> item) {
    if (!IsInPlay()) return;
    const int64_t cook = _slots[index].Cook;
    View();
    {
        ContentsLock lock;
        SetSlot(index, {});
    }
    MarkColumnChanged();
    if (TileEntityCallbacks* peers = Peers(); peers && !peers->GetsMeal(cook, *item, WorldPos())) return;
    const auto dropped =
        Container->DropManager()->Drop(Utils::ToV3(WorldPos()), std::move(item), DropType::InstantPlace);
    if (!dropped) return;
    Engine::Vector3 leap =
        Engine::Vector3{RandomManager::NextFloat() - 0.5f, 0, RandomManager::NextFloat() - 0.5f}.Normalised();
    leap.y = (RandomManager::NextFloat() + 1) * 0.5f;
    dropped->Jump(leap, RandomManager::NextFloat(2, 3));
}

// --- The fire

void Campfire::LitUp(bool changeAdditionalData) {
    if (!_lit && IsInPlay() && !IsWaterlogged()) SetLit(true, changeAdditionalData);
}

void Campfire::Extinguish() {
    if (!_lit || !IsInPlay()) return;
    SetLit(false, true);
    DropCookingItems();
}

void Campfire::SetLit(bool lit, bool changeAdditionalData) {
    {
        ContentsLock lock;
        _lit = lit;
    }
    View()->ShowSmoke(lit);
    BlockData cell = Cell();
    cell.SetAdditionalData(lit ? 0 : 1);
    if (changeAdditionalData && cell.ItemId() == ItemId::Campfire) SetCell(cell);
}

// --- Its surroundings

bool Campfire::Minds(Vector3i cell) const {
    const Vector3i way = cell - WorldPos();
    return IsNeighbor(cell, WorldPos()) || (way.x == 0 && way.z == 0 && way.y > 0 && way.y <= SIGNAL_SMOKE_HEIGHT);
}

void Campfire::UpdateData(const BlockData& cell) {
    const bool lit = cell.AdditionalData() == 0;
    if (lit == _lit || !IsInPlay()) return;
    SetLit(lit, false);
    if (!lit) DropCookingItems();
}

void Campfire::LookAround() {
    if (IsWaterlogged()) Extinguish();
    View()->SetSmokeHeight(ActualSmokeHeight());
    CheckCollider();
}

bool Campfire::IsWaterlogged() const {
    return std::ranges::any_of(Vector3i::Directions6, [this](Vector3i step) {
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
    int height = 2;
    while (height <= top && isOpen(height)) height++;
    View()->StopSmokeAt(height, height <= top);
}

}  // namespace Vantor::Cubora
