#pragma once

#include <functional>
#include <limits>
#include <span>
#include <type_traits>
#include <vector>

#include "world/storage/AABBRaycastResult.h"

namespace Vantor::Cubora {

class BlueprintEntity;
class IServiceLocator;

// Rays against cells, boxes and entities. All distances are in blocks. Cells are hit in the box that their kind gives
// for them. Any thread that may read what it passes.
namespace AABBHelper {

using CellFilter = std::function<bool(const SurroundingBlock&)>;

// The cells near the first `dist` blocks of a ray: neither air nor hidden parts of a blueprint.
std::vector<SurroundingBlock> GetDigBlocks(IServiceLocator& container, const Engine::Ray& ray, float dist);  // spare
// The same in place of what a list holds, for who asks in every frame.
void GetDigBlocks(IServiceLocator& container, const Engine::Ray& ray, float dist, std::vector<SurroundingBlock>& near);

// The nearest hit on a cell that passes the filter, if there is one. Of equal hits the last counts.
AABBRaycastResult AABBGetNearestHit(const Engine::Ray& ray, std::span<const SurroundingBlock> surroundingBlocks,
                                    const CellFilter& predicate = {});
// On a cell that stops the ray: colliders, planned blocks, portals, cobwebs and snow.
AABBRaycastResult AABBGetFirstColliderHit(const Engine::Ray& ray, std::span<const SurroundingBlock> surroundingBlocks);
// All hits, in the order of the cells. `door` leaves out open doors.
std::vector<AABBRaycastResult> AABBRaycastAll(const Engine::Ray& ray,
                                              std::span<const SurroundingBlock> surroundingBlocks, bool door);

// The nearest point where the ray crosses a face of one of the boxes; from inside a box, where it leaves. Of equal hits
// the first counts.
AABBRaycastResult AabbRaycast(Engine::Vector3 start, Engine::Vector3 dir, float dist,
                              std::span<const Engine::Box> boundList);

// The cubes that show where the blueprints being built go on. Main thread.
AABBRaycastResult AABBGetFirstBlueprintSelectionHit(const Engine::Ray& ray, float distance);
BlueprintEntity* AABBGetFirstBlueprintSelectionHitEntity(const Engine::Ray& ray, float distance);  // spare

// The face that the point of a box belongs to. A point of the top edge belongs to the top.
Engine::Vector3 CalculateNormal(const Engine::Box& box, Engine::Vector3 point);
// Around a turned box of this size that is centred on the origin.
Engine::Box ToAABounds(Engine::Vector3 size, Engine::Quat rotation);  // spare

// Whether a direction is inside the cone around another: `angle` is what the screen's height spans.
bool IsInCone(Engine::Vector3 direction, Engine::Vector3 axis, float angle);

template <class Entities>
using EntityIn = std::remove_cvref_t<decltype(*std::begin(std::declval<const Entities&>()))>;

// The nearest of a range of entity pointers whose box the ray enters within `minDist`; null when there is none. Null
// pointers are skipped. `distance` is that of the hit, or `minDist`.
template <class Entities>
EntityIn<Entities> AabbEntityRaycast(Engine::Vector3 start, Engine::Vector3 dir, float minDist,
                                     const Entities& entities, float& distance, bool onlyHead) {
    const Engine::Ray ray(start, dir);
    EntityIn<Entities> nearest = nullptr;
    distance = minDist;
    for (const auto& entity : entities) {
        float at;
        if (!entity || !(onlyHead ? entity->RealBoundBoxHead() : entity->RealBoundBox()).Hit(ray, at) || at > distance)
            continue;
        distance = at;
        nearest = entity;
    }
    return nearest;
}
template <class Entities>
EntityIn<Entities> AabbEntityRaycast(Engine::Vector3 start, Engine::Vector3 dir, float minDist,
                                     const Entities& entities) {
    float distance;
    return AabbEntityRaycast(start, dir, minDist, entities, distance, false);
}

// The same for a cone around the ray, by the entities' positions.
template <class Entities>
EntityIn<Entities> AabbEntityRaycastWithAngle(Engine::Vector3 start, Engine::Vector3 dir, float minDist, float angle,
                                              const Entities& entities, float& distance) {
    EntityIn<Entities> nearest = nullptr;
    distance = minDist;
    for (const auto& entity : entities) {
        if (!entity) continue;
        Engine::Vector3 way = entity->Position() - start;
        float length = way.Length();
        if (length > distance || !IsInCone(way, dir, angle)) continue;
        distance = length;
        nearest = entity;
    }
    return nearest;
}

}  // namespace AABBHelper

}  // namespace Vantor::Cubora
