#pragma once
#include <atomic>

namespace Vantor::Cubora {

// Switches for developers and tests. The game itself never sets one, and none is stored.
struct DebugContainer {
    // Forced spawns make no creature.
    static inline std::atomic<bool> SpawnDisabled{false};
    // Worlds entered from now on have no random ticks.
    static inline std::atomic<bool> EvolutionDisabled{false};
    // Pools tell the log when they are resized, cleared or too full.
    static inline std::atomic<bool> DebugPoolsEnabled{false};
    // The transport of hosted worlds counts its bytes.
    static inline std::atomic<bool> SocketStatsEnabled{false};
};

}  // namespace Vantor::Cubora
