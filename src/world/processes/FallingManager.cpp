/*
 * Takes columns of unsupported blocks out of the world and brings them down. A column reported
 * from any thread is handled on the main thread, where each block either crumbles into a drop or
 * gets a controller that is moved on every update until it is grounded. The cell is emptied at the
 * start of the fall, so until the landing the block exists just in its controller. For that reason
 * settling and saving the world first force everything to land.
 */
#include "world/processes/FallingManager.h"

#include "entities/ai/IDropManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/ChangeOutbox.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/Is.h"
#include "world/processes/falling/FallingBlockController.h"
#include "world/processes/falling/Landing.h"
#include "world/render/IParticleManager.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

constexpr size_t MostCrumblingShown = 5;  // of a column

void FallingManager::OnInjectedGame() {
    // A block in the air is in no cell, so a save made before it lands would miss it.
    for (auto* hook : {&_container.World()->SettleHook, &_container.World()->PreSaveHook})
        hook->Add(this, &FallingManager::FinishFalling);
    _container.EngineEvents()->OnUpdate().Add(this, [this] { MoveAll(&FallingBlockController::Fall); });
}

void FallingManager::Dispose() {
    DropSubscriptions();
    // Discards the controllers without landing their blocks; FinishFalling has to come before this
    // if they are to be kept.
    _fallingObjects.clear();
}

void FallingManager::ProcessFallingBlocks(const std::vector<BlockData>& blocks,
                                          const std::vector<Vector3i>& positions) {
    // The world isn't left while tasks wait.
    InvokeInMainThread([this, blocks, positions] { LetGo(blocks, positions); });
}

void FallingManager::LetGo(const std::vector<BlockData>& blocks, const std::vector<Vector3i>& positions) {
    EvolvedBlocks changes;
    // The two lists run in parallel: blocks[i] is what was found at positions[i].
    for (size_t i = 0; i < positions.size(); i++) {
        const BlockDataPosition place = _container.World()->GetBlockDataPosition(positions[i], false);
        const BlockData& block = blocks[i];
        if (!place.Chunk || place.BlockData().ItemId() != block.ItemId()) continue;  // gone since the column was found
        const bool crumbles = BlockOf(block).DestroyAfterFall();
        // Has to come before the cell is cleared, because StartFall still reads the block from it.
        // When the fall can't start, the block stays where it is.
        if (!crumbles && !StartFall(place, block)) continue;
        place.SetBlock(BlockDatas::AirBlock, {.Render = true});
        // The index counts skipped positions too: in a column of eight, the entries 0 to 4 may
        // show pieces and 5 to 7 just drop.
        if (crumbles) Crumble(place, block, i < MostCrumblingShown);
        IWorld::AddUpdatedBlock(changes, place.Chunk, place.WorldPos, block, BlockDatas::AirBlock);
    }
    // Raised once for the whole column, after its cells are cleared, so listeners don't see it
    // half removed.
    _container.World()->RaiseUpdatedBlockEvents(changes);
    // The world is being left, and no frame comes any more.
    if (_container.EngineEvents()->Paused()) ScheduleToMainThread([this] { FinishFalling(); });
}

void FallingManager::Crumble(const BlockDataPosition& place, const BlockData& block, bool showsPieces) const {
    const ItemId id = block.ItemId();
    const Block& kind = BlockOf(block);
    if (showsPieces) _container.ParticleManager()->ShowBlockDigParticles(place.WorldPos, block, false);
    // An odd decor id marks the half that leaves no drop, so a door yields one item and not two.
    if (Is::DoorType(id) && block.DecorId() & 1) return;  // its other half stands for both
    _container.TileEntityManager()->UnregisterTileEntity(block, place.WorldPos);
    // Asked as if broken by bare hand; pressure plates and doors drop even if that says no.
    if (kind.CanDrop(ToolType::None, WeaponType::None, ItemMaterial::None) || Is::PressurePlate(id) || Is::DoorType(id))
        _container.DropManager()->DropItem(place.WorldPos, BrokenBlock{.ItemId = id,
                                                                       .DecorId = block.DecorId(),
                                                                       .SilkTouch = kind.SilkTouch(),
                                                                       .AdditionalData = block.AdditionalData()});
}

bool FallingManager::StartFall(const BlockDataPosition& place, const BlockData& block) {
    auto controller = std::make_shared<FallingBlockController>(_managerId);
    // Nothing has been registered or changed yet, so a refusal needs no undoing.
    if (!controller->Init(place.WorldPos, block, _container, Direction::Down)) return false;
    _container.TileEntityManager()->UnregisterTileEntity(block, place.WorldPos);
    const Vector3iD from = place.Address();
    // Held under the cell where the fall begins; the landing below looks it up by that same
    // address, not by the cell it lands in.
    if (ChangeOutbox* shared = ChangeOutbox::Current()) shared->Blocks().Hold(from, place.BlockData());
    controller->WorldPositionChanged.Add(this, OnFallingBlockWPChange.Weak());
    controller->FallFinished.Add(this, [this, from](Vector3i start, Vector3i cell, const BlockData& fallen) {
        // Declared outside the if so that it lives until the callback returns and spans the event
        // and the landing, as well as the early return. Without an outbox it stays empty and the
        // block simply lands.
        std::optional<SharedBlocks::Landing> landing;
        if (ChangeOutbox* shared = ChangeOutbox::Current()) {
            landing.emplace(shared->Blocks(), from);
            // If the outbox no longer has the block at its origin, it vanishes: no event is raised
            // and nothing is placed.
            if (!shared->Blocks().IsStillThere(from, fallen)) return;
        }
        OnFallingBlockWPChange.Raise(start, cell, fallen);
        LandFallenBlock(_container, start, cell, fallen);
    });
    _fallingObjects.push_back(std::move(controller));
    return true;
}

void FallingManager::FinishFalling() {
    MoveAll(&FallingBlockController::SetFallingBlock);
}

// A landing may let more fall, which get their turn too.
void FallingManager::MoveAll(void (FallingBlockController::*move)()) {
    // Goes by index and asks for the size each round, because StartFall may append meanwhile and a
    // reallocation would invalidate iterators. Erasing waits until the loop is over, so no entry
    // is skipped.
    for (size_t i = 0; i < _fallingObjects.size(); i++) (*_fallingObjects[i].*move)();
    std::erase_if(_fallingObjects, [](const auto& one) { return one->IsGrounded(); });
}

}  // namespace Vantor::Cubora
