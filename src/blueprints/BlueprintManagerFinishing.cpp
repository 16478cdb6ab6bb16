/*
 * Turns the plans of a world into finished blocks, wipes them, and keeps planned blocks and plans
 * in step when columns of land come and go. Building goes through BlueprintWorldExtention one cell
 * at a time, first as a check and then for real, and the changes gather in one batch per layer
 * that is announced at the end. Completing and wiping both claim a plan by setting its Removing
 * flag, so that just one of them gets to work on it. The plan leaves the manager's list last,
 * after its cells are done.
 */
#include <fmt/format.h>

#include "blueprints/BlueprintAnimation.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintEntity.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/BlueprintMarks.h"
#include "blueprints/BlueprintWorldExtention.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "common/Utils.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "player/IClientPlayerController.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/IGenerator.h"
#include "world/storage/Chunklet.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// A batch of changes for each layer of a box.
class LayerBatches {
public:
    explicit LayerBatches(const BlueprintData& instance)
        : _bottom(instance.Pos.y), _batches(static_cast<size_t>(instance.Size.y)) {}
    // A plan with its bottom at y 60 and a height of 5 has batches 0 to 4: y 62 goes to batch 2,
    // while y 59 or 65 makes at() throw.
    EvolvedBlocks& At(Vector3i position) { return _batches.at(static_cast<size_t>(position.y - _bottom)); }
    void Announce(IWorld& world) const { BlueprintWorldExtention::Announce(world, _batches); }

private:
    int32_t _bottom;
    std::vector<EvolvedBlocks> _batches;
};

BlockData CellInWorld(IServiceLocator& container, Vector3i position) {
    return BlueprintWorldExtention::PlaceOf(*container.World(), position).BlockData();
}

// Shown or not; false when the rules refuse it.
bool BuildByRules(IServiceLocator& container, Vector3i position, BlockData planned, LayerBatches& changes) {
    // BuildBlock turns down a hidden cell, so the flag is set on this copy; the world still holds
    // the cell as it was.
    planned.SetIsVisible(true);
    const auto build = [&](bool checkOnly) {
        return BlueprintWorldExtention::BuildBlock(*container.LocalPlayer(), position, planned, container,
                                                   changes.At(position), {.checkOnly = checkOnly});
    };
    // The check touches neither the world nor the batch, and it doesn't tell the player that he
    // stands in the way, so refused cells can be tried many times.
    if (!build(true).Success) return false;
    build(false);
    return true;
}

// Again and again, since a torch may wait for its wall. Leaves those that the rules refuse for good.
void BuildAllByRules(IServiceLocator& container, std::vector<Vector3i>& cells, LayerBatches& changes) {
    // A cell that is no planned block counts as done, so air and blocks that already stand leave
    // the list in the first pass.
    const auto isDone = [&](Vector3i position) {
        const BlockData cell = CellInWorld(container, position);
        return !cell.IsBlueprint() || BuildByRules(container, position, cell, changes);
    };
    // Each further pass needs at least one cell to have gone in the pass before, so the loop ends.
    // With a torch listed before its wall, pass one builds the wall and keeps the torch, pass two
    // builds the torch, and the list is empty.
    while (std::erase_if(cells, isDone) > 0 && !cells.empty())
        DebugVantor::Log(fmt::format("CompleteAndRemove(): Trying complete building. {} blocks left", cells.size()));
}

// Main thread.
void ObligeToUnlockNext(IServiceLocator& container, const BlueprintData& instance) {
    const auto progress = container.BlueprintsProgressController();
    if (progress && !instance.IsLocal())
        progress->TryObligateToUpdateProgress(instance.BpCategoryIndex(), instance.BpCategory(), instance.Free());
}

}  // namespace

// --- Filling

std::optional<int32_t> BlueprintManager::TryFinishBlueprint(Guid id) {
    // Gives the number of blocks that couldn't be built, or nothing for an unknown id. It fills
    // kind after kind, asking for all that is left of each.
    const Instance instance = TryGetBlueprintData(id);
    if (!instance) return {};
    instance->BuildAll = true;
    int32_t left = 0;
    // FillBlocks hands -1 back for a kind that has nothing left to count; max() keeps that from
    // lowering the sum.
    for (const auto& [kind, count] : instance->CountBlocks().Blocks) left += std::max(FillBlocks(id, kind, -1), 0);
    // Nothing at all was built, so the plan doesn't stay marked as one to be built whole.
    if (left == instance->TotalBlockCount) instance->BuildAll = false;
    return left;
}

