#pragma once

#include <atomic>

namespace Vantor::Cubora {

// Switches for developers. Any thread.
struct DebugContainer {
    // No entity comes into the world.
    static inline std::atomic<bool> SpawnDisabled = false;
};

}  // namespace Vantor::Cubora
