/*
 * Checks tweens on the transform of one object, with time passing only through Step, so positions
 * halfway can be computed. Callbacks count completions or record their order. Linear easing is set
 * wherever a value in between is compared with a number.
 */
#include "engine/core/SceneObject.h"
#include "engine/ui/Tween.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {
struct Tweens : EngineTest {
    Transform& thing = SceneObject::Create("thing")->GetTransform();
    int done = 0;
};
}  // namespace

TEST_F(Tweens, ReachTheirEndExactly) {
    Tween::LocalPosition(&thing, {10, 0, 0}, 1).SetEase(Ease::Linear).OnComplete([&] { done++; });
    Step(0.5f);
    EXPECT_NEAR(thing.LocalPosition().x, 5, 0.001f);
    EXPECT_EQ(done, 0);
    // Goes 1.5 seconds past the end: the value must stop at exactly 10, and the further Step must
    // not complete it again.
    Step(2);
    EXPECT_EQ(thing.LocalPosition().x, 10);
    Step(1);
    EXPECT_EQ(done, 1);
}

TEST_F(Tweens, SequencesRunInSeriesAndInParallel) {
    std::string order;
    Tween::Sequence()
        .AppendCallback([&] { order += "a"; })
        .Append(Tween::PositionX(&thing, 4, 1).SetEase(Ease::Linear))
        .Join(Tween::PositionY(&thing, 2, 1).SetEase(Ease::Linear))
        .AppendCallback([&] { order += "b"; })
        .Append(Tween::PositionX(&thing, 0, 1).SetEase(Ease::Linear))
        .AppendCallback([&] { order += "c"; })
        .OnComplete([&] { order += "d"; });
    Step(0.5f);
    EXPECT_EQ(thing.Position(), Vector3(2, 1));
    EXPECT_EQ(order, "a");
    // Now at 1.5 seconds: x went from 0 to 4 in the first and is halfway back to 0 in the next,
    // while the joined y has stayed at 2.
    Step(1);
    EXPECT_EQ(thing.Position(), Vector3(2, 2)) << "the second half starts from the first one's end";
    EXPECT_EQ(order, "ab");
    Step(5);
    EXPECT_EQ(thing.Position(), Vector3(0, 2));
    EXPECT_EQ(order, "abcd");
}

TEST_F(Tweens, EndAsTold) {
    Tween left = Tween::Scale(&thing, {3, 3, 3}, 1).OnComplete([&] { done++; });
    Step(0.5f);
    // A plain Kill leaves the value where it is and doesn't call OnComplete; Kill(true) below
    // finishes the tween and does.
    left.Kill();
    float scale = thing.LocalScale().x;
    Step(1);
    EXPECT_EQ(thing.LocalScale().x, scale) << "stays as it is";
    EXPECT_EQ(done, 0);

    Tween jumped = Tween::PunchScale(&thing, {1, 1, 1}, 1, 5).OnComplete([&] { done++; });
    Step(0.1f);
    EXPECT_GT(thing.LocalScale().x, scale);
    jumped.Kill(true);
    EXPECT_EQ(thing.LocalScale().x, scale) << "a punch comes back";
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(jumped.Active());

    Tween glow = Tween::Scale(&thing, {2, 2, 2}, 1).SetEase(Ease::Linear).SetLoops(-1, true);
    // The first second goes to 2, the next half second comes halfway back, which gives the mean of
    // both scales.
    Step(1.5f);
    EXPECT_NEAR(thing.LocalScale().x, (scale + 2) / 2, 0.01f) << "on its way back";
    glow.Pause();
    Step(10);
    EXPECT_NEAR(thing.LocalScale().x, (scale + 2) / 2, 0.01f);

    Tween lost = Tween::LocalPosition(&thing, {1, 1, 1}, 1).OnComplete([&] { done++; });
    // Resumed so that a running endless tween loses its target too.
    glow.Play();
    DestroyNow(&thing.GetObject());
    Step(2);
    EXPECT_FALSE(lost.Active());
    EXPECT_EQ(done, 1) << "ends silently with its target";
}
