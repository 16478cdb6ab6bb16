/*
 * Lets the surroundings react when cells change. OnBlockChanged looks at each changed cell on a
 * worker and puts off to the main thread what joins fences, panes and rails, clicks a button or
 * lights a portal. FromOthers::Now() tells whether somebody else made the change, and much of the
 * follow-up is skipped then, or left to the one who keeps the world. Falling is worked out apart
 * from that: CheckGroundPtr walks down to the lowest loose cell, and CheckFallingBlock takes the
 * column upwards from there.
 */
#include <algorithm>

#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "entities/catalogue/humans/IronGolem.h"
#include "environment/ISoundManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Task.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/Item.h"
#include "network/p2p/FromOthers.h"
#include "player/building/AttachedBlocks.h"
#include "player/building/BuildManagerBase.h"
#include "player/building/FenceBuilder.h"
#include "player/building/FireRules.h"
#include "player/building/GlassPaneIronBarBuilder.h"
#include "redstone/IRedstoneManager.h"
#include "redstone/RedstoneComponent.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/TileContents.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/generation/Mushroom.h"
#include "world/processes/FallingManager.h"
#include "world/processes/PortalManager.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

namespace {

// The routine waits this long before its first look, so it judges the ground as it is then and not
// at the moment of the call.
constexpr Engine::Seconds GroundCheckDelay{0.1f};

// A cell stays if it can levitate. Otherwise it falls when gas or liquid is below, when the block
// below is falling itself, or when that pair of blocks is one that drops. The second case brings
// down whole columns, since each falling cell takes away the hold of the next.
bool FallsOnto(const BlockData& cell, const BlockData& below) {
    return !BlockOf(cell).CanLevitate() &&
           (Is::GasOrLiquid(below.ItemId()) || below.IsFalling() || FBI::DropsGroundedBlock(cell, below));
}

// Walks down the loose ground, a cell each frame. It ends with the world.
Engine::Routine CheckGroundRoutine(IServiceLocator* container, Vector3i start) {
    // False once the world is gone, which ends the walk at its next step. The world is fetched
    // anew each time because frames pass between the calls.
    auto isLoose = [container](Vector3i cell) {
        return container->World() && !BlockOf(container->World()->GetBlockData(cell)).CanLevitate();
    };
    co_yield GroundCheckDelay;
    // With loose cells at y 10, 9 and 8 and a firm one at 7, a start at 10 ends with `lowest` at
    // 8. CheckFallingBlock must begin there, because it only works upwards.
    Vector3i lowest = start;
    if (isLoose(start)) {
        while (isLoose(lowest + Vector3i::Down)) {
            lowest += Vector3i::Down;
            co_yield Engine::NextFrame;
        }
    }
    // Fetched after the waits, as the builder may be gone by now. Only if something fell are the
    // four cells beside `start` checked in turn, so the spreading ends where the ground holds.
    IBuildManager* builder = container->GeneralBuildManager();
    if (!builder || !builder->CheckFallingBlock(lowest, false)) co_return;
    for (Vector3i side : {Vector3i::Left, Vector3i::Right, Vector3i::Forward, Vector3i::Back})
        builder->CheckGroundPtr(VoxelPtr(*container, start + side));
}

// Silent if the button has no component or still gives power. The task that plays the sound copies
// the position and the item, as it runs after this call has returned.
void ClickIfSprungBack(IServiceLocator& container, Vector3i position, ItemId button) {
    const auto component = container.RedstoneManager()->GetRedstone(position);
    if (!component || component->PowerLevel() != 0) return;
    ScheduleToMainThread([&container, position, button] {
        container.SoundsManager()->PlayRedstoneMechanismSound(button, Utils::ToV3(position), false);
    });
}

void DropLilyPadAbove(IServiceLocator& container, Vector3i water) {
    // `water` is the cell that held the water, so the pad is looked for one above it. Anything
    // else that is found there stays.
    const BlockDataPosition above = container.World()->GetBlockDataPosition(water, false).Up();
    if (above.BlockData().ItemId() != ItemId::Lily_Pad) return;
    above.SetBlock(BlockDatas::AirBlock, {.Render = true});
    container.DropManager()->DropItem(above.WorldPos, BrokenBlock{.ItemId = ItemId::Lily_Pad});
}

bool TouchesObsidian(IWorld& world, Vector3i position) {
    return std::ranges::any_of(world.GetBlocksAroundCurrentIncludingY(position), [](const BlockDataPosition& side) {
        return side.BlockData().ItemId() == ItemId::Obsidian;
    });
}

// Whether the cell, or one beside it, follows what stands around.
bool TouchesFollowers(IWorld& world, Vector3i position) {
    const auto follows = [](const BlockDataPosition& place) {
        const ItemId id = place.BlockData().ItemId();
        return Is::FenceWall(id) || id == ItemId::Glass_Pane || id == ItemId::Iron_Bars || Is::Mushroom(id) ||
               BlockRail::IsRail(id);
    };
    return follows(world.GetBlockDataPosition(position, false)) ||
           std::ranges::any_of(world.GetBlocksAroundCurrentIncludingY(position), follows);
}

// Takes the joints that fit what stands around. Other blocks have none.
void Join(const BlockDataPosition& place, EvolvedBlocks& updated, IServiceLocator& container) {
    const BlockData cell = place.BlockData();
    const ItemId id = cell.ItemId();
    // Mushrooms and rails follow their surroundings too, but not through here: TryUpdateNeighbors
    // checks the mushrooms, and BlockRail sees to the rails.
    if (Is::FenceWall(id))
        FenceBuilder::Build(cell, place.WorldPos, FenceHelper::GetType(id), updated, container, false);
    else if (id == ItemId::Glass_Pane || id == ItemId::Iron_Bars)
        GlassPaneIronBarBuilder::Build(cell, place.WorldPos, updated, *container.World(), false);
}

// What somebody else built there, who didn't see what stands around by now.
void JoinAnew(Vector3i position, EvolvedBlocks& updated, IServiceLocator& container) {
    const BlockDataPosition place = container.World()->GetBlockDataPosition(position, false);
    // The cell may have changed since the event, so it is read now, and read again for the rail
    // test after the joining.
    Join(place, updated, container);
    if (!BlockRail::IsRail(place.BlockData().ItemId())) return;
    // A rail that is joined lies as its builder wants it. One beside it may have lost its joint to it.
    for (Vector3i step : {Vector3i::Zero, Vector3i::Left, Vector3i::Right, Vector3i::Forward, Vector3i::Back}) {
        const Vector3i rail = position + step;
        const ItemId id = container.World()->GetBlockData(rail).ItemId();
        // The joints are counted inside the loop, so a rail that an earlier round has joined is
        // passed over when its own turn comes.
        if (BlockRail::IsRail(id) && BlockRail::ConnectNums(rail) == 0)
            BlockRail::BuildRails(container, rail, updated, std::nullopt, 0, {.Check = true});
    }
}

void UpdateFollowers(Vector3i position, const BlockData& was, const BlockData& now, IServiceLocator& container) {
    // The builders write their cells themselves, and these changes aren't announced again.
    EvolvedBlocks followUps;
    // What others joined and took off there is told, too. Joints between what two of them built are the host's.
    const bool isHostsTurn = FromOthers::Now() && Rules::KeepsWorld(*container.GameData());
    // There are three cases. After one's own change only the neighbours are updated, and the rails
    // near a cell that was emptied are checked. After somebody else's change the one who keeps the
    // world joins the cell itself anew and then its neighbours. Everybody else does nothing, so
    // that the joints are decided in one place.
    if (isHostsTurn) JoinAnew(position, followUps, container);
    if (!FromOthers::Now() || isHostsTurn)
        container.GeneralBuildManager()->TryUpdateNeighbors(position, nullptr, was, now, followUps,
                                                            {.isAddUpdatedBlock = false});
    if (!FromOthers::Now() && now.ItemId() == ItemId::Air && !BlockRail::IsRail(was.ItemId()))
        BlockRail::CheckAndRemoveRailsNear(container, position, followUps, true);
}

}  // namespace

