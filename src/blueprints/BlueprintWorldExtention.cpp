/*
 * Writes planned blocks into the world and later makes them real, either by the building rules of
 * their kind or by just clearing their flags. Before a block is overwritten or erased, what it
 * keeps elsewhere is cleaned up: contents, tile entity, portal. Writes are deferred, and most
 * changes are collected in the caller's batch, which Announce then marks dirty and sends out; a
 * single build announces itself. Whatever shows something to the player or talks to friends is
 * handed to the main thread, as the callers may be on workers.
 */
#include "blueprints/BlueprintWorldExtention.h"

#include "blueprints/CellBox.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/IClientPlayerController.h"
#include "player/building/IBuildManager.h"
#include "player/building/Refusal.h"
#include "redstone/IRedstoneManager.h"
#include "services/GameServices.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/BedManager.h"
#include "tileentities/Door.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/Sign.h"
#include "tileentities/TileContents.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/MachineBlocks.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/persistence/legacy/ChunkSerializer.h"
#include "world/processes/PortalManager.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// The cell itself for a block of one.
Vector3i OtherHalfOf(const BlockData& block, Vector3i cell) {
    // Works for either half: a lower door half at y 5 gives y 6, the upper one at y 6 gives y 5.
    // For beds and pistons both cells are worked out, and the one that isn't this cell is
    // returned.
    const ItemId id = block.ItemId();
    if (Is::DoorType(id)) return cell + (block.DecorId() & Door::UpperHalf ? Vector3i::Down : Vector3i::Up);
    Vector3i first = cell, second = cell;
    if (id == ItemId::Bed && block.FaceDirection() <= Direction::West)
        BedManager::CorrectPosition(block, first, second);
    if (id == ItemId::Piston_Head) BlockPistonHead::GetPistonBodyPosition(block, first, second);
    if (id == ItemId::Piston_Extension) BlockPistonExtended::GetPistonBodyPosition(block, first, second);
    return first == cell ? second : first;
}

// Pistons arrive drawn in, chests single, and nothing but a part of a circuit with power.
BlockData AsPlaced(BlockData block, IServiceLocator& container) {
    const ItemId id = block.InnerItemId();
    // A head becomes air because its piston is placed drawn in, where it has none.
    if (Is::OneOf(id, ItemId::Air, ItemId::Piston_Head)) return BlockDatas::AirBlock;
    if (id == ItemId::Piston_Extension) {
        // The decor tells which piston it was, so it is read before it is set to zero.
        if (block.DecorId() <= 1) block.SetItemId(block.DecorId() == 1 ? ItemId::Sticky_Piston : ItemId::Piston);
        block.SetDecorId(0);
        block.SetExtraData(0);
    }
    // Higher decors fall back to 2, so 4 becomes 2 while 0 to 2 stay.
    if (id == ItemId::Block_of_Quartz) block.SetDecorId(std::min<uint8_t>(block.DecorId(), 2));
    if (id == ItemId::Chest) block.SetDecorId(0);
    if (!container.RedstoneManager()->IsRedstone(id)) block.SetExtraData(0);
    return block;
}

// What the block in a cell keeps elsewhere. Contents fall out, as from a block that is dug.
void CleanUpAfter(const BlockData& old, const BlockDataPosition& place) {
    IServiceLocator& container = place.Chunk->Container();
    if (ITileEntityManager::IsTileEntity(old.InnerItemId())) {
        ITileEntityManager& tiles = *container.TileEntityManager();
        // What a plan holds is only planned.
        if (IBaseTileEntityManager* manager = tiles.GetTileEntityManager(old.ItemId()))
            TileContents::Spill(manager->GetEntity(place.WorldPos), place.WorldPos, container);
        // The entity is unregistered under the plain block, without the flags of a plan.
        BlockData kind = old;
        BlueprintWorldExtention::ClearFlags(kind);
        tiles.UnregisterTileEntity(kind, place.Address());
    }
    if (Is::OneOf(old.ItemId(), ItemId::Obsidian, ItemId::Portal))
        container.PortalManager()->DestroyPortal({old, place.WorldPos});
}

