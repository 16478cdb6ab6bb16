/*
 * Signs the player in to the platform's game services and, once connected, loads achievements and
 * scores. Sign-in runs through a chain of answers: the services are made available if need be, a
 * silent sign-in is tried, then an interactive one, and last the player is asked for. The stored
 * wish to be signed in decides whether a regained connection starts the chain again. Scores are
 * fetched in small batches on a timer, and the boards count as initialized when the last has
 * answered.
 */
#include "services/platform/AndroidGooglePlayController.h"

#include <fmt/format.h>
#include <algorithm>

#include "frame/DebugVantor.h"
#include "services/outside/ServiceKeys.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {
// Sign-ins that were refused, cancelled or set up wrongly. After other failures the game tries again.
constexpr int UserShouldNotBeSignedInStatusCodes[] = {13, 10, 8, 17, 16, 5, 15, 12501, 12500};
// The platform limits how often scores are asked for.
constexpr int ScoreRequestsAtOnce = 2;
constexpr float SecondsBeforeScoreRequests = 1, SecondsBetweenScoreRequests = 60;

PlayGamesService& PlayGames() {
    return PlayGamesService::Get();
}

std::string AndroidIdOf(LeaderboardName name) {
    return ServiceKeys::IdOf(name, ServiceKeys::Get().AndroidLeaderboards);
}
}  // namespace

// --- Signing in

AndroidGooglePlayController::AndroidGooglePlayController()
    : GameServicesControllerBase(std::make_unique<AchievementsControllerAndroid>(),
                                 std::make_unique<LeaderboardControllerAndroid>()) {}

bool AndroidGooglePlayController::Authenticated() const {
    return _isAvailableOnDevice && PlayGames().HasSignedInAccount();
}

void AndroidGooglePlayController::SignIn() {
    if (_signingInProgress || Authenticated()) return;
    // The wish is stored before the attempt, so that one which fails for a passing reason is
    // repeated when the connection returns. Where no services are installed it is cleared.
    SetShouldBeSignedIn(IsAvailable());
    if (!IsAvailable()) return;
    _signingInProgress = true;
    if (!_isAvailableOnDevice && !PlayGames().IsAvailable()) {
        return PlayGames().MakeAvailable(_answers.To([this](const auto& result) { OnMadeAvailable(result); }));
    }
    _isAvailableOnDevice = true;
    // The interactive sign-in follows only a failed silent one, and the progress flag stays set
    // through both, so a second SignIn in between does nothing.
    PlayGames().SilentSignIn(_answers.To([this](const PlatformResult& silent) {
        if (silent.Success) return OnSignInResult(silent);
        PlayGames().InteractiveSignIn(_answers.To([this](const auto& result) { OnSignInResult(result); }));
    }));
}

void AndroidGooglePlayController::OnMadeAvailable(const PlatformResult& result) {
    // Must be cleared before SignIn is called again, which would otherwise return at once. The
    // availability flag set next lets that second pass skip the check that led here.
    _signingInProgress = false;
    _isAvailableOnDevice = result.Success;
    if (result.Success) return SignIn();
    DebugVantor::LogError("Google Api is not available on this device!");
    SetShouldBeSignedIn(false);
}

void AndroidGooglePlayController::OnSignInResult(const PlatformResult& result) {
    _signingInProgress = false;
    if (result.Success) {
        return PlayGames().GetCurrentPlayer(_answers.To([this](const auto& player) { OnPlayerKnown(player); }));
    }
    // A listed status, such as 12501, clears the wish; one outside the list, such as 7, leaves it
    // for another try.
    if (std::ranges::count(UserShouldNotBeSignedInStatusCodes, result.Status)) SetShouldBeSignedIn(false);
    OnPlayerDisconnected();
}

void AndroidGooglePlayController::OnPlayerKnown(const PlatformResult& player) {
    if (!player.Success) {
        SetShouldBeSignedIn(false);
        return OnPlayerDisconnected();
    }
    // Set before OnPlayerConnected, which sends PlayerId() to the web API.
    _playerId = player.Id;
    OnPlayerConnected();
}

