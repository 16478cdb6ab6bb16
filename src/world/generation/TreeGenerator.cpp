#include "world/generation/TreeGenerator.h"

#include <iterator>
#include <span>
#include <sstream>

#include "engine/core/Object.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "world/storage/Chunk.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

#include "world/generation/TreeTemplates.inc"

constexpr float CocoaChance = 0.15f;
constexpr int CocoaFromLayer = 3;

struct KindOfTree {
    uint8_t decorId;
    std::span<const char* const> trees;
};
// By SurfaceDecorativeItems.
const KindOfTree Kinds[] = {{0, StandardTrees},     {2, BirchTrees},   {5, DarkOakTrees},
                            {1, NormalSpruceTrees}, {4, SavannaTrees}, {3, JungleTrees}};

}  // namespace

// --- Shapes

TreeTemplate TreeTemplate::Read(const char* text) {
    std::vector<std::vector<std::string>> layers;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream rows(line);
        layers.emplace_back(std::istream_iterator<std::string>(rows), std::istream_iterator<std::string>());
    }
    TreeTemplate tree(int(layers[0].size()), int(layers.size()), int(layers[0][0].size()));
    for (int y = 0; y < tree.Size.y; y++)
        for (int x = 0; x < tree.Size.x; x++)
            for (int z = 0; z < tree.Size.z; z++) {
                char cell = layers[size_t(y)][size_t(x)][size_t(z)];
                tree.Put({x, y, z}, cell == 'W'   ? ItemId::Wood
                                    : cell == 'L' ? ItemId::Leaves
                                    : cell == 'V' ? ItemId::Vines
                                                  : ItemId::Air);
            }
    return tree;
}

ItemId TreeTemplate::At(Vector3i place) const {
    bool isInside =
        place.x >= 0 && place.x < Size.x && place.y >= 0 && place.y < Size.y && place.z >= 0 && place.z < Size.z;
    return isInside ? _cells[Index(place)] : ItemId::Air;
}

Vector3i TreeTemplate::Root() const {
    for (int x = 0; x < Size.x; x++)
        for (int z = 0; z < Size.z; z++)
            if (At({x, 0, z}) == ItemId::Wood) return {x, 0, z};
    throw std::logic_error("No trunk wooden found");
}

TreeTemplate TreeTemplate::Turned(int quarters) const {
    if (quarters == 0) return *this;
    TreeTemplate turned(Size.z, Size.y, Size.x);
    for (ItemId id : {ItemId::Wood, ItemId::Leaves, ItemId::Vines})
        ForEach(id, [&](Vector3i at) { turned.Put({Size.z - 1 - at.z, at.y, at.x}, id); });
    return turned.Turned(quarters - 1);
}

// --- Growing

// Where a tree is to stand, and what it changes.
struct TreeGenerator::Site {
    IWorld& world;
    Cubora::Chunk& chunk;
    Vector3i sapling;  // in the chunk
    bool checkNeighbour;
    TreeTemplate tree;
    EvolvedBlocks& updated;
    Vector3i corner = sapling - tree.Root();

    BlockDataPosition At(Vector3i place) const { return world.GetBlockDataPosition(&chunk, corner + place); }
    bool IsInReach(const BlockDataPosition& cell) const {
        return cell.Chunk && (checkNeighbour || (cell.Chunk == &chunk && cell.InChunkPos.y < Chunk::SIZE_Y - 1));
    }
    void Write(const BlockDataPosition& cell, const BlockData& data) const {
        cell.Chunk->SetBlock(cell.InChunkPos, data, false, false);
        IWorld::AddUpdatedBlock(updated, cell.Chunk, cell.WorldPos, BlockDatas::AirBlock, data);
    }
};

TreeGenerator::TreeGenerator(IServiceLocator& container, SurfaceDecorativeItems kind)
    : _container(container), _kind(kind) {
    const KindOfTree& trees = Kinds[size_t(kind)];
    _decorId = trees.decorId;
    for (const char* text : trees.trees) _trees.push_back(TreeTemplate::Read(text));
}

bool TreeGenerator::GenerateFeature(Chunk& chunk, Vector3i position, bool checkNeighbour, EvolvedBlocks& updated) {
    updated = {};
    updated.Success = checkNeighbour;
    int index = RandomManager::Next(int(_trees.size()));
    const TreeTemplate& tree = _trees[size_t(index)];
    bool isTurnable =
        _kind != SurfaceDecorativeItems::BirchTree && !(_kind == SurfaceDecorativeItems::DarkOakTree && index == 0);
    int quarters = isTurnable ? RandomManager::Next(3) : 0;
    Site site{Engine::Need(_container.World()), chunk, position, checkNeighbour, tree.Turned(quarters), updated};
    if (!CheckIfTreeCanBePlacedHere(site)) return false;
    PlaceTree(site);
    return true;
}

