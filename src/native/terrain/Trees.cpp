/*
 * Draws trees, bushes, ice spikes and boulders as far as they fall on one canvas. Tree::Draw picks
 * a shape function by kind and hands it a Grower, which places cells relative to the tree's foot
 * and skips those the canvas doesn't hold. A tree that spans several columns is drawn anew for
 * each of them, so the dice are seeded from the tree alone and the draws must not depend on the
 * canvas. Logs replace leaves but leaves don't replace logs, so a shape may draw crown and trunk
 * in either order.
 */
#include "native/terrain/Trees.h"

#include <cstdlib>

#include "native/terrain/Dice.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

/// The kinds of wood, as decors of logs and leaves.
enum Wood : uint8_t { Oak, Spruce, Birch, Jungle, Acacia, DarkOak };

/// Grows one tree. Every draw of the dice happens whatever part of the tree the canvas holds.
class Grower {
public:
    // The dice take the tree's seed and place and nothing of the canvas, so neighbouring columns
    // get matching parts. Canvas and tree are held by reference and must outlive the Grower.
    Grower(Canvas& canvas, const Tree& tree, Wood wood)
        : dice(tree.seed, 0, tree.x, tree.z),
          _canvas(canvas),
          _tree(tree),
          _log(ItemId::Wood, wood),
          _leaves(ItemId::Leaves, wood) {}

    Dice dice;

