#include "network/p2p/GuestRecords.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/Belongings.h"
#include "player/Backpack.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

// Seconds. He hears how it ended, and then tells what he has, as he does each second.
constexpr double LongestQuarrel = 2;
// Of one guest, who may never say that he heard of them.
constexpr size_t MostDeeds = 128;

static void Strike(std::vector<ItemData>& inventory, const Item& wanted) {
    int missing = wanted.StackCount();
    for (ItemData& data : inventory) {
        const auto stack = DataMapper::Convert(data);
        if (missing < 1 || !stack || !Backpack::CanMerge(*stack, wanted)) continue;
        const int count = std::min(missing, int(data.StackCount));
        data.StackCount -= count;
        missing -= count;
    }
    std::erase_if(inventory, [](const ItemData& data) { return data.StackCount < 1; });
}

static void AddTo(std::vector<ItemData>& inventory, const Item& item) {
    inventory.push_back(DataMapper::Convert(&item));
    inventory.back().BackpackId = AddOptions::AnySlot;
}

void GuestRecords::Move(std::vector<ItemData>& inventory, const Stacks& gave, const Stacks& got) {
    for (const auto& stack : got) AddTo(inventory, *stack);
    for (const auto& stack : gave) Strike(inventory, *stack);
}

void GuestRecords::OnChange(const std::string& guest) {
    auto& since = _guests[guest].AwaitedSince;
    if (!since) since = Engine::Clock::Stopwatch();
}

void GuestRecords::OnDeed(const std::string& guest, Stacks had, Stacks gets, bool getsMore) {
    OnChange(guest);
    Belongings::Cancel(had, gets);
    Guest& who = _guests[guest];
    const bool isQuarrel = getsMore || !had.empty();
    who.Deeds.push_back({Engine::Clock::Stopwatch(), std::move(had), std::move(gets), isQuarrel});
    who.NewDeeds++;
    if (who.Deeds.size() > MostDeeds) who.Deeds.erase(who.Deeds.begin());
}

bool GuestRecords::HasDeeds(const std::string& guest) const {
    const auto found = _guests.find(guest);
    return found != _guests.end() && !found->second.Deeds.empty();
}

void GuestRecords::OnRecord(const std::string& guest, PlayerData& record, std::optional<size_t> unsettled) {
    const auto found = _guests.find(guest);
    if (found == _guests.end()) return;
    auto& [since, deeds, newDeeds] = found->second;
    since.reset();
    const size_t open = std::min(unsettled.value_or(newDeeds), deeds.size());
    deeds.erase(deeds.begin(), deeds.end() - ptrdiff_t(open));
    for (const Deed& deed : deeds)
        for (const auto& stack : deed.Gets) AddTo(record.InventoryItems, *stack);
    for (const Deed& deed : deeds)
        for (const auto& stack : deed.Had) Strike(record.InventoryItems, *stack);
    newDeeds = 0;
    if (!unsettled) deeds.clear();  // who doesn't say so keeps to this
}

bool GuestRecords::AreAwaited() const {
    const double now = Engine::Clock::Stopwatch();
    return std::ranges::any_of(_guests, [&](const auto& entry) {
        const auto& [since, deeds, newDeeds] = entry.second;
        const auto isOpen = [now](const Deed& deed) { return deed.IsQuarrel && now - deed.At < LongestQuarrel; };
        return (since && now - *since < LongestWait) || std::ranges::any_of(deeds, isOpen);
    });
}

}  // namespace Vantor::Cubora
