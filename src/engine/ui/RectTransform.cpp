/*
 * Turns anchors, pivot, position and size delta into a rectangle inside the parent's, and reads
 * these values from templates. Setters store a value and call Touch; once OnTouched has marked the
 * rectangle stale, the next Place settles layouts, converts pending margins and computes it anew,
 * the parent's first. Const readers do this work too, which is why the results and margins are
 * mutable. Changes of children and switching on or off raise a tree version that all rectangles
 * share.
 */
#include "engine/ui/RectTransform.h"

#include <nlohmann/json.hpp>

#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace Engine {

REGISTER_COMPONENT(RectTransform);

namespace {

uint32_t treeVersion = 1;

struct NamedAnchors {
    const char* name;
    Anchors anchors;
};
// Each entry is min, max, pivot. The pivot lies on the edge or corner that the anchors name, so an
// anchored position of zero puts the rectangle flush against it: "TopRight" has all three at (1,
// 1). "Center" takes the defaults of Anchors.
const NamedAnchors anchorNames[]{
    {"TopLeft", {{0, 1}, {0, 1}, {0, 1}}},
    {"Top", {{0.5f, 1}, {0.5f, 1}, {0.5f, 1}}},
    {"TopRight", {{1, 1}, {1, 1}, {1, 1}}},
    {"Left", {{0, 0.5f}, {0, 0.5f}, {0, 0.5f}}},
    {"Center", {}},
    {"Right", {{1, 0.5f}, {1, 0.5f}, {1, 0.5f}}},
    {"BottomLeft", {{0, 0}, {0, 0}, {0, 0}}},
    {"Bottom", {{0.5f, 0}, {0.5f, 0}, {0.5f, 0}}},
    {"BottomRight", {{1, 0}, {1, 0}, {1, 0}}},
    {"Stretch", {{0, 0}, {1, 1}, {0.5f, 0.5f}}},
    {"StretchTop", {{0, 1}, {1, 1}, {0.5f, 1}}},
    {"StretchMiddle", {{0, 0.5f}, {1, 0.5f}, {0.5f, 0.5f}}},
    {"StretchBottom", {{0, 0}, {1, 0}, {0.5f, 0}}},
    {"StretchLeft", {{0, 0}, {0, 1}, {0, 0.5f}}},
    {"StretchCenter", {{0.5f, 0}, {0.5f, 1}, {0.5f, 0.5f}}},
    {"StretchRight", {{1, 0}, {1, 1}, {1, 0.5f}}},
};

struct AnchorsType : FieldType {
    void Read(const nlohmann::json& json, void* field, FieldReader& reader) const override {
        auto& anchors = *static_cast<Anchors*>(field);
        // Four numbers set only min and max and leave the pivot alone, while a name replaces all
        // three. An array that is too short makes at() throw.
        if (!json.is_string()) {
            anchors.min = {json.at(0).get<float>(), json.at(1).get<float>()};
            anchors.max = {json.at(2).get<float>(), json.at(3).get<float>()};
            return;
        }
        for (const NamedAnchors& known : anchorNames) {
            if (json == known.name) {
                anchors = known.anchors;
                return;
            }
        }
        // The anchors keep the value they had.
        reader.Problem("there are no anchors called " + json.dump());
    }
    void Copy(const void* from, void* to) const override {
        *static_cast<Anchors*>(to) = *static_cast<const Anchors*>(from);
    }
};

struct MarginsType : FieldType {
    // Only stores the numbers and marks them as set. Turning them into position and size takes the
    // anchors and the pivot, so that waits for TakeMargins.
    void Read(const nlohmann::json& json, void* field, FieldReader&) const override {
        *static_cast<Margins*>(field) = {true, json.at(0).get<float>(), json.at(1).get<float>(),
                                         json.at(2).get<float>(), json.at(3).get<float>()};
    }
    void Copy(const void* from, void* to) const override {
        *static_cast<Margins*>(to) = *static_cast<const Margins*>(from);
    }
};

float Mix(float a, float b, float factor) {
    return a + (b - a) * factor;
}
Vector2 Mix(Vector2 a, Vector2 b, Vector2 factor) {
    return {Mix(a.x, b.x, factor.x), Mix(a.y, b.y, factor.y)};
}

}  // namespace

template <>
const FieldType& PlainFieldType<Anchors>() {
    static const AnchorsType type;
    return type;
}

template <>
const FieldType& PlainFieldType<Margins>() {
    static const MarginsType type;
    return type;
}

RectTransform::RectTransform() {
    _placedByRect = true;
}

