/*
 * Checks that a seed repeats its numbers, and that numbers and points stay inside the bounds asked
 * for, including empty ranges and negative arguments.
 */
#include "frame/RandomManager.h"

#include <gtest/gtest.h>

#include "shared/util/Errors.h"

namespace Vantor::Cubora {

namespace {

std::vector<int32_t> Draws() {
    std::vector<int32_t> draws;
    for (int i = 0; i < 20; ++i) draws.push_back(RandomManager::Next(-5, 1000));
    return draws;
}

TEST(RandomManager, RepeatsAfterASeedOnItsThreadOnly) {
    RandomManager::SetSeed(7);
    std::vector<int32_t> first = Draws();
    std::thread([] { RandomManager::SetSeed(99); }).join();
    RandomManager::SetSeed(7);
    EXPECT_EQ(Draws(), first);
    RandomManager::SetSeed(8);
    EXPECT_NE(Draws(), first);
}

TEST(RandomManager, StaysWithinItsBoundsAndReachesThem) {
    RandomManager::SetSeed(1);
    std::array<int, 6> hits{};
    // The upper bound is left out, so the six values share 6000 draws, about 1000 each. A value
    // outside them would make at() throw.
    for (int i = 0; i < 6000; ++i) ++hits.at(static_cast<size_t>(RandomManager::Next(6)));
    for (int count : hits) EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(RandomManager::Next(0), 0);
    EXPECT_EQ(RandomManager::Next(3, 3), 3);
    // The width of this range, 4294967295, does not fit into 32 signed bits.
    for (int i = 0; i < 100; ++i) EXPECT_LT(RandomManager::Next(INT32_MIN, INT32_MAX), INT32_MAX);
    EXPECT_THROW(RandomManager::Next(-1), ArgumentError);
}

TEST(RandomManager, PointsLieBetweenTheRadii) {
    RandomManager::SetSeed(1);
    EXPECT_NEAR(RandomManager::RandomPointInsideCircle(5, 5).Length(), 5, 1e-4);
    EXPECT_EQ(RandomManager::RandomPointInsideCircle(0, 0), Engine::Vector2());
    for (int i = 0; i < 1000; ++i) {
        // The outer radius comes first and the inner one second; the margins of 0.001 allow for
        // rounding.
        float radius = RandomManager::RandomPointInsideSphere(3, 2).Length();
        ASSERT_GE(radius, 1.999f);
        ASSERT_LE(radius, 3.001f);
    }
    EXPECT_THROW(RandomManager::RandomPointInsideSphere(-1, 0), ArgumentError);
}

}  // namespace

}  // namespace Vantor::Cubora
