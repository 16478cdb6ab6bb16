/*
 * Fits canvases to the screen or a camera, flattens the objects below them into nodes, and fills
 * draw lists from those nodes. A frame's drawing runs in a fixed order: fit, settle the layout,
 * then paint, since each step reads the sizes the one before has set. Two marks decide how much is
 * redone: the tree version makes a canvas collect its nodes again, and `_painted` makes it place
 * and paint them again. Painting walks the nodes forwards, hit tests walk the same nodes
 * backwards, so what is drawn last is hit first.
 */
#include "engine/ui/Canvas.h"

#include "engine/core/Loop.h"
#include "engine/graphics/Camera.h"
#include "engine/platform/Device.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace Engine {

REGISTER_COMPONENT(Canvas);
REGISTER_COMPONENT(GraphicRaycaster);
REGISTER_COMPONENT(CanvasGroup);
REGISTER_COMPONENT(Mask);

namespace {
// Plain pointers in the order of enabling; OnEnable adds a canvas and OnDisable must take it out
// before it goes.
std::vector<Canvas*> running;
}

struct CanvasSystem {
    static void Fit() {
        for (size_t i = 0; i < running.size(); i++) running[i]->FitToScreen();
    }
    static void Draw() {
        Fit();
        Layout::Settle();
        for (size_t i = 0; i < running.size(); i++) running[i]->Paint();
    }
};
// Fitting is registered for the pointer phase as well, so hit tests made after it meet the present
// screen size and not that of the last drawing.
[[maybe_unused]] static const bool fits = RegisterSystem({Phase::Pointer, -100, nullptr, CanvasSystem::Fit, nullptr});
[[maybe_unused]] static const bool draws = RegisterSystem({Phase::Render, -10, nullptr, CanvasSystem::Draw, nullptr});

Canvas::Canvas() = default;
Canvas::~Canvas() = default;

void Canvas::Fields(FieldList& fields) {
    fields("mode", _mode)("planeDistance", _planeDistance)("order", _order)("overridesSorting", _overridesSorting);
    fields("referenceSize", _referenceSize)("matchHeight", _matchHeight);
    fields.Optional("camera", _camera);
}

void Canvas::OnCreate() {
    FitToScreen();
}

void Canvas::OnEnable() {
    // Without a rectangle the canvas stays out of `running`, so it is neither fitted nor painted.
    if (!GetRectTransform()) return Log::Write(LogType::Error, "A canvas needs a rectangle", this);
    running.push_back(this);
    _painted = false;
    RectTransform::NoteTreeChange();
    FitToScreen();
}

void Canvas::OnDisable() {
    std::erase(running, this);
    // `_tree` keeps its old value although the nodes are gone; the noted change is what makes a
    // later Refresh collect them again. An outer canvas also learns from it that this subtree
    // dropped out.
    RectTransform::NoteTreeChange();
    _list.reset();
    _nodes.clear();
}

// Climbs to the very top, and the last canvas found wins. Whether that one is running isn't asked.
const Canvas& Canvas::Root() const {
    const Canvas* root = this;
    for (Transform* t = GetTransform().Parent(); t; t = t->Parent()) {
        if (auto canvas = t->GetObject().GetComponent<Canvas>()) root = canvas.Get();
    }
    return *root;
}

// Mode and camera come from the root, so a nested canvas's own settings don't count here. A world
// canvas without a camera falls back to the main one; in camera mode null makes it an overlay.
const Camera* Canvas::EventCamera() const {
    const Canvas& root = Root();
    if (root._mode == Mode::Overlay) return nullptr;
    if (root._camera) return root._camera.Get();
    return root._mode == Mode::World ? Camera::Main().Get() : nullptr;
}

void Canvas::SetMode(Mode mode) {
    _mode = mode;
    FitToScreen();
}
void Canvas::SetCamera(Ref<Engine::Camera> camera) {
    _camera = std::move(camera);
    FitToScreen();
}
void Canvas::SetPlaneDistance(float distance) {
    _planeDistance = distance;
    FitToScreen();
}
void Canvas::SetSortingOrder(int order) {
    _order = order;
    _painted = false;
}
void Canvas::SetOverridesSorting(bool overrides) {
    _overridesSorting = overrides;
    // The flag decides whether an outer canvas collects what lies below this one, so nodes have to
    // be gathered anew on both.
    RectTransform::NoteTreeChange();
}

