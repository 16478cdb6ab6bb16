#include "network/p2p/GuestRecords.h"

#include <gtest/gtest.h>

#include "items/ItemSet.h"
#include "network/minigames/DataMapper.h"
#include "shared/types/PlayerData.h"

using namespace Vantor::Cubora;

namespace {

std::shared_ptr<Item> Diamonds(int count) {
    return ItemSet::GetItemClone(ItemId::Diamond, 0, count);
}

// What the host keeps when a guest tells that he has so many.
int Kept(GuestRecords& records, int diamonds, std::optional<size_t> unsettled) {
    PlayerData record(5);
    if (diamonds > 0) record.InventoryItems.push_back(DataMapper::Convert(Diamonds(diamonds).get()));
    records.OnRecord("ann", record, unsettled);
    int count = 0;
    for (const ItemData& stack : record.InventoryItems) count += stack.StackCount;
    return count;
}

// She took five where two were left, and goes on before she hears so.
TEST(GuestRecords, HoldWhatAGuestGotHoweverOftenHeTellsMore) {
    GuestRecords records;
    records.OnDeed("ann", {Diamonds(5)}, {Diamonds(2)});
    EXPECT_TRUE(records.AreAwaited());
    EXPECT_EQ(Kept(records, 5, 1), 2);
    EXPECT_TRUE(records.AreAwaited()) << "she may have put them away";
    EXPECT_EQ(Kept(records, 5, 1), 2);
    records.OnDeed("ann", {Diamonds(1)}, {Diamonds(1)});
    EXPECT_EQ(Kept(records, 6, 2), 3);
    EXPECT_EQ(Kept(records, 3, 1), 3) << "she gave them back";
    EXPECT_FALSE(records.AreAwaited());
    EXPECT_EQ(Kept(records, 3, std::nullopt), 3);
    EXPECT_FALSE(records.HasDeeds("ann"));
}

TEST(GuestRecords, PutRightOnceWhatAStrangersGameTells) {
    GuestRecords records;
    records.OnDeed("ann", {Diamonds(5)}, {Diamonds(2)});
    EXPECT_EQ(Kept(records, 5, std::nullopt), 2);
    EXPECT_FALSE(records.HasDeeds("ann"));
}

TEST(GuestRecords, StaySmallWhateverAGuestTells) {
    GuestRecords records;
    for (int i = 0; i < 1000; i++) records.OnDeed("ann", {}, {Diamonds(1)});
    EXPECT_LT(Kept(records, 0, SIZE_MAX), 200);
}

}  // namespace
