#pragma once
#include <array>

#include "engine/core/Transform.h"

namespace Engine {

class Camera;
class LayoutController;

// The part of the parent's rectangle that a rectangle hangs on, as fractions, and the own point that it is placed by.
struct Anchors {
    Vector2 min{0.5f, 0.5f}, max{0.5f, 0.5f}, pivot{0.5f, 0.5f};
};
struct Margins {
    bool set = false;
    float left = 0, bottom = 0, right = 0, top = 0;
};

// A rectangle placed in that of its parent. Reading it lays out first whatever is stale.
//
// Fields of templates: "anchors" is [min x, min y, max x, max y] or a name, which sets the pivot too: "Center", "Top",
// "BottomLeft" … for a place, "Stretch" for all of the parent, "StretchTop", "StretchMiddle", "StretchBottom" for its
// whole width, "StretchLeft", "StretchCenter", "StretchRight" for its whole height. "position" and "size" place it;
// where it stretches, "margins" [left, bottom, right, top] do so more readably.
class RectTransform : public Transform {
public:
    RectTransform();
    void Fields(FieldList& fields) override;

    Vector2 AnchorMin() const { return _anchors.min; }
    Vector2 AnchorMax() const { return _anchors.max; }
    void SetAnchorMax(Vector2 max);
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 Pivot() const { return _anchors.pivot; }
    void SetPivot(Vector2 pivot);
    // Of the pivot, from the anchors.
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position);
    // By how much it is larger than its anchors' span.
    Vector2 SizeDelta() const;
    void SetSizeDelta(Vector2 size);
    // From the anchors to the lower left and to the upper right corner.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);
    // Fills the parent but for these margins.
    void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);

    // In its own space, where the pivot is the origin.
    Rect GetRect() const;
    float Width() const { return GetRect().width; }
    float Height() const { return GetRect().height; }
    Vector2 Size() const { return GetRect().Size(); }
    // Whatever the anchors span.
    void SetSize(Vector2 size);
    // Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;

    // The canvas that shows it; null outside of one.
    class Canvas* GetCanvas() const;
    // Where it lies on the screen, in pixels.
    Rect ScreenRect() const;
    // The screen point on this rectangle's plane, in its own space; false when the plane isn't met. Without a camera
    // the screen is the world, as on overlay canvases.
    bool ScreenToLocal(Vector2 screenPoint, const Camera* camera, Vector2& local) const;
    // The same with the camera of its canvas.
    bool ScreenToLocal(Vector2 screenPoint, Vector2& local) const;

    void SetLocalPosition(Vector3 position) override;
    void OnEnable() override;
    void OnDisable() override;
    // Rises whenever rectangles, or what canvases look for on them, come, go or change places.
    static uint32_t TreeVersion();
    static void NoteTreeChange();

private:
    friend class LayoutController;
    friend class LayoutQueue;
    void Place() const override;
    void OnTouched() override;
    void OnChildrenChanged() override;
    void TakeMargins() const;
    Rect ParentRect() const;

    Anchors _anchors;
    mutable Vector2 _anchoredPosition, _sizeDelta{100, 100};
    mutable Margins _margins;
    mutable Rect _rect;
    mutable bool _rectStale = true;
    LayoutController* _layout = nullptr;  // on this object
};

}  // namespace Engine
