/*
 * Makes the look of the maps with four teams in two separate steps. KeepTeamTreasures builds one
 * small model of an egg or a bed per team and stores it as furniture of the current world.
 * PaintIslands then needs a world whose spawns, treasures, traders and distributors are already
 * recorded: it keeps their columns free and paints the same quarter four times, each with a brush
 * turned once more. Order matters throughout, since later cells replace earlier ones and the
 * plants go by what is already painted.
 */
#include <functional>

#include "Brush.h"
#include "Maps.h"
#include "common/PathHelper.h"
#include "frame/records/GameData.h"
#include "furniture/FurnitureSerializer.h"
#include "network/minigames/Teams.h"
#include "tools/EggWarsWorldCreator.h"

namespace Vantor::Cubora {

namespace {

constexpr int Quarters = 4;
// The index is the number of quarter turns, so the order here decides which side of the map gets
// which team's colour.
constexpr Team TeamAt[Quarters] = {Team::Team_1, Team::Team_2, Team::Team_3, Team::Team_4};
// From the middle of the map to the middles of what each team has.
constexpr int EggDistance = 160, IslandDistance = 112, OutpostDistance = 64;

struct Palette {
    BlockData Ground, Soil, Rock, Path;
    int Wood;  // of trees, planks and fences
    std::vector<BlockData> Plants;
};

// Only BedWars gets the warm palette; any other type falls through to the green one. Plant grows
// things on Grass_Block alone, so a Ground of another item would leave the islands bare.
Palette PaletteOf(MultiplayerType type) {
    if (type == MultiplayerType::BedWars)
        return {.Ground = BlockDatas::GrassBlockWarm,
                .Soil = BlockData(ItemId::Sandstone),
                .Rock = BlockData(ItemId::Hardened_Clay),
                .Path = BlockData(ItemId::Stained_Clay, uint8_t(ColorId::Orange)),
                .Wood = 4,
                .Plants = {BlockDatas::DeadBushBlock, BlockDatas::PoppyBlock, BlockDatas::OrangeTulipBlock,
                           BlockDatas::DandelionBlock}};
    return {.Ground = BlockDatas::GrassBlock,
            .Soil = BlockData(ItemId::Dirt),
            .Rock = BlockData(ItemId::Stone),
            .Path = BlockData(ItemId::Gravel),
            .Wood = 0,
            .Plants = {BlockDatas::FernBlock, BlockDatas::DandelionBlock, BlockDatas::OxeyeDaisyBlock,
                       BlockDatas::BlueOrchidBlock}};
}

// Heights count from where players stand.
class IslandPainter {
public:
    // Both are held by reference and have to outlive the painter.
    IslandPainter(Brush& brush, const Palette& palette) : _brush(brush), _palette(palette) {}

