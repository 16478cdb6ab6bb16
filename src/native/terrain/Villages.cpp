/*
 * Chooses where villages stand, plans their streets and buildings, and draws them column by
 * column. The world is divided into squares that hold at most one village each, and CentreOf
 * derives its place from seed and square alone, so Nearest can search without planning anything.
 * Plan hands a found centre to the Planner, which fills the village's streets and pieces.
 * Afterwards LotsNear tells which ground to level and Draw sets the cells, both reading the
 * finished plan. Order matters in the plan, since each building must avoid what was placed before
 * it.
 */
#include "native/terrain/Villages.h"

#include <algorithm>
#include <cmath>

#include "native/terrain/World.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

using enum Direction;

constexpr int Reach = 76;  ///< a village keeps this near to its centre, levelled ground included

struct Way {
    int x, z;
};
constexpr Way Ways[4] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};  // by direction

// The mask wraps the four directions: 2 quarters turn round, 1 and 3 give the two sides.
Direction Turn(Direction direction, int quarters) {
    return Direction((int(direction) + quarters) & 3);
}

/// Nothing for lands without villages.
std::optional<Style> StyleOf(BiomeId biome) {
    using enum BiomeId;
    // The order must stay that of the wood decors, because the values go straight into the blocks.
    enum : uint8_t { Oak, Spruce, Birch, Jungle, Acacia, DarkOak };
    auto planks = [](uint8_t wood) { return BlockData(ItemId::Wooden_Planks, wood); };
    const BlockData cobble = BlockDatas::CobblestoneBlock, path(ItemId::Grass_Path), bricks(ItemId::Stone_Bricks),
                    plaster(ItemId::Stained_Clay, 0), clay(ItemId::Hardened_Clay), sandstone(ItemId::Sandstone),
                    smooth(ItemId::Sandstone, 2);
    switch (biome) {
        case plains:
        case mutated_plains:
        case Flat: return Style{Oak, {DarkOak, Spruce}, {planks(Oak), planks(Birch), plaster}, cobble, path, false};
        case Forest:
        case mutated_forest:
            return Style{DarkOak, {Spruce, DarkOak}, {plaster, planks(Oak), BlockData(ItemId::Bricks)}, cobble, path,
                         false};
        case Savanna: return Style{Acacia, {Acacia, DarkOak}, {clay, planks(Acacia), clay}, cobble, path, false};
        case Taiga:
        case redwood_taiga:
            return Style{Spruce, {Spruce, DarkOak}, {planks(Spruce), cobble, planks(Oak)}, cobble, path, false};
        case ice_flats:
        case Tundra:
        case taiga_cold:
            return Style{Spruce, {DarkOak, Spruce},       {planks(Spruce), bricks, planks(Spruce)},
                         bricks, BlockDatas::GravelBlock, false};
        case jungle_edge:
            return Style{Jungle, {Jungle, DarkOak}, {planks(Jungle), planks(Oak), clay}, cobble, path, false};
        case Desert: return Style{Acacia, {Acacia, Acacia}, {sandstone, smooth, clay}, smooth, smooth, true};
        // CentreOf turns down a centre in such a land.
        default: return std::nullopt;
    }
}

/// Finds room for buildings along streets.
class Planner {
public:
    Planner(Village& village, const Landscape& land, Dice dice) : _village(village), _land(land), _dice(dice) {
        using enum BuildingKind;
        _deck = {Smithy, Library, Tower, TallHouse, Stall, Pen, Farm, Farm, House, Cottage, House};
        // Shuffles the deck, so that villages differ in which buildings come first and get the
        // best room.
        for (size_t i = _deck.size(); i > 1; i--) std::swap(_deck[i - 1], _deck[size_t(_dice.Below(int(i)))]);
    }

    void Plan() {
        const Vector2i c = _village.centre;
        _level = HeightAt(c.x, c.z);
        // The well goes in first and takes 4 cells around the centre. The main streets start at
        // step 5, right outside it.
        _village.pieces.push_back({BuildingKind::Well, {c.x - 4, c.z - 4, c.x + 4, c.z + 4}, _level, South, 0});
        // The draw runs from 0 to 5, but only 2 and 3 leave out a street. The first two streets,
        // at right angles to each other, are kept whatever it says.
        const int first = _dice.Below(4), missing = _dice.Below(6);
        for (int i = 0; i < 4; i++) {
            const int length = _dice.Between(i < 2 ? 30 : 18, 46);
            if (i != missing || i < 2) AddStreet(c, Turn(Direction(first), i), 5, length, true);
        }
        AddLamps();
    }

private:
    // Rounds to the nearest whole height, halves upwards: 63.5 becomes 64.
    int HeightAt(int x, int z) const { return int(std::floor(_land.SiteAt(x, z).height + 0.5f)); }