void GiveTileEntity(const BlockData& block, const BlockDataPosition& place) {
    if (!ITileEntityManager::IsTileEntity(block.ItemId())) return;
    IServiceLocator& container = place.Chunk->Container();
    container.TileEntityManager()->RegisterTileEntity(
        block.ItemId(), place.Address(), block, container.LocalizationController()->GetDescription(block.ItemId(), 0));
}

// Friends see the block itself, but don't know yet what it keeps. Main thread.
void TellFriends(const std::shared_ptr<ITileEntity>& entity, IServiceLocator& container) {
    // In a world that isn't shared there is nobody to tell. Entities other than the three below
    // send nothing.
    if (!Rules::IsShared(*container.GameData())) return;
    TileEntityCallbacks& friends = container.Network()->Peer2PeerManager()->TileEntityRpc();
    if (const auto sign = std::dynamic_pointer_cast<Sign>(entity)) friends.SendUpdateSign(*sign);
    if (const auto frame = std::dynamic_pointer_cast<ItemFrame>(entity))
        friends.SendUpdateItemFrame(frame, FrameDeed::Hung);
    if (const auto spawner = std::dynamic_pointer_cast<MobSpawner>(entity)) friends.SendUpdateMobSpawner(*spawner);
}

// One that came with the plan shows itself only now.
void WakeTileEntity(const BlockData& block, const BlockDataPosition& place) {
    IServiceLocator& container = place.Chunk->Container();
    // The entity is looked up here but woken on the main thread; the task holds it, so it lives
    // until then. LateInit comes first, and friends are told last, when the data is in.
    if (const auto entity = container.TileEntityManager()->GetTileEntity(place))
        InvokeInMainThread([&container, entity, block] {
            entity->LateInit();
            entity->UpdateData(block);
            TellFriends(entity, container);
        });
}

void NoteInBatch(EvolvedBlocks& updated, const BlockDataPosition& place, const BlockData& old, const BlockData& block) {
    // A block that isn't a collider leaves its neighbours alone. The cell itself is left out of
    // the neighbours' update, because the line after it records it.
    if (BlockOf(block).IsCollider())
        place.Chunk->Container().GeneralBuildManager()->TryUpdateNeighbors(place.WorldPos, place.Chunk, old, block,
                                                                           updated, {.isAddUpdatedBlock = false});
    IWorld::AddUpdatedBlock(updated, place.Chunk, place.WorldPos, old, block);
}

void RefuseOnMain(IServiceLocator& container, UIElement reason) {
    InvokeInMainThread([&container, reason] { ShowRefusal(container, reason); });
}

// The shared end of single and batched building. On success a single build raises its event at
// once and uncovers the hidden cells around it, while one of many just goes into the batch. With
// checkOnly nothing is written.
bool BuildByKind(const BlockData& block, const BlockDataPosition& place, EvolvedBlocks& updated,
                 BlueprintWorldExtention::BuildFlags flags) {
    IServiceLocator& container = place.Chunk->Container();
    // Read before Build, which may change the cell; the events below need the block that was
    // there.
    const BlockData old = place.BlockData();
    const bool isRail = BlockRail::IsRail(block.ItemId());
    // A sign that a player builds would ask for its text.
    const bool isSign = Is::OneOf(block.ItemId(), ItemId::Wall_Sign, ItemId::Standing_Sign);
    const BlockBuilding building{.BlockToBuild = block,
                                 .Position = place,
                                 .Container = container,
                                 .IsPlayer = flags.singleBuild && !isSign,
                                 .CheckOnly = flags.checkOnly};
    bool sendChanges = true;
    // Rails skip Build and its rules, so they are never refused here. For the others Build does
    // the writing and may turn sendChanges off.
    if (!isRail && !BlockSet::GetBlock(block.ItemId(), block.DecorId()).Build(building, sendChanges)) return false;
    if (flags.checkOnly) return true;

    // It keeps the shape of the plan, though its neighbours aren't there yet.
    if (isRail) place.SetBlock(block, BlueprintWorldExtention::DirtyWrite);
    WakeTileEntity(block, place);
    if (sendChanges && flags.singleBuild)
        container.World()->RiseOnBlockChanged(place.Chunk, {place.WorldPos}, {old}, {block});
    else if (sendChanges)
        NoteInBatch(updated, place, old, block);
    if (flags.singleBuild)
        for (Vector3i half : {place.WorldPos, OtherHalfOf(block, place.WorldPos)})
            BlueprintWorldExtention::ShowAdjucentBlocks(half, container);
    return true;
}

}  // namespace

