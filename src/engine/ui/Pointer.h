#pragma once
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/maths/Maths.h"

// Brings fingers, mouse and wheel to the interface.
//
// A press goes: enter, down, up, click, exit. The click comes only when the finger lifts from the object it pressed,
// and dragged nothing. Sliding off gives exit at once. When a drag is taken over by an object further up (a scroll
// view), the pressed object gets begin-drag and exit, and on release up and end-drag.
namespace Engine {

struct PointerEvent {
    int finger = 0;
    Vector2 position;       // in pixels from the lower left
    Vector2 delta;          // since the last event of this finger
    Vector2 pressPosition;  // where it went down
    float scroll = 0;       // wheel steps, up positive
    bool dragging = false;
    // What lies under the finger, and what lay there when it went down.
    Ref<SceneObject> current, pressed;
};

// What components implement to get events. All of an object's handlers get them.
struct IPointerEnterHandler {
    virtual ~IPointerEnterHandler() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExitHandler {
    virtual ~IPointerExitHandler() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct IPointerDownHandler {
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUpHandler {
    virtual ~IPointerUpHandler() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct IPointerClickHandler {
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct IBeginDragHandler {
    virtual ~IBeginDragHandler() = default;
    virtual void OnBeginDrag(PointerEvent& event) = 0;
};
// Who handles drags takes them over once the finger has moved far enough.
struct IDragHandler {
    virtual ~IDragHandler() = default;
    virtual void OnDrag(PointerEvent& event) = 0;
    // A finger went down that may drag.
    virtual void OnMayDrag(PointerEvent& event) {}
    // False leaves this drag to an object further up.
    virtual bool WantsDrag(const PointerEvent& event) const { return true; }
};
struct IEndDragHandler {
    virtual ~IEndDragHandler() = default;
    virtual void OnEndDrag(PointerEvent& event) = 0;
};
struct IScrollHandler {
    virtual ~IScrollHandler() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};
// The selected object gets the keyboard.
struct ISelectHandler {
    virtual ~ISelectHandler() = default;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

namespace Pointer {
// Whether the interface lies under the finger, judged before the interface's own handlers ran.
bool IsOverUI(int finger);
// Judges for a finger that code moves.
void Judge(int finger, Vector2 position);

// Switches the interface's input off and on. Off, every finger lets go.
void SetEnabled(bool enabled);
bool Enabled();  // for tests

// What catches pointers at the point, the topmost first.
std::vector<Ref<SceneObject>> HitsAt(Vector2 position);  // for tests

// The nearest object from `object` upwards with a running handler; null without one.
template <class Handler>
SceneObject* HandlerFrom(SceneObject* object);
// Calls the handlers of this very object. False without one.
template <class Handler>
bool Send(SceneObject* object, void (Handler::*function)(PointerEvent&), PointerEvent& event);
// The same for the nearest object upwards; returns it.
template <class Handler>
SceneObject* Bubble(SceneObject* object, void (Handler::*function)(PointerEvent&), PointerEvent& event) {
    SceneObject* handler = HandlerFrom<Handler>(object);
    Send(handler, function, event);
    return handler;
}

// Who has the keyboard; null for nobody.
Ref<SceneObject> Selected();
void Select(SceneObject* object);
}  // namespace Pointer

namespace Detail {
void CallGuarded(Component& component, const std::function<void()>& call);
}

template <class Handler>
SceneObject* Pointer::HandlerFrom(SceneObject* object) {
    for (; object; object = object->GetTransform().Parent() ? &object->GetTransform().Parent()->GetObject() : nullptr) {
        for (Component* component : object->Components()) {
            if (component->Running() && dynamic_cast<Handler*>(component)) return object;
        }
    }
    return nullptr;
}

template <class Handler>
bool Pointer::Send(SceneObject* object, void (Handler::*function)(PointerEvent&), PointerEvent& event) {
    if (!object) return false;
    bool any = false;
    for (const Ref<Handler>& handler : object->GetComponents<Handler>()) {
        auto* component = dynamic_cast<Component*>(handler.Get());
        if (!component || !component->Running()) continue;
        any = true;
        Detail::CallGuarded(*component, [&] { (handler.Get()->*function)(event); });
    }
    return any;
}

}  // namespace Engine
