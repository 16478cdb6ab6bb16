/*
 * Opens the panels made for developers and uses them as a person would, by tapping and typing,
 * then checks the blocks, texts and files that come of it. Each fixture starts the game with the
 * name of its panel as an argument. The tests of the heap dump need no panel and call the tool
 * directly. Pictures are taken only when a folder for them is set.
 */
#include <fstream>

#include "engine/ui/Text.h"
#include "shared/types/BlockDatas.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "tools/debug/TestBlocksController.h"
#include "tools/heap/EngineHeapDump.h"
#include "tools/scenes/TreeSceneGenerator.h"

namespace Vantor::Cubora {

class DeveloperPanels : public PlayTest {
protected:
    explicit DeveloperPanels(const char* panel) : PlayTest(GameType::Creative, Options(panel)) {}
    // The size of the window matters only for pictures; without them the default options do.
    static Engine::Options Options(const char* panel) {
        Engine::Options options = Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{};
        options.arguments = {"-panel", panel};
        return options;
    }
};

struct TestBlocksPanel : DeveloperPanels {
    TestBlocksPanel() : DeveloperPanels("TestBlocks") {}
};
TEST_F(TestBlocksPanel, EachPressShowsOneKindMore) {
    auto cell = [](int x, int z) { return World().GetBlockData({x, 7, z}).ItemId(); };
    Place({8, 20, -4}, 0, 50);
    Until([] { return MissingChunks() == 0; });
    ASSERT_TRUE(Screen::Tap("TestBlocks(Clone)/Generate"));
    EXPECT_EQ(cell(2, 0), ItemId::Stone);
    EXPECT_EQ(cell(4, 0), ItemId::Air);
    ASSERT_TRUE(Screen::Type("TestBlocks(Clone)/To", "200"));
    ASSERT_TRUE(Screen::Tap("TestBlocks(Clone)/Generate"));
    EXPECT_EQ(cell(2, 0), ItemId::Stone) << "at its place, not on top of the last";
    // Kinds stand two blocks apart in rows of eight, so the number is x / 2 + z / 2 * 8: the cell
    // 2, 2 holds 1 + 8 = 9 and the cell 14, 14 holds 7 + 56 = 63.
    for (const auto& [x, z, number] : {std::tuple{2, 2, 9}, {14, 14, 63}})
        EXPECT_EQ(cell(x, z), TestBlocksController::Variants(number, 1).at(0).ItemId());
    if (Pictures::Folder()) {
        Ticks(5);
        Pictures::Take("TestBlocks");
    }
}

struct TreePanel : DeveloperPanels {
    TreePanel() : DeveloperPanels("TreeScene") {}
};
TEST_F(TreePanel, WhatIsBuiltIsWrittenPartByPart) {
    Put(At(0, 0, 0), BlockDatas::TallGrassBlock);
    // Plants such as tall grass don't count as built, so the text is empty.
    EXPECT_EQ(BlockArray::BuiltOnFlatLand().Text(), "");
    Put(At(0, 0, 0), BlockDatas::AirBlock);
    Put(At(1, 0, 1), BlockData(ItemId::Stone));
    EXPECT_EQ(BlockArray::BuiltOnFlatLand().Text(), "{{{ItemId.Stone,},},}");
    Ticks(2);
    // What was built before this tap becomes the footer, and what follows belongs to the body.
    ASSERT_TRUE(Screen::Tap("TreeScene(Clone)/Body"));
    for (int y : {1, 2, 3}) Put(At(1, y, 1), BlockData(ItemId::Wood));
    Put(At(2, 3, 1), BlockData(ItemId::Leaves));
    Ticks(2);
    // Taking the lowest log away shrinks the body to y 2 and 3. The text nests x, then y, then z,
    // so the column of logs comes first, followed by the air under the leaves and the leaves.
    Put(At(1, 1, 1), BlockData(ItemId::Air));
    Ticks(2);
    ASSERT_TRUE(Screen::Tap("TreeScene(Clone)/Write"));
    std::ifstream file(Engine::Folders::Persistent() + "/tree.txt");
    std::string footer, body, header;
    std::getline(file, footer);
    std::getline(file, body);
    std::getline(file, header);
    EXPECT_EQ(footer, "{{{ItemId.Stone,},},}");
    EXPECT_EQ(body, "{{{ItemId.Wood,},{ItemId.Wood,},},{{ItemId.Air,},{ItemId.Leaves,},},}");
    EXPECT_EQ(header, "");
    if (Pictures::Folder()) Pictures::Take("TreeScene");
}

struct AdsPanel : DeveloperPanels {
    AdsPanel() : DeveloperPanels("AdsTest") {}
};
TEST_F(AdsPanel, TellsWhatTheNetworkDoes) {
    Ticks(2);
    if (Pictures::Folder()) Pictures::Take("AdsTest");
    EXPECT_EQ(Screen::TextOf("AdsTest(Clone)/BannerText"), "Banner created");
    ExpectErrors(3);  // a desktop has no such network
}

struct HeapDump : PlayTest {};
TEST_F(HeapDump, ExplainsMostOfWhatTheAllocatorHandedOut) {
#ifdef SANITIZED
    GTEST_SKIP() << "that allocator doesn't count";
#endif
    const EngineHeapDump::Result first = EngineHeapDump::Dump(), second = EngineHeapDump::Dump();
    // The dump must account for more than 70 percent of the memory, but claiming all of it or more
    // would mean that something was counted twice.
    EXPECT_GT(double(first.Explained), 0.7 * double(first.Allocated));
    EXPECT_LT(first.Explained, first.Allocated);
    EXPECT_TRUE(first.File.ends_with("_dumps/dump0.txt") && second.File.ends_with("_dumps/dump1.txt"));
    // There are always three groups up to the millions, and empty ones keep their marks so that
    // numbers line up. Zero has no digits at all.
    for (const auto& [number, text] : {std::pair{0, "``"}, {999, "``999"}, {1234, "`1`234"}, {1234567, "1`234`567"}})
        EXPECT_EQ(EngineHeapDump::Grouped(size_t(number)), text);
}
TEST_F(HeapDump, HierarchiesReplaceOnlyThoseOfAnEarlierRun) {
    const auto count = [](const std::filesystem::path& folder) {
        return std::distance(std::filesystem::directory_iterator(folder), {});
    };
    const std::filesystem::path folder = EngineHeapDump::CreateHierarchies();
    const auto files = count(folder);
    EXPECT_GT(files, 2);
    std::ofstream(folder / "notes") << "mine";
    EngineHeapDump::CreateHierarchies();
    EXPECT_TRUE(std::filesystem::exists(folder / "notes"));
    // The second run replaces the files of the first, so only the notes are added. Had the old
    // ones stayed, there would be about twice as many. The tolerance allows for objects that come
    // and go between the runs.
    EXPECT_NEAR(double(count(folder)), double(files + 1), 3);
}

}  // namespace Vantor::Cubora
