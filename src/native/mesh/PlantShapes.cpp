/*
 * Draws plants and flat hangings as thin sheets, and cocoa and flower pots with boxes as well.
 * DrawPlant picks a helper by the shape of the cell's kind; other shapes draw nothing. The helpers
 * set up points in a unit cell, turn them where the shape has a direction, and pass them to the
 * pen, which must already stand on the cell through Begin.
 */
#include "native/mesh/Pen.h"

// Plants and what hangs flat on a wall.
namespace Vantor::NativePlugin::Meshing {
namespace {

using enum Direction;

/// Two sheets through the diagonals of the cell.
void DrawCrossed(Pen& pen, float foot, float height) {
    const float tip = foot + height;
    // Neither sheet looks to a side, so None lights it with the cell's own light. The whole tile
    // is squeezed into the height.
    pen.DrawQuad({{0, foot, 0}, {0, tip, 0}, {1, tip, 1}, {1, foot, 1}}, None, 0, {}, Seen::BothSides);
    pen.DrawQuad({{0, foot, 1}, {0, tip, 1}, {1, tip, 0}, {1, foot, 0}}, None, 0, {}, Seen::BothSides);
}

/// A sheet across the cell as seen from its south side.
void DrawSheet(Pen& pen, const Turn& turn, float z, float height, const Window& window, Direction light) {
    Vec points[4] = {{0, 0, z}, {0, height, z}, {1, height, z}, {1, 0, z}};
    for (Vec& p : points) p = turn.Of(p);
    pen.DrawQuad(points, light, 0, window, Seen::BothSides);
}

void DrawFlat(Pen& pen) {
    const Direction support = pen.Cell().OverlayDirection();
    if (!IsHorizontal(support)) return;
    // The support lies at z = 1 before the turn, and 0.99 keeps the sheet out of its plane.
    DrawSheet(pen, Facing(Opposite(support)), 0.99f, 1, {}, Opposite(support));
}

/// The stem of a grown fruit bends towards it, on its tile to the right.
void DrawGrownStem(Pen& pen) {
    const ItemId fruit = pen.Id() == ItemId::Melon_Stem ? ItemId::Melon_block : ItemId::Pumpkin;
    int towards = (int(pen.Cell().FaceDirection()) + 3) & 3;  // growth writes the next direction into the cell
    // Starts with the stored direction and tries the four sides when the fruit isn't there; the
    // first match ends the loop. With no fruit about, the stored direction stays.
    for (int side = 0; side < 4 && pen.Neighbour(Direction(towards)).ItemId() != fruit; side++)
        if (pen.Neighbour(Direction(side)).ItemId() == fruit) towards = side;
    DrawSheet(pen, Facing(Direction((towards + 3) & 3)), 0.5f, 1, {}, None);
}

void DrawLilyPad(Pen& pen) {
    const Direction face = pen.Cell().FaceDirection();
    constexpr float Low = 0.07f, High = 0.93f, Height = 0.01f;
    Vec points[4] = {{Low, Height, Low}, {Low, Height, High}, {High, Height, High}, {High, Height, Low}};
    const Turn turn = Facing(face);
    for (Vec& p : points) p = turn.Of(p);
    pen.DrawQuad(points, Up, 0, {}, Seen::BothSides);
}

void DrawCocoa(Pen& pen) {
    const int age = pen.Cell()._decorId;
    // Ages 0 to 2 pick one of three boxes, which must follow each other in FaceType.
    if (age > 2) return;
    const FaceConfiguration& pod = pen.BoxOf(FaceType(int(FaceType::Cocoa0) + age));
    const Turn turn = pen.Turned();
    pen.Draw(pod, {.turn = turn});
    // Its stem hangs from the trunk behind it.
    const float z0 = 1 - (pod.max_u - pod.min_u);
    // The stem is as deep as its part of the tile is wide: u from 0.75 to 1 gives z from 0.75 to
    // 1, against the trunk.
    Vec points[4] = {{0.5f, pod.min_v, z0}, {0.5f, pod.max_v, z0}, {0.5f, pod.max_v, 1}, {0.5f, pod.min_v, 1}};
    for (Vec& p : points) p = turn.Of(p);
    pen.DrawQuad(points, None, 0, {pod.min_u, pod.max_u, pod.min_v, pod.max_v}, Seen::BothSides);
}

void DrawFlowerPot(Pen& pen) {
    // The pot comes first, as UseTileOf below replaces its tiles.
    for (int type = int(FaceType::FPot00); type <= int(FaceType::FPot04); type++) pen.Draw(FaceType(type));
    // A state of 35 is plant 3 with variant 2, a sapling.
    const int plant = pen.State() & 15, variant = pen.State() >> 4;
    struct Potted {
        ItemId id;
        int variants, decor;
    };
    static constexpr Potted Plants[12] = {{},
                                          {ItemId::Flower, 9},
                                          {ItemId::Dandelion, 1},
                                          {ItemId::Sapling, 6},
                                          {},
                                          {},
                                          {},
                                          {ItemId::Red_Mushroom, 1},
                                          {ItemId::Brown_Mushroom, 1},
                                          {ItemId::Cactus, 1},
                                          {ItemId::Dead_Bush, 1},
                                          {ItemId::Shrub, 1, 2}};
    // Blank entries have 0 variants, so their numbers leave the pot empty, as do those from 12
    // upwards.
    if (plant >= 12 || Plants[plant].variants == 0) return;
    const Potted& potted = Plants[plant];
    if (potted.variants > 1 && variant >= potted.variants) return;
    // A plant with one variant ignores the upper bits and takes its decor, 2 for the shrub.
    pen.UseTileOf(potted.id, potted.variants > 1 ? variant : potted.decor);
    if (potted.id == ItemId::Cactus) return pen.Draw(FaceType::FPot10);
    // The sheets stand from 0.3125 up to exactly 1, the top of the cell.
    DrawCrossed(pen, 0.3125f, 0.6875f);
}

}  // namespace

void DrawPlant(Pen& pen) {
    switch (pen.Kind().shape) {
        case BlockType::Cross: return DrawCrossed(pen, 0, pen.Height());
        case BlockType::Flat: return DrawFlat(pen);
        case BlockType::FlatInMiddle: return DrawGrownStem(pen);
        case BlockType::LilyPad: return DrawLilyPad(pen);
        case BlockType::Cocoa: return DrawCocoa(pen);
        case BlockType::FlowerPot: return DrawFlowerPot(pen);
        default: return;
    }
}

}  // namespace Vantor::NativePlugin::Meshing
