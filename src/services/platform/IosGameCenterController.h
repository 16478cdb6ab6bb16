/*
 * Binds the general controllers to Game Center. Player id and sign-in state are asked of the
 * service on each call, so no copy here can grow stale, and SignIn and SignOut deliberately change
 * nothing.
 */
#pragma once
#include "services/platform/GameServicesControllerBase.h"
#include "services/platform/PlatformAnswers.h"

// The services for games on iOS, where the system decides whether the player is signed in.
namespace Vantor::Cubora {

class IosGameCenterController : public GameServicesControllerBase {
public:
    IosGameCenterController();

    bool IsAvailable() const override { return true; }
    std::string PlayerId() const override { return GameCenterService::Get().PlayerId(); }
    bool Authenticated() const override { return GameCenterService::Get().IsAuthenticated(); }
    void SignIn() override {}
    void SignOut() override {}

private:
    // Starts authentication again, unless the player is authenticated already.
    void OnInternetConnectionGained() override;
};

class AchievementsControllerIos : public AchievementsControllerBase {
public:
    void Init() override;
    void Show() override { GameCenterService::Get().ShowAchievements(); }

private:
    void Unlock(const Achievement& achievement, int increment) override;

    // Ends with this controller, which makes the handlers still open expire before they could use
    // its pointer.
    PlatformAnswers _answers;
};

class LeaderboardControllerIos : public LeaderboardControllerBase {
public:
    void Init() override;
    void Show(std::optional<LeaderboardName> name) override;

private:
    void SubmitScore(LeaderboardName name, int64_t score) override;

    PlatformAnswers _answers;
};

}  // namespace Vantor::Cubora
