#include "engine/input/Input.h"
#include "shared/types/BlockDatas.h"
#include "support/Screen.h"
#include "support/TogetherTest.h"

namespace Vantor::Cubora {

struct TwoGames : TogetherTest {
    // Walks ahead for a second, and builds a block before the feet.
    static Vector3i WalkAndBuild(ItemId block) {
        StandAt(At());
        HoldKeys({'w'}, 20);
        const Vector3i place = Player().CurrentPosWorld() + Vector3i(0, 0, 2);
        Give(block);
        LookAt(place + Vector3i::Down, Vector3i::Up);
        Tap();
        return place;
    }
};

// The model for tests of playing together.
TEST_F(TwoGames, EachPlaysAWorldOfItsOwn) {
    Companion& ann = Invite("Ann");
    Companion& ben = Invite("Ben");
    ann.Do([] { PlayNewWorld(GameType::Creative); });
    const int64_t started = Locator().EngineEvents()->Time();
    const Vector3i hers = ann.Do([] { return WalkAndBuild(ItemId::Stone); });
    EXPECT_GT(Locator().EngineEvents()->Time(), started + 20);

    const Vector3i own = WalkAndBuild(ItemId::Dirt);
    EXPECT_EQ(own, hers);
    EXPECT_GE(own.z, At().z + 4);
    EXPECT_EQ(World().GetBlockData(own).ItemId(), ItemId::Dirt);
    EXPECT_EQ(ann.Do([](Vector3i cell) { return World().GetBlockData(cell).ItemId(); }, hers), ItemId::Stone);

    // Nobody else is in either world, and all go by names of their own.
    EXPECT_EQ(ann.Do([] { return Locator().Network()->PlayerManager()->Count(); }), 1);
    EXPECT_EQ(ann.Do([] { return Player().Nickname(); }), "Ann");
    EXPECT_NE(ann.Do([] { return Player().PlayerId(); }), Player().PlayerId());
    EXPECT_TRUE(ben.Do([] { return Screen::Shows("SettingsButton"); }));
    ann.Do([] { LeaveWorld(); });
}

}  // namespace Vantor::Cubora
