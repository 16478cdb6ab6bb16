/*
 * Compares small helpers for texts, sorting, bits, codes, numbers and blocks with worked results.
 * Where a helper looks up a text, a fake localization answers with the name of the text itself, so
 * the expected strings show which text was chosen. The tests share no state; those that need texts
 * make their own locator, which must stay alive during the calls.
 */
#include "common/spare/SpareHelpers.h"
#include "entities/Boxes.h"
#include "frame/texts/HumanNumbers.h"
#include "network/PlayerCodes.h"
#include "player/building/RoomForPlayers.h"
#include "player/stats/DamageMeaning.h"
#include "services/analytics/CamelCase.h"
#include "tools/spare/playtests/Arguments.h"
#include "ui/shop/ShellSort.h"
#include "world/blocks/BlockMeaning.h"

#include <gtest/gtest.h>

#include "frame/texts/UIElement.h"
#include "shared/util/EnumNames.h"
#include "support/NoTexts.h"
#include "support/TestLocator.h"
#include "tileentities/Door.h"

namespace Vantor::Cubora {

namespace {

struct Number {
    int value;
    // The order ShellSort goes by. The sorted elements are shared pointers, so it is asked of what
    // they point to.
    bool CheckIfLessThen(const Number& other) const { return value < other.value; }
};

struct Texts : NoTexts {
    std::string GetDescription(UIElement text, bool, const Engine::SceneObject*) const override {
        // Makes a place for the number: DaysAgo becomes "{0} DaysAgo", and 6 days read "6
        // DaysAgo".
        if (ToString(text).ends_with("Ago")) return "{0} " + ToString(text);
        // Two places for the name, to show that both are filled.
        return text == UIElement::SlainByServerPlayer ? "{0} won, {0}!" : ToString(text);
    }
};

struct HelperLocator : TestLocator {
    ServicePtr<ILocalizationController> LocalizationController() const override { return &texts; }
    mutable Texts texts;
};

}  // namespace

TEST(Helper, TellsHowLongAgoAWorldWasPlayed) {
    // 1972 is a leap year, so 3 * 365 days after the start of 1970 is its last day, and 30 more
    // give 30 January 1973.
    constexpr int64_t Day = 86400 * TicksPerSecond, January30 = UnixEpochTicks + (3 * 365 + 30) * Day;
    const HelperLocator locator;
    // A time in the future counts as today. The units change between neighbours: 27 days are still
    // weeks, 29 are a month, and 360 are 11 months, not yet a year.
    const std::pair<int64_t, std::string> cases[] = {{-5, "Today"},      {0, "Today"},       {1, "1 DayAgo"},
                                                     {6, "6 DaysAgo"},   {10, "1 WeekAgo"},  {27, "3 WeeksAgo"},
                                                     {29, "1 MonthAgo"}, {40, "1 MonthAgo"}, {360, "11 MonthsAgo"},
                                                     {430, "1 YearAgo"}, {800, "2 YearsAgo"}};
    for (const auto& [days, text] : cases)
        EXPECT_EQ(Helper::GetLastPlayingTime(January30 - days * Day, January30), "LastTimePlayed - " + text);
    // The lowest possible value is taken as year 1, hence 1973 - 1 = 1972, where a plain
    // subtraction would overflow.
    EXPECT_EQ(Helper::GetLastPlayingTime(INT64_MIN, January30), "LastTimePlayed - 1972 YearsAgo");
}

TEST(Helper, TellsTheCauseOfDeath) {
    const HelperLocator locator;
    EXPECT_EQ(Helper::GetCauseOfDeath(DamageType::Lightning, "Ann"), "Slain");
    EXPECT_EQ(Helper::GetCauseOfDeath(DamageType::Campfire, "Ann"), "SlainByFire");
    // A name that looks like a placeholder is put in as it is and not filled again.
    EXPECT_EQ(Helper::GetCauseOfDeath(DamageType::ServerPlayer, "{0}"), "{0} won, {0}!");
    EXPECT_EQ(Helper::GetCauseOfDeath(DamageType::ServerPlayer, "Ann"), "Ann won, Ann!");
    // Without a name another text is chosen, one that has no gap for it.
    EXPECT_EQ(Helper::GetCauseOfDeath(DamageType::ServerPlayer, ""), "SlainByPlayer");
}

TEST(Helper, SortsWithItsOwnGaps) {
    EXPECT_TRUE(Helper::GenerateIntervals(1).empty());
    EXPECT_EQ(Helper::GenerateIntervals(26), std::vector<size_t>{1});
    // Each gap is three times the one before plus 1. The last pass needs gap 1, or neighbours
    // could stay out of order; 26 items get by with that one alone.
    EXPECT_EQ(Helper::GenerateIntervals(81), (std::vector<size_t>{1, 4, 13}));
    std::vector<std::shared_ptr<Number>> numbers;
    // 37 and 100 share no factor, so the values 0, 37, 74, 11 and so on hit each number below 100
    // once, and after sorting a value equals its index.
    for (int i = 0; i < 100; i++) numbers.push_back(std::make_shared<Number>(Number{i * 37 % 100}));
    Helper::ShellSort(numbers);
    for (int i = 0; i < 100; i++) EXPECT_EQ(numbers[i]->value, i);
}

TEST(Helper, PacksBitsAndHalves) {
    uint8_t bytes[2] = {0xFF, 0xFF};
    Helper::SetBit(bytes[0], 7, false);
    EXPECT_EQ(bytes[0], 0x7F);
    // The index counts half bytes, so 2 and 3 are the high and the low half of bytes[1]: 0xFF
    // becomes 0xAF and then 0xA5.
    bytes[1] = Helper::CodeByte(bytes, 2, 0xA);
    bytes[1] = Helper::CodeByte(bytes, 3, 0x5);
    EXPECT_EQ(bytes[1], 0xA5);
    EXPECT_EQ(Helper::DecodeByte(bytes[1], 2), 0xA);
    // The halves come back in the reverse order of MakeLong's arguments, and the sign bits of -1
    // must not spill into the half that holds 1.
    EXPECT_EQ(Helper::LongToDoubleInt(Helper::MakeLong(1, -1)), (std::array{-1, 1}));
    // 255 is the last value a byte holds; 256 throws instead of wrapping to 0.
    EXPECT_THROW(Helper::ToByteArray(std::array{255, 256}), std::out_of_range);
}

TEST(Helper, FindsTheChunksOfACircle) {
    // Points lie 16 apart and come sorted by x, then by the second coordinate. Radius 2 leaves out
    // diagonals such as {16, 16}.
    EXPECT_EQ(Helper::CirclePointsEnumerator(2), (std::vector<Vector2i>{{-16, 0}, {0, -16}, {0, 0}, {0, 16}, {16, 0}}));
    EXPECT_EQ(Helper::CirclePointsEnumerator(3).size(), 9u);
}

TEST(Helper, PlayerCodesReadBack) {
    for (int64_t id : {0L, 1L, 36L, 46655L, 1L << 40, INT64_MAX}) {
        // None of the ids is -1, so a call that writes nothing is noticed.
        int64_t back = -1;
        EXPECT_TRUE(Helper::CodePlayerId(Helper::DecodePlayerId(id), back));
        EXPECT_EQ(back, id);
    }
    // The lowest digit comes first in base 36, with 'a' as 0 and '9' as 35: 35 + 35 * 36 + 35 *
    // 1296 = 46655. The code is filled up with 'a' to six signs.
    EXPECT_EQ(Helper::DecodePlayerId(46655), "999aaa");
    int64_t id = 7;
    EXPECT_FALSE(Helper::CodePlayerId("aBc", id));
    // A refused code resets the id to 0, so the old 7 can't be mistaken for a result.
    EXPECT_EQ(id, 0);
    EXPECT_FALSE(Helper::CodePlayerId(std::string(14, '9'), id)) << "too long for an id, not another player's";
}

TEST(Helper, NumbersAreShownShortly) {
    struct Case {
        int64_t number;
        const char* text;
    };
    // Three digits are kept and halves go up, so 12250 reads 12.3k and 1005 reads 1.01k. 999999
    // stays at 999k rather than turning into 1000k, and a negative number shows as 0.
    for (Case c :
         {Case{1500, "1.5k"}, Case{12345, "12.3k"}, Case{999, "999"}, Case{123456789, "123M"}, Case{999999, "999k"},
          Case{-5, "0"}, Case{1000, "1k"}, Case{12250, "12.3k"}, Case{1005, "1.01k"}, Case{9999, "10k"}}) {
        EXPECT_EQ(Helper::ToHumanReadable(c.number), c.text);
    }
    // Sizes are divided by 1024, not 1000: 1536 / 1024 = 1.5.
    EXPECT_EQ(Helper::ToHumanReadable(1536, NumberSettings::SizeInBytes), "1.5KB");
    // In a run of capitals the last one begins the next word, so XMLReader parts before the R.
    EXPECT_EQ(Helper::SplitCamelCase("XMLReaderDamageType"), "XML Reader Damage Type");
    // The é takes two bytes in UTF-8, which must stay together.
    EXPECT_EQ(Helper::SplitCamelCase("CaféBar"), "Café Bar");
    EXPECT_EQ(Helper::FixArgsParam(" \"a b\"\n"), "a b");
    // Both sides are divided by their greatest common divisor, 180.
    EXPECT_EQ(Helper::GetAspectRatio(2340, 1080), Engine::Vector2(13, 6));
}

TEST(Helper, SlopesStandForPlainBlocks) {
    // Passed by reference: it goes in as the slope's variant and comes out as the plain block's,
    // here 9 to 1. A variant without a counterpart, such as 40, leaves block and decor as they
    // were.
    uint8_t decor = 9;
    EXPECT_EQ(Helper::ConvertSlopeIdToDefaultId(ItemId::SlopeSpecial, decor), ItemId::Red_Sandstone);
    EXPECT_EQ(decor, 1);
    decor = 40;
    EXPECT_EQ(Helper::ConvertSlopeIdToDefaultId(ItemId::SlopeSpecial, decor), ItemId::SlopeSpecial);
    EXPECT_EQ(decor, 40);
}

// Else who opens a door that somebody else built lower would make two upper halves of it.
TEST(Helper, ADoorIsTheSameHoweverItStandsButNotItsOtherHalf) {
    const auto door = [](int decor) { return BlockData(ItemId::Wooden_door, uint8_t(decor)); };
    EXPECT_TRUE(Helper::IsSameKind(door(0), door(Door::Open | Door::RightHinge)));
    EXPECT_TRUE(Helper::IsSameKind(door(Door::UpperHalf), door(Door::UpperHalf | Door::Open)));
    EXPECT_FALSE(Helper::IsSameKind(door(0), door(Door::UpperHalf)));
}

TEST(Helper, NobodyBuildsIntoAPlayer) {
    Engine::Vector3 player(10.5f, 64, 3.2f);
    // One above the player's y and 0.8 off in z is refused; 3 above, or 1.5 off in x, is allowed.
    EXPECT_TRUE(Helper::IsBuildingOnPlayer(player, {10, 65, 4}));
    EXPECT_FALSE(Helper::IsBuildingOnPlayer(player, {10, 67, 4}));
    EXPECT_FALSE(Helper::IsBuildingOnPlayer(player, {12, 65, 4}));
    // A size of 9 starts at -4, half of it rounded down, but the height of 3 starts at -2, one
    // lower than that rule would give.
    EXPECT_EQ(Helper::GetBox({0, 0, 0}, {9, 3, 9}).front(), Vector3i(-4, -2, -4));
}

}  // namespace Vantor::Cubora
