/*
 * Answers questions that a block's id alone doesn't settle: the plain block behind a slope, a
 * colour, the turn of a lily pad, whether two cells match and whether a cell can be built over.
 * The functions keep no state and work from their arguments and constant tables; GivesWay also
 * asks BlockSet for the kind's collider.
 */
#include "world/blocks/BlockMeaning.h"

#include "tileentities/Door.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora {

// Slopes with an id of their own keep their decor. SlopeSpecial packs many materials into its
// decors, so there decorId is rewritten too and belongs with the returned id.
ItemId Helper::ConvertSlopeIdToDefaultId(ItemId itemId, uint8_t& decorId) {
    switch (itemId) {
        case ItemId::SlopeWood: return ItemId::Wood;
        case ItemId::SlopeStone: return ItemId::Stone;
        case ItemId::SlopeGlass: return ItemId::Glass;
        case ItemId::SlopeStainedClay: return ItemId::Stained_Clay;
        case ItemId::SlopeConcrete: return ItemId::Concrete;
        case ItemId::SlopeConcretePowder: return ItemId::Concrete_Powder;
        case ItemId::SlopeWoodenPlanks: return ItemId::Wooden_Planks;
        case ItemId::SlopeWool: return ItemId::Wool;
        case ItemId::SlopeSpecial: break;
        default: return itemId;
    }
    struct Range {
        int last;
        ItemId block;
        int firstDecor;  // the slope's that means decor 0
    };
    // Sorted by last and without gaps: the search takes the first range that reaches the decor, so
    // each firstDecor must be one above the last before it.
    static constexpr Range Ranges[] = {
        {2, ItemId::Dirt, 0},
        {4, ItemId::Sand, 3},
        {7, ItemId::Sandstone, 5},
        {10, ItemId::Red_Sandstone, 8},
        {14, ItemId::Stone_Bricks, 11},
        {15, ItemId::Soul_Sand_Block, 15},
        {16, ItemId::Snow, 16},
        {17, ItemId::Ice, 17},
        {18, ItemId::Packed_Ice, 18},
        {19, ItemId::Obsidian, 19},
        {20, ItemId::Glowstone, 20},
        {21, ItemId::Clay, 21},
        {22, ItemId::Moss_Stone, 22},
        {23, ItemId::Mycelium, 23},
        {24, ItemId::Netherrack, 24},
        {25, ItemId::Bricks, 25},
        {26, ItemId::Magma_Block, 26},
        {27, ItemId::Nether_Wart_Block, 27},
        {30, ItemId::Block_of_Quartz, 28},
        {31, ItemId::Nether_Brick, 31},
        {32, ItemId::Red_Nether_Brick, 32},
        {33, ItemId::Cobblestone, 33},
        {34, ItemId::Hardened_Clay, 34},
    };
    for (const Range& range : Ranges) {
        if (decorId > range.last) continue;
        // Decor 9 passes the ranges ending at 2, 4 and 7, stops at 10 and becomes Red_Sandstone
        // with decor 9 - 8 = 1.
        decorId = static_cast<uint8_t>(decorId - range.firstDecor);
        return range.block;
    }
    // Decors above 34 stay SlopeSpecial, unchanged.
    return itemId;
}

ColorId Helper::ToColorId(const BlockData& cell) {
    switch (cell.ItemId()) {
        case ItemId::Glass:
        case ItemId::Glass_Pane:
        // Glass counts its colours from decor 1, which is colour 0; decor 0 becomes -1, for which
        // ToColor32 has no row.
        case ItemId::SlopeGlass: return static_cast<ColorId>(cell.DecorId() - 1);
        case ItemId::Wool:
        case ItemId::Stained_Clay:
        case ItemId::Carpet:
        case ItemId::Hardened_Clay:
        case ItemId::SlopeStainedClay:
        case ItemId::SlopeConcrete:
        case ItemId::SlopeConcretePowder:
        case ItemId::SlopeWool:
        case ItemId::Concrete:
        case ItemId::Concrete_Powder:
        case ItemId::Dye: return static_cast<ColorId>(cell.DecorId());
        default: return ColorId::None;
    }
}

Engine::Color32 Helper::ToColor32(ColorId colorId) {
    static constexpr Engine::Color32 Colours[] = {
        {249, 255, 254}, {249, 128, 29}, {199, 78, 189},  {58, 179, 218}, {254, 216, 61}, {128, 199, 31},
        {243, 139, 170}, {71, 79, 82},   {157, 157, 151}, {22, 156, 156}, {137, 50, 184}, {60, 68, 170},
        {131, 84, 50},   {94, 124, 22},  {176, 46, 38},   {29, 29, 33},
    };
    // A negative id turns into a large index, so one comparison covers both ends.
    auto index = static_cast<size_t>(colorId);
    return index < std::size(Colours) ? Colours[index] : Engine::Color32();
}

Direction Helper::GetLiliPadDirection(Vector3i worldPos) {
    // Widened first, as the absolute value of the lowest int doesn't fit an int. A hash of -7
    // gives 7 % 4 = 3.
    return static_cast<Direction>(std::abs(static_cast<int64_t>(worldPos.GetHashCode())) % 4);
}

bool Helper::IsSameKind(const BlockData& a, const BlockData& b) {
    const auto kindOf = [](const BlockData& cell) {
        const ItemId id = cell.ItemId();
        return id == ItemId::Burning_Furnace ? ItemId::Furnace : id;  // each device lights its own
    };
    if (kindOf(a) != kindOf(b)) return false;
    // XOR leaves the bits that differ, and only the one for the half counts.
    if (Is::DoorType(a.ItemId())) return ((a.DecorId() ^ b.DecorId()) & Door::UpperHalf) == 0;
    // Both kinds are equal by now, so testing a is enough.
    return a.ItemId() == ItemId::Air || a.ItemId() == ItemId::Chest ||
           (a.DecorId() == b.DecorId() &&
            (!Is::OneOf(a.ItemId(), ItemId::Flower_Pot_Block, ItemId::Snow, ItemId::Painting) ||
             a.AdditionalData() == b.AdditionalData()));
}

bool Helper::GivesWay(const BlockData& cell) {
    using enum ItemId;
    const ItemId id = cell.ItemId();
    if (Is::FernOrTallGrass(cell)) return true;
    // A kind without a collider gives way unless it is named here, so a new one that should stay
    // has to be added.
    return !BlockOf(cell).IsCollider() && !BlockRail::IsRail(id) && !Is::Torch(id) && !Is::Button(id) &&
           !Is::Sign(id) && !Is::Flower(id) && !Is::Mushroom(id) &&
           !Is::OneOf(id, Ladder, Sapling, Painting, Item_Frame, Tripwire_Hook, Lever, Redstone, Portal, Sugar_Canes,
                      Tripwire, Cobweb, Dead_Bush, Lantern);
}

}  // namespace Vantor::Cubora
