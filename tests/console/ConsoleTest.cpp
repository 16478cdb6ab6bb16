#include <random>

#include "console/ConsoleController.h"
#include "engine/ui/TextField.h"
#include "environment/WeatherController.h"
#include "frame/texts/Localized.h"
#include "shared/types/PlayerData.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "tileentities/Chest.h"
#include "tileentities/DoorManager.h"
#include "tileentities/ITileEntityManager.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora {

class ConsoleTest : public PlayTest {
protected:
    explicit ConsoleTest(Engine::Options options = {}) : PlayTest(GameType::Creative, std::move(options)) {}

    // The weather is for fast devices.
    void PlayOnAFastDevice() {
        LeaveWorld();
        Locator().GameSettings()->SetPerformance(DevicePerformance::High);
        CreateWorld(1, GameType::Creative, WorldType::Flat);
        EnterWorld();
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    }
    static ConsoleController& Console() { return *Locator().ConsoleController(); }
    static bool IsOpen() { return UIManager::Instance().IsOpen(PanelType::ConsolePanel); }
    static void Write(const std::string& line) {
        if (!IsOpen()) {
            ASSERT_TRUE(Screen::Tap("ConsoleButton"));
        }
        ASSERT_TRUE(Screen::Type("Window/Input", line));
    }
    // Types it, and returns the answer: the console's, or the alert that follows it.
    static std::string Enter(const std::string& line) {
        Write(line);
        Screen::PressKey(Engine::Key::Return);
        return Screen::TextOf(IsOpen() ? "Hints" : "AlertPanel(Clone)");
    }
    static std::string HintsFor(const std::string& line) {
        Write(line);
        return Screen::TextOf("Hints");
    }
    static std::string Cell(int x, int y, int z) {
        return fmt::format("{} {} {}", At(x, y, z).x, At(x, y, z).y, At(x, y, z).z);
    }
    static ItemId IdAt(int x, int y, int z) { return World().GetBlockData(At(x, y, z)).ItemId(); }
    static int Count(ItemId id, int edge) {
        int count = 0;
        for (int i = 0; i < edge * edge * edge; i++)
            count += IdAt(2 + i % edge, i / edge % edge, 2 + i / edge / edge) == id;
        return count;
    }
    static int64_t TimeOfDay() { return Locator().EngineEvents()->Time() % 24000; }
    static int Sharpness() {
        return Player().ItemInHand()->ItemProperties.Enchantment.LevelOf(EnchantmentType::Sharpness);
    }
};

TEST_F(ConsoleTest, EveryCommandWorks) {
    struct Case {
        std::string Line, Answer;
        std::function<bool()> Holds = [] { return true; };
    };
    PlayOnAFastDevice();
    Give(ItemId::Iron_Sword);
    StandAt(At());
    const std::string box = Cell(5, 3, 5) + " " + Cell(2, 0, 2);
    const auto weatherIs = [](WeatherType type) {
        return [=] { return Locator().WeatherController()->WeatherType() == type; };
    };
    const auto difficultyIs = [](LevelDifficulty level) {
        return [=] { return Locator().GameSettings()->Difficulty() == level; };
    };
    const Case cases[] = {
        {"/help", "<color=red>weather</color>: Changes"},
        {"/help fill", "Fills a box with a block.\n/fill <from: x y z>"},
        {"  /ME too ", fmt::format("Your position: ({}, {}, {})", At().x, At().y, At().z)},
        {"/weather rain", "Weather: Rain", weatherIs(WeatherType::Rain)},
        {"/weather clear", "The sky clears.", std::not_fn(weatherIs(WeatherType::Rain))},
        {"/time set night", "Time: 13000"},
        {"/time set day", "Time: 25000"},
        {"/time add", "Time: 260"},
        {"/time set 48000", "Time: 48000", [] { return TimeOfDay() < 50; }},
        {"/time passes", "/time <add|set>"},
        {"/difficulty h", "Difficulty: Hard", difficultyIs(LevelDifficulty::Hard)},
        {"/difficulty 1", "Difficulty: Easy", difficultyIs(LevelDifficulty::Easy)},
        {"/enchant " + ConsoleWords::Plain(Localized(UIElement::Sharpness)) + " 99", "The item is enchanted.",
         [] { return Sharpness() == 5; }},
        {"/setblock !1 ! !-2 redwool", "The block was placed.",
         [] { return World().GetBlockData(At(1, 0, -2)).EqualBlockWithDecor(BlockData(ItemId::Wool, 14)); }},
        {"/setblock 1! ! !-2 air", "The block was placed.", [] { return IdAt(1, 0, -2) == ItemId::Air; }},
        {"/setblock !3 ! ! cobblest", "The block was placed.", [] { return IdAt(3, 0, 0) == ItemId::Cobblestone; }},
        {"/fill " + box + " stone", "The box was filled.", [] { return Count(ItemId::Stone, 5) == 64; }},
        {"/fill " + box + " stone", "The box was filled."},
        {"/setblock " + Cell(3, 2, 1) + " ladder", "The block was placed.",
         [] { return IdAt(3, 2, 1) == ItemId::Ladder; }},
        {"/fill " + box + " glass outline", "The box was filled.", [] { return Count(ItemId::Stone, 5) == 8; }},
        {"/fill " + box + " bricks hollow", "The box was filled.",
         [] { return Count(ItemId::Air, 4) == 8 && Count(ItemId::Bricks, 4) == 56; }},
        {"/fill " + box + " torch", "The box was filled.", [] { return Count(ItemId::Air, 4) == 48; }},
        {"/fill " + box + " air", "The box was filled.", [] { return Count(ItemId::Air, 4) == 64; }},
        {"/fill " + box + " chest", "The block was placed.",
         [] { return Count(ItemId::Chest, 4) == 1 && Locator().TileEntityManager()->GetChest(At(2, 0, 2)); }},
    };
    for (const Case& c : cases) {
        const std::string answer = Enter(c.Line);
        EXPECT_TRUE(answer.starts_with(c.Answer)) << c.Line << " -> " << answer;
        EXPECT_TRUE(c.Holds()) << c.Line;
    }
}

