#pragma once
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

namespace ComponentExtensions {
// Null for a component outside the interface.
Engine::RectTransform* rectTransform(const Engine::Component& component);  // spare
}  // namespace ComponentExtensions

// Sizes and places of interface elements. Main thread.
namespace RendererExtensions {
using Engine::Rect;
using Engine::RectTransform;
using Engine::Vector2;

inline float GetWidth(const RectTransform& transform) {
    return transform.Width();
}
inline float GetHeight(const RectTransform& transform) {
    return transform.Height();
}
// About the pivot, which stays in place.
void SetSize(RectTransform& transform, Vector2 size);
void SetWidth(RectTransform& transform, float width);  // spare
void SetHeight(RectTransform& transform, float height);
void SetPivotAndAnchors(RectTransform& transform, Vector2 point);

// In the world's x and y. Throws std::bad_cast for a transform that is no rectangle.
Rect ToRect(const Engine::Transform& transform);
// Edges count as inside.
bool Contains(const Rect& a, const Rect& b);
// Whether a corner of `a` lies in `b`, whose upper and right edges are outside.
bool AnyCornerIsInside(const Rect& a, const Rect& b);
// Goes by the corners: two that cross like a plus sign don't count.
bool IntersectsWith(const Rect& a, const Rect& b);
bool IntersectsWith(const Engine::Transform& a, const Engine::Transform& b);
}  // namespace RendererExtensions

}  // namespace Vantor::Cubora
