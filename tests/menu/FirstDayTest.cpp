/*
 * Plays the game from the first start as a newcomer would, once in survival and once in creative,
 * and checks that what was built, owned and set is still there later. The steps in FirstDay are
 * chained by what the player carries: logs become planks and tools, the pickaxe gets stone, and
 * the planks left over become the hut. Where things are is worked out from Feet() and the blocks
 * around, so each step starts wherever the last one ended. Helpers cannot report failure by a
 * return value, so the tests check the stock between them.
 */
#include <gmock/gmock.h>

#include "common/Utils.h"
#include "frame/RandomManager.h"
#include "menu/MenuTest.h"
#include "support/Newcomer.h"
#include "support/Pictures.h"
#include "tools/debug/DebugContainer.h"

namespace Vantor::Cubora {

// A new player's first hours, by mouse and keys alone, from an empty data folder and without a server.
class FirstDay : public MenuTest {
protected:
    // The hut takes 11 wall cells two high and 2 blocks of roof, 24 planks in all. The logs must
    // cover these besides the stick, the table and the pickaxe.
    static constexpr int LogsNeeded = 9, StonesWanted = 3;
    static constexpr Vector3i Up = Vector3i::Up, Down = Vector3i::Down;
    // Around a floor of two by two. Corners first: the sides would hide them.
    static constexpr Vector3i Walls[] = {{2, 0, 2},  {2, 0, -1}, {-1, 0, -1}, {-1, 0, 2}, {0, 0, 2}, {1, 0, 2},
                                         {0, 0, -1}, {1, 0, -1}, {-1, 0, 0},  {-1, 0, 1}, {2, 0, 1}};
    // The ring around the floor has twelve cells. Walls lists eleven, and the one left out, (2, 0,
    // 0), is the doorway, which has to be level and free as well.
    static constexpr Vector3i FloorAndDoorway[] = {{0, 0, 0}, {0, 0, 1}, {1, 0, 0}, {1, 0, 1}, {2, 0, 0}};

