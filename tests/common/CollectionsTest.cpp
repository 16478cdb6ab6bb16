/*
 * Checks containers that differ from the standard ones. The in-memory table, set and list stage
 * their changes and apply them in Save, so their tests read them before and after that call,
 * either raw or with the staged marks counted in. The rest covers a weak cache, a two-key
 * dictionary, an index with two key types and a pop that reports an empty stack.
 */
#include <gmock/gmock.h>

#include "common/spare/InMemoryTable.h"
#include "common/spare/IndexContainer.h"
#include "common/spare/MultiKeyDictionary.h"
#include "common/spare/WeakRefCache.h"
#include "support/GameTest.h"
#include "world/processes/CollectionsExtension.h"

using namespace Vantor::Cubora;
using namespace Vantor::Helpers;
using testing::ElementsAre;
using testing::Pair;
using testing::UnorderedElementsAre;

TEST(InMemoryTable, ChangesWaitForSave) {
    InMemoryTable<int, int> table;
    table.Add(1, 10);
    EXPECT_THROW(table.Add(1, 11), std::invalid_argument);
    table.Delete(1);
    // Update needs no earlier Add: key 2 comes in through it alone. Key 1 is marked by the delete
    // and has no clear value, yet the plain lookup still gives 10 until Save.
    table.Update(2, 20);
    EXPECT_EQ(*table.TryGetValue(1), 10);
    EXPECT_FALSE(table.TryGetClearValue(1));
    EXPECT_EQ(*table.TryGetClearValue(2), 20);
    EXPECT_EQ(table.GetClearCount(), 1);
    table.Save();
    EXPECT_THAT(table.GetValues(), ElementsAre(Pair(2, 20)));
}

TEST(InMemoryTable, ChangesOfOneKeyMeet) {
    ThreadSafeInMemoryTable<int, int> table;
    for (int key : {1, 2, 3}) {
        table.Add(key, 0);
        table.Update(key, 1);
    }
    table.Delete(1);
    table.Add(1, 2);  // takes the mark off
    table.Delete(2);  // outweighs the update
    EXPECT_TRUE(table.Remove(3));
    EXPECT_EQ(table.TryGetValue(1), 2);
    EXPECT_EQ(table.GetClearCount(), 2);
    table.Save();
    EXPECT_THAT(table.GetValues(), ElementsAre(Pair(1, 2)));
}

TEST(InMemoryHashSet, KeysAreMarkedWhileItIsWalked) {
    InMemoryHashSet<int> set;
    ReadOnlyInMemoryHashSet<int>& shown = set;
    std::vector<int> added;
    set.AddedToMainCollection.Add([&](const int& key) { added.push_back(key); });
    for (int key : {1, 2, 3}) set.Add(key);
    EXPECT_FALSE(set.Remove(3)) << "it never came in";
    EXPECT_FALSE(shown.Contains(1));
    EXPECT_TRUE(shown.ContainsRaw(1));
    set.Save();

    std::vector<int> met;
    for (int key : shown) {
        met.push_back(key);
        // 3 - key is the other one of 1 and 2, so the check holds whichever the walk meets first.
        EXPECT_TRUE(set.Remove(3 - key));
        set.Add(key);
    }
    EXPECT_EQ(met.size(), 1u) << "the other one was marked before its turn";
    EXPECT_EQ(set.RawCount(), 2);
    set.Save();
    EXPECT_EQ(shown.Count(), 1);
    EXPECT_THAT(added, UnorderedElementsAre(1, 2));
}

TEST(InMemoryList, ChangesAreReplayedInTheirOrder) {
    InMemoryList<int> list;
    for (int value : {1, 2, 1, 3}) list.Add(value);
    list.Delete(1);
    list.Update(1);
    list.Update(3);
    EXPECT_TRUE(list.Remove(3));
    EXPECT_THAT(list.GetValues(), ElementsAre(1, 2, 1));
    // Save acts as if the delete took the first 1, leaving 2, 1, and the update then put a 1 at
    // the end. The update of 3 leaves no trace, because Remove took that value back.
    list.Save();
    EXPECT_THAT(list.GetValues(), ElementsAre(2, 1, 1));
}

using WeakRefCacheTest = GameTest;

TEST_F(WeakRefCacheTest, KeepsNothingAlive) {
    WeakRefCache<int> cache;
    auto stays = std::make_shared<int>(1), goes = std::make_shared<int>(1);
    cache.Add("stays", stays);
    cache.Add("goes", goes);
    EXPECT_THROW(cache.Add("goes", stays), std::invalid_argument);
    EXPECT_FALSE(cache.Remove("stays", goes)) << "equal, but another object";
    // Drops the test's last strong reference. Keys must then skip the dead entry by itself, as
    // nobody has asked for it yet.
    goes = nullptr;
    EXPECT_THAT(cache.Keys(), ElementsAre("stays"));
    EXPECT_EQ(cache["stays"], stays);

    ExpectErrors(1);  // only who asks first is told
    EXPECT_FALSE(cache.ContainsKey("goes"));
    EXPECT_THROW(cache["goes"], std::out_of_range);
}

TEST(MultiKeyDictionary, AskingAddsNothing) {
    MultiKeyDictionary<int, char, int> table;
    table[1]['a'] = 5;
    EXPECT_EQ(*table.TryGetValue(1, 'a'), 5);
    EXPECT_FALSE(table.ContainsKey(1, 'b'));
    EXPECT_FALSE(table.ContainsKey(2, 'a'));
    EXPECT_EQ(table.size(), 1u);
}

TEST(IndexContainer, FindsByEitherKey) {
    struct Heights : IIndexable<float, int>, IIndexable<float, char> {
        float IndexGet(const int& number) const override { return float(number) + 0.5f; }
        // The difference is an int, so this calls the overload above: 'b' becomes 1 and gives 1.5.
        float IndexGet(const char& letter) const override { return IndexGet(letter - 'a'); }
        void AppendPairs(std::vector<std::pair<int, float>>& pairs) const override { pairs = {{0, 0.5f}, {1, 1.5f}}; }
        void AppendPairs(std::vector<std::pair<char, float>>& pairs) const override { pairs = {{'a', 0.5f}}; }
    } heights;
    const IndexContainer<float, int, char> container(heights);
    EXPECT_EQ(container[1], container['b']);
    EXPECT_THAT(container.WithKeyAs<char>(), ElementsAre(Pair('a', 0.5f)));
    EXPECT_THAT(container.AllData<int>(), ElementsAre(0, 1));
}

TEST(CollectionsExtension, AnEmptyStackGivesNothing) {
    std::stack<int> stack({7});
    int value = 0;
    EXPECT_TRUE(TryPop(stack, value));
    EXPECT_EQ(value, 7);
    // A failed pop resets the output to 0 instead of leaving the 7 from before.
    EXPECT_FALSE(TryPop(stack, value));
    EXPECT_EQ(value, 0);
}
