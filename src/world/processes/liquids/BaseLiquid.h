#pragma once

#include <optional>

#include "engine/core/Event.h"
#include "shared/util/ThreadSafeQueue.h"
#include "world/processes/liquids/LiquidFront.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

class IServiceLocator;
class IWorld;

// The flow of one liquid. Only cells that may still move are looked at: a step writes their neighbours, which make the
// front of the next step, and shows and announces all its changes together. Main thread.
class BaseLiquid : public Engine::Subscriber {
public:
    virtual ~BaseLiquid() = default;

    // Before a save or a pause: steps until the flow rests. What a flood leaves undone stays active.
    void SimulateLiquidsBeforeExit();
    void UpdateBeforeExit() { SimulateLiquidsBeforeExit(); }  // spare
    // Something may have changed there, or land beside it was missing.
    void LookAround(const Vector3iD& cell);
    // The cells that will have their turn.
    std::vector<Vector3iD> Moving();

protected:
    struct Nature {
        ItemId Id;
        int TickCount;  // game ticks from step to step
        int MaxDepth;   // at this distance from a source nothing is left
        int DropSearchRadius;
    };
    enum class InteractionType { LavaAndWaterVerticaly, LavaAndWaterHorizontaly, LavaSourceAndWater };

    BaseLiquid(IServiceLocator& container, const Nature& nature);

    // Whether the block stops the flow.
    virtual bool IsCollider(const BlockData& block) const = 0;
    // Whether a neighbour takes liquid of this depth from the side.
    virtual bool IsFlowToBlock(const BlockData& block, int newDepth) const = 0;
    // Turns liquid into rock where the cell, which changes from `old` to `block`, brings water and lava together.
    virtual void TryInteraction(const BlockDataPosition& place, const BlockData& block, const BlockData& old) = 0;
    virtual bool IsSponge(const BlockData& block) const { return false; }
    // Whether liquid that comes to this cell becomes a source.
    virtual bool BecomesSource(const BlockDataPosition& place) const { return false; }
    // Just before the flow puts liquid in place of `old`.
    virtual void OnFlowsInto(const BlockDataPosition& place, const BlockData& old) {}

    // Without a chunk where nothing is loaded.
    static BlockDataPosition Beside(const BlockDataPosition& place, Vector3i step);
    // Air where nothing is loaded, the void block above and below the world.
    static BlockData BlockBeside(const BlockDataPosition& place, Vector3i step);
    static bool HasAtItsSide(const BlockDataPosition& place, ItemId id);
    // Small things that are colliders and still give way.
    static bool IsWashedAway(ItemId id);

    // It is shown and announced with the step.
    void Write(const BlockDataPosition& place, const BlockData& block);
    void ProcessInteraction(const BlockDataPosition& place, InteractionType type);

    IServiceLocator& Container;

private:
    struct Report {
        int16_t Dimension = 0;
        UpdatedBlocks Changes;
    };
    struct Change {
        Vector3iD Position;
        BlockData Old, New;
    };
    // What a cell is to hold.
    struct Level {
        int Depth;
        LiquidDirection Direction = LiquidDirection::None;
    };

    void AttachWorldEvents();
    void DetachWorldEvents();
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions, const std::vector<BlockData>& oldBlocks,
                        const std::vector<BlockData>& newBlocks);
    void FlowProcessing(int64_t tickCount);
    void ReadReports();
    void CheckFlow(const BlockDataPosition& place, const BlockData& old, const BlockData& block);
    bool IsDam(const BlockData& block) const;

    // Returns the number of cells that had their turn.
    size_t Step();
    void Flush();
    void Advance(const BlockDataPosition& place, const Liquid& liquid);
    bool CanSpread(const BlockData& block) const;
    bool IsSourceDriedUp(const BlockDataPosition& place, int depth) const;
    void DryUp(const BlockDataPosition& place, const Liquid& liquid);
    void SpreadHorizontally(const BlockDataPosition& place, int newDepth);
    void AddNewLiquid(const BlockDataPosition& place, Level level);
    void Pour(const BlockDataPosition& place, const BlockData& block);
    void SpongeDryWater(const BlockDataPosition& sponge);

    // Enters the cell into the next step; nothing when a stronger flow has it.
    std::optional<Level> AddCollectionItem(const BlockDataPosition& place, Level level);
    void AddNeighbourLiquids(const BlockDataPosition& place);

    bool Holds(const BlockData& block) const { return block.ItemId() == _nature.Id; }
    BlockData LiquidBlock(Level level) const;
    BlockDataPosition PlaceOf(const Vector3iD& position) const;

    const Nature _nature;
    ThreadSafeQueue<Report> _reports;  // filled on workers
    LiquidFront _front;
    std::vector<Liquid> _stepping;
    std::vector<Change> _changes;
    std::unordered_map<Vector3iD, size_t> _changeIndex;
};

}  // namespace Vantor::Cubora