// Collects the cells that lose their hold, hands them to the falling manager in one batch and,
// with `checkVines`, detaches what was fixed to them.
bool BuildManagerBase::CheckFallingBlock(const BlockDataPosition& position, bool checkVines) {
    Cells falling;
    std::vector<BlockDataPosition> places;
    BlockDataPosition top = position;
    BlockData below = position.Down().BlockData();
    // Vines or such a torch right below keep the column from falling here. The detaching further
    // down still takes place.
    const bool isHeld = below.ItemId() == ItemId::Vines || Is::TorchForAdheredBlock(below.ItemId());
    // With sand at y 5 and 6, air at 4 and stone at 7, the sand at 5 falls into the air, the sand
    // at 6 follows because 5 is now falling, and the stone ends the loop, as it can levitate.
    // `fallingHeight` is then 6, the top of the column.
    for (; !isHeld && FallsOnto(top.BlockData(), below); top = top.Up()) {
        below = top.BlockData();
        // `below` is a copy. Its mark makes the next cell up fall too, while the world isn't
        // changed by it.
        below.SetIsFalling(true);
        falling.push_back(below);
        places.push_back(top);
    }

    std::optional<int> fallingHeight;
    if (!falling.empty()) {
        fallingHeight = places.back().WorldPos.y;
        Positions positions;
        for (const BlockDataPosition& place : places) positions.push_back(place.WorldPos);
        _fallingManager->ProcessFallingBlocks(falling, positions);
        for (const BlockDataPosition& place : places) FireRules::CheckAndRemoveFire(place);
    }
    if (checkVines) {
        const AttachedBlocks attached(*_container, *this, fallingHeight);
        // Done even if nothing falls, since the cell below may be the one whose block has just
        // been taken away.
        attached.DetachFrom(position.Down());
        for (const BlockDataPosition& place : places) attached.DetachFrom(place);
    }
    return !falling.empty();
}

