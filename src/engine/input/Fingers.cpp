#include "engine/input/Fingers.h"

#include "engine/core/Loop.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/ui/Pointer.h"

namespace Engine::Fingers {

namespace {

// A finger that moves less than this along either side rests: nobody holds quite still. Whoever turns the view takes
// larger steps than some 10 pixels for a wish to turn, so the first one is never smaller.
constexpr float RestMillimetres = 1, RestPixels = 10.5f;
// Who creeps on doesn't rest meanwhile: after so much of a way the rest begins anew.
constexpr float CreepMillimetres = 0.5f;

struct Finger {
    Vector2 start, position;  // the position as last told
    Vector2 resting;          // where the rest began
    float downSince = 0, restingSince = 0, lastSeen = 0;
    bool dragging = false;
};
std::map<int, Finger> fingers;

// A listener's error must not cost the others their events.
template <class Function>
void Tell(Function&& function) {
    Guarded(nullptr, function);
}

float Pixels(float millimetres) {
    return millimetres / 25.4f * Device::Dpi();
}

// Along the longer side.
float Way(Vector2 from, Vector2 to) {
    return std::max(std::abs(to.x - from.x), std::abs(to.y - from.y));
}

void RestAt(Finger& finger, Vector2 position) {
    finger.resting = position;
    finger.restingSince = Clock::Now();
}

// True when it has moved.
bool MoveTo(int number, Finger& finger, Vector2 position) {
    Vector2 delta = position - finger.position;
    if (finger.dragging ? delta == Vector2::Zero
                        : Way(finger.position, position) <= std::max(RestPixels, Pixels(RestMillimetres))) {
        if (Way(finger.resting, position) >= Pixels(CreepMillimetres)) RestAt(finger, position);
        return false;
    }
    finger.position = position;
    RestAt(finger, position);
    if (!std::exchange(finger.dragging, true)) Tell([&] { DragBegin().Raise(number, position, finger.start); });
    Tell([&] { DragMove().Raise(number, position, delta); });
    return true;
}

void Step() {
    using Kind = Input::Happening::Kind;
    std::unordered_map<int, Vector2> moves;  // one event a frame, however often the screen tells
    auto happenings = Input::Happenings();
    for (const auto& now : happenings) {
        if (now.kind == Kind::FingerDown) {
            fingers[now.number] = {
                .start = now.position, .position = now.position, .downSince = Clock::Now(), .lastSeen = Clock::Now()};
            RestAt(fingers[now.number], now.position);
            Tell([&] { Down().Raise(now.number, now.position); });
        }
        if (now.kind == Kind::FingerMove) moves[now.number] = now.position;
        if (now.kind != Kind::FingerUp || !fingers.contains(now.number)) continue;
        MoveTo(now.number, fingers[now.number], now.position);
        Finger last = fingers[now.number];
        fingers.erase(now.number);
        moves.erase(now.number);
        // Up to the last frame that saw it: where frames take long, a quick tap would else count as held.
        Tell([&] { Up().Raise(now.number, now.position, last.lastSeen - last.downSince); });
        if (last.dragging) Tell([&] { DragEnd().Raise(now.number, now.position); });
    }
    for (auto& [number, finger] : fingers) {
        finger.lastSeen = Clock::Now();
        auto move = moves.find(number);
        if (move != moves.end() && MoveTo(number, finger, move->second)) continue;
        Tell([&] { Stationary().Raise(number, finger.position, Clock::Now() - finger.restingSince); });
    }
}

void Stop() {
    fingers.clear();
    Down().Clear();
    Up().Clear();
    DragBegin().Clear();
    DragMove().Clear();
    DragEnd().Clear();
    Stationary().Clear();
}

[[maybe_unused]] const bool FingersRegistered = RegisterSystem({Phase::Pointer, 20, nullptr, Step, Stop});

}  // namespace

#define FINGER_EVENT(Name, ...)               \
    Event<int, __VA_ARGS__>& Name() {         \
        static Event<int, __VA_ARGS__> event; \
        return event;                         \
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
