/*
 * Turns finger and wheel input into calls on the objects under it. Step hands each happening to
 * the function for its kind, and a Press, kept per finger from down to up, carries the event, its
 * handlers and the objects entered. Once a finger has moved far enough and something takes the
 * drag, the press can't click any more. Handlers run in the middle of all this and may end presses
 * or change the selection, so state is updated before they are called. Selection outlives the
 * press and can be set from code too.
 */
#include "engine/ui/Pointer.h"

#include "engine/core/Loop.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Engine {

void Detail::CallGuarded(Component& component, const std::function<void()>& call) {
    Guarded(&component, call);
}

namespace {

using ObjectRef = Ref<SceneObject>;

struct Press {
    PointerEvent event;
    bool clickable = false;
    ObjectRef handler;  // got the down event, or would get the click
    ObjectRef dragHandler;
    std::vector<ObjectRef> entered;  // the object under the finger and those above it
};

struct State {
    std::map<int, std::shared_ptr<Press>> presses;  // handlers may end them meanwhile
    std::map<int, bool> overUI;
    ObjectRef selected;
    bool enabled = true;
};
State state;

ObjectRef TopHit(Vector2 position) {
    auto hits = Canvas::HitsAt(position);
    return hits.empty() ? nullptr : ObjectRef(&hits.front()->GetObject());
}

// Enters and leaves so that exactly the objects from `object` upwards are entered, up to `end`.
void Enter(Press& press, SceneObject* object) {
    std::vector<ObjectRef> now;
    // Lists the object and its ancestors. When the finger goes from one child of a panel to
    // another, the panel is in both lists and hears nothing.
    for (SceneObject* o = object; o;
         o = o->GetTransform().Parent() ? &o->GetTransform().Parent()->GetObject() : nullptr)
        now.push_back(o);
    auto holds = [](const std::vector<ObjectRef>& list, const ObjectRef& o) {
        return std::find(list.begin(), list.end(), o) != list.end();
    };
    // Replaced before any handler runs, since a handler may end this press and so come back here;
    // the loops below walk local lists.
    auto before = std::exchange(press.entered, now);
    for (const ObjectRef& o : before) {
        if (o && !holds(now, o)) Pointer::Send(o.Get(), &IPointerExitHandler::OnPointerExit, press.event);
    }
    for (const ObjectRef& o : now) {
        if (!holds(before, o)) Pointer::Send(o.Get(), &IPointerEnterHandler::OnPointerEnter, press.event);
    }
}

void Down(int finger, Vector2 position) {
    // The local pointer keeps the press alive if a handler removes it from the map during this
    // call.
    auto held = state.presses[finger] = std::make_shared<Press>();
    Press& press = *held;
    PointerEvent& event = press.event;
    event.finger = finger;
    event.position = event.pressPosition = position;
    event.current = event.pressed = TopHit(position);
    SceneObject* hit = event.current.Get();
    // Whoever has the keyboard loses it before anything is pressed.
    SceneObject* selects = Pointer::HandlerFrom<ISelectHandler>(hit);
    // A press on something that can't be selected passes null here and so clears the selection.
    if (selects != state.selected.Get()) Pointer::Select(selects);
    Enter(press, hit);
    press.clickable = true;
    press.handler = Pointer::Bubble(hit, &IPointerDownHandler::OnPointerDown, event);
    if (!press.handler) press.handler = Pointer::HandlerFrom<IPointerClickHandler>(hit);
    if (SceneObject* dragged = Pointer::HandlerFrom<IDragHandler>(hit)) {
        // Told at the press already, before it is known whether the finger will move far enough to
        // drag.
        for (const auto& handler : dragged->GetComponents<IDragHandler>()) handler->OnMayDrag(event);
    }
}

// The nearest object that wants this drag; the nearest one at all when none does.
SceneObject* FindDragHandler(const PointerEvent& event) {
    SceneObject* nearest = Pointer::HandlerFrom<IDragHandler>(event.pressed.Get());
    for (SceneObject* object = nearest; object;) {
        for (const auto& handler : object->GetComponents<IDragHandler>()) {
            if (handler->WantsDrag(event)) return object;
        }
        Transform* parent = object->GetTransform().Parent();
        // The search goes on from the parent, as starting at the object itself would find it
        // again.
        object = parent ? Pointer::HandlerFrom<IDragHandler>(&parent->GetObject()) : nullptr;
    }
    return nearest;
}

void BeginDrag(Press& press) {
    PointerEvent& event = press.event;
    SceneObject* taker = FindDragHandler(event);
    if (!taker) return;
    press.dragHandler = taker;
    press.clickable = false;
    event.dragging = true;
    // If another object handled the press, it hears of the drag as well, and Up sends the end of
    // the drag to both. Entering the taker leaves whatever lies below it.
    if (taker != press.handler.Get()) {
        Pointer::Send(press.handler.Get(), &IBeginDragHandler::OnBeginDrag, event);
        Enter(press, taker);
    }
    Pointer::Send(press.dragHandler.Get(), &IBeginDragHandler::OnBeginDrag, event);
}

void Move(int finger, Vector2 position) {
    auto found = state.presses.find(finger);
    if (found == state.presses.end()) return;
    auto held = found->second;
    Press& press = *held;
    PointerEvent& event = press.event;
    event.delta = position - event.position;
    event.position = position;
    event.current = TopHit(position);
    if (!event.dragging) {
        constexpr float DragMillimetres = 1.6f;
        // A distance on the glass turned into pixels: at 254 dots per inch, 1.6 mm is 16 pixels.
        float threshold = DragMillimetres / 25.4f * Device::Dpi();
        // Measured from where the press began, so slow movement adds up. If nothing takes the
        // drag, the next move past the threshold asks again.
        if ((position - event.pressPosition).SqrLength() > threshold * threshold) BeginDrag(press);
    }
    // BeginDrag may have just changed the flag, so it is read again: the move that starts a drag
    // also sends the first OnDrag. During a drag the entered objects stay as they are.
    if (!event.dragging) Enter(press, event.current.Get());
    if (event.dragging) Pointer::Send(press.dragHandler.Get(), &IDragHandler::OnDrag, event);
}

void Up(int finger, Vector2 position, bool mayClick) {
    auto found = state.presses.find(finger);
    if (found == state.presses.end()) return;
    auto held = found->second;
    Press& press = *held;
    // Taken out before the handlers run, so that one which switches the pointer off doesn't end
    // this press a second time.
    state.presses.erase(found);
    PointerEvent& event = press.event;
    event.delta = position - event.position;
    event.position = position;
    event.current = TopHit(position);
    Pointer::Send(press.handler.Get(), &IPointerUpHandler::OnPointerUp, event);
    SceneObject* clicked = Pointer::HandlerFrom<IPointerClickHandler>(event.current.Get());
    // What handles the press and what handles the click may be different parts of one widget, one above the other.
    SceneObject* pressed = Pointer::HandlerFrom<IPointerClickHandler>(event.pressed.Get());
    // The click needs the same click handler under the finger at press and release, and no drag in
    // between. Sliding off a button and back onto it still clicks.
    if (mayClick && press.clickable && clicked && clicked == pressed) {
        Pointer::Send(clicked, &IPointerClickHandler::OnPointerClick, event);
    }
    if (event.dragging) {
        event.dragging = false;
        // When one object has both roles, it gets the end of the drag once, from the next line.
        if (press.dragHandler != press.handler) Pointer::Send(press.handler.Get(), &IEndDragHandler::OnEndDrag, event);
        Pointer::Send(press.dragHandler.Get(), &IEndDragHandler::OnEndDrag, event);
    }
    // A lifted finger is over nothing, so whatever is still entered gets its exit, after the up,
    // click and drag calls.
    Enter(press, nullptr);
}

void Scroll(Vector2 position, float steps) {
    PointerEvent event;
    event.position = event.pressPosition = position;
    event.current = TopHit(position);
    event.scroll = steps;
    Pointer::Bubble(event.current.Get(), &IScrollHandler::OnScroll, event);
}

void Step() {
    using Kind = Input::Happening::Kind;
    auto happenings = Input::Happenings();
    for (const auto& now : happenings) {
        bool finger = now.kind == Kind::FingerDown || now.kind == Kind::FingerMove || now.kind == Kind::FingerUp;
        // Judged before the handlers run, so that IsOverUI already answers for this position when
        // they ask.
        if (finger) Pointer::Judge(now.number, now.position);
        if (!state.enabled) continue;
        if (now.kind == Kind::FingerDown) Down(now.number, now.position);
        if (now.kind == Kind::FingerMove) Move(now.number, now.position);
        if (now.kind == Kind::FingerUp) Up(now.number, now.position, true);
        if (now.kind == Kind::Wheel) Scroll(now.position, now.amount);
    }
}

[[maybe_unused]] const bool PointerRegistered = RegisterSystem({Phase::Pointer, 0, nullptr, Step, [] { state = {}; }});

}  // namespace