    /// From `start` to `end` steps along its direction, with houses on both sides.
    void AddStreet(Vector2i from, Direction direction, int start, int end, bool mayBranch) {
        const Way way = Ways[int(direction)];
        // It ends where the land becomes rough or wet.
        int length = start;
        // Probes the land every 4 steps and keeps the last good one. From 5, if 21 is too rough,
        // the street ends at 17.
        for (int at = start; at <= end; at += 4) {
            const Site site = _land.SiteAt(from.x + way.x * at, from.z + way.z * at);
            // Compares with the height of the village centre and not the previous probe, so a long
            // gentle slope ends a street too.
            if (std::abs(site.height - float(_level)) > 7 || site.river > 0.6f ||
                (site.height < SeaLevel + 1 && _level > SeaLevel))
                break;
            length = at;
        }
        // A street needs good land at least 8 steps past its start, or it is dropped with its
        // houses.
        if (length < start + 8) return;
        const int x0 = from.x + way.x * start, z0 = from.z + way.z * start;
        const int x1 = from.x + way.x * length, z1 = from.z + way.z * length;
        // One cell to each side across the way makes the street three wide.
        const int sideX = way.z ? 1 : 0, sideZ = way.x ? 1 : 0;
        const Box street{std::min(x0, x1) - sideX, std::min(z0, z1) - sideZ, std::max(x0, x1) + sideX,
                         std::max(z0, z1) + sideZ};
        _village.streets.push_back(street);
        // A side street leaves before the houses take the room.
        if (mayBranch && length > start + 22 && _dice.Chance(0.7f)) {
            const int at = _dice.Between(start + 16, length - 2);
            const Vector2i corner(from.x + way.x * at, from.z + way.z * at);
            const int sideLength = _dice.Between(18, 28), side = _dice.Chance(0.5f) ? 1 : 3;
            // Starts at 2, just beyond the edge of the main street. Passing false ends the
            // recursion, so side streets don't branch.
            AddStreet(corner, Turn(direction, side), 2, sideLength, false);
        }
        for (int side : {1, 3}) {
            int at = start + _dice.Between(0, 2);
            while (at < length) {
                const int used = AddBuilding(from, direction, Turn(direction, side), at, length);
                // After a building comes a gap of 2 to 6 cells. Where nothing fits, the search
                // moves on by 3.
                at += used ? used + _dice.Between(2, 6) : 3;
            }
        }
    }

    /// Tells how much of the street it takes, 0 when nothing fits.
    int AddBuilding(Vector2i from, Direction along, Direction side, int at, int end) {
        const Way way = Ways[int(along)], out = Ways[int(side)];
        // Tries the deck in its shuffled order, then a cottage and a farm, which don't run out.
        for (size_t i = 0; i < _deck.size() + 2; i++) {
            const BuildingKind kind = i < _deck.size()    ? _deck[i]
                                      : i == _deck.size() ? BuildingKind::Cottage
                                                          : BuildingKind::Farm;
            const Footprint size = FootprintOf(kind);
            // The last building may stand up to 4 steps past the street's end.
            if (at + size.width > end + 4) continue;
            // The street takes 0 and 1 outwards from its middle line, so a lot begins at 2. A
            // building 7 wide and 6 deep at step 10 covers steps 10 to 16 and 2 to 7 outwards.
            const int near = 2, far = near + size.depth - 1, last = at + size.width - 1;
            const int ax = from.x + way.x * at + out.x * near, az = from.z + way.z * at + out.z * near;
            const int bx = from.x + way.x * last + out.x * far, bz = from.z + way.z * last + out.z * far;
            const Box box{std::min(ax, bx), std::min(az, bz), std::max(ax, bx), std::max(az, bz)};
            if (!IsFree(box)) continue;
            const int middle = at + size.width / 2;
            // The floor takes its height from the street before the building's middle, so that the
            // door meets the street. Land that differs by more than 4 under the building's middle
            // is refused.
            const int y = HeightAt(from.x + way.x * middle, from.z + way.z * middle);
            const Site back = _land.SiteAt((box.x0 + box.x1) / 2, (box.z0 + box.z1) / 2);
            if (std::abs(back.height - float(y)) > 4 || back.river > 0.6f) continue;
            // Turned half round from the side it stands on, the front faces the street.
            _village.pieces.push_back({kind, box, y, Turn(side, 2), _dice.Next()});
            // Each card of the deck is used once. The two fallbacks lie past its end and must not
            // be erased.
            if (i < _deck.size()) _deck.erase(_deck.begin() + long(i));
            return size.width;
        }
        return 0;
    }

