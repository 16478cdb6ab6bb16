#include "network/p2p/SharedBlocks.h"

#include <algorithm>
#include <utility>

#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockMeaning.h"
#include "world/generation/GeneratorClientRemote.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Nothing where the column isn't loaded.
static std::optional<BlockData> Standing(Vector3iD place) {
    const BlockDataPosition cell = IServiceLocator::Current().World()->CellAt(place);
    return cell.Chunk ? std::optional(cell.BlockData()) : std::nullopt;
}

// --- What this device does

void SharedBlocks::OnChanged(Vector3iD place, const BlockData& before) {
    std::lock_guard lock(_lock);
    _own.try_emplace(place, Own{before, before}).first->second.IsNew = true;
    if (_landing && ThreadProcessor::IsInMainThread()) _bonds.emplace_back(*_landing, place);
}

void SharedBlocks::Hold(Vector3iD from, const BlockData& block) {
    std::lock_guard lock(_lock);
    Own& own = _own.try_emplace(from, Own{block, block}).first->second;
    own.IsNew = true;
    own.Falling++;
}

bool SharedBlocks::IsStillThere(Vector3iD from, const BlockData& block) const {
    std::lock_guard lock(_lock);
    const auto own = _own.find(from);
    return own == _own.end() || own->second.OnTheWay > 0 || !Helper::IsSameKind(own->second.Told, block) ||
           Helper::IsSameKind(own->second.Ordered, own->second.Told);
}

SharedBlocks::Landing::Landing(SharedBlocks& blocks, Vector3iD from) : _blocks(blocks) {
    std::lock_guard lock(blocks._lock);
    if (const auto own = blocks._own.find(from); own != blocks._own.end()) own->second.Falling--;
    blocks._landing = from;
}
SharedBlocks::Landing::~Landing() {
    std::lock_guard lock(_blocks._lock);
    _blocks._landing.reset();
}

void SharedBlocks::OnGot(Vector3iD place, const Stacks& loot) {
    Stacks copies;
    for (const auto& stack : loot)
        if (stack && stack->StackCount() > 0) copies.push_back(stack->Clone());
    if (!copies.empty()) _stakes.push_back({.Place = _landing.value_or(place), .Got = std::move(copies)});
}

void SharedBlocks::OnPaid(const std::vector<Vector3iD>& places, std::shared_ptr<Item> paid) {
    if (places.empty()) return;
    if (paid) _stakes.push_back({.Place = places[0], .Paid = {std::move(paid)}});
    std::lock_guard lock(_lock);
    for (size_t i = 1; i < places.size(); i++) _bonds.emplace_back(places[0], places[i]);
}

void SharedBlocks::OnceItHolds(Vector3iD place, std::function<void()> then) {
    _stakes.push_back({.Place = place, .Then = std::move(then)});
}

// --- Telling it

std::vector<SharedBlocks::Places> SharedBlocks::TakeNewGroups() {
    std::lock_guard lock(_lock);
    std::unordered_map<Vector3iD, Vector3iD> leaders;
    for (const auto& [place, own] : _own)
        if (own.IsNew) leaders[place] = place;
    const auto leaderOf = [&](Vector3iD place) {
        while (leaders.at(place) != place) place = leaders.at(place);
        return place;
    };
    for (const auto& [a, b] : _bonds)
        if (leaders.contains(a) && leaders.contains(b)) leaders[leaderOf(b)] = leaderOf(a);
    std::unordered_map<Vector3iD, Places> groups;
    for (const auto& [place, leader] : leaders) groups[leaderOf(place)].push_back(place);

    std::vector<Places> ready;
    for (auto& [leader, places] : groups) {
        if (std::ranges::any_of(places, [this](Vector3iD place) { return _own.at(place).Falling > 0; })) continue;
        for (const Vector3iD& place : places) _own.at(place).IsNew = false;
        ready.push_back(std::move(places));
    }
    std::erase_if(_bonds, [this](const auto& bond) {
        const auto own = _own.find(bond.first);
        return own == _own.end() || !own->second.IsNew;
    });
    return ready;
}

std::vector<SharedBlocks::Deed> SharedBlocks::TakeNews(bool comesBack) {
    std::vector<Deed> news;
    for (const Places& places : TakeNewGroups()) {
        Deed deed;
        for (const Vector3iD& place : places) {
            const std::optional<BlockData> now = Standing(place);
            std::lock_guard lock(_lock);
            Own& own = _own.at(place);
            if (now) deed.Cells.push_back({place, std::exchange(own.Told, *now), *now});
            if (now && comesBack)
                own.OnTheWay++;
            else if (own.OnTheWay == 0 && !own.IsNew)
                _own.erase(place);
        }
        if (!deed.Cells.empty()) news.push_back(std::move(deed));
    }
    PlaceStakes(news);
    return news;
}

void SharedBlocks::PlaceStakes(std::vector<Deed>& news) {
    if (_stakes.empty()) return;
    std::unordered_map<Vector3iD, Deed*> latest;
    const auto note = [&](std::vector<Deed>& deeds) {
        for (Deed& deed : deeds)
            for (const Cell& cell : deed.Cells) latest[cell.Place] = &deed;
    };
    std::ranges::for_each(_sent, note);  // what fell out may come a moment after the block was told of
    note(news);
    std::lock_guard lock(_lock);
    std::erase_if(_stakes, [&](Stake& stake) {
        if (const auto own = _own.find(stake.Place); own != _own.end() && own->second.IsNew) return false;
        if (const auto found = latest.find(stake.Place); found != latest.end()) {
            std::ranges::move(stake.Got, std::back_inserter(found->second->Got));
            std::ranges::move(stake.Paid, std::back_inserter(found->second->Paid));
            if (stake.Then) found->second->Then.push_back(std::move(stake.Then));
        }
        return true;
    });
}

