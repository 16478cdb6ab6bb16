/*
 * Sets the size, pivot and anchors of interface rectangles and tests how they lie to each other.
 * The tests on transforms first turn both into world rectangles with ToRect, then compare corners
 * and edges.
 */
#include "ui/RendererExtensions.h"

#include "engine/core/SceneObject.h"

namespace Vantor::Cubora {

Engine::RectTransform* ComponentExtensions::rectTransform(const Engine::Component& component) {
    return component.GetObject().GetRectTransform();
}

namespace RendererExtensions {

void SetSize(RectTransform& transform, Vector2 size) {
    transform.SetSize(size);
}
void SetWidth(RectTransform& transform, float width) {
    // Passes the current height along, because SetSize takes both dimensions.
    SetSize(transform, {width, transform.Height()});
}
void SetHeight(RectTransform& transform, float height) {
    SetSize(transform, {transform.Width(), height});
}

void SetPivotAndAnchors(RectTransform& transform, Vector2 point) {
    transform.SetPivot(point);
    // Both anchors share the point, so they span no area of the parent.
    transform.SetAnchors(point, point);
}

Rect ToRect(const Engine::Transform& transform) {
    const auto corners = dynamic_cast<const RectTransform&>(transform).WorldCorners();
    // Corners 0 and 2 are opposite: (1, 2) and (4, 6) give a rectangle at (1, 2), 3 wide and 4
    // high.
    return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

bool Contains(const Rect& a, const Rect& b) {
    return a.x <= b.x && a.XMax() >= b.XMax() && a.y <= b.y && a.YMax() >= b.YMax();
}

bool AnyCornerIsInside(const Rect& a, const Rect& b) {
    return b.Contains({a.x, a.y}) || b.Contains({a.XMax(), a.YMax()}) || b.Contains({a.x, a.YMax()}) ||
           b.Contains({a.XMax(), a.y});
}

bool IntersectsWith(const Rect& a, const Rect& b) {
    // Tested both ways, since a small rectangle inside a large one contains none of the large
    // one's corners.
    return AnyCornerIsInside(a, b) || AnyCornerIsInside(b, a) || Contains(a, b) || Contains(b, a);
}

bool IntersectsWith(const Engine::Transform& a, const Engine::Transform& b) {
    return IntersectsWith(ToRect(a), ToRect(b));
}

}  // namespace RendererExtensions

}  // namespace Vantor::Cubora
