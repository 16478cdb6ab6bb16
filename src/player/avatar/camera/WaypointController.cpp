/*
 * Flies its object along a Catmull-Rom curve through the waypoints of a path. StartMove settles
 * speed and looping, places the target markers, copies the points, builds the curve and starts the
 * Fly routine, which goes from one curve point to the next, frame by frame. The order matters:
 * BuildCurve reads _points and _looping, and the routine reads the curve.
 */
#include "player/avatar/camera/WaypointController.h"

#include <algorithm>
#include "engine/core/Engine.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WaypointController);

using Engine::Quat;
using Engine::Vector3;

namespace {

constexpr const char* MarkerName = "WaypointTarget";
// The arrival distance is squared, so a leg ends about 0.32 from its end point.
constexpr float ArrivalSqrDistance = 0.1f, SecondsBetweenLaps = 1;

// The weights are 0, 1, 0, 0 at t = 0 and 0, 0, 1, 0 at t = 1, so the curve runs through the
// waypoints themselves. Halfway they are -1/16, 9/16, 9/16 and -1/16.
Vector3 CatmullRom(Vector3 previous, Vector3 start, Vector3 end, Vector3 next, float t) {
    const float t2 = t * t, t3 = t2 * t;
    return previous * (-0.5f * t3 + t2 - 0.5f * t) + start * (1.5f * t3 - 2.5f * t2 + 1) +
           end * (-1.5f * t3 + 2 * t2 + 0.5f * t) + next * (0.5f * t3 - 0.5f * t2);
}

}  // namespace

void WaypointController::Fields(Engine::FieldList& fields) {
    fields("MaxMoveSpeed", MaxMoveSpeed)("MaxRotationSpeed", MaxRotationSpeed)("SliceNumber", SliceNumber);
    fields("RotationInertia", _rotationInertia)("FolowPathRotation", _folowPathRotation)("Loop", _loop);
}

void WaypointController::Init() {
    FillTargets(GetWaypointsData(DefaultWaypointsTemplateId), false);
}

void WaypointController::Dispose() {
    StopMove();
    Engine::Destroy(&GetObject());
}

// --- Paths

WaypointsData& WaypointController::GetWaypointsData(const Guid& id) {
    for (const auto& [key, path] : _waypoints)
        if (key == id) return *path;
    // An unknown id gets its entry here. Only the default id starts from the stored path; the
    // others start empty.
    const auto path = id == DefaultWaypointsTemplateId ? WaypointsData::Get() : Engine::Make<WaypointsData>();
    return *_waypoints.emplace_back(id, path).second;
}

void WaypointController::AddWaypoint(const Guid& id, Vector3 position, Quat rotation, std::optional<Vector3> target) {
    GetWaypointsData(id).Points.push_back({.Position = position,
                                           .Rotation = rotation,
                                           .UseTarget = target.has_value(),
                                           .TargetPosition = target.value_or(Vector3::Zero)});
}

void WaypointController::DeleteWaypoint(const Guid& id) {
    const auto entry = std::ranges::find(_waypoints, id, &decltype(_waypoints)::value_type::first);
    if (entry == _waypoints.end() || entry->second->Points.empty()) return;
    std::vector<WaypointData>& points = entry->second->Points;
    // Only markers made by FillTargets bear this name; a target transform that came from elsewhere
    // is left alone.
    if (const auto& marker = points.back().Target; marker && marker->GetObject().Name() == MarkerName)
        Engine::Destroy(&marker->GetObject());
    points.pop_back();
    // The stored default path comes back with its next use.
    if (points.empty() && id == DefaultWaypointsTemplateId) _waypoints.erase(entry);
}

void WaypointController::DeleteAllWaypoints(const Guid& id) {
    const auto entry = std::ranges::find(_waypoints, id, &decltype(_waypoints)::value_type::first);
    if (entry == _waypoints.end()) return;
    entry->second->Points.clear();
    // The default path keeps its empty entry. Without one, GetWaypointsData would load the stored
    // points again.
    if (id != DefaultWaypointsTemplateId) _waypoints.erase(entry);
}

void WaypointController::FillTargets(WaypointsData& path, bool reverseTargetCheck) {
    for (WaypointData& point : path.Points) {
        if (!point.UseTarget) continue;
        // A missing or dying marker, as after StopMove, is replaced by a new one at the saved
        // target position. A living one is moved back there, unless its own position is to be
        // taken over.
        if (!point.Target || point.Target->GetObject().Dying())
            point.Target = &_wayPointsTargets.emplace_back(Engine::SceneObject::Create(MarkerName))->GetTransform();
        else if (reverseTargetCheck)
            point.TargetPosition = point.Target->Position();
        point.Target->SetPosition(point.TargetPosition);
    }
}

// --- The flight

bool WaypointController::StartMove(const Guid& id, bool reverseTargetCheck, const FlightOptions& options) {
    WaypointsData& path = GetWaypointsData(id);
    if (path.Points.size() < 2) return false;
    _looping = options.loop.value_or(_loop);
    _speed = options.customSpeed.value_or(MaxMoveSpeed);
    _slowMotion = options.slowMotion;
    FillTargets(path, reverseTargetCheck);
    // Copied only after FillTargets, so that the copy has the markers and the target positions
    // read from them.
    _points = path.Points;
    BuildCurve();
    // A flight under way must end first, or two routines would move the same head.
    StopAllRoutines();
    StartRoutine(Fly());
    return true;
}

