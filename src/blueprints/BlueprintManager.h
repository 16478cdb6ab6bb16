#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <vector>

#include "blueprints/BlueprintDimensions.h"
#include "engine/core/Event.h"
#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/DimensionType.h"
#include "world/storage/CountBlocksData.h"

namespace Vantor::Orbweave {
class ByteReader;
class ByteWriter;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

struct BlueprintBlockData;
struct BlueprintData;
class BlueprintFlight;
struct BlueprintInfo;
class Chunk;
struct EvolvedBlocks;
struct GameData;
class IServiceLocator;

// The blueprints that are being built in the world: it counts the blocks that go into them, and finishes or wipes them.
// Any thread; events come on that of their cause.
class BlueprintManager : public Engine::Subscriber {
public:
    explicit BlueprintManager(IServiceLocator* container);
    ~BlueprintManager();
    void Dispose();

    Engine::Event<BlueprintDimensions> BlueprintInstanceChanged, BlueprintInstanceCreated, BlueprintInstanceRemoved;
    // Another one is selected, or none.
    Engine::Event<BlueprintDimensions> BlueprintOnSightChanged;
    // All cells that were filled in are counted.
    Engine::Event<BlueprintDimensions> RemovedFromWaitlist;
    std::atomic<bool> IsDirty = false;

    // --- Coming and going. Removing leaves the world's cells as they are.
    void CreateBlueprintInstance(const BlueprintInfo& info, DimensionType dimension);
    void LoadAllBlueprintInstances();
    void LoadBlueprintInstance(std::shared_ptr<BlueprintData> instance);
    void RemoveBlueprintInstance(Guid id);
    // By the lowest corner of its box.
    void RemoveBlueprintInstance(Vector3i position);
    void BlueprintDestroyedAtPos(Vector3i position) { RemoveBlueprintInstance(position); }  // spare

    // --- Look-ups; null or empty when there is none.
    bool IsBlueprintValid(Guid id) const { return TryGetBlueprintData(id) != nullptr; }
    std::shared_ptr<BlueprintData> TryGetBlueprintData(Guid id) const;
    std::shared_ptr<BlueprintData> GetCurrentBlueprintData() const;
    // By the lowest corner of its box.
    std::shared_ptr<BlueprintData> GetBlueprintDataAt(Vector3i position, DimensionType dimension) const;
    CountBlocksData CountBlocks(Guid id) const;
    std::vector<Vector3i> GetAllPositions(Guid id) const;  // spare
    // The one that waits for a block in this cell.
    Guid GetId(Vector3i position, DimensionType dimension) const;
    // The same for the cell that the player pointed at last, unless one is given.
    Guid GetFromLook(std::optional<Vector3i> position) const;  // spare

    // --- Selection
    // The player points at the cell, or stands in it.
    void BlueprintBlockSelected(Vector3i position, bool isPlayerPos);
    void ResetSelectedBlueprint();

    // --- Counting. Main thread.
    // A block was built into a planned cell: 0 when it was missing, else 1. The last one starts the finish.
    int32_t Use(Vector3i position, BlockData block, DimensionType dimension);
    // A block was taken away.
    void Revert(EvolvedBlocks& updated, Vector3i position, DimensionType dimension);
    void TryRemoveBlockAtPos(Vector3i position, DimensionType dimension);  // spare
    // The kinds in the order of their first cells.
    static std::vector<BlueprintBlockData> Convert(std::span<const BlockData> blocks);
    // Makes a cell the kind that it is counted as, whatever its state; true when it isn't counted at all.
    static bool CorrectBlockData(BlockData& block);

    // --- Finishing
    // Builds all that the rules allow now. Returns how many blocks are left; none for an unknown id.
    std::optional<int32_t> TryFinishBlueprint(Guid id);
    // So many of one kind, or with -1 all. Returns how many of them weren't built.
    int32_t FillBlocks(Guid id, RichItemId kind, int32_t count);
    // Builds all that is still planned, by the rules or against them.
    void CompleteAndRemove(Guid id, bool tryObligateToUpdateProgress);
    // The same after the build animation.
    void CompleteBlueprintFromEntity(const std::shared_ptr<BlueprintData>& instance);
    // Takes away what is still planned, and what was built of it; never what was built there otherwise.
    void WipeBlueprintBlocks(Guid id);
    // The same two on a worker. A save that begins after the call no longer holds the instance.
    void CompleteOnWorker(Guid id);
    void WipeOnWorker(Guid id);

    // --- Among friends. A plan belongs to who made it, and the world's record has only the host's
    // This guest leaves, and what he still plans goes with him.
    void ErasePlans();

    // --- The camera's flight around a finished one
    Engine::Event<bool> FlyingStateChanged;
    void StartFlyingAroundBlueprint(Guid id, Vector3i position, Vector3i size);
    // With false it ends the flight early.
    void RaiseOnFlyingStatechanged(bool started);

    // --- The section of the world's record: the time of the last change, their number, then each of them.
    static int32_t GetSerializedSize(const GameData& gameData);
    static void Serialize(const GameData& gameData, ByteWriter& writer);
    // False when one of them was damaged and is left out. Throws when the section's end can't be found.
    static bool Deserialize(IServiceLocator& container, ByteReader& reader, GameData& gameData);
    // From the record of an older world.
    static void Deserialize(IServiceLocator& container, const NbtCompound& root, GameData& gameData);

private:
    using Instance = std::shared_ptr<BlueprintData>;

    void OnInjectedGame();
    void WorldOnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions,
                             const std::vector<BlockData>& oldBlocks, const std::vector<BlockData>& newBlocks);
    void CountChanges(DimensionType dimension, const std::vector<Vector3i>& positions,
                      const std::vector<BlockData>& oldBlocks, const std::vector<BlockData>& newBlocks);
    Instance First(const std::function<bool(const BlueprintData&)>& matches) const;
    void Remove(const Instance& instance);
    void DropFromRecord(Guid id);
    void NoteChange();
    void Finish(const Instance& instance);
    void OnColumnAwoke(Chunk& chunk);
    void Restore(Chunk2i column);
    void KeepLandOf(BlueprintData& plan) const;
    // What a friend planned stays behind when his game was killed. On a worker.
    void EraseForgotten(Chunk2i column);

    // Of the table, the selection and the list in the world's record. Never held while the world is worked on, and
    // taken before an instance's own.
    static inline std::recursive_mutex _lock;

    IServiceLocator* const _container;
    std::vector<Instance> _blueprintDatas;
    std::optional<Vector3i> _lastSelectedBlueprintBlockPos;
    Guid _currentBlueprintGuid;
    std::shared_ptr<BlueprintFlight> _flight;
    // Held weakly by what waits for the main thread.
    std::shared_ptr<BlueprintManager*> _self = std::make_shared<BlueprintManager*>(this);
};

}  // namespace Vantor::Cubora
