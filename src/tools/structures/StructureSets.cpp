/*
 * Builds the built-in structures from drawings in text: each constructor hands Drawn a door's
 * side, a palette and a drawing, and puts what comes back into Container. Drawn first gathers the
 * layers of each slice and then looks the letters up in the palette. Each drawing has a palette of
 * its own, so one letter can mean different blocks: s is water in a field and a torch in the well.
 * The palettes are filled during static initialisation, so a generator must not be made by a
 * static object of another source file, which may come first.
 */
#include "tools/structures/StructureSets.h"

#include <map>
#include <sstream>

namespace Vantor::Cubora {

namespace {

// What a letter stands for; a dot is air.
using Palette = std::map<char, BlockData>;

// Cells drawn as slices from west to east. Each shows its layers from the top down, and goes from south to north; an
// empty line begins the next row of slices.
StructureData Drawn(Direction door, const Palette& palette, const std::string& slices) {
    // The text runs layer by layer across several slices at once, so the layers are sorted by
    // slice here before any size is known.
    std::vector<std::vector<std::string>> columns;  // each slice's layers, from the top down
    size_t first = 0;
    std::istringstream lines(slices);
    for (std::string line; std::getline(lines, line);) {
        // The line break after the opening bracket makes the very first line empty as well, which
        // just leaves first at 0. In SmallField the next empty line comes after five slices, so
        // the second row goes on at slice 5.
        if (line.empty()) first = columns.size();
        std::istringstream words(line);
        size_t slice = first;
        for (std::string layer; words >> layer; slice++) {
            // In the drawings below, the top line of a row adds its slices; the lines under it
            // find them there and add one layer to each.
            if (slice == columns.size()) columns.emplace_back();
            columns[slice].push_back(layer);
        }
    }
    // The first slice sets height and depth for all of them, so a drawing needs at least one
    // layer. Where another slice has fewer layers or a shorter one, at() throws below.
    const size_t height = columns[0].size(), depth = columns[0][0].size();
    StructureData data(int(columns.size()), int(height), int(depth), door);
    // Layers are stored from the top down while y counts from the bottom up: with a height of 7, y
    // 0 takes layer 6 and y 6 takes layer 0. A letter that the palette lacks throws. A dot is
    // passed over and leaves the cell as StructureData made it.
    for (size_t x = 0; x < columns.size(); x++)
        for (size_t y = 0; y < height; y++)
            for (size_t z = 0; z < depth; z++)
                if (const char letter = columns[x].at(height - 1 - y).at(z); letter != '.')
                    data.Blocks[x][y][z] = palette.at(letter);
    return data;
}

// clang-format off
const Palette FieldCells{
    {'F', BlockData({.ItemId = ItemId::Farmland})},
    {'C', BlockData({.ItemId = ItemId::Crops})},
    {'M', BlockData({.ItemId = ItemId::Melon_Stem, .Height = 1})},
    {'P', BlockData({.ItemId = ItemId::Pumpkin_Stem, .Height = 1})},
    {'B', BlockData({.ItemId = ItemId::Beetroot_Block})},
    {'e', BlockData({.ItemId = ItemId::Flowing_Water, .Face = Direction::East})},
    {'n', BlockData({.ItemId = ItemId::Flowing_Water, .Face = Direction::North})},
    {'s', BlockData({.ItemId = ItemId::Flowing_Water})},
    {'1', BlockData({.ItemId = ItemId::Flowing_Water, .Height = 13, .AdditionalData = 1})},
    {'2', BlockData({.ItemId = ItemId::Flowing_Water, .Height = 13, .AdditionalData = 2})},
    {'4', BlockData({.ItemId = ItemId::Flowing_Water, .Height = 13, .AdditionalData = 4})},
    {'8', BlockData({.ItemId = ItemId::Flowing_Water, .Height = 13, .AdditionalData = 8})},
};
constexpr const char* SmallField = R"(
MMMMMMMM MM.MM.MM PP.PP.PP CC.CC.CC CC.CC.CC
FFFFFFFF FFeFF8FF FFeFFeFF FF2FF2FF FFeFFeFF

CC.CC.CC CC.CC.CC CC.CC.CC CC.CC.CC CCCCCCCC
FFeFF2FF FF8FFeFF FFeFFeFF FF2FF2FF FFFFFFFF
)";
// Nineteen slices, two layers and a depth of 10. Slices 4, 9 and 14 are channels, water with air
// above, each after four slices of one plant. The last row has only four slices, which is allowed
// because x simply counts on from row to row.
constexpr const char* LargeField = R"(
MM.MMMMMMM MMMMMMMMMM MMMMMMMMMM MMMMMMMMMM ..........
FFFFFFFFFF FFFFFFFFFF FFFFFFFFFF FFFFFFFFFF e4ee1e4e1s

BBBBBBBBBB BBBBBBBBBB BBBBBBBBBB BBBBBBBBBB ..........
FFFFFFFFFF FFFFFFFFFF FFFFFFFFFF FFFFFFFFFF n4ne1n4n4e

PPPPPPPPPP PPPPPPPPPP PPPPPPPPPP PPPPPPPPPP ..........
FFFFFFFFFF FFFFFFFFFF FFFFFFFFFF FFFFFFFFFF ne1nn4nnnn

CCCCCCCCCC CCCCCCCCCC CCCCCCCCCC CCCCCCCCCC
FFFFFFFFFF FFFFFFFFFF FFFFFFFFFF FFFFFFFFFF
)";

