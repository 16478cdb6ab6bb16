#pragma once
#include <vector>

#include "native/terrain/Canvas.h"

namespace Vantor::NativePlugin::Terrain {

/// A building as it looks with its front to the south, that is towards z = 0. It can be drawn facing any way.
class Sketch {
public:
    Sketch(int width, int height, int depth)
        : Width(width), Height(height), Depth(depth), _cells(size_t(width * height * depth), BlockDatas::VoidBlock) {}

    const int Width, Height, Depth;

    void Put(int x, int y, int z, BlockData cell) {
        if (uint32_t(x) < uint32_t(Width) && uint32_t(y) < uint32_t(Height) && uint32_t(z) < uint32_t(Depth))
            _cells[Index(x, y, z)] = cell;
    }
    /// All corners included.
    void Fill(int x0, int y0, int z0, int x1, int y1, int z1, BlockData cell) {
        for (int y = y0; y <= y1; y++)
            for (int x = x0; x <= x1; x++)
                for (int z = z0; z <= z1; z++) Put(x, y, z, cell);
    }
    BlockData At(int x, int y, int z) const {
        const bool isInside =
            uint32_t(x) < uint32_t(Width) && uint32_t(y) < uint32_t(Height) && uint32_t(z) < uint32_t(Depth);
        return isInside ? _cells[Index(x, y, z)] : BlockDatas::VoidBlock;
    }

    // Blocks with a direction, as seen in the sketch.
    void Door(int x, int y, int z, Direction inwards, ItemId door = ItemId::Wooden_door);
    /// The head lies one step from the foot.
    void Bed(int x, int y, int z, Direction head);
    void Torch(int x, int y, int z, Direction wall);
    static BlockData Stairs(ItemId id, Direction low, bool isUpsideDown = false) {
        return BlockData({.ItemId = id, .Face = low, .AdditionalData = uint8_t(isUpsideDown ? 5 : 0)});
    }
    static BlockData Slab(ItemId id, uint8_t decor, bool isUpper = false) {
        return BlockData({.ItemId = id, .DecorId = decor, .Height = 7, .AdditionalData = isUpper});
    }
    static BlockData Facing(ItemId id, Direction face) { return BlockData({.ItemId = id, .Face = face}); }
    static BlockData Ladder(Direction wall) {
        return BlockData({.ItemId = ItemId::Ladder, .Width = 1, .Overlay = wall});
    }
    static BlockData Lantern(bool hangs) {
        return BlockData({.ItemId = ItemId::Lantern, .Overlay = hangs ? Direction::Up : Direction::None});
    }
    static BlockData Carpet(uint8_t colour) {
        return BlockData({.ItemId = ItemId::Carpet, .DecorId = colour, .Height = 1});
    }

    /// (x, z) is the smallest corner of the ground it covers in the world. What the sketch left empty stays as it is.
    void Draw(Canvas& canvas, int x, int y, int z, Direction front) const;

private:
    size_t Index(int x, int y, int z) const { return size_t((y * Width + x) * Depth + z); }
    /// Fences and panes reach out to what stands beside them.
    uint8_t JoinedSides(int x, int y, int z) const;

    std::vector<BlockData> _cells;
};

}  // namespace Vantor::NativePlugin::Terrain
