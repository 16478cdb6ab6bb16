#pragma once

namespace Vantor::Cubora {

class LeaderboardController {
public:
    // Posts the scores that have changed.
    void UpdateChangedScores();
};

// The mobile platform's services for games.
class GameServices {
public:
    static GameServices& Instance();

    Cubora::LeaderboardController& LeaderboardController() { return _leaderboards; }
    bool ShouldBeSignedIn() const;
    void SignIn();

private:
    Cubora::LeaderboardController _leaderboards;
};

}  // namespace Vantor::Cubora
