#include <gmock/gmock.h>

#include <numeric>

#include "common/CollectionsExtension.h"
#include "common/HistoryContainer.h"
#include "common/Vector3Extension.h"

namespace Vantor::Cubora {

namespace {

TEST(Positions, FloatsBecomeCells) {
    EXPECT_EQ(Utils::ToV3i(Engine::Vector3(0.5f, 1.5f, -2.5f)), Vector3i(0, 2, -2));
    EXPECT_EQ(Utils::ToV2i(Engine::Vector3(-0.7f, 5, 1.9f)), Vector2i(0, 1));
}

TEST(Directions, LookVectorsFollowTheGreatestPart) {
    using V = Engine::Vector3;
    EXPECT_EQ(ToDirection4(V(1, 0, 1)), Direction::North);
    EXPECT_EQ(ToDirection4(V(-1, 0, 1)), Direction::North);
    EXPECT_EQ(ToDirection4(V(1, 0, -1)), Direction::South);
    EXPECT_EQ(ToDirection4(V(-1, 0, 0.5f)), Direction::West);
    EXPECT_EQ(ToDirection6(V(1, 1, 1)), Direction::East);
    EXPECT_EQ(ToDirection6(V(0, 1, 1)), Direction::North);
    EXPECT_EQ(ToDirection6(V(0, 2, 1)), Direction::Up);
    EXPECT_EQ(ToDirection6(V(0, -2, 1)), Direction::Down);
    EXPECT_EQ(ToDirection6(V(0, 0, 0)), Direction::West);
}

TEST(Shuffle, KeepsEveryItemAndDrawsOneLess) {
    std::vector<int> list(10);
    std::iota(list.begin(), list.end(), 0);
    std::vector<int> sorted = list;
    RandomManager::SetSeed(1);
    Shuffle(list);
    int32_t next = RandomManager::NextInt();
    EXPECT_NE(list, sorted);
    EXPECT_THAT(list, testing::UnorderedElementsAreArray(sorted));

    RandomManager::SetSeed(1);
    for (int i = 0; i < 9; ++i) RandomManager::NextInt();
    EXPECT_EQ(RandomManager::NextInt(), next);
}

TEST(HistoryContainer, FormatsTheLastEntries) {
    HistoryContainer history;
    for (const char* message : {"made", "used", "gone"}) history.Add(message);
    using testing::MatchesRegex;
    EXPECT_THAT(history.Get(2), MatchesRegex("0000 [0-9]+ ..:..:..\\........: used;\n0001 [0-9]+ [^;]*: gone"));
    EXPECT_EQ(history.Get(5), history.Get());
    history.Clear();
    EXPECT_EQ(history.Get(), "");

    HistoryContainer disabled(false);
    disabled.Add("made", true);
    EXPECT_EQ(disabled.Get(), "");
}

}  // namespace

}  // namespace Vantor::Cubora
