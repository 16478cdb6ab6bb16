#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace Vantor::Cubora {

// Measures a session in real seconds: the whole of it, within it the game scene, within that the play itself, and
// within that the daytime. Main thread.
class GATimeManager {
public:
    void SetStartTime() { _session.Open(); }
    void SetDestroyTime();
    void SetStartGameTime() { _game.Open(); }
    void SetEndGameTime();
    void SetPureStartGameTime() { _pureGame.Open(); }
    void SetPureEndGameTime();
    void SetGameTick(int64_t tick);
    void SetDeath(int64_t tick);
    void SetPlayAfterDeath() { _playsAfterDeath++; }
    void SetAdShowed() { _adShowsCount++; }

    // --- Of what has ended. Times are told as spans, "3 - 4 min".
    static std::string GetTime(float seconds);
    std::string GetSessionTime() const { return GetTime(_session.Total()); }
    std::string GetGameSessionTime() const { return GetTime(_game.Total()); }
    std::string GetPureGameTime() const { return GetTime(_pureGame.Total()); }
    float GetMenuTimePercent() const;
    // In percent of the play; nothing without any.
    std::optional<float> GetDayTimeInGame() const;
    int GetAdInSessions() const { return _adShowsCount; }
    int Deaths() const { return _deaths; }
    int PlaysAfterDeath() const { return _playsAfterDeath; }
    // The time of day of the last death, "500 - 1000".
    std::string GetDeathTime() const;

private:
    class Periods {
    public:
        // One that is open keeps its start.
        void Open();
        void Close();
        bool IsOpen() const { return _start.has_value(); }
        float Total() const { return _total; }

    private:
        std::optional<float> _start;
        float _total = 0;
    };

    Periods _session, _game, _pureGame, _day;
    int _adShowsCount = 0, _deaths = 0, _playsAfterDeath = 0;
    int64_t _deathTick = 0;
};

}  // namespace Vantor::Cubora
