/*
 * Declares the sign-in controller and the two controllers it hands to its base, for achievements
 * and for leaderboards. The base starts them on connecting and resets them on disconnecting. Each
 * keeps its own PlatformAnswers for callbacks that use its fields.
 */
#pragma once
#include "services/RealDelay.h"
#include "services/platform/GameServicesControllerBase.h"
#include "services/platform/PlatformAnswers.h"

// The services for games on Android, and on a device that has none.
namespace Vantor::Cubora {

class AndroidGooglePlayController : public GameServicesControllerBase {
public:
    AndroidGooglePlayController();

    bool IsAvailable() const override { return PlayGamesService::Exists(); }
    std::string PlayerId() const override { return _playerId; }
    bool Authenticated() const override;
    void SignIn() override;
    void SignOut() override;

private:
    void OnInternetConnectionGained() override;
    void OnMadeAvailable(const PlatformResult& result);
    void OnSignInResult(const PlatformResult& result);
    void OnPlayerKnown(const PlatformResult& player);

    std::string _playerId;
    // The first is false until SignIn has found the services, and Authenticated() is false as
    // long. The second bars a second attempt until the sign-in is answered.
    bool _isAvailableOnDevice = false, _signingInProgress = false;
    PlatformAnswers _answers;
};

class AchievementsControllerAndroid : public AchievementsControllerBase {
public:
    void Init() override;
    void Show() override;

private:
    void Unlock(const Achievement& achievement, int increment) override;

    PlatformAnswers _answers;
};

class LeaderboardControllerAndroid : public LeaderboardControllerBase {
public:
    void Init() override;
    void Reset() override;
    void Show(std::optional<LeaderboardName> name) override;

private:
    void RequestScores(int firstBoard);
    void OnScoreLoaded(LeaderboardName name, const PlatformResult& result);
    void SubmitScore(LeaderboardName name, int64_t score) override;

    // Boards still to answer, failed ones included. Above zero it also keeps Init from starting a
    // second round.
    int _scoresToLoad = 0;
    RealDelay _nextRequests;
    PlatformAnswers _answers;
};

}  // namespace Vantor::Cubora