TEST_F(ConsoleTest, WhatIsRefusedSaysWhy) {
    using enum UIElement;
    const std::pair<const char*, UIElement> cases[] = {
        {"/setblock ! ! ! zzz", WrongCommand},
        {"hello", WrongCommand},
        {"/fill1", WrongCommand},
        {"/help teleport", WrongCommand},
        {"/weather rain", WrongCommand},
        {"/time", WrongCommand},
        {"/time add -1", WrongCommand},
        {"/time add 9223372036854775807", WrongCommand},
        {"/time set 0", WrongCommand},
        {"/difficulty 4", WrongCommand},
        {"/enchant x y", EnchantLevel},
        {"/setblock ! 126 ! stone", WrongCoordinate},
        {"/setblock !! ! ! stone", WrongCoordinate},
        {"/setblock ! !2147483647 ! stone", WrongCoordinate},
        {"/setblock 2147483647 9 -2147483648 stone", SetBlockFailed},
        {"/setblock !2 !5 ! fire", SetBlockFailed},
        {"/fill 0 9 0 16 9 0 stone", FillTooBig},
        {"/fill -2147483648 9 0 2147483647 9 0 stone", FillTooBig},
        {"/fill 2147483640 2147483640 0 2147483647 2147483647 0 stone", FillFailed},
        {"/fill 2147483640 9 0 2147483647 9 0 stone", FillFailed},
        {"/fill ! ! ! ! ! ! stone keep", WrongCommand},
        {"/fill ! ! ! ! ! !  hollow", WrongCommand},
    };
    for (const auto& [line, reason] : cases) EXPECT_EQ(Enter(line), Localized(reason)) << line;
    HintsFor("/setblock ! ! ! cobble");
    for (const char* line : {"/setblock ! ! ! zzz", "/fill ! ! ! ! ! ! zzz"})
        EXPECT_EQ(Enter(line), Localized(WrongCommand)) << line << " after another hint";
}

TEST_F(ConsoleTest, ARefusedLineStaysToBeCorrected) {
    StandAt(At());
    EXPECT_EQ(Enter("/setblock !1 ! !2 zzz"), Localized(UIElement::WrongCommand));
    const auto input = Engine::Scenes::Find("Window/Input")->GetComponent<Engine::TextField>();
    EXPECT_EQ(input->GetText(), "/setblock !1 ! !2 zzz");
    for (int i = 0; i < 3; i++) Screen::PressKey(Engine::Key::Backspace);
    Engine::Input::Type("stone");
    Screen::PressKey(Engine::Key::Return);
    EXPECT_EQ(IdAt(1, 0, 2), ItemId::Stone);
    EXPECT_EQ(Enter("/me").find(Localized(UIElement::WrongCommand)), std::string::npos);
    EXPECT_EQ(input->GetText(), "");
}