    // Logs go into air, vines, leaves, soil and water, but not into rock or other wood, so a trunk
    // may start below the ground.
    void Log(int dx, int y, int dz) {
        const int x = _tree.x + dx, z = _tree.z + dz;
        if (_canvas.Holds(x, _tree.y + y, z) && IsSoft(_canvas.IdAt(x, _tree.y + y, z)))
            _canvas.Set(x, _tree.y + y, z, _log);
    }
    void Trunk(int from, int to, int dx = 0, int dz = 0) {
        for (int y = from; y <= to; y++) Log(dx, y, dz);
    }
    /// Four trunks side by side, rooted in uneven ground.
    void ThickTrunk(int to) {
        // The offsets are (0, 0), (1, 0), (0, 1) and (1, 1). The middle of such a trunk lies half
        // a cell off, which the crowns balance with an extra of 1.
        for (int i = 0; i < 4; i++) Trunk(-3, to, i & 1, i >> 1);
    }
    void Leaf(int dx, int y, int dz) {
        const int x = _tree.x + dx, z = _tree.z + dz;
        if (_canvas.Holds(x, _tree.y + y, z) && IsFree(_canvas.IdAt(x, _tree.y + y, z)))
            _canvas.Set(x, _tree.y + y, z, _leaves);
    }
    /// A flat ring of leaves; `rough` is the chance that a cell at its corners stays empty.
    void Layer(int y, int radius, float rough = 0.5f, int cx = 0, int cz = 0, int extra = 0) {
        // The extra widens the ring on its positive sides: radius 3 with extra 1 covers -3 to 4,
        // which is even around a trunk at 0 and 1.
        for (int dx = -radius; dx <= radius + extra; dx++)
            for (int dz = -radius; dz <= radius + extra; dz++) {
                const bool isEdgeX = dx == -radius || dx == radius + extra;
                const bool isEdgeZ = dz == -radius || dz == radius + extra;
                // Drawn for inner cells too, so the number of draws follows from the size of the
                // ring alone.
                const bool isMissing = dice.Chance(rough);
                // With radius 0 the whole layer consists of corners, so the roughness is ignored
                // there; otherwise the tip of a tree could vanish.
                if (isEdgeX && isEdgeZ && (radius > 0 && isMissing)) continue;
                Leaf(cx + dx, y, cz + dz);
            }
    }
    /// A round cloud of leaves.
    void Cloud(int cx, int cy, int cz, int radius, int height) {
        for (int dy = -height; dy <= height; dy++)
            for (int dx = -radius; dx <= radius; dx++)
                for (int dz = -radius; dz <= radius; dz++) {
                    // The cell's place in an ellipsoid: 0 in the middle, about 1 at the edge. The
                    // limit below wavers between 0.75 and 1.05 to fray that edge. With radius 3
                    // and height 2 the cell (2, 0, 2) gives 8 / 9 and stays empty once the dice
                    // show more than about 0.54.
                    const float far =
                        float(dx * dx + dz * dz) / float(radius * radius) + float(dy * dy) / float(height * height + 1);
                    if (far <= 1.05f - 0.3f * dice.Unit()) Leaf(cx + dx, cy + dy, cz + dz);
                }
    }
    /// A straight bough from the trunk outwards.
    void Bough(int fromY, int toX, int toY, int toZ) {
        // The longest axis sets the number of steps, so the logs leave no gap. The 1 prevents a
        // division by zero.
        const int steps = std::max({std::abs(toX), std::abs(toZ), std::abs(toY - fromY), 1});
        // Rounds to * i / steps to the nearest cell, with the sign of the half chosen to suit
        // integer division, which cuts towards zero. For to = -2, steps = 3 and i = 1 it gives (-4
        // - 3) / 6 = -1.
        auto along = [steps](int to, int i) { return (2 * to * i + (to < 0 ? -steps : steps)) / (2 * steps); };
        for (int i = 0; i <= steps; i++) Log(along(toX, i), fromY + along(toY - fromY, i), along(toZ, i));
    }
    /// A vine that hangs from the cell down, at the side `overlay` of which its support stands.
    void Vine(int dx, int y, int dz, Direction overlay, int length) {
        for (int i = 0; i < length; i++) {
            const int x = _tree.x + dx, at = _tree.y + y - i, z = _tree.z + dz;
            // A cell outside the canvas is passed over and doesn't end the vine, while the first
            // held cell that isn't air does.
            if (!_canvas.Holds(x, at, z)) continue;
            if (_canvas.IdAt(x, at, z) != ItemId::Air) return;
            _canvas.Set(x, at, z, BlockData({.ItemId = ItemId::Vines, .Width = 1, .Overlay = overlay}));
        }
    }
    /// Vines around a crown whose leaves end `radius` from the trunk.
    void HangingVines(int y, int radius, float density, int longest, int extra = 0) {
        for (int i = -radius; i <= radius + extra; i++) {
            // The vines start one cell outside the leaves, at -3 and 3 for radius 2, and the
            // support is the direction back to the crown.
            const struct {
                int x, z;
                Direction support;
            } sides[] = {{-radius - 1, i, Direction::East},
                         {radius + 1 + extra, i, Direction::West},
                         {i, -radius - 1, Direction::North},
                         {i, radius + 1 + extra, Direction::South}};
            for (const auto& side : sides) {
                const bool grows = dice.Chance(density);
                const int length = dice.Between(1, longest);
                if (grows) Vine(side.x, y, side.z, side.support, length);
            }
        }
    }
    void Block(int dx, int y, int dz, BlockData cell, bool onlyIntoSoft = true) {
        const int x = _tree.x + dx, z = _tree.z + dz;
        if (_canvas.Holds(x, _tree.y + y, z) && (!onlyIntoSoft || IsSoft(_canvas.IdAt(x, _tree.y + y, z))))
            _canvas.Set(x, _tree.y + y, z, cell);
    }

private:
    static bool IsFree(ItemId id) { return id == ItemId::Air || id == ItemId::Vines; }
    static bool IsSoft(ItemId id) {
        return IsFree(id) || id == ItemId::Leaves || id == ItemId::Dirt || id == ItemId::Grass_Block ||
               id == ItemId::Flowing_Water;
    }

    Canvas& _canvas;
    const Tree& _tree;
    BlockData _log, _leaves;
};

