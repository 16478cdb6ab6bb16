#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/maths/Maths.h"
#include "services/outside/OutsideService.h"

// The phone's services for games. They are called, and they answer, on the main thread.
namespace Vantor::Cubora {

struct PlatformResult {
    bool Success = false;
    int Status = 0;      // of a failed sign-in
    std::string Error;   // may be empty after a failure too
    std::string Id;      // of the player
    int64_t Number = 0;  // a score, or a count

    std::string ErrorText() const { return Error.empty() ? "Unknown error!" : Error; }
};
using PlatformAnswer = std::function<void(const PlatformResult&)>;

// Android's.
class PlayGamesService : public OutsideService<PlayGamesService> {
public:
    virtual bool IsAvailable() { return false; }
    virtual void MakeAvailable(PlatformAnswer answer) { answer({}); }
    virtual bool HasSignedInAccount() { return false; }
    // Both ask for the account's id, e-mail address and profile.
    virtual void SilentSignIn(PlatformAnswer answer) { answer({}); }
    virtual void InteractiveSignIn(PlatformAnswer answer) { answer({}); }
    virtual void GetCurrentPlayer(PlatformAnswer answer) { answer({}); }
    virtual void SignOut(PlatformAnswer answer) { answer({.Success = true}); }

    // Afresh, not from a cache.
    virtual void LoadAchievements(PlatformAnswer answer) { answer({}); }
    virtual void Unlock(const std::string& id) {}
    virtual void Increment(const std::string& id, int steps) {}
    virtual void ShowAchievements(PlatformAnswer answer) { answer({}); }

    virtual void LoadPlayerScore(const std::string& id, PlatformAnswer answer) { answer({}); }
    virtual void SubmitScore(const std::string& id, int64_t score) {}
    // Without an id, all of them.
    virtual void ShowLeaderboard(const std::optional<std::string>& id, PlatformAnswer answer) { answer({}); }
};

// That of iOS.
class GameCenterService : public OutsideService<GameCenterService> {
public:
    // Signs the player in.
    virtual void Init() { AuthenticationFinished.Raise({}); }
    Engine::Event<const PlatformResult&> AuthenticationFinished;
    virtual bool IsAuthenticated() { return false; }  // spare
    virtual std::string PlayerId() { return {}; }

    virtual void LoadAchievements(PlatformAnswer answer) { answer({}); }
    virtual float AchievementProgress(const std::string& id) { return 0; }
    virtual void SubmitAchievement(const std::string& id, float percent, bool showBanner) {}
    virtual void ShowAchievements() {}

    // The player's all-time, global score.
    virtual void LoadLeaderboardInfo(const std::string& id, PlatformAnswer answer) { answer({}); }
    virtual void ReportScore(const std::string& id, int64_t score) {}
    virtual void ShowLeaderboard(const std::optional<std::string>& id) {}
};

struct LocalNotification {
    int Id = 0;
    double DelaySeconds = 0;
    std::optional<double> RepeatSeconds;
    std::string Title, Message;  // the message is the ticker's text too
    std::string CallbackData;    // the game gets it when the player opens the notification
    std::string ChannelId, ChannelName;

    bool Multiline = true;
    std::vector<int> VibrationMilliseconds{0, 100, 50, 100, 50, 100};  // pauses and buzzes in turn
    int SmallIcon = 0;                                                 // the service's bell
    Engine::Color SmallIconColor{0, 0.5f, 0, 1};
    std::string LargeIcon = "app_icon";
};

// Shows notifications later, also while the game is closed.
class NotificationService : public OutsideService<NotificationService> {
public:
    virtual void Schedule(const LocalNotification& notification) {}
    virtual void Cancel(int id) {}
    virtual void CancelAll() {}
};

}  // namespace Vantor::Cubora
