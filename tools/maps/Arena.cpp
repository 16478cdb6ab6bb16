/*
 * Paints a walled snow field for two teams into the loaded world and records where players and
 * drops go. PaintArena puts the middle on the ground, then draws through two brushes that share
 * it, the second half a turn round, so that one set of coordinates makes both sides. The snow has
 * to go down before the halves, because they replace parts of it at y -1 with ice and wool. In all
 * coordinates y 0 is the first cell above the ground.
 */
#include "Brush.h"
#include "Maps.h"
#include "frame/records/GameData.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

constexpr int HalfLength = 36, HalfWidth = 24, WallHeight = 6, Spruce = 1;

bool IsInside(int x, int z) {
    return std::abs(x) < HalfWidth && std::abs(z) < HalfLength;
}

void CoverWithSnow(Brush& brush) {
    constexpr int Farthest = 70;
    for (int x = -Farthest; x <= Farthest; x++)
        for (int z = -Farthest; z <= Farthest; z++) {
            if (IsInside(x, z)) {
                brush.Set(x, -1, z, ItemId::Snow_Block);
                continue;
            }
            // Hills hide where the map ends.
            const int outside = std::max(std::abs(x) - HalfWidth, std::abs(z) - HalfLength);
            const float waves = 2 * std::sin(float(x) * 0.21f) + 2 * std::cos(float(z) * 0.17f);
            // Up to 2 cells outside, the land stays level. Farther out the slope climbs 0.7 per
            // cell until it is capped at 12, from 18 cells on, and the waves add or take up to 4.
            // With 10 cells outside and waves of -1.5 the height is int(7 - 1.5) = 5: dirt at y 0
            // to 4, whose top cell then turns to snow.
            const int height = outside < 3 ? 0 : int(std::min(float(outside) * 0.7f, 12.0f) + waves);
            for (int y = 0; y < height; y++) brush.Set(x, y, z, ItemId::Dirt);
            // A negative height counts as 0, which puts the snow at y -1, in place of the ground.
            brush.Set(x, std::max(height, 0) - 1, z, ItemId::Snow_Block);
            // The height, 6 to 8, takes a second number with the arguments swapped: the one that
            // passed the test is below 0.012 and would make every tree 6 high.
            if (outside > 4 && Brush::Dice(x, z) < 0.012f)
                brush.Tree(x, std::max(height, 0), z, 6 + int(Brush::Dice(z, x) * 3), Spruce);
        }
}

void BuildWall(Brush& brush) {
    brush.Walls({-HalfWidth, 0, -HalfLength}, {HalfWidth, WallHeight - 1, HalfLength}, ItemId::Packed_Ice);
    for (int x = -HalfWidth; x <= HalfWidth; x += 2)
        for (int z : {-HalfLength, HalfLength}) brush.Set(x, WallHeight, z, ItemId::Snow_Block);
    for (int z = -HalfLength; z <= HalfLength; z += 2)
        for (int x : {-HalfWidth, HalfWidth}) brush.Set(x, WallHeight, z, ItemId::Snow_Block);
}

// One half of the field; the other is the same after half a turn.
void BuildHalf(Brush& brush, int colour) {
    // A fort with a gallery to throw from, and its flag.
    brush.Walls({-9, 0, -34}, {9, 3, -25}, ItemId::Wood, Spruce);
    brush.Box({-1, 0, -25}, {1, 2, -25}, ItemId::Air);
    for (int x : {-7, -4, 4, 7}) brush.Box({x, 1, -25}, {x, 1, -25}, ItemId::Air);
    for (int x : {-9, 9}) brush.Box({x, 0, -30}, {x, 1, -29}, ItemId::Air);
    brush.Box({-9, 3, -34}, {9, 3, -31}, ItemId::Wooden_Planks, Spruce);
    // The last step stands at z -30 and reaches y 3, level with the gallery floor that begins at
    // -31.
    for (int step = 0; step < 4; step++)
        brush.Box({6, 0, -27 - step}, {8, step, -27 - step}, ItemId::Wooden_Planks, Spruce);
    for (int x = -9; x <= 9; x += 2) brush.Set(x, 4, -31, ItemId::Snow_Block);
    brush.Box({0, 4, -33}, {0, 9, -33}, ItemId::Oak_Fence, Spruce);
    brush.Box({1, 7, -33}, {4, 9, -33}, ItemId::Wool, colour);
    brush.Box({-3, -1, -30}, {3, -1, -27}, ItemId::Wool, colour);

    // Walls of snow to duck behind.
    struct Cover {
        Vector3i From, To;
    };
    constexpr Cover Covers[] = {
        {{-15, 0, -19}, {-11, 1, -19}}, {{11, 0, -19}, {15, 1, -19}}, {{-3, 0, -17}, {3, 0, -17}},
        {{-20, 0, -10}, {-20, 2, -6}},  {{-9, 0, -11}, {-6, 1, -11}}, {{7, 0, -12}, {7, 1, -8}},
        {{14, 0, -9}, {18, 1, -9}},     {{-14, 0, -3}, {-12, 2, -1}}, {{19, 0, -3}, {20, 1, 0}},
    };
    for (const Cover& cover : Covers) brush.Box(cover.From, cover.To, ItemId::Snow_Block);
    for (int x : {-16, 17}) brush.Tree(x, 0, -14, 6, Spruce);
    for (int x : {-22, 22}) {
        brush.Box({x, 0, -22}, {x, 1, -22}, ItemId::Oak_Fence, Spruce);
        brush.Set(x, 2, -22, ItemId::Glowstone);
    }
    // Half of a frozen pond with a bridge.
    for (int x = -8; x <= 8; x++)
        for (int z = -6; z <= 0; z++)
            if (x * x + 2 * z * z < 64) brush.Set(x, -1, z, ItemId::Ice);
    brush.Box({-1, 1, -3}, {1, 1, 0}, ItemId::Wooden_Planks, Spruce);
    brush.Box({-1, 0, -5}, {1, 0, -4}, ItemId::Wooden_Planks, Spruce);
}

}  // namespace

void Maps::PaintArena() {
    WorldData& world = IServiceLocator::Current().GameData()->WorldData;
    Vector3i& middle = world.WorldSpawnPosition;
    // Masking with 15 gives the column within the chunk for negative places too: -3 becomes 13.
    middle.y = IServiceLocator::Current().World()->GetChunk(middle)->GetHeight(middle.x & 15, middle.z & 15) + 1;
    Brush brush(middle), opposite(middle, 2);
    CoverWithSnow(brush);
    BuildWall(brush);
    BuildHalf(brush, 11);
    BuildHalf(opposite, 14);
    world.TeamSpawnPoints = {{Team::Team_1, brush.PlaceOf(0, 0, -28)}, {Team::Team_2, opposite.PlaceOf(0, 0, -28)}};
    // middle refers to the stored spawn itself, while both brushes hold copies, so raising it does
    // not move the drop points below.
    middle.y += 2;  // on the bridge
    world.DropPoints.clear();
    const auto drop = [&](Brush& side, Team team, Vector3i place) {
        world.DropPoints.push_back({team, side.PlaceOf(place.x, place.y, place.z)});
    };
    drop(brush, Team::None, {0, 2, 0});
    drop(brush, Team::Team_1, {-6, 0, -28});
    drop(opposite, Team::Team_2, {-6, 0, -28});
    for (Vector3i place : {Vector3i(-17, 0, -8), Vector3i(16, 0, -11)}) {
        drop(brush, Team::None, place);
        drop(opposite, Team::None, place);
    }
}

}  // namespace Vantor::Cubora
