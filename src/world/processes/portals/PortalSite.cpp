/*
 * Chooses where in a chunk a new portal frame goes. FindSpaceForPortal limits the height, fetches
 * the chunk and builds a SiteSearch, which prepares the heights to try and the cells a frame would
 * take. The search looks for an open site first and then tries the middle column. The site found
 * is in chunk coordinates and is moved to world coordinates before the pattern gets its corners.
 */
#include "world/processes/portals/PortalSite.h"

#include "frame/DebugVantor.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int ChunkMiddle = 8;
constexpr int LowestSite = 6, SiteCeiling = 123;

// 0, step, -step, 2 step … while below `max`.
std::vector<int> SymetricEnumerable(int max, int step) {
    // With a max of 5 and a step of 2 this gives 0, 2, -2, 4, -4, so the nearest values are tried
    // first. The step must be positive, or the loop wouldn't end.
    std::vector<int> values{0};
    for (int value = step; value < max; value += step) values.insert(values.end(), {value, -value});
    return values;
}

// True for blocks that are neither liquid nor collide. Its negation serves as the test for
// footing, which is why liquid can carry a frame.
bool IsBlockForPortalCouldBePlaced(const BlockData& block) {
    return !Is::Liquid(block.ItemId()) && !BlockOf(block).IsCollider();
}

// Works with places in the chunk.
class SiteSearch {
public:
    // The pattern is taken by value, as the constructor moves its corners about; the caller's
    // pattern stays untouched.
    SiteSearch(PortalPatternSettings pattern, PortalPatternSettings::Size size, const BlockDataPosition& target)
        : _chunk(*target.Chunk),
          _size(pattern.IsDirrectionX() ? Vector3i(size.Width, size.Height, 1) : Vector3i(1, size.Height, size.Width)) {
        const int level = _chunk.GetLiquidHeight(target.InChunkPos.x, target.InChunkPos.z);
        // Goes outwards from the liquid level by twos: level 63 gives 63, 65, 61, 67 and so on.
        // With a frame 6 high, heights from 6 to 116 are kept.
        for (int offset : SymetricEnumerable(SiteCeiling, 2))
            if (level + offset >= LowestSite && level + offset < SiteCeiling - _size.y)
                _heights.push_back(level + offset);
        // Five frames side by side across the plane, placed around the origin, so the cells are
        // offsets from a site. Cells of overlapping platforms occur more than once, which doesn't
        // matter to the checks.
        for (int layer = -2; layer <= 2; layer++) {
            pattern.PositionToCorners(pattern.Across() * layer, size);
            for (const auto& part : {pattern.FrameBlocks(), pattern.InnerBlocks()})
                _footprint.insert(_footprint.end(), part.begin(), part.end());
        }
    }

    std::optional<Vector3i> InTheOpen() const {
        // Keeps the site away from the chunk's edges by more than half the extent: 4 cells need a
        // coordinate above 2.
        auto fits = [](int at, int extent) { return at > extent / 2 && at < Chunk::SIZE_X - 1 - extent / 2; };
        auto blockAt = [&](Vector3i place) { return _chunk.GetBlock(place); };
        // Height comes first, so a site far from the middle at a near height beats a central one
        // further up or down. Sideways the steps are as long as the frame's extent, starting at
        // the middle.
        for (int y : _heights)
            for (int x : SymetricEnumerable((Chunk::SIZE_X - _size.x) / 2, _size.x))
                for (int z : SymetricEnumerable((Chunk::SIZE_Z - _size.z) / 2, _size.z)) {
                    const Vector3i site(ChunkMiddle + x, y, ChunkMiddle + z);
                    if (fits(site.x, _size.x) && fits(site.z, _size.z) &&
                        IsBlockForPortalCouldBePlaced(blockAt(site)) && HasFooting(site, blockAt))
                        return site;
                }
        return std::nullopt;
    }

    // Also inside of rock, but not drowned.
    std::optional<Vector3i> InTheMiddleColumn() const {
        auto blockAt = [&](Vector3i place) { return IWorld::GetBlockData(&_chunk, place); };
        for (int y : _heights) {
            const Vector3i site(ChunkMiddle, y, ChunkMiddle);
            auto isLiquid = [&](Vector3i offset) { return Is::Liquid(blockAt(site + offset).ItemId()); };
            // A height is passed over only if the whole footprint is liquid; a single other block
            // is enough to go on to the footing.
            if (!std::ranges::all_of(_footprint, isLiquid) && HasFooting(site, blockAt)) return site;
        }
        return std::nullopt;
    }

private:
    bool HasFooting(Vector3i site, const auto& blockAt) const {
        // Offsets with y 0 are the frame's bottom row. One block below any of them that is liquid
        // or collides is enough.
        return std::ranges::any_of(_footprint, [&](Vector3i offset) {
            return offset.y == 0 && !IsBlockForPortalCouldBePlaced(blockAt(site + offset + Vector3i::Down));
        });
    }

    Chunk& _chunk;
    const Vector3i _size;
    std::vector<int> _heights;
    std::vector<Vector3i> _footprint;
};

}  // namespace

void FindSpaceForPortal(PortalPatternSettings& pattern, PortalPatternSettings::Size size, Vector3i target,
                        IWorld& world) {
    // A frame that reaches out of the world could never be lit again.
    target.y = std::clamp(target.y, LowestSite, SiteCeiling - size.Height);
    if (const BlockDataPosition place = world.GetBlockDataPosition(target, false); place.Chunk) {
        const SiteSearch search(pattern, size, place);
        std::optional<Vector3i> site = search.InTheOpen();
        if (!site) site = search.InTheMiddleColumn();
        // Sites are relative to the chunk, while the corners have to be in world coordinates.
        if (site) target = *site + place.Chunk->WorldPos().Pos;
    } else {
        DebugVantor::Log("FindSpaceForPortal: chunk == null");
    }
    pattern.PositionToCorners(target, size);
}

}  // namespace Vantor::Cubora
