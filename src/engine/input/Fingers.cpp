#include "engine/input/Fingers.h"

#include "engine/core/Loop.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/ui/Pointer.h"

namespace Engine::Fingers {

namespace {

// A finger that moves less than this rests: nobody holds quite still.
constexpr float RestMillimetres = 1;

struct Finger {
    Vector2 start, position;
    float downSince = 0, restingSince = 0;
    bool dragging = false;
};
std::map<int, Finger> fingers;

void MoveTo(int number, Finger& finger, Vector2 position) {
    if (!finger.dragging) {
        float threshold = RestMillimetres / 25.4f * Device::Dpi();
        if ((position - finger.start).SqrLength() <= threshold * threshold) return;
        finger.dragging = true;
        finger.position = position;
        return DragBegin().Raise(number, position, finger.start);
    }
    Vector2 delta = position - finger.position;
    finger.position = position;
    DragMove().Raise(number, position, delta);
}

// A listener's error must not cost the others their events.
template <class Function>
void Tell(Function&& function) {
    Guarded(nullptr, function);
}

void Step() {
    using Kind = Input::Happening::Kind;
    std::unordered_set<int> moved;
    auto happenings = Input::Happenings();
    for (const auto& now : happenings) {
        if (now.kind == Kind::FingerDown) {
            fingers[now.number] = {now.position, now.position, Clock::Now(), Clock::Now(), false};
            Tell([&] { Down().Raise(now.number, now.position); });
        }
        auto found = fingers.find(now.number);
        if (found == fingers.end()) continue;
        Finger& finger = found->second;
        if (now.kind == Kind::FingerMove) {
            bool before = finger.dragging;
            Tell([&] { MoveTo(now.number, finger, now.position); });
            if (before || finger.dragging) {
                moved.insert(now.number);
                finger.restingSince = Clock::Now();
            }
        }
        if (now.kind == Kind::FingerUp) {
            Finger last = finger;
            fingers.erase(found);
            Tell([&] { Up().Raise(now.number, now.position, Clock::Now() - last.downSince); });
            if (last.dragging) Tell([&] { DragEnd().Raise(now.number, now.position); });
        }
    }
    for (auto& [number, finger] : std::map(fingers)) {
        if (!moved.contains(number)) Tell([&] { Stationary().Raise(number, finger.position, Clock::Now() - finger.restingSince); });
    }
}

[[maybe_unused]] const bool registered = RegisterSystem({Phase::Pointer, 20, nullptr, Step, [] { fingers.clear(); }});

}  // namespace

#define FINGER_EVENT(Name, ...)        \
    Event<int, __VA_ARGS__>& Name() {  \
        static Event<int, __VA_ARGS__> event; \
        return event;                  \
    }
FINGER_EVENT(Down, Vector2)
FINGER_EVENT(Up, Vector2, float)
FINGER_EVENT(DragBegin, Vector2, Vector2)
FINGER_EVENT(DragMove, Vector2, Vector2)
FINGER_EVENT(DragEnd, Vector2)
FINGER_EVENT(Stationary, Vector2, float)

void RaiseDown(int finger, Vector2 position) {
    Pointer::Judge(finger, position);
    Down().Raise(finger, position);
}
void RaiseUp(int finger, Vector2 position, float held) {
    Pointer::Judge(finger, position);
    Up().Raise(finger, position, held);
}
void RaiseDragBegin(int finger, Vector2 position, Vector2 start) {
    Pointer::Judge(finger, position);
    DragBegin().Raise(finger, position, start);
}
void RaiseDragMove(int finger, Vector2 position, Vector2 delta) {
    Pointer::Judge(finger, position);
    DragMove().Raise(finger, position, delta);
}
void RaiseDragEnd(int finger, Vector2 position) {
    Pointer::Judge(finger, position);
    DragEnd().Raise(finger, position);
}
void RaiseStationary(int finger, Vector2 position, float rested) {
    Pointer::Judge(finger, position);
    Stationary().Raise(finger, position, rested);
}

}  // namespace Engine::Fingers
