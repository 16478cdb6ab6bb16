/*
 * Compares the box that CursorBoxOf gives for seven kinds of cell with the expected size and
 * centre, both measured from the middle of the cell.
 */
#include "avatar/AvatarTest.h"
#include "player/avatar/CursorShapes.h"

namespace Vantor::Cubora {

using CursorShapes = AvatarTest;

TEST_F(CursorShapes, TheBoxFitsTheBlock) {
    // A full block gives 1.01, so each side has 0.01 to spare. The crops are 0.5725 - 0.01 =
    // 0.5625 high, and a centre at -0.21875 sets them on the floor of the cell at -0.5. The door's
    // box reaches from about -1.5 to 0.5, so it spans the cell below as well.
    const struct {
        BlockData::Parts cell;
        Vector3 size, centre;
    } cases[] = {
        {{.ItemId = ItemId::Stone}, {1.01f, 1.01f, 1.01f}, {}},
        {{.ItemId = ItemId::Stone_Slab, .Height = 7, .AdditionalData = 1}, {1.01f, 0.51f, 1.01f}, {0, 0.25f, 0}},
        {{.ItemId = ItemId::Oak_Fence, .AdditionalData = 1}, {0.705f, 1.01f, 0.41f}, {-0.1475f, 0, 0}},
        {{.ItemId = ItemId::Wall_Sign, .Face = Direction::East}, {0.11f, 0.61f, 1.01f}, {-0.45f, 0.1f, 0}},
        {{.ItemId = ItemId::Wooden_door, .DecorId = 1, .Overlay = Direction::West},
         {0.1975f, 2.01f, 1.01f},
         {-0.40625f, -0.5f, 0}},
        {{.ItemId = ItemId::Stone_Button, .Height = 1, .Width = 4, .Overlay = Direction::East},
         {0.135f, 0.26f, 0.3225f},
         {0.4375f, 0, 0.03f}},
        {{.ItemId = ItemId::Crops, .DecorId = 3}, {1.01f, 0.5725f, 1.01f}, {0, -0.21875f, 0}},
    };
    for (const auto& [cell, size, centre] : cases) {
        const auto box = CursorBoxOf(BlockData(cell));
        ASSERT_TRUE(box);
        EXPECT_EQ(box->Size(), size) << int(cell.ItemId);
        EXPECT_EQ(box->centre, centre) << int(cell.ItemId);
    }
}

}  // namespace Vantor::Cubora