bool BuildManagerBase::CheckFallingBlock(Vector3i position, bool checkVines) {
    // CheckGroundRoutine calls this after waiting for several frames. Without the test, World()
    // would dereference a null pointer if the game had ended meanwhile.
    return _container->World() && CheckFallingBlock(World().GetBlockDataPosition(position, false), checkVines);
}

void BuildManagerBase::CheckGroundPtr(const VoxelPtr& ptr) {
    // Only starts the walk. The routine waits first, so nothing has fallen yet on return.
    if (!BlockOf(ptr.BlockData()).CanLevitate()) Task check(CheckGroundRoutine(_container, ptr.WorldPos()));
}

bool BuildManagerBase::VinesHasTrunk(const BlockDataPosition& position, TrunkFlags flags) {
    return AttachedBlocks::VinesHasTrunk(position, flags);
}

void BuildManagerBase::RemoveNeighborsFenceConnections(Vector3i pos) {
    for (const BlockDataPosition& side : World().GetBlocksAroundCurrent(pos)) {
        const BlockData fence = side.BlockData();
        if (!Is::FenceWall(fence.ItemId())) continue;
        // Takes away just the joint that points from the neighbour to `pos`; its other joints are
        // written back with it.
        const uint8_t joined = BlockHelper::RemoveDirectionFromByte(fence.AdditionalData(), side.WorldPos, pos);
        side.SetBlock(BlockData({.ItemId = fence.ItemId(), .DecorId = fence.DecorId(), .AdditionalData = joined}),
                      {.Render = true});
    }
}

void BuildManagerBase::TryUpdateNeighbors(Vector3i worldBlockPos, Chunk* chunk, const BlockData& oldBlock,
                                          const BlockData& newBlock, EvolvedBlocks& updated, NeighborFlags flags) {
    // In these cases nothing at all is done: the changed cell isn't added to `updated` either.
    if (flags.checkOnly || Utils::IsMinigameWorld(_container->GameData()->WorldData.MultiplayerType)) return;
    // The only use of `chunk`, so a caller who clears isAddUpdatedBlock may pass null, as
    // UpdateFollowers does.
    if (flags.isAddUpdatedBlock) IWorld::AddUpdatedBlock(updated, chunk, worldBlockPos, oldBlock, newBlock);

    for (const BlockDataPosition& side : World().GetBlocksAroundCurrentIncludingY(worldBlockPos)) {
        // Mushrooms are looked at on all sides, above and below too, but left alone when the
        // change came from somebody else.
        if (Is::Mushroom(side.BlockData().ItemId())) {
            if (!FromOthers::Now()) Utils::Mushroom::CheckMushroom(updated, side, *_container, false);
        } else if (side.WorldPos.y == worldBlockPos.y) {
            // Fences and panes join sideways only, so just the cells of the same layer get here.
            Join(side, updated, *_container);
        }
    }
}

