/*
 * Turns a request into blocks. Build asks whether the player may build there and then takes one of
 * three ways: a plan that was hit is built in its own cell, an item that isn't built as a block
 * goes to EntityPlacer, and the rest goes to BuildInternal. That one finds the cell and the side
 * that supports it, lets the kind of block construct and build itself, and only then pays, updates
 * the neighbours and raises events. With CheckOnly it goes through the same tests but stops before
 * the payment.
 */
#include <algorithm>

#include "blueprints/BlueprintManager.h"
#include "blueprints/BlueprintWorldExtention.h"
#include "common/DirectionExtension.h"
#include "common/Utils.h"
#include "common/Vector3iExtension.h"
#include "entities/LivingCreature.h"
#include "environment/ISoundManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerController.h"
#include "player/building/BuildManagerBase.h"
#include "player/building/EntityPlacer.h"
#include "player/building/Refusal.h"
#include "player/building/RoomForPlayers.h"
#include "services/GameServices.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Bed.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Is.h"
#include "world/blocks/PaintingController.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/processes/moving/IMovingManager.h"
#include "world/storage/AABBRaycastResult.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Leaves one layer free at the top. If SIZE_Y were 128, the layers would end at 127 and the
// highest block would go to 126, so the cell above it, as for the upper half of a door, still lies
// in the chunk.
constexpr int HighestBuildLayer = Chunk::SIZE_Y - 2;

bool IsFullBucket(ItemId id) {
    return id == ItemId::Water_Bucket || id == ItemId::Lava_Bucket;
}

// The items named here are built as blocks even if IsBlock is false for them. Whatever gives false
// goes to EntityPlacer.
bool IsBuiltAsBlock(const BuildRequest& request) {
    using enum ItemId;
    const ItemId id = request.ItemId;
    return (id != Air && request.IsBlock) || IsFullBucket(id) || BlockRail::IsRail(id) ||
           Is::OneOf(id, Bed, Brown_Mushroom, Red_Mushroom, Item_Frame, Painting, String);
}

bool SlipsOff(ItemId id, ItemId ground) {
    using enum ItemId;
    // Ladders and snow slip off sloped glass only; on plain glass they hold.
    if (ground == SlopeGlass && (id == Ladder || id == Snow)) return true;
    return (ground == Glass || ground == SlopeGlass) &&
           (Is::OneOf(id, Bed, Redstone, Lever) || Is::Button(id) || Is::PressurePlate(id));
}

// Whether the new block may take the cell's place. `isInFront`: the cell lies before the face that was hit.
bool CheckForBuild(const BuildRequest& request, const BlockData& cell, bool isInFront) {
    using enum ItemId;
    const ItemId id = cell.ItemId();
    if (Is::Slab(id)) {
        // With AdditionalData 0 the upper half is free. Such a slab takes a second one of the same
        // kind when its top is hit, but not when its side is hit; the cell before that side is
        // tried then. If the slab lies in that cell, the face doesn't matter.
        const Engine::Vector3 openSide = cell.AdditionalData() == 0 ? Engine::Vector3::Up : Engine::Vector3::Down;
        return id == request.ItemId && cell.DecorId() == request.DecorId &&
               (isInFront || request.Hit.Normal == openSide);
    }
    return Helper::GivesWay(cell);
}

// Moves `place` from the hit cell to the last one that was tried.
bool FindPlace(const BuildRequest& request, Direction towardsHit, BlockDataPosition& place) {
    // Ends the search at once: the cell before the face isn't tried, as the item would lean on the
    // same glass.
    if (SlipsOff(request.ItemId, place.BlockData().ItemId())) return false;
    if (CheckForBuild(request, place.BlockData(), false)) return true;
    // `towardsHit` points into the hit cell, so its opposite leads out of it. When the top of a
    // block at y 10 is hit, it is Down, and the cell in front is the one at y 11.
    const BlockDataPosition inFront = place.Shift(-Utils::ToV3i(towardsHit));
    if (!IsStable(inFront.Chunk) || inFront.WorldPos.y > HighestBuildLayer) return false;
    // Set before the test, so that a failure reports this cell and not the one that was hit.
    place = inFront;
    return CheckForBuild(request, place.BlockData(), true);
}

// Nobody is stuck in a torch or a plant.
bool IsTakenBySomebody(const BuildRequest& request, const BlockDataPosition& place, IServiceLocator& container) {
    // Most things without a collider may be put where somebody stands, but lava is tested all the
    // same. The item can't be null here, as Build has checked it.
    if (!request.Item->BlockDataBlock().IsCollider() && request.ItemId != ItemId::Lava_Bucket) return false;
    return Helper::IsBuildingOnPlayer(request.Player, place.WorldPos) ||
           Helper::IsBuildingOnPlayer(container, place.WorldPos) ||
           std::ranges::any_of(place.Chunk->Entities().Items(), [&](const Entity* entity) {
               return dynamic_cast<const LivingCreature*>(entity) && entity->VoxelPosition() == place.WorldPos;
           });
}

