#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "services/platform/AchievementsControllerBase.h"
#include "services/platform/LeaderboardControllerBase.h"
#include "services/platform/NotificationController.h"

namespace Vantor::Cubora {

// The player's connection to the platform's services for games. Main thread.
class GameServicesControllerBase : public Engine::Subscriber {
public:
    virtual ~GameServicesControllerBase() = default;

    AchievementsControllerBase& AchievementsController() { return *_achievements; }
    LeaderboardControllerBase& LeaderboardController() { return *_leaderboards; }
    Cubora::NotificationController& NotificationController() { return _notifications; }

    // False on a device that has no such services at all.
    virtual bool IsAvailable() const = 0;
    virtual std::string PlayerId() const = 0;
    virtual bool Authenticated() const = 0;
    virtual void SignIn() = 0;
    virtual void SignOut() = 0;
    // The player's wish, kept across runs.
    bool ShouldBeSignedIn() const;
    // True and false in turn.
    Engine::Event<bool> OnConnect;

protected:
    GameServicesControllerBase(std::unique_ptr<AchievementsControllerBase> achievements,
                               std::unique_ptr<LeaderboardControllerBase> leaderboards);

    static void SetShouldBeSignedIn(bool wish);
    // Only the first time in a run.
    virtual void OnInternetConnectionGained() = 0;
    void OnPlayerConnected();
    void OnPlayerDisconnected();

private:
    void UpdateAuthorization() const;

    Cubora::NotificationController _notifications;
    std::unique_ptr<AchievementsControllerBase> _achievements;
    std::unique_ptr<LeaderboardControllerBase> _leaderboards;
    Engine::Subscriber _untilOnline;
    bool _wasConnected = false;
};

}  // namespace Vantor::Cubora
