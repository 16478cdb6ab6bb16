/*
 * Sets off explosions through the manager and counts what is gone, dropped, burning or hurt. An
 * explosion is worked out after the call has returned, so ticks must pass before its results are
 * read, and a chain of TNT needs many more of them.
 */
#include "common/Utils.h"
#include "entities/ai/SpawnManagerBase.h"
#include "processes/ProcessTest.h"
#include "world/blocks/Block.h"
#include "world/processes/ExplosionManager.h"

namespace Vantor::Cubora {

class Explosions : public ProcessTest {
protected:
    static void Blast(Vector3i cell, float power, ExplosionOptions options = {}) {
        Locator().ExplosionManager()->ActivateController().Explosion(Utils::ToV3(cell), power, options);
    }
};

TEST_F(Explosions, DigACraterThatHardBlocksSurviveAndHurtByDistance) {
    Fill({10, 0, 10}, {22, 8, 22}, Dirt);
    // The wall stands right beside the centre, so it must both survive and shield the dirt behind
    // it.
    Fill({17, 0, 10}, {17, 8, 22}, Obsidian);
    Set(16, 4, 16, Air);
    Blast(At(16, 4, 16), 4);
    EXPECT_EQ(IdAt(15, 4, 16), Dirt) << "a frame later";
    Ticks(5);
    const int dug = Count({10, 0, 10}, {16, 8, 22}, Air);
    EXPECT_GT(dug, 40);
    // About every fourth dug block is dropped as an item.
    EXPECT_NEAR(Lying(Dirt), dug / 4, 15);
    EXPECT_EQ(Count({17, 0, 10}, {22, 8, 22}, Air), 0);
    EXPECT_EQ(Body().CurHealth(), 20);

    StandAt(At(-10, 0, 0));
    Blast(At(-16, 1, 0), 4);
    Ticks(3);
    EXPECT_NEAR(Body().CurHealth(), 15, 1.5);

    Fill({0, -2, -25}, {10, -1, -15}, Dirt);
    Blast(At(5, 0, -20), 3, {.IsFlammable = true});
    Ticks(3);
    EXPECT_GT(Count({0, -3, -25}, {10, 0, -15}, Fire), 3);
}

TEST_F(Explosions, AThousandTNTAllGoOffAndTheWorldCanBeLeftMeanwhile) {
    const Vector3i low{25, 0, 25}, high{34, 9, 34};
    Fill(low, high, TNT);
    Blast(At(30, 5, 30), 4);
    Ticks(3);
    EXPECT_LT(Count(low, high, TNT), 1000);
    Ticks(150);
    EXPECT_EQ(Count(low, high, TNT), 0);

    Fill(low, high, TNT);
    Blast(At(30, 5, 30), 4);
    // Far fewer ticks than the 150 above, so the world is left while the chain is still running.
    Ticks(15);
    LeaveWorld();
}

}  // namespace Vantor::Cubora