void RectTransform::Fields(FieldList& fields) {
    fields("anchors", _anchors)("pivot", _anchors.pivot)("position", _anchoredPosition)("size", _sizeDelta);
    fields("margins", _margins)("depth", _position.z)("rotation", _rotation)("scale", _scale);
}

uint32_t RectTransform::TreeVersion() {
    return treeVersion;
}
void RectTransform::NoteTreeChange() {
    treeVersion++;
}

// Margins say the same as position and size, along the sides that stretch.
void RectTransform::TakeMargins() const {
    // Margins are used up once. Every setter here that changes anchors, pivot, position or size
    // takes them first; left pending, they would later overwrite the new value.
    if (!_margins.set) return;
    _margins.set = false;
    // With left 10, right 20 and pivot 0.5, the size delta becomes -30 and the position 10 - 15 =
    // -5. An axis whose anchors coincide ignores its margins and keeps position and size.
    if (_anchors.min.x != _anchors.max.x) {
        _sizeDelta.x = -_margins.left - _margins.right;
        _anchoredPosition.x = _margins.left + _sizeDelta.x * _anchors.pivot.x;
    }
    if (_anchors.min.y != _anchors.max.y) {
        _sizeDelta.y = -_margins.bottom - _margins.top;
        _anchoredPosition.y = _margins.bottom + _sizeDelta.y * _anchors.pivot.y;
    }
}

Rect RectTransform::ParentRect() const {
    auto* parent = dynamic_cast<const RectTransform*>(Parent());
    // Under a plain transform, or none, a default Rect stands in for the parent's.
    if (!parent) return {};
    parent->Place();
    return parent->_rect;
}

void RectTransform::Place() const {
    // Comes before the stale test, because settling layouts can itself make this rectangle stale.
    Layout::Settle();
    if (!_rectStale) return;
    _rectStale = false;
    TakeMargins();
    Rect parent = ParentRect();
    Vector2 corner{parent.x, parent.y}, size = parent.Size();
    // The point between the anchors that the pivot is measured from. In a parent from -400 to 400,
    // anchors 0 and 1 with pivot 0.5 put it at -400 + 800 * 0.5 = 0.
    Vector2 reference = corner + size * Mix(_anchors.min, _anchors.max, _anchors.pivot);
    Vector2 own = size * (_anchors.max - _anchors.min) + _sizeDelta;
    // The pivot is the origin of the own space. Continuing the example, a size delta of -30 gives
    // a width of 770, so x runs from -385 to 385; with an anchored position of -5 that is -390 to
    // 380 in the parent, margins of 10 and 20.
    _rect = {-own.x * _anchors.pivot.x, -own.y * _anchors.pivot.y, own.x, own.y};
    _position.x = reference.x + _anchoredPosition.x;
    _position.y = reference.y + _anchoredPosition.y;
}

Rect RectTransform::GetRect() const {
    Place();
    return _rect;
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
    // Taken while the old anchors still hold, since they decide which axes the margins apply to.
    TakeMargins();
    // An unchanged value returns before Touch, so setting the same thing again makes nothing stale
    // and queues no layout.
    if (_anchors.min == min && _anchors.max == max) return;
    _anchors.min = min;
    _anchors.max = max;
    Touch();
}
void RectTransform::SetAnchorMax(Vector2 max) {
    SetAnchors(_anchors.min, max);
}

void RectTransform::SetPivot(Vector2 pivot) {
    TakeMargins();
    if (_anchors.pivot == pivot) return;
    _anchors.pivot = pivot;
    Touch();
}

Vector2 RectTransform::AnchoredPosition() const {
    // Layouts may still have to place this rectangle, so they settle before the value is read.
    Layout::Settle();
    TakeMargins();
    return _anchoredPosition;
}
void RectTransform::SetAnchoredPosition(Vector2 position) {
    TakeMargins();
    if (_anchoredPosition == position) return;
    _anchoredPosition = position;
    Touch();
}

Vector2 RectTransform::SizeDelta() const {
    Layout::Settle();
    TakeMargins();
    return _sizeDelta;
}
void RectTransform::SetSizeDelta(Vector2 size) {
    TakeMargins();
    if (_sizeDelta == size) return;
    _sizeDelta = size;
    Touch();
}