// A block in the place of a plant stands on the ground, whichever side of the plant was hit, unless a wall is behind.
Direction SupportOf(const BlockDataPosition& place, Vector3i hitPos, Direction towardsHit) {
    // If the new block goes before the face, the hit block is its support, since one step along
    // `towardsHit` leads back to it.
    const bool takesHitCell = place.WorldPos == hitPos;
    return takesHitCell && !BlockOf(place.Shift(towardsHit).BlockData()).IsCollider() ? Direction::Down : towardsHit;
}

bool FitsAgainst(const BuildRequest& request, const BlockData& support) {
    if (IsFullBucket(request.ItemId) && support.ItemId() == ItemId::Portal) return false;
    // What hangs like vines needs a full cube behind it, and other blocks pass. The one exception
    // is a torch, which also holds on a fence or wall that isn't a cube.
    if (!request.Item->BlockDataBlock().IsLikeVines() || BlockOf(support).IsCube()) return true;
    return Is::Torch(request.ItemId) && Is::FenceWall(request.Hit.SurroundingBlock.BlockData().ItemId());
}

// Of a block that was just built.
std::vector<Vector3iD> CellsOf(const BlockDataPosition& place, const BlockData& built) {
    std::vector<Vector3iD> cells{place.Address()};
    const auto addHalf = [&](Direction side) {
        cells.emplace_back(Shift(place.WorldPos, side), place.Chunk->WorldPos().Dimension);
    };
    if (Is::DoorType(built.ItemId())) addHalf(Direction::Up);
    // The foot has its other half against the direction that it faces, and the other half has the
    // foot along its own.
    if (built.ItemId() == ItemId::Bed)
        addHalf(built.DecorId() == Bed::Foot ? Anti(built.FaceDirection()) : built.FaceDirection());
    if (built.ItemId() == ItemId::Painting)
        for (Vector3i part : PaintingController::CellsOf(built, place.WorldPos))
            cells.emplace_back(part, place.Chunk->WorldPos().Dimension);
    return cells;
}

}  // namespace

NetBuildResult BuildManagerBase::Build(const BuildRequest& request) {
    auto refuse = [&](UIElement reason) {
        // A mere check shows no message, though its result is the same failure.
        if (!request.CheckOnly) ShowRefusal(*_container, reason);
        return NetBuildResult{};
    };
    if (!request.Player.IsCanWrite) return refuse(UIElement::CanNotEdit);

    const Vector3i buildPos = IWorld::GetWorldBlockPos(request.Hit, true);
    // `buildPos` is the cell before the face that was hit, `hitPos` the hit cell itself. Plans are
    // looked for in both.
    const Vector3i hitPos = IWorld::GetWorldBlockPos(request.Hit, false);
    if (_container->MovingManager()->Blocked(buildPos)) return {};
    if (const BlockData hitCell = World().GetBlockData(hitPos); hitCell.IsBlueprint()) {
        // Who comes back to a plan sees its progress with the first block.
        if (&request.Player == _container->LocalPlayer().Get())
            _container->BlueprintManager()->BlueprintBlockSelected(hitPos, false);
        // For a plan the right is asked for the hit cell, because that is the one to be filled.
        if (!World().CanChangeBlock(hitPos)) return refuse(UIElement::CanNotBuild);
        EvolvedBlocks updated;
        return BlueprintWorldExtention::BuildBlock(request.Player, hitPos, hitCell, *_container, updated,
                                                   {.singleBuild = true, .checkOnly = request.CheckOnly});
    }
    if (World().GetBlockData(buildPos).IsBlueprint() || request.ItemId == ItemId::Void) return {};
    // The request must name the item that it carries. After this line request.Item isn't null, on
    // which the code below relies.
    if (!request.Item || request.Item->ItemId != request.ItemId) return {.WorldPos = buildPos, .Block = {}};
    if (!World().CanChangeBlock(buildPos)) return refuse(UIElement::CanNotBuild);

    if (!IsBuiltAsBlock(request)) {
        // Handed over and not called here, so that EntityPlacer can take the price when something
        // was really placed. It holds its own share of the item.
        auto pay = [this, &player = request.Player, item = request.Item] { RemoveItem(player, item); };
        if (!request.CheckOnly) EntityPlacer(*_container, request, pay).Place();
        // Success stays unset even if an entity was placed, as no block came of it.
        return {};
    }
    const NetBuildResult result = BuildInternal(request, hitPos);
    if (result.Success && !request.CheckOnly && !_container->GameData()->WorldData.WasCreative)
        GameServices::Instance().LeaderboardController().UpdateBuildScore(false);
    return result;
}

