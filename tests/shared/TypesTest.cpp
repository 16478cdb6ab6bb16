/*
 * Pins down the exact results of the enum, vector, maths and utility helpers, mostly at their
 * edges: ties in rounding, overflow, NaN, negative operands and malformed text. The tests are
 * independent of one another. Many expected values are written out as numbers, so a change in
 * rounding, hashing or packing shows up here even if the code stays consistent with itself.
 */
#include <gmock/gmock.h>

#include "shared/types/AccessMode.h"
#include "shared/types/CloneId.h"
#include "shared/types/ColorId.h"
#include "shared/types/EntityId.h"
#include "shared/types/ItemId.h"
#include "shared/types/PotionType.h"
#include "shared/types/SharedWorldSortType.h"
#include "shared/types/Vector3f.h"
#include "shared/types/Vector3iD.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "shared/util/Sequences.h"
#include "shared/util/Utils.h"

using namespace Vantor::Orbweave;

TEST(EnumNames, NamesAndValuesMatchBothWays) {
    EXPECT_EQ(NamesOf<ItemId>().Members().size(), 356u);
    EXPECT_EQ(NamesOf<EntityId>().Members().size(), 76u);
    EXPECT_EQ(static_cast<int>(ItemId::Iron_nugget), 452);
    EXPECT_EQ(NameOf(ItemId::Beetroot_item), "Beetroot_item");
    EXPECT_EQ(ParseEnum<ItemId>("NetherStar"), ItemId::NetherStar);
    EXPECT_EQ(ParseEnum<ColorId>("None"), static_cast<ColorId>(-1));
    EXPECT_EQ(ParseEnum<CloneId>("All"), static_cast<CloneId>(4294967295u));
    EXPECT_EQ(ToString(PotionType::None), "None");
    EXPECT_EQ(ValuesOf<PotionType>().front(), static_cast<PotionType>(100));
}

TEST(EnumNames, UnknownValuesPassAsDigitsThatFit) {
    // A value without a name gives an empty name, but ToString falls back to its digits, and
    // ParseEnum reads those back to the same value.
    EXPECT_EQ(NameOf(static_cast<EntityId>(55)), "");
    EXPECT_EQ(ToString(static_cast<EntityId>(55)), "55");
    EXPECT_EQ(ParseEnum<EntityId>("55"), static_cast<EntityId>(55));
    // Digits are refused if the enum cannot hold them, and names must match in case.
    EXPECT_EQ(ParseEnum<Direction>("256"), std::nullopt);
    EXPECT_EQ(ParseEnum<Direction>("north"), std::nullopt);
    EXPECT_EQ(ParseEnum<Direction>(""), std::nullopt);
}

TEST(EnumNames, FlagsCombine) {
    AccessMode set = AccessMode::Admin | AccessMode::Read;
    EXPECT_EQ(static_cast<int>(set), 10);
    EXPECT_TRUE(HasFlag(set, AccessMode::Read));
    EXPECT_FALSE(HasFlag(set, AccessMode::Write));
    // Clearing the bit 128 leaves the other 31 bits of All set.
    EXPECT_EQ(CloneId::All & ~CloneId::Ironholm, static_cast<CloneId>(4294967295u - 128));
}

TEST(Vectors, AreMadeFromFloats) {
    // Three floats round to the nearest integer, with halves going to the even one: 2.5 to 2, 3.5
    // to 4. Vector2i below cuts towards zero instead, so 2.9 becomes 2.
    EXPECT_EQ(Vector3i(2.5f, 3.5f, -2.5f), Vector3i(2, 4, -2));
    EXPECT_EQ(Vector2i(2.9f, -2.9f), Vector2i(2, -2));
    // The products 0.5, 1 and 1.5 round to 0, 1 and 2, while the integer division in the next
    // check cuts 1.5 down to 1.
    EXPECT_EQ(Vector3i(1, 2, 3) * 0.5f, Vector3i(0, 1, 2));
    EXPECT_EQ(Vector3i(1, 2, 3) / 2, Vector3i(0, 1, 2));
    // Values out of range stop at the nearest limit, and NaN becomes 0.
    EXPECT_EQ(Vector3i(1e20f, -1e20f, NAN), Vector3i(INT32_MAX, INT32_MIN, 0));
}

