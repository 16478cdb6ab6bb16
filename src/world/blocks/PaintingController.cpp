/*
 * Chooses, builds and removes paintings that cover one or more cells. Each cell stores the picture
 * as its decor and its own part number as additional data, so CellsOf can work out the whole
 * painting from any one part. Build and Remove both go through it, which ties the numbering in
 * Build to the order of its loops. GetPaintingSize measures the free wall and draws a size and a
 * picture that fit; it writes nothing to the world.
 */
#include "world/blocks/PaintingController.h"

#include <algorithm>
#include <vector>

#include "common/DirectionExtension.h"
#include "engine/core/Object.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/BatchWriter.h"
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
    // Columns and rows less one: {3, 2} covers 4 by 3 cells. It is also the offset of the last
    // cell from the first.
    Vector2i Size;
    uint8_t First, Count;
};
constexpr PaintingSize Sizes[] = {{{0, 0}, 0, 3},  {{1, 0}, 3, 3},  {{0, 1}, 6, 2}, {{1, 1}, 8, 3},
                                  {{3, 1}, 11, 1}, {{3, 2}, 12, 2}, {{3, 3}, 14, 2}};
constexpr int MaxSize = 4;

const PaintingSize* FindSize(Vector2i size) {
    auto found = std::ranges::find(Sizes, size, &PaintingSize::Size);
    return found == std::end(Sizes) ? nullptr : found;
}

bool CanHoldPainting(const BlockData& wall) {
    using enum ItemId;
    return BlockOf(wall).IsCollider() && !Is::OneOf(wall.ItemId(), Furnace, Burning_Furnace, Cake_Block, Carpet,
                                                    Flower_Pot_Block, Crafting_Table, Chest, Lily_Pad);
}

}  // namespace

Vector2i PaintingController::GetSize(uint8_t decorId) {
    for (const PaintingSize& size : Sizes)
        if (decorId >= size.First && decorId < size.First + size.Count) return size.Size;
    // The same value as the size of a single cell, so a caller can't tell an unknown number from a
    // small picture.
    return {};
}

bool PaintingController::IsPaintingSize(Vector2i size) {
    return FindSize(size) != nullptr;
}

uint8_t PaintingController::GetPaintingNumber(Vector2i size) {
    const PaintingSize* pictures = FindSize(size);
    // 0 is also a real picture, the first of a single cell, so the size has to be checked with
    // IsPaintingSize beforehand.
    if (!pictures) return 0;
    if (pictures->Count == 1) return pictures->First;
    return static_cast<uint8_t>(RandomManager::Next(pictures->First, pictures->First + pictures->Count));
}

Vector3i PaintingController::GetPaintingPartPosition(Direction dir, Vector3i startWp, int h, int v) {
    // Columns run along the wall, and the face decides which way; rows go up.
    switch (dir) {
        case Direction::South: return startWp + Vector3i(h, v, 0);
        case Direction::East: return startWp + Vector3i(0, v, h);
        case Direction::North: return startWp + Vector3i(-h, v, 0);
        case Direction::West: return startWp + Vector3i(0, v, -h);
        default: return startWp;
    }
}

Vector3i PaintingController::GetPaintingStartPosition(Direction dir, Vector3i currentWp, int currH, int currentV) {
    // Undoes GetPaintingPartPosition by going the same steps back.
    return GetPaintingPartPosition(dir, currentWp, -currH, -currentV);
}

std::vector<Vector3i> PaintingController::CellsOf(const BlockData& part, Vector3i worldPos) {
    const Direction face = part.FaceDirection();
    const Vector2i size = GetSize(part.DecorId());
    if (size == Vector2i()) return {worldPos};  // other programs may number it as they like
    // Parts are counted up each column in turn. In size {3, 2} the height is 3, so part 7 is
    // column 2, row 1, and the start lies two columns and one row back.
    const int height = size.z + 1, number = part.AdditionalData();
    const Vector3i start = GetPaintingStartPosition(face, worldPos, number / height, number % height);
    std::vector<Vector3i> cells;
    for (int column = 0; column <= size.x; ++column)
        for (int row = 0; row < height; ++row) cells.push_back(GetPaintingPartPosition(face, start, column, row));
    return cells;
}

