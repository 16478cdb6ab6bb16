#include "support/Frames.h"

#include <chrono>
#include <thread>

#include "engine/core/Engine.h"
#include "support/Environment.h"

// Free workers have at least this part of the time that players' workers have.
constexpr float FreePace = 10;

bool AreWorkersFree() {
    static const bool areFree = FromEnvironment("FREE_WORKERS", 0);
    return areFree;
}

void PassFrame(float seconds) {
    const auto start = std::chrono::steady_clock::now();
    Engine::Step(seconds);
    if (AreWorkersFree())
        std::this_thread::sleep_until(start + std::chrono::duration<double>(seconds / FreePace));
    else
        Engine::Settle();
}