TEST(Vectors, WrapAroundInsteadOfOverflowing) {
    EXPECT_EQ(Vector3i::Undefined + Vector3i::One, Vector3i(INT32_MIN, INT32_MIN, INT32_MIN));
    EXPECT_EQ(-Vector2i(INT32_MIN, 1), Vector2i(INT32_MIN, -1));
    // 65536 squared is 2^32, which leaves 0 in 32 bits, so a long vector can look like one of no
    // length.
    EXPECT_EQ(Vector3i(65536, 0, 0).sqrMagnitude(), 0);
    EXPECT_EQ(Vector3i(3, 4, 12).magnitude(), 13);
    EXPECT_EQ(Vector3i(3, -4, 12).manhattan(), 19);
}

TEST(Vectors, HashAndPrintAsStored) {
    // Worked out: 397 ^ 2 = 399, 399 * 397 = 158403, and 158403 ^ 3 = 158400.
    EXPECT_EQ(Vector3i(1, 2, 3).GetHashCode(), (((1 * 397) ^ 2) * 397) ^ 3);
    EXPECT_EQ(Vector2i(5, 3).GetHashCode(), 5 ^ 12);
    // Swapping x and z gives the same hash, so equality has to tell such chunks apart.
    EXPECT_EQ(Chunk2i(16, 32, 0).GetHashCode(), Chunk2i(32, 16, 0).GetHashCode());
    EXPECT_NE(Chunk2i(16, 32, 0), Chunk2i(32, 16, 0));
    // Zero and minus zero hash differently although they compare equal as floats, and a NaN vector
    // equals itself, which a plain float comparison would deny.
    EXPECT_NE(Vector3f(0.0f, 0, 0).GetHashCode(), Vector3f(-0.0f, 0, 0).GetHashCode());
    EXPECT_EQ(Vector3f(NAN, 1, 2), Vector3f(NAN, 1, 2));
    EXPECT_EQ(Vector3i(1, -2, 3).ToString(), "[1,-2,3]");
    EXPECT_EQ(Chunk2i(48, -64, 1).ToString(), "[48,0,-64,1]");
    EXPECT_EQ(Vector3iD({1, 2, 3}, 0).ToString(), "[[1,2,3],0]");
    // One decimal is printed; -2.25 lies exactly between two and goes to the even digit, -2.2.
    EXPECT_EQ(Vector3f(1, -2.25f, 0.04f).ToString(), "(1.0, -2.2, 0.0)");
}

TEST(Vectors, DirectionTables) {
    EXPECT_EQ(Vector3i::Directions27[8], Vector3i::Up);
    EXPECT_EQ(Vector3i::Directions27[17], Vector3i::Down);
    std::unordered_set<Vector3i> all(Vector3i::Directions27.begin(), Vector3i::Directions27.end());
    // The set drops duplicates, so this proves 26 different neighbours, and the next check that
    // the centre is not among them.
    EXPECT_EQ(all.size(), 26u);
    EXPECT_FALSE(all.contains(Vector3i::Zero));
    EXPECT_EQ(Vector3i::Directions8xzCircle10[3], Vector3i(7, 0, -7));
}