    bool IsFree(const Box& box) const {
        const Vector2i c = _village.centre;
        // The levelled margin around a building has to stay within Reach as well, so it is taken
        // off here.
        constexpr int Most = Reach - GroundMaker::LotMargin;
        if (box.x0 < c.x - Most || box.x1 > c.x + Most || box.z0 < c.z - Most || box.z1 > c.z + Most) return false;
        // Buildings keep a margin of 2 from each other. Streets get none, as a building stands
        // directly beside its own.
        for (const Village::Piece& piece : _village.pieces)
            if (box.Meets(piece.box, 2)) return false;
        for (const Box& street : _village.streets)
            if (box.Meets(street)) return false;
        return true;
    }

    void AddLamps() {
        const std::vector<Box> streets = _village.streets;
        for (const Box& street : streets) {
            const bool isAlongX = street.x1 - street.x0 > street.z1 - street.z0;
            const int from = isAlongX ? street.x0 : street.z0, to = isAlongX ? street.x1 : street.z1;
            int side = 0;
            // A lamp every 11 cells, on alternating sides. On a street with x from 10 to 40 they
            // come at 15, 26 and 37. The side changes even where a lamp finds no room.
            for (int at = from + 5; at <= to; at += 11, side ^= 1) {
                const int across =
                    side ? (isAlongX ? street.z0 : street.x0) - 1 : (isAlongX ? street.z1 : street.x1) + 1;
                const int x = isAlongX ? at : across, z = isAlongX ? across : at;
                const Box box{x, z, x, z};
                bool isFree = true;
                for (const Village::Piece& piece : _village.pieces) isFree = isFree && !box.Meets(piece.box);
                for (const Box& other : _village.streets) isFree = isFree && !box.Meets(other);
                if (isFree) _village.pieces.push_back({BuildingKind::Lamp, box, HeightAt(x, z), South, 0});
            }
        }
    }

    Village& _village;
    const Landscape& _land;
    Dice _dice;
    std::vector<BuildingKind> _deck;
    int _level = 0;
};

}  // namespace

std::optional<Vector2i> Villages::CentreOf(int column, int row) const {
    Dice dice(_seed, Settlements, column, row);
    // Leaves Reach free at both edges of the square, so a village stays inside its own square and
    // At needs to look at just one.
    constexpr int Free = Square - 2 * Reach;
    // Wherever the seed points first, a village needs dry and even land.
    for (int attempt = 0; attempt < 4; attempt++) {
        // Computed in 64 bits, because a far square times its size could overflow an int. Places
        // too near the ends of the int range are refused, which leaves room for the offsets added
        // later.
        const int64_t x = int64_t(column) * Square + Reach + dice.Below(Free),
                      z = int64_t(row) * Square + Reach + dice.Below(Free);
        if (x < INT32_MIN + 999 || x > INT32_MAX - 999 || z < INT32_MIN + 999 || z > INT32_MAX - 999)
            return std::nullopt;
        const Vector2i centre{int32_t(x), int32_t(z)};
        const Site middle = _land.SiteAt(centre.x, centre.z);
        if (!StyleOf(middle.biome)) continue;
        float low = middle.height, high = low, river = 0;
        // Samples 5 by 5 places, 16 apart. The outer loop may stop early, since a difference of 9
        // already fails the test below.
        for (int dx = -32; dx <= 32 && high - low < 9; dx += 16)
            for (int dz = -32; dz <= 32; dz += 16) {
                const Site site = _land.SiteAt(centre.x + dx, centre.z + dz);
                low = std::min(low, site.height), high = std::max(high, site.height);
                // Only the inner 3 by 3 samples count for the river, so one may pass by the
                // outskirts.
                if (std::abs(dx) < 20 && std::abs(dz) < 20) river = std::max(river, site.river);
            }
        // A flat world is excused from the rule about the sea, but not from the others.
        if (high - low < 9 && river < 0.3f && (_isFlat || low > SeaLevel + 1.2f)) return centre;
    }
    return std::nullopt;
}

// Gives null when the square has no village.
std::shared_ptr<const Village> Villages::At(int x, int z) {
    const int column = SquareOf(x), row = SquareOf(z);
    return _recent.Get(column, row, [&] { return Plan(column, row); });
}