Vector2 RectTransform::OffsetMin() const {
    return AnchoredPosition() - _sizeDelta * _anchors.pivot;
}
Vector2 RectTransform::OffsetMax() const {
    return AnchoredPosition() + _sizeDelta * (Vector2::One - _anchors.pivot);
}
// Moves the lower left corner and leaves the upper right one. Raising the offset by 10 with pivot
// 0.5 shrinks the size by 10 and moves the pivot by 5, so the upper right stays at +5 - 5 = 0 from
// where it was.
void RectTransform::SetOffsetMin(Vector2 offset) {
    Vector2 change = offset - OffsetMin();
    SetSizeDelta(_sizeDelta - change);
    SetAnchoredPosition(_anchoredPosition + change * (Vector2::One - _anchors.pivot));
}
void RectTransform::SetOffsetMax(Vector2 offset) {
    Vector2 change = offset - OffsetMax();
    SetSizeDelta(_sizeDelta + change);
    SetAnchoredPosition(_anchoredPosition + change * _anchors.pivot);
}

void RectTransform::Stretch(float left, float bottom, float right, float top) {
    SetAnchors({0, 0}, {1, 1});
    SetOffsetMin({left, bottom});
    // Offsets count rightwards and upwards from the anchors, so margins that go inwards from the
    // right and top are negative.
    SetOffsetMax({-right, -top});
}

void RectTransform::SetSize(Vector2 size) {
    TakeMargins();
    // The anchors' span already gives part of the size, and the delta makes up the rest: 500 wide
    // in a parent of 800 with anchors 0 and 1 gives -300.
    SetSizeDelta(size - ParentRect().Size() * (_anchors.max - _anchors.min));
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
    const Matrix4& world = LocalToWorld();
    return {world.Point({_rect.x, _rect.y}), world.Point({_rect.x, _rect.YMax()}),
            world.Point({_rect.XMax(), _rect.YMax()}), world.Point({_rect.XMax(), _rect.y})};
}

Canvas* RectTransform::GetCanvas() const {
    return GetObject().GetComponentInParent<Canvas>().Get();
}

// The box around all four corners, so a rotated rectangle gets a larger one than its own size.
Rect RectTransform::ScreenRect() const {
    Canvas* canvas = GetCanvas();
    const Camera* camera = canvas ? canvas->EventCamera() : nullptr;
    Vector2 min, max;
    bool first = true;
    for (Vector3 corner : WorldCorners()) {
        Vector2 point = camera ? camera->WorldToScreen(corner).XY() : corner.XY();
        // The first corner starts the bounds; starting from zero would always draw in the screen's
        // origin.
        min = first ? point : Vector2(std::min(min.x, point.x), std::min(min.y, point.y));
        max = first ? point : Vector2(std::max(max.x, point.x), std::max(max.y, point.y));
        first = false;
    }
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

bool RectTransform::ScreenToLocal(Vector2 screenPoint, const Camera* camera, Vector2& local) const {
    const Matrix4& world = LocalToWorld();
    Vector3 point(screenPoint);
    if (camera) {
        Ray ray = camera->ScreenRay(screenPoint);
        float distance = 0;
        // The plane passes through the pivot and turns with the rectangle. On a miss `local` stays
        // untouched.
        if (!Plane(world.Direction(Vector3::Back), world.Point({})).Hit(ray, distance)) return false;
        point = ray.Point(distance);
    }
    local = world.Inverse().Point(point).XY();
    return true;
}

bool RectTransform::ScreenToLocal(Vector2 screenPoint, Vector2& local) const {
    Canvas* canvas = GetCanvas();
    return ScreenToLocal(screenPoint, canvas ? canvas->EventCamera() : nullptr, local);
}

void RectTransform::SetLocalPosition(Vector3 position) {
    Vector3 change = position - LocalPosition();
    // Depth isn't derived from the anchors, so it is stored directly. Place writes x and y afresh,
    // so the move has to go into the anchored position to last.
    _position.z = position.z;
    _anchoredPosition += change.XY();
    Touch();
}

void RectTransform::OnTouched() {
    _rectStale = true;
    // Several layout controllers can sit on one object, chained by _next, and each has to run
    // again.
    for (LayoutController* layout = _layout; layout; layout = layout->_next) layout->Queue();
}

void RectTransform::OnChildrenChanged() {
    treeVersion++;
    if (_layout) Layout::Changed(*this);
}

void RectTransform::OnEnable() {
    treeVersion++;
    Layout::Changed(*this);
}
void RectTransform::OnDisable() {
    treeVersion++;
    Layout::Changed(*this);
}

SceneObject* SceneObject::CreateRect(const std::string& name, Engine::Transform* parent) {
    return CreateWith(name, new RectTransform, parent);
}

RectTransform* SceneObject::GetRectTransform() const {
    // Null for an object whose transform is a plain one.
    return dynamic_cast<RectTransform*>(_transform);
}

}  // namespace Engine
