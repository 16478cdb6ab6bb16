#pragma once
#include <memory>

#include "engine/core/Component.h"
#include "engine/maths/Maths.h"

namespace Engine {

class Camera;
class CanvasGroup;
class DrawList;
class Graphic;

// Shows the graphics on and below its object. One below another canvas follows that one's mode; it can be switched off
// by itself, and with an order of its own it is drawn apart from its surroundings.
class Canvas final : public Component {
public:
    enum class Mode {
        Overlay,  // above all cameras
        Camera,   // in front of a camera, at the plane distance; without a camera an overlay
        World,    // where its object stands
    };

    Canvas();
    ~Canvas() override;
    void Fields(FieldList& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void SetMode(Mode mode);  // for tests
    void SetCamera(Ref<Camera> camera);
    void SetPlaneDistance(float distance);
    // Higher ones are drawn above, up to 32767.
    int SortingOrder() const { return _order; }
    void SetSortingOrder(int order);
    // Whether one below another canvas keeps its own order.
    void SetOverridesSorting(bool overrides);

    // The outermost canvas above this one, or itself.
    const Canvas& Root() const;
    bool IsRoot() const { return &Root() == this; }
    // Pixels per canvas unit; in the world those that texts are made for.
    float ScaleFactor() const { return Root()._scale; }
    // Null where the screen is the canvas.
    const Engine::Camera* EventCamera() const;

    // Lays out and draws anew whatever is stale, at once.
    static void UpdateAll();  // for tests
    // Drawn anew in this frame.
    void Repaint() { _painted = false; }
    static void RepaintAll();

    // What catches pointers at a point of the screen, the topmost first.
    static std::vector<Graphic*> HitsAt(Vector2 screenPoint);

private:
    friend struct CanvasSystem;
    // An object on or below the canvas, parents first, as it stands on the canvas.
    struct Node {
        RectTransform* rect;
        int parent;
        Graphic* graphic = nullptr;
        CanvasGroup* group = nullptr;
        bool masks = false;

        uint32_t pose = 0;
        Matrix4 place;
        Rect clip;  // without a width: everything shows
        float alpha = 1;
        bool catches = true, hidden = false;

        bool HitBy(Vector2 point) const;
    };
    void FitToScreen();
    bool DrawnApart() const { return _overridesSorting || IsRoot(); }
    bool CatchesPointer() const;
    // Finds the nodes again when the tree changed, and where they stand when something moved.
    void Refresh();
    void Collect(RectTransform& rect, int parent);
    void PlaceNodes();
    void Paint();

    Mode _mode = Mode::Overlay;
    Ref<Engine::Camera> _camera;
    float _planeDistance = 100;
    int _order = 0;
    bool _overridesSorting = false;
    // Screens of any size show as much as one of this size does, judged by their height (1), width (0) or between.
    Vector2 _referenceSize{1920, 1080};
    float _matchHeight = 1;

    float _scale = 1;
    Vector2 _middle;  // of the screen, within its pixel: a half where the size is odd
    std::unique_ptr<DrawList> _list;
    std::vector<Node> _nodes;
    uint32_t _tree = 0;
    Vector3 _placedSize;  // and scale
    bool _painted = false;
};

constexpr const char* MembersText(Canvas::Mode) {
    return "Overlay, Camera, World";
}

// Lets a canvas and those below it catch pointers.
class GraphicRaycaster final : public Component {};

// Fades, or keeps from input, everything on and below its object.
class CanvasGroup final : public Component {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override;
    void OnDisable() override { OnEnable(); }
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable) { _interactable = interactable; }
    bool CatchesPointer() const { return _catchesPointer; }
    void SetCatchesPointer(bool catches);  // for tests

private:
    float _alpha = 1;
    bool _interactable = true, _catchesPointer = true;
};

// Cuts off what lies below its object and outside of its rectangle.
class Mask final : public Component {
public:
    void OnEnable() override;
    void OnDisable() override { OnEnable(); }
};

}  // namespace Engine