std::optional<SharedBlocks::Deed> SharedBlocks::TakePaid(const Item& wanted) {
    const auto stands = [](const Cell& cell) {
        const std::optional<BlockData> now = Standing(cell.Place);
        return Helper::IsSameKind(*cell.Before, cell.After) || (now && Helper::IsSameKind(*now, cell.After));
    };
    const auto takeFrom = [&](std::vector<Deed>& deeds) -> std::optional<Deed> {
        for (Deed& deed : deeds) {
            const auto paid =
                std::ranges::find_if(deed.Paid, [&](const auto& stack) { return Backpack::CanMerge(*stack, wanted); });
            if (paid == deed.Paid.end() || !std::ranges::all_of(deed.Cells, stands)) continue;
            deed.Paid.erase(paid);
            return Deed{deed.Cells, std::exchange(deed.Got, {}), std::exchange(deed.Paid, {})};
        }
        return {};
    };
    // The oldest first, which is out of reach soon.
    if (auto deed = takeFrom(_made)) return deed;
    for (std::vector<Deed>& event : _sent)
        if (auto deed = takeFrom(event)) return deed;
    return {};
}

bool SharedBlocks::IsAhead(Vector3iD place) const {
    std::lock_guard lock(_lock);
    return _own.contains(place);
}

std::optional<BlockData> SharedBlocks::MadeByOthers(Vector3iD place) const {
    std::lock_guard lock(_lock);
    const auto own = _own.find(place);
    return own != _own.end() && own->second.IsOthers ? std::optional(own->second.Ordered) : std::nullopt;
}

bool SharedBlocks::OnceItStands(Vector3iD place, std::function<void()> then) {
    std::lock_guard lock(_lock);
    const auto own = _own.find(place);
    if (own == _own.end() || !own->second.IsOthers) return false;
    own->second.Awaited.push_back(std::move(then));
    return true;
}

bool SharedBlocks::MayBeSecond() const {
    std::lock_guard lock(_lock);
    return std::ranges::any_of(_own, [](const auto& own) { return own.second.IsOthers; });
}

void SharedBlocks::Clear() {
    _stakes.clear();
    _sent.clear();
    _made.clear();
    std::lock_guard lock(_lock);
    _own.clear();
    _bonds.clear();
}

// --- Hearing

std::optional<BlockData> SharedBlocks::Ordered(Vector3iD place) const {
    {
        std::lock_guard lock(_lock);
        if (const auto own = _own.find(place); own != _own.end()) return own->second.Ordered;
    }
    const Chunk2i column = BlockHelper::WorldToChunk2iPosition(place.Pos, place.Dim);
    return GeneratorClientRemote::IsAwaited(column) ? std::nullopt : Standing(place);
}

// What isn't loaded is judged when it comes, and so is land that a guest is sent anew.
bool SharedBlocks::Holds(const Deed& deed) const {
    return std::ranges::all_of(deed.Cells, [this](const Cell& cell) {
        const auto known = cell.Before ? Ordered(cell.Place) : std::nullopt;
        return !known || Helper::IsSameKind(*known, *cell.Before);
    });
}

void SharedBlocks::Make(const Deed& deed, bool isOwn, std::vector<Cell>& writes) {
    std::lock_guard lock(_lock);
    for (const Cell& cell : deed.Cells) {
        const auto own = _own.find(cell.Place);
        if (own == _own.end()) {
            writes.push_back(cell);
        } else {
            if (!Helper::IsSameKind(own->second.Ordered, cell.After)) own->second.Awaited.clear();
            own->second.Ordered = cell.After;
            own->second.IsOthers = !isOwn;
        }
    }
}

bool SharedBlocks::OnOthers(const Deed& deed, std::vector<Cell>& writes) {
    if (!Holds(deed)) return false;
    Make(deed, false, writes);
    return true;
}

std::vector<SharedBlocks::Deed> SharedBlocks::OnOwnHeard(std::vector<Cell>& writes) {
    _made.clear();
    if (_sent.empty()) return {};  // it was settled before
    std::vector<Deed> deeds = std::move(_sent.front());
    _sent.pop_front();
    _heard++;
    std::vector<Deed> undone;
    for (Deed& deed : deeds) {
        const bool holds = Holds(deed);
        if (holds) Make(deed, true, writes);
        for (const Cell& cell : deed.Cells) {
            std::lock_guard lock(_lock);
            const auto found = _own.find(cell.Place);
            if (found == _own.end()) continue;
            Own& own = found->second;
            own.OnTheWay--;
            own.IsOthers |= !holds;
            if (own.OnTheWay > 0 || own.IsNew || own.Falling > 0) continue;
            if (own.IsOthers) {
                writes.push_back({cell.Place, {}, own.Ordered});
                std::ranges::move(own.Awaited, std::back_inserter(_awaited));
            }
            _own.erase(found);
        }
        (holds ? _made : undone).push_back(std::move(deed));
    }
    return undone;
}

}  // namespace Vantor::Cubora
