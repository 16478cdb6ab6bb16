#include "network/p2p/GuestRecords.h"

#include <gtest/gtest.h>

#include <ctime>

#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/minigames/DataMapper.h"
#include "shared/types/PlayerData.h"
#include "world/persistence/ItemSerializerExtensions.h"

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

// The world's record, of which it is a part, must fit into a message.
TEST(GuestRecords, StaySmallWhateverAGuestMoves) {
    const auto named = Diamonds(1), charmed = Diamonds(1);
    named->ItemName = std::string(4000, 'x');
    charmed->ItemProperties.Enchantment.Enchantments.resize(50'000);
    const struct {
        std::shared_ptr<Item> Stack;
        size_t Count, LeastKept;
    } cases[] = {{Diamonds(1), 120'000, 2000}, {named, 20'000, 30}, {charmed, 100, 0}};
    for (const auto& [stack, count, leastKept] : cases) {
        std::vector<ItemData> inventory;
        GuestRecords::Move(inventory, {}, GuestRecords::Stacks(count, stack));
        ByteWriter record;
        for (const ItemData& kept : inventory) ItemSerializerExtensions::SerializeItem(record, kept);
        EXPECT_LT(record.Size(), 1 << 20);
        EXPECT_GE(inventory.size(), leastKept);
    }
}

// Of deeds that never happened, and that he never says to have heard of. He may tell his record many times a second.
TEST(GuestRecords, HoldNobodyUpWhateverAGuestClaims) {
    constexpr double LongestMoment = 1;  // in seconds of the processor
    auto some = [number = 0]() mutable {
        GuestRecords::Stacks stacks;
        for (int i = 0; i < 32; i++) {
            stacks.push_back(Diamonds(1));
            stacks.back()->ItemName = std::to_string(number++);
        }
        return stacks;
    };
    GuestRecords records;
    for (int deed = 0; deed < 128; deed++) records.OnDeed("ann", some(), some());
    const std::clock_t start = std::clock();
    Kept(records, 1, SIZE_MAX);
    EXPECT_LT(double(std::clock() - start) / CLOCKS_PER_SEC, LongestMoment);
}

}  // namespace
