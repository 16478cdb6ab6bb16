#include "network/p2p/GuestRecords.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/Belongings.h"
#include "player/Backpack.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

// Seconds.
constexpr double LongestWaitForARecord = 1, LongestWayToAGuest = 3;

static bool IsOf(const ItemData& data, const Item& wanted) {
    const auto stack = DataMapper::Convert(data);
    return stack && Backpack::CanMerge(*stack, wanted);
}

static int CountOf(const PlayerData& record, const Item& wanted) {
    int count = 0;
    for (const ItemData& data : record.InventoryItems)
        if (IsOf(data, wanted)) count += data.StackCount;
    return count;
}

static void Strike(std::vector<ItemData>& inventory, const Item& wanted) {
    int missing = wanted.StackCount();
    for (ItemData& data : inventory) {
        if (missing < 1 || !IsOf(data, wanted)) continue;
        const int count = std::min(missing, int(data.StackCount));
        data.StackCount -= count;
        missing -= count;
    }
    std::erase_if(inventory, [](const ItemData& data) { return data.StackCount < 1; });
}

static void AddTo(PlayerData& record, const Item& item) {
    record.InventoryItems.push_back(DataMapper::Convert(&item));
    record.InventoryItems.back().BackpackId = AddOptions::AnySlot;
}

void GuestRecords::Give(const std::string& guest, const Item& item) {
    bool isNew = false;
    AddTo(*IServiceLocator::Current().GameData()->GetPlayerData(guest, isNew), item);
}

void GuestRecords::OnDeed(const std::string& guest, Stacks had, Stacks gets) {
    Belongings::Cancel(had, gets);
    Awaited& awaited = _awaited.try_emplace(guest, Awaited{Engine::Clock::Stopwatch(), {}, {}}).first->second;
    std::ranges::move(had, std::back_inserter(awaited.Had));
    std::ranges::move(gets, std::back_inserter(awaited.Gets));
}

void GuestRecords::OnRecord(const std::string& guest, PlayerData& record) {
    const double now = Engine::Clock::Stopwatch();
    std::vector<Correction>& corrections = _corrections[guest];
    std::erase_if(corrections, [&](Correction& correction) {
        const int told = CountOf(record, *correction.Stack), count = correction.Stack->StackCount();
        const int before = std::exchange(correction.Told, told);
        return now > correction.End || (correction.Had ? told <= before - count : told >= before + count);
    });
    if (const auto awaited = _awaited.extract(guest)) {
        const auto correct = [&](const Stacks& stacks, bool had) {
            for (const auto& stack : stacks)
                corrections.push_back({stack, had, CountOf(record, *stack), now + LongestWayToAGuest});
        };
        correct(awaited.mapped().Gets, false);
        correct(awaited.mapped().Had, true);
    }
    for (const Correction& correction : corrections)
        if (!correction.Had) AddTo(record, *correction.Stack);
    for (const Correction& correction : corrections)
        if (correction.Had) Strike(record.InventoryItems, *correction.Stack);
    if (corrections.empty()) _corrections.erase(guest);
}

bool GuestRecords::AreAwaited() const {
    const double now = Engine::Clock::Stopwatch();
    return std::ranges::any_of(_awaited,
                               [&](const auto& entry) { return now - entry.second.Since < LongestWaitForARecord; });
}

}  // namespace Vantor::Cubora