// Jungle trees also stand in shallow water.
bool TreeGenerator::IsFree(const BlockData& cell) const {
    return cell.ItemId() == ItemId::Air ||
           (_kind == SurfaceDecorativeItems::JungleTree && cell.ItemId() == ItemId::Flowing_Water);
}

bool TreeGenerator::CheckIfTreeCanBePlacedHere(const Site& site) const {
    auto at = [&](int above) { return site.chunk.GetBlock(site.sapling + Vector3i::Up * above); };
    ItemId ground = at(-1).ItemId();
    if (!IsFree(at(0)) || (ground != ItemId::Grass_Block && ground != ItemId::Dirt)) return false;
    if (at(0).ItemId() == ItemId::Flowing_Water && at(1).ItemId() == ItemId::Flowing_Water) return false;
    bool fits = true;
    for (ItemId id : {ItemId::Wood, ItemId::Leaves, ItemId::Vines})
        site.tree.ForEach(id, [&](Vector3i place) {
            if (!fits) return;
            BlockDataPosition cell = site.At(place);
            fits = site.IsInReach(cell) && IsFree(cell.BlockData());
        });
    return fits;
}

void TreeGenerator::PlaceTree(const Site& site) const {
    for (ItemId id : {ItemId::Wood, ItemId::Leaves})
        site.tree.ForEach(id, [&](Vector3i place) { site.Write(site.At(place), BlockData(id, _decorId)); });
    bool isJungle = _kind == SurfaceDecorativeItems::JungleTree;
    if (isJungle || _kind == SurfaceDecorativeItems::NormalSpruceTree || _kind == SurfaceDecorativeItems::DarkOakTree)
        FillGroundUnderTheTrunk(site);
    if (!isJungle) return;
    DecorateWithVines(site);
    if (Engine::Random::Value() < CocoaChance) DecorateWithCocoa(site);
}

// A wide trunk may stand over an edge.
void TreeGenerator::FillGroundUnderTheTrunk(const Site& site) const {
    site.tree.ForEach(ItemId::Wood, [&](Vector3i place) {
        for (int depth = 1; place.y == 0 && depth <= 3; depth++) {
            BlockDataPosition cell = site.At(place + Vector3i::Down * depth);
            ItemId id = cell.BlockData().ItemId();
            if (cell.Chunk && (id == ItemId::Air || id == ItemId::Flowing_Water))
                site.Write(cell, BlockDatas::DirtBlock);
        }
    });
}

void TreeGenerator::DecorateWithVines(const Site& site) const {
    auto hangsOn = [&](Vector3i place) {
        ItemId id = site.tree.At(place);
        return id == ItemId::Leaves || id == ItemId::Wood;
    };
    auto isFree = [&](const BlockDataPosition& cell) {
        return cell.Chunk == &site.chunk && cell.InChunkPos.y < Chunk::SIZE_Y - 1 &&
               cell.BlockData().ItemId() == ItemId::Air;
    };
    site.tree.ForEach(ItemId::Vines, [&](Vector3i place) {
        int room = 0;
        for (Vector3i below = place + Vector3i::Down; below.y >= 0; below.y--, room++)
            if (site.tree.At(below) != ItemId::Air || !isFree(site.At(below))) break;
        const BlockData& vine = hangsOn(place + Vector3i::Left)    ? BlockDatas::VinesWest
                                : hangsOn(place + Vector3i::Right) ? BlockDatas::VinesEast
                                : hangsOn(place + Vector3i::Back)  ? BlockDatas::VinesSouth
                                                                   : BlockDatas::VinesNorth;
        int length = Engine::Random::Range(1, std::max(1, room) + 1);
        for (int i = 0; i < length; i++) {
            BlockDataPosition cell = site.At(place + Vector3i::Down * i);
            if (isFree(cell)) site.Write(cell, vine);
        }
    });
}

// At most one pod, beside the first log with a free side.
void TreeGenerator::DecorateWithCocoa(const Site& site) const {
    struct Side {
        Vector3i step;
        Direction face, log;
    };
    static constexpr Side Sides[] = {{Vector3i::Right, Direction::East, Direction::West},
                                     {Vector3i::Left, Direction::West, Direction::East},
                                     {Vector3i::Forward, Direction::North, Direction::South},
                                     {Vector3i::Back, Direction::South, Direction::North}};
    bool isPlaced = false;
    site.tree.ForEach(ItemId::Wood, [&](Vector3i place) {
        if (isPlaced || place.y < CocoaFromLayer) return;
        Vector3i log = site.corner + place;
        for (const Side& side : Sides) {
            BlockDataPosition cell = site.At(place + side.step);
            if (isPlaced || cell.Chunk != &site.chunk || cell.BlockData().ItemId() != ItemId::Air) continue;
            site.Write(cell, BlockData({.ItemId = ItemId::Cocoa,
                                        .DecorId = uint8_t((log.x + log.y + log.z) % 3),
                                        .Width = 7,
                                        .Face = side.face,
                                        .Overlay = side.log}));
            isPlaced = true;
        }
    });
}

}  // namespace Vantor::Cubora
