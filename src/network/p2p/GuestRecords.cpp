/*
 * Puts right the inventories that guests tell, before the host saves them. OnChange and OnDeed
 * note under a guest's id since when his record is awaited, and what he believes he has against
 * what he really gets. OnRecord ends that wait, drops the deeds whose end he knows and applies the
 * rest to the record through Move. AreAwaited reads the same entries against the stopwatch, so a
 * guest who stays silent holds up saving for a limited time after his last deed.
 */
#include "network/p2p/GuestRecords.h"

#include <algorithm>
#include <ranges>

#include "engine/core/Engine.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/Belongings.h"
#include "network/transport/PlayerState.h"
#include "player/Backpack.h"
#include "shared/types/PlayerData.h"
#include "world/persistence/ItemSerializerExtensions.h"

namespace Vantor::Cubora {

// Seconds. He hears how it ended, and then tells what he has, as he does each second.
constexpr double LongestQuarrel = 2;
// Of one guest, who may never say that he heard of them.
constexpr size_t MostDeeds = 128;
// Twice what a guest's game tells of him, with all that lies around him. The world's record must fit into a message.
constexpr int32_t MostBytes = 2 * int32_t(LastNetworkData::MostBytes);

static void Add(std::vector<ItemData>& inventory, const GuestRecords::Stacks& stacks) {
    if (stacks.empty()) return;
    for (const auto& stack : stacks) {
        inventory.push_back(DataMapper::Convert(stack.get()));
        inventory.back().BackpackId = AddOptions::AnySlot;
    }
    // Sizes are measured in serialized form, and the list is cut before the first stack that
    // passes MostBytes. What was just added stands last, so it is the first to go.
    ByteWriter writer;
    for (size_t i = 0; i < inventory.size(); i++) {
        ItemSerializerExtensions::SerializeItem(writer, inventory[i]);
        if (writer.Size() > MostBytes) return inventory.resize(i);
    }
}

// Wanting 5 from stacks of 3 and 4 leaves 0 and 2; what isn't found is let go. Emptied stacks stay
// until the end, because items and inventory are matched by index.
static void Strike(std::vector<ItemData>& inventory, const GuestRecords::Stacks& stacks) {
    if (stacks.empty()) return;
    std::vector<std::shared_ptr<Item>> items;  // converting them takes a while
    for (const ItemData& data : inventory) items.push_back(DataMapper::Convert(data));
    for (const auto& wanted : stacks | std::views::take(MostDeeds)) {
        int missing = wanted->StackCount();
        for (size_t i = 0; i < items.size() && missing > 0; i++) {
            if (!items[i] || !Backpack::CanMerge(*items[i], *wanted)) continue;
            const int count = std::min(missing, int(inventory[i].StackCount));
            inventory[i].StackCount -= count;
            missing -= count;
        }
    }
    std::erase_if(inventory, [](const ItemData& data) { return data.StackCount < 1; });
}

void GuestRecords::Move(std::vector<ItemData>& inventory, const Stacks& gave, const Stacks& got) {
    // Gains come first, so that what he got and then gave away can be struck from them.
    Add(inventory, got);
    Strike(inventory, gave);
}

void GuestRecords::OnChange(const std::string& guest) {
    auto& since = _guests[guest].AwaitedSince;
    // Later changes don't prolong the wait: it counts from the oldest one.
    if (!since) since = Engine::Clock::Stopwatch();
}

void GuestRecords::OnDeed(const std::string& guest, Stacks had, Stacks gets, bool getsMore) {
    OnChange(guest);
    Belongings::Cancel(had, gets);
    Guest& who = _guests[guest];
    // Has to be worked out before the next line moves had away and leaves it empty.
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
    // Of five deeds with two unsettled, the first three are dropped and the last two applied.
    // NewDeeds can exceed what OnDeed kept, hence the minimum.
    const size_t open = std::min(unsettled.value_or(newDeeds), deeds.size());
    deeds.erase(deeds.begin(), deeds.end() - ptrdiff_t(open));
    Stacks had, gets;
    for (const Deed& deed : deeds) {
        std::ranges::copy(deed.Had, std::back_inserter(had));
        std::ranges::copy(deed.Gets, std::back_inserter(gets));
    }
    Move(record.InventoryItems, had, gets);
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
