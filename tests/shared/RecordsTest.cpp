/*
 * Checks armour slots, type queries on item metadata, and ThreadSafeQueue both under three
 * producer threads and when empty. The queue test has the main thread as its one consumer, so
 * order is judged per producer and not across the whole stream.
 */
#include <gmock/gmock.h>

#include "shared/types/DistributorData.h"
#include "shared/types/Emoji.h"
#include "shared/types/ItemMetaData.h"
#include "shared/types/JavaPlayer.h"
#include "shared/types/NetRecords.h"
#include "shared/types/PlayerData.h"
#include "shared/util/ThreadSafeQueue.h"

using namespace Vantor::Orbweave;

TEST(PlayerData, KeepsArmorBySlot) {
    PlayerData player(5);
    ASSERT_EQ(player.ArmorItems.size(), 5u);
    for (const ItemData& item : player.ArmorItems) {
        EXPECT_EQ(item.ItemId, ItemId::Void);
        EXPECT_EQ(item.BackpackId, -1);
        EXPECT_EQ(item.StackCount, -1);
    }
    player.AddArmor({.ItemId = ItemId::Shield}, ArmorType::Shield);
    player.AddArmor({.ItemId = ItemId::Iron_Boots}, ArmorType::Boots);
    player.AddArmor({.ItemId = ItemId::Iron_Helmet}, ArmorType::Helmet);
    std::vector<ItemId> worn;
    for (const ItemData& item : player.ArmorItems) worn.push_back(item.ItemId);
    // Boots land at index 0 and the helmet at 3. The shield is accepted without an exception, yet
    // appears in none of the five slots.
    EXPECT_THAT(
        worn, testing::ElementsAre(ItemId::Iron_Boots, ItemId::Void, ItemId::Void, ItemId::Iron_Helmet, ItemId::Void));
    // With two slots the last index is 1, so the helmet's index 3 throws instead of growing the
    // list.
    EXPECT_THROW(PlayerData(2).AddArmor({}, ArmorType::Helmet), std::out_of_range);
}

TEST(ItemMetaData, IsAskedForByType) {
    struct Other : CrossbowItemMetaData {};
    CrossbowItemMetaData crossbow;
    ItemMetaData& data = crossbow;
    EXPECT_EQ(data.OfType<CrossbowItemMetaData>(), &crossbow);
    EXPECT_EQ(data.OfType<Other>(), nullptr);
}

TEST(ThreadSafeQueue, HandsOverInOrder) {
    ThreadSafeQueue<std::pair<int, int>> queue;
    constexpr int Each = 2000;
    std::vector<std::thread> producers;
    for (int producer = 0; producer < 3; ++producer)
        producers.emplace_back([&queue, producer] {
            for (int i = 0; i < Each; ++i) queue.Enqueue({producer, i});
        });
    std::array<int, 3> next{};
    for (int taken = 0; taken < 3 * Each;) {
        std::pair<int, int> element;
        // Empty may only mean that the producers lag behind, so the loop ends by the number taken,
        // not by a failed try.
        if (!queue.TryDequeue(element)) {
            std::this_thread::yield();
            continue;
        }
        ASSERT_EQ(element.second, next[static_cast<size_t>(element.first)]++);
        ++taken;
    }
    for (std::thread& producer : producers) producer.join();
    EXPECT_EQ(queue.Count(), 0);
}

TEST(ThreadSafeQueue, SaysWhenItIsEmpty) {
    ThreadSafeQueue<int> queue;
    int element = 5;
    EXPECT_FALSE(queue.TryDequeue(element));
    // A failed try still writes to its argument: the 5 becomes 0.
    EXPECT_EQ(element, 0);
    EXPECT_THROW(queue.Dequeue(), InvalidOperationError);
    queue.Enqueue(7);
    EXPECT_TRUE(queue.TryPeek(element));
    EXPECT_EQ(queue.Count(), 1);
    EXPECT_EQ(queue.Dequeue(), 7);
    queue.Enqueue(8);
    queue.Clear();
    EXPECT_EQ(queue.Count(), 0);
}
