/*
 * Resizes, places and tests rectangular interface elements. Placement rests on one offset, WayTo,
 * which turns a point given as a share of the element into a distance from its pivot; MovePivot
 * and SetPositionOf add or subtract it and leave the writing to SetPositionOfPivot. The overlap
 * tests first reduce transforms to upright world rectangles, while the visibility tests project
 * the four world corners through a camera and count those that land in an area.
 */
#include "common/RendererExtensions.h"

#include "engine/core/SceneObject.h"
#include "engine/graphics/Camera.h"
#include "engine/platform/Device.h"

namespace Vantor::Cubora {

Engine::RectTransform* ComponentExtensions::rectTransform(const Engine::Component& component) {
    return component.GetObject().GetRectTransform();
}

namespace RendererExtensions {

void SetSize(RectTransform& transform, Vector2 size) {
    transform.SetSize(size);
}
void SetWidth(RectTransform& transform, float width) {
    SetSize(transform, {width, transform.Height()});
}
void SetHeight(RectTransform& transform, float height) {
    SetSize(transform, {transform.Width(), height});
}
void SetDefaultScale(RectTransform& transform) {
    transform.SetLocalScale(Engine::Vector3::One);
}

// From the pivot to a point of the element, in the parent's space.
static Vector2 WayTo(const RectTransform& transform, Vector2 point) {
    // Points and pivots are shares of the size: with pivot (0.5, 0.5), point (1, 0.5) and size
    // (200, 100) the way is (100, 0). Scale comes before rotation, so that it acts along the
    // element's own axes.
    const Engine::Vector3 way((point - transform.Pivot()) * transform.Size());
    return (transform.LocalRotation() * (way * transform.LocalScale())).XY();
}

void MovePivot(RectTransform& transform, Vector2 pivot) {
    // Must be worked out before SetPivot, since WayTo measures from the pivot that is still set.
    // Writing it back afterwards keeps the element where it was.
    const Vector2 position = transform.LocalPosition().XY() + WayTo(transform, pivot);
    transform.SetPivot(pivot);
    SetPositionOfPivot(transform, position);
}

void SetPivotAndAnchors(RectTransform& transform, Vector2 point) {
    // Unlike MovePivot, nothing here makes up for the shift that a new pivot brings.
    transform.SetPivot(point);
    transform.SetAnchors(point, point);
}

void SetPositionOfPivot(RectTransform& transform, Vector2 position) {
    // The depth is kept; only x and y change.
    transform.SetLocalPosition(Engine::Vector3(position, transform.LocalPosition().z));
}

void SetPositionOf(RectTransform& transform, Vector2 point, Vector2 position) {
    SetPositionOfPivot(transform, position - WayTo(transform, point));
}

Rect ToRect(const Engine::Transform& transform) {
    // A transform of another type makes the cast throw std::bad_cast. Corners 0 and 2 are opposite
    // ones, taken as the lowest and the highest, which holds for elements that aren't turned.
    const auto corners = dynamic_cast<const RectTransform&>(transform).WorldCorners();
    return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

bool Contains(const Rect& a, const Rect& b) {
    // Shared edges count as inside, so equal rectangles contain each other.
    return a.x <= b.x && a.XMax() >= b.XMax() && a.y <= b.y && a.YMax() >= b.YMax();
}

bool Contains(const Engine::Transform& a, const Engine::Transform& b) {
    return Contains(ToRect(a), ToRect(b));
}

bool AnyCornerIsInside(const Rect& a, const Rect& b) {
    return b.Contains({a.x, a.y}) || b.Contains({a.XMax(), a.YMax()}) || b.Contains({a.x, a.YMax()}) ||
           b.Contains({a.XMax(), a.y});
}

bool IntersectsWith(const Rect& a, const Rect& b) {
    return AnyCornerIsInside(a, b) || AnyCornerIsInside(b, a) || Contains(a, b) || Contains(b, a);
}

bool IntersectsWith(const Engine::Transform& a, const Engine::Transform& b) {
    return IntersectsWith(ToRect(a), ToRect(b));
}

int CountCornersVisibleFrom(const RectTransform& transform, const Engine::Camera& camera, const Rect& area) {
    int count = 0;
    for (Engine::Vector3 corner : transform.WorldCorners()) {
        const Engine::Vector3 seen = camera.WorldToScreen(corner);
        // A corner behind the camera can still project into the area, hence the test of the depth.
        // The truth value adds 0 or 1.
        count += seen.z > 0 && area.Contains(seen.XY());
    }
    return count;
}

int CountCornersVisibleFrom(const RectTransform& transform, const Engine::Camera& camera) {
    const Rect screen{0, 0, static_cast<float>(Engine::Device::ScreenWidth()),
                      static_cast<float>(Engine::Device::ScreenHeight())};
    return CountCornersVisibleFrom(transform, camera, screen);
}

bool IsVisibleFrom(const RectTransform& transform, const Engine::Camera& camera) {
    return CountCornersVisibleFrom(transform, camera) > 0;
}

bool IsFullyVisibleFrom(const RectTransform& transform, const Engine::Camera& camera) {
    return CountCornersVisibleFrom(transform, camera) == 4;
}

}  // namespace RendererExtensions

}  // namespace Vantor::Cubora
