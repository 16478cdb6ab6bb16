#pragma once

#include <memory>
#include <mutex>
#include <span>
#include <vector>
#include "redstone/RedstoneActivationData.h"
#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class RedstoneComponent;

// The world's signal circuits. They run on a worker in every second game tick; what is handed in here waits for the
// next such signal tick. Any thread. A host's circuits rest; guests and spectators have none.
class IRedstoneManager {
public:
    using Positions = std::vector<Vector3i>;
    using Cells = std::vector<BlockData>;

    virtual ~IRedstoneManager() = default;

    // Half the game tick.
    virtual int64_t RedstoneTick() const = 0;
    virtual void Tick(int64_t gameTick) = 0;

    // --- Switching. An activation for a cell without a component is dropped.
    virtual void Activate(Vector3i worldPos, RedstoneActivationData data) = 0;
    void Activate(Vector3i worldPos, uint8_t activationPower) {
        Activate(worldPos, RedstoneActivationData{activationPower});
    }
    void Activate(std::span<const Vector3i> worldPositions, uint8_t activationPower) {
        for (Vector3i worldPos : worldPositions) Activate(worldPos, activationPower);
    }
    // Has the tripwire hook there give its pulse for a torn wire.
    virtual void BreakCircuit(Vector3i hookPos) = 0;
    // Plates and detector rails in that column go off after a moment, unless something presses them again.
    virtual void ReleaseSensors(Chunk2i column) = 0;

    // --- Cells that come and change
    // Of a column that was just filled.
    virtual void AddChunkToRedstone(Chunk* chunk) = 0;
    virtual void RegisterFromSave(Chunk* chunk, Vector3i worldPos, const BlockData& block) = 0;
    virtual void OnBlockChanged(Chunk* chunk, const Positions& positions, const Cells& oldCells,
                                const Cells& newCells) = 0;
    // The same at once.
    virtual void ProcessBlockChanged(Chunk* chunk, const Positions& positions, const Cells& oldCells,
                                     const Cells& newCells) = 0;  // spare

    // --- Questions. Those for components wait for a running signal tick.
    // Null where none is.
    virtual std::shared_ptr<RedstoneComponent> GetRedstone(Vector3i worldPos) = 0;
    virtual std::vector<std::shared_ptr<RedstoneComponent>> GetAllRedstoneComponents() = 0;  // spare
    // Whether it is of a kind with a component of its own, or has a signal's marks in `extraData`.
    virtual bool IsRedstone(ItemId itemId, uint8_t extraData = 0) const = 0;
    // The same for the kinds that make or carry power.
    virtual bool IsPoweredRedstone(ItemId itemId, uint8_t extraData = 0) const = 0;  // spare

    // No signal tick runs, and so none writes a cell, while the lock is held.
    virtual std::unique_lock<std::recursive_mutex> HoldStill() = 0;
};

}  // namespace Vantor::Cubora
