/*
 * Checks sign-in, scores, achievements and reminders against a phone and a game center that note
 * the calls made to them. Keys and stored scores have to be in place before the program starts.
 * Phone.Calls() hands over the calls and empties the list, so each check sees just what happened
 * since the one before. The tests at the end need no running platform: they check the reckoning of
 * reminder times and the stored form of scores.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "frame/settings/PrefsManager.h"
#include "services/GameServices.h"
#include "services/outside/PlatformServices.h"
#include "services/outside/ServiceKeys.h"
#include "services/platform/IosGameCenterController.h"
#include "support/GameSession.h"
#include "support/RecordedPhone.h"
#include "support/StandInApi.h"

namespace Vantor::Cubora {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class RecordedGameCenter : public GameCenterService {
public:
    // Installed for exactly as long as it lives, so that no pointer to a destroyed object stays
    // behind.
    RecordedGameCenter() { Install(this); }
    ~RecordedGameCenter() override { Install(nullptr); }

    std::vector<std::string> Calls;

private:
    void Init() override {}
    void LoadAchievements(PlatformAnswer answer) override { answer({.Success = true}); }
    void LoadLeaderboardInfo(const std::string&, PlatformAnswer answer) override {
        // Answers at once, within the call. The 7 is the score a board starts from, so a single
        // build is reported as 8.
        answer({.Success = true, .Number = 7});
    }
    void SubmitAchievement(const std::string& id, float percent, bool) override {
        Calls.push_back(fmt::format("{} {:.0f}%", id, percent));
    }
    void ReportScore(const std::string& id, int64_t score) override {
        Calls.push_back(fmt::format("{} {}", id, score));
    }
};

class PlatformServices : public GameSession {
protected:
    void TearDown() override { Close(); }
    static GameServicesControllerBase& Services() { return GameServices::Instance(); }

    StandInApi Api;
    RecordedPhone Phone;
};

TEST_F(PlatformServices, ScoresAndAchievementsCountWhileThePlayerIsSignedIn) {
    ServiceKeys::Get().AndroidAchievements = {"wood", "table", "axe", "pickaxe", "diamond"};
    ServiceKeys::Get().AndroidLeaderboards = {"digger", "builder", "hunter", "sage"};
    // With 40 stored, the one kill below has to be reported as 41.
    PrefsManager::I().KillLeaderboardScore.Set(LeaderboardControllerBase::Encrypt(40));
    std::string authorization;
    Api.Endpoint("POST", "/Login/UpdateAuthorization", [&](const auto& request) {
        authorization = request.Body;
        return Api.Json(LoginViewModel{.Token = *Api.Tokens.begin(), .UserName = "Known", .Coins = {100}});
    });
    StartProgram();
    LeaderboardControllerBase& boards = Services().LeaderboardController();
    // This dig comes before the boards are initialized, and no digger score appears in the first
    // list of calls.
    boards.UpdateDigScore(false);
    Until([&] { return boards.Initialized(); }, 0.3f);
    EXPECT_THAT(authorization, HasSubstr("g-42"));

    // The calls that pass true leave no trace in the list below, nor does the experience. Of these
    // five calls only the axe and the kill reach the phone.
    Services().AchievementsController().UnlockAchievement(AchievementName::CreateAxe, false, 0);
    Services().AchievementsController().UnlockAchievement(AchievementName::CreatePickaxe, true, 0);
    boards.UpdateKillScore(false);
    boards.UpdateBuildScore(true);
    boards.UpdateExpirience(5, false);
    boards.UpdateChangedScores();
    // Nothing has changed since the call before, so the hunter score is not sent twice.
    boards.UpdateChangedScores();
    EXPECT_THAT(Phone.Calls(), ElementsAre("sign in", "unlock axe", "hunter 41"));
    EXPECT_EQ(LeaderboardControllerBase::Decrypt(PrefsManager::I().KillLeaderboardScore.Get()), 41);

    // One dig on each side of the sign-out yields a single report; the update that follows adds
    // nothing.
    boards.UpdateDigScore(false);
    Services().SignOut();
    boards.UpdateDigScore(false);
    boards.UpdateChangedScores();
    EXPECT_THAT(Phone.Calls(), ElementsAre("digger 26"));
    EXPECT_FALSE(Services().ShouldBeSignedIn());
}

TEST_F(PlatformServices, OnlyARefusalEndsTheWishToSignIn) {
    constexpr int NetworkError = 7, CancelledByThePlayer = 12501;
    Phone.SignInScreen = {.Status = NetworkError};
    StartProgram();
    Frames(2);
    EXPECT_TRUE(Services().ShouldBeSignedIn());

    // Drops the sign-in made at the start, leaving only those asked for below.
    Phone.Calls();
    Phone.SignInScreen = {.Status = CancelledByThePlayer};
    Services().SignIn();
    // The second request opens no further sign-in screen.
    Services().SignIn();
    Frames(2);
    EXPECT_THAT(Phone.Calls(), ElementsAre("sign in"));
    EXPECT_FALSE(Services().ShouldBeSignedIn());
}

TEST_F(PlatformServices, TheOtherPlatformCountsFromItsSignInToItsSignOut) {
    ServiceKeys::Get().AppleAchievements = {"wood", "table", "axe", "pickaxe", "diamond"};
    ServiceKeys::Get().AppleLeaderboards = {"digger", "builder", "hunter", "sage"};
    StartProgram();
    // Declared before the controller, so that it is installed when the controller is built and is
    // destroyed after it.
    RecordedGameCenter center;
    IosGameCenterController services;
    auto play = [&] {
        services.AchievementsController().UnlockAchievement(AchievementName::DigDiamond, false, 0);
        services.LeaderboardController().UpdateBuildScore(false);
    };
    play();
    center.AuthenticationFinished.Raise({.Success = true});
    play();
    // An answer without success ends the signed-in time, so only the middle one of the three
    // rounds of play is counted.
    center.AuthenticationFinished.Raise({});
    play();
    EXPECT_THAT(center.Calls, ElementsAre("diamond 100%", "builder 8"));
}

TEST_F(PlatformServices, TheMenuSchedulesTheReminderOfTheDailyReward) {
    StartProgram();
    Until([&] { return !Phone.Reminders.empty(); });
    EXPECT_EQ(Phone.Reminders.at(0).DelaySeconds, 3600);
    EXPECT_THAT(Phone.Reminders.at(0).Message, testing::EndsWith(" 4"));

    // A delay of 0.5 is too short to leave a reminder, while 9 is long enough. Reminders are kept
    // under the number of their type.
    Services().NotificationController().ScheduleNotification(NotificationType::PushNotification3, 0.5, -1, "");
    Services().NotificationController().ScheduleNotification(NotificationType::PushNotification4, 9, -1, "");
    EXPECT_FALSE(Phone.Reminders.contains(3));
    EXPECT_EQ(Phone.Reminders.at(4).Title, "Ironholm");
    EXPECT_THAT(Phone.Reminders.at(4).Message, HasSubstr("caves"));
}

TEST(Reminders, AreDueAtTheNextSuchHour) {
    using namespace std::chrono;
    // The first of January 2024 is a Monday. Nine o'clock has passed by an hour, so the next
    // Monday at nine is seven days less one hour away, while eleven is still to come today.
    const local_seconds mondayAtTen = local_days(2024y / January / 1) + 10h;
    EXPECT_EQ(NotificationController::GetDelayUntilNextDay(Monday, 9, mondayAtTen), days(6) + 23h);
    EXPECT_EQ(NotificationController::GetDelayUntilNextDay(Monday, 11, mondayAtTen), 1h);
    EXPECT_EQ(NotificationController::GetDelayAfterDays(2, 9, {}, mondayAtTen), days(1) + 23h);
    // Two days on is Wednesday the 3rd, so the Tuesday of the same week is too early. The next is
    // the 9th at nine, 7 days and 23 hours away.
    EXPECT_EQ(NotificationController::GetDelayAfterDays(2, 9, Tuesday, mondayAtTen), days(7) + 23h);
}

using StoredScores = GameTest;

TEST_F(StoredScores, ComeBackAsTheyWereOrAsZero) {
    for (int64_t score : {int64_t{0}, int64_t{1}, INT64_MAX}) {
        const std::string stored = LeaderboardControllerBase::Encrypt(score);
        // The stored length does not depend on the size of the score.
        EXPECT_EQ(stored.size(), 11u);
        EXPECT_EQ(LeaderboardControllerBase::Decrypt(stored), score);
    }
    // Has to be announced before the two unreadable values, which are logged as errors and read as
    // zero.
    ExpectErrors(2);
    EXPECT_EQ(LeaderboardControllerBase::Decrypt("no score"), 0);
    EXPECT_EQ(LeaderboardControllerBase::Decrypt("AAA"), 0);
}

}  // namespace Vantor::Cubora
