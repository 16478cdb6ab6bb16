/*
 * Checks what the loggers print and what they write to disk. DebugVantor filters by a level and a
 * category held in static settings, LogUtility gathers entries in memory and appends them to the
 * file of a world, and DebugLogUtility writes a line only when told to. The logger's prefix is
 * taken from the class that creates it.
 */
#include <gmock/gmock.h>

#include "common/PathHelper.h"
#include "frame/LogUtility.h"
#include "frame/WorkingFolder.h"
#include "frame/records/GameData.h"
#include "frame/spare/DebugLogUtility.h"
#include "frame/spare/VantorLogger.h"
#include "support/GameTest.h"
#include "support/TestLocator.h"

using namespace Vantor::Cubora;
using testing::MatchesRegex;

namespace Logs {
// The template, the returned pair and the parameter all add names and brackets to the function's
// signature, among which the name of the class has to be found.
template <class T>
struct Owner {
    static std::pair<int, int> Prefix(std::string& prefix) {
        prefix = VantorLogger().ClassPrefix();
        return {};
    }
};
}  // namespace Logs

namespace {
struct LoggingTest : GameTest {
    // The settings are static and would otherwise carry over into the tests that run next.
    ~LoggingTest() override {
        DebugVantor::EnableColors = false;
        DebugVantor::EnabledLogCategory = DebugVantor::LogCategory::Any;
    }
};
}  // namespace

TEST_F(LoggingTest, PrintsByLevelAndCategory) {
    using enum DebugVantor::LogCategory;
    ExpectErrors(2);
    DebugVantor::Level = DebugVantor::LogLevel::Warnings;
    DebugVantor::LogError("too quiet");
    DebugVantor::Level = DebugVantor::LogLevel::All;
    DebugVantor::LogDebugError("never");
    DebugVantor::LogError("plain", Multiplayer);
    DebugVantor::EnabledLogCategory = RESTApi;
    DebugVantor::EnableColors = true;
    // With one category enabled, only the message of that category is printed; one marked Any does
    // not pass the filter either.
    for (auto category : {Any, Multiplayer, RESTApi}) DebugVantor::LogError("x", category);
    EXPECT_THAT(errors, testing::ElementsAre("plain", MatchesRegex("<color=#0000FF>[0-9]{2}:RESTApi</color>=> x")));
}

TEST_F(LoggingTest, AWorldsLogIsWrittenWithTheHundredthEvent) {
    struct Playing : TestLocator {
        mutable Vantor::Cubora::GameData data;
        ServicePtr<Vantor::Cubora::GameData> GameData() const override { return &data; }
    } locator;
    PathHelper::InitFromMainThread();
    std::filesystem::path folder = PathHelper::WorldPath("", 0), file = folder / "7.log";
    LogUtility::InitPath("name", "7");
    LogUtility::Log(std::out_of_range("unused"), "d");
    // The exception and these 99 events make 100 entries that stay in memory. The next one sets
    // off the write, which fails for want of a folder, yet is kept too: hence 101 lines later on.
    for (int i = 0; i < 99; i++) LogUtility::Log("event", "e");
    EXPECT_THROW(LogUtility::Log("event", "e"), std::runtime_error) << "the world has no folder yet";

    std::filesystem::create_directories(folder);
    LogUtility::WriteToFile(false);
    std::string text = TextOf(file);
    // The entry of an exception carries its type, not its text, and leaves the last field empty;
    // that of a plain event fills it.
    EXPECT_THAT(text, MatchesRegex("[0-9]{14};out_of_range;d;;\n([0-9]{14};event;e;[^;\n]+;\n)+"));
    EXPECT_EQ(std::ranges::count(text, '\n'), 101) << "nothing was lost by the failure";
    LogUtility::Log("event", "next");
    EXPECT_EQ(TextOf(file), text);
    LogUtility::WriteToFile(true);
    EXPECT_THAT(TextOf(file).substr(text.size()), MatchesRegex("[0-9]{14};event;next;[^\n]*\n"));
}

TEST_F(LoggingTest, DebugLinesReachTheirFileOnlyWhenAsked) {
    WorkingFolder folder;
    DebugLogUtility::Log("a", LogColor::RED, true);
    DebugLogUtility::Log("b", LogColor::TEAL, false);
    DebugLogUtility::Log("c", LogColor::BLUE, true);
    EXPECT_EQ(TextOf("DebugLog.txt"), "a\nc\n");
}

TEST(VantorLogger, IsNamedAfterItsOwner) {
    std::string prefix;
    Logs::Owner<int>::Prefix(prefix);
    EXPECT_THAT(prefix, MatchesRegex("Logs::Owner<(T|int)>: "));  // as the compiler says it
}
