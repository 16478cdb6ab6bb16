/*
 * Puts bricks into one cell, lets five ticks pass and expects to find them there again after
 * PlayAgain.
 */
#include "support/PlayTest.h"

namespace Vantor::Cubora {

using Play = PlayTest;

TEST_F(Play, ABlockIsThereAgainTomorrow) {
    EXPECT_EQ(World().GetBlock(At()).ItemId(), ItemId::Air);
    EXPECT_NE(World().GetBlock(At(0, -1, 0)).ItemId(), ItemId::Air);
    Put(At(2, 0, 2), BlockData(ItemId::Bricks));
    Ticks(5);
    PlayAgain();
    EXPECT_EQ(World().GetBlock(At(2, 0, 2)).ItemId(), ItemId::Bricks);
}

}  // namespace Vantor::Cubora
