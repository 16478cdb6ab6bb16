#include <algorithm>

#include "native/mesh/Pen.h"

// Water, lava and fire: their pictures move, so their texture coordinates don't lie in the atlas. The materials show
// both sides of them.
namespace Vantor::NativePlugin::Meshing {
namespace {

using enum Direction;

constexpr float SurfaceDrop = 0.075f;  ///< how far a surface stays below its cell's height
constexpr float LiquidTile = 0.5f;     ///< of the liquid's texture, which scrolls towards lower u
constexpr float FireFrame = 0.25f;     ///< the width of a frame; its height is for the material to scale

bool IsSameLiquid(const Pen& pen, Step step) {
    const BlockData& other = pen.Neighbour(step);
    return other._itemId == pen.Cell()._itemId && !((other._stateData ^ pen.Cell()._stateData) & 1);
}

/// The surface at the corners of the cell, by x and z: each is that of the highest of the four cells that meet there,
/// so that they agree.
void FindSurface(const Pen& pen, float (&corners)[2][2]) {
    float heights[3][3];
    for (int x = -1; x <= 1; x++)
        for (int z = -1; z <= 1; z++)
            heights[x + 1][z + 1] = !IsSameLiquid(pen, {x, 0, z})  ? 0
                                    : IsSameLiquid(pen, {x, 1, z}) ? 1 + SurfaceDrop
                                                                   : pen.Neighbour({x, 0, z}).Height();
    for (int x = 0; x < 2; x++)
        for (int z = 0; z < 2; z++)
            corners[x][z] = std::max({heights[x][z], heights[x][z + 1], heights[x + 1][z], heights[x + 1][z + 1],
                                      SurfaceDrop + 0.01f}) -
                            SurfaceDrop;
}

/// Away from the higher corners; no direction when the surface is level.
Step FlowOf(const float (&height)[2][2]) {
    float top = std::max({height[0][0], height[0][1], height[1][0], height[1][1]});
    int east = 0, north = 0;
    for (int x = 0; x < 2; x++)
        for (int z = 0; z < 2; z++)
            if (height[x][z] >= top) east += 2 * x - 1, north += 2 * z - 1;
    auto sign = [](int v) { return (v > 0) - (v < 0); };
    return {-sign(east), 0, -sign(north)};
}

}  // namespace

void DrawLiquid(Pen& pen) {
    const bool isSurface = !IsSameLiquid(pen, StepOf(Up));
    uint8_t open = 0;
    for (Direction side : {South, East, North, West, Down})
        if (!IsSameLiquid(pen, StepOf(side)) && !pen.IsHidden(side)) open |= SideBit(side);
    if (!isSurface && !open) return;

    const bool isPlanned = pen.Cell().IsBlueprint();
    const SubmeshID still = pen.Layer(), flowing = isPlanned ? still : SubmeshID(int(still) + 1);
    float height[2][2] = {{1, 1}, {1, 1}};
    if (isSurface) {
        FindSurface(pen, height);
        const Step flow = FlowOf(height);
        const bool isStill = flow == Step{};
        const float share = flow.x && flow.z ? 0.5f : 1;
        const float ux = isStill ? 0 : -share * float(flow.x), uz = isStill ? 1 : -share * float(flow.z);
        Vec points[4];
        Uv uvs[4];
        for (int i = 0; i < 4; i++) {
            const Step c = CornerOf(int(Up), i);
            points[i] = {float(c.x), height[c.x][c.z], float(c.z)};
            const float x = float(c.x) - 0.5f, z = float(c.z) - 0.5f;
            uvs[i] = {LiquidTile * (0.5f + ux * x + uz * z), LiquidTile * (0.5f + uz * x - ux * z)};
        }
        pen.UseLayer(isStill ? still : flowing);
        pen.DrawQuad(points, Up, uvs, Seen::Outside);
    }

    pen.UseLayer(flowing);
    for (Direction side : {South, East, North, West, Down}) {
        if (!(open & SideBit(side))) continue;
        // Glass and the like have a surface of their own in the same place.
        const bool isFree = pen.Neighbour(side).ItemId() == ItemId::Air;
        const float back = isFree ? 0 : 0.002f;
        const Step out = StepOf(side);
        Vec points[4];
        Uv uvs[4];
        for (int i = 0; i < 4; i++) {
            const Step c = CornerOf(int(side), i);
            points[i] = {float(c.x) - back * float(out.x), c.y ? height[c.x][c.z] : -back * float(out.y),
                         float(c.z) - back * float(out.z)};
            uvs[i] = {LiquidTile * (side == Down ? float(c.z) : points[i].y), LiquidTile * float(CornerRight[i])};
        }
        pen.DrawQuad(points, side, uvs, Seen::Outside);
    }
}

void DrawFire(Pen& pen) {
    auto isFree = [&](Direction side) {
        const ItemId id = pen.Neighbour(side).ItemId();
        return id == ItemId::Air || id == ItemId::Fire;
    };
    auto burns = [&](Direction side) { return !isFree(side) && pen.KindOf(pen.Neighbour(side)).burns; };
    constexpr float Left = 0.002f, Right = FireFrame - Left, Bottom = Left / FireFrame, Top = 1 - Bottom;
    constexpr Uv Frame[4] = {{Left, Bottom}, {Left, Top}, {Right, Top}, {Right, Bottom}};
    auto draw = [&](const Turn& turn, const Vec(&own)[4]) {
        Vec points[4];
        for (int i = 0; i < 4; i++) points[i] = turn.Of(own[i]);
        pen.DrawQuad(points, None, Frame, Seen::Outside);
    };

    // On the floor flames stand on all sides, elsewhere at what burns; they lean towards the middle.
    const bool isOnFloor = !isFree(Down);
    bool stands = isOnFloor;
    for (Direction side : {North, South, East, West}) {
        stands = stands || !isFree(side);
        if (!isOnFloor && !burns(side)) continue;
        const Turn turn = Facing(side);
        draw(turn, {{0, 0, 0.05f}, {0, 1, 0.4f}, {1, 1, 0.4f}, {1, 0, 0.05f}});
        draw(turn, {{0, 0, 0.15f}, {0, 1, 0.25f}, {1, 1, 0.25f}, {1, 0, 0.15f}});
    }
    if (stands || isFree(Up)) return;
    draw({}, {{0, 0.95f, 0}, {0, 0.65f, 1}, {1, 0.65f, 1}, {1, 0.95f, 0}});
    draw({}, {{0, 0.65f, 0}, {0, 0.95f, 1}, {1, 0.95f, 1}, {1, 0.65f, 0}});
}

}  // namespace Vantor::NativePlugin::Meshing
