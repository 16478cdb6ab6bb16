/*
 * Grows trees from text templates. GenerateFeature picks a template, turns it and puts everything
 * about the attempt into a Site; CheckIfTreeCanBePlacedHere then tests the cells before PlaceTree
 * writes the first, so a refused tree leaves the land as it was. Wood and leaves come first, then,
 * depending on the kind, ground under the trunk, vines and a pod. `checkNeighbour` decides whether
 * the tree may reach into other chunks and whether writes in its own chunk are reported.
 */
#include "world/generation/TreeGenerator.h"

#include <span>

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

// The value of SurfaceDecorativeItems is the index into `Kinds`, so the entries must keep that
// order; `at` throws on a value past the end.
struct KindOfTree {
    uint8_t decorId;
    std::span<const char* const> trees;
};
// By SurfaceDecorativeItems.
constexpr std::array<KindOfTree, 6> Kinds{{{0, StandardTrees},
                                           {2, BirchTrees},
                                           {5, DarkOakTrees},
                                           {1, NormalSpruceTrees},
                                           {4, SavannaTrees},
                                           {3, JungleTrees}}};

}  // namespace

// Where a tree is to stand, and what it changes.
struct TreeGenerator::Site {
    IWorld& world;
    Cubora::Chunk& chunk;
    Vector3i sapling;  // in the chunk
    bool checkNeighbour;
    // The turned tree. `corner` is initialised from it and from `sapling`, so both must stay
    // declared before it.
    TreeTemplate tree;
    EvolvedBlocks& updated;
    Vector3i corner = sapling + tree.GetOffset();

    BlockDataPosition At(Vector3i place) const { return world.GetBlockDataPosition(&chunk, corner + place); }
    // A cell without a chunk is out of reach. Without `checkNeighbour` the tree must also fit into
    // its own chunk, below the topmost layer.
    bool IsInReach(const BlockDataPosition& cell) const {
        return cell.Chunk && (checkNeighbour || (cell.Chunk == &chunk && cell.InChunkPos.y < Chunk::SIZE_Y - 1));
    }
    void Write(const BlockDataPosition& cell, const BlockData& data) const {
        cell.Chunk->SetBlock(cell.InChunkPos, data);
        // GenerateFeature sets `Success` to `checkNeighbour` before the first write. Where it is
        // false, a cell of the tree's own chunk changes without a report.
        if (updated.Success || cell.Chunk != &chunk)
            IWorld::AddUpdatedBlock(updated, cell.Chunk, cell.WorldPos, BlockDatas::AirBlock, data);
    }
};

TreeGenerator::TreeGenerator(IServiceLocator& container, SurfaceDecorativeItems kind)
    : BaseFeatureGenerator(ItemId::Wood, Kinds.at(size_t(kind)).decorId),
      _container(container),
      _kind(kind),
      _trees(TemplatesOf(kind)) {}

std::vector<TreeTemplate> TreeGenerator::TemplatesOf(SurfaceDecorativeItems kind) {
    std::vector<TreeTemplate> trees;
    // The texts are read once, at construction, so that GenerateFeature just picks from the
    // results.
    for (const char* text : Kinds.at(size_t(kind)).trees) trees.push_back(TreeTemplate::Read(text));
    return trees;
}

bool TreeGenerator::GenerateFeature(Chunk& chunk, Vector3i position, bool checkNeighbour, EvolvedBlocks& updated) {
    updated = {};
    updated.Success = checkNeighbour;
    int index = RandomManager::Next(int(_trees.size()));
    const TreeTemplate& tree = _trees[size_t(index)];
    // Birches and the first of the dark oaks keep the direction of their template.
    bool isTurnable =
        _kind != SurfaceDecorativeItems::BirchTree && !(_kind == SurfaceDecorativeItems::DarkOakTree && index == 0);
    int quarters = isTurnable ? RandomManager::Next(3) : 0;
    Site site{*_container.World(), chunk, position, checkNeighbour, tree.RotateTree(quarters), updated};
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
    // One layer of water is shallow enough, two are not. For the other kinds IsFree has already
    // refused water.
    if (at(0).ItemId() == ItemId::Flowing_Water && at(1).ItemId() == ItemId::Flowing_Water) return false;
    bool fits = true;
    site.tree.ForEach([&](Vector3i place, ItemId id) {
        // ForEach isn't stopped by a failure, so the cells after it are skipped here. Air in the
        // template needs no room; vines do, like wood and leaves.
        if (!fits || id == ItemId::Air) return;
        BlockDataPosition cell = site.At(place);
        fits = site.IsInReach(cell) && IsFree(cell.BlockData());
    });
    return fits;
}

