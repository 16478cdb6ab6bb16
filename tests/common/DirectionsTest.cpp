/*
 * Checks the arithmetic of block positions and directions: packing a position into an index,
 * stepping and turning by direction, and rounding points to cells. Many expectations fix what
 * happens at a tie, an overflow or a missing answer, where a rewritten formula could differ
 * unnoticed. The functions keep no state, so the tests may run in any order.
 */
#include <gtest/gtest.h>

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "common/Vector3iExtension.h"

namespace Vantor::Cubora {

namespace {

TEST(ChunkIndex, GoesThereAndBack) {
    // The index is y * 256 + x * 16 + z: 127 * 256 + 5 * 16 + 9 = 32601. With y below 128 this
    // gives the 32768 values walked below.
    EXPECT_EQ(Utils::XyzToIndex(5, 127, 9), 32601);
    EXPECT_EQ(Utils::ToV3i(32601), Vector3i(5, 127, 9));
    for (int32_t index = 0; index < 32768; ++index) ASSERT_EQ(Utils::ToIndex(Utils::ToV3i(index)), index);
    EXPECT_EQ(Utils::ToXz(255), Vector2i(15, 15));
    // The wider overload does not wrap x at 16, so 256 gives x = 16 and z = 0.
    EXPECT_EQ(Utils::ToXz(256), Vector2i(16, 0));
    EXPECT_EQ(Utils::ToXz(uint8_t{255}), Vector2i(15, 15));
}

TEST(Directions, CrossProductsFollowTheTable) {
    using enum Direction;
    // Rows are the first argument and columns the second, both by the enum's numeric value, so
    // reordering Direction breaks the table. Swapping the arguments gives the opposite: South with
    // East is Up, East with South is Down.
    constexpr Direction Table[8][8] = {
        {None, Up, None, Down, West, East, None, None},      // South
        {Down, None, Up, None, South, North, None, None},    // East
        {None, Down, None, Up, East, West, None, None},      // North
        {Up, None, Down, None, North, South, None, None},    // West
        {East, North, West, South, None, None, None, None},  // Up
        {West, South, East, North, None, None, None, None},  // Down
        {None, None, None, None, None, None, None, None},   {None, None, None, None, None, None, None, None},
    };
    for (int a = 0; a < 8; ++a)
        for (int b = 0; b < 8; ++b)
            EXPECT_EQ(Cross(static_cast<Direction>(a), static_cast<Direction>(b)), Table[a][b]) << a << " × " << b;
}

TEST(Directions, StepOppositeAndNeighbours) {
    constexpr Direction Sides[] = {Direction::South, Direction::East, Direction::North,
                                   Direction::West,  Direction::Up,   Direction::Down};
    Vector3i place(3, 4, 5);
    for (Direction direction : Sides) {
        EXPECT_EQ(Shift(Shift(place, direction), Anti(direction)), place);
        EXPECT_TRUE(IsNeighbor(place, Shift(place, direction)));
        EXPECT_EQ(Utils::ToDirrection(Utils::ToV3i(direction)), direction);
    }
    EXPECT_EQ(Shift(place, Direction::None), place);
    EXPECT_EQ(Anti(Direction::Default), Direction::None);
    EXPECT_EQ(Shift(place, Direction::East), Vector3i(4, 4, 5));
    EXPECT_FALSE(IsNeighbor(place, place));
    EXPECT_FALSE(IsNeighbor({0, 0, 0}, {1, 1, 0}));
    EXPECT_FALSE(IsNeighbor({0, 0, 0}, {0, 2, 0}));
    // The distances add up to 2 * (2^31 - 1) + 3 = 2^32 + 1, which is 1 in 32 bits and would pass
    // for a single step.
    EXPECT_FALSE(IsNeighbor({0, 0, 0}, {INT32_MAX, INT32_MAX, 3})) << "though the sum wraps around to 1";
}

TEST(Directions, KnowTheirAxis) {
    for (Direction direction : All6()) {
        EXPECT_EQ(Dot(direction, Anti(direction)), -1);
        EXPECT_EQ(Abs(direction), Abs(Anti(direction)));
        // Abs picks the direction of the pair that points along the positive axis, hence the
        // product of 1.
        EXPECT_EQ(Dot(Utils::ToV3i(Abs(direction)), Vector3i::One), 1);
        EXPECT_EQ(Utils::ToLightTileDir(Utils::ToV3i(direction)), Anti(direction));
    }
}

TEST(Directions, OfLooksBreakTiesAlike) {
    using enum Direction;
    // Four directions ignore y and prefer z to x on a tie; six prefer x, then z, then y. A zero
    // look counts as negative on the preferred axis, which gives South and West.
    const std::tuple<Engine::Vector3, Direction, Direction> cases[] = {
        {{1, 1, 1}, North, East}, {{-1, 0, 1}, North, West}, {{1, 0, -1}, South, East}, {{0, 1, 1}, North, North},
        {{0, 2, 1}, North, Up},   {{-1, -2, 0}, West, Down}, {{0, 0, 0}, South, West}};
    for (auto [look, ofFour, ofSix] : cases)
        EXPECT_EQ(std::pair(ToDirection4(look), ToDirection6(look)), std::pair(ofFour, ofSix));
}

TEST(Points, BecomeCells) {
    // Halves go to the even neighbour: 0.5 to 0, 1.5 to 2, -2.5 to -2. The second argument below
    // decides halves instead, up for 1 and down for -1, and leaves 0.3 at 0.
    EXPECT_EQ(RoundToV3i({0.5f, 1.5f, -2.5f}), Vector3i(0, 2, -2));
    EXPECT_EQ(RoundToV3i({0.5f, 1.5f, 0.3f}, {1, -1, 1}), Vector3i(1, 1, 0));
    EXPECT_EQ(Utils::ToV2i(Engine::Vector3(-0.7f, 5, 1.9f)), Vector2i(0, 1));
}

TEST(Points, LieOnAWay) {
    const Engine::Vector3 from(0, 0, 1), to(4, 2, 1);
    EXPECT_EQ(GetIntermediateWithYValue(from, to, 1), Engine::Vector3(2, 1, 1));
    EXPECT_FALSE(GetIntermediateWithXValue(from, to, 5));
    // Both ends have z = 1, so no single point of the way can be chosen and the answer is empty.
    EXPECT_FALSE(GetIntermediateWithZValue(from, to, 1));
    EXPECT_TRUE(EqualTo(from, {0.09f, -0.09f, 1}));
    EXPECT_FALSE(EqualTo(from, {0, 0, 1.2f}));
}

}  // namespace

}  // namespace Vantor::Cubora
