/*
 * Computes a ring of waypoints around a building and sends the player's camera along it for one
 * timed lap. Start queues the routine, which loads the waypoints, reports the start, waits frame
 * by frame and reports the end. Both reports go through SetFlying, which also hides the interface
 * and stops the camera, and which outside callers use to end a flight early.
 */
#include "blueprints/camera/BlueprintFlight.h"

#include <cmath>

#include "blueprints/BlueprintManager.h"
#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "environment/ISoundManager.h"
#include "frame/events/EventManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"

namespace Vantor::Cubora {

constexpr float FlightBeyondCorner = 5, FlightWidening = 1.5f, HighestFlight = 126;
constexpr float FlightPerRadius = 6.28f;

BlueprintFlight::BlueprintFlight(IServiceLocator* container, BlueprintManager& manager)
    : _container(*container),
      _flyingStateChanged(manager.FlyingStateChanged),
      _flight([this](Guid id, Ring ring) { return Fly(id, ring); }) {}

BlueprintFlight::Ring BlueprintFlight::RingAround(Vector3i position, Vector3i size) {
    using Engine::Vector3;
    const Vector3 extent = Utils::ToV3(size), top = Utils::ToV3(position) + extent;
    const Vector3 corner = top + extent.Normalised() * FlightBeyondCorner;

    Ring ring{.target = top - extent / 2};
    ring.radius = FlightWidening * Utils::ToV2(corner - ring.target).Length();
    // The height is held between the building's top and 126: a corner at 130 over a top at 120
    // gives 126.
    const Vector3 middle{ring.target.x, Engine::Clamp(corner.y, top.y, HighestFlight), ring.target.z};
    for (size_t i = 0; i < ring.waypoints.size(); i++) {
        // Eight waypoints lie 45 degrees apart.
        const float yaw = 360.0f * float(i) / float(ring.waypoints.size());
        ring.waypoints[i] = middle + Engine::Quat::Euler(0, yaw, 0) * Vector3::Forward * ring.radius;
    }
    return ring;
}

void BlueprintFlight::Start(Guid id, Vector3i position, Vector3i size) {
    // Set before the routine runs, so that a SetFlying(false) in between can still call the flight
    // off.
    _isAboutToStart = true;
    _flight.Start(id, RingAround(position, size));
}

Engine::Routine BlueprintFlight::Fly(Guid id, Ring ring) {
    _container.SoundsManager()->PlayRewardOpenWindows();
    CameraController& camera = Engine::Need(_container.LocalPlayer()->Camera());
    // The flag stays set when one flight replaces another, so SetFlying(true) below raises no
    // second start.
    if (_isFlying) camera.StopMove();
    camera.DeleteAllWaypoints(id);
    for (const Engine::Vector3& waypoint : ring.waypoints) camera.AddWaypoint(waypoint, ring.target, id);
    // The circumference over the time: a radius of 10 gives 62.8 blocks in 10 seconds, or 6.28 a
    // second.
    const FlightOptions options{.loop = true, .customSpeed = ring.radius * FlightPerRadius / SpinTime};
    camera.StartMove(id, options);
    SetFlying(true);

    // Frame by frame: a run that is stopped makes room for the next only at its next step.
    for (float left = SpinTime; left > 0; left -= Engine::Clock::Delta()) co_yield Engine::NextFrame;
    SetFlying(false);
}

void BlueprintFlight::SetFlying(bool flying) {
    // A flight that was queued but hasn't begun has _isFlying false; without this its cancellation
    // would look like no change and be skipped.
    const bool isCalledOff = std::exchange(_isAboutToStart, false) && !flying;
    if (std::exchange(_isFlying, flying) == flying && !isCalledOff) return;
    if (!flying) {
        _flight.Stop();
        // Whoever leaves the world in mid-flight has none any more.
        const auto player = _container.LocalPlayer();
        if (CameraController* camera = player ? player->Camera() : nullptr) camera->StopMove();
    }
    _container.EventManager()->RaiseDisableUiRequested(flying);
    _flyingStateChanged.Raise(flying);
}

}  // namespace Vantor::Cubora