    // Without creatures: where they turn up is luck, and this player neither fights nor flees.
    FirstDay() : MenuTest(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {
        DebugContainer::SpawnDisabled = true;
    }
    // The flag is static and would otherwise stay set for the tests that follow.
    ~FirstDay() override { DebugContainer::SpawnDisabled = false; }

    void TearDown() override {
        // Taken before the base class tears down the game, while there is still something to see.
        if (HasFailure()) Remember("failure");
        MenuTest::TearDown();
    }
    static void Remember(const std::string& moment) { Pictures::Take("FirstDay-" + moment); }
    void AwaitPlay() {
        AwaitGame();
        AwaitLoadingScreen();
        Screen::Wait(1);
        ASSERT_EQ(Active(), PanelType::PlayerHUDPanel);
    }
    // The menu is ready only when it has been injected and the loading screen has gone; taps
    // before that could miss.
    void Leave() {
        Screen::Escape();
        Remember("game-menu");
        Newcomer::Tap("QuitButton");
        Until([] { return Locator().MenuInjected(); });
        AwaitLoadingScreen();
    }
    void PlayListedWorld() {
        ASSERT_TRUE(Screen::Tap(*Banner(0)));
        Newcomer::Tap("PlayButton");
        AwaitPlay();
    }

    // Of the quests that the last deed completed.
    static void CollectRewards() {
        while (Screen::Shows("OktButton")) Newcomer::Tap("OktButton");
    }
    static void FellATree() {
        using namespace Newcomer;
        // Two logs above solid ground: the lower end of a trunk, not a piece of it hanging in the
        // air.
        auto isTrunk = [](Vector3i cell) {
            return BlockAt(cell) == ItemId::Wood && BlockAt(cell + Up) == ItemId::Wood && IsSolid(cell + Down);
        };
        // The trunk must be straight ahead, one cell forward, so that the digging below knows
        // where it stands.
        WalkTo([&](Vector3i place) { return isTrunk(place + Vector3i::Forward); });
        const Vector3i foot = Feet() + Vector3i::Forward;
        Dig(foot + Up);
        Dig(foot);
        StepTo(foot);
        // From the trunk's own place the player digs straight up. The log must be less than 6
        // above the foot, so at most four more follow the first two.
        for (Vector3i log = foot + Up + Up; BlockAt(log) == ItemId::Wood && log.y < foot.y + 6; log += Up) Dig(log);
        Screen::Wait(2);  // the last one falls
        CollectRewards();
    }
    // Level and bare. The player then stands in the middle of the floor to be.
    static Vector3i FindBuildingSite() {
        using namespace Newcomer;
        WalkTo([](Vector3i place) {
            // Solid ground with three free cells above it, enough for two rows of wall and the
            // roof. The crafting table is solid too and is ruled out, or the hut could be placed
            // on top of it.
            auto isBare = [&](Vector3i offset) {
                const Vector3i cell = place + offset;
                return IsSolid(cell + Down) && BlockAt(cell + Down) != ItemId::Crafting_Table &&
                       BlockAt(cell) == ItemId::Air && BlockAt(cell + Up) == ItemId::Air &&
                       BlockAt(cell + Up + Up) == ItemId::Air;
            };
            return std::ranges::all_of(Walls, isBare) && std::ranges::all_of(FloorAndDoorway, isBare);
        });
        // Taken before the step to the middle of the four cells, where the feet lie on a border
        // between them.
        const Vector3i site = Feet();
        StepTo(site, {0.5f, 0, 0.5f});
        Screen::Wait(0.3f);
        return site;
    }
    static void CraftAPickaxe() {
        using namespace Newcomer;
        Screen::Wait(4);  // the notice of the next quest covers the tabs
        Tap("BackpackButton");
        Tap("CraftTab");
        while (Owned(ItemId::Wood) > 0) Craft(ItemId::Wooden_Planks);
        // By now all logs are planks, since the loop above runs until none is left.
        Craft(ItemId::Stick);
        Craft(ItemId::Crafting_Table);
        CollectRewards();
        Screen::Escape();

        // The table takes the place of a wall cell, (-1, 0, 0), so this same site no longer counts
        // as bare when the hut looks for one.
        const Vector3i table = FindBuildingSite() + Vector3i::Left;
        TakeInHand(ItemId::Crafting_Table);
        Build(table + Down, Up);
        TapFace(table, Up);
        // The search is a help and not a need: without the field the recipe is looked for in the
        // list as it is.
        if (Screen::Type("RecipeSearch", "pickaxe")) Screen::PressKey(Engine::Key::Return);
        Craft(ItemId::Wooden_Pickaxe);
        Remember("crafting");
        Screen::Escape();
    }
    // By a stairway, so that there is a way back.
    static void DigForStone() {
        using namespace Newcomer;
        TakeInHand(ItemId::Wooden_Pickaxe);
        // Twelve steps at most, so that ground without stone ends the loop; the test then fails on
        // the count of cobblestone.
        for (int step = 0; step < 12 && Owned(ItemId::Cobblestone) < StonesWanted; step++) {
            const Vector3i ahead = Feet() + Vector3i::Right;
            // Head, feet and the cell below are cleared, and the player moves one ahead and one
            // down, which makes a stair that can be climbed again.
            for (Vector3i cell : {ahead + Up, ahead, ahead + Down}) Dig(cell);
            StepTo(ahead + Down);
            // Leaves time for the dug blocks to be picked up before they are counted.
            Screen::Wait(1);
        }
        Remember("stone");
    }
    // Around the player. Returns its blocks.
    static std::vector<Vector3i> BuildAHut() {
        using namespace Newcomer;
        // `wall` is the upper block of the wall cell (-1, 0, 0), from which the roof is begun.
        const Vector3i inside = FindBuildingSite(), wall = inside + Vector3i::Left + Up;
        // The two roof blocks are listed first although they are built last.
        std::vector<Vector3i> hut{wall + Up, inside + Up + Up};
        for (Vector3i below : {Down, Vector3i::Zero}) {
            for (Vector3i side : Walls) {
                TakeInHand(ItemId::Wooden_Planks);  // each kind of tree gave a stack of its own
                // Builds on the upper face of the cell named: with Down this is the ground and
                // gives the lower row, with Zero it is that row and gives the upper one.
                Build(inside + side + below, Up);
                hut.push_back(inside + side + below + Up);
            }
        }
        TakeInHand(ItemId::Wooden_Planks);
        // A roof block cannot be set in mid-air. The first goes on top of the wall, and the second
        // is then built against its right face, above the player's cell.
        JumpAndBuildOn(wall);
        TakeInHand(ItemId::Wooden_Planks);
        Build(wall + Up, Vector3i::Right);
        return hut;
    }
    static std::vector<std::pair<ItemId, int>> Belongings() {
        std::vector<std::pair<ItemId, int>> all;
        // The order is fixed, so two lists can be compared as they are.
        for (ItemId id :
             {ItemId::Wooden_Planks, ItemId::Stick, ItemId::Wooden_Pickaxe, ItemId::Cobblestone, ItemId::Dirt})
            all.emplace_back(id, Newcomer::Owned(id));
        return all;
    }
};

TEST_F(FirstDay, InSurvivalATreeBecomesAHutThatIsStillThereTomorrow) {
    using namespace Newcomer;
    Tap("SingleplayerButton");
    // Set before the tap that makes the world, so that the random numbers drawn from there on
    // repeat.
    RandomManager::SetSeed(1);
    Tap("SurvivalButton");
    AwaitPlay();
    Remember("arrival");
    // Trees differ in height, so the number of logs decides, with four trees as the limit.
    for (int tree = 0; tree < 4 && Owned(ItemId::Wood) < LogsNeeded; tree++) FellATree();
    ASSERT_GE(Owned(ItemId::Wood), LogsNeeded);
    CraftAPickaxe();
    DigForStone();
    ASSERT_GE(Owned(ItemId::Cobblestone), StonesWanted);
    const std::vector<Vector3i> hut = BuildAHut();
    const Vector3i home = Feet();
    // Outside and to the right, the side of the doorway, far enough away for a picture of the hut.
    WalkTo([&](Vector3i place) { return place.y >= home.y && place.x > home.x + 4; });
    LookAt(Utils::ToV3(home + Up));
    Remember("hut");

    Screen::Escape();
    // A changed setting, to see after the restart whether it was kept too.
    for (const char* path : {"OptionsButton", "ControlTab", "LeftHand/Switch"}) Tap(path);
    Screen::Escape();
    Tap("BackToGameButton");
    // Place and belongings are noted last, when nothing more will change them before the world is
    // left.
    const Vector3i place = Feet();
    const auto belongings = Belongings();
    Leave();
    Screen::Escape();
    Tap("OkButton");
    Until([] { return Engine::Exited(); });

    StartAgain();
    EXPECT_TRUE(Locator().GameSettings()->LeftHand());
    Tap("SingleplayerButton");
    Tap("SurvivalButton");
    Remember("worlds");
    // The world and the "+" entry for a new one.
    EXPECT_EQ(ListedNames().size(), 2u);
    EXPECT_TRUE(std::filesystem::exists(FolderOf(SavedWorlds().at(0)->WorldData) / "screenshots/icon.jpg"));
    PlayListedWorld();
    Remember("return");
    EXPECT_EQ(Feet(), place);
    EXPECT_EQ(Belongings(), belongings);
    for (Vector3i block : hut) EXPECT_EQ(BlockAt(block), ItemId::Wooden_Planks);
}

TEST_F(FirstDay, InCreativeAFlatWorldIsBuiltInRenamedAndDeleted) {
    using namespace Newcomer;
    Tap("SingleplayerButton");
    Tap("CreativeButton");  // the first world is the game's choice
    AwaitPlay();
    Leave();

    Tap("SingleplayerButton");
    Tap("CreativeButton");
    // The first entry is the world just left; the second is "+", which opens the form for a new
    // world.
    ASSERT_TRUE(Screen::Tap(*Banner(1)));
    ASSERT_TRUE(Screen::Type("WorldNameField", "Lazy Plaza"));
    ASSERT_TRUE(Screen::Type("SeedField", "4711"));
    Tap("Flat/Switch");
    Tap("CreateButton");
    AwaitPlay();
    // A copy, as its folder is still looked up after the world has been left and deleted.
    const WorldData world = Locator().GameData()->WorldData;
    EXPECT_EQ(std::pair(world.WorldType, world.RandomSeed), std::pair(WorldType::Flat, int64_t{4711}));

    const Vector3i site = FindBuildingSite();
    Tap("BackpackButton");
    Tap("BlocksTab");
    TapItem("CataloguePage/List", ItemId::Gravel);
    Screen::Escape();
    // Built on the ground, the gravel lands at site + Left; the bookshelf is later built on the
    // gravel, one higher.
    Build(site + Vector3i::Left + Down, Up);
    Tap("BackpackButton");
    Tap("SearchTab");
    ASSERT_TRUE(Screen::Type("ItemSearch", "bookshelf"));
    TapItem("SearchPage/List", ItemId::Bookshelf);
    Screen::Escape();
    Build(site + Vector3i::Left, Up);
    Remember("creative");
    Leave();

    EXPECT_EQ(ListedNames().at(0), "Lazy Plaza");
    ASSERT_TRUE(Screen::Tap(Banner(0)->GetTransform().Find("EditButton")->GetObject()));
    ASSERT_TRUE(Screen::Type("WorldNameField", "Library"));
    // Closing the window is enough to keep the new name.
    Tap("Window/CloseButton");
    EXPECT_EQ(ListedNames().at(0), "Library");
    PlayListedWorld();
    EXPECT_EQ(BlockAt(site + Vector3i::Left), ItemId::Gravel);
    EXPECT_EQ(BlockAt(site + Vector3i::Left + Up), ItemId::Bookshelf);
    Leave();

    ASSERT_TRUE(Screen::Tap(Banner(0)->GetTransform().Find("EditButton")->GetObject()));
    Tap("DeleteButton");
    Tap("OkButton");
    AwaitLoadingScreen();
    // The first world's name was the game's choice, so it is only known not to be the deleted one.
    EXPECT_THAT(ListedNames(), testing::ElementsAre(testing::Ne("Library"), "+"));
    EXPECT_FALSE(std::filesystem::exists(FolderOf(world)));
}

}  // namespace Vantor::Cubora
