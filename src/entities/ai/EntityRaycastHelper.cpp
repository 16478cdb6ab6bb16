/*
 * Answers whether one creature sees another, by a cone test followed by a walk through the cells
 * between them. The walk samples the segment and hands each change of cell to a callback, which
 * can end it early by answering false.
 */
#include "entities/ai/EntityRaycastHelper.h"

#include <algorithm>

#include "common/Utils.h"
#include "entities/CreatureInfo.h"
#include "entities/ai/CreatureBrains.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float CreatureFieldOfView = 120, SamplesPerBlock = 10;

template <class ToCell, class Visit>
bool WalkCells(Engine::Vector3 start, Engine::Vector3 end, ToCell toCell, const Visit& visit) {
    const Engine::Vector3 way = end - start;
    // Ten samples per block along the longest axis: a way of (3, 1, 0) gives 30. A corner that the
    // line cuts between two samples can be missed. With start equal to end there are 0 samples, so
    // the loop and its division are skipped and only the end's cell is visited.
    const float samples = std::max({std::abs(way.x), std::abs(way.y), std::abs(way.z)}) * SamplesPerBlock;
    const auto last = toCell(end);
    // Starting from the end's cell makes the first sample count as a change, so the start's cell
    // is visited too.
    auto previous = last;
    for (float sample = 0; sample < samples; sample++) {
        const auto cell = toCell(start + way * (sample / samples));
        if (cell == last) break;
        if (cell != std::exchange(previous, cell) && !visit(cell)) return false;
    }
    return visit(last);
}

}  // namespace

bool EntityRaycastHelper::IsTargetVisible(const CreatureBrains& entity, const LivingCreature& target,
                                          IServiceLocator& container) {
    const Vector3 eyes = entity.Position() + entity.Info().HeadPosition, head = target.Position() + Vector3::Up;
    // Not the view's: that of a creature which is just appearing still stands as the last one left it.
    const Engine::Quat facing = entity.Body().Rotation();
    // The cheap cone test comes first and spares the walk for targets out of view.
    if (!IsPointInFieldOfView(eyes, head, ClampAngle(facing.EulerAngles().y), CreatureFieldOfView)) return false;
    IWorld& world = *container.World();
    return DiscretLine3D(eyes, head, [&](Vector3i cell) { return BlockOf(world.GetBlockData(cell)).IsTransparent(); });
}

bool EntityRaycastHelper::IsPointInFieldOfView(Vector3 start, Vector3 end, float angle, float fov) {
    // The angle is measured in space, height included: with a fov of 120 the limit is 60 degrees,
    // so a target straight overhead, at 90, is out.
    return Engine::Angle(Engine::Quat::Euler(0, angle, 0) * Vector3::Forward, end - start) <= fov / 2;
}

float EntityRaycastHelper::ClampAngle(float angle) {
    // For 270: 180 - 270 = -90, repeated to 270, and 180 - 270 = -90. For -180 the inner value 360
    // repeats to 0, which gives 180.
    return 180 - Engine::Repeat(180 - angle, 360);
}

bool EntityRaycastHelper::DiscretLine3D(Vector3 start, Vector3 end, const std::function<bool(Vector3i)>& visit) {
    auto toCell = [](Vector3 point) { return Utils::ToV3i(point); };
    return WalkCells(start, end, toCell, visit);
}

bool EntityRaycastHelper::DiscretLine2D(Vector3 start, Vector3 end, const std::function<bool(Vector2i)>& visit) {
    auto toCell = [](Vector3 point) { return Vector2i(int(point.x), int(point.z)); };
    return WalkCells({start.x, 0, start.z}, {end.x, 0, end.z}, toCell, visit);
}

}  // namespace Vantor::Cubora
