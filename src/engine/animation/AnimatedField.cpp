/*
 * Finds and writes fields of components by name. FindAnimatedField picks the component on an
 * object, and SetAnimatedField writes to it, first through the widget setters and then straight
 * into memory at the offset that Cloner lists. A value always arrives as four floats, of which the
 * target's type decides how many count.
 */
#include "engine/animation/AnimatedField.h"

#include "engine/core/Cloner.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

namespace {

// Those that have to be told of a change.
struct WidgetField {
    const char* name;
    // False if the component isn't of the setter's type, so that the search can go on.
    bool (*set)(Component& component, const float (&value)[4]);
};
// Set is a template argument, so each use becomes a plain function whose address fits the
// constexpr table.
template <class T, auto Set>
bool SetOn(Component& component, const float (&value)[4]) {
    auto* target = dynamic_cast<T*>(&component);
    if (target) Set(*target, value);
    return target != nullptr;
}
using Four = const float (&)[4];
constexpr WidgetField WidgetFields[]{
    {"color", SetOn<Graphic,
                    [](Graphic& g, Four v) {
                        g.SetColor({v[0], v[1], v[2], v[3]});
                    }>},
    {"alpha", SetOn<Graphic, [](Graphic& g, Four v) { g.SetAlpha(v[0]); }>},
    {"position", SetOn<RectTransform,
                       [](RectTransform& r, Four v) {
                           r.SetAnchoredPosition({v[0], v[1]});
                       }>},
    {"size", SetOn<RectTransform,
                   [](RectTransform& r, Four v) {
                       r.SetSizeDelta({v[0], v[1]});
                   }>},
};

const Field* FindField(Component& component, const std::string& name) {
    for (const Field& field : Cloner::FieldsOf(component).All()) {
        if (field.name == name) return &field;
    }
    return nullptr;
}

// The type must match exactly, as the descriptors are compared by address; nothing is converted. T
// follows from the argument, so the caller's expression chooses which field type is tried.
template <class T>
bool SetPlain(const Field& field, Component& component, T value) {
    if (field.type != &FieldTypeOf<T>()) return false;
    *reinterpret_cast<T*>(reinterpret_cast<char*>(&component) + field.offset) = value;
    return true;
}

}  // namespace

// A Graphic accepts "alpha" even without a listed field of that name. Any other name, those in
// WidgetFields included, is found only if Cloner lists it for the component.
Component* FindAnimatedField(SceneObject& object, const std::string& field) {
    for (Component* component : object.Components()) {
        if (FindField(*component, field) || (field == "alpha" && dynamic_cast<Graphic*>(component))) return component;
    }
    return nullptr;
}

void SetAnimatedField(Component& component, const std::string& name, const float (&value)[4]) {
    for (const WidgetField& widget : WidgetFields) {
        // A matching name isn't enough: "size" on a component that is no RectTransform falls
        // through to its plain field.
        if (name == widget.name && widget.set(component, value)) return;
    }
    const Field* field = FindField(component, name);
    if (!field) return;
    // The || chain stops at the first type that fits: float, bool, int, Vector2, Vector3, Color. A
    // first value of 0.7 is stored as 0.7 in a float and as true in a bool, whose threshold is
    // 0.5. A field of another type stays as it is.
    SetPlain(*field, component, value[0]) || SetPlain(*field, component, value[0] >= 0.5f) ||
        SetPlain(*field, component, RoundToInt(value[0])) || SetPlain(*field, component, Vector2(value[0], value[1])) ||
        SetPlain(*field, component, Vector3(value[0], value[1], value[2])) ||
        SetPlain(*field, component, Color(value[0], value[1], value[2], value[3]));
}

}  // namespace Engine
