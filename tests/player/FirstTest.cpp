/*
 * Goes once through the basics of a session: standing at the start, walking, digging into the
 * ground and playing again.
 */
#include "support/PlayTest.h"
namespace Vantor::Cubora {
using First = PlayTest;
TEST_F(First, WalksAndDigs) {
    EXPECT_EQ(Player().CurrentPosWorld(), At());
    HoldKeys({'w'}, 20);
    EXPECT_GT(Player().TrPosition().z, At().z + 3);
    StandAt(At());
    LookAt(At(0, -1, 2));
    EXPECT_LT(HoldUntil([] { return World().GetBlock(At(0, -1, 2)).ItemId() == ItemId::Air; }), 60);
    PlayAgain();
}
}  // namespace Vantor::Cubora
