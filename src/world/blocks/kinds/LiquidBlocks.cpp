/*
 * Implements water, lava and the sponge, and hands out their table. Tapping a source with the
 * right item in hand scoops it up, fills a bottle or lays a lily pad, and building a liquid pours
 * it into the cell. Use works only on sources, meaning liquid of depth 0 in a cell that has a
 * chunk. A sponge is written to the world first, then drains the water around it, and its changes
 * are gathered in one list and reported together at the end.
 */
#include "world/blocks/kinds/LiquidBlocks.h"

#include "common/Vector3Extension.h"
#include "environment/ISoundManager.h"
#include "frame/events/EventManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemSet.h"
#include "network/p2p/ChangeOutbox.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "player/ItemHandling.h"
#include "player/building/BatchWriter.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/DimensionType.h"
#include "shared/util/Utils.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// One of the held items becomes another, which is thrown out when there is no room for it.
void Exchange(IPlayerController& playerController, ItemId result, IServiceLocator& container) {
    Backpack& backpack = playerController.Backpack();
    // The player must hold an item. It is removed before the room is measured, so a last bucket
    // frees its own slot for the full one.
    backpack.RemoveItem(*playerController.ItemInHand(), 1);
    std::shared_ptr<Item> item = ItemSet::GetItemClone(result, 0);
    if (Helper::CanSwapCount(*item, backpack) < 1)
        Helper::ThrowItem(playerController, *item, container, 0, false);
    else
        backpack.AddItem(item);
}

// A bucket takes the source away.
void Scoop(const BlockDataPosition& source, ItemId fullBucket, IPlayerController& playerController,
           IServiceLocator& container) {
    // In creative mode the bucket stays as it is, though the source still disappears.
    if (container.GameData()->WorldData.GameType != GameType::Creative) {
        // The payment has to be noted before Exchange, which takes the item out of the hand. The
        // gain is noted after it.
        ChangeOutbox::NotePaid({source.Address()}, playerController.ItemInHand().get());
        Exchange(playerController, fullBucket, container);
        ChangeOutbox::NoteGot(source.Address(), fullBucket);
    }
    // SetBlock returns what was there before. The announcement needs that old liquid, so it is
    // made separately afterwards instead of through the Announce option.
    BlockData liquid = source.SetBlock(BlockDatas::AirBlock, {.Render = true});
    BlockActions::Announce(source, liquid, BlockDatas::AirBlock, container);
    container.SoundsManager()->PlayScoopWater(Utils::ToV3(source.WorldPos), fullBucket);
}

void PlaceLilyPad(const BlockDataPosition& target, IPlayerController& playerController, IServiceLocator& container) {
    // The pad goes into the cell above the water, which must have a chunk and be empty.
    if (!target.Chunk || target.BlockData().ItemId() != ItemId::Air) return;
    // Works on a copy, since the direction depends on the position.
    BlockData lilyPad = BlockDatas::BlockLilyPad;
    lilyPad.SetFaceDirection(Helper::GetLiliPadDirection(target.WorldPos));
    BlockActions::PlaceFromHand(target, lilyPad, playerController, container);
    container.SoundsManager()->PlayBlockBuilt(Utils::ToV3(target.Down().WorldPos), ItemId::Lily_Pad, 0);
}

// Washes away what stood there loosely.
void Pour(const BlockBuilding& building, ItemId liquid) {
    IServiceLocator& container = building.Container;
    BlockData oldData =
        building.Position.SetBlock(building.BlockToBuild, {.Render = building.IsPlayer, .Announce = true});
    // Only now is the old block known. One that is neither a collider nor a gas or liquid counts
    // as washed away, such as a torch, whose row clears IsCollider. Replaced water or air raises
    // no event.
    if (!BlockOf(oldData).IsCollider() && !Is::GasOrLiquid(oldData.ItemId()))
        container.EventManager()->RaiseNonSolidBlockDestroyedByWater(building.Position.WorldPos, oldData, false);
    container.SoundsManager()->PlayPoorWater(Utils::ToV3(building.Position.WorldPos), liquid);
}

