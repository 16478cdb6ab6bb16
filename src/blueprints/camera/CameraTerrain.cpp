/*
 * Answers the blueprint camera's questions about space by reading blocks cell by cell, along a
 * ray, up and down a column, or around a box. Two tests carry the rest: IsSolid asks for
 * colliders, for floors and landing places, while IsOpen asks whether a camera may be in a cell
 * and has a third answer for chunks that aren't loaded. Nothing is kept between calls, so an
 * answer holds only until the world changes.
 */
#include "blueprints/camera/CameraTerrain.h"

#include "common/Utils.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Keeps the ends of an open range off the cells that bound it.
constexpr float GapToBlocks = 0.1f;
constexpr int MostBlocksBeyondWanted = 2;
// Of the ring in which a player lands beside a blueprint, beyond the blueprint's longer side.
constexpr int LandingRingInner = 2, LandingRingOuter = 6;
constexpr int HighestLanding = 124, LandingTriesInFlight = 10, LandingTriesOnFoot = 20;

// Callers pass on what GetChunk returns, so IsStable must turn down a null chunk before the state
// is read.
static bool IsGenerated(const Chunk* chunk) {
    return IsStable(chunk) && chunk->State().IsBiomeInited();
}

bool CameraTerrain::InNether() const {
    return _container.LocalPlayer()->PlayerData()->DimensionType == DimensionType::Nether;
}

// Void and air are ruled out before the block's own properties are looked up.
bool CameraTerrain::IsSolid(Vector3i cell) const {
    const BlockData block = _container.World()->GetBlockData(cell);
    return block.ItemId() != ItemId::Void && block.ItemId() != ItemId::Air && BlockOf(block).IsCollider();
}

std::optional<bool> CameraTerrain::IsOpen(Vector3i cell) const {
    // Comes before the chunk test, so cells above the world have an answer even where nothing is
    // loaded.
    if (cell.y >= Chunk::SIZE_Y) return !InNether();
    if (!_container.World()->GetChunk(cell)) return std::nullopt;
    const ItemId id = _container.World()->GetBlockData(cell).ItemId();
    // A portal counts as closed, whether or not it is a collider. Void is open except in the
    // Nether.
    return id == ItemId::Void ? !InNether() : id != ItemId::Portal && !IsSolid(cell);
}

// Steps outwards one block at a time to the first open cell and on to the next closed one, then
// inwards to lower the minimum. With start 5, wanted 10 and closed cells at 3 and 8, the maximum
// becomes 8 - 1 - 0.1 = 6.9 and the minimum 4.1. Cells that aren't loaded are skipped and end
// neither search.
CameraTerrain::DistanceRange CameraTerrain::OpenRange(const Engine::Ray& ray, float start, float wanted) const {
    DistanceRange range;
    const float farthest = range.max;
    bool free = false;
    int blocked = 0;
    for (float out = start; out < farthest && blocked <= MostBlocksBeyondWanted; out++) {
        const Vector3i cell = Utils::ToV3i(ray.Point(out));
        if (cell.y < 0) break;
        const std::optional<bool> open = IsOpen(cell);
        if (!open) continue;
        if (free) {
            if (!*open) range.max = out - 1 - GapToBlocks;
            // Open as far as wanted is enough; the maximum then stays at its default.
            if (!*open || out >= wanted) break;
        } else {
            range.min = out + GapToBlocks;
            range.max = std::max(range.max, range.min);
            free = *open;
            // Only closed cells at or beyond the wanted distance count. With wanted 6 and no open
            // cell, the search gives up after 6, 7 and 8.
            blocked += !free && out >= wanted;
        }
    }
    for (float in = start; in > 1; in--) {
        const Vector3i cell = Utils::ToV3i(ray.Point(in));
        if (cell.y < 0) break;
        const std::optional<bool> open = IsOpen(cell);
        if (!open) continue;
        if (!*open && free) break;
        if (!*open) continue;
        range.min = in + GapToBlocks;
        // Only if the way out found nothing open does the first open cell on the way in set the
        // maximum; later ones just lower the minimum.
        if (!std::exchange(free, true)) range.max = range.min;
    }
    return range;
}

std::optional<Engine::Vector3> CameraTerrain::OffTheFaces(Engine::Vector3 eye) const {
    constexpr float Farthest = 0.3f;  // from the middle of a cell towards a block
    const Vector3i cell = Utils::ToV3i(eye);
    // Cells that aren't loaded pass for open, here and for the neighbours, so they neither reject
    // nor push the eye.
    if (!IsOpen(cell).value_or(true)) return std::nullopt;
    for (const Vector3i side : Vector3i::Directions6) {
        if (IsOpen(cell + side).value_or(true)) continue;
        const Engine::Vector3 way = Utils::ToV3(side);
        // Pushes back only the excess: an eye 0.45 from the middle towards a block moves by 0.15,
        // one at 0.2 stays. Each side is handled alone, so in a corner the eye moves along both
        // axes.
        eye -= way * std::max(Engine::Dot(eye - Utils::ToV3(cell), way) - Farthest, 0.0f);
    }
    return eye;
}