// The canvas covers the screen, or the camera's picture at the plane distance.
void Canvas::FitToScreen() {
    auto* rect = GetRectTransform();
    // Only roots are fitted; a nested canvas keeps its own rectangle and reads the scale through
    // its root.
    if (!rect || !IsRoot()) return;
    if (_mode == Mode::World) {
        // Texts are drawn finer than their size, for whoever steps close.
        _scale = 2;
        return;
    }
    const Engine::Camera* camera = EventCamera();
    Vector2 screen{static_cast<float>(camera ? camera->PixelWidth() : Device::ScreenWidth()),
                   static_cast<float>(camera ? camera->PixelHeight() : Device::ScreenHeight())};
    // A screen without a size keeps the previous fit; going on would make the scale zero and
    // divide by it.
    if (screen.x <= 0 || screen.y <= 0) return;
    _middle = {std::fmod(screen.x / 2, 1.0f), std::fmod(screen.y / 2, 1.0f)};
    // Blends the two ratios by powers: at 0.5 a 1920x540 screen against 1920x1080 gives 1 *
    // sqrt(0.5), about 0.71. Upright 1080x1920 at height 1 gives 1.78, which the 4:3 limit
    // multiplies by 0.42 to 0.75, so the canvas becomes 1440x2560 units.
    _scale =
        std::pow(screen.x / _referenceSize.x, 1 - _matchHeight) * std::pow(screen.y / _referenceSize.y, _matchHeight);
    // Nothing is laid out for less than 4:3: what is narrower shows the same, smaller.
    _scale *= std::min(1.0f, screen.x * 3 / (screen.y * 4));
    rect->SetAnchors({0, 0}, {0, 0});
    rect->SetPivot({0.5f, 0.5f});
    rect->SetSizeDelta(screen / _scale);
    // How large one canvas unit is in the space around it. For an overlay that is `_scale` pixels;
    // for a camera it is the height seen at the plane distance, divided by the canvas height in
    // units. An orthographic size of 5 over 1080 units gives 10 / 1080.
    float unit = _scale;
    Vector3 position(screen * 0.5f);
    Quat rotation = Quat::Identity;
    if (camera) {
        const Transform& eye = camera->GetTransform();
        float height = camera->Orthographic()
                           ? 2 * camera->OrthographicSize()
                           : 2 * _planeDistance * std::tan(camera->FieldOfView() / 2 * DegreesToRadians);
        unit = height / (screen.y / _scale);
        rotation = eye.Rotation();
        position = eye.Position() + rotation * Vector3::Forward * _planeDistance;
    }
    // This runs again and again with equal results, so the pose is written only where it differs.
    if (rect->LocalScale() != Vector3::One * unit) rect->SetLocalScale(Vector3::One * unit);
    if (rect->Rotation() != rotation) rect->SetRotation(rotation);
    if (rect->Position() != position) rect->SetPosition(position);
}

// A raycaster on this object or on any above it will do, so one on the root serves nested canvases
// too.
bool Canvas::CatchesPointer() const {
    for (Transform* t = &GetTransform(); t; t = t->Parent()) {
        auto raycaster = t->GetObject().GetComponent<GraphicRaycaster>();
        if (raycaster && raycaster->Running()) return true;
    }
    return false;
}

// Adds the object before its children, so a parent's index is smaller than theirs; PlaceNodes
// relies on this.
void Canvas::Collect(RectTransform& rect, int parent) {
    SceneObject& object = rect.GetObject();
    if (!object.ActiveInHierarchy() || object.Dying()) return;
    Node node{&rect, parent};
    for (Component* component : object.Components()) {
        if (auto* canvas = dynamic_cast<Canvas*>(component)) {
            // Tested before the check for running components below: a nested canvas that is
            // switched off hides its whole subtree, while another idle component is merely passed
            // over. One drawn apart collects its own nodes.
            if (canvas != this && (!canvas->Running() || canvas->DrawnApart())) return;
        } else if (!component->Running()) {
            continue;
        } else if (auto* graphic = dynamic_cast<Graphic*>(component)) {
            // The way back for Graphic::Changed, which marks the canvas that really draws it, not
            // the nearest one above.
            graphic->_canvas = this;
            node.graphic = graphic;
        } else if (auto* group = dynamic_cast<CanvasGroup*>(component)) {
            node.group = group;
        } else if (dynamic_cast<Mask*>(component)) {
            node.masks = true;
        }
    }
    int index = static_cast<int>(_nodes.size());
    _nodes.push_back(node);
    for (Transform* child : rect.Children()) {
        // Children get an index and not a reference, as `_nodes` may move in memory while it
        // grows.
        if (auto* below = dynamic_cast<RectTransform*>(child)) Collect(*below, index);
    }
}

