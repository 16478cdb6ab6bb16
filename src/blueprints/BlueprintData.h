#pragma once
#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "blueprints/BlueprintDimensions.h"
#include "blueprints/CellBox.h"
#include "engine/core/Event.h"
#include "items/RichItemId.h"
#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/DimensionType.h"
#include "world/storage/CountBlocksData.h"

namespace Vantor::Orbweave {
class ByteReader;
class ByteWriter;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

class Blueprint;
struct BlueprintInfo;
struct EvolvedBlocks;
class IServiceLocator;

// So many blocks of one kind.
struct BlueprintBlockData {
    Cubora::RichItemId RichItemId;
    int32_t Count = 0;

    static BlueprintBlockData Read(const NbtCompound& tags);
    static BlueprintBlockData Read(ByteReader& reader);
};

struct CheckVisibiliryStats {
    int32_t ModifiedBlocks = 0, QueriedBlocks = 0, MaxDepth = 0;

    void Add(const CheckVisibiliryStats& other);
    std::string ToString() const;
};

// One blueprint that is being built in a world: which of its cells still wait, and for what. Any thread.
struct BlueprintData {
    // Empty, for Deserialize.
    explicit BlueprintData(IServiceLocator* container) : _container(container) {}
    // Of a blueprint whose plan was just put into the world.
    BlueprintData(IServiceLocator* container, Orbweave::Guid guid, const BlueprintInfo& info, DimensionType dimension);
    // From the record of an older world.
    BlueprintData(IServiceLocator* container, const NbtCompound& tags);

    // --- What and where it is
    Orbweave::Guid Guid;
    std::string Name, Uid;
    DimensionType DimType = DimensionType::Upper;
    // The lowest corner and the extent of its box.
    Vector3i Pos, Size;
    BlueprintRotation Direction = BlueprintRotation::Degree0;
    // As they lie in the box; older records have none.
    std::vector<BlockData> BlueprintBlocks;
    // The columns that stay on a guest's device until it is gone.
    std::vector<Chunk2i> KeptLand;
    BlueprintDimensions Dimensions() const { return {Guid, Pos, Size}; }
    bool PosInRangeOfBlueprint(Vector3i position) const { return CellBox::Contains(Size, position - Pos); }
    // Air outside the box.
    BlockData GetBluprintBlock(Vector3i position) const;

    // --- What it was made from. One that is no longer on the device is free and has no category.
    std::shared_ptr<Cubora::Blueprint> Blueprint;
    std::shared_ptr<Cubora::Blueprint> GetBlueprint() const;
    bool IsLocal() const;
    std::string BpCategory() const;
    std::string BpCategoryIndex() const;
    bool Free() const;

    // --- How far it is
    std::atomic<int32_t> InitialBlockCount = 0;
    // Still to place.
    std::atomic<int32_t> TotalBlockCount = 0;
    // The manager is filling in all that it can.
    std::atomic<bool> BuildAll = false;
    // It is being wiped or completed, and counts nothing any more.
    std::atomic<bool> Removing = false;
    CountBlocksData CountBlocks() const;
    // The cells that hold a block, from the bottom up.
    std::vector<Vector3i> Positions() const;
    std::vector<Vector3i> WaitingPositions() const;
    std::vector<Vector3i> BasementPositions() const;
    bool HasPosition(Vector3i position) const;
    // Whether the cell waits for its block.
    bool QueryPos(Vector3i position) const;
    // Whether anything real stands in its box.
    bool HasBegun() const;
    // Whether somebody cleared most of it, or built something else there.
    bool IsSpoilt() const;
    bool QueryBlueprintInRange(Vector3i position) const { return !Removing && PosInRangeOfBlueprint(position); }

    // --- Building
    // Counts a built cell: 0, or 1 when no such block is missing.
    int32_t Use(RichItemId kind, Vector3i position);
    // Plans a cell anew where air is now; false elsewhere.
    bool Replan(EvolvedBlocks& updated, Vector3i position);
    // The same after its block was taken away, which may hide what was planned around it.
    bool Revert(EvolvedBlocks& updated, Vector3i position);
    // Forgets a built cell or one of the basement; true for a built cell.
    bool TryRemoveBlockAtPos(Vector3i position);  // spare
    // Digs out all that was built of it, with the basement, but nothing else.
    void RemoveAll();
    // Cells that were built and aren't counted yet. The event follows each counted cell that leaves none of them.
    void AddToWaitList(Vector3i position);
    Engine::Event<BlueprintDimensions> RemovedFromWaitlist;

    // --- Its record in the world's file
    int32_t GetSerializedSize() const;
    void Serialize(ByteWriter& writer) const;
    // Reads all of the record that tells its length, so that the next can follow, and then says whether it is sound.
    // Throws when its end can't be found.
    bool Deserialize(ByteReader& reader);

private:
    bool IsAsPlanned(Vector3i position) const;
    bool IsHeld(Vector3i position) const;
    void ImportBlocks(std::span<const BlueprintBlockData> kinds);
    void CorrectBlueprintData();
    int32_t SumOfBlocks() const;
    CheckVisibiliryStats CheckVisibility(Vector3i position, std::vector<bool>& visited, int32_t depth);

    IServiceLocator* _container;
    mutable std::recursive_mutex _lock;
    std::unordered_map<RichItemId, int32_t> _blocks;
    // True while the cell waits.
    std::map<Vector3i, bool, CellBox::Order> _positions;
    std::set<Vector3i, CellBox::Order> _basementPositions, _waitList;
};

}  // namespace Vantor::Cubora