bool Pointer::IsOverUI(int finger) {
    auto known = state.overUI.find(finger);
    return known != state.overUI.end() && known->second;
}

void Pointer::Judge(int finger, Vector2 position) {
    state.overUI[finger] = state.enabled && TopHit(position);
}

// Switching off ends the open presses as if the fingers were lifted where they last were, but
// without clicks. The loop takes the first press anew each time, because Up removes it and its
// handlers may remove others.
void Pointer::SetEnabled(bool enabled) {
    state.enabled = enabled;
    if (enabled) return;
    while (!state.presses.empty()) {
        auto [finger, press] = *state.presses.begin();
        Up(finger, press->event.position, false);
    }
    state.overUI.clear();
}

bool Pointer::Enabled() {
    return state.enabled;
}

std::vector<Ref<SceneObject>> Pointer::HitsAt(Vector2 position) {
    std::vector<Ref<SceneObject>> objects;
    for (Graphic* graphic : Canvas::HitsAt(position)) objects.push_back(&graphic->GetObject());
    return objects;
}

Ref<SceneObject> Pointer::Selected() {
    return state.selected;
}

void Pointer::Select(SceneObject* object) {
    if (state.selected == object) return;
    auto tell = [](const Ref<SceneObject>& to, void (ISelectHandler::*function)()) {
        if (!to) return;
        for (const auto& handler : to->GetComponents<ISelectHandler>()) {
            Guarded(to.Get(), [&] { (handler.Get()->*function)(); });
        }
    };
    // The new selection already stands when the old one is told, so OnDeselect can read it or
    // select something else.
    auto before = std::exchange(state.selected, Ref<SceneObject>(object));
    tell(before, &ISelectHandler::OnDeselect);
    // If OnDeselect moved the selection on, the object meant here is no longer selected and must
    // not be told that it is.
    if (state.selected == object) tell(state.selected, &ISelectHandler::OnSelect);
}

}  // namespace Engine
