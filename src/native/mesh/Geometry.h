#pragma once
#include <array>
#include <cstdint>

#include "shared/types/Direction.h"

/// Directions, the corners of faces, and how a block described facing south is turned into the world.
namespace Vantor::NativePlugin::Meshing {

using Orbweave::Direction;

inline constexpr int Sides = 6;  ///< South to Down

struct Vec {
    float x = 0, y = 0, z = 0;
    constexpr bool operator==(const Vec&) const = default;
};

struct Step {
    int x = 0, y = 0, z = 0;
    constexpr Step operator-() const { return {-x, -y, -z}; }
    constexpr bool operator==(const Step&) const = default;
};

inline constexpr std::array<Step, 8> Steps = {
    {{0, 0, -1}, {1, 0, 0}, {0, 0, 1}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {}, {}}};

constexpr Step StepOf(Direction d) {
    return Steps[int(d) & 7];
}
constexpr bool IsHorizontal(Direction d) {
    return int(d) < 4;
}
constexpr bool IsSide(Direction d) {
    return int(d) < Sides;
}
constexpr Direction Opposite(Direction d) {
    return IsHorizontal(d) ? Direction((int(d) + 2) & 3) : IsSide(d) ? Direction(9 - int(d)) : d;
}
constexpr Direction DirectionOf(Step step) {
    for (int d = 0; d < Sides; d++)
        if (Steps[d] == step) return Direction(d);
    return Direction::None;
}
constexpr Step Cross(Step a, Step b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

/// A face as its viewer outside sees it: which way is right and which way is up.
struct Frame {
    Step right, up;
};
inline constexpr std::array<Frame, Sides> Frames = {{{{1, 0, 0}, {0, 1, 0}},
                                                     {{0, 0, 1}, {0, 1, 0}},
                                                     {{-1, 0, 0}, {0, 1, 0}},
                                                     {{0, 0, -1}, {0, 1, 0}},
                                                     {{1, 0, 0}, {0, 0, 1}},
                                                     {{-1, 0, 0}, {0, 0, 1}}}};

/// Corners run lower left, upper left, upper right, lower right: clockwise for the viewer outside.
inline constexpr int CornerRight[4] = {0, 0, 1, 1}, CornerUp[4] = {0, 1, 1, 0};

/// The corner of a unit cell, each axis 0 or 1.
constexpr Step CornerOf(int side, int corner) {
    auto [right, up] = Frames[side];
    Step out = Steps[side];
    int r = 2 * CornerRight[corner] - 1, u = 2 * CornerUp[corner] - 1;
    return {(1 + out.x + r * right.x + u * up.x) / 2, (1 + out.y + r * right.y + u * up.y) / 2,
            (1 + out.z + r * right.z + u * up.z) / 2};
}

/// Where a block's own east, up and north point in the world.
struct Turn {
    Step east{1, 0, 0}, up{0, 1, 0}, north{0, 0, 1};

    constexpr Turn() = default;
    constexpr Turn(Direction upTo, Direction northTo)
        : east(Cross(StepOf(upTo), StepOf(northTo))), up(StepOf(upTo)), north(StepOf(northTo)) {}

    constexpr Step Of(Step s) const {
        return {s.x * east.x + s.y * up.x + s.z * north.x, s.x * east.y + s.y * up.y + s.z * north.y,
                s.x * east.z + s.y * up.z + s.z * north.z};
    }
    constexpr Direction Of(Direction own) const { return IsSide(own) ? DirectionOf(Of(StepOf(own))) : own; }
    /// A point inside the cell, 0-1 on each axis.
    constexpr Vec Of(Vec p) const {
        float x = p.x - 0.5f, y = p.y - 0.5f, z = p.z - 0.5f;
        return {x * east.x + y * up.x + z * north.x + 0.5f, x * east.y + y * up.y + z * north.y + 0.5f,
                x * east.z + y * up.z + z * north.z + 0.5f};
    }
};

/// A block that faces `face`: its south side looks there. Anything but a side reads as south.
constexpr Turn Facing(Direction face) {
    if (face == Direction::Up) return {Direction::North, Direction::Down};
    if (face == Direction::Down) return {Direction::South, Direction::Up};
    return {Direction::Up, IsHorizontal(face) ? Opposite(face) : Direction::North};
}

/// A block that is fixed with its underside to the neighbour at `support`; on floor and ceiling it faces `face`.
constexpr Turn FixedTo(Direction support, Direction face) {
    if (IsHorizontal(support)) return {Opposite(support), Direction::Up};
    Direction north = IsHorizontal(face) ? Opposite(face) : Direction::North;
    return {support == Direction::Up ? Direction::Down : Direction::Up, north};
}

/// For a block turned by its face direction: which of its own sides a world side shows, and which corner of that
/// side's tile lies at each corner.
struct ShownSide {
    uint8_t side = 0;
    uint8_t corner[4] = {0, 1, 2, 3};
};
inline constexpr auto ShownSides = [] {
    std::array<std::array<ShownSide, Sides>, 8> table;
    for (int face = 0; face < 8; face++) {
        Turn turn = Facing(Direction(face));
        for (int own = 0; own < Sides; own++) {
            ShownSide& shown = table[face][int(turn.Of(Direction(own)))];
            shown.side = uint8_t(own);
            int world = int(turn.Of(Direction(own)));
            for (int i = 0; i < 4; i++)
                for (int k = 0; k < 4; k++) {
                    Step c = CornerOf(own, k);
                    Step t = turn.Of(Step{2 * c.x - 1, 2 * c.y - 1, 2 * c.z - 1});
                    if (Step{(t.x + 1) / 2, (t.y + 1) / 2, (t.z + 1) / 2} == CornerOf(world, i))
                        shown.corner[i] = uint8_t(k);
                }
        }
    }
    return table;
}();

}  // namespace Vantor::NativePlugin::Meshing
