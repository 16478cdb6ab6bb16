#pragma once

#include <chrono>
#include <functional>
#include <thread>

// Waits for what other threads do; the bound only ends a run that would hang.
inline bool Eventually(const std::function<bool()>& condition) {
    for (int i = 0; i < 60'000; ++i) {
        if (condition()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
}