void DrawOak(Grower g, bool hasVines) {
    const int height = g.dice.Between(4, 6);
    g.Layer(height - 2, 2, 0.5f);
    g.Layer(height - 1, 2, 0.7f);
    g.Layer(height, 1, 0.5f);
    g.Layer(height + 1, 1, 1);
    // Comes after the leaves and replaces those on its axis. The layer at height + 1 stays above
    // it as a cap.
    g.Trunk(0, height);
    if (hasVines) g.HangingVines(height - 2, 2, 0.35f, 4);
}

void DrawSwampOak(Grower g) {
    const int height = g.dice.Between(5, 7);
    // Starts two cells below the foot. Log replaces water and soil, so the trunk is rooted even
    // where it stands in water.
    g.Trunk(-2, height);
    g.Layer(height - 2, 3, 1);
    g.Layer(height - 1, 3, 1);
    g.Layer(height, 2, 0.8f);
    g.Layer(height + 1, 1, 1);
    g.HangingVines(height - 2, 3, 0.5f, 5);
}

void DrawBigOak(Grower g) {
    const int height = g.dice.Between(8, 11);
    g.Trunk(0, height);
    const int boughs = g.dice.Between(3, 5);
    static constexpr int Around[8][2] = {{3, 0}, {2, 2}, {0, 3}, {-2, 2}, {-3, 0}, {-2, -2}, {0, -3}, {2, -2}};
    const int turn = g.dice.Below(8);
    for (int i = 0; i < boughs; i++) {
        // Spreads the boughs round the circle from a random turn: three of them take the steps 0,
        // 2 and 5 of the eight ways, four take 0, 2, 4 and 6. The mask wraps past the end of the
        // table.
        const int* way = Around[(turn + i * 8 / boughs) & 7];
        const int y = g.dice.Between(height / 2, height - 2);
        g.Bough(y - 1, way[0], y + 1, way[1]);
        g.Cloud(way[0], y + 2, way[1], g.dice.Between(2, 3), 2);
    }
    g.Cloud(0, height, 0, 3, 2);
}

void DrawBirch(Grower g) {
    const int height = g.dice.Between(6, 8);
    g.Trunk(0, height);
    g.Layer(height - 3, 1, 1);
    g.Layer(height - 2, 2, 0.9f);
    g.Layer(height - 1, 2, 0.9f);
    g.Layer(height, 1, 0.4f);
    g.Layer(height + 1, 1, 1);
    g.Layer(height + 2, 0);
}

void DrawSpruce(Grower g) {
    const int height = g.dice.Between(7, 11), bare = g.dice.Between(1, 2);
    g.Trunk(0, height);
    // Skirts that widen downwards.
    int radius = 0, widest = 1;
    for (int y = height + 1; y > bare; y--) {
        g.Layer(y, radius, 1);
        // Past its widest ring a skirt starts again, and the next may be wider, up to 3. From the
        // top the radii are 0, 1, 0, 1, 2, 1, 2, 3, 1, 2, 3. The radius must be reset before
        // widest grows, as it depends on the old value.
        if (++radius > widest) radius = widest > 1 ? 1 : 0, widest = std::min(widest + 1, 3);
    }
}

void DrawPine(Grower g) {
    const int height = g.dice.Between(9, 13), crown = g.dice.Between(3, 5);
    g.Trunk(0, height);
    // After the single leaf at the tip the radii 2 and 1 alternate, and the lowest ring is 1: a
    // crown of 4 gives 0, 2, 1, 2, 1.
    for (int i = 0; i <= crown; i++) g.Layer(height + 1 - i, i == 0 ? 0 : i == crown ? 1 : 1 + (i & 1), 1);
}

void DrawGiantSpruce(Grower g) {
    const int height = g.dice.Between(17, 25), bare = g.dice.Between(5, 9);
    g.ThickTrunk(height);
    int step = 0;
    for (int y = height + 2; y > bare; y--, step++) {
        // Skirts of three rings that narrow downwards while each new skirt starts wider, up to 4.
        // The steps from 0 give 1, 0, 0, 2, 1, 0, 3, 2, 1, 4, 3, 2. Step 2 comes out as -1, which
        // the call below raises to 0.
        const int radius = std::min(step / 3 + (step % 3 ? 0 : 1), 4) - (step % 3 == 2 ? 1 : 0);
        g.Layer(y, std::max(radius, 0), 1, 0, 0, 1);
    }
}

