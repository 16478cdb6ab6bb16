/*
 * Answers what a ray meets: cells, plain boxes or the selection cubes of blueprints. GetDigBlocks
 * collects cells near a ray, and the cell queries then test such a list by the boxes of the
 * blocks. Those queries share Hit, which writes its result only on success, and Nearest, which
 * keeps shortening the reach to the best hit so far. The blueprint queries test unit cubes in the
 * same way, while AabbRaycast works face by face.
 */
#include "world/storage/AABBHelper.h"

#include <algorithm>
#include <cmath>

#include "blueprints/BlueprintEntity.h"
#include "common/Utils.h"
#include "engine/platform/Device.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/Chunk.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora::AABBHelper {

namespace {

using Engine::Box;
using Engine::Ray;
using Engine::Vector3;

constexpr float DigRadius = 1;            // around the ray
constexpr float ConeTolerance = 1.1f;     // cones are a bit wider than asked for
constexpr uint8_t LastClosedDecorId = 3;  // of doors

Box BoxOf(const SurroundingBlock& cell) {
    Box box = BlockOf(cell.BlockData()).GetBoundBox(cell.BlockData());
    // The block gives its box relative to its cell, so the cell's position is added to get world
    // coordinates.
    box.centre += Utils::ToV3(cell.Position());
    return box;
}

// No hit lies beyond `distance`.
bool Hit(const Ray& ray, const Box& box, const SurroundingBlock& cell, float distance, AABBRaycastResult& result) {
    float at;
    // A miss leaves `result` as it was, and callers rely on that to keep their earlier hit. A box
    // exactly at `distance` still counts, which is why the later of two equal hits wins.
    if (!box.Hit(ray, at) || at > distance) return false;
    Vector3 point = ray.Point(at);
    result = {cell, CalculateNormal(box, point), point, at};
    return true;
}

template <class Filter>
AABBRaycastResult Nearest(const Ray& ray, std::span<const SurroundingBlock> cells, Filter passes) {
    AABBRaycastResult nearest = AABBRaycastResult::None;
    // Starts without a limit. After a hit at 3, a box at 5 fails inside Hit and can't replace it.
    float distance = std::numeric_limits<float>::max();
    for (const SurroundingBlock& cell : cells)
        if (passes(cell) && Hit(ray, BoxOf(cell), cell, distance, nearest)) distance = nearest.Distance;
    return nearest;
}

bool StopsRays(const BlockData& cell) {
    // These three stop a ray whether or not their block is a collider.
    switch (cell.ItemId()) {
        case ItemId::Portal:
        case ItemId::Cobweb:
        case ItemId::Snow: return true;
        default: return cell.IsBlueprint() || InnerBlockOf(cell).IsCollider();
    }
}

bool IsOpenDoor(const BlockData& cell) {
    return BlockHelper::IsDoor(cell) && cell.DecorId() > LastClosedDecorId;
}

bool CanBeDug(const BlockData& cell) {
    // The inner id is what counts, so a visible planned block is judged by the block it stands
    // for.
    ItemId id = cell.InnerItemId();
    return !cell.IsInvisibleBlueprint() && id != ItemId::Air && id != ItemId::Void;
}

SurroundingBlock SelectionOf(const BlueprintEntity& blueprint) {
    // Carries empty block data: only the position of a selection hit means anything.
    return {blueprint.WorldSelectionPos(), BlockData(), false, false};
}
Box CubeAt(const SurroundingBlock& selection) {
    // Half extents of 0.5 make a cube of one block around the cell's position, which is its
    // centre.
    return {Utils::ToV3(selection.Position()), Vector3::One * 0.5f};
}

}  // namespace

// --- Cells

std::vector<SurroundingBlock> GetDigBlocks(IServiceLocator& container, const Ray& ray, float dist) {
    std::vector<SurroundingBlock> near;
    GetDigBlocks(container, ray, dist, near);
    return near;
}

void GetDigBlocks(IServiceLocator& container, const Ray& ray, float dist, std::vector<SurroundingBlock>& near) {
    near.clear();
    // Only cells in the box between the two end cells are looked at. A ray along one axis
    // therefore yields a single row, even though DigRadius would allow its neighbours.
    const Vector3i from = Utils::ToV3i(ray.origin), to = Utils::ToV3i(ray.Point(dist));
    const Vector3i low(std::min(from.x, to.x), std::max(std::min(from.y, to.y), 0), std::min(from.z, to.z));
    const Vector3i high(std::max(from.x, to.x), std::min(std::max(from.y, to.y), Chunk::SIZE_Y - 1),
                        std::max(from.z, to.z));
    // A ray wholly above or below the world ends here, before a pointer is made for a cell that
    // doesn't exist. From y -5 to -2, for example, low.y is 0 and high.y is -2.
    if (low.y > high.y) return;

    // One pointer for each axis: each inner one starts as a copy, so walking a row doesn't move
    // the start of the next row or slice.
    VoxelPtrGlobal slice(container, low);
    for (int z = low.z; z <= high.z; z++, slice.GoForward()) {
        VoxelPtrGlobal row = slice;
        for (int y = low.y; y <= high.y; y++, row.GoUp()) {
            VoxelPtrGlobal cell = row;
            for (int x = low.x; x <= high.x; x++, cell.GoRight()) {
                Vector3 way = Vector3(float(x), float(y), float(z)) - ray.origin;
                // For a direction of length one, the cross product is as long as the cell centre's
                // distance from the ray. On a diagonal from the origin in x and y, cell (1, 0, 0)
                // gives a square of 0.5 and is kept; (2, 0, 0) gives 2 and is skipped. This is
                // tested before the block is read.
                if (Cross(ray.direction, way).SqrLength() > DigRadius * DigRadius) continue;
                BlockData data = cell.BlockData();
                if (CanBeDug(data)) near.emplace_back(Vector3i(x, y, z), data, false, false);
            }
        }
    }
}