// A torch's Overlay names the side on which its post stands. The e in slice 0 at z 1 has the post
// r of slice 1 to its east, and the n at z 0 of slice 1 has that same post to its north. Moving a
// torch to another side of a post therefore takes another letter.
const Palette WellCells{
    {'a', BlockData({.ItemId = ItemId::Cobblestone})},
    {'b', BlockData({.ItemId = ItemId::Cobblestone, .Face = Direction::East})},
    {'c', BlockData({.ItemId = ItemId::Cobblestone, .Face = Direction::North})},
    {'d', BlockData({.ItemId = ItemId::Cobblestone, .Face = Direction::West})},
    {'k', BlockData({.ItemId = ItemId::Stone_Bricks})},
    {'m', BlockData({.ItemId = ItemId::Stone_Bricks, .Face = Direction::East})},
    {'_', BlockData({.ItemId = ItemId::Stone_Slab, .DecorId = 5, .Height = 7})},
    {'~', BlockData({.ItemId = ItemId::Flowing_Water, .Face = Direction::North})},
    {'=', BlockData({.ItemId = ItemId::Flowing_Water, .Face = Direction::East})},
    {'p', BlockData({.ItemId = ItemId::Wooden_Planks, .Face = Direction::East})},
    {'q', BlockData({.ItemId = ItemId::Wooden_Planks, .Face = Direction::North})},
    {'r', BlockData({.ItemId = ItemId::Wooden_Planks, .Face = Direction::West})},
    {'S', BlockData({.ItemId = ItemId::Oak_Wood_Stairs})},
    {'E', BlockData({.ItemId = ItemId::Oak_Wood_Stairs, .Face = Direction::East})},
    {'N', BlockData({.ItemId = ItemId::Oak_Wood_Stairs, .Face = Direction::North})},
    {'V', BlockData({.ItemId = ItemId::Oak_Wood_Stairs, .Face = Direction::West})},
    {'s', BlockData({.ItemId = ItemId::Torch, .DecorId = 1, .Width = 1, .Overlay = Direction::South})},
    {'e', BlockData({.ItemId = ItemId::Torch, .DecorId = 1, .Width = 1, .Overlay = Direction::East})},
    {'n', BlockData({.ItemId = ItemId::Torch, .DecorId = 1, .Width = 1, .Overlay = Direction::North})},
    {'w', BlockData({.ItemId = ItemId::Torch, .DecorId = 1, .Width = 1, .Overlay = Direction::West})},
};
// Seven cells each way. The basin is in the middle: at x 3 and z 3 there is water at y 0 and 1,
// and the ring of slabs at y 2 stays open above it. The roof steps inwards by one cell per layer,
// with stairs V on its west side, E on its east side and N on its north side, so they face
// outwards.
constexpr const char* Well = R"(
....... ....... ...V... ..SqN..
....... ..VVV.. .SpppN. .SpppN.
.VVVVV. Sr...rN S.....N S.....N
....... .r...q. ....... .......
.e...e. nr...qs ..___.. .._._..
....... .r...q. ..mmm.. ..m=m..
ddddddd dadddad aakkkcc aak~kcc

...E... ....... .......
.SpppN. ..EEE.. .......
S.....N Sr...rN .EEEEE.
....... .p...p. .......
..___.. np...ps .w...w.
..mmm.. .p...p. .......
aakkkcc babbbac bbbbbcc
)";

