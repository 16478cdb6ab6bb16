/*
 * Gives blocks the state that depends on their neighbours, once all sections have been read.
 * PostProcess joins panes first, then lays all rails anew, both from lists that Filter makes
 * beforehand. A last pass hands every cell to Join, which deals with fences, doors and lily pads
 * in place.
 */
#include <algorithm>
#include <tuple>
#include <unordered_map>

#include "common/Utils.h"
#include "common/helpers/Helper.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/FenceBuilder.h"
#include "player/building/GlassPaneIronBarBuilder.h"
#include "tileentities/Door.h"
#include "tools/converter/BlockFactory.h"
#include "tools/converter/ConverterWorld.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

namespace {

void JoinPane(ConverterWorld& world, const BlockInfo& pane) {
    uint8_t sides = 0;
    // A side beyond the converted columns has no chunk and counts as not joined. The new cell
    // keeps only the item and decor of the old one.
    for (const BlockDataPosition& side : world.GetBlocksAroundCurrent(pane.Position))
        if (side.Chunk && GlassPaneIronBarBuilder::CanChangePane(side.BlockData()))
            sides = BlockHelper::AddDirectionToByte(sides, pane.Position, side.WorldPos);
    const BlockData& old = pane.BlockData;
    world.SetBlock(pane.Position,
                   BlockData({.ItemId = old.ItemId(), .DecorId = old.DecorId(), .AdditionalData = sides}), {});
}

bool IsLooseHalf(const BlockData& cell) {
    // BlockFactory marks door halves that aren't joined yet through ExtraData; the mark tells them
    // from finished doors.
    return Is::DoorType(cell.ItemId()) && cell.ExtraData() >= BlockFactory::DoorMark;
}

// Must meet the lower half first: a loose upper half has no loose half above it and would be
// cleared to air. Whether the door is open comes from the lower half, the hinge from the upper
// one, and both halves get both. Once joined, the upper half is no longer loose when its own turn
// comes.
void PutDoorTogether(const BlockDataPosition& place) {
    const BlockData lower = place.BlockData(), upper = place.Up().BlockData();
    if (!IsLooseHalf(upper)) return place.SetBlockData(BlockDatas::AirBlock);  // half a door
    const uint8_t decor = (lower.ExtraData() & Door::Open) | (upper.ExtraData() & Door::RightHinge);
    place.SetBlockData(Door::MakeCell(lower.ItemId(), lower.FaceDirection(), decor));
    place.Up().SetBlockData(Door::MakeCell(lower.ItemId(), lower.FaceDirection(), decor | Door::UpperHalf));
}

// Takes all rails up and lays them anew, the longest straight tracks first and each from end to end: a rail joins
// whatever lies beside it and is free, so tracks that run side by side would else be tangled.
void LayRails(ConverterWorld& world, IServiceLocator& container) {
    const std::vector<BlockInfo> found =
        world.Filter({ItemId::Rail, ItemId::Powered_Rail, ItemId::Detector_Rail, ItemId::Activator_Rail});
    std::unordered_map<Vector3i, BlockData> rails;
    // Kept apart from the world, whose rails are cleared below while their tracks are still being
    // measured.
    for (const BlockInfo& rail : found) rails[rail.Position] = rail.BlockData;

    struct Rail {
        Vector3i Place, TrackStart;
        int TrackLength;
    };
    // Finds the unbroken row through a place along one axis. With rails at x = 3, 4 and 5, place 4
    // gives start 3, end 6 and length 3; the z difference is 0.
    const auto along = [&](Vector3i step, Vector3i place) {
        Vector3i start = place, end = place + step;
        while (rails.contains(start - step)) start = start - step;
        while (rails.contains(end)) end = end + step;
        return Rail{place, start, (end - start).x + (end - start).z};
    };
    std::vector<Rail> order;
    for (const BlockInfo& rail : found) {
        const Vector3i place = rail.Position;
        const Rail alongX = along(Vector3i::Right, place), alongZ = along(Vector3i::Forward, place);
        // A rail counts to the longer of its two rows, and to the one along x when they are equal.
        order.push_back(alongX.TrackLength < alongZ.TrackLength ? alongZ : alongX);
        world.SetBlock(place, BlockDatas::AirBlock, {});
    }
    std::ranges::sort(order, {}, [](const Rail& rail) {
        const auto& [place, start, length] = rail;
        // The negated length puts long tracks first, -5 before -2. The start then separates tracks
        // of equal length, and the place orders rails within a track.
        return std::tuple(-length, start.x, start.y, start.z, place.x, place.z);
    });
    for (const Rail& next : order) {
        const BlockData& rail = rails.at(next.Place);
        EvolvedBlocks updated;
        BlockRail::BuildRails(container, next.Place, updated, rail.ItemId(), rail.DecorId(),
                              {.Check = true, .Force = true});
    }
}

void Join(const BlockDataPosition& place, IServiceLocator& container) {
    const BlockData cell = place.BlockData();
    if (Is::FenceWall(cell.ItemId()))
        FenceBuilder::Build(cell, place.WorldPos, container, false);
    else if (IsLooseHalf(cell))
        PutDoorTogether(place);
    else if (cell.ItemId() == ItemId::Lily_Pad) {
        BlockData pad = BlockDatas::BlockLilyPad;
        // The direction follows from the position, so whatever the converted cell held is
        // replaced.
        pad.SetFaceDirection(Helper::GetLiliPadDirection(place.WorldPos));
        place.SetBlockData(pad);
    }
}

}  // namespace

void BlockFactory::PostProcess(ConverterWorld& world, IServiceLocator& container) {
    for (const BlockInfo& pane : world.Filter({ItemId::Glass_Pane, ItemId::Iron_Bars})) JoinPane(world, pane);
    LayRails(world, container);
    for (const Vector2i corner : world.Corners()) {
        // This chunk is used through the whole inner loop, so joining its cells must not open
        // MostOpen other columns.
        Chunk& chunk = world.TakeChunk(corner);
        for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) {
            const Vector3i inChunk = Utils::ToV3i(i);
            Join({inChunk + corner, &chunk, inChunk}, container);
        }
    }
}

}  // namespace Vantor::Cubora
