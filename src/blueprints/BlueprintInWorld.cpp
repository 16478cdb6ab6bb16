/*
 * Copies a box of the world into a blueprint, and puts a blueprint back into the world as a plan
 * or as finished blocks. Take reads each cell through the turned box, brings the block to rest and
 * stores it unturned in Items, with the contents of tile entities in AdditionalData. Build goes
 * the other way: the ground first, then the cells, their contents, the news of the changed layers,
 * and last the merge with the world or the guide entity. Both walk the box with CellBox::ForEach,
 * so the tiles that Build collects line up with those that Take serialized.
 */
#include <algorithm>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintEntity.h"
#include "blueprints/BlueprintWorldExtention.h"
#include "blueprints/CellBox.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/INetworkPlayer.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/generation/Biome.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using PlanCells = BlueprintWorldExtention;

// What a blueprint keeps of a block: nothing that only lasts while it runs, or belongs to its world.
BlockData AtRest(BlockData cell) {
    using enum ItemId;
    switch (cell.ItemId()) {
        case Burning_Furnace: cell.SetItemId(Furnace); break;
        case Redstone_Repeater_active: cell.SetItemId(Redstone_Repeater_inactive); break;
        case Active_Redstone_Lamp: cell.SetItemId(Inactive_Redstone_Lamp); break;
        // Only the lowest bit is kept: 5 becomes 1, and 4 becomes 0.
        case Redstone_Comparator: cell.SetAdditionalData(cell.AdditionalData() & 1); break;
        // These leave nothing of themselves, so the whole cell is replaced, not just its id.
        case Portal:
        case Furniture:
        case Void: return BlockDatas::AirBlock;
        default: break;
    }
    return cell;
}

// By his feet or his head.
bool IsTaken(const IPlayerManager& players, Vector3i cell) {
    // A player whose feet are at height 10 takes the cells 10 and 11: for 11, the cell below it is
    // the one at distance 0.
    return players.DistanceToNearest(cell) == 0 || players.DistanceToNearest(cell + Vector3i::Down) == 0;
}

bool GivesWayToBasement(const BlockData& cell) {
    using enum ItemId;
    // A planned cell is refused whatever its kind, or the ground of one blueprint would overwrite
    // the plan of another.
    return !cell.IsBlueprint() &&
           Is::OneOf(cell.ItemId(), Air, Flowing_Water, Leaves, Shrub, Dead_Bush, Flower, Fire, Snow, Vines, Sunflower);
}

// Needs a loaded chunk, and the cell as it was before the ground is set: in the tundra, water
// turns to ice and the rest to snow.
ItemId GroundFor(const BlockDataPosition& place) {
    if (place.Chunk->WorldPos().Dimension == static_cast<int16_t>(DimensionType::Nether)) return ItemId::Netherrack;
    const BiomeId biome = place.Chunk->Biome().BiomeId();
    if (biome == BiomeId::Desert) return ItemId::Sand;
    if (biome != BiomeId::Tundra) return ItemId::Grass_Block;
    return place.BlockData().ItemId() == ItemId::Flowing_Water ? ItemId::Ice : ItemId::Snow_Block;
}

std::vector<Vector3i> FillBasement(IWorld& world, Vector3i position, Vector3i size, BlueprintRotation rotation,
                                   const IPlayerManager& players) {
    std::vector<Vector3i> filled;
    // With a height of 1 the walk visits each column once: a box of 4 by 6 by 3 has 12. Only the
    // cells that were really changed are returned.
    CellBox::ForEach({size.x, 1, size.z}, [&](Vector3i column) {
        const Vector3i below = position + CellBox::Turn(column, rotation) + Vector3i::Down;
        const BlockDataPosition place = PlanCells::PlaceOf(world, below);
        // The chunk is tested first, as GroundFor follows the pointer.
        if (!place.Chunk || IsTaken(players, below) || !GivesWayToBasement(place.BlockData())) return;
        place.SetBlock(BlockData(GroundFor(place)), PlanCells::DirtyWrite);
        filled.push_back(below);
    });
    return filled;
}

void ReportPlacing(const Blueprint& placed, bool instant) {
    // The values are copied now, since the task may run when the blueprint has changed or is gone.
    ScheduleToMainThread(
        [instant, id = placed.Uid(), category = placed.SharedInfo.Category, blocks = placed.GetSolidBlocksCount()] {
            auto& reports = FirebaseAnalyticsController::Instance();
            if (instant) {
                PlanCells::BlueprintBuilded();
                GameAnalyticsController::Instance().SendBlueprintBuildInstant(id);
                reports.SendBlueprintBuildFinish(category, id, blocks, blocks, "Buy", Blueprint::InstantPlacePrice);
            } else {
                GameAnalyticsController::Instance().SendBlueprintBuildManual(id);
                reports.SendBlueprintBuildStart(category, id, blocks);
            }
            reports.SendBlueprintPlaceFinish(category, id, "Completed", blocks);
        });
}

}  // namespace

