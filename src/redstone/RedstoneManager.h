/*
 * Declares the manager that owns the components, their scheduler and the news waiting for them.
 * Its public half serves two kinds of callers: the game, which may call between ticks and mostly
 * just leaves news in the inbox, and the components, which call back during a tick to find
 * neighbours and write cells. The private state is split the same way, into an inbox with a short
 * lock and the circuit itself with a recursive one.
 */
#pragma once

#include <atomic>
#include <functional>
#include <unordered_set>
#include "engine/core/Event.h"
#include "frame/tasks/Priority.h"
#include "redstone/IRedstoneManager.h"
#include "redstone/RedstoneBlockHelper.h"
#include "redstone/RedstoneComponentList.h"
#include "redstone/RedstoneScheduler.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

class IServiceLocator;

class RedstoneManager : public IRedstoneManager, public Engine::Subscriber {
public:
    // Without a helper it works on the world's cells; without a locator it is disabled.
    RedstoneManager(IServiceLocator* container, IRedstoneBlockHelper* blockHelper);
    ~RedstoneManager() override;

    // Can be read without a lock. Relaxed order is enough for the bare number, but it says nothing
    // about whether that tick's work is done.
    int64_t RedstoneTick() const override { return _redstoneTick.load(std::memory_order_relaxed); }
    void Tick(int64_t gameTick) override;
    using IRedstoneManager::Activate;
    void Activate(Vector3i worldPos, RedstoneActivationData data) override;
    void BreakCircuit(Vector3i hookPos) override;
    void ReleaseSensors(Chunk2i column) override;
    void AddChunkToRedstone(Chunk* chunk) override;
    void RegisterFromSave(Chunk* chunk, Vector3i worldPos, const BlockData& block) override;
    void OnBlockChanged(Chunk* chunk, const Positions& positions, const Cells& oldCells,
                        const Cells& newCells) override;
    void ProcessBlockChanged(Chunk* chunk, const Positions& positions, const Cells& oldCells,
                             const Cells& newCells) override;
    std::shared_ptr<RedstoneComponent> GetRedstone(Vector3i worldPos) override;
    std::vector<std::shared_ptr<RedstoneComponent>> GetAllRedstoneComponents() override;
    bool IsRedstone(ItemId itemId, uint8_t extraData = 0) const override;
    bool IsPoweredRedstone(ItemId itemId, uint8_t extraData = 0) const override;
    // Ticks wait for as long as the caller keeps the returned lock. The same thread can still call
    // GetRedstone meanwhile, as the mutex is recursive.
    std::unique_lock<std::recursive_mutex> HoldStill() override { return std::unique_lock(_componentsLock); }

    // --- For the components, inside a signal tick
    RedstoneScheduler& Scheduler() { return _scheduler; }
    // Null when the cell has no component. The pointer shares no ownership, so it must not be kept
    // past the component's removal.
    RedstoneComponent* ComponentAt(Vector3i worldPos) const { return _components.GetByPos(worldPos).get(); }
    // Those of the 26 cells around.
    std::vector<RedstoneComponent*> GetRedstoneNeighbours(Vector3i worldPos) const;
    BlockData GetBlockData(Vector3i worldPos) const { return _blockHelper->GetBlockData(worldPos); }
    BlockDataPosition GetBlockDataPosition(Vector3i worldPos) const;
    void SetBlock(Vector3i worldPos, const BlockData& block);
    void UpdateAdditionalData(Vector3i worldPos, uint8_t value, bool render);  // spare
    void UpdateExtraData(Vector3i worldPos, uint8_t value, bool render);
    // Queued when the tick has written its cells. The action may outlive the component.
    void RunOnMain(std::function<void(IServiceLocator&)> action, Priority priority = Priority::MainThread);

private:
    // Nested so that it can reach the private count of queued ticks.
    class RedstoneTickTask;

    // A column that was filled, with the cells to register.
    struct ColumnNews {
        Chunk2i Address;
        // World positions, not places within the column.
        Positions Places;
    };
    struct BlockChange {
        Vector3i WorldPos;
        BlockData Old, New;
        // Only compared, to find the changes of a chunk that is disposed. It stays null for
        // changes that ProcessBlockChanged applies directly.
        const Cubora::Chunk* Chunk = nullptr;
    };
    struct Activation {
        Vector3i WorldPos;
        RedstoneActivationData Data;
        bool IsBreak = false;
    };
    // What waits for the next signal tick.
    struct Inbox {
        std::vector<ColumnNews> Columns;
        std::vector<BlockChange> Changes;
        // A set, so a column that is named several times before a tick is released once.
        std::unordered_set<Vector2i> ColumnsToRelease;
        std::vector<Activation> Activations;
    };

    void OnInjectedGame();
    void OnEjectedGame();
    void Attach();
    void Detach();
    void OnTick(int64_t tick);
    void OnChunkDisposed(Chunk* chunk);
    void RegisterWatcher(Vector3i worldPos, const BlockData& cell);

    void Release(const std::unordered_set<Vector2i>& columns);
    void Deliver(const Activation& activation);
    void RunPhases();
    void Publish();

    // RedstoneManagerCells.cpp: components follow their cells.
    void TakeIn(std::vector<ColumnNews> news);
    void LookAtBorders();
    bool IsAtAwayLand(Vector3i worldPos) const;
    void Adopt(const ColumnNews& column);
    void RemoveColumn(Vector2i corner);
    void Apply(const BlockChange& change);
    bool IsOwnTorchSwitch(const BlockChange& change) const;
    bool CanBeOpaqueBlock(Vector3i worldPos, const BlockData& cell) const;
    RedstoneComponent* RegisterComponent(Vector3i worldPos, const BlockData& cell);
    void AddRedstoneComponent(Vector3i worldPos, const BlockData& cell);
    void AddOpaqueBlocksOf(const RedstoneComponent& component);
    void RemoveRedstoneComponent(Vector3i worldPos);

    IServiceLocator* const _container;
    // Members are built in the order they are declared, so _container has to stay above this one,
    // which is made from it.
    RedstoneBlockHelper _worldBlocks{_container};
    // Points either to the helper that was passed in, which isn't owned here, or to _worldBlocks.
    IRedstoneBlockHelper* const _blockHelper;
    const bool _isDisabled;
    std::atomic<int64_t> _redstoneTick{0};
    // Raised where the engine ticks and lowered by the task, hence atomic.
    std::atomic<int> _queuedTicks{0};

    std::mutex _inboxLock;
    Inbox _inbox;

    // Where both locks are held, this one comes first; taking them the other way round could
    // deadlock.
    std::recursive_mutex _componentsLock;  // of all below
    RedstoneComponentList _components;
    RedstoneScheduler _scheduler;
    // The columns that have been taken in, by corner. A corner that is missing here counts as land
    // that is away.
    std::unordered_map<Vector2i, int16_t> _dimensionOfColumn;
    std::vector<ColumnNews> _comingColumns;  // filled, but not yet where the player is
    // Set when columns, or components that carry a signal from away, come or go; LookAtBorders
    // resets it.
    bool _areBordersNew = false;             // or what lies there
    // Working lists of RunPhases, filled anew each time. Their pointers mean nothing between
    // ticks.
    std::vector<RedstoneComponent*> _running, _updated;
    EvolvedBlocks _updatedBlocks;
    std::vector<std::pair<std::function<void(IServiceLocator&)>, Priority>> _mainThreadActions;
};

}  // namespace Vantor::Cubora
