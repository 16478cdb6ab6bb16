/*
 * Pins down the conventions of the maths types by worked values: the sense of turns, the order of
 * Euler angles, how rays report distances and how halves are rounded. Results of turns and
 * matrices are compared within a small distance, since they carry rounding errors; results that
 * must be exact are compared as such.
 */
#include "engine/maths/Maths.h"

#include <gtest/gtest.h>

using namespace Engine;

static void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_LT(Distance(a, b), 1e-3f) << a.x << " " << a.y << " " << a.z;
}

TEST(Maths, TurnsLeftHanded) {
    ExpectNear(Quat::Euler(0, 90, 0) * Vector3::Forward, Vector3::Right);
    ExpectNear(Quat::Euler(45, 0, 0) * Vector3::Forward, Vector3(0, -0.7071f, 0.7071f));
    // The order of the three turns: z is applied first, then x, then y.
    ExpectNear(Quat::Euler(10, 20, 30) * Vector3::One,
               Quat::Euler(0, 20, 0) * (Quat::Euler(10, 0, 0) * (Quat::Euler(0, 0, 30) * Vector3::One)));
    EXPECT_NEAR(SignedAngle(Vector3::Forward, Vector3::Right, Vector3::Up), 90, 1e-3f);
    // A default Quat is not the turn that changes nothing; that one must be asked for by name.
    EXPECT_FALSE(Quat{} == Quat::Identity);
}

TEST(Maths, EulerAnglesReadBack) {
    for (Vector3 angles :
         {Vector3{10, 20, 30}, Vector3{280, 350, 5}, Vector3{89, 181, 0}, Vector3{0, 0, 0}, Vector3{300, 0, 300}}) {
        ExpectNear(Quat::Euler(angles).EulerAngles(), angles);
    }
    // A pitch of 100 reads back as 180 - 100 = 80, with half a turn added to the others: 20
    // becomes 200 and 0 becomes 180.
    ExpectNear(Quat::Euler(100, 20, 0).EulerAngles(), {80, 200, 180});  // past the pole
}

TEST(Maths, LooksWhereItIsTold) {
    // Straight up and straight down are the hard cases, as they leave the turn about the vertical
    // open.
    for (Vector3 way : {Vector3{1, 2, 3}, Vector3{0, 1, 0}, Vector3{0, -1, 0}, Vector3{0, 0, -1}}) {
        ExpectNear(Quat::LookRotation(way) * Vector3::Forward, way.Normalised());
    }
}

TEST(Maths, RaysMeetBoxes) {
    Box box({0, 0, 0}, {1, 1, 1});
    float distance = -1;
    EXPECT_TRUE(box.Hit({{-3, 0, 0}, Vector3::Right}, distance));
    EXPECT_FLOAT_EQ(distance, 2);
    // A ray that starts inside hits at once, at distance 0.
    EXPECT_TRUE(box.Hit({{0, 0, 0}, Vector3::Right}, distance));
    EXPECT_FLOAT_EQ(distance, 0);
    EXPECT_FALSE(box.Hit({{3, 0, 0}, Vector3::Right}, distance));
    EXPECT_TRUE(Box({0, 0, 0}, {1, 0, 1}).Hit({{-3, 0, 0}, Vector3::Right}, distance))
        << "a flat one in the ray's plane";
    EXPECT_TRUE(box.Overlaps({{2, 0, 0}, {1, 1, 1}})) << "touching counts";
    Plane ground(Vector3::Up, {0, 1, 0});
    // Runs inside the plane, and the next one away from it; neither counts as a hit.
    EXPECT_FALSE(ground.Hit({{0, 1, 0}, Vector3::Right}, distance));
    EXPECT_FALSE(ground.Hit({{0, 2, 0}, Vector3::Up}, distance));
    EXPECT_TRUE(ground.Hit({{0, 3, 0}, Vector3::Down}, distance));
    EXPECT_FLOAT_EQ(distance, 2);
}

TEST(Maths, MovesWithoutOvershooting) {
    EXPECT_EQ(MoveTowards(1.0f, 2.0f, 5.0f), 2);
    EXPECT_EQ(MoveTowards(1.0f, -2.0f, 1.0f), 0);
    EXPECT_EQ(Clamp(5, 10, 0), 10) << "the lower bound is tested first";
    float velocity = 0, value = 0;
    // 300 steps of 0.02 are 6 seconds, twenty times the smoothing time. The velocity is carried
    // from step to step.
    for (int i = 0; i < 300; i++) value = SmoothDamp(value, 10, velocity, 0.3f, 0.02f);
    EXPECT_NEAR(value, 10, 1e-3f);
    // Halves go to the even neighbour: 0.5 to 0, 1.5 to 2 and -2.5 to -2.
    EXPECT_EQ(RoundToInt(0.5f), 0);
    EXPECT_EQ(RoundToInt(1.5f), 2);
    EXPECT_EQ(RoundToInt(-2.5f), -2);
}

TEST(Maths, MatricesUndoThemselves) {
    Matrix4 pose = Matrix4::Pose({1, 2, 3}, Quat::Euler(10, 20, 30), {2, 3, 4});
    ExpectNear(pose.Inverse().Point(pose.Point({5, 6, 7})), {5, 6, 7});
}