BlockDataPosition BlueprintWorldExtention::PlaceOf(IWorld& world, Vector3i worldPos) {
    // Valid heights run from 0 to SIZE_Y - 1; outside them the place has no chunk, which callers
    // have to check before they write.
    if (worldPos.y < 0 || worldPos.y >= Chunk::SIZE_Y) return {};
    return world.GetBlockDataPosition(worldPos, false);
}

void BlueprintWorldExtention::ClearFlags(BlockData& cell) {
    cell.SetIsBlueprint(false);
    cell.SetIsVisible(false);
}

void BlueprintWorldExtention::Announce(IWorld& world, std::span<const EvolvedBlocks> batches) {
    // All batches are marked before the first event goes out, so a listener to the lowest layer
    // doesn't run while those above are still unmarked.
    for (const EvolvedBlocks& batch : batches) IWorld::SetAllAsDirty(batch);
    for (const EvolvedBlocks& batch : batches) world.RaiseUpdatedBlockEvents(batch);
}

// --- Placing

void BlueprintWorldExtention::PlaceBlueprintBlock(EvolvedBlocks& updated, const BlockDataPosition& place,
                                                  BlockData block, PlaceFlags flags) {
    const BlockData old = place.BlockData();
    // Air on air changes nothing, and a box is often full of it.
    if (!place.Chunk || (old.InnerItemId() == ItemId::Air && block.InnerItemId() == ItemId::Air)) return;
    block = AsPlaced(block, place.Chunk->Container());
    // Air is never planned: where the plan has air, the cell is emptied right away, and so it is
    // for a piston's head, which AsPlaced has just made air.
    if (!flags.instant && block.InnerItemId() != ItemId::Air) {
        block.SetIsBlueprint(true);
        block.SetIsVisible(flags.visible);
    }
    // The old block's entity has to go before the new block is written and gets its own, as both
    // share one address.
    CleanUpAfter(old, place);
    place.SetBlock(block, DirtyWrite);
    // Half of a door or a bed was just announced as gone, even if the same comes back.
    if (block != old || OtherHalfOf(old, place.WorldPos) != place.WorldPos) NoteInBatch(updated, place, old, block);
    // Signs, frames and spawners get theirs with their contents.
    if (!KeepsContents(block.ItemId())) GiveTileEntity(block, place);
}

void BlueprintWorldExtention::ZeroIfOutOfBounds(Vector3i size, Vector3i cell, BlockData& block) {
    // In a box 3 high, a lower door half at y 2 has its other half at y 3, outside, so it becomes
    // air. A block of one is its own other half and stays.
    if (!CellBox::Contains(size, OtherHalfOf(block, cell))) block = BlockDatas::AirBlock;
}

// --- Contents

bool BlueprintWorldExtention::KeepsContents(ItemId itemId) {
    using enum ItemId;
    return Is::OneOf(itemId, Monster_Spawner, Standing_Sign, Wall_Sign, Item_Frame);
}