void Blueprint::Take(Vector3i start, Vector3i size, Rotation rotation) {
    IServiceLocator& container = IServiceLocator::Current();
    IWorld& world = *container.World();
    Size = size;
    Items.assign(CellBox::Volume(size), BlockData());
    std::vector<Vector3i> tiles;
    CellBox::ForEach(size, [&](Vector3i cell) {
        // The cell is in the blueprint's own axes; turning it gives the offset in the world.
        const Vector3i worldPos = start + CellBox::Turn(cell, rotation);
        BlockData block = AtRest(world.GetBlock(worldPos));
        // The cell's place is already unturned by the walk, and here its facing follows. Build can
        // then apply any rotation to both.
        if (rotation != Rotation::Degree0) RotateBlock(block, CellBox::Inverse(rotation));
        PlanCells::ZeroIfOutOfBounds(size, cell, block);
        // Asked after the cell may have been cleared, so that the list agrees with what Items
        // stores and Build finds the same tiles again.
        if (PlanCells::KeepsContents(block.ItemId())) tiles.push_back(worldPos);
        Items[CellBox::IndexOf(size, cell)] = block;
    });
    AdditionalData = PlanCells::SerializeTileEntities(container, tiles);
}

BlueprintInfo Blueprint::Build(Vector3i position, bool instant, Rotation rotation) {
    IServiceLocator& container = IServiceLocator::Current();
    IWorld& world = *container.World();
    // Pads or cuts the list to the box, so that each index below is in range.
    Items.resize(CellBox::Volume(Size));
    const IPlayerManager& players = *container.Network()->PlayerManager();
    // The members are filled in this order, so the ground is laid before any planned cell. The
    // weak pointer gives null, not an exception, when no shared pointer owns the blueprint.
    BlueprintInfo info{.Blueprint = weak_from_this().lock(),
                       .BasementPositions = FillBasement(world, position, Size, rotation, players),
                       .Direction = rotation};

    std::vector<EvolvedBlocks> layers(static_cast<size_t>(Size.y));
    std::vector<std::optional<Vector3i>> tiles;
    CellBox::ForEach(Size, [&](Vector3i cell) {
        // A reference: Items holds the turned blocks afterwards, still at their unturned indexes.
        BlockData& block = Items[CellBox::IndexOf(Size, cell)];
        const bool hasRecord = PlanCells::KeepsContents(block.ItemId());
        PlanCells::ClearFlags(block);
        if (rotation != Rotation::Degree0) RotateBlock(block, rotation);

        const Vector3i worldPos = position + CellBox::Turn(cell, rotation);
        const BlockDataPosition place = PlanCells::PlaceOf(world, worldPos);
        const bool isFree = place.Chunk && !IsTaken(players, worldPos);
        // A tile that can't be placed leaves a gap, so the later ones keep their numbers: with the
        // second of three chests blocked, the list is position, nothing, position.
        if (hasRecord) tiles.push_back(isFree ? std::optional(worldPos) : std::nullopt);
        if (!isFree) return;
        PlanCells::PlaceBlueprintBlock(layers[static_cast<size_t>(cell.y)], place, block,
                                       {.instant = instant, .visible = cell.y == 0});
        // Read back from the world, so only cells that really ended up planned are waited for.
        if (place.BlockData().IsBlueprint()) info.Positions.push_back(worldPos);
    });
    if (!AdditionalData.empty()) {
        DebugVantor::Log("Blueprint.Build(): Found _additionalData");
        PlanCells::DeserializeTileEntites(container, AdditionalData, tiles);
    }
    // Comes after the tile contents, so that whoever hears of the layers finds them complete.
    PlanCells::Announce(world, layers);
    if (instant) PlanCells::TellContents(container, tiles);

    // Must come before the guide is spawned from EntityPos and EntitySize.
    CalcEntityTransformData(position, rotation, {});
    if (instant)
        PlanCells::MergeWithWorld(container, position, Size, rotation);
    else
        BlueprintEntity::Spawn(container, EntityPos, EntitySize, Uid());
    ReportPlacing(*this, instant);
    return info;
}

}  // namespace Vantor::Cubora