void DrawJungle(Grower g) {
    const int height = g.dice.Between(7, 12);
    g.Trunk(0, height);
    g.Layer(height - 1, 2, 0.6f);
    g.Layer(height, 2, 0.8f);
    g.Layer(height + 1, 1, 0.6f);
    g.HangingVines(height - 1, 2, 0.35f, 6);
    // Vines climb the trunk, and a pod may hang on it.
    g.Vine(1, height - 2, 0, Direction::West, g.dice.Between(0, height - 3));
    // Both vines start right beneath the lowest leaves. With height 10 a length of 7 runs from 8
    // down to 2, so they end above the foot.
    g.Vine(0, height - 2, 1, Direction::South, g.dice.Between(0, height - 3));
    if (g.dice.Chance(0.3f))
        g.Block(-1, g.dice.Between(2, 4), 0,
                BlockData({.ItemId = ItemId::Cocoa,
                           .DecorId = uint8_t(g.dice.Below(3)),
                           .Width = 7,
                           .Face = Direction::West,
                           .Overlay = Direction::East}));
}

void DrawGiantJungle(Grower g) {
    const int height = g.dice.Between(17, 26);
    g.ThickTrunk(height);
    for (int y = g.dice.Between(8, 10); y < height - 4; y += g.dice.Between(3, 5)) {
        // Both 4 and -3 are three cells away from the thick trunk, which fills 0 and 1.
        const int x = g.dice.Between(0, 1) ? 4 : -3, z = g.dice.Between(-3, 4);
        g.Bough(y, x, y + 2, z);
        g.Cloud(x, y + 3, z, 2, 1);
    }
    g.Cloud(0, height, 0, 5, 2);
    // A second cloud, shifted by one, brings the crown's middle over the thick trunk.
    g.Cloud(1, height, 1, 5, 2);
    g.HangingVines(height - 1, 4, 0.4f, 12, 1);
    g.Vine(-1, height - 3, 0, Direction::East, g.dice.Between(4, height - 4));
    g.Vine(2, height - 3, 1, Direction::West, g.dice.Between(4, height - 4));
    g.Vine(0, height - 3, 2, Direction::South, g.dice.Between(4, height - 4));
}

void DrawBush(Grower g) {
    g.Log(0, 0, 0);
    g.Layer(0, 2, 1);
    g.Layer(1, 1, 0.6f);
}

void DrawAcacia(Grower g) {
    static constexpr int Ways[8][2] = {{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}};
    const int bend = g.dice.Between(2, 4), way = g.dice.Below(8);
    g.Trunk(0, bend);
    // Climbs one cell with each step outwards, then puts two flat layers around its end. From 3
    // with length 2 along (1, 1) the logs are (1, 4, 1), (2, 5, 2) and (2, 6, 2), with leaves at
    // heights 6 and 7.
    auto arm = [&](int way, int from, int length, int radius) {
        int x = 0, z = 0, y = from;
        for (int i = 0; i < length; i++) {
            x += Ways[way][0], z += Ways[way][1], y++;
            g.Log(x, y, z);
        }
        g.Log(x, y + 1, z);
        g.Layer(y + 1, radius, 1, x, z);
        g.Layer(y + 2, radius - 1, 1, x, z);
    };
    arm(way, bend, g.dice.Between(2, 3), 3);
    // A turn of 3 to 5 eighths points the second arm roughly away from the first.
    if (g.dice.Chance(0.6f)) arm((way + g.dice.Between(3, 5)) & 7, bend - 1, 2, 2);
}