TEST_F(ConsoleTest, SetRailsAreJoinedAndCarryACart) {
    StandAt(At());
    Enter("/fill " + Cell(2, 0, 2) + " " + Cell(6, 0, 2) + " rail");
    Enter("/setblock " + Cell(6, 0, 3) + " rail");
    Enter("/setblock " + Cell(4, 0, 5) + " rail");
    const auto shape = [](int x, int z) { return World().GetBlockData(At(x, 0, z)).AdditionalData(); };
    for (int x = 2; x < 6; x++) EXPECT_EQ(shape(x, 2), BlockRail::EAST_WEST) << x;
    EXPECT_EQ(shape(6, 2), BlockRail::NORTH_WEST);
    EXPECT_EQ(shape(6, 3), BlockRail::NORTH_SOUTH);
    EXPECT_EQ(shape(4, 5), BlockRail::NORTH_SOUTH) << "alone";
    EXPECT_EQ(BlockRail::GetDir(At(4, 0, 2), Vector3i::Right), Vector3i::Right) << "the way of a cart";
}

TEST_F(ConsoleTest, AnyLineGetsAnAnswer) {
    const char* commands[] = {"/weather",  "/time", "/me",   "/difficulty", "/enchant",
                              "/setblock", "/fill", "/help", "/",           ""};
    const char* words[] = {"",    "!",   "!3",   "!-4", "2",     "7",      "-2147483648", "99999999999999999999",
                           "set", "add", "rain", "air", "stone", "hollow", "<color=",     "\xFF"};
    int answers = 0;
    Engine::Subscriber listener;
    Console().ConsoleUpdate.Add(&listener, [&](const std::string&) { answers++; });
    Console().ConsoleClearAndPrint.Add(&listener, [&](const std::string&) { answers++; });
    Console().HideConsole.Add(&listener, [&] { answers++; });
    std::mt19937 random(1);
    for (int round = 0; round < 5000; round++) {
        std::string line = commands[random() % std::size(commands)];
        for (size_t count = random() % 10; count > 0; count--)
            line += std::string(" ") + words[random() % std::size(words)];
        Console().DescriptionOnValueChanged(line);
        answers = 0;
        Console().CommandExecute(line);
        ASSERT_GT(answers, 0) << line;
    }
}

TEST_F(ConsoleTest, EveryNamedBlockCanBeSetAndCleared) {
    StandAt(At(-6));
    const ConsoleNames names(*Locator().LocalizationController());
    std::string refused;
    for (const auto& block : names.Blocks) {
        if (block.Decor > 1) continue;
        if (!Console().CommandExecute("/fill " + Cell(2, 0, 2) + " " + Cell(3, 1, 3) + " " + block.Name))
            refused += block.Name + " ";
        Ticks(1);
        ASSERT_TRUE(Console().CommandExecute("/fill " + Cell(0, 0, 0) + " " + Cell(5, 5, 5) + " air")) << block.Name;
        ASSERT_TRUE(Console().CommandExecute("/fill " + Cell(0, -1, 0) + " " + Cell(5, -1, 5) + " dirt")) << block.Name;
        EXPECT_EQ(Count(ItemId::Air, 3), 27) << block.Name;
    }
    EXPECT_EQ(refused, "ladder woodentrapdoor vines lilypad tripwirehook garland irontrapdoor itemframe painting ")
        << "these need a wall or water";
}

TEST_F(ConsoleTest, TheLargestFillIsThereAfterANewStart) {
    Enter("/fill " + Cell(2, 0, 2) + " " + Cell(17, 15, 17) + " oakplanks");
    PlayAgain();
    EXPECT_EQ(Count(ItemId::Wooden_Planks, 17), 4096);
    Enter("/fill " + Cell(2, 0, 2) + " " + Cell(17, 15, 17) + " air");
    EXPECT_EQ(Count(ItemId::Air, 16), 4096);
}

TEST_F(ConsoleTest, WeatherEndsAfterItsSecondsAndHoldsUpNoLeaving) {
    PlayOnAFastDevice();
    Enter("/weather rain 3");
    Ticks(40);
    EXPECT_EQ(Locator().WeatherController()->WeatherType(), WeatherType::Rain);
    Ticks(40);
    EXPECT_NE(Locator().WeatherController()->WeatherType(), WeatherType::Rain);

    for (const char* line : {"/weather rain 3", "/weather snow", "/weather lightning 1"}) Enter(line);
    Ticks(80);
    EXPECT_EQ(Locator().WeatherController()->WeatherType(), WeatherType::Snow);
    LeaveWorld();
}