void WaypointController::StopMove() {
    StopAllRoutines();
    for (const auto& marker : std::exchange(_wayPointsTargets, {})) Engine::Destroy(marker);
    _curve.clear();
}

void WaypointController::UpdatePosition() {
    Head().SetPosition(_flown.position);
    Head().SetRotation(_flown.rotation);
}

void WaypointController::BuildCurve() {
    // SliceNumber must be 0 or more, as steps is a divisor. With 5 slices, four waypoints make 3 *
    // 6 + 1 = 19 curve points on an open path and 4 * 6 = 24 on a loop.
    const int count = static_cast<int>(_points.size()), steps = SliceNumber + 1;
    const auto point = [&](int i) {
        // Before the first waypoint of a loop comes the last one. An open path repeats its end
        // points instead.
        return _points[static_cast<size_t>(_looping ? (i + count) % count : std::clamp(i, 0, count - 1))].Position;
    };
    _curve = {{point(0)}};
    for (int i = 0; i < (_looping ? count : count - 1); i++)
        for (int step = 1; step <= steps; step++)
            _curve.push_back({CatmullRom(point(i - 1), point(i), point(i + 1), point(i + 2),
                                         static_cast<float>(step) / static_cast<float>(steps))});
    // The last point of a loop falls on the first, which is already in the curve.
    if (_looping) _curve.pop_back();

    const size_t size = _curve.size();
    for (size_t i = 0; i < size; i++) {
        // Each point looks along the line from its neighbour before to its neighbour after. The
        // first point of an open path has none before it and uses itself.
        const size_t before = i == 0 && !_looping ? 0 : (i + size - 1) % size;
        _curve[i].rotation = Quat::LookRotation(_curve[(i + 1) % size].position - _curve[before].position);
    }
    // The next point of the last one wraps round to the start, which would turn the view backwards
    // on an open path, so the rotation before it is used.
    if (!_looping) _curve.back().rotation = _curve[size - 2].rotation;
}

void WaypointController::ResetPosition() {
    _flown = _curve.front();
    if (_points.front().UseTarget)
        _flown.rotation = Quat::LookRotation(_points.front().TargetPosition - _flown.position);
    UpdatePosition();
}

Engine::Routine WaypointController::Fly() {
    while (true) {
        ResetPosition();
        const size_t size = _curve.size();
        // An open path has one leg fewer than it has points. On a loop the leg wraps to 0 and this
        // never ends, so LapFinished isn't raised.
        for (size_t leg = 0; _looping || leg + 1 < size;) {
            for (bool arrived = false; !arrived;) {
                arrived = FlyLeg(leg);
                co_yield Engine::NextFrame;
            }
            leg = (leg + 1) % size;
            // With 20 curve points each step in the second half takes off a tenth of the speed
            // that is left: 5, 4.5, 4.05.
            if (_slowMotion && leg >= size / 2) _speed -= 2 * _speed / static_cast<float>(size);
        }
        LapFinished.Raise();
        co_yield Engine::Seconds{SecondsBetweenLaps};
    }
}

// One frame of the way from a point of the curve to the next; true on arrival.
bool WaypointController::FlyLeg(size_t leg) {
    const float seconds = Engine::Clock::Delta();
    const Vector3 end = _curve[(leg + 1) % _curve.size()].position;
    _flown.position = MoveTowards(_flown.position, end, _speed * seconds);
    const Quat turned = RotateTowards(_flown.rotation, WantedRotation(leg), MaxRotationSpeed * seconds);
    // With an inertia of 0.8 only a fifth of the permitted turn is made in a frame, which smooths
    // the view.
    const Vector3 angles = Lerp(_flown.rotation, turned, 1 - _rotationInertia).EulerAngles();
    // Roll is dropped, so the horizon stays level.
    _flown.rotation = Quat::Euler(angles.x, angles.y, 0);
    return (end - _flown.position).SqrLength() <= ArrivalSqrDistance;
}

Quat WaypointController::WantedRotation(size_t leg) const {
    // The divisor must be the one that BuildCurve used. With 5 slices, legs 0 to 5 belong to
    // waypoint 0 and leg 6 to waypoint 1.
    const size_t owner = leg / static_cast<size_t>(SliceNumber + 1);
    const WaypointData &point = _points[owner], &next = _points[(owner + 1) % _points.size()];
    // The marker's place is read anew each frame, so the view follows a marker that moves during
    // the flight.
    if (point.UseTarget && point.Target) return Quat::LookRotation(point.Target->Position() - _flown.position);

    const Pose from = _folowPathRotation ? _curve[leg] : Pose{point.Position, point.Rotation};
    const Pose to = _folowPathRotation ? _curve[(leg + 1) % _curve.size()] : Pose{next.Position, next.Rotation};
    const float sqrLength = (to.position - from.position).SqrLength();
    // Two points in the same place would make the share below a division by zero.
    if (sqrLength == 0) return to.rotation;
    // The share is a ratio of squared lengths, so halfway along it is 0.25 and the turn starts
    // gently.
    return Lerp(from.rotation, to.rotation, (_flown.position - from.position).SqrLength() / sqrLength);
}

}  // namespace Vantor::Cubora
