/*
 * Holds the list of drop functions that Get fills through NoteMade, and runs it from the back, so
 * an object goes before those its constructor fetched.
 */
#include "services/OncePerRun.h"

#include <vector>

#include "engine/core/Engine.h"

namespace Vantor::Cubora {

static std::vector<void (*)()> dropsOfTheRun;

[[maybe_unused]] static const bool EndsWithTheEngine =
    Engine::RegisterSystem({Engine::Phase::Events, 1000, nullptr, nullptr, OncePerRun::DropAll});

// Recursive, since a constructor run by Get may call Get for another type on the same thread.
std::recursive_mutex& OncePerRun::Lock() {
    static std::recursive_mutex lock;
    return lock;
}

void OncePerRun::NoteMade(void (*drop)()) {
    dropsOfTheRun.push_back(drop);
}

void OncePerRun::DropAll() {
    std::lock_guard lock(Lock());
    while (!dropsOfTheRun.empty()) {
        auto drop = dropsOfTheRun.back();
        dropsOfTheRun.pop_back();
        drop();
    }
}

}  // namespace Vantor::Cubora
