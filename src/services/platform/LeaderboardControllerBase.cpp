/*
 * Keeps a running score for each board and a scrambled best in the preferences. Raising a score
 * only marks its board; UpdateChangedScores later submits the marked ones, stores them and saves
 * the preferences once. Counting and sending both need _initialized.
 */
#include "services/platform/LeaderboardControllerBase.h"

#include <bit>

#include "frame/DebugVantor.h"
#include "frame/settings/PrefsManager.h"
#include "network/webapi/records/WireText.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {
// XOR with the same value undoes itself, so both directions share this key. With another key,
// scores already stored would read as different numbers.
constexpr int64_t ENCRYPTION_KEY = 0x49726F6E686F6C6D;
using ScoreBytes = std::array<uint8_t, sizeof(int64_t)>;
static_assert(std::endian::native == std::endian::little, "Stored scores begin with their low byte");

StringPrefComponent& StoredBest(LeaderboardName name) {
    // Indexed by the enum's value, so the order must follow LeaderboardName.
    constexpr std::array ByName{&PrefsManager::DigLeaderboardScore, &PrefsManager::BuildLeaderboardScore,
                                &PrefsManager::KillLeaderboardScore, &PrefsManager::ExperienceLeaderboardScore};
    return PrefsManager::I().*ByName.at(size_t(name));
}
}  // namespace

std::string LeaderboardControllerBase::Encrypt(int64_t score) {
    std::string text = WireText::FromBytes(std::bit_cast<ScoreBytes>(score ^ ENCRYPTION_KEY));
    // Eight bytes make twelve Base64 characters, the last of them '='. Eleven are stored, and
    // Decrypt puts the '=' back.
    std::erase(text, '=');
    return text;
}

int64_t LeaderboardControllerBase::Decrypt(const std::string& text) {
    if (text.empty()) return 0;
    const auto read = WireText::ToBytes(text + "=");
    ScoreBytes bytes;
    if (!read || read->size() != bytes.size()) {
        DebugVantor::LogError("Can not load (s) data - not eight bytes in Base64");
        return 0;
    }
    std::ranges::copy(*read, bytes.begin());
    return std::bit_cast<int64_t>(bytes) ^ ENCRYPTION_KEY;
}

void LeaderboardControllerBase::SetScore(LeaderboardName name, int64_t score) {
    // A platform score of 120 with a stored best of 150 gives 150.
    _scores.at(size_t(name)).value = std::max(score, Decrypt(StoredBest(name).Get()));
}

void LeaderboardControllerBase::CountOne(LeaderboardName name, bool isCreative) {
    // The upper limit keeps the + 1 from overflowing.
    if (_initialized && Score(name) < INT64_MAX) Raise(name, Score(name) + 1, isCreative);
}

void LeaderboardControllerBase::Raise(LeaderboardName name, int64_t score, bool isCreative) {
    if (isCreative || !_initialized || score <= Score(name)) return;
    SetScore(name, score);
    _scores.at(size_t(name)).changed = true;
}

void LeaderboardControllerBase::UpdateChangedScores() {
    if (!_initialized) return;
    bool sent = false;
    for (LeaderboardName name : Orbweave::ValuesOf<LeaderboardName>()) {
        // Reads and clears the mark in one step, so one change is submitted once.
        if (!std::exchange(_scores.at(size_t(name)).changed, false)) continue;
        UpdateScore(name, Score(name));
        sent = true;
    }
    if (sent) PrefStore::Save();
}

void LeaderboardControllerBase::UpdateScore(LeaderboardName name, int64_t score) {
    // An exception is logged and goes no further, so the best is still stored and the other boards
    // get their turn.
    try {
        SubmitScore(name, score);
    } catch (const std::exception& error) {
        DebugVantor::LogError(std::string("Leaderboard exception - ") + error.what());
    }
    StoredBest(name).Set(Encrypt(score));
}

}  // namespace Vantor::Cubora
