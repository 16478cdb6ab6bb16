/*
 * Plans and draws abandoned mines and places small spawner rooms. PlanMine grows a list of tunnels
 * from one place without touching cells, and Mine::Draw later cuts the part of them that lies in a
 * given column. Since a tunnel crosses several columns, its details come from dice seeded by the
 * tunnel itself. AddDungeon works within a single column and looks for a spot where a cave already
 * opens into the room.
 */
#include "native/terrain/Underground.h"

#include <algorithm>
#include <cmath>

#include "native/terrain/World.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

using enum Direction;

constexpr BlockData Air = BlockDatas::AirBlock, Cobble = BlockDatas::CobblestoneBlock,
                    Moss = BlockDatas::MossStoneBlock;
constexpr BlockData Post{ItemId::Oak_Fence}, Beam{ItemId::Wooden_Planks};

void DrawTunnel(Canvas& canvas, const Mine::Tunnel& tunnel) {
    if (!canvas.Touches(tunnel.box.x0, tunnel.box.z0, tunnel.box.x1, tunnel.box.z1)) return;
    // Seeded by the tunnel and not by the canvas. The draws below also come before Holds is asked,
    // so the columns along a tunnel agree on its props.
    Dice dice(tunnel.look, 0, tunnel.box.x0, tunnel.box.z0);
    const int length = tunnel.isAlongX ? tunnel.box.x1 - tunnel.box.x0 : tunnel.box.z1 - tunnel.box.z0;
    const uint8_t rail = tunnel.isAlongX ? 5 : 10;
    for (int at = 0; at <= length; at++) {
        const bool hasRail = dice.Chance(0.72f), hasWeb = dice.Chance(0.05f), hasSupport = at % 5 == 3;
        const bool hasCart = dice.Chance(0.012f), hasChest = dice.Chance(0.012f), hasTorch = dice.Chance(0.35f);
        const int webSide = dice.Between(-1, 1);
        for (int side = -1; side <= 1; side++) {
            const int x = tunnel.isAlongX ? tunnel.box.x0 + at : tunnel.box.x0 + 1 + side;
            const int z = tunnel.isAlongX ? tunnel.box.z0 + 1 + side : tunnel.box.z0 + at;
            if (!canvas.Holds(x, z)) continue;
            for (int dy = 0; dy < 3; dy++) {
                // Water is kept. Whatever else is there becomes air, including the props of a
                // tunnel drawn earlier.
                const ItemId old = canvas.IdAt(x, tunnel.y + dy, z);
                // Where another tunnel crosses, its wood stays out of the way.
                if (old != ItemId::Flowing_Water) canvas.Set(x, tunnel.y + dy, z, Air);
            }
            // Lays planks as a bridge where the tunnel runs over a cave, water or lava.
            const ItemId below = canvas.IdAt(x, tunnel.y - 1, z);
            if (below == ItemId::Air || below == ItemId::Flowing_Lava || below == ItemId::Flowing_Water)
                canvas.Set(x, tunnel.y - 1, z, Beam);
            // Every fifth step, at 3, 8, 13 and so on, a beam spans the tunnel on two side posts,
            // and the middle stays open to walk through. Such a step gets no rail, chest or web.
            // Elsewhere a rail in the middle or a chest at side 1 takes precedence over a web.
            if (hasSupport) {
                canvas.Set(x, tunnel.y + 2, z, Beam);
                if (side) canvas.Set(x, tunnel.y, z, Post), canvas.Set(x, tunnel.y + 1, z, Post);
            } else if (side == 0 && hasRail) {
                canvas.Set(x, tunnel.y, z, BlockData({.ItemId = ItemId::Rail, .Height = 1, .AdditionalData = rail}));
                if (hasCart) canvas.Announce(x, tunnel.y, z, SpawnCollectorType::CartTNT);
            } else if (side == 1 && hasChest) {
                canvas.Build(x, tunnel.y, z, Sketch::Facing(ItemId::Chest, tunnel.isAlongX ? South : West));
            } else if (side == webSide && hasWeb) {
                canvas.Set(x, tunnel.y + 2, z, BlockData(ItemId::Cobweb));
            }
            // A lamp on the beam, now and then.
            if (side == 0 && at % 5 == 4 && hasTorch)
                canvas.Build(x, tunnel.y + 2, z,
                             BlockData({.ItemId = ItemId::Torch,
                                        .DecorId = 1,
                                        .Width = 1,
                                        .Overlay = tunnel.isAlongX ? West : South}));
        }
    }
}

}  // namespace