void AndroidGooglePlayController::SignOut() {
    SetShouldBeSignedIn(false);
    if (_isAvailableOnDevice) PlayGames().SignOut(_answers.To([this](const auto&) { OnPlayerDisconnected(); }));
}

void AndroidGooglePlayController::OnInternetConnectionGained() {
    if (ShouldBeSignedIn()) SignIn();
}

// --- Achievements

void AchievementsControllerAndroid::Init() {
    if (_initialized) return;
    PlayGames().LoadAchievements(_answers.To([this](const PlatformResult& result) {
        _initialized = result.Success;
        DebugVantor::Log(result.Success ? fmt::format("Total Achievements: {}", result.Number)
                                        : "Achievements Loaded error: " + result.ErrorText());
    }));
}

void AchievementsControllerAndroid::Show() {
    // The callback uses nothing of the controller, so it need not go through _answers.
    PlayGames().ShowAchievements([](const PlatformResult& result) {
        if (!result.Success) DebugVantor::Log("Achievements Show error: " + result.ErrorText());
    });
}

void AchievementsControllerAndroid::Unlock(const Achievement& achievement, int increment) {
    if (achievement.Incremental) return PlayGames().Increment(achievement.AndroidId, increment);
    PlayGames().Unlock(achievement.AndroidId);
}

// --- Leaderboards

void LeaderboardControllerAndroid::Init() {
    if (_initialized || _scoresToLoad > 0) return;
    _scoresToLoad = BoardCount;
    _nextRequests.Start(SecondsBeforeScoreRequests, [this] { RequestScores(0); });
}

// Ends a loading that is under way, so that Init can begin a new one. A late answer must not get
// through: it would take the count from 0 to -1, which OnScoreLoaded treats as finished, and mark
// the boards as initialized after the player has gone.
void LeaderboardControllerAndroid::Reset() {
    LeaderboardControllerBase::Reset();
    _scoresToLoad = 0;
    _nextRequests.Cancel();
    _answers.ForgetOpenOnes();
}

void LeaderboardControllerAndroid::RequestScores(int firstBoard) {
    const int end = std::min(firstBoard + ScoreRequestsAtOnce, BoardCount);
    // The pause runs from the start of a batch, not from its answers. With five boards, 0 and 1
    // are asked for after 1 second, 2 and 3 after 61, and 4 after 121, when no further timer is
    // started.
    if (end < BoardCount) _nextRequests.Start(SecondsBetweenScoreRequests, [this, end] { RequestScores(end); });
    for (int board = firstBoard; board < end; board++) {
        const auto name = LeaderboardName(board);
        PlayGames().LoadPlayerScore(AndroidIdOf(name),
                                    _answers.To([this, name](const auto& result) { OnScoreLoaded(name, result); }));
    }
}

void LeaderboardControllerAndroid::OnScoreLoaded(LeaderboardName name, const PlatformResult& result) {
    if (!result.Success) DebugVantor::LogWarning("LeaderboardControllerAndroid Loaded error: " + result.ErrorText());
    // A failed board keeps the score it had and still counts as answered, so that one failure
    // doesn't hold up the rest.
    SetScore(name, result.Success ? result.Number : Score(name));
    if (--_scoresToLoad > 0) return;
    _initialized = true;
    UpdateChangedScores();
}

void LeaderboardControllerAndroid::SubmitScore(LeaderboardName name, int64_t score) {
    PlayGames().SubmitScore(AndroidIdOf(name), score);
}

void LeaderboardControllerAndroid::Show(std::optional<LeaderboardName> name) {
    // Built beforehand and copied into the callback, which may run after this method has returned.
    const std::string failure =
        name ? fmt::format("Failed to get leaderboard Intent for: {} Error: ", Orbweave::ToString(*name))
             : "Failed to Get leaderboards Intent ";
    PlayGames().ShowLeaderboard(name ? std::optional(AndroidIdOf(*name)) : std::nullopt, [failure](const auto& result) {
        if (!result.Success) DebugVantor::LogError(failure + result.ErrorText());
    });
}

}  // namespace Vantor::Cubora
