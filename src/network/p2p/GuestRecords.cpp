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
constexpr double LongestWaitForARecord = 1, TimeToSettle = 0.5, LongestQuarrel = 3;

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
    const auto awaited = _awaited.find(guest);
    if (awaited == _awaited.end()) return;
    if (!awaited->second.Gets.empty() || !awaited->second.Had.empty()) {
        const double now = Engine::Clock::Stopwatch();
        if (now > _quarrelUntil) _quarrelSince = now;
        _quarrelUntil = now + TimeToSettle;
    }
    for (const auto& stack : awaited->second.Gets) AddTo(record, *stack);
    for (const auto& stack : awaited->second.Had) Strike(record.InventoryItems, *stack);
    _awaited.erase(awaited);
}

bool GuestRecords::AreAwaited() const {
    const double now = Engine::Clock::Stopwatch();
    if (now < std::min(_quarrelUntil, _quarrelSince + LongestQuarrel)) return true;
    return std::ranges::any_of(_awaited,
                               [&](const auto& entry) { return now - entry.second.Since < LongestWaitForARecord; });
}

}  // namespace Vantor::Cubora
