#include "network/p2p/SharedBlocks.h"

#include <algorithm>
#include <utility>

#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "network/p2p/Belongings.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"

namespace Vantor::Cubora {

// With the plant in a pot.
static bool IsSameKind(const BlockData& a, const BlockData& b) {
    return a.ItemId() == b.ItemId() && a.DecorId() == b.DecorId() &&
           (a.ItemId() != ItemId::Flower_Pot_Block || a.AdditionalData() == b.AdditionalData());
}

// --- Deeds

void SharedBlocks::OnDug(Vector3iD place, const BlockData& block, const Stacks& loot) {
    if (_isSettling) return;
    Stacks copies;
    for (const auto& stack : loot)
        if (stack && stack->StackCount() > 0) copies.push_back(stack->Clone());
    if (!copies.empty()) _deeds.push_back({Kind::Dug, {{place, block, {}}}, std::move(copies)});
}

void SharedBlocks::OnBuilt(std::vector<Cell> cells, std::shared_ptr<Item> paid) {
    _deeds.push_back({Kind::Built, std::move(cells), {std::move(paid)}});
}

void SharedBlocks::OnSent(Vector3iD place, int64_t event) {
    for (Deed& deed : _deeds)
        if (deed.Event == 0 && deed.Cells[0].Place == place) deed.Event = event;
}

void SharedBlocks::OnAllSent() {
    std::erase_if(_deeds, [](const Deed& deed) { return deed.Event == 0; });
}

void SharedBlocks::Clear() {
    _deeds.clear();
    _found.clear();
}

bool SharedBlocks::HasDeedAt(const std::vector<Cell>& cells) const {
    return std::ranges::any_of(_deeds, [&](const Deed& deed) {
        return std::ranges::find_first_of(deed.Cells, cells, {}, &Cell::Place, &Cell::Place) != deed.Cells.end();
    });
}

// --- Settling

void SharedBlocks::OnOthers(Vector3iD place, const BlockData& now) {
    if (!_deeds.empty() && HasDeedAt({{place, {}, {}}})) _found[place] = now;
}

std::vector<SharedBlocks::Cell> SharedBlocks::OnOwn(int64_t event, const std::vector<Vector3iD>& places) {
    std::vector<Cell> returned;
    _isSettling = true;
    while (!_deeds.empty() && _deeds[0].Event != 0 && _deeds[0].Event <= event) {
        Deed deed = std::move(_deeds[0]);
        _deeds.erase(_deeds.begin());
        const std::vector<Cell> cells = deed.Cells;
        switch (deed.What) {
            case Kind::Dug: SettleDug(deed); break;
            case Kind::Built: SettleBuilt(std::move(deed), returned); break;
            case Kind::Returned: SettleReturned(deed); break;
        }
        for (const Cell& cell : cells) _found.erase(cell.Place);
    }
    _isSettling = false;
    for (const Vector3iD& place : places) _found.erase(place);
    return returned;
}

// Null where it is what he knew.
const BlockData* SharedBlocks::Found(const Cell& cell) const {
    const auto found = _found.find(cell.Place);
    return found == _found.end() || IsSameKind(found->second, cell.Before) ? nullptr : &found->second;
}

void SharedBlocks::DropFound(const Cell& cell) {
    const BlockData* block = Found(cell);
    if (!block || block->ItemId() == ItemId::Air) return;
    IServiceLocator::Current().DropManager()->DropItem(
        cell.Place.Pos,
        BrokenBlock{.ItemId = block->ItemId(), .DecorId = block->DecorId(), .AdditionalData = block->AdditionalData()});
}

void SharedBlocks::SettleDug(const Deed& deed) {
    if (!Found(deed.Cells[0])) return;
    for (const auto& stack : deed.Items) Belongings::TakeBack(*stack, deed.Cells[0].Place.Pos);
    DropFound(deed.Cells[0]);
}

void SharedBlocks::SettleBuilt(Deed deed, std::vector<Cell>& returned) {
    if (std::ranges::none_of(deed.Cells, [this](const Cell& cell) { return Found(cell); })) return;
    if (HasDeedAt(deed.Cells)) {  // it's his by now
        for (const Cell& cell : deed.Cells) DropFound(cell);
        return;
    }
    for (Cell& cell : deed.Cells) {
        const auto found = _found.find(cell.Place);
        cell = {cell.Place, cell.After, found == _found.end() ? cell.Before : found->second};
    }
    returned.insert(returned.end(), deed.Cells.begin(), deed.Cells.end());
    deed.What = Kind::Returned;
    deed.Event = 0;
    _deeds.push_back(std::move(deed));
}

void SharedBlocks::SettleReturned(const Deed& deed) {
    for (const Cell& cell : deed.Cells) DropFound(cell);
    if (Found(deed.Cells[0])) return;  // somebody dug it meanwhile
    IServiceLocator& locator = IServiceLocator::Current();
    for (const auto& stack : deed.Items) Helper::TakeItemToBackpack(*locator.LocalPlayer(), stack, locator);
}

}  // namespace Vantor::Cubora