std::vector<uint8_t> BlueprintWorldExtention::SerializeTileEntities(IServiceLocator& container,
                                                                    std::span<const Vector3i> tiles) {
    ByteWriter records;
    LogErrorsOf([&] {
        for (Vector3i tile : tiles) {
            const ItemId kind = container.World()->GetBlockData(tile).ItemId();
            // Records find their cells by order, so none may be missing.
            IBaseTileEntityManager* manager = container.TileEntityManager()->GetTileEntityManager(kind);
            if (manager && !manager->GetEntity(tile)) manager->Repair(tile);
            ByteWriter record;
            // Each record is written apart first, because its length has to stand in front of it.
            if (ChunkSerializer::SerializeTileEntity(record, kind, tile, container))
                records.Int32LowFirst(record.Size()).Bytes(record.Written());
        }
    });
    return records.Take();
}

void BlueprintWorldExtention::DeserializeTileEntites(IServiceLocator& container, std::span<const uint8_t> records,
                                                     std::span<const std::optional<Vector3i>> tiles) {
    ByteReader reader(records);
    LogErrorsOf([&] {
        for (size_t i = 0; i < tiles.size() && !reader.AtEnd(); i++) {
            // The record is read even if it has no place, so that the reader stays in step: with
            // places A, none and C, the second record is dropped and the third still reaches C.
            const std::vector<uint8_t> record = reader.Bytes(reader.Int32LowFirst());
            if (Chunk* chunk = tiles[i] ? container.World()->GetChunk(*tiles[i]) : nullptr)
                LogErrorsOf([&] { ChunkSerializer::DeserializeTileEntity(record, *tiles[i], *chunk, container); });
        }
    });
}

void BlueprintWorldExtention::TellContents(IServiceLocator& container, std::span<const std::optional<Vector3i>> tiles) {
    for (const std::optional<Vector3i>& tile : tiles) {
        const auto entity =
            tile ? container.TileEntityManager()->GetTileEntity(PlaceOf(*container.World(), *tile)) : nullptr;
        // Found on the calling thread, sent on the main one.
        if (entity) InvokeInMainThread([&container, entity] { TellFriends(entity, container); });
    }
}

// --- Building

NetBuildResult BlueprintWorldExtention::BuildBlock(IPlayerController& playerController, Vector3i worldPos,
                                                   const BlockData& planned, IServiceLocator& container,
                                                   EvolvedBlocks& updated, BuildFlags flags) {
    const WorldData& world = container.GameData()->WorldData;
    // Hidden cells and survival worlds are turned down without a message and with an empty result.
    if (!planned.IsVisible() || world.GameType == GameType::Survival) return {};
    if (world.MultiplayerType != MultiplayerType::None) {
        RefuseOnMain(container, UIElement::CannotBuildInSpectatorMode);
        return {};
    }
    const BlockDataPosition place = PlaceOf(*container.World(), worldPos);
    // Filled before the remaining checks, so that a refusal from here on still reports which block
    // stands in the cell.
    NetBuildResult result{.WorldPos = worldPos,
                          .Block = DataMapper::Convert(place.BlockData(), container.EngineEvents()->Time())};
    // The player takes up two cells: with his feet at y 64, both y 64 and y 65 are refused. He is
    // told so just for a real attempt, not for a check.
    if (const Vector3i feet = playerController.CurrentPosWorld(); worldPos == feet || worldPos == feet + Vector3i::Up) {
        if (!flags.checkOnly) RefuseOnMain(container, UIElement::CanNotMurePlayer);
        return result;
    }
    if (!IsStable(place.Chunk)) return result;

    BlockData block = planned;
    // The rules of its kind get to see a real block, not a planned one.
    ClearFlags(block);
    result.Success = BuildByKind(block, place, updated, flags);
    if (!flags.checkOnly && !world.WasCreative)
        InvokeInMainThread([] { GameServices::Instance().LeaderboardController().UpdateBuildScore(false); });
    return result;
}

bool BlueprintWorldExtention::CanBuildBlock(IServiceLocator& container, Vector3i worldPos) {
    BlockData cell = PlaceOf(*container.World(), worldPos).BlockData();
    cell.SetIsVisible(true);
    // Stays empty, since a check returns before anything is noted; BuildBlock merely asks for a
    // batch.
    EvolvedBlocks none;
    return BuildBlock(*container.LocalPlayer(), worldPos, cell, container, none,
                      {.singleBuild = true, .checkOnly = true})
        .Success;
}