// Rectangles that don't meet give a negative size: 0 to 10 and 20 to 30 make a width of -10.
// PlaceNodes takes that as hidden.
static Rect Cut(const Rect& a, const Rect& b) {
    float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.XMax(), b.XMax()) - x, std::min(a.YMax(), b.YMax()) - y};
}

// The upright box around the four placed corners. It is larger than a turned rectangle: a square
// of 10 turned by 45 degrees gets a box of about 14.
static Rect BoundsOn(const Matrix4& place, const Rect& rect) {
    Vector2 corners[]{place.Point({rect.x, rect.y}).XY(), place.Point({rect.x, rect.YMax()}).XY(),
                      place.Point({rect.XMax(), rect.YMax()}).XY(), place.Point({rect.XMax(), rect.y}).XY()};
    Vector2 min = corners[0], max = corners[0];
    for (Vector2 corner : corners) {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
    }
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

void Canvas::PlaceNodes() {
    // Stands in as the parent of the first node and carries what groups above the canvas
    // contribute, as those objects have no nodes here.
    Node outside{};
    for (Transform* t = GetTransform().Parent(); t; t = t->Parent()) {
        auto group = t->GetObject().GetComponent<CanvasGroup>();
        if (!group || !group->Running()) continue;
        outside.alpha *= group->Alpha();
        outside.catches = outside.catches && group->CatchesPointer();
    }
    uint32_t rootPose = GetTransform().PoseVersion();
    for (size_t i = 0; i < _nodes.size(); i++) {
        Node& node = _nodes[i];
        const Node& above = i ? _nodes[node.parent] : outside;
        // A step of the canvas itself counts for all of them, and moves none of them on it.
        node.pose = node.rect->PoseVersion() - rootPose;
        node.clip = above.clip;
        node.hidden = above.hidden;
        node.alpha = above.alpha * (node.group ? node.group->Alpha() : 1);
        node.catches = above.catches && (!node.group || node.group->CatchesPointer());
        // Places are relative to the canvas, so the first node, its own rectangle, gets none. The
        // others build on a parent that is already placed.
        if (i) {
            node.place = above.place *
                         Matrix4::Pose(node.rect->LocalPosition(), node.rect->LocalRotation(), node.rect->LocalScale());
        }
        if (!node.masks) continue;
        // What lies on the mask's own object is cut too, which changes nothing: it fills the same rectangle.
        Rect bounds = BoundsOn(node.place, node.rect->GetRect());
        node.clip = above.clip.width > 0 ? Cut(above.clip, bounds) : bounds;
        // An empty clip must hide the node, since a clip without a width means that nothing is
        // cut. Children inherit the mark.
        if (node.clip.width <= 0 || node.clip.height <= 0) node.hidden = true;
    }
}

void Canvas::Refresh() {
    Layout::Settle();
    bool changed = _tree != RectTransform::TreeVersion();
    if (changed) {
        _tree = RectTransform::TreeVersion();
        _nodes.clear();
        if (auto* rect = GetRectTransform()) Collect(*rect, -1);
    }
    // Moving the canvas moves nothing on it, another size does.
    Vector3 size(Need(GetRectTransform()).Size(), ScaleFactor());
    changed = changed || size != _placedSize;
    _placedSize = size;
    // Compares the differences that PlaceNodes stored. If the canvas goes from 7 to 8 and a node
    // from 12 to 13, the difference stays 5 and nothing is stale; a node at 14 would make it 6.
    uint32_t rootPose = GetTransform().PoseVersion();
    for (size_t i = 0; i < _nodes.size() && !changed; i++) {
        changed = _nodes[i].pose != _nodes[i].rect->PoseVersion() - rootPose;
    }
    // A mere repaint places the nodes too, because that is where group alphas and pointer flags
    // are read.
    if (!changed && _painted) return;
    PlaceNodes();
    // HitsAt may refresh before the drawing does. Paint would then find nothing changed, so the
    // flag passes the news on.
    _painted = false;
}

void Canvas::Paint() {
    // The outer canvas has collected these graphics, so a list of its own would draw them twice.
    if (!DrawnApart()) {
        _list.reset();
        return;
    }
    Refresh();
    const Canvas& root = Root();
    bool screen = !root.EventCamera() && root._mode != Mode::World;
    if (!_list) _list = std::make_unique<DrawList>();
    // Set on every call, even when the vertices stay: a canvas that only moves needs a new place
    // and no new painting.
    _list->place = GetTransform().LocalToWorld();
    _list->space = screen ? DrawList::Space::Screen : DrawList::Space::World;
    _list->order = _order;
    _list->depth = root._mode == Mode::World;
    if (_painted) return;
    // Set before the graphics paint, so that a Repaint one of them asks for meanwhile holds for
    // the next frame.
    _painted = true;
    _list->Clear();
    for (Node& node : _nodes) {
        Graphic* graphic = node.graphic;
        if (!graphic || node.hidden) continue;
        Color color = graphic->_color * graphic->_fade;
        color.a *= node.alpha;
        if (color.a <= 0) continue;
        Rect bounds = BoundsOn(node.place, graphic->PaintedArea());
        // Texts may stand over their rectangle a little; far outside nothing shows.
        constexpr float Margin = 200;
        if (node.clip.width > 0 && !node.clip.Overlaps({bounds.x - Margin, bounds.y - Margin, bounds.width + 2 * Margin,
                                                        bounds.height + 2 * Margin}))
            continue;
        // Objects without a layer of their own are on that of their canvas.
        int layer = graphic->GetObject().RenderLayer();
        if (layer == Layer::Default) layer = GetObject().RenderLayer();
        if (layer == Layer::Default) layer = Layer::UI;
        DrawList::State state{.material = graphic->_material.Get(), .layer = layer, .clip = node.clip};
        Painter painter(*_list, node.place, state, color, root._scale, root._middle);
        Guarded(graphic, [&] { graphic->Paint(painter); });
    }
}

// `point` lies on the canvas.
bool Canvas::Node::HitBy(Vector2 point) const {
    if (!graphic || !catches || hidden || !graphic->CatchesPointer()) return false;
    if (clip.width > 0 && !clip.Contains(point)) return false;
    Rect area = rect->GetRect();
    if (!BoundsOn(place, area).Contains(point)) return false;
    // Without a turn or slant the box is the rectangle itself. Otherwise the point is taken back
    // into the node's own space, as the corners of the box lie outside a turned rectangle.
    bool square = place.m[1] == 0 && place.m[4] == 0;
    return square || area.Contains(place.Inverse().Point(Vector3(point)).XY());
}

std::vector<Graphic*> Canvas::HitsAt(Vector2 screenPoint) {
    // Compared field by field in this order, so the order of declaration matters: an overlay of
    // order 0 beats a camera canvas of order 100, and nesting depth decides only between equals.
    struct Rank {
        bool overlay;
        int camera, order, depth;
        auto operator<=>(const Rank&) const = default;
    };
    std::vector<std::pair<Rank, Canvas*>> canvases;
    for (Canvas* canvas : running) {
        if (!canvas->DrawnApart() || !canvas->CatchesPointer()) continue;
        const Engine::Camera* camera = canvas->EventCamera();
        int depth = 0;
        for (Transform* t = &canvas->GetTransform(); t; t = t->Parent()) depth++;
        canvases.push_back({{!camera, camera ? camera->Order() : 0, canvas->_order, depth}, canvas});
    }
    // Compares ranks alone; whole pairs would go by address on a tie. Being stable, it leaves
    // equals in the order of enabling, and the backward walk puts the latest on top.
    std::stable_sort(canvases.begin(), canvases.end(), [](auto& a, auto& b) { return a.first < b.first; });
    std::vector<Graphic*> hits;
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        canvas->second->Refresh();
        Vector2 point;
        if (!Need(canvas->second->GetRectTransform()).ScreenToLocal(screenPoint, canvas->second->EventCamera(), point))
            continue;
        const auto& nodes = canvas->second->_nodes;
        for (auto node = nodes.rbegin(); node != nodes.rend(); ++node) {
            if (node->HitBy(point)) hits.push_back(node->graphic);
        }
    }
    return hits;
}

void Canvas::RepaintAll() {
    for (Canvas* canvas : running) canvas->_painted = false;
}

void Canvas::UpdateAll() {
    CanvasSystem::Draw();
}

void CanvasGroup::Fields(FieldList& fields) {
    fields("alpha", _alpha)("interactable", _interactable)("catchesPointer", _catchesPointer);
}
void CanvasGroup::OnEnable() {
    // Collect takes only running groups, so switching one changes the nodes. A new alpha needs
    // just a repaint, as the nodes keep pointing to the group.
    RectTransform::NoteTreeChange();
}
void CanvasGroup::SetAlpha(float alpha) {
    if (_alpha == alpha) return;
    _alpha = alpha;
    Canvas::RepaintAll();
}
void CanvasGroup::SetCatchesPointer(bool catches) {
    _catchesPointer = catches;
    Canvas::RepaintAll();
}

void Mask::OnEnable() {
    RectTransform::NoteTreeChange();
}

}  // namespace Engine
