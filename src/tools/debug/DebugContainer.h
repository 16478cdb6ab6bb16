#pragma once
#include <atomic>
#include <memory>

#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class BeaconInfo;

// Switches for developers and tests. The game itself never sets one, and none is stored.
struct DebugContainer {
    // Forced spawns make no creature.
    static inline std::atomic<bool> SpawnDisabled{false};
    // Worlds entered from now on have no random ticks.
    static inline std::atomic<bool> EvolutionDisabled{false};
    // Pools tell the log when they are resized, cleared or too full.
    static inline std::atomic<bool> DebugPoolsEnabled{false};
    // The transport of hosted worlds counts its bytes, and tells the log (the program's argument "-log").
    static inline std::atomic<bool> SocketStatsEnabled{false};
    // The edges of the column that the player is in are drawn.
    static inline bool DrawPlayerChunkBoundsEnabled = false;

    // --- Spare, for the code that one writes while looking for a fault; main thread.
    static constexpr bool ProfileEntitiesLockEnabled = false;
    static inline bool PlayerGodMode = false;
    static inline bool DebugBlockEnabled = false, SpawnChunkEnabled = false, CubeCursorPosChanged = false;
    static inline Orbweave::Vector2i DebugChunkPos, SpawnChunkPos;
    static inline Orbweave::Vector3i DebugBlockPos, CubeCursorPos;
    static inline int SpawnChunkRadius = 0;
    static inline std::shared_ptr<Cubora::BeaconInfo> BeaconInfo;
};

}  // namespace Vantor::Cubora