void BlueprintWorldExtention::ClearBlueprintFlags(Vector3i worldPos, IServiceLocator& container,
                                                  EvolvedBlocks& updated) {
    const BlockDataPosition place = PlaceOf(*container.World(), worldPos);
    const BlockData old = place.BlockData();
    // A cell that was built in the meantime is left as it is.
    if (!old.IsBlueprint()) return;
    BlockData block = old;
    ClearFlags(block);
    place.SetBlock(block, DirtyWrite);
    // The entity is registered first, because WakeTileEntity looks it up. Unlike NoteInBatch, this
    // records the cell without updating its neighbours, so no rule can undo it here.
    GiveTileEntity(block, place);
    WakeTileEntity(block, place);
    IWorld::AddUpdatedBlock(updated, place.Chunk, worldPos, old, block);
}

void BlueprintWorldExtention::ShowAdjucentBlocks(Vector3i worldPos, IServiceLocator& container) {
    IWorld& world = *container.World();
    for (Vector3i step : Vector3i::Directions6) {
        const BlockDataPosition side = PlaceOf(world, worldPos + step);
        const BlockData hidden = side.BlockData();
        // Cells that are already shown, or aren't planned, are passed over, so calling this again
        // raises no further events.
        if (!hidden.IsInvisibleBlueprint()) continue;
        BlockData shown = hidden;
        shown.SetIsVisible(true);
        side.SetBlock(shown, DirtyWrite);
        world.RiseOnBlockChanged(side.Chunk, {side.WorldPos}, {hidden}, {shown});
    }
}

void BlueprintWorldExtention::MergeWithWorld(IServiceLocator& container, Vector3i position, Vector3i size,
                                             BlueprintRotation rotation) {
    EvolvedBlocks updated;
    // Each corner comes up once, even in a flat box: size 5, 1, 3 gives 2 * 1 * 2 = 4 corners,
    // with x 0 or 4, y 0, and z 0 or 2. The size is the one before turning, as Turn is applied to
    // the corner afterwards.
    CellBox::ForEach({std::min(size.x, 2), std::min(size.y, 2), std::min(size.z, 2)}, [&](Vector3i end) {
        const Vector3i corner(end.x * (size.x - 1), end.y * (size.y - 1), end.z * (size.z - 1));
        const Vector3i worldPos = position + CellBox::Turn(corner, rotation);
        const BlockData cell = container.World()->GetBlockData(worldPos);
        if (BlockRail::IsRail(cell.ItemId()))
            BlockRail::BuildRails(container, worldPos, updated, std::nullopt, cell.DecorId(), {.Check = true});
    });
    container.World()->RaiseUpdatedBlockEvents(updated);
}

void BlueprintWorldExtention::BlueprintBuilded() {
    BoolPrefComponent& hasBuiltOne = PrefsManager::I().BlueprintsOneBuilded;
    // The preference is written the first time and left alone after that.
    if (!hasBuiltOne.Get()) hasBuiltOne.Set(true);
}

// --- Erasing

void BlueprintWorldExtention::Erase(const BlockDataPosition& place) {
    if (!place.Chunk) return;
    // Cleaning up needs the block that is about to go, so it comes before the write.
    CleanUpAfter(place.BlockData(), place);
    place.SetBlock(BlockDatas::AirBlock, DirtyWrite);
}

void BlueprintWorldExtention::EraceBlueprintBlocks(Vector3i position, Vector3i size, IServiceLocator& container) {
    CellBox::ForEach(size, [&](Vector3i cell) {
        const BlockDataPosition place = PlaceOf(*container.World(), position + cell);
        // The flag is what tells planned cells from the land and from finished parts of the box,
        // which both stay.
        if (place.BlockData().IsBlueprint()) Erase(place);
    });
}

}  // namespace Vantor::Cubora