    // Rounds a platform off, and hangs rock below it.
    void Shape(int z0, int radius) {
        const int reach = radius + 1;
        for (int x = -reach; x <= reach; x++)
            for (int z = -reach; z <= reach; z++) {
                // Taking cubes instead of squares gives an outline between a circle and a square:
                // (5, 5) is about 6.3 from the centre here, not 7.1.
                const float distance =
                    std::pow(std::pow(float(std::abs(x)), 3.0f) + std::pow(float(std::abs(z)), 3.0f), 1 / 3.0f);
                // The edge wanders between radius - 1 and radius + 0.5. With a radius of 7, the
                // cell (7, 0) is land only if the dice show a third or less.
                const float edge = float(radius) + 0.5f - Brush::Dice(x, z + z0) * 1.5f;
                const bool isLand = distance <= edge;
                // Cells beyond the edge are set to air, which cuts the corners off a platform that
                // is already there. On land this makes one layer of ground, two of soil and two of
                // rock.
                for (int y = -5; y < 0; y++)
                    _brush.Set(x, y, z0 + z,
                               !isLand   ? BlockDatas::AirBlock
                               : y == -1 ? _palette.Ground
                               : y > -4  ? _palette.Soil
                                         : _palette.Rock);
                if (!isLand) continue;
                // Land is at most radius + 0.5 away, so this stays above 0 and the root below is
                // valid.
                const float rest = 1 - distance / (float(radius) + 1);
                // Rock hangs deepest in the middle: for a radius of 23 the root gives 18.4 there,
                // and the dice bring the depth to between 18 and 21 layers. Towards the rim it
                // thins out to a few.
                const int depth = int(std::sqrt(rest) * float(radius) * 0.8f + Brush::Dice(x + 7, z + z0) * 3);
                for (int y = -6; y > -6 - depth; y--) _brush.Set(x, y, z0 + z, _palette.Rock);
            }
    }
    void Path(int x0, int z0, int x1, int z1) {
        const int steps = std::max(std::abs(x1 - x0), std::abs(z1 - z0));
        for (int step = 0; step <= steps; step++) {
            // The longer axis sets the number of steps, so the path has no gaps. The max keeps a
            // path of a single point from dividing by zero.
            const int x = x0 + (x1 - x0) * step / std::max(steps, 1), z = z0 + (z1 - z0) * step / std::max(steps, 1);
            for (int side = 0; side < 2; side++)
                _brush.Set(x + (z0 != z1 ? side : 0), -1, z + (z0 == z1 ? side : 0), _palette.Path);
        }
    }
    // Has to run after everything else on its island, because it looks at the world to find grass
    // with air above. Paths, floors and buildings painted later would not be spared.
    void Plant(int z0, int radius, float share) {
        for (int x = -radius; x <= radius; x++)
            for (int z = -radius; z <= radius; z++) {
                const float dice = Brush::Dice(x * 3 + 1, (z + z0) * 5);
                // Plants keep two cells away from the nominal radius, within a plain circle.
                if (dice > share || x * x + z * z > (radius - 2) * (radius - 2)) continue;
                const Vector3i ground = _brush.PlaceOf(x, -1, z0 + z);
                IWorld& world = *IServiceLocator::Current().World();
                if (world.GetBlock(ground).ItemId() != ItemId::Grass_Block) continue;
                if (world.GetBlock(ground + Vector3i::Up).ItemId() != ItemId::Air) continue;
                // The dice that passed lie between 0 and share, so they are stretched to pick the
                // kind as well: with a share of 0.07 and four plants, 0.05 gives int(2.86) = 2,
                // the third. Dice equal to share would give 4, hence the min below.
                const size_t kind = size_t(dice / share * float(_palette.Plants.size()));
                _brush.Set(x, 0, z0 + z, _palette.Plants[std::min(kind, _palette.Plants.size() - 1)]);
            }
    }
    // Four posts and a roof in the colour of the team.
    void Stall(int x, int z, int colour) {
        // Bit 0 of corner picks the side in x and bit 1 the side in z, so 2 stands for (-2, +2).
        for (int corner = 0; corner < Quarters; corner++)
            for (int y = 0; y < 3; y++)
                _brush.Set(x + (corner & 1 ? 2 : -2), y, z + (corner & 2 ? 2 : -2), ItemId::Wood, _palette.Wood);
        for (int dx = -2; dx <= 2; dx++)
            for (int dz = -2; dz <= 2; dz++) {
                _brush.Set(x + dx, -1, z + dz, ItemId::Wooden_Planks, _palette.Wood);
                // The lowest bit makes a chequered roof; it works for negative sums too, as -3 & 1
                // is 1.
                AboveAll(x + dx, 3, z + dz, BlockData(ItemId::Wool, uint8_t((dx + dz) & 1 ? colour : 0)));
            }
        AboveAll(x, 4, z, BlockData(ItemId::Wool, uint8_t(colour)));
    }
    void Lamp(int x, int z) {
        _brush.Box({x, 0, z}, {x, 1, z}, ItemId::Oak_Fence, _palette.Wood);
        _brush.Set(x, 2, z, ItemId::Glowstone);
    }
    // Also over the places that are kept free to stand on.
    void AboveAll(int x, int y, int z, const BlockData& cell) {
        // Goes to the world directly, since Brush::Set would leave out kept columns from y 0 up
        // and tear holes into a roof.
        IServiceLocator::Current().World()->SetBlock(_brush.PlaceOf(x, y, z), cell, {.Render = true, .Deferred = true});
    }

private:
    Brush& _brush;
    const Palette& _palette;
};

void PaintTeam(Brush& brush, const Palette& palette, int colour) {
    IslandPainter painter(brush, palette);
    // With the centre's radius of 39, these distances and radii leave the same way between
    // neighbours from rim to rim: 160 - 112 - 7 - 23 = 18, 112 - 64 - 23 - 7 = 18 and 64 - 7 - 39
    // = 18. Changing one of them makes a crossing longer or shorter.
    painter.Shape(-EggDistance, 7);
    painter.Shape(-IslandDistance, 23);
    painter.Shape(-OutpostDistance, 7);
    // The unturned quarter lies towards negative z, so z - 22 is the egg's side and z + 22 the
    // centre's. The paths stop at 22 because the ragged edge can take a cell off the radius of 23.
    const int z = -IslandDistance;
    // From the egg's side over the spawn point to the centre's.
    painter.Path(0, z - 22, 0, z + 22);
    painter.Path(-16, z - 15, 16, z - 15);
    painter.Path(-15, z, 0, z);
    for (int dx = -2; dx <= 2; dx++)
        for (int dz = -2; dz <= 2; dz++)
            brush.Set(dx, -1, z + dz, ItemId::Concrete, std::max(std::abs(dx), std::abs(dz)) == 2 ? 0 : colour);
    painter.Stall(-16, z, colour);
    for (int x : {-8, 8}) painter.Lamp(x, z - 12);
    for (int x : {-4, 5}) painter.Lamp(x, z + 18);

    // In these, x and z are the place from the island's middle, and y is the height of the tree.
    constexpr Vector3i Trees[] = {{11, 5, 8},  {17, 4, 2}, {9, 4, 17}, {-10, 5, 13},
                                  {-18, 4, 9}, {7, 4, -6}, {-9, 4, -7}};
    for (Vector3i tree : Trees) brush.Tree(tree.x, 0, z + tree.z, tree.y, palette.Wood);
    // A small rampart towards the centre.
    for (int x = -14; x <= 14; x++)
        if (std::abs(x) > 3 && x % 5 != 0)
            brush.Box({x, 0, z + 20}, {x, x % 2 == 0 ? 1 : 0, z + 20}, ItemId::Cobblestone_Wall);

    // The treasure stands on a base of its colour, between four pillars that a shelter can be built on.
    for (int dx = -1; dx <= 1; dx++)
        for (int dz = -1; dz <= 1; dz++) brush.Set(dx, -1, -EggDistance + dz, ItemId::Concrete, colour);
    for (int corner = 0; corner < Quarters; corner++) {
        const int x = corner & 1 ? 3 : -3, dz = corner & 2 ? 3 : -3;
        brush.Box({x, 0, -EggDistance + dz}, {x, 2, -EggDistance + dz}, ItemId::Stone_Bricks);
        brush.Set(x, 3, -EggDistance + dz, ItemId::Glowstone);
    }
    painter.Lamp(5, -OutpostDistance + 3);
    brush.Tree(-4, 0, -OutpostDistance - 3, 4, palette.Wood);
    // Planting comes last, when the paths, floors and trunks are in place.
    painter.Plant(z, 22, 0.07f);
    painter.Plant(-EggDistance, 7, 0.1f);
    painter.Plant(-OutpostDistance, 7, 0.1f);
}

// One quarter of the centre: a ruin on a mound, with a stair on each side, and trees for cover.
void PaintCentre(Brush& brush, const Palette& palette) {
    IslandPainter painter(brush, palette);
    painter.Path(0, -38, 0, -12);
    // Three layers, each a cell smaller on every side, fill y 0 to 2. A quarter paints the whole
    // width for z up to 0, so the four overlap with the same blocks.
    for (int step = 0; step < 3; step++) {
        brush.Box({-1, step, -11 + step}, {1, step, -9}, ItemId::Stone_Bricks);
        for (int x = -8 + step; x <= 8 - step; x++)
            brush.Box({x, step, -8 + step}, {x, step, 0}, step == 2 ? ItemId::Stone_Bricks : ItemId::Cobblestone);
    }
    // After one turn (5, -5) falls on (-5, -5), so tall and short pillars share their places. Each
    // corner ends up with a tall one to y 7, and the beam at y 8 rests on it.
    for (int x : {-5, 5}) {
        const int height = x < 0 ? 7 : 5;
        brush.Box({x, 3, -5}, {x, height, -5}, ItemId::Stone_Bricks, x < 0 ? 1 : 0);
    }
    brush.Box({-5, 8, -5}, {0, 8, -5}, ItemId::Stone_Bricks, 2);
    constexpr Vector3i Trees[] = {{-10, 5, -24}, {13, 6, -27}, {22, 5, -20}, {-19, 5, -31}, {9, 4, -33}};
    for (Vector3i tree : Trees) brush.Tree(tree.x, 0, tree.z, tree.y, palette.Wood);
    for (int x : {-6, 6}) painter.Lamp(x, -21);
    brush.Box({-13, 0, -15}, {-11, 1, -15}, ItemId::Moss_Stone);
    brush.Box({18, 0, -12}, {18, 1, -9}, ItemId::Moss_Stone);
}

// --- Eggs and beds

constexpr int ModelSize = 12;

// How a model of so many cells along each edge is filled; its front looks east.
FurnitureInfo Model(Vector3i size, const std::function<BlockData(Vector3i)>& cellAt) {
    FurnitureInfo model;
    model.BoxSize = ModelSize;
    model.Angle = 0;
    model.Dimensions = size;
    // Centres the model in its box; whole division puts the egg at (12 - 9) / 2 = 1.
    model.Offset = {(ModelSize - size.x) / 2, (ModelSize - size.z) / 2};
    model.ShowInBackpack = false;
    for (int y = 0; y < size.y; y++)
        for (int x = 0; x < size.x; x++)
            for (int z = 0; z < size.z; z++) model.BlockDatas.push_back(cellAt({x, y, z}));
    // Cells lie in the order y, x, z with z running fastest, so a cell is found at (y * size.x +
    // x) * size.z + z.
    return model;
}

FurnitureInfo Egg(uint8_t colour) {
    constexpr Vector3i Size{9, 12, 9};
    return Model(Size, [=](Vector3i cell) {
        const float height = (float(cell.y) + 0.5f) / float(Size.y);
        // Widest below the middle.
        const float width = 4.6f * std::sqrt(std::max(0.0f, 1 - std::pow((height - 0.42f) / 0.58f, 2.0f)));
        // Four is the middle of nine cells, so x and z run from -4 to 4. At the widest layer, y 4,
        // the width is about 4.59: (4, 2) with 20 is inside 21.0, and (4, 3) with 25 is air.
        const float x = float(cell.x) - 4, z = float(cell.z) - 4;
        if (x * x + z * z > width * width) return BlockDatas::AirBlock;
        // Halving the coordinates gives neighbouring cells the same dice, so spots are blocks two
        // cells wide rather than single dots.
        const bool isSpot = Brush::Dice(cell.x / 2 + cell.y / 2 * 7, cell.z / 2 + cell.y / 2) < 0.22f;
        return BlockData(ItemId::Concrete, isSpot ? uint8_t(ColorId::White) : colour);
    });
}

FurnitureInfo Bed(uint8_t colour) {
    constexpr Vector3i Size{12, 6, 8};
    return Model(Size, [=](Vector3i cell) {
        const bool isEnd = cell.x == 0 || cell.x == Size.x - 1, isSide = cell.z == 0 || cell.z == Size.z - 1;
        const BlockData wood(ItemId::Wooden_Planks, 1);
        // The head board at x 0 is 6 high and the foot board 4. In the lowest layer only their
        // corners are filled, which makes the four legs.
        if (isEnd) return cell.y < (cell.x == 0 ? Size.y : 4) && (isSide || cell.y > 0) ? wood : BlockDatas::AirBlock;
        if (cell.y == 1) return wood;
        if (cell.y == 2) return BlockData(ItemId::Wool, uint8_t(ColorId::White));
        // The pillow leaves the outermost cells on both sides open.
        if (cell.y == 3 && cell.x < 4) return isSide ? BlockDatas::AirBlock : BlockData(ItemId::Wool, 0);
        if (cell.y == 3) return BlockData(ItemId::Wool, colour);
        return BlockDatas::AirBlock;
    });
}

}  // namespace

void Maps::KeepTeamTreasures(MultiplayerType type) {
    const WorldData& world = IServiceLocator::Current().GameData()->WorldData;
    FurnitureSerializer store(PathHelper::GetFurnitureSavePath(world.WorldName, world.WorldId));
    IFurnitureSerializer::Ids ids;
    for (Team team : TeamAt) {
        const auto colour = uint8_t(Utils::ToDecorColor(team));
        FurnitureInfo treasure = type == MultiplayerType::BedWars ? Bed(colour) : Egg(colour);
        // The colour serves as the id too, so each team's model is found by its colour, and the
        // list saved at the end holds the same numbers.
        treasure.Id = colour;
        treasure.Name = type == MultiplayerType::BedWars ? "Bed" : "Egg";
        treasure.FitIntoBox();
        store.Save(treasure);
        ids.push_back(colour);
    }
    store.Save(ids);
}

void Maps::PaintIslands(MultiplayerType type) {
    WorldData& world = IServiceLocator::Current().GameData()->WorldData;
    const Palette palette = PaletteOf(type);
    // Every brush starts with an empty set of kept columns, so they are named anew for each turn.
    // They are places in the world and hold for any turn.
    for (int turns = 0; turns < Quarters; turns++) {
        Brush brush(world.WorldSpawnPosition, turns);
        for (const auto& [team, spawn] : world.TeamSpawnPoints) brush.KeepFree(spawn, 2);
        for (const auto& [team, egg] : world.TeamSacredObjectPoints) brush.KeepFree(egg, 1);
        for (const TraderData& trader : world.Traders) brush.KeepFree(trader.Position, 1);
        for (const DistributorData& distributor : world.Distributors) {
            brush.KeepFree(distributor.Position, 1);
            brush.KeepFree(distributor.DropPosition, 1);
        }
        // Done once only: the ragged edge follows unturned coordinates, so a turned pass would
        // draw another rim and cut land off the first.
        if (turns == 0) IslandPainter(brush, palette).Shape(0, 39);
        PaintTeam(brush, palette, int(Utils::ToDecorColor(TeamAt[turns])));
    }
    for (int turns = 0; turns < Quarters; turns++) {
        Brush brush(world.WorldSpawnPosition, turns);
        for (const DistributorData& distributor : world.Distributors) {
            brush.KeepFree(distributor.Position, 1);
            brush.KeepFree(distributor.DropPosition, 1);
        }
        PaintCentre(brush, palette);
    }
    // Planted in one go after all four quarters, so that paths, stairs and tree trunks of each are
    // seen.
    Brush middle(world.WorldSpawnPosition);
    IslandPainter(middle, palette).Plant(0, 38, 0.06f);
    // The ruin fills y 0 to 2, so 3 is the first place on top. The brushes take this position as
    // their middle, so it may only rise once the last is made.
    world.WorldSpawnPosition.y += 3;  // on the ruin
    // The resources were painted over.
    for (const DistributorData& distributor : world.Distributors) {
        // An id that is neither iron nor gold gets diamond. The cell lies below y 0, where keeping
        // a column free does not hold the brush back.
        const ItemId resource = distributor.Id == EntityId::DistributorIron   ? ItemId::Block_of_Iron
                                : distributor.Id == EntityId::DistributorGold ? ItemId::Block_of_Gold
                                                                              : ItemId::Block_of_Diamond;
        IServiceLocator::Current().World()->SetBlock(distributor.DropPosition + Vector3i::Down, BlockData(resource),
                                                     {.Render = true, .Deferred = true});
    }
}

}  // namespace Vantor::Cubora