TEST(Vectors, PositionsWithDimension) {
    Vector3iD sum = Vector3i(1, 1, 1) + Vector3iD({2, 2, 2}, 1);
    EXPECT_EQ(sum, Vector3iD({3, 3, 3}, 1));
    EXPECT_TRUE(sum.DimIsSet);
    EXPECT_TRUE((Vector3iD(Vector3i::One) + Vector3i::One).DimIsSet);
    EXPECT_THROW(Vector3iD({1, 1, 1}, 1) + Vector3iD({1, 1, 1}, 0), InvalidOperationError);
    // The chunk is taken off x and z only: -3 + 16 = 13 and 40 - 32 = 8, while the height stays
    // 70.
    EXPECT_EQ(Vector3iD({-3, 70, 40}, 1) - Chunk2i(-16, 32, 1), Vector3iD({13, 70, 8}, 1));
    EXPECT_EQ(Vector3iD({5, 5, 5}, 1) - Vector3i(1, 1, 1), Vector3iD({4, 4, 4}, 1));
}

TEST(MathHelper, RoundsFloorsAndWraps) {
    for (auto [value, expected] : {std::pair{0.5f, 0}, {1.5f, 2}, {-0.5f, 0}, {-3.5f, -4}, {2.4999f, 2}, {-7.6f, -8}})
        EXPECT_EQ(MathHelper::RoundToInt(value), expected) << value;
    EXPECT_EQ(MathHelper::Floor(-0.0001f), -1);
    EXPECT_EQ(MathHelper::Floor(-3.0f), -3);
    EXPECT_EQ(MathHelper::Floor(-1e30f), INT32_MIN);
    EXPECT_EQ(MathHelper::Floor(-0.5), -1);
    // The result takes the sign of the divisor: -17 leaves -1, and adding 16 gives 15.
    EXPECT_EQ(MathHelper::Mod(-17, 16), 15);
    EXPECT_EQ(MathHelper::Mod(-1.5f, 16), 14.5f);
    EXPECT_THROW(MathHelper::Clamp(1, 2, 0), ArgumentError);
}

TEST(Utils, TurnsVectorsIntoDirections) {
    EXPECT_EQ(Utils::ToDirrection({0, 5, 0}), Direction::Up);
    // x and z are equally long here, and the tie goes to South.
    EXPECT_EQ(Utils::ToDirrection({1, 0, 1}), Direction::South);
    EXPECT_EQ(Utils::ToDirrection({-9, 0, 0}), Direction::West);
    EXPECT_EQ(Utils::ToOpposite(Direction::Default), Direction::South);
    EXPECT_EQ(Utils::ToOpposite(Direction::South), Direction::North);
}

TEST(Utils, PacksLongsAndKnowsCircuitBlocks) {
    // The first number fills the upper 32 bits and the second the lower ones as raw bits:
    // 4294967296 + 4294967295. The -1 must not spill into the upper half.
    EXPECT_EQ(Utils::MakeLong(1, -1), 8589934591);
    EXPECT_THAT(Utils::LongToDoubleInt(8589934591), testing::ElementsAre(1, -1));
    int count = 0;
    for (int id = 0; id < 256; ++id) count += Utils::IsRedstoneItemId(static_cast<uint8_t>(id));
    EXPECT_EQ(count, 40);
    EXPECT_TRUE(Utils::IsRedstoneItemId(250));
    EXPECT_FALSE(Utils::IsRedstoneItemId(34));
}

TEST(Utils, RepeatsElements) {
    EXPECT_THAT(Utils::AsArray(std::string("a"), 2), testing::ElementsAre("a", "a"));
    EXPECT_TRUE(Utils::RepN(7, -1).empty());
}

TEST(Utils, RefusesBytesThatAreNoText) {
    EXPECT_EQ(Utils::UTF8Decode(Utils::UTF8Encode("h\u00e9\u20ac\U0001F600")), "h\u00e9\u20ac\U0001F600");
    // In turn: a lone continuation byte, a missing one, an overlong form, a surrogate, a code
    // point above U+10FFFF, a cut sequence, and a byte that UTF-8 never uses.
    for (std::string_view bad : {"\x80", "\xC3", "\xC0\x80", "\xED\xA0\x80", "\xF4\x90\x80\x80", "\xE2\x82", "a\xFF"})
        EXPECT_FALSE(Utils::IsUTF8(bad));
}
