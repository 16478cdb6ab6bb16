/*
 * Turns drags, pinches and wheel steps into speeds, and speeds into amounts for each frame. OnDrag
 * and StartZoom only store a speed; OnUpdate, subscribed by Enable, slows it, multiplies it by the
 * frame's seconds and raises the change events. Spin and zoom glide on after the gesture, while
 * tilt is used up in one update. Until something is dragged, the preview spins at its default
 * speed.
 */
#include "player/avatar/input/SwipeController.h"

#include <cmath>
#include "engine/core/Engine.h"
#include "engine/input/Input.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

namespace {

constexpr float MostSwipePixels = 100, PixelsPerSpeed = 10, WheelStepPixels = 10;

bool IsPinching() {
    return Engine::Input::Touches().size() == 2;
}

// A speed that lost `loss`: never past 0 or above `most`, and 0 below `least`.
float Slowed(float speed, float loss, float least, float most) {
    // With a least speed of 10, a speed of -12 that loses 3 leaves 9 and so becomes 0, while -50
    // becomes -47. A loss greater than the speed makes the amount negative, which also ends at 0
    // instead of turning the motion round.
    const float amount = std::min(std::abs(speed) - loss, most);
    return amount < least ? 0 : std::copysign(amount, speed);
}

}  // namespace

void SwipeData::Fields(Engine::FieldList& fields) {
    fields("HorizontalRotationSpeed", HorizontalRotationSpeed);
    fields("DefaultHorizontalRotationSpeed", DefaultHorizontalRotationSpeed);
    fields("HorizontalRotateDecelerationSpeed", HorizontalRotateDecelerationSpeed);
    fields("HorizontalRotateMinimumSpeed", HorizontalRotateMinimumSpeed);
    fields("HorizontalRotateMaximumSpeed", HorizontalRotateMaximumSpeed);
    fields("ConstrainVerticalRotation", ConstrainVerticalRotation)("DefaultVerticalRotation", DefaultVerticalRotation);
    fields("VerticalRotateMinimumSpeed", VerticalRotateMinimumSpeed);
    fields("MinimumVerticalRotation", MinimumVerticalRotation)("MaximumVerticalRotation", MaximumVerticalRotation);
    fields("ZoomSpeed", ZoomSpeed)("MinimumZoomSpeed", MinimumZoomSpeed)("MaximumZoomSpeed", MaximumZoomSpeed);
    fields("ZoomDecelerationSpeed", ZoomDecelerationSpeed);
    fields("PanSpeed", PanSpeed)("MinimumPanSpeed", MinimumPanSpeed)("DpiFactor", DpiFactor);
}

void SwipeController::Enable() {
    // Enabling twice would otherwise run OnUpdate twice a frame.
    DropSubscriptions();
    Enabled = true;
    _tiltSpeed = 0;
    _spinSpeed = Data.DefaultHorizontalRotationSpeed;
    // No event announces this angle; later events carry only differences from it, so the listener
    // has to start at the same tilt.
    _tilt = Data.DefaultVerticalRotation;
    IServiceLocator::Current().EngineEvents()->OnUpdate().Add(this, &SwipeController::OnUpdate);
}

void SwipeController::Disable() {
    DropSubscriptions();
    Enabled = false;
}

void SwipeController::DisableZoom() {
    _zoomSpeed = 0;
    _zooming = false;
}

void SwipeController::OnPointerDown() {
    // A press halts the glide of an earlier drag, but leaves the spin alone during a zoom.
    if (Enabled && !_zooming) _spinSpeed = 0;
}

void SwipeController::OnDrag(bool dragging, Engine::Vector2 delta) {
    // Two fingers that zoom also drag, and must not turn the preview meanwhile.
    if (!Enabled || (_zooming && IsPinching())) return;
    _dragRotate = dragging;
    _spinSpeed = SpeedOf(-delta.x, Data.HorizontalRotationSpeed);
    _tiltSpeed = SpeedOf(delta.y, Data.HorizontalRotationSpeed);
}

float SwipeController::SpeedOf(float pixels, float speed) const {
    // With the default data, a drag of 25 pixels gives 25 / 10 * 45 * 1.5 = 168.75 degrees a
    // second. Anything beyond 100 pixels counts as 100.
    return Engine::Clamp(pixels, -MostSwipePixels, MostSwipePixels) / PixelsPerSpeed * speed * Data.DpiFactor;
}

void SwipeController::StartZoom(float closerPixels) {
    _zoomSpeed = SpeedOf(closerPixels, Data.ZoomSpeed);
    // Movements too small to pass the minimum don't start a zoom, and end one that is running.
    _zooming = std::abs(_zoomSpeed) > Data.MinimumZoomSpeed;
}

void SwipeController::OnUpdate() {
    const float wheel = IsPinching() ? 0 : Engine::Input::MouseWheel();
    if (IsPinching()) {
        const auto &one = Engine::Input::Touches()[0], &other = Engine::Input::Touches()[1];
        // Position less delta is where a finger was before. Fingers that close from 120 to 100
        // pixels apart give 20, and so 90 units a second with the default data; parting fingers
        // give a negative speed.
        StartZoom(Distance(one.position - one.delta, other.position - other.delta) -
                  Distance(one.position, other.position));
    } else if (wheel != 0) {
        // A wheel value of 1 acts like fingers that part by 10 pixels.
        StartZoom(-wheel * WheelStepPixels);
    }
    if (!Enabled) return;

    const float seconds = Engine::Clock::Delta();
    if (_zooming) Zoom(seconds);
    // A notch of the wheel is one step: nothing could stop it from gliding on.
    if (wheel != 0) DisableZoom();
    if (_dragRotate) {
        if (std::abs(_spinSpeed) > Data.HorizontalRotateMinimumSpeed)
            _spinSpeed = Slowed(_spinSpeed, Data.HorizontalRotateDecelerationSpeed * seconds,
                                Data.HorizontalRotateMinimumSpeed, Data.HorizontalRotateMaximumSpeed);
        if (std::abs(_tiltSpeed) > Data.VerticalRotateMinimumSpeed) Tilt(seconds);
    } else {
        _spinSpeed = Data.DefaultHorizontalRotationSpeed;
    }
    // Raised in each enabled update, even with an amount of 0.
    HorizontalRotationChanged.Raise(_spinSpeed * seconds);
}

void SwipeController::Zoom(float seconds) {
    // Checked again because the last update may have slowed the zoom to 0. With the default data,
    // a glide that starts at 90 units a second loses 5 each second and ends after about 17.
    _zooming = std::abs(_zoomSpeed) > Data.MinimumZoomSpeed;
    if (!_zooming) return;
    _zoomSpeed = Slowed(_zoomSpeed, Data.ZoomDecelerationSpeed * seconds, Data.MinimumZoomSpeed, Data.MaximumZoomSpeed);
    ZoomChanged.Raise(_zoomSpeed * seconds);
}

void SwipeController::Tilt(float seconds) {
    // Taking the speed leaves 0 behind, so one drag step tilts once.
    float tilt = _tilt + std::exchange(_tiltSpeed, 0) * seconds;
    if (Data.ConstrainVerticalRotation)
        tilt = Engine::Clamp(tilt, Data.MinimumVerticalRotation, Data.MaximumVerticalRotation);
    // Raises what is left after the limit: at 85 degrees with a maximum of 89, a step of 10 raises
    // 4.
    VerticalRotationChanged.Raise(tilt - _tilt);
    _tilt = tilt;
}

}  // namespace Vantor::Cubora