bool IsSource(const BlockDataPosition& position) {
    return position.Chunk && position.BlockData().Depth() == 0;
}

bool IsInNether(const BlockDataPosition& position) {
    return position.Chunk && position.Chunk->WorldPos().Dimension == static_cast<int16_t>(DimensionType::Nether);
}

// clang-format off
constexpr BlockProperties Water = {.IsCollider = false, .IsTransparent = Transparency::Transparent, .IsSolid = SolidSides::All, .SubMeshId = SubmeshID::StillWater, .SkyLightReduction = 2, .BlockLightReduction = 2, .Hardness = 100, .BlastResistance = 500, .CanBeIgnited = false, .Destroyed = BreakSound::None};
constexpr BlockProperties Lava = {.IsCollider = false, .IsTransparent = Transparency::Transparent, .IsSolid = SolidSides::All, .SubMeshId = SubmeshID::StillLava, .LightLevel = 15, .Hardness = 100, .BlastResistance = 500};

// The bucket rows share the classes of the flowing liquids, whose Construct puts the flowing id
// into the block data.
constexpr BlockKind LiquidKinds[] = {
    {ItemId::Flowing_Water, Water, Kind<BlockWater>},
    {ItemId::Flowing_Lava, Lava, Kind<BlockLava>},
    {ItemId::Sponge, {.MaxDecorId = 1, .Hardness = 0.6f, .BlastResistance = 3, .Dug = DigSound::Grass}, Kind<BlockSponge>},
    {ItemId::Water_Bucket, Water, Kind<BlockWater>},
    {ItemId::Lava_Bucket, Lava, Kind<BlockLava>},
};
// clang-format on

}  // namespace

bool BlockWater::Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
                     IServiceLocator& container) const {
    BlockDataPosition position = container.World()->GetBlockDataPosition(blockWorldPos, false);
    std::shared_ptr<Item> item = playerController ? playerController->ItemInHand() : nullptr;
    // A missing player also ends here, because the item is then null. The cases below can
    // therefore use the player freely.
    if (!IsSource(position) || !item) return false;
    switch (item->ItemId) {
        case ItemId::Lily_Pad:
            // The tap is spent even if a side was tapped or the cell above is taken; the pad then
            // simply isn't laid.
            if (Utils::ToV3i(normal) == Vector3i::Up) PlaceLilyPad(position.Up(), *playerController, container);
            return true;
        // Filling a bottle leaves the source in place, unlike a bucket.
        case ItemId::Glass_Bottle: Exchange(*playerController, ItemId::Potion, container); return true;
        case ItemId::Bucket: Scoop(position, ItemId::Water_Bucket, *playerController, container); return true;
        default: return false;
    }
}

bool BlockWater::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    // The id is fixed instead of taken from the placing, so a placed Water_Bucket becomes
    // Flowing_Water.
    return Block::Construct(placing.LookDirection, ItemId::Flowing_Water, placing.DecorId, newBlock);
}

bool BlockWater::Build(const BlockBuilding& building, bool& sendChanges) const {
    sendChanges = true;
    bool evaporates = IsInNether(building.Position);
    // A check gives the same answer as the real build, but without sound or change.
    if (building.CheckOnly) return !evaporates;
    // In the Nether nothing is written: the water hisses away and the build reports failure.
    if (evaporates)
        building.Container.SoundsManager()->PlayExtinguish(Utils::ToV3(building.Position.WorldPos));
    else
        Pour(building, ItemId::Flowing_Water);
    return !evaporates;
}