TEST_F(ConsoleTest, TheNetherTakesNeitherWeatherNorWater) {
    PlayOnAFastDevice();
    Player().TeleportToAnotherDimension(DimensionType::Nether);
    Until([] { return Player().PlayerData()->DimensionType == DimensionType::Nether && World().IsWorldBuilded(); });
    Until([] { return !Player().IsEnteringPortal() && IsStable(World().GetChunk(Player().CurrentPosWorld())); });
    const std::string cell = "! !3 !";
    EXPECT_FALSE(Console().CommandExecute("/weather rain"));
    EXPECT_FALSE(Console().CommandExecute("/setblock " + cell + " water"));
    EXPECT_FALSE(Console().CommandExecute("/fill " + cell + " " + cell + " water"));
    EXPECT_TRUE(Console().CommandExecute("/setblock " + cell + " bricks"));
    EXPECT_EQ(World().GetBlockData(Player().CurrentPosWorld() + Vector3i(0, 3, 0)).ItemId(), ItemId::Bricks);
}

TEST_F(ConsoleTest, FilledWaterFlows) {
    Enter("/fill " + Cell(2, 0, 2) + " " + Cell(3, 1, 3) + " water");
    EXPECT_EQ(Count(ItemId::Flowing_Water, 2), 8);
    Ticks(40);
    EXPECT_EQ(IdAt(5, 0, 2), ItemId::Flowing_Water);
    Enter("/fill " + Cell(5, 0, 2) + " " + Cell(5, 0, 3) + " water");
    for (int z : {2, 3}) EXPECT_EQ(World().GetBlockData(At(5, 0, z)).Depth(), 0) << "over what flows";
}

TEST_F(ConsoleTest, NoHalfOfADoorIsLeft) {
    for (int half : {0, 1}) {
        const int x = 2 * half;
        const BlockDataPosition place = World().GetBlockDataPosition(At(x, 0, 2), false);
        const BlockData door = DoorManager::Construct(place, Engine::Vector3::Forward, ItemId::Wooden_door);
        ASSERT_TRUE(DoorManager::Build(door, place, Locator(), false));
        Locator().TileEntityManager()->RegisterTileEntity(ItemId::Wooden_door, place.WorldPos, door, "");
        Enter("/setblock " + Cell(x, half, 2) + " stone");
        Ticks(2);
        EXPECT_EQ(IdAt(x, half, 2), ItemId::Stone) << half;
        EXPECT_EQ(IdAt(x, 1 - half, 2), ItemId::Air) << half;
    }
}

TEST_F(ConsoleTest, AfterAnAnswerTheNextLineCanBeTypedAndEscapeStillLeaves) {
    Enter("/help");
    Engine::Input::Type("/me");
    Screen::Wait(0.1f);
    Screen::PressKey(Engine::Key::Return);
    EXPECT_TRUE(Screen::TextOf("Hints").starts_with(Localized(UIElement::PlayerCoordinate)));
    Screen::Escape();
    EXPECT_FALSE(IsOpen());
}

TEST_F(ConsoleTest, TheHistoryKeepsFifteenLinesAndOnlyEnterOrSendRuns) {
    for (int i = 1; i <= 16; i++) Enter(std::to_string(i));
    Write("/me");
    ASSERT_TRUE(Screen::Tap("Answers"));
    EXPECT_EQ(Screen::TextOf("Commands"), "2\n3\n4\n5\n6\n7\n8\n9\n10\n11\n12\n13\n14\n15\n16");
    ASSERT_TRUE(Screen::Tap("SendButton"));
    EXPECT_TRUE(Screen::TextOf("Commands").ends_with(fmt::format("/me [{},{},{}]", At().x, At().y, At().z)));
    EXPECT_EQ(Enter(""), Localized(UIElement::EnterHelp));
}

class ConsolePictures : public ConsoleTest {
protected:
    ConsolePictures() : ConsoleTest(Pictures::Options(1280, 720)) {}
};

TEST_F(ConsolePictures, HintsFollowTheTyping) {
    Enter("/me");
    Enter("/help");
    Pictures::Take("ConsoleHelp");
    EXPECT_EQ(HintsFor("/ti"), "<color=red>time</color>: Moves the time of day on.\n");
    EXPECT_EQ(HintsFor("/s x"), "/setblock <position: x y z> <tileName: Block>\n");
    EXPECT_TRUE(HintsFor("/setblock 1").ends_with(Localized(UIElement::ConsoleExclamationMarkMessage) + "\n"));
    EXPECT_NE(HintsFor("/setblock ! ! ! wool").find("\nred<color=red>wool</color>\n"), std::string::npos);
    Pictures::Take("ConsoleHints");
    Enter("/fill 1 2 3 4 5 6 stoned");
    Pictures::Take("ConsoleRefused");
}

}  // namespace Vantor::Cubora
