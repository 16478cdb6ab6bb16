#include "network/transport/TrafficStats.h"

#include <fmt/format.h>

#include "frame/DebugVantor.h"
#include "tools/debug/DebugContainer.h"

namespace Vantor::Cubora {

constexpr std::chrono::seconds WindowTime{5};

void TrafficStats::UpdateStats(size_t received, size_t sent, Clock::time_point now) {
    if (!DebugContainer::SocketStatsEnabled) return;
    std::lock_guard lock(_lock);
    if (_windowStart == Clock::time_point()) {
        _windowStart = now;
        return;
    }
    _window.In += int64_t(received);
    _window.Out += int64_t(sent);
    _window.Time = now - _windowStart;
    if (_window.Time <= WindowTime) return;
    _total = {_total.In + _window.In, _total.Out + _window.Out, _total.Time + _window.Time};
    DebugVantor::LogWarning(Describe(_window, _total));
    _window = {};
    _windowStart = now;
}

std::string TrafficStats::Describe(const Traffic& window, const Traffic& total) {
    const auto kilobytes = [](int64_t bytes) { return float(bytes) / 1024; };
    const auto rate = [&](int64_t bytes, const Traffic& of) { return kilobytes(bytes) / of.Time.count(); };
    return fmt::format(
        "... socket stats: Delta In: {0} Kb ({1} Kb/s) Delta Out: {2} Kb ({3} Kb/s) Total In: {4} Kb ({5} Kb/s) "
        "Total Out: {6} Kb ({7} Kb/s) Total Sum: {8} Kb ({9} Kb/s)",
        kilobytes(window.In), rate(window.In, window), kilobytes(window.Out), rate(window.Out, window),
        kilobytes(total.In), rate(total.In, total), kilobytes(total.Out), rate(total.Out, total),
        kilobytes(total.In + total.Out), rate(total.In + total.Out, total));
}

}  // namespace Vantor::Cubora