// Builds up to count planned blocks of one kind and returns how many of them are still to be
// placed; -1 asks for all. With 5 given and 3 that the rules allow, it returns 2. For an unknown
// plan or kind, count comes back unchanged.
int32_t BlueprintManager::FillBlocks(Guid id, RichItemId kind, int32_t count) {
    const Instance instance = TryGetBlueprintData(id);
    const CountBlocksData progress = CountBlocks(id);
    if (!instance || !progress.Blocks.contains(kind)) return count;
    if (count == -1) count = progress.Blocks.at(kind);

    LayerBatches changes(*instance);
    for (Vector3i position : instance->WaitingPositions()) {
        const BlockData planned = CellInWorld(*_container, position);
        // The kind is compared on a copy, so that BuildByRules gets the cell just as it was read
        // from the world.
        BlockData counted = planned;
        if (!planned.IsBlueprint() || CorrectBlockData(counted) || RichItemId(counted) != kind ||
            !instance->PosInRangeOfBlueprint(position) || !BuildByRules(*_container, position, planned, changes))
            continue;
        instance->AddToWaitList(position);
        // Stops before the next cell is touched, so no more blocks are built than were given.
        if (--count == 0) break;
    }
    changes.Announce(*_container->World());
    return count;
}

// --- Completing

void BlueprintManager::CompleteBlueprintFromEntity(const std::shared_ptr<BlueprintData>& instance) {
    if (!instance) return;
    DebugVantor::Log("CompleteBlueprintFromEntity Start");
    Finish(instance);
}

// If the land is shown and no other animation runs, the plan rises before the player and the
// callbacks do the rest. Otherwise it is noted as built at once and completed on a worker. The
// second way calls ObligeToUnlockNext directly, so this belongs on the main thread.
void BlueprintManager::Finish(const Instance& instance) {
    const auto noteAsBuilt = [container = _container](const Instance& finished) {
        ObligeToUnlockNext(*container, *finished);
        Utils::SetBlueprintAsBuilt(finished->Uid);
    };
    // The animation may outlast the manager, so the callback holds it weakly and does nothing once
    // it is gone. It passes false because noteAsBuilt already sees to the next unlock.
    const auto complete = [self = std::weak_ptr(_self)](const Instance& finished) {
        if (const auto manager = self.lock()) (*manager)->CompleteAndRemove(finished->Guid, false);
    };
    const Chunk* column = _container->World()->GetChunk(instance->Pos);
    BlueprintAnimation& animation = *_container->BlueprintCamera()->Animation();
    if (column && column->GetChunklet(0).IsShown() && !animation.IsBusy())
        return animation.Build(instance, instance->Pos, false, complete, noteAsBuilt);
    noteAsBuilt(instance);  // by friends, while he was far away, or while another rose
    CompleteOnWorker(instance->Guid);
}

// Builds what the rules allow, turns the remaining planned cells into real blocks without asking
// them, and then lets go of the plan.
void BlueprintManager::CompleteAndRemove(Guid id, bool tryObligateToUpdateProgress) {
    const Instance instance = TryGetBlueprintData(id);
    // The exchange is one atomic step: if two threads come with the same id, the second finds true
    // and leaves, and so does a wipe that comes after.
    if (!instance || instance->Removing.exchange(true)) return;
    BlueprintEntity::RemoveAt(*_container, instance->Pos);

    std::vector<Vector3i> cells;
    CellBox::ForEach(instance->Size, [&](Vector3i cell) { cells.push_back(instance->Pos + cell); });
    LayerBatches changes(*instance);
    BuildAllByRules(*_container, cells, changes);
    if (!cells.empty()) DebugVantor::Log(fmt::format("CompleteAndRemove(): {} unbuilt blocks Remained", cells.size()));
    // The rules refused these in a pass in which nothing else could be built either, so trying
    // once more wouldn't help.
    for (Vector3i position : cells) {
        DebugVantor::Log("CompleteAndRemove(): unbuilt block " + CellInWorld(*_container, position).ToString());
        BlueprintWorldExtention::ClearBlueprintFlags(position, *_container, changes.At(position));
    }
    changes.Announce(*_container->World());

    RemoveBlueprintInstance(id);
    // The task holds the instance itself, since by then its id can no longer be looked up in the
    // manager.
    if (tryObligateToUpdateProgress)
        ScheduleToMainThread([container = _container, instance] { ObligeToUnlockNext(*container, *instance); });
}

// The world's services end only after their tasks.
void BlueprintManager::CompleteOnWorker(Guid id) {
    // Done at once on the calling thread, before the task is queued, and not when the worker gets
    // to it.
    DropFromRecord(id);
    Schedule([this, id] { CompleteAndRemove(id, false); }, Priority::Low);
}

// --- Wiping

void BlueprintManager::WipeOnWorker(Guid id) {
    DropFromRecord(id);
    Schedule([this, id] { WipeBlueprintBlocks(id); }, Priority::Low);
}

// Takes away what is still planned; blocks of the box that were already built stay in the world.
void BlueprintManager::WipeBlueprintBlocks(Guid id) {
    const Instance instance = TryGetBlueprintData(id);
    if (!instance || instance->Removing.exchange(true)) return;
    BlueprintEntity::RemoveAt(*_container, instance->Pos);
    instance->RemoveAll();
    BlueprintWorldExtention::EraceBlueprintBlocks(instance->Pos, instance->Size, *_container);
    RemoveBlueprintInstance(id);
}