// The fence letters 1 to 8, A and C are their AdditionalData as a hexadecimal digit, so A is 10
// and C is 12. F is the exception: a fence of another decor with AdditionalData 5.
const Palette GardenHouseCells{
    {'G', BlockData({.ItemId = ItemId::Grass_Block})},
    {'L', BlockData({.ItemId = ItemId::Leaves})},
    {'P', BlockData({.ItemId = ItemId::Wooden_Planks, .DecorId = 5})},
    {'p', BlockData({.ItemId = ItemId::Wooden_Planks, .DecorId = 5, .Face = Direction::North})},
    {'Q', BlockData({.ItemId = ItemId::Wooden_Planks, .DecorId = 5, .Face = Direction::West})},
    {'W', BlockData({.ItemId = ItemId::Wood, .DecorId = 1})},
    {'w', BlockData({.ItemId = ItemId::Wood, .DecorId = 1, .Face = Direction::North})},
    {'V', BlockData({.ItemId = ItemId::Wood, .DecorId = 1, .Face = Direction::West})},
    {'O', BlockData({.ItemId = ItemId::Glass, .Face = Direction::East})},
    {'o', BlockData({.ItemId = ItemId::Glass, .Face = Direction::North})},
    {'i', BlockData({.ItemId = ItemId::Torch, .Width = 1})},
    {'F', BlockData({.ItemId = ItemId::Oak_Fence, .DecorId = 1, .AdditionalData = 5})},
    {'1', BlockData({.ItemId = ItemId::Oak_Fence, .DecorId = 3, .AdditionalData = 1})},
    {'2', BlockData({.ItemId = ItemId::Oak_Fence, .DecorId = 3, .AdditionalData = 2})},
    {'5', BlockData({.ItemId = ItemId::Oak_Fence, .DecorId = 3, .AdditionalData = 5})},
    {'6', BlockData({.ItemId = ItemId::Oak_Fence, .DecorId = 3, .AdditionalData = 6})},
    {'8', BlockData({.ItemId = ItemId::Oak_Fence, .DecorId = 3, .AdditionalData = 8})},
    {'A', BlockData({.ItemId = ItemId::Oak_Fence, .DecorId = 3, .AdditionalData = 10})},
    {'C', BlockData({.ItemId = ItemId::Oak_Fence, .DecorId = 3, .AdditionalData = 12})},
    {'_', BlockData({.ItemId = ItemId::Wood_Slab, .DecorId = 5, .Height = 7})},
    {'s', BlockData({.ItemId = ItemId::Dark_Oak_Wood_Stairs})},
    {'e', BlockData({.ItemId = ItemId::Dark_Oak_Wood_Stairs, .Face = Direction::East})},
    {'n', BlockData({.ItemId = ItemId::Dark_Oak_Wood_Stairs, .Face = Direction::North})},
    {'h', BlockData({.ItemId = ItemId::Dark_Oak_Wood_Stairs, .Face = Direction::West})},
    {'c', BlockData({.ItemId = ItemId::Carpet, .DecorId = 5, .Height = 1})},
    {'d', BlockData({.ItemId = ItemId::Carpet, .DecorId = 12, .Height = 1})},
};
// Eleven slices, seven layers and a depth of 9. The way in is on the west side: in slice 1 the
// railing .68..2AC. leaves z 3 and 4 free, and the carpet d lies under that gap and goes on into
// slice 0. The glass of the roof is at y 5, in slices 2 to 9.
constexpr const char* GardenHouse = R"(
......... ..hhhhh.. .s.....n. .s.....n.
.._____.. .QQQQQQQ. PQOOOOOQp .QOOOOOQ.
......... ......... .V.....V. .........
......... ..i..i... .V.....V. .........
......... .68..2AC. .V.....V. .5.....5.
..LddFccc .WVddVVVc WV_____VV .W_____Vc
GGGGGGGGG GGGGGGGGG GGGGGGGGG GGGGGGGGG

.s.....n. .s.....n. .s.....n. .s.....n.
.QOOOOOQ. .QOOOOOP. .QOOoOOP. .QOOOOOQ.
......... ......... ......... .........
......... ......... ......... .........
.5.....5. .5.....5. .5.....5. .5.....5.
.W_____wc .W_____wc .W_____wc .W_____wc
GGGGGGGGG GGGGGGGGG GGGGGGGGG GGGGGGGGG

.s.....n. .s.....n. ..eeeee..
.QOOOOOQ. .POOOOOQ. PQPQQQQQp
......... ......... .W.....V.
......... ......... .Wi...iV.
.5.....5. .1.....5. .W2AAAAV.
.W_____wc .W_____wc WWWWWWWww
GGGGGGGGG GGGGGGGGG GGGGGGGGG
)";
// clang-format on

}  // namespace

// The small field comes first in Container and the large one second.
FieldGenerator::FieldGenerator() {
    Container = {Drawn(Direction::South, FieldCells, SmallField), Drawn(Direction::South, FieldCells, LargeField)};
}

// The well is open between its four corner posts, so it gets no door side.
WellGenerator::WellGenerator() {
    Container = {Drawn(Direction::None, WellCells, Well)};
}

// West has to match the gap in the railing of the drawing; whoever turns or mirrors the drawing
// must change both.
GardenHouseGenerator::GardenHouseGenerator() {
    Container = {Drawn(Direction::West, GardenHouseCells, GardenHouse)};
}

}  // namespace Vantor::Cubora