AABBRaycastResult AABBGetNearestHit(const Ray& ray, std::span<const SurroundingBlock> surroundingBlocks,
                                    const CellFilter& predicate) {
    // An empty std::function throws when called, so it is tested first and lets every cell pass.
    return Nearest(ray, surroundingBlocks, [&](auto& cell) { return !predicate || predicate(cell); });
}

AABBRaycastResult AABBGetFirstColliderHit(const Ray& ray, std::span<const SurroundingBlock> surroundingBlocks) {
    return Nearest(ray, surroundingBlocks, [](auto& cell) { return StopsRays(cell.BlockData()); });
}

std::vector<AABBRaycastResult> AABBRaycastAll(const Ray& ray, std::span<const SurroundingBlock> surroundingBlocks,
                                              bool door) {
    std::vector<AABBRaycastResult> hits;
    for (const SurroundingBlock& cell : surroundingBlocks) {
        AABBRaycastResult hit;
        if (door && IsOpenDoor(cell.BlockData())) continue;
        if (!Hit(ray, BoxOf(cell), cell, std::numeric_limits<float>::max(), hit)) continue;
        // On the border between two equal blocks both are hit alike.
        if (std::none_of(hits.begin(), hits.end(), [&](auto& known) { return known.Equals(hit); })) hits.push_back(hit);
    }
    return hits;
}

// --- Boxes

AABBRaycastResult AabbRaycast(Vector3 start, Vector3 dir, float dist, std::span<const Box> boundList) {
    static constexpr Vector3 Faces[] = {Vector3::Forward, Vector3::Back, Vector3::Right,
                                        Vector3::Left,    Vector3::Up,   Vector3::Down};
    const Ray ray(start, dir);
    AABBRaycastResult nearest = AABBRaycastResult::None;
    for (const Box& box : boundList)
        for (Vector3 face : Faces) {
            // The dot product picks the half extent along the face's axis. With extents (1, 2, 3)
            // the upper face lies 2 above the centre.
            const Vector3 onFace = box.centre + face * Dot(box.extents, Utils::Abs(face));
            float at;
            if (!Engine::Plane(face, onFace).Hit(ray, at) || at > dist) continue;
            // The distance of an existing hit is compared only once there is one. Equal distances
            // are dropped, so at an edge the face listed first wins.
            if (nearest != AABBRaycastResult::None && at >= nearest.Distance) continue;
            // Rounding must not push the point off the face.
            Vector3 point = ray.Point(at);
            point += Utils::Abs(face) * (onFace - point);
            // The plane goes on past the face, so a crossing outside the box is no hit. A hit has
            // no cell, only face, point and distance.
            if (box.Contains(point)) nearest = {{}, face, point, at};
        }
    return nearest;
}

Vector3 CalculateNormal(const Box& box, Vector3 point) {
    const Vector3 from = point - box.centre, length = Utils::Abs(from);
    int axis = 1;
    // The side with the largest offset from the centre wins, but the top is settled first. On a
    // slab with half extents (0.5, 0.1, 0.5), the top point at offset (0.4, 0.1, 0) would
    // otherwise count as a side in x.
    if (point.y < box.Max().y) {
        if (length.x > length.y) axis = 0;
        if (length.z > length[axis]) axis = 2;
    }
    Vector3 normal;
    normal[axis] = from[axis] < 0 ? -1 : 1;
    return normal;
}

Box ToAABounds(Vector3 size, Engine::Quat rotation) {
    Box around;
    for (int corner = 0; corner < 8; corner++) {
        // The three bits of `corner` choose the sign for x, y and z: 5 is +x, -y, +z.
        const Vector3 side(corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f);
        around.Include(rotation * (size * side));
    }
    return around;
}

// --- Blueprints

AABBRaycastResult AABBGetFirstBlueprintSelectionHit(const Ray& ray, float distance) {
    AABBRaycastResult nearest = AABBRaycastResult::None;
    for (BlueprintEntity* blueprint : BlueprintEntity::ActiveEntities()) {
        const SurroundingBlock selection = SelectionOf(*blueprint);
        // Each hit becomes the new limit, so a farther cube can't replace a nearer one.
        if (Hit(ray, CubeAt(selection), selection, distance, nearest)) distance = nearest.Distance;
    }
    return nearest;
}

BlueprintEntity* AABBGetFirstBlueprintSelectionHitEntity(const Ray& ray, float distance) {
    for (BlueprintEntity* blueprint : BlueprintEntity::ActiveEntities()) {
        float at;
        // Returns at the first cube within reach in the order of the list, which needn't be the
        // nearest.
        if (CubeAt(SelectionOf(*blueprint)).Hit(ray, at) && at <= distance) return blueprint;
    }
    return nullptr;
}

// --- Entities

bool IsInCone(Vector3 direction, Vector3 axis, float angle) {
    const float width = float(Engine::Device::ScreenWidth()), height = float(Engine::Device::ScreenHeight());
    // Twice the angle from the axis is compared with the full width of the cone. On a screen of
    // 1600 by 800 an `angle` of 30 becomes 60, or 66 with the tolerance, so directions up to 33
    // from the axis pass. The sizes are floats to keep the ratio from being cut to a whole number.
    return 2 * Engine::Angle(direction, axis) <= width * angle / height * ConeTolerance;
}

}  // namespace Vantor::Cubora::AABBHelper