NetBuildResult BuildManagerBase::BuildInternal(const BuildRequest& request, Vector3i hitPos) {
    const int64_t tick = _container->EngineEvents()->Time();
    BlockDataPosition place = World().GetBlockDataPosition(hitPos, false);
    const Direction towardsHit = BlockHelper::GetDirectionFromNormal(request.Hit.Normal, true);
    // The chunk and the height are tested first, because FindPlace reads the cell and may move
    // `place`.
    const bool found = IsStable(place.Chunk) && hitPos.y <= HighestBuildLayer && FindPlace(request, towardsHit, place);

    const BlockData oldBlock = place.BlockData();
    // Made before anything is changed, so every failure below tells what stands in the cell that
    // was tried. Without a chunk it names the hit cell.
    const NetBuildResult failure{.WorldPos = place.Chunk ? place.WorldPos : hitPos,
                                 .Block = DataMapper::Convert(oldBlock, tick)};
    if (!found || IsTakenBySomebody(request, place, *_container)) return failure;
    const Direction towardsSupport = SupportOf(place, hitPos, towardsHit);
    if (!FitsAgainst(request, place.Shift(towardsSupport).BlockData()) ||
        place.Down().BlockData().ItemId() == ItemId::Cake_Block)
        return failure;

    const Block& kind = BlockSet::GetBlock(request.ItemId, request.DecorId);
    const BlockPlacing placing{.Position = place,
                               .LookDirection = request.LookDirection,
                               .ItemId = request.ItemId,
                               .DecorId = request.DecorId,
                               .NormalDirInv = towardsSupport,
                               .HitPoint = request.Hit.Point,
                               .Container = *_container};
    BlockData newBlock;
    // Construct works out the block and fills `newBlock`, and Build then receives it. Either may
    // refuse, and nothing has been paid up to then.
    if (!kind.Construct(placing, newBlock)) return failure;
    const BlockBuilding building{.BlockToBuild = newBlock,
                                 .Position = place,
                                 .Container = *_container,
                                 .EntityName = request.Item->ItemName,
                                 .IsPlayer = true,
                                 .CheckOnly = request.CheckOnly};
    bool sendChanges = true;
    if (!kind.Build(building, sendChanges)) return failure;

    if (!request.CheckOnly) {
        const bool isPaidFor = _container->GameData()->WorldData.GameType == GameType::Survival;
        // Noted before PayForBlock takes the item from the player. Outside survival nothing is
        // paid, so null is passed.
        ChangeOutbox::NotePaid(CellsOf(place, newBlock), isPaidFor ? request.Item.get() : nullptr);
        if (isPaidFor && IsFullBucket(request.ItemId)) ChangeOutbox::NoteGot(place.Address(), ItemId::Bucket);
        PayForBlock(request, newBlock, place.WorldPos);
        if (ChangeOutbox::Current() && !building.EntityName.empty())
            _container->Network()->Peer2PeerManager()->TileEntityRpc().SendName(
                _container->TileEntityManager()->GetTileEntity(place));
        EvolvedBlocks updated;
        // Doors and beds fill two cells, so their change isn't added to the list as that of a
        // single one.
        const bool hasTwoHalves = Is::DoorType(newBlock.ItemId()) || newBlock.ItemId() == ItemId::Bed;
        // The cell is read again, after the building. If the block is no collider, the neighbours
        // aren't updated and `updated` stays empty.
        if (BlockOf(place.BlockData()).IsCollider())
            TryUpdateNeighbors(place.WorldPos, place.Chunk, oldBlock, newBlock, updated,
                               {.isAddUpdatedBlock = !hasTwoHalves});
        // If the list raised no event, the new block is announced by itself. When the block's
        // Build has cleared sendChanges, nothing is announced here at all.
        if (sendChanges && !World().RaiseUpdatedBlockEvents(updated))
            World().RiseOnBlockChanged(place.Chunk, {place.WorldPos}, {oldBlock}, {newBlock});
    }
    return {.Success = true, .WorldPos = place.WorldPos, .Block = DataMapper::Convert(newBlock, tick)};
}

void BuildManagerBase::PayForBlock(const BuildRequest& request, const BlockData& newBlock, Vector3i position) {
    // Comes before RemoveItem, while the player still has the full bucket.
    if (IsFullBucket(request.ItemId)) request.Player.UseItemInHand(true, ItemAction::None, BlockDatas::AirBlock);
    _container->SoundsManager()->PlayBlockBuilt(Utils::ToV3(position), newBlock.ItemId(), newBlock.DecorId());
    RemoveItem(request.Player, request.Item);
    CheckAndRemoveFire(position);
}

void BuildManagerBase::RemoveItem(IPlayerController& playerController, const std::shared_ptr<Item>& item) {
    // A null item is passed over, and outside survival the stack stays as it is.
    if (item && _container->GameData()->WorldData.GameType == GameType::Survival)
        playerController.Backpack().RemoveItem(*item, 1);
}

}  // namespace Vantor::Cubora