Mine PlanMine(Dice& dice, const Landscape& land, int x, int z) {
    Mine mine;
    struct Start {
        int x, y, z;
        Direction direction;
        int depth;
    };
    const int middleX = x, middleZ = z;
    std::vector<Start> open;
    const int y = dice.Between(16, 34);
    for (int i = 0; i < 4; i++) open.push_back({x, y, z, Direction(i), 0});
    while (!open.empty() && mine.tunnels.size() < 40) {
        const Start from = open.front();
        // First in, first out: near tunnels are laid before their branches, so the limit of 40
        // cuts off the later generations and not one whole side of the mine.
        open.erase(open.begin());
        const int length = dice.Between(16, 38);
        const int dx = from.direction == East ? 1 : from.direction == West ? -1 : 0;
        const int dz = from.direction == North ? 1 : from.direction == South ? -1 : 0;
        const int endX = from.x + dx * length, endZ = from.z + dz * length;
        const uint32_t look = dice.Next();
        const int turns = dice.Between(1, 3), step = dice.Between(-1, 1) * 4;
        // A tunnel that would end too far out is dropped together with the branches it would have
        // had.
        if (std::abs(endX - middleX) > 90 || std::abs(endZ - middleZ) > 90) continue;
        // Not below the sea or a valley that cuts so deep.
        if (land.SiteAt(endX, endZ).height < float(from.y + 12)) continue;
        const bool isAlongX = dx != 0;
        // The bools count as 1 and widen the box across the tunnel. From (100, 200) eastwards with
        // length 20 it covers x 100 to 120 and z 199 to 201.
        const Box box{std::min(from.x, endX) - !isAlongX, std::min(from.z, endZ) - isAlongX,
                      std::max(from.x, endX) + !isAlongX, std::max(from.z, endZ) + isAlongX};
        mine.tunnels.push_back({box, from.y, isAlongX, look});
        // The first four tunnels have depth 0, so there are at most five generations.
        if (from.depth >= 4) continue;
        for (int i = 0; i < turns; i++) {
            const int at = dice.Between(6, length);
            // One or three quarters round means left or right, so a branch doesn't run on in its
            // parent's line or back along it.
            const int turned = (int(from.direction) + (dice.Chance(0.5f) ? 1 : 3)) & 3;
            // Only the first branch of a tunnel that is itself a branch may change level, by 4 up
            // or down. From 14 a step of -4 would give 10 and is held at 12.
            const int level = from.depth > 0 && i == 0 ? std::clamp(from.y + step, 12, 40) : from.y;
            open.push_back({from.x + dx * at, level, from.z + dz * at, Direction(turned), from.depth + 1});
        }
    }
    return mine;
}

void Mine::Draw(Canvas& canvas) const {
    // The order matters where tunnels cross, as a later one clears its way through the earlier.
    for (const Tunnel& tunnel : tunnels) DrawTunnel(canvas, tunnel);
}

void AddDungeon(Canvas& canvas, const Ground& ground, uint64_t seed) {
    Dice dice(seed, Dungeons, ground.x, ground.z);
    if (!dice.Chance(0.16f)) return;
    for (int attempt = 0; attempt < 10; attempt++) {
        const int rx = dice.Between(2, 3), rz = dice.Between(2, 3);
        // Keeps the room and its walls inside the column: with rx = 3 the middle lies between 4
        // and 11, and the walls reach 0 and 15 at most.
        const int x = dice.Between(rx + 1, 14 - rx), z = dice.Between(rz + 1, 14 - rz), y = dice.Between(10, 52);
        if (y + 6 > ground.TopAt(x, z)) continue;
        // Rock below and above, and a cave that leads in.
        int openings = 0, holes = 0;
        for (int dx = -rx - 1; dx <= rx + 1; dx++)
            for (int dz = -rz - 1; dz <= rz + 1; dz++) {
                // Counts the gaps in floor and ceiling together; more than two of them rule the
                // place out.
                holes += !ground.solid.Has(x + dx, y, z + dz) + !ground.solid.Has(x + dx, y + 4, z + dz);
                const bool isWall = std::abs(dx) == rx + 1 || std::abs(dz) == rz + 1;
                // An opening is a wall cell with two free cells above the floor, high enough to
                // walk through.
                if (isWall && !ground.solid.Has(x + dx, y + 1, z + dz) && !ground.solid.Has(x + dx, y + 2, z + dz))
                    openings++;
            }
        if (holes > 2 || openings < 1 || openings > 8) continue;
        const int wx = ground.x + x, wz = ground.z + z;
        for (int dy = 0; dy <= 4; dy++)
            for (int dx = -rx - 1; dx <= rx + 1; dx++)
                for (int dz = -rz - 1; dz <= rz + 1; dz++) {
                    const bool isWall = std::abs(dx) == rx + 1 || std::abs(dz) == rz + 1, isMossy = dice.Chance(0.5f);
                    if (!isWall && dy > 0 && dy < 4)
                        canvas.Set(wx + dx, y + dy, wz + dz, Air);
                    else if (ground.solid.Has(x + dx, y + dy, z + dz) || dy == 0)
                        canvas.Set(wx + dx, y + dy, wz + dz, isMossy && dy < 4 ? Moss : Cobble);
                }
        canvas.Build(wx, y + 1, wz, BlockDatas::SpawnerBlock);
        const int chests = dice.Between(1, 2);
        for (int i = 0; i < chests; i++)
            canvas.Build(wx + (i ? -rx : rx), y + 1, wz + dice.Between(-rz, rz),
                         Sketch::Facing(ItemId::Chest, i ? East : West));
        // One room per column at most, at the first spot that fits.
        return;
    }
}

}  // namespace Vantor::NativePlugin::Terrain