std::shared_ptr<const Village> Villages::Plan(int column, int row) const {
    const std::optional<Vector2i> centre = CentreOf(column, row);
    if (!centre) return nullptr;
    auto village = std::make_shared<Village>();
    village->centre = *centre;
    // Can be dereferenced because CentreOf only returns places whose biome has a style. The two
    // must keep asking about the same cell.
    village->style = *StyleOf(_land.SiteAt(centre->x, centre->z).biome);
    Planner(*village, _land, Dice(_seed, Houses, column, row)).Plan();
    return village;
}

std::optional<Vector2i> Villages::Nearest(Vector2i from, int radius) const {
    const int column = SquareOf(from.x), row = SquareOf(from.z);
    std::optional<Vector2i> nearest;
    // The squared distance still allowed. It starts at the radius and shrinks with each village
    // found, which also ends the search over the rings sooner.
    double best = double(radius) * radius;
    constexpr int MostRings = 60;
    for (int ring = 0; ring <= MostRings; ring++) {
        // No village of this ring is nearer than this.
        const double least = ring < 2 ? 0 : double(ring - 1) * Square;
        // The start may lie at the edge of its square, so ring 3 can be as near as two squares.
        // That is why the search goes on after a first find.
        if (least * least > best) break;
        for (int i = -ring; i <= ring; i++)
            for (int k = -ring; k <= ring; k += std::abs(i) == ring ? 1 : 2 * ring) {
                const std::optional<Vector2i> centre = CentreOf(column + i, row + k);
                if (!centre) continue;
                const double dx = double(centre->x) - from.x, dz = double(centre->z) - from.z;
                // A village at exactly the radius still counts.
                if (dx * dx + dz * dz > best) continue;
                best = dx * dx + dz * dz;
                nearest = centre;
            }
    }
    return nearest;
}

std::vector<Lot> Village::LotsNear(int x, int z) const {
    std::vector<Lot> lots;
    const Box column{x, z, x + 15, z + 15};
    // Lamps stand on the ground as it is and need no levelled lot.
    for (const Piece& piece : pieces)
        if (piece.kind != BuildingKind::Lamp && column.Meets(piece.box, GroundMaker::LotMargin + 1))
            lots.push_back({piece.box.x0, piece.box.z0, piece.box.x1, piece.box.z1, piece.y});
    // Streets are passed on without a height of their own, so they follow the land.
    for (const Box& street : streets)
        if (column.Meets(street, 2)) lots.push_back({street.x0, street.z0, street.x1, street.z1, Lot::AsItIs});
    return lots;
}

bool Village::Touches(const Canvas& canvas) const {
    const Box column{canvas.x, canvas.z, canvas.x + 15, canvas.z + 15};
    for (const Piece& piece : pieces)
        if (column.Meets(piece.box)) return true;
    for (const Box& street : streets)
        if (column.Meets(street)) return true;
    return false;
}

void Village::Draw(Canvas& canvas, const Ground& ground) const {
    // Streets are drawn before the buildings, cut to the cells of this column.
    for (const Box& street : streets)
        for (int x = std::max(street.x0, canvas.x); x <= std::min(street.x1, canvas.x + 15); x++)
            for (int z = std::max(street.z0, canvas.z); z <= std::min(street.z1, canvas.z + 15); z++) {
                const int y = ground.TopAt(x - canvas.x, z - canvas.z);
                // Where water stands on the ground, the street becomes a bridge of planks at sea
                // level.
                if (canvas.IdAt(x, y + 1, z) == ItemId::Flowing_Water)
                    canvas.Set(x, SeaLevel, z, BlockData(ItemId::Wooden_Planks, style.wood));
                else
                    canvas.Set(x, y, z, style.path);
            }
    for (const Piece& piece : pieces) {
        if (!canvas.Touches(piece.box.x0, piece.box.z0, piece.box.x1, piece.box.z1)) continue;
        int y = piece.y;
        // A lamp takes its height from the real ground. Its box is a single cell that was just
        // found to touch this canvas, so the local coordinates stay within the column. Other
        // buildings may span several columns and keep the planned height, or their parts would not
        // match.
        if (piece.kind == BuildingKind::Lamp) y = ground.TopAt(piece.box.x0 - canvas.x, piece.box.z0 - canvas.z);
        DrawBuilding(piece.kind, style, piece.look)
            .Draw(canvas, piece.box.x0, y - DepthBelowGround(piece.kind), piece.box.z0, piece.front);
    }
}

}  // namespace Vantor::NativePlugin::Terrain
