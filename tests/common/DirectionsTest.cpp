#include <gtest/gtest.h>

#include "common/DirectionExtension.h"
#include "common/Vector3iExtension.h"

namespace Vantor::Cubora {

namespace {

TEST(ChunkIndex, GoesThereAndBack) {
    EXPECT_EQ(Utils::XyzToIndex(5, 127, 9), 32601);
    EXPECT_EQ(Utils::ToV3i(32601), Vector3i(5, 127, 9));
    for (int32_t index = 0; index < 32768; ++index) ASSERT_EQ(Utils::ToIndex(Utils::ToV3i(index)), index);
    EXPECT_EQ(Utils::ToXz(255), Vector2i(15, 15));
    EXPECT_EQ(Utils::ToXz(256), Vector2i(16, 0));
    EXPECT_EQ(Utils::ToXz(uint8_t{255}), Vector2i(15, 15));
}

TEST(Directions, CrossProductsFollowTheTable) {
    using enum Direction;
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
}

}  // namespace

}  // namespace Vantor::Cubora
