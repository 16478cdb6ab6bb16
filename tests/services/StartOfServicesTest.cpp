/*
 * Checks what the services do when the program starts: what a first session reports and a later
 * one leaves out, how missed days are counted, and how errors reach the server. Settings outlive a
 * Restart, which is how a second start knows of the first. Tests prepare settings or addresses,
 * start the program, let time pass in the engine and then read what was recorded or posted.
 * Reading empties the records, so a later check covers only what is new.
 */
#include <gmock/gmock.h>

#include "frame/settings/PrefsManager.h"
#include "network/webapi/ServerAddresses.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/FirebaseDynamicLinksController.h"
#include "services/analytics/GATimeManager.h"
#include "services/liveops/ErrorAnalyticsController.h"
#include "services/outside/ServiceKeys.h"
#include "services/platform/NotificationController.h"
#include "support/GameSession.h"
#include "support/RecordedAnalytics.h"
#include "support/Screen.h"
#include "support/StandInServer.h"

namespace Vantor::Cubora {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

class StartOfServices : public GameSession {
protected:
    void TearDown() override { Close(); }
    void Restart() {
        // Closing comes first, so that reports made on the way out are dropped with the old ones.
        // Events are not cleared here; a test has to read those itself.
        Close();
        Recorded.Reports();
        StartAgain();
    }
    // Has to run before StartProgram or Restart, since the start compares these settings with
    // today. The date is local and has no separators; month and day are padded to two digits.
    static void PretendLastStart(int daysAgo, int retentionDay) {
        const std::chrono::year_month_day day(
            std::chrono::floor<std::chrono::days>(NotificationController::LocalNow()) - std::chrono::days(daysAgo));
        PrefsManager::I().RollingRetentionDate.Set(
            fmt::format("{}{:02}{:02}", int(day.year()), unsigned(day.month()), unsigned(day.day())));
        PrefsManager::I().RetentionDay.Set(retentionDay);
    }

    RecordedAnalytics Recorded;
};

TEST_F(StartOfServices, OnlyTheFirstSessionTellsOfTheDevice) {
    StartProgram();
    EXPECT_TRUE(GameAnalyticsController::Instance().IsFirstSession());
    // Nothing leaves at once: events wait in a queue until analytics are ready.
    EXPECT_THAT(Recorded.Events(), IsEmpty());
    Screen::Wait(2.5f);
    // The order is checked as well: the End line comes ahead of the Start line of the same
    // loading.
    EXPECT_THAT(
        Recorded.Events(),
        ElementsAre(StartsWith("Loading_Stage Step_Name='End' Loading_Type='StartGame' Loading_Id=1 Time_passed="),
                    StartsWith("Device_Memory Memory="),
                    "Loading_Stage Step_Name='Start' Loading_Type='StartGame' Loading_Id=1"));
    // The prefix R takes in both "Rolling" and "Ram", so no other report with that letter may
    // appear.
    EXPECT_THAT(Recorded.Reports("R"), ElementsAre("Rolling retention: Day - 00", StartsWith("Ram : ")));
    EXPECT_THAT(Recorded.Reports("WAU"), SizeIs(1));

    Restart();
    Screen::Wait(2.5f);
    EXPECT_FALSE(GameAnalyticsController::Instance().IsFirstSession());
    EXPECT_THAT(Recorded.Events("Device"), IsEmpty());
    EXPECT_EQ(Recorded.SessionId, 1);
    EXPECT_THAT(Recorded.Reports("Ram"), IsEmpty());
    EXPECT_THAT(Recorded.Reports("WAU"), IsEmpty());
}

TEST_F(StartOfServices, RetentionCatchesUpOnMissedDaysUntilTheNinetieth) {
    // Five days after day 88 would make 93, but the count ends at 90, so just 89 and 90 are
    // reported.
    PretendLastStart(5, 88);
    StartProgram();
    EXPECT_THAT(Recorded.Reports("Rolling"), ElementsAre("Rolling retention: Day - 89", "Rolling retention: Day - 90"));
    // Keeps the day that the first start has stored, and lets one more day pass.
    PretendLastStart(1, PrefsManager::I().RetentionDay.Get());
    Restart();
    EXPECT_THAT(Recorded.Reports("Rolling"), IsEmpty());
}

TEST_F(StartOfServices, ADamagedRetentionDateBeginsAnew) {
    // A date that cannot be read is treated like none: the count begins at day 00, as in a first
    // session.
    PrefsManager::I().RollingRetentionDate.Set("2026-x-9");
    StartProgram();
    EXPECT_THAT(Recorded.Reports("Rolling"), ElementsAre("Rolling retention: Day - 00"));
}

TEST_F(StartOfServices, WithoutItsPlatformTheQueueStaysBounded) {
    // Must be set before the start, which runs into it and logs the one error announced below.
    Recorded.MissingDependencies = "UnavailableDisabled";
    ExpectErrors(1);
    StartProgram();
    Screen::Wait(3);
    // Twice as many as the queue holds. Nothing may get out before Init is called by hand, which
    // then releases the 1000 that were kept.
    for (int i = 0; i < 2000; i++) FirebaseAnalyticsController::Instance().SendPromo("Again");
    EXPECT_THAT(Recorded.Events(), IsEmpty());
    FirebaseAnalyticsController::Instance().Init();
    EXPECT_THAT(Recorded.Events(), SizeIs(1000));
}

TEST_F(StartOfServices, AnInvitationNamesARoomAndNothingElse) {
    StartProgram();
    ServiceKeys::Get().DeepLinkPrefix = "https://join/";
    ServiceKeys::Get().DynamicLinkDomain = "https://links.example";
    const std::string room = Guid::NewGuid().ToString();
    using Links = FirebaseDynamicLinksController;
    // The inner link becomes a single query value, so its colon and slashes are percent-encoded,
    // while the digits and dashes of the room stay as they are.
    EXPECT_THAT(Links::GetMultiplayerLink(room),
                StartsWith("https://links.example/?link=https%3A%2F%2Fjoin%2F" + room + "&apn="));
    // A link, a bare id and an id amid pasted text lead to the same room. Text without an id gives
    // no room at all.
    EXPECT_EQ(Links::RoomOf("https://join/" + room), room);
    EXPECT_EQ(Links::RoomOf(room), room);
    EXPECT_EQ(Links::RoomOf("Come into my world: ./play " + room + "\n"), room);
    EXPECT_EQ(Links::RoomOf("https://join/../admin"), std::nullopt);
}

TEST(SessionTime, IsToldInSpans) {
    // Spans are one minute wide below 15 minutes, five wide up to an hour and open from there. A
    // limit belongs to the span above it: 899 seconds are still "14 - 15 min", 900 are "15 - 20
    // min".
    const std::pair<float, const char*> cases[] = {{59.9f, "0 - 1 min"}, {60, "1 - 2 min"},     {899, "14 - 15 min"},
                                                   {900, "15 - 20 min"}, {3599, "55 - 60 min"}, {3600, "more 60 min"}};
    for (const auto& [seconds, span] : cases) EXPECT_EQ(GATimeManager::GetTime(seconds), span);
}

class ErrorReports : public GameSession {
protected:
    // The address is in place before the test starts the program, so even the first post arrives
    // at this server.
    ErrorReports() {
        ServerAddresses::Edit().ErrorApiUrl = Server.Url();
        Server.Route("POST", "/api/errors", [](const auto&) { return StandInServer::Reply{}; });
    }
    // The address is shared by all tests and must not stay behind. Closing first makes sure that
    // the program no longer runs when it is cleared.
    void TearDown() override {
        Close();
        ServerAddresses::Edit().ErrorApiUrl.clear();
    }
    // Lets the time pass in quarter seconds and settles after each, so that requests and replies
    // get through. The exchange empties the server's list, so the next call returns only newer
    // bodies.
    std::vector<std::string> Posted(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.25f) {
            Engine::Step(0.25f);
            Engine::Settle();
        }
        std::vector<std::string> bodies;
        for (const auto& request : std::exchange(Server.Requests, {})) bodies.push_back(request.Body);
        return bodies;
    }

