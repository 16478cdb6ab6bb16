/*
 * Takes the place of the phone's game and reminder services and writes down what is asked of them.
 * Sign-ins, unlocks and scores become lines of one list, in the order they came, and reminders are
 * kept by id. Answers go through Engine::RunOnMain, except that of signing out, which comes inside
 * the call itself.
 */
#pragma once
#include <fmt/format.h>
#include <map>
#include <utility>

#include "engine/core/Engine.h"
#include "services/outside/PlatformServices.h"

namespace Vantor::Cubora {

// The services for games and the notifications of a phone, while it lives.
class RecordedPhone : public PlayGamesService, public NotificationService {
public:
    RecordedPhone() {
        PlayGamesService::Install(this);
        NotificationService::Install(this);
    }
    ~RecordedPhone() override {
        PlayGamesService::Install(nullptr);
        NotificationService::Install(nullptr);
    }

    // Hands over the lines and leaves the list empty, so a second call gives just what came after
    // the first.
    std::vector<std::string> Calls() { return std::exchange(_calls, {}); }
    // Set it before the sign-in: its Success is both the answer given and whether an account
    // counts as signed in afterwards.
    PlatformResult SignInScreen{.Success = true};
    std::map<int, LocalNotification> Reminders;

private:
    // The task holds copies of the answer and the result, because both parameters end with this
    // call.
    static void Later(PlatformAnswer answer, PlatformResult result) {
        Engine::RunOnMain([=] { answer(result); });
    }
    bool IsAvailable() override { return true; }
    bool HasSignedInAccount() override { return _signedIn; }
    void InteractiveSignIn(PlatformAnswer answer) override {
        _calls.push_back("sign in");
        _signedIn = SignInScreen.Success;
        Later(answer, SignInScreen);
    }
    void SignOut(PlatformAnswer answer) override {
        _signedIn = false;
        answer({.Success = true});
    }
    void GetCurrentPlayer(PlatformAnswer answer) override { Later(answer, {.Success = true, .Id = "g-42"}); }
    void LoadAchievements(PlatformAnswer answer) override { Later(answer, {.Success = true}); }
    void Unlock(const std::string& id) override { _calls.push_back("unlock " + id); }
    void LoadPlayerScore(const std::string&, PlatformAnswer answer) override {
        Later(answer, {.Success = true, .Number = 25});
    }
    void SubmitScore(const std::string& id, int64_t score) override {
        _calls.push_back(fmt::format("{} {}", id, score));
    }
    // A second reminder with the same id replaces the first.
    void Schedule(const LocalNotification& notification) override { Reminders[notification.Id] = notification; }

    bool _signedIn = false;
    std::vector<std::string> _calls;
};

}  // namespace Vantor::Cubora
