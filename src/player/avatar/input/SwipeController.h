#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace Vantor::Cubora {

// How a preview follows the fingers. Speeds are degrees, or units of zoom, a second.
struct SwipeData {
    float HorizontalRotationSpeed = 45;  // for 10 pixels of drag, along both axes
    float DefaultHorizontalRotationSpeed = 45;
    float HorizontalRotateDecelerationSpeed = 5;
    float HorizontalRotateMinimumSpeed = 10, HorizontalRotateMaximumSpeed = 360;
    bool ConstrainVerticalRotation = false;
    float DefaultVerticalRotation = -15;
    float VerticalRotateMinimumSpeed = 5;
    float MinimumVerticalRotation = -89, MaximumVerticalRotation = 89;
    float ZoomSpeed = 30;  // for 10 pixels of pinch
    float MinimumZoomSpeed = 5, MaximumZoomSpeed = 100;
    float ZoomDecelerationSpeed = 5;
    float PanSpeed = 20, MinimumPanSpeed = 0.1f;
    float DpiFactor = 1.5f;

    void Fields(Engine::FieldList& fields);
};

// Turns drags and pinches on a preview into spin, tilt and zoom, which go on for a while. The wheel pinches too.
class SwipeController : public Engine::Subscriber {
public:
    // The data have to outlive it.
    explicit SwipeController(const SwipeData& data) : Data(data) {}

    const SwipeData& Data;
    bool Enabled = false;
    // The amounts of this frame.
    Engine::Event<float> ZoomChanged, HorizontalRotationChanged, VerticalRotationChanged;
    Engine::Event<Engine::Vector3> PanChanged;  // no gesture pans

    void Enable();
    void Disable();
    void OnReset() { _dragRotate = _zooming = false; }
    void DisableZoom();

    void OnPointerDown();
    void OnDrag(bool dragging, Engine::Vector2 delta);
    // Once a frame while it is enabled.
    void OnUpdate();

private:
    float SpeedOf(float pixels, float speed) const;
    void StartZoom(float closerPixels);
    void Zoom(float seconds);
    void Tilt(float seconds);

    float _spinSpeed = 0, _tilt = 0, _tiltSpeed = 0, _zoomSpeed = 0;
    bool _dragRotate = false, _zooming = false;
};

}  // namespace Vantor::Cubora