    StandInServer Server;
};

TEST_F(ErrorReports, EqualErrorsOfAnyThreadTravelTogetherEscapedAndCut) {
    StartProgram();
    // The first post after a start carries no error; reading it here keeps it out of the later
    // checks.
    EXPECT_THAT(Posted(1), ElementsAre("Data=Empty"));
    // Counts the three lines logged by the threads; the exception below is handed to the
    // controller directly.
    ExpectErrors(3);
    // Each thread ends before the next begins, so the errors come from other threads but in a
    // fixed order.
    for (const char* message : {"Täg & <M>!", "Täg & <M>!", "Täg & <M>!"})
        std::thread(Engine::Log::Error, message).join();
    Engine::Log::Warning("Not worth a report");
    ErrorAnalyticsController::OnError(Engine::LogType::Exception, std::string(40000, 'm'), std::string(700, 's'));

    const auto bodies = Posted(2);
    ASSERT_THAT(bodies, SizeIs(2));
    // Three equal errors make one post with the count 3 in C, and the warning makes none. Texts
    // are percent-encoded as UTF-8: ä becomes %C3%A4, and & becomes %26 because a bare one would
    // separate form fields.
    EXPECT_THAT(
        bodies[0],
        testing::MatchesRegex(
            "Data=<LL>Error</LL><M>T%C3%A4g%20%26%20%3CM%3E!</M><ST>[^<]*</ST><Ts>5[0-9]{18}</Ts>"
            "<AI>[^<&]*</AI><DM>[^<& ]*</DM><OSV>[^<& ]*</OSV><Pr>Google</Pr><V>5.0.5</V><UI>[a-z0-9]+</UI><C>3</C>"));
    // Of 40000 letters the message keeps 1000, and of 700 the stack keeps 625.
    EXPECT_THAT(bodies[1], HasSubstr("<M>" + std::string(1000, 'm') + "</M><ST>" + std::string(625, 's') + "</ST>"));
}

TEST_F(ErrorReports, AFailedPostIsRepeatedAfterTenSeconds) {
    StartProgram();
    Posted(1);
    Server.SpoilAll("/api/errors", Mishap::Error);
    ErrorAnalyticsController::OnError(Engine::LogType::Error, "Lost", "");
    // The refused attempt is counted as well. Nine seconds end before the repeat is due, so there
    // must be just this one.
    EXPECT_THAT(Posted(9), SizeIs(1));
    Server.Mend();
    // The report survives the failure and is sent once more; success ends the repeats, even within
    // 30 seconds.
    EXPECT_THAT(Posted(30), ElementsAre(HasSubstr("<M>Lost</M>")));
}

}  // namespace Vantor::Cubora
