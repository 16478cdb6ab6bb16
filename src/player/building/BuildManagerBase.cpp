/*
 * Carries out digging and ties the builder to the world it works in. Both forms of Dig lead to
 * ProcessDestroy, which lets a BlockDestruction work on one cell and hands it the list `updated`
 * for the changes. The short form then raises the events for that list, while the long form leaves
 * this to its caller. The world's change events can be subscribed to only once a game is injected,
 * so the constructor listens to the container alone.
 */
#include "player/building/BuildManagerBase.h"

#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/BlockDestruction.h"
#include "player/building/FireRules.h"
#include "services/GameServices.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/FenceBlocks.h"
#include "world/processes/FallingManager.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

BuildManagerBase::BuildManagerBase(IServiceLocator* container)
    : _container(container),
      _fallingManager(std::make_unique<FallingManager>(container)),
      _paintingController(container) {
    container->InjectedGame().Subscribe(this, &BuildManagerBase::OnInjectedGame);
    container->EjectedGame().Subscribe(this, &BuildManagerBase::OnEjectedGame);
}

BuildManagerBase::~BuildManagerBase() = default;

// Needs a world, as the pointer is dereferenced without a test. Code that may run after the world
// has gone has to ask the container first.
IWorld& BuildManagerBase::World() const {
    return *_container->World();
}

void BuildManagerBase::OnInjectedGame() {
    World().BlockChanged.Subscribe(this, &BuildManagerBase::OnBlockChanged);
    World().LiquidBlockChanged.Subscribe(this, &BuildManagerBase::OnLiquidBlockChanged);
    _fallingManager->OnInjectedGame();
}

void BuildManagerBase::OnEjectedGame() {
    DropSubscriptions();
    _fallingManager->Dispose();
    _paintingController.Dispose();
}

// --- Destroying

void BuildManagerBase::Dig(Vector3i worldBlockPos, IPlayerController* playerController, bool ignoreCheckNeighbours) {
    EvolvedBlocks updated;
    Dig(updated, worldBlockPos, playerController, {.ignoreCheckNeighbours = ignoreCheckNeighbours});
    World().RaiseUpdatedBlockEvents(updated);
    // A world marked WasCreative doesn't count for the score. Digs that come in through the long
    // form leave the score alone.
    if (!_container->GameData()->WorldData.WasCreative)
        GameServices::Instance().LeaderboardController().UpdateDigScore(false);
}

void BuildManagerBase::Dig(EvolvedBlocks& updated, Vector3i worldBlockPos, IPlayerController* playerController,
                           DigFlags flags) {
    const BlockDataPosition position = World().GetBlockDataPosition(worldBlockPos, false);
    const BlockData cell = position.BlockData();
    if (cell.InnerItemId() == ItemId::Air) return;

    // A player's first dig only empties a frame.
    bool keepsFrame = false;
    if (playerController && cell.ItemId() == ItemId::Item_Frame) {
        const auto frame = _container->TileEntityManager()->GetItemFrame(worldBlockPos);
        // A frame that holds something keeps its cell at this dig; an empty one is removed.
        // Without a player the frame goes at once, full or not.
        keepsFrame = frame && frame->Item();
    }
    // `cell` was read before this call, because the position gives the new block afterwards and
    // the old one is still needed for the change below.
    ProcessDestroy(position, cell, playerController, updated,
                   {.setAir = !keepsFrame, .drop = flags.drop, .ignoreCheckNeighbours = flags.ignoreCheckNeighbours});

    // The frame, a flower under snow or the water of ice is what stands there now.
    const BlockData left = position.BlockData();
    if (left.InnerItemId() != ItemId::Air && !BlockDestruction::IsIndestructible(left))
        IWorld::AddUpdatedBlock(updated, position.Chunk, worldBlockPos, cell, left);
}

void BuildManagerBase::ProcessDestroy(const BlockDataPosition& position, IPlayerController* playerController,
                                      EvolvedBlocks& updated, DestroyFlags flags) {
    ProcessDestroy(position, position.BlockData(), playerController, updated, flags);
}

void BuildManagerBase::ProcessDestroy(const BlockDataPosition& position, const BlockData& block,
                                      IPlayerController* playerController, EvolvedBlocks& updated, DestroyFlags flags) {
    // Without a chunk there is nothing to destroy, and the call returns with `updated` as it was.
    if (position.Chunk) BlockDestruction(*_container, *this, position, block, playerController, updated, flags).Run();
}

void BuildManagerBase::CheckAndRemoveFire(Vector3i pos) {
    FireRules::CheckAndRemoveFire(World().GetBlockDataPosition(pos, false));
}

void BuildManagerBase::RemoveFence(Vector3i worldPos) {
    const BlockDataPosition position = World().GetBlockDataPosition(worldPos, false);
    if (Is::FenceWall(position.BlockData().ItemId())) BlockFence::UseStatic(nullptr, worldPos, {}, *_container);
    position.SetBlock(BlockDatas::AirBlock, {.Render = true});
    // The check looks at what lies below the cell it is given, so it starts one above the removed
    // fence. With `true` it also detaches what was attached to the fence's own cell.
    CheckFallingBlock(worldPos + Vector3i::Up, true);
}

void BuildManagerBase::RemovePainting(const BlockDataPosition& position, const BlockData& block) {
    _paintingController.Remove(position, block);
}

}  // namespace Vantor::Cubora
