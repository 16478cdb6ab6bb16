/*
 * Tells how far a box must move so that its face meets the face of a cell it touches. A heading is
 * turned into one or two sides, ProbeOf lays a thin slab over the face of a side, and Probe
 * compares that slab with the targets. The outcome gathers in one BoundsCorrection that is passed
 * on from side to side. GetFastCheck and IsThereAnyCollisions test a whole box instead, without
 * slabs.
 */
#include "world/spare/BoundsChecker.h"

#include <algorithm>
#include <array>

#include "shared/util/MathHelper.h"

namespace Vantor::Cubora {

namespace {

using Engine::Box;
using Engine::Vector3;
using enum BoundsCheckerSide;

constexpr std::array AllSides = {Forward, Back, Right, Left, Up, Down};
constexpr std::array NoBottom = {Up, Forward, Back, Left, Right};

// Sectors go round from forward over right: the even ones are the axes.
std::span<const BoundsCheckerSide> SidesOfSector(int sector) {
    // Forward stands at both ends so that sector 7 can take Left and Forward as neighbours. The
    // array is static because the returned span points into it.
    static constexpr std::array Round = {Forward, Right, Back, Left, Forward};
    return std::span(Round).subspan(size_t(sector / 2), sector % 2 ? 2 : 1);
}

struct Face {
    int Axis;
    float Sign;
};
Face FaceOf(BoundsCheckerSide side) {
    // Indexed by the value of BoundsCheckerSide, so the rows must keep its order: Up, Down,
    // Forward, Back, Left, Right.
    static constexpr Face Faces[] = {{1, 1}, {1, -1}, {2, 1}, {2, -1}, {0, -1}, {0, 1}};
    return Faces[size_t(side)];
}

bool Contains(std::span<const BoundsCheckerSide> sides, BoundsCheckerSide side) {
    return std::find(sides.begin(), sides.end(), side) != sides.end();
}

}  // namespace

std::span<const BoundsCheckerSide> BoundsChecker::SidesOf(float angle) {
    constexpr float OnAxis = 0.001f;
    const float heading = MathHelper::Mod(angle, 360);
    const int quadrant = std::min(int(heading / 90), 3);
    return SidesOfSector(2 * quadrant + (heading - float(90 * quadrant) < OnAxis ? 0 : 1));
}

std::span<const BoundsCheckerSide> BoundsChecker::SidesNear(float angle) {
    const float heading = MathHelper::Mod(angle, 360);
    // Limits belong to the axes.
    for (int sector = 0; sector < 8; sector++) {
        const float limit = float(sector) * 45 + 22.5f;
        if (sector % 2 ? heading < limit : heading <= limit) return SidesOfSector(sector);
    }
    // Headings from 337.5 on pass the limits of the loop and belong to forward again: 350 ends
    // here.
    return SidesOfSector(0);
}

Box BoundsChecker::ProbeOf(const Box& origin, BoundsCheckerSide side, float margin) const {
    const auto [axis, sign] = FaceOf(side);
    Box probe = origin;
    probe.centre[axis] += sign * origin.extents[axis];
    // The narrowing keeps the slab of a side off the floor that the box stands on. The half height
    // shrinks by one thickness whatever the margin, which rules only the other axes: with distance
    // 0.1, 0.9 becomes 0.8. Along the probed axis the next line replaces the result.
    for (int i = 0; i < 3; i++) probe.extents[i] -= _collisionDistance * (i == 1 ? 2 : margin) / 2;
    probe.extents[axis] = _collisionDistance / 2;
    return probe;
}

void BoundsChecker::Probe(BoundsCorrection& result, const Box& origin, Blocks targets, BoundsCheckerSide side,
                          float margin, bool countsForHeight) const {
    const auto [axis, sign] = FaceOf(side);
    const Box probe = ProbeOf(origin, side, margin);
    for (const SurroundingBlock& target : targets) {
        const Box box = target.BoundBox();
        if (!target.IsMovementCollider() || !probe.Overlaps(box)) continue;
        result.Collided = true;
        // Brings the origin's face onto the target's. Of one direction the greatest counts, else the last.
        const float way =
            (box.centre[axis] - box.extents[axis] * sign) - (origin.centre[axis] + origin.extents[axis] * sign);
        // Outwards is negative when the box is inside the cell and positive across a gap. With the
        // box's bottom at 0 and a cell's top at 0.1, way is 0.1, so upwards, and outwards is -0.1.
        const float outwards = way * sign, known = result.Correction[axis] * sign;
        if ((outwards < 0 && outwards < known) || (outwards > 0 && outwards > known)) result.Correction[axis] = way;
        if (countsForHeight && box.centre.y > result.CollisionMaximumHeight) {
            result.CollisionMaximumHeight = box.centre.y;
            result.MaximumHeightCollider = target;
        }
    }
}

bool BoundsChecker::IsThereAnyCollisions(const Box& origin, Blocks targets) {
    return std::any_of(targets.begin(), targets.end(),
                       [&](auto& target) { return target.IsMovementCollider() && origin.Overlaps(target.BoundBox()); });
}

BoundsCorrection BoundsChecker::GetUpperCorrection(const Box& origin, Blocks targets) const {
    BoundsCorrection result;
    Probe(result, origin, targets, Up, Margin, true);
    return result;
}

BoundsCorrection BoundsChecker::GetBottomCorrection(const Box& origin, Blocks targets, float margin) const {
    BoundsCorrection result;
    Probe(result, origin, targets, Down, margin, true);
    return result;
}

BoundsCorrection BoundsChecker::GetAllCollisions(bool isTop, float angle, const Box& origin, Blocks targets,
                                                 bool isFastCheck) const {
    BoundsCorrection result;
    Probe(result, origin, targets, isTop ? Up : Down, Margin, !isFastCheck);
    // At heading 80 both Forward and Right correct the box, but in a fast check only Right, the
    // nearest main heading, counts for the height.
    for (BoundsCheckerSide side : SidesOf(angle))
        Probe(result, origin, targets, side, Margin, !isFastCheck || Contains(SidesNear(angle), side));
    return result;
}

BoundsCorrection BoundsChecker::GetSidesCollision(float angle, const Box& origin, Blocks targets, float margin) const {
    BoundsCorrection result;
    for (BoundsCheckerSide side : SidesOf(angle))
        Probe(result, origin, targets, side, margin, Contains(SidesNear(angle), side));
    return result;
}

BoundsCorrection BoundsChecker::GetAllCollisionWithoutBottom(float, const Box& origin, Blocks targets) const {
    BoundsCorrection result;
    // Forward and Back share an axis of the correction, as do Right and Left; their values aren't
    // added up, one of them stays.
    for (BoundsCheckerSide side : NoBottom) Probe(result, origin, targets, side, Margin, true);
    return result;
}

BoundsCorrection BoundsChecker::GetFastCheck(const Box& origin, Blocks targets) {
    constexpr float Shrunk = 0.9f;
    BoundsCorrection result;
    result.CorrectedPosition = origin.centre;
    for (const SurroundingBlock& target : targets) {
        // Targets go in one at a time to learn which was hit. The first hit in their order ends
        // the search, so the height told needn't be the greatest.
        if (!IsThereAnyCollisions({origin.centre, origin.extents * Shrunk}, {&target, 1})) continue;
        result.Collided = true;
        result.CollisionMaximumHeight = target.BoundBox().centre.y;
        result.MaximumHeightCollider = target;
        break;
    }
    return result;
}

std::vector<SurroundingBlock> BoundsChecker::GetContactBlocks(const Box& origin, Blocks targets) const {
    std::vector<SurroundingBlock> contacts;
    for (BoundsCheckerSide side : AllSides) {
        const Box probe = ProbeOf(origin, side, Margin);
        // Whether a target stops movement isn't asked here, so cells that a body can pass through
        // are contacts too.
        std::copy_if(targets.begin(), targets.end(), std::back_inserter(contacts),
                     [&](auto& target) { return probe.Overlaps(target.BoundBox()); });
    }
    return contacts;
}

}  // namespace Vantor::Cubora
