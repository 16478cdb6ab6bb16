#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

NAMED_ENUM(LeaderboardName, int32_t, TopDigger, TopBuilder, TopHunter, TopExperience)

// Counts the player's scores while they are signed in, and sends those that changed. A score never falls below the best
// that was sent from this device. Main thread.
class LeaderboardControllerBase {
public:
    static constexpr int BoardCount = 4;

    virtual ~LeaderboardControllerBase() = default;

    // The connection begins and ends.
    virtual void Init() = 0;
    virtual void Reset() { _initialized = false; }
    bool Initialized() const { return _initialized; }

    // The platform's screen of one board, or of all.
    virtual void Show(std::optional<LeaderboardName> name = {}) = 0;

    int64_t Score(LeaderboardName name) const { return _scores.at(size_t(name)).value; }
    // Nothing counts in a world that was ever creative.
    void UpdateDigScore(bool isCreative) { CountOne(LeaderboardName::TopDigger, isCreative); }
    void UpdateBuildScore(bool isCreative) { CountOne(LeaderboardName::TopBuilder, isCreative); }
    void UpdateKillScore(bool isCreative) { CountOne(LeaderboardName::TopHunter, isCreative); }
    void UpdateExpirience(int level, bool isCreative) { Raise(LeaderboardName::TopExperience, level, isCreative); }
    void UpdateChangedScores();

    // A best score as the preferences keep it: scrambled, against a casual edit. What can't be read is 0.
    static std::string Encrypt(int64_t score);
    static int64_t Decrypt(const std::string& text);

protected:
    virtual void SubmitScore(LeaderboardName name, int64_t score) = 0;
    // Or the stored best, where that is higher.
    void SetScore(LeaderboardName name, int64_t score);

    bool _initialized = false;

private:
    struct Standing {
        int64_t value = 0;
        bool changed = false;
    };

    void CountOne(LeaderboardName name, bool isCreative);
    void Raise(LeaderboardName name, int64_t score, bool isCreative);
    void UpdateScore(LeaderboardName name, int64_t score);

    std::array<Standing, BoardCount> _scores;
};

}  // namespace Vantor::Cubora
