/*
 * Lists cameras with Scenery while they are enabled and converts between world, viewport and
 * screen points. HalfView serves both directions: FromEye multiplies by it and WorldToViewport
 * divides by it, so the two stay inverse to each other. Drawing itself is left to Scenery;
 * BlurEffect holds just its settings, a switch and a callback.
 */
#include "engine/graphics/Camera.h"

#include "engine/graphics/Scenery.h"

namespace Engine {

REGISTER_COMPONENT(Camera);
REGISTER_COMPONENT(BlurEffect);

void Camera::Fields(FieldList& fields) {
    fields("fieldOfView", _fieldOfView)("near", _near)("far", _far)("orthographic", _orthographic)(
        "orthographicSize", _orthographicSize)("main", _main)("order", _order)("mask", _mask)(
        "background", _background)("clear", _clear);
}

void Camera::OnEnable() {
    Scenery::Get().Add(*this);
}
void Camera::OnDisable() {
    Scenery::Get().Remove(*this);
}

Ref<Camera> Camera::Main() {
    for (Camera* camera : Scenery::Get().Cameras()) {
        if (camera->_main) return camera;
    }
    return nullptr;
}

void Camera::Render() {
    Scenery::Get().Draw(*this);
}

int Camera::PixelWidth() const {
    return _target ? _target->Width() : Graphics::Width();
}
int Camera::PixelHeight() const {
    return _target ? _target->Height() : Graphics::Height();
}

Matrix4 Camera::Projection() const {
    if (!_orthographic) return Matrix4::Perspective(_fieldOfView, Aspect(), _near, _far);
    // With a size of 5 and an aspect of 2 the view spans -10 to 10 across and -5 to 5 upwards.
    float height = _orthographicSize, width = height * Aspect();
    return Matrix4::Orthographic(-width, width, -height, height, _near, _far);
}

// Half the width and height of what is seen at a distance in front.
Vector2 Camera::HalfView(float distance) const {
    // A 60 degree view at distance 10 gives a half height of 10 * tan(30°), about 5.8; an
    // orthographic one ignores the distance.
    float height = _orthographic ? _orthographicSize : distance * std::tan(_fieldOfView * DegreesToRadians / 2);
    return {height * Aspect(), height};
}

// Gives an offset from the camera turned into world axes, not a position; the caller adds the
// camera's place.
Vector3 Camera::FromEye(Vector3 viewportPoint) const {
    Vector2 half = HalfView(viewportPoint.z);
    return GetTransform().Rotation() *
           Vector3{(viewportPoint.x * 2 - 1) * half.x, (viewportPoint.y * 2 - 1) * half.y, viewportPoint.z};
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
    const Transform& transform = GetTransform();
    Vector3 seen = transform.Rotation().Inverse() * (point - transform.Position());
    Vector2 half = HalfView(seen.z);
    // In perspective the view shrinks to nothing at distance 0, so the centre stands in for a
    // division by zero. Behind the camera x and y come out mirrored, and only the negative z
    // tells.
    if (half.x == 0) return {0.5f, 0.5f, seen.z};
    return {(seen.x / half.x + 1) / 2, (seen.y / half.y + 1) / 2, seen.z};
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
    Vector3 seen = WorldToViewport(point);
    return {seen.x * static_cast<float>(PixelWidth()), seen.y * static_cast<float>(PixelHeight()), seen.z};
}

Ray Camera::ViewportRay(Vector2 point) const {
    Vector3 start = FromEye({point.x, point.y, _near});
    // Starts on the near plane. The perspective direction is scaled to a depth of 1, not to unit
    // length, so it is longer than 1 away from the centre.
    return {GetTransform().Position() + start, _orthographic ? GetTransform().Forward() : start / _near};
}

Ray Camera::ScreenRay(Vector2 point) const {
    return ViewportRay({point.x / static_cast<float>(PixelWidth()), point.y / static_cast<float>(PixelHeight())});
}

void BlurEffect::Fields(FieldList& fields) {
    fields("size", _size)("downsample", _downsample)("iterations", _iterations);
}

void BlurEffect::Enable(std::function<void(const Ref<RenderTarget>&)> ready) {
    _active = true;
    _ready = std::move(ready);
}

void BlurEffect::Disable() {
    _active = false;
    // Dropping the callback also releases whatever it captured.
    _ready = nullptr;
}

}  // namespace Engine
