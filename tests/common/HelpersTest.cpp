#include "common/InMemoryTable.h"
#include "common/Singleton.h"
#include "support/EngineTest.h"

using namespace Vantor::Cubora;

using Singletons = EngineTest;

TEST(InMemoryTable, ChangesWaitForSave) {
    Vantor::Helpers::InMemoryTable<int, int> table;
    table.Add(1, 10);
    EXPECT_THROW(table.Add(1, 11), std::invalid_argument);
    table.Delete(1);
    table.Update(2, 20);
    EXPECT_EQ(*table.TryGetValue(1), 10);
    EXPECT_FALSE(table.TryGetClearValue(1));
    EXPECT_EQ(*table.TryGetClearValue(2), 20);
    EXPECT_EQ(table.GetClearCount(), 1);
    table.Save();
    EXPECT_EQ(table.GetValues(), (std::unordered_map<int, int>{{2, 20}}));

    Vantor::Helpers::InMemoryHashSet<int> set;
    int added = 0;
    set.AddedToMainCollection.Add([&](const int&) { added++; });
    set.Add(1);
    EXPECT_FALSE(set.Contains(1));
    set.Save();
    EXPECT_TRUE(set.Remove(1));
    EXPECT_FALSE(set.Contains(1));
    EXPECT_EQ(set.RawCount(), 1);
    set.Save();
    EXPECT_EQ(set.RawCount(), 0);
    EXPECT_EQ(added, 1);
}

namespace {
struct Only : Singleton<Only> {
    static constexpr const char* SingletonName = "Only";
};
}  // namespace

TEST_F(Singletons, StayDestroyed) {
    Only* only = Only::Instance();
    EXPECT_EQ(Only::Instance(), only);
    EXPECT_EQ(only->GetObject().Name(), "Only (Singleton)");
    Engine::DestroyNow(&only->GetObject());
    EXPECT_EQ(Only::Instance(), nullptr);
    Engine::Scenes::DestroyAllRoots();
    EXPECT_NE(Only::Instance(), nullptr) << "a second start in one process";
}