Vector2i PaintingController::GetPaintingSize(Direction dir, Vector3i worldPos, uint8_t& paintingNumber) const {
    Vector3i toWall = BlockHelper::GetVectorFromDirection(BlockHelper::GetOppositeDirection(dir));
    auto isFree = [&](int column, int row) {
        Vector3i cell = GetPaintingPartPosition(dir, worldPos, column, row);
        return World().GetBlockData(cell).ItemId() == ItemId::Air &&
               BlockOf(World().GetBlockData(cell + toWall)).IsCollider();
    };
    std::vector<Vector2i> fitting;
    // No row may be wider than the one below it.
    for (int row = 0, width = MaxSize; row < MaxSize && width > 0; ++row) {
        int column = 0;
        // Columns count from 0 up to the first blocked one, so each pair that gets here closes a
        // rectangle that is free as a whole. If row 0 has 3 free columns and row 1 has 2, the
        // sizes {0, 0}, {1, 0}, {0, 1} and {1, 1} fit.
        for (; column < width && isFree(column, row); ++column)
            if (IsPaintingSize({column, row})) fitting.emplace_back(column, row);
        width = column;
    }
    paintingNumber = 0;
    // Tells no room at all from {0, 0}, which is a single cell.
    if (fitting.empty()) return {-1, -1};
    Vector2i size = fitting[static_cast<size_t>(RandomManager::Next(static_cast<int>(fitting.size())))];
    paintingNumber = GetPaintingNumber(size);
    return size;
}

bool PaintingController::Build(const BlockDataPosition& dataPosition, const BlockData& blockToBuild,
                               EvolvedBlocks& updated, bool checkOnly) const {
    Direction toWall = blockToBuild.OverlayDirection(), face = BlockHelper::GetOppositeDirection(toWall);
    if (IsVertical(toWall)) return false;
    if (!CanHoldPainting(World().GetBlockData(dataPosition.WorldPos + BlockHelper::GetVectorFromDirection(toWall))))
        return false;
    // Only the wall behind this one cell has been looked at so far, not the other cells of the
    // picture.
    if (checkOnly) return true;

    BlockData part({.ItemId = ItemId::Painting,
                    .DecorId = blockToBuild.DecorId(),
                    .Height = 1,
                    .Width = 1,
                    .Face = face,
                    .Overlay = toWall,
                    .AdditionalData = blockToBuild.AdditionalData()});
    uint8_t number = 0;
    for (Vector3i cell : CellsOf(part, dataPosition.WorldPos)) {
        BlockDataPosition place = World().GetBlockDataPosition(cell, false);
        // Counted before the check, so a cell that is skipped leaves a gap and the later parts
        // keep their right numbers.
        part.SetAdditionalData(number++);
        if (place.Chunk && place.BlockData().ItemId() == ItemId::Air) WriteCell(place, part, updated);
    }
    return true;
}

void PaintingController::Remove(const BlockDataPosition& dataPosition, const BlockData& currentBlock) const {
    std::vector<Vector3i> cells = CellsOf(currentBlock, dataPosition.WorldPos);
    std::ranges::stable_sort(cells, {}, &Vector3i::y);  // row by row
    for (Vector3i cell : cells) {
        BlockDataPosition place = World().GetBlockDataPosition(cell, false);
        RemovePaintingPart(place.Chunk, place.InChunkPos);
    }
}

void PaintingController::RemovePaintingPart(Chunk* chunk, Vector3i inChunkPos) const {
    if (!chunk) return;
    BlockDataPosition place = World().GetBlockDataPosition(chunk, inChunkPos);
    // Read before the cell is overwritten, as Announce needs the old block.
    BlockData old = place.BlockData();
    // A part may be missing, as Build skips cells that aren't air; whatever stands there instead
    // is left alone.
    if (old.ItemId() != ItemId::Painting) return;
    place.SetBlock(BlockDatas::AirBlock, {.Render = true});
    BlockActions::Announce(place, old, BlockDatas::AirBlock, *_container);
}

IWorld& PaintingController::World() const {
    return *Engine::Need(_container).World();
}

}  // namespace Vantor::Cubora
