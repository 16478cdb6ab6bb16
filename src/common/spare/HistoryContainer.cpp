/*
 * Collects messages with thread, time and an optional stack, and prints the latest ones as text.
 */
#include "common/spare/HistoryContainer.h"

#include <execinfo.h>
#include <fmt/chrono.h>
#include <unistd.h>

namespace Vantor::Cubora {

namespace {

std::string CurrentStack() {
    void* frames[32];
    int count = backtrace(frames, std::size(frames));
    // The symbols are one block, so a single free covers all the strings; null leaves the stack
    // empty.
    std::unique_ptr<char*, decltype(&std::free)> symbols(backtrace_symbols(frames, count), &std::free);
    std::string stack;
    for (int i = 2; symbols && i < count; ++i) stack += (stack.empty() ? "" : "\n") + std::string(symbols.get()[i]);
    return stack;
}

}  // namespace

void HistoryContainer::Add(std::string message, bool saveStacktrace) {
    if (!_enabled) return;
    _history.push_back({gettid(), std::chrono::system_clock::now(), std::move(message),
                        saveStacktrace ? CurrentStack() : std::string()});
}

std::string HistoryContainer::Get(int32_t count) const {
    // Of 10 items, a count of 3 starts at 7; a negative count or one beyond the size gives all.
    size_t first = count >= 0 && static_cast<size_t>(count) < _history.size() ? _history.size() - count : 0;
    std::string text;
    for (size_t i = first; i < _history.size(); ++i) {
        const HistoryItem& item = _history[i];
        // Units of 100 ns, 10,000,000 to a second: 1.5 s is 15,000,000, which prints as .5000000
        // after the second.
        auto ticks = std::chrono::duration_cast<std::chrono::nanoseconds>(item.Time.time_since_epoch()).count() / 100;
        if (i > first) text += ";\n";
        text +=
            fmt::format("{:04X} {} {:%H:%M:%S}.{:07}: {}", i - first, item.ThreadId,
                        fmt::gmtime(std::chrono::system_clock::to_time_t(item.Time)), ticks % 10'000'000, item.Message);
        if (!item.Stacktrace.empty()) text += "\n" + item.Stacktrace;
    }
    return text;
}

}  // namespace Vantor::Cubora