void DrawDarkOak(Grower g) {
    const int height = g.dice.Between(5, 8);
    g.ThickTrunk(height);
    g.Layer(height - 1, 3, 1, 0, 0, 1);
    g.Layer(height, 3, 0.5f, 0, 0, 1);
    g.Layer(height + 1, 2, 0.7f, 0, 0, 1);
    g.Layer(height + 2, 0, 0, 0, 0, 1);
    // Limbs that rise from under the crown into its lowest layer.
    for (int i = 0; i < 3; i++) {
        const int x = g.dice.Chance(0.5f) ? 3 : -2, z = g.dice.Between(-2, 3);
        g.Bough(height - 3, x, height - 1, z);
    }
}

void DrawIceSpike(Grower g) {
    const BlockData ice(ItemId::Packed_Ice);
    const bool isTall = g.dice.Chance(0.12f);
    const int height = isTall ? g.dice.Between(18, 32) : g.dice.Between(6, 13), foot = isTall ? 3 : 2;
    for (int y = -3; y <= height; y++) {
        // Shrinks evenly to 0.35 at the tip, which leaves a single cell there. With foot 2 and
        // height 10 it is 2.35 at the ground and 1.35 halfway up. Below the ground it exceeds the
        // foot, but the loops cut it off.
        const float radius = float(foot) * (1 - float(y) / float(height)) + 0.35f;
        for (int dx = -foot; dx <= foot; dx++)
            for (int dz = -foot; dz <= foot; dz++)
                if (float(dx * dx + dz * dz) <= radius * radius + 0.4f * g.dice.Unit()) g.Block(dx, y, dz, ice, false);
    }
}

void DrawBoulder(Grower g) {
    const int radius = g.dice.Between(1, 2);
    for (int y = -1; y <= radius; y++)
        for (int dx = -radius; dx <= radius; dx++)
            for (int dz = -radius; dz <= radius; dz++) {
                const bool isMossy = g.dice.Chance(0.7f);
                // The limit varies from cell to cell, which roughens the surface. Block keeps to
                // soft cells here, so rock under the boulder stays.
                if (float(dx * dx + dz * dz + y * y) <= float(radius * radius) + g.dice.Unit())
                    g.Block(dx, y, dz, BlockData(isMossy ? ItemId::Moss_Stone : ItemId::Cobblestone));
            }
}

}  // namespace

void Tree::Draw(Canvas& canvas) const {
    // A tree must be drawn for each column its reach touches, or parts of it are missing there. No
    // shape may grow farther than Reach: the giant jungle tree's side clouds, 2 wide around a
    // bough end at 4, go to 6.
    if (!canvas.Touches(x - Reach, z - Reach, x + Reach, z + Reach)) return;
    switch (kind) {
        case TreeKind::None: return;
        case TreeKind::Oak: return DrawOak(Grower(canvas, *this, Oak), false);
        case TreeKind::BigOak: return DrawBigOak(Grower(canvas, *this, Oak));
        case TreeKind::SwampOak: return DrawSwampOak(Grower(canvas, *this, Oak));
        case TreeKind::Birch: return DrawBirch(Grower(canvas, *this, Birch));
        case TreeKind::Spruce: return DrawSpruce(Grower(canvas, *this, Spruce));
        case TreeKind::Pine: return DrawPine(Grower(canvas, *this, Spruce));
        case TreeKind::GiantSpruce: return DrawGiantSpruce(Grower(canvas, *this, Spruce));
        case TreeKind::Jungle: return DrawJungle(Grower(canvas, *this, Jungle));
        case TreeKind::GiantJungle: return DrawGiantJungle(Grower(canvas, *this, Jungle));
        case TreeKind::Bush: return DrawBush(Grower(canvas, *this, Jungle));
        case TreeKind::Acacia: return DrawAcacia(Grower(canvas, *this, Acacia));
        case TreeKind::DarkOak: return DrawDarkOak(Grower(canvas, *this, DarkOak));
        // The spike and the boulder place neither logs nor leaves, so the wood given here has no
        // effect.
        case TreeKind::IceSpike: return DrawIceSpike(Grower(canvas, *this, Oak));
        case TreeKind::Boulder: return DrawBoulder(Grower(canvas, *this, Oak));
    }
}

}  // namespace Vantor::NativePlugin::Terrain