void TreeGenerator::PlaceTree(const Site& site) const {
    // Vines are left out, as DecorateWithVines works out their side and length.
    site.tree.ForEach([&](Vector3i place, ItemId id) {
        if (id == ItemId::Wood || id == ItemId::Leaves) site.Write(site.At(place), BlockData(id, MainDecorId));
    });
    bool isJungle = _kind == SurfaceDecorativeItems::JungleTree;
    if (isJungle || _kind == SurfaceDecorativeItems::NormalSpruceTree || _kind == SurfaceDecorativeItems::DarkOakTree)
        FillGroundUnderTheTrunk(site);
    if (!isJungle) return;
    // Vines go before the pod, which then takes a cell that is still air.
    DecorateWithVines(site);
    if (Engine::Random::Value() < CocoaChance) DecorateWithCocoa(site);
}

// A wide trunk may stand over an edge.
void TreeGenerator::FillGroundUnderTheTrunk(const Site& site) const {
    site.tree.ForEach([&](Vector3i place, ItemId part) {
        if (part != ItemId::Wood || place.y != 0) return;
        // A solid block doesn't end the search: with air at depth 1, stone at 2 and air at 3, both
        // airs become dirt.
        for (int depth = 1; depth <= 3; depth++) {
            BlockDataPosition cell = site.At(place + Vector3i::Down * depth);
            ItemId id = cell.BlockData().ItemId();
            if (cell.Chunk && (id == ItemId::Air || id == ItemId::Flowing_Water))
                site.Write(cell, BlockDatas::DirtBlock);
        }
    });
}

void TreeGenerator::DecorateWithVines(const Site& site) const {
    // Asks the template, not the world, so the wood of another tree isn't taken for a hold.
    auto hangsOn = [&](Vector3i place) {
        ItemId id = site.tree.At(place);
        return id == ItemId::Leaves || id == ItemId::Wood;
    };
    // Stricter than IsInReach: vines stay in the tree's own chunk even with `checkNeighbour`.
    auto isFree = [&](const BlockDataPosition& cell) {
        return cell.Chunk == &site.chunk && cell.InChunkPos.y < Chunk::SIZE_Y - 1 &&
               cell.BlockData().ItemId() == ItemId::Air;
    };
    site.tree.ForEach([&](Vector3i place, ItemId part) {
        if (part != ItemId::Vines) return;
        int room = 0;
        // Counts the empty cells below, down to the template's floor. For a vine at 5 over leaves
        // at 2, cells 4 and 3 are free, so `room` is 2.
        for (Vector3i below = place + Vector3i::Down; below.y >= 0; below.y--, room++)
            if (site.tree.At(below) != ItemId::Air || !isFree(site.At(below))) break;
        const BlockData& vine = hangsOn(place + Vector3i::Left)    ? BlockDatas::VinesWest
                                : hangsOn(place + Vector3i::Right) ? BlockDatas::VinesEast
                                : hangsOn(place + Vector3i::Back)  ? BlockDatas::VinesSouth
                                                                   : BlockDatas::VinesNorth;
        // No room counts as 1, so that the vine can still take its own cell.
        int length = Engine::Random::Range(1, std::max(1, room) + 1);
        for (int i = 0; i < length; i++) {
            BlockDataPosition cell = site.At(place + Vector3i::Down * i);
            // The vine's own cell wasn't tested for `room` and may lie in another chunk, so it is
            // tested here.
            if (isFree(cell)) site.Write(cell, vine);
        }
    });
}

// At most one pod, beside the first log with a free side.
void TreeGenerator::DecorateWithCocoa(const Site& site) const {
    // `step` leads from the log to the pod, so `log`, the direction back, is the opposite of
    // `face`.
    struct Side {
        Vector3i step;
        Direction face, log;
    };
    static constexpr Side Sides[] = {{Vector3i::Right, Direction::East, Direction::West},
                                     {Vector3i::Left, Direction::West, Direction::East},
                                     {Vector3i::Forward, Direction::North, Direction::South},
                                     {Vector3i::Back, Direction::South, Direction::North}};
    bool isPlaced = false;
    site.tree.ForEach([&](Vector3i place, ItemId part) {
        // Layers count from the template's floor: logs in layers 0 to 2 get no pod.
        if (isPlaced || part != ItemId::Wood || place.y < CocoaFromLayer) return;
        Vector3i log = site.corner + place;
        for (const Side& side : Sides) {
            BlockDataPosition cell = site.At(place + side.step);
            // `isPlaced` is asked here too, or one log could get a pod on each free side.
            if (isPlaced || cell.Chunk != &site.chunk || cell.BlockData().ItemId() != ItemId::Air) continue;
            // The variant follows from the log's place in the chunk's coordinates: 5, 70 and 4 add
            // up to 79, which gives 1.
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
