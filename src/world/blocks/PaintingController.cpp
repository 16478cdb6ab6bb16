#include "world/blocks/PaintingController.h"

#include <algorithm>
#include <vector>

#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// The pictures of one size have consecutive numbers.
struct PaintingSize {
    Vector2i Size;
    uint8_t First, Count;
};
constexpr PaintingSize Sizes[] = {{{0, 0}, 0, 3},  {{1, 0}, 3, 3},  {{0, 1}, 6, 2}, {{1, 1}, 8, 3},
                                  {{3, 1}, 11, 1}, {{3, 2}, 12, 2}, {{3, 3}, 14, 2}};
constexpr int MaxSize = 4;

Vector3i PartPosition(Direction face, Vector3i start, int column, int row) {
    switch (face) {
        case Direction::South: return start + Vector3i(column, row, 0);
        case Direction::East: return start + Vector3i(0, row, column);
        case Direction::North: return start + Vector3i(-column, row, 0);
        case Direction::West: return start + Vector3i(0, row, -column);
        default: return start;
    }
}

// Calls `visit(position, number)` for each part of the painting that has this cell.
template <typename Visit>
void ForEachPart(const BlockData& cell, Vector3i worldPos, Visit visit) {
    Vector2i size = PaintingController::GetSize(cell.DecorId());
    int height = size.z + 1, number = cell.AdditionalData();
    Vector3i start = PartPosition(cell.FaceDirection(), worldPos, -(number / height), -(number % height));
    for (int column = 0; column <= size.x; ++column)
        for (int row = 0; row < height; ++row)
            visit(PartPosition(cell.FaceDirection(), start, column, row), column * height + row);
}

}  // namespace

Vector2i PaintingController::GetSize(uint8_t decorId) {
    for (const PaintingSize& size : Sizes)
        if (decorId >= size.First && decorId < size.First + size.Count) return size.Size;
    return {};
}

uint8_t PaintingController::ChoosePicture(Direction face, Vector3i worldPos) const {
    IWorld& world = *_container.World();
    Vector3i toWall = BlockHelper::GetVectorFromDirection(BlockHelper::GetOppositeDirection(face));
    std::vector<const PaintingSize*> fitting;
    // No row may be wider than the one below it.
    for (int row = 0, width = MaxSize; row < MaxSize && width > 0; ++row) {
        int column = 0;
        for (; column < width; ++column) {
            Vector3i cell = PartPosition(face, worldPos, column, row);
            if (world.GetBlockData(cell).ItemId() != ItemId::Air ||
                !BlockOf(world.GetBlockData(cell + toWall)).IsCollider())
                break;
            for (const PaintingSize& size : Sizes)
                if (size.Size == Vector2i(column, row)) fitting.push_back(&size);
        }
        width = column;
    }
    if (fitting.empty()) return 0;
    const PaintingSize& size = *fitting[static_cast<size_t>(RandomManager::Next(static_cast<int>(fitting.size())))];
    return static_cast<uint8_t>(size.Count == 1 ? size.First
                                                : RandomManager::Next(size.First, size.First + size.Count));
}

bool PaintingController::Build(const BlockDataPosition& dataPosition, const BlockData& blockToBuild,
                               EvolvedBlocks& updated, bool checkOnly) const {
    using enum ItemId;
    Direction toWall = blockToBuild.OverlayDirection();
    if (toWall == Direction::Up || toWall == Direction::Down) return false;
    BlockData wall = dataPosition.Shift(toWall).BlockData();
    if (!BlockOf(wall).IsCollider() || Is::OneOf(wall.ItemId(), Furnace, Burning_Furnace, Cake_Block, Carpet,
                                                 Flower_Pot_Block, Crafting_Table, Chest, Lily_Pad))
        return false;
    if (checkOnly) return true;

    BlockData part({.ItemId = Painting,
                    .DecorId = blockToBuild.DecorId(),
                    .Height = 1,
                    .Width = 1,
                    .Face = BlockHelper::GetOppositeDirection(toWall),
                    .Overlay = toWall,
                    .AdditionalData = blockToBuild.AdditionalData()});
    ForEachPart(part, dataPosition.WorldPos, [&](Vector3i position, int number) {
        BlockDataPosition place = _container.World()->GetBlockDataPosition(position, false);
        BlockData old = place.BlockData();
        if (!place.Chunk || old.ItemId() != Air) return;
        BlockData newPart = part;
        newPart.SetAdditionalData(static_cast<uint8_t>(number));
        place.SetBlock(newPart, true, false, false);
        IWorld::AddUpdatedBlock(updated, place.Chunk, position, old, newPart);
    });
    return true;
}

void PaintingController::Remove(const BlockDataPosition& dataPosition, const BlockData& currentBlock) const {
    ForEachPart(currentBlock, dataPosition.WorldPos, [&](Vector3i position, int) {
        BlockDataPosition place = _container.World()->GetBlockDataPosition(position, false);
        BlockData old = place.BlockData();
        if (!place.Chunk || old.ItemId() != ItemId::Painting) return;
        place.SetBlock(BlockDatas::AirBlock, true, false, false);
        BlockActions::Announce(place, old, BlockDatas::AirBlock, _container);
    });
}

}  // namespace Vantor::Cubora
