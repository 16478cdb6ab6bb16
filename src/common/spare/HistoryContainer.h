#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <chrono>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// What happened to an object, and on which thread. For diagnostics: takes no lock, and does nothing when disabled.
class HistoryContainer {
public:
    explicit HistoryContainer(bool enabled = true) : _enabled(enabled) {}

    void Add(std::string message, bool saveStacktrace = false);
    // The last `count` entries as text; all of them for −1.
    std::string Get(int32_t count = -1) const;
    void Clear() { _history.clear(); }

private:
    struct HistoryItem {
        int32_t ThreadId;
        std::chrono::system_clock::time_point Time;
        std::string Message;
        std::string Stacktrace;
    };

    bool _enabled;
    std::vector<HistoryItem> _history;
};

}  // namespace Vantor::Cubora