bool BlockLava::Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
                    IServiceLocator& container) const {
    BlockDataPosition position = container.World()->GetBlockDataPosition(blockWorldPos, false);
    if (!IsSource(position) || !BlockActions::IsHolding(playerController, ItemId::Bucket)) return false;
    Scoop(position, ItemId::Lava_Bucket, *playerController, container);
    return true;
}

bool BlockLava::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    return Block::Construct(placing.LookDirection, ItemId::Flowing_Lava, placing.DecorId, newBlock);
}

bool BlockLava::Build(const BlockBuilding& building, bool& sendChanges) const {
    sendChanges = true;
    // Unlike water, lava pours in every dimension.
    if (!building.CheckOnly) Pour(building, ItemId::Flowing_Lava);
    return true;
}

// Searches breadth first through touching water, up to 7 steps from the sponge. The list is both
// the result and the queue: next marks the first cell whose neighbours are still to be visited,
// and end fixes where the current ring stops while new cells are added behind it.
std::vector<BlockDataPosition> BlockSponge::FillWaters(const BlockDataPosition& sponge) {
    constexpr size_t MaxWaters = 64;
    constexpr int Reach = 7;
    // The sponge itself comes first, then ring by ring.
    std::vector<BlockDataPosition> waters{sponge};
    size_t next = 0;
    for (int ring = 1; ring <= Reach; ++ring)
        for (size_t end = waters.size(); next < end; ++next) {
            for (const BlockDataPosition& neighbour : waters[next].Neighbors6()) {
                // Cells already listed are skipped, as the same water is reached from several
                // neighbours.
                if (!neighbour.Chunk || neighbour.BlockData().ItemId() != ItemId::Flowing_Water ||
                    std::find(waters.begin(), waters.end(), neighbour) != waters.end())
                    continue;
                waters.push_back(neighbour);
                // The sponge takes one place in the list, so the search stops at 65 entries, which
                // are 64 waters.
                if (waters.size() > MaxWaters) return waters;
            }
        }
    return waters;
}

bool BlockSponge::TryDryWater(EvolvedBlocks& updated, Chunk* chunk, Vector3i localPos, IServiceLocator& container) {
    BlockDataPosition sponge = container.World()->GetBlockDataPosition(chunk, localPos);
    // Reads the sponge from the world, so it must already be written there. A wet one drains
    // nothing.
    if (!sponge.Chunk || !BlockHelper::IsDrySponge(sponge.BlockData())) return false;
    std::vector<BlockDataPosition> waters = FillWaters(sponge);
    // Starts at 1 because entry 0 is the sponge, which must not turn into air.
    for (size_t i = 1; i < waters.size(); ++i) WriteCell(waters[i], BlockDatas::AirBlock, updated);
    // With only the sponge in the list there was no water, and it stays dry.
    return waters.size() > 1;
}

bool BlockSponge::Build(const BlockBuilding& building, bool& sendChanges) const {
    constexpr uint8_t Dry = 0, Wet = 1;
    sendChanges = true;
    const BlockDataPosition& position = building.Position;
    if (!position.Chunk) return false;
    if (building.CheckOnly) return true;

    BlockData sponge = building.BlockToBuild;
    // In the Nether a wet sponge dries when placed, and can then drain water at once.
    if (IsInNether(position)) sponge.SetDecorId(Dry);
    EvolvedBlocks updated;
    // This write must come before TryDryWater, which looks the sponge up in its cell.
    WriteCell(position, sponge, updated);
    if (TryDryWater(updated, position.Chunk, position.InChunkPos, building.Container)) {
        sponge.SetDecorId(Wet);
        // The cell is written a second time, now wet, because it has taken up at least one water.
        WriteCell(position, sponge, updated);
    }
    // Raised once after the last write, so that listeners find the water gone and the sponge in
    // its final state.
    building.Container.World()->RaiseUpdatedBlockEvents(updated);
    return true;
}

std::span<const BlockKind> LiquidBlocks() {
    return LiquidKinds;
}

}  // namespace Vantor::Cubora