// --- Among friends

void BlueprintManager::ErasePlans() {
    // The list is copied under the lock and the lock is let go before the slow work on the world,
    // so other threads can reach the plans meanwhile.
    std::unique_lock lock(_lock);
    const auto plans = _blueprintDatas;
    lock.unlock();
    for (const Instance& instance : plans) {
        // From here on CompleteAndRemove, WipeBlueprintBlocks and Restore pass this plan by.
        instance->Removing = true;
        BlueprintWorldExtention::EraceBlueprintBlocks(instance->Pos, instance->Size, *_container);
    }
}

// A guest may be anywhere when it ends, or when he leaves.
void BlueprintManager::KeepLandOf(BlueprintData& plan) const {
    if (!Rules::IsGuest(*_container->GameData())) return;
    const Vector3i middle = plan.Pos + plan.Size / 2;
    // Half the mean side in chunks, rounded down, plus one, so even the smallest plan gets a
    // radius of 1. If chunks are 16 wide, a box of 40 by 24 gives 64 / 2 / 16 + 1 = 3.
    const int reach = (plan.Size.x + plan.Size.z) / 2 / Chunk::SIZE_X + 1;
    plan.KeptLand = _container->Generator()->BuildOrKeepChunksInRadius(
        BlockHelper::WorldToChunk2iPosition(middle, int16_t(plan.DimType)), reach);
}

// A guest's guides are in no file, and a host who was killed comes back without his guests' plans.
void BlueprintManager::Restore(Chunk2i column) {
    std::unique_lock lock(_lock);
    const auto plans = _blueprintDatas;
    lock.unlock();
    EvolvedBlocks restored;
    for (const Instance& plan : plans) {
        const auto isHere = [&](Vector3i cell) {
            return BlockHelper::WorldToChunk2iPosition(cell, int16_t(plan->DimType)) == column;
        };
        // The last cell inside the box, hence minus one on each axis.
        const Vector3i last = plan->Pos + plan->Size - Vector3i::One;
        // The cell of the box closest to the column's corner; if it lies outside the column, the
        // two don't meet. In chunks 16 wide, a box over x 20 to 50 gives x 20 for column 16, which
        // is inside, and x 50 for column 64, which isn't.
        const Vector3i nearest(std::clamp(column.Pos.x, plan->Pos.x, last.x),
                               std::clamp(column.Pos.z, plan->Pos.z, last.z));
        if (plan->Removing || !isHere(nearest)) continue;
        bool isRestored = false;
        CellBox::ForEach({Chunk::SIZE_X, plan->Size.y, Chunk::SIZE_Z}, [&](Vector3i cell) {
            const Vector3i position = Vector3i(0, plan->Pos.y, 0) + column.Pos + cell;
            isRestored |= plan->HasPosition(position) && plan->Replan(restored, position);
        });
        if (isRestored) BlueprintInstanceChanged.Raise(plan->Dimensions());
        // Just the column that holds the plan's corner spawns the entity, and not if one is there
        // already, so a column that wakes again doesn't add a second.
        if (isHere(plan->Pos) &&
            !std::ranges::count(BlueprintEntity::ActiveEntities(), plan->Pos, &BlueprintEntity::VoxelPosition))
            BlueprintEntity::Spawn(*_container, plan->Pos, plan->Size, plan->Uid);
    }
    BlueprintWorldExtention::Announce(*_container->World(), {&restored, 1});
}

void BlueprintManager::OnColumnAwoke(Chunk& chunk) {
    const GameData& game = *_container->GameData();
    // Guests put their plans back into the column; in an unshared world, planned blocks that no
    // plan claims are erased instead.
    if (Rules::IsGuest(game)) return Restore(chunk.WorldPos());
    if (Rules::IsShared(game) || game.WorldData.MultiplayerType != MultiplayerType::None) return;
    // In the lane in which plans are placed and columns go.
    Schedule([this, column = chunk.WorldPos()] { EraseForgotten(column); }, Priority::High);
}

void BlueprintManager::EraseForgotten(Chunk2i column) {
    Chunk* chunk = _container->World()->GetChunk(column);
    // The column travels to the task by its position, so its chunk is looked up anew and may have
    // changed since it awoke.
    if (!IsStable(chunk)) return;
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) {
        if (!chunk->GetBlockUnsafe(i).IsBlueprint()) continue;
        const Vector3i cell = Utils::ToV3i(i), position = cell + column.Pos;
        const auto isPlannedHere = [&](const BlueprintData& each) {
            // The same coordinates exist in each dimension, so a plan elsewhere mustn't claim this
            // cell.
            return int16_t(each.DimType) == column.Dimension && each.PosInRangeOfBlueprint(position);
        };
        if (!First(isPlannedHere)) BlueprintWorldExtention::Erase({position, chunk, cell});
    }
}

}  // namespace Vantor::Cubora