void BuildManagerBase::OnBlockChanged(Chunk* chunk, const Positions& positions, const Cells& oldData,
                                      const Cells& newData) {
    // If nothing but the contents of tiles changed, no block has come or gone and the surroundings
    // needn't react.
    if (TileContents::AreAllThatChanged(oldData, newData)) return;
    std::vector<BlockDataExt> brokenPortals;
    Positions possiblePortals;
    for (size_t i = 0; i < positions.size(); i++) {
        const Vector3i position = positions[i];
        const BlockData &was = oldData[i], &now = newData[i];
        if (FromOthers::Now() &&
            FallsOnto(World().GetBlockDataPosition(position + Vector3i::Up, false).BlockData(), now))
            World().Unsettled.Add({position, chunk->WorldPos().Dimension});  // whoever let it fall may not see it land
        if (Rules::RunsCreatures(*_container->GameData())) IronGolem::CheckAndSpawn(*_container, position, now);
        // The old block is kept along with its place, because the world already holds the new one.
        if (PortalManager::PortalIsRemovedCondition(was, now)) brokenPortals.push_back({was, position});
        // A cell that touches no obsidian can't complete a portal, so the condition isn't even
        // asked for it.
        if (TouchesObsidian(World(), position) && PortalManager::PortalIsCreatedCondition(was, now))
            possiblePortals.push_back(position);
        if (Is::Button(was.ItemId()) && newData.front().ItemId() == was.ItemId())
            ClickIfSprungBack(*_container, position, was.ItemId());
        // Where players dig and build: a worker would bring back the fence that is dug at this moment.
        if (TouchesFollowers(World(), position))
            ScheduleToMainThread([this, position, was, now, isFromOthers = FromOthers::Now()] {
                // The task runs after the event, when FromOthers::Now() no longer speaks of this
                // change. The answer was therefore captured and is set again for UpdateFollowers.
                // The two blocks are captured as copies, too, as the event's vectors may be gone
                // by then.
                const FromOthers scope(isFromOthers);
                UpdateFollowers(position, was, now, *_container);
            });
        if (!FromOthers::Now() && was.ItemId() == ItemId::Flowing_Water) DropLilyPadAbove(*_container, position);
    }
    // Comes after the loop, so all the changed cells have been looked at before a portal is taken
    // down.
    for (const BlockDataExt& portal : brokenPortals) _container->PortalManager()->DestroyPortal(portal);
    for (Vector3i place : possiblePortals)
        ScheduleToMainThread([this, place] { _container->PortalManager()->ActivatePortal(place); });
}

void BuildManagerBase::OnLiquidBlockChanged(Chunk* chunk, const Positions& positions, const Cells&,
                                            const Cells& newData) {
    std::vector<BlockChangeData> hardened;
    for (size_t i = 0; i < positions.size(); i++) {
        if (!Is::Liquid(newData[i].ItemId())) continue;
        // Up is left out: powder hardens below or beside the liquid, but not on top of it.
        for (Vector3i step : {Vector3i::Down, Vector3i::Left, Vector3i::Right, Vector3i::Forward, Vector3i::Back}) {
            const BlockDataPosition side = World().GetBlockDataPosition(positions[i] + step, false);
            const BlockData powder = side.BlockData();
            if (powder.ItemId() != ItemId::Concrete_Powder && powder.ItemId() != ItemId::SlopeConcretePowder) continue;
            // A copy in which just the item is exchanged, so the concrete keeps the powder's
            // DecorId and its other data.
            BlockData concrete = powder;
            concrete.SetItemId(powder.ItemId() == ItemId::Concrete_Powder ? ItemId::Concrete : ItemId::SlopeConcrete);
            // Build demands this flag, but its answer isn't used: the hardened cells are announced
            // together after the loop.
            bool sendChanges = true;
            BlockOf(concrete).Build({.BlockToBuild = concrete, .Position = side, .Container = *_container},
                                    sendChanges);
            hardened.push_back({side.WorldPos, powder, concrete});
        }
    }
    if (!hardened.empty()) World().RiseOnBlockChanged(chunk, hardened);
}

}  // namespace Vantor::Cubora
