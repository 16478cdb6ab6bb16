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
    for (const BlockDataPosition& side : world.GetBlocksAroundCurrent(pane.Position))
        if (side.Chunk && GlassPaneIronBarBuilder::CanChangePane(side.BlockData()))
            sides = BlockHelper::AddDirectionToByte(sides, pane.Position, side.WorldPos);
    const BlockData& old = pane.BlockData;
    world.SetBlock(pane.Position,
                   BlockData({.ItemId = old.ItemId(), .DecorId = old.DecorId(), .AdditionalData = sides}), {});
}

bool IsLooseHalf(const BlockData& cell) {
    return Is::DoorType(cell.ItemId()) && cell.ExtraData() >= BlockFactory::DoorMark;
}

void PutDoorTogether(const BlockDataPosition& place) {
    const BlockData lower = place.BlockData(), upper = place.Up().BlockData();
    if (!IsLooseHalf(upper)) return place.SetBlockData(BlockDatas::AirBlock);  // half a door
    const uint8_t decor = (lower.ExtraData() & Door::Open) | (upper.ExtraData() & Door::RightHinge);
    place.SetBlockData(Door::MakeCell(lower.ItemId(), lower.FaceDirection(), decor));
    place.Up().SetBlockData(Door::MakeCell(lower.ItemId(), lower.FaceDirection(), decor | Door::UpperHalf));
}

void Join(ConverterWorld& world, const BlockDataPosition& place, IServiceLocator& container) {
    const BlockData cell = place.BlockData();
    EvolvedBlocks updated;
    if (cell.ItemId() == ItemId::Rail)
        BlockRail::BuildRails(container, place.WorldPos, updated, cell.ItemId(), cell.DecorId(),
                              {.Check = true, .Force = true});
    else if (Is::FenceWall(cell.ItemId()))
        FenceBuilder::Build(cell, place.WorldPos, container, false);
    else if (IsLooseHalf(cell))
        PutDoorTogether(place);
    else if (cell.ItemId() == ItemId::Lily_Pad) {
        BlockData pad = BlockDatas::BlockLilyPad;
        pad.SetFaceDirection(Helper::GetLiliPadDirection(place.WorldPos));
        place.SetBlockData(pad);
    }
}

}  // namespace

void BlockFactory::PostProcess(ConverterWorld& world, IServiceLocator& container) {
    for (ItemId kind : {ItemId::Glass_Pane, ItemId::Iron_Bars})
        for (const BlockInfo& pane : world.Filter(kind)) JoinPane(world, pane);
    for (const auto& [corner, chunk] : world.Chunks())
        for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) {
            const Vector3i inChunk = Utils::ToV3i(i);
            Join(world, {inChunk + corner, chunk.get(), inChunk}, container);
        }
}

}  // namespace Vantor::Cubora
