#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <span>
#include <vector>

#include "shared/util/NamedEnum.h"
#include "world/storage/SurroundingBlock.h"

namespace Vantor::Cubora {

using namespace Orbweave;

NAMED_ENUM(BoundsCheckerSide, uint8_t, Up = 0, Down = 1, Forward = 2, Back = 3, Left = 4, Right = 5)

// How a moving box gets out of, or onto, the cells that it touches.
struct BoundsCorrection {
    Engine::Vector3 Correction;
    // The centre that goes with the result.
    Engine::Vector3 CorrectedPosition;
    bool Collided = false;
    // The highest of the cells that were touched, by the centre of its box.
    float CollisionMaximumHeight = 0;
    SurroundingBlock MaximumHeightCollider;

    // Of the result only the correction and whether there was a collision are told.
    friend BoundsCorrection operator+(const BoundsCorrection& a, const BoundsCorrection& b) {
        BoundsCorrection sum;
        sum.Correction = a.Correction + b.Correction;
        sum.Collided = a.Collided || b.Collided;
        return sum;
    }
};

// Probes the faces of a box with thin slabs. Headings are in degrees: 0 forward, 90 right.
class BoundsChecker {
public:
    using Blocks = std::span<const SurroundingBlock>;
    static constexpr float Margin = 2;  // how much narrower than the face a slab is, in thicknesses

    // The thickness of the slabs.
    explicit BoundsChecker(float collisionDistance) : _collisionDistance(collisionDistance) {}

    static bool IsThereAnyCollisions(const Engine::Box& origin, Blocks targets);
    BoundsCorrection GetUpperCorrection(const Engine::Box& origin, Blocks targets) const;
    BoundsCorrection GetBottomCorrection(const Engine::Box& origin, Blocks targets, float margin) const;
    // The top or the bottom, then the sides of the heading. With `isFastCheck` only sides near the heading count for
    // the height.
    BoundsCorrection GetAllCollisions(bool isTop, float angle, const Engine::Box& origin, Blocks targets,
                                      bool isFastCheck) const;
    BoundsCorrection GetSidesCollision(float angle, const Engine::Box& origin, Blocks targets, float margin) const;
    BoundsCorrection GetAllCollisionWithoutBottom(float angle, const Engine::Box& origin, Blocks targets) const;
    // Whether the box, a little smaller, is in a cell.
    static BoundsCorrection GetFastCheck(const Engine::Box& origin, Blocks targets);
    // Once for each side that touches them.
    std::vector<SurroundingBlock> GetContactBlocks(const Engine::Box& origin, Blocks targets) const;

    // The sides that a heading moves towards: one on an axis, else two.
    static std::span<const BoundsCheckerSide> SidesOf(float angle);
    // The same for the nearest of the eight main headings.
    static std::span<const BoundsCheckerSide> SidesNear(float angle);

private:
    Engine::Box ProbeOf(const Engine::Box& origin, BoundsCheckerSide side, float margin) const;
    void Probe(BoundsCorrection& result, const Engine::Box& origin, Blocks targets, BoundsCheckerSide side,
               float margin, bool countsForHeight) const;

    float _collisionDistance;
};

}  // namespace Vantor::Cubora
