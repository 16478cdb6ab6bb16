/*
 * Checks the face masks of chunk sections and the filter that marks the sections an eye may see.
 * The masks are compared with a plain flood fill, and the filter with rays walked through the same
 * blocks. A mask has one bit for each pair of faces joined by air, and the filter marks a seen
 * section by making its mask negative. Masks are ordered by x, then z, then section, eight to a
 * column.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "support/TestColumns.h"

using namespace Tests;
using namespace Vantor::Orbweave;

namespace {

// The tables hold default values, which is enough here because only the visibility mask is looked
// at. They are static since MeshTables is given bare pointers.
const MeshTables& SightTables() {
    static std::vector<Configuration> blocks(Configuration::Count);
    static std::vector<FaceConfiguration> boxes(FaceConfiguration::Count);
    static std::vector<float> coordinates(414 * 12);
    static std::vector<uint16_t> remap(65536);
    static const MeshTables tables{blocks.data(), boxes.data(), coordinates.data(), remap.data()};
    return tables;
}

constexpr BlockData Stone{ItemId::Stone};
constexpr int Faces = 6;
// Numbers the pairs with a <= b from 0 to 20: (0, 5) is 5, (1, 1) is 6 + 1 - 1 = 6 and (5, 5) is
// 30 + 5 - 15 = 20. The caller must put the smaller face first.
constexpr int BitOf(int a, int b) {
    return 6 * a + b - a * (a + 1) / 2;
}

// Back, front, left, right, bottom, top.
std::array<bool, Faces> FacesTouched(int x, int y, int z) {
    return {z == 0, z == 15, x == 0, x == 15, y == 0, y == 15};
}

// Floods each separate pocket of air once, notes which faces it reaches and joins all of those
// with each other. Pockets add to the same mask but do not join faces across one another.
int JoinedByFlooding(TestColumns& world, int section) {
    bool seen[16][16][16] = {};
    int joined = 0;
    for (int start = 0; start < 4096; start++) {
        std::vector<std::array<int, 3>> places{{start / 256, start / 16 % 16, start % 16}};
        std::array<bool, Faces> touched{};
        auto visit = [&](int x, int y, int z) {
            if (x < 0 || y < 0 || z < 0 || x > 15 || y > 15 || z > 15 || seen[x][y][z] ||
                world.At(x, 16 * section + y, z)._itemId)
                return false;
            // Marks the cell as it is accepted, so no cell enters the list twice.
            return seen[x][y][z] = true;
        };
        if (!visit(places[0][0], places[0][1], places[0][2])) continue;
        // The list grows while it is walked, so the loop uses an index and copies each place;
        // push_back may move the elements.
        for (size_t i = 0; i < places.size(); i++) {
            const auto [x, y, z] = places[i];
            const auto faces = FacesTouched(x, y, z);
            for (size_t f = 0; f < Faces; f++) touched[f] = touched[f] || faces[f];
            for (auto [dx, dy, dz] : {std::array{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}})
                if (visit(x + dx, y + dy, z + dz)) places.push_back({x + dx, y + dy, z + dz});
        }
        // A face also pairs with itself: a pocket that touches only the left face sets bit 12 + 2
        // - 3 = 11.
        for (int a = 0; a < Faces; a++)
            for (int b = a; b < Faces; b++)
                if (touched[size_t(a)] && touched[size_t(b)]) joined |= 1 << BitOf(a, b);
    }
    return joined;
}

}  // namespace

TEST(Visibility, MaskTellsWhichFacesAirJoins) {
    std::mt19937 random(5);
    // The share is the chance of stone. Near two thirds stone, air is about to break up into
    // separate pockets, so masks there are neither full nor empty throughout.
    for (double share : {0.0, 0.3, 0.6, 0.66, 0.7, 0.75, 0.85, 1.0}) {
        TestColumns world;
        for (int x = 0; x < 16; x++)
            for (int y = 0; y < 128; y++)
                for (int z = 0; z < 16; z++)
                    if (std::bernoulli_distribution(share)(random)) world.At(x, y, z) = Stone;
        for (int section = 0; section < 8; section++)
            EXPECT_EQ(BlockMesh::Make(world.Request(SightTables(), 0, 0, section)).visibility,
                      JoinedByFlooding(world, section))
                << share;
    }
}

// Looks along many lines from an eye in the middle: whatever a line meets must have stayed visible.
TEST(Visibility, FilterNeverHidesWhatTheEyeSees) {
    constexpr int Side = 5, Size = 16 * Side;
    std::mt19937 random(6);
    int hidden = 0;
    for (int round = 0; round < 4; round++) {
        TestColumns world(Side);
        // Hills over caves
        for (int x = 0; x < Size; x++)
            for (int z = 0; z < Size; z++) {
                // The surface stays between 36 and 84, which leaves open air in the upper
                // sections.
                const int top = 60 + int(14 * std::sin(x * 0.13 + round) + 10 * std::cos(z * 0.17));
                for (int y = 0; y <= top; y++) {
                    const double cave = std::sin(x * 0.3 + round) + std::sin(y * 0.35) + std::sin(z * 0.28 - round);
                    if (cave < 1.2) world.At(x, y, z) = Stone;
                }
            }
        std::vector<int32_t> masks;
        for (int x = 0; x < Side; x++)
            for (int z = 0; z < Side; z++)
                for (int s = 0; s < 8; s++)
                    masks.push_back(BlockMesh::Make(world.Request(SightTables(), x, z, s)).visibility);
        for (int look = 0; look < 40; look++) {
            // The eye is in the middle column at a height from 5 to 139.9, so it can be above the
            // blocks, and the section passed to the filter can be 8, one past the last.
            const double eye[3] = {32 + random() % 160 / 10.0, 5 + random() % 1350 / 10.0, 32 + random() % 160 / 10.0};
            auto isOpen = [&](const double* p) {
                return p[1] >= 128 || !world.At(int(p[0]), int(p[1]), int(p[2]))._itemId;
            };
            if (!isOpen(eye)) continue;
            // The filter writes into the masks, so each look needs a fresh copy.
            std::vector<int32_t> seen = masks;
            ASSERT_EQ(Plugin::ChunkletVisibilityFilter(0, seen.data(), Side, int(eye[1]) / 16), 0);
            // Counts the sections left unmarked. Without this count, a filter that marks
            // everything would pass.
            for (int32_t mask : seen) hidden += mask >= 0;
            for (int ray = 0; ray < 300; ray++) {
                // Three independent normal values give a direction with no favoured side.
                std::normal_distribution<double> normal;
                double step[3] = {normal(random), normal(random), normal(random)};
                // Scales each step to a twentieth of a block, so a ray seldom slips past a corner.
                const double length = std::hypot(step[0], step[1], step[2]) * 20;
                double p[3] = {eye[0], eye[1], eye[2]};
                for (;;) {
                    for (int i = 0; i < 3; i++) p[i] += step[i] / length;
                    if (p[0] < 0 || p[2] < 0 || p[1] < 0 || p[0] >= Size || p[2] >= Size || p[1] > 140) break;
                    // No section exists up here, but the ray may still come down into one.
                    if (p[1] >= 128) continue;
                    // For the point (40, 70, 20) this is (2 * 5 + 1) * 8 + 4 = 92.
                    const int section = (int(p[0]) / 16 * Side + int(p[2]) / 16) * 8 + int(p[1]) / 16;
                    // Comes before the test for stone, because the section holding the block that
                    // stops the ray must be visible too.
                    ASSERT_LT(seen[size_t(section)], 0) << "eye at " << eye[0] << ", " << eye[1] << ", " << eye[2];
                    if (!isOpen(p)) break;
                }
            }
        }
    }
    EXPECT_GT(hidden, 1000);
}

TEST(Visibility, FilterStopsAtWallsAndLooksThroughUnknownColumns) {
    // All 21 pairs of faces are joined.
    constexpr int Open = (1 << 21) - 1;
    auto filter = [](std::vector<int32_t> masks, int side, int start) {
        Plugin::ChunkletVisibilityFilter(0, masks.data(), side, start);
        return masks;
    };
    // Three columns a side; the sections around the eye's own are solid.
    std::vector<int32_t> masks(3 * 3 * 8, Open);
    auto at = [](int x, int z, int s) { return size_t((x * 3 + z) * 8 + s); };
    for (int x = 0; x < 3; x++)
        for (int z = 0; z < 3; z++)
            for (int s = 2; s <= 4; s++) masks[at(x, z, s)] = 0;
    masks[at(1, 1, 3)] = Open;
    const auto seen = filter(masks, 3, 3);
    // The eye's own section and its six direct neighbours are seen; the neighbours are solid, so
    // sight ends in them.
    EXPECT_EQ(std::count_if(seen.begin(), seen.end(), [](int32_t m) { return m < 0; }), 7);
    // Bits 24 to 29 tell through which faces a section was entered, in the order of FacesTouched,
    // where bottom is 4.
    EXPECT_EQ(seen[at(1, 1, 4)] >> 24 & 63, 1 << 4) << "entered from below";

    // A row of columns without any mask may be anything, so what lies behind it counts as seen.
    std::vector<int32_t> gap(5 * 5 * 8, Open);
    for (int z = 0; z < 5; z++)
        for (int s = 0; s < 8; s++) gap[size_t((3 * 5 + z) * 8 + s)] = 0;
    EXPECT_LT(filter(gap, 5, 3)[size_t((4 * 5 + 2) * 8 + 3)], 0);

    EXPECT_EQ(Plugin::ChunkletVisibilityFilter(0, nullptr, 5, 0), -1);
    int32_t one[8] = {};
    // A start far above the column is accepted, and the top section then counts as seen.
    EXPECT_EQ(Plugin::ChunkletVisibilityFilter(1, one, 1, 99), 0);
    EXPECT_LT(one[7], 0);
    EXPECT_EQ(Plugin::ChunkletVisibilityFilter(0, one, 0, 0), -1);
}