bool CameraTerrain::CheckNeighbourChunks(Engine::Vector3 centre, Vector3i size) const {
    const Vector3i middle = Utils::ToV3i(centre), least = Utils::ToV3i(centre - Utils::ToV3(size) / 2);
    for (const int dx : {-Chunk::SIZE_X, 0, Chunk::SIZE_X}) {
        for (const int dz : {-Chunk::SIZE_Z, 0, Chunk::SIZE_Z}) {
            // The mask rounds down to a multiple of 16 for negative cells too: -5 gives -16, where
            // a division would give 0.
            const Vector2i column((middle.x + dx) & ~15, (middle.z + dz) & ~15);
            const Chunk* chunk = _container.World()->GetChunk(column);
            if (IsGenerated(chunk) && !chunk->IsEdgeChunk()) continue;
            const bool reachesX = (least.x & ~15) == column.x || ((least.x + size.x) & ~15) == column.x;
            const bool reachesZ = (least.z & ~15) == column.z || ((least.z + size.z) & ~15) == column.z;
            return !(reachesX && reachesZ && least.y >= 0 && least.y < Chunk::SIZE_Y);
        }
    }
    return true;
}

std::optional<CameraTerrain::Surface> CameraTerrain::VerticalRaycast(Vector3i origin) const {
    if (!IsGenerated(_container.World()->GetChunk(origin))) return std::nullopt;
    Vector3i cell = origin;
    if (IsSolid(cell)) {
        while (IsSolid(cell + Vector3i::Up)) cell.y++;
        // A stack that reaches the top row has no cell above it to stand a box in.
        if (cell.y >= Chunk::SIZE_Y - 1) return std::nullopt;
    } else {
        while (cell.y >= 0 && !IsSolid(cell)) cell.y--;
        if (cell.y < 0) return std::nullopt;
    }
    return Surface{cell, _container.World()->GetBlockData(cell)};
}

// Starts with the neighbour, never the cell itself. From height 9 down to a floor block at 4 it
// returns 5. In a column that isn't loaded no floor can be found, so it moves a single cell. The
// direction must not be 0, or the loop would not advance.
std::optional<Vector3i> CameraTerrain::NextFloor(Vector3i cell, int direction, int limit) const {
    const bool loaded = _container.World()->GetChunk(cell);
    for (cell.y += direction; direction < 0 ? cell.y >= 1 : cell.y < limit; cell.y += direction)
        if (!loaded || (!IsSolid(cell) && IsSolid(cell + Vector3i::Down))) return cell;
    return std::nullopt;
}

std::optional<Vector3i> CameraTerrain::TryGetPosNearBlueprint(Vector3i centre, Vector3i size, bool soaring) const {
    // The longer side keeps the ring clear of the box whichever way it lies: a side of 10 gives a
    // ring from 12 to 16.
    const int side = std::max(size.x, size.z), reach = side + LandingRingOuter;
    for (int tries = soaring ? LandingTriesInFlight : LandingTriesOnFoot; tries > 0; tries--) {
        const Engine::Vector2 way =
            RandomManager::RandomPointInsideCircle(float(reach), float(side + LandingRingInner));
        const Vector3i start = centre + Utils::ToV3i(Engine::Vector3(way.x, 0, way.y));
        if (!_container.World()->GetChunk(start)) continue;
        const std::optional<Vector3i> cell = Settle(start, centre, reach, !soaring);
        // Settle may stop at its height limit while still in rock, and doesn't look at the head's
        // cell, so both are tested here.
        if (cell && !IsSolid(*cell) && !IsSolid(*cell + Vector3i::Up)) return cell;
    }
    return std::nullopt;
}

// Out of the ground, or down to it; none when that is out of reach.
std::optional<Vector3i> CameraTerrain::Settle(Vector3i cell, Vector3i centre, int reach, bool grounded) const {
    if (IsSolid(cell)) {
        while (IsSolid(cell) && cell.y <= HighestLanding) cell.y++;
        return cell;
    }
    // The distance includes height, which also ends the fall over a bottomless hole. With reach 16
    // and a start 14 aside, it gives up 8 below the centre if there is still no floor.
    for (; grounded && !IsSolid(cell + Vector3i::Down); cell.y--)
        if (Utils::ToV3(cell - centre).Length() > float(reach)) return std::nullopt;
    return cell;
}

}  // namespace Vantor::Cubora
