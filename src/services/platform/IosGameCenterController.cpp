/*
 * Connects the game's achievements and leaderboards to Game Center. The constructor listens for
 * authentication results and then starts authentication; each result is passed to the base class
 * as a connect or a disconnect. The achievement and leaderboard controllers load their data in
 * Init and wrap their handlers in _answers, so that an answer arriving after its owner has ended
 * is dropped.
 */
#include "services/platform/IosGameCenterController.h"

#include "frame/DebugVantor.h"
#include "services/outside/ServiceKeys.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

static GameCenterService& GameCenter() {
    return GameCenterService::Get();
}

static std::string AppleIdOf(LeaderboardName name) {
    return ServiceKeys::IdOf(name, ServiceKeys::Get().AppleLeaderboards);
}

IosGameCenterController::IosGameCenterController()
    : GameServicesControllerBase(std::make_unique<AchievementsControllerIos>(),
                                 std::make_unique<LeaderboardControllerIos>()) {
    // Subscribed before Init, so that a result arriving during that call isn't missed.
    GameCenter().AuthenticationFinished.Add(
        this, [this](const PlatformResult& result) { result.Success ? OnPlayerConnected() : OnPlayerDisconnected(); });
    GameCenter().Init();
}

void IosGameCenterController::OnInternetConnectionGained() {
    if (!Authenticated()) GameCenter().Init();
}

// --- Achievements

void AchievementsControllerIos::Init() {
    // The flag is set only by the answer, so after a failed load a later Init asks again.
    if (_initialized) return;
    GameCenter().LoadAchievements(_answers.To([this](const PlatformResult& result) {
        _initialized = result.Success;
        if (result.Success) return;
        DebugVantor::LogError("AchievementsControllerIos.OnAchievementsLoaded(): Achievements Loaded error: " +
                              result.ErrorText());
    }));
}

void AchievementsControllerIos::Unlock(const Achievement& achievement, int increment) {
    const std::string& id = achievement.AppleId;
    // The service counts in percent: 40 with an increment of 5 submits 45. Without steps the
    // achievement is submitted as 100 at once.
    const float percent = achievement.Incremental ? GameCenter().AchievementProgress(id) + float(increment) : 100;
    GameCenter().SubmitAchievement(id, percent, true);
}

// --- Leaderboards

void LeaderboardControllerIos::Init() {
    // Set before any answer comes, so a repeated Init sends no second round of requests until
    // Reset clears the flag.
    if (std::exchange(_initialized, true)) return;
    for (LeaderboardName name : Orbweave::ValuesOf<LeaderboardName>()) {
        auto onInfo = [this, name](const PlatformResult& result) {
            if (result.Success) return SetScore(name, result.Number);
            DebugVantor::LogError("LeaderboardControllerIos Loaded error: " + result.ErrorText());
        };
        GameCenter().LoadLeaderboardInfo(AppleIdOf(name), _answers.To(onInfo));
    }
}

void LeaderboardControllerIos::SubmitScore(LeaderboardName name, int64_t score) {
    GameCenter().ReportScore(AppleIdOf(name), score);
}

void LeaderboardControllerIos::Show(std::optional<LeaderboardName> name) {
    GameCenter().ShowLeaderboard(name ? std::optional(AppleIdOf(*name)) : std::nullopt);
}

}  // namespace Vantor::Cubora
