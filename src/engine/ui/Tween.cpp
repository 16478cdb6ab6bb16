/*
 * Steps all running tweens once a frame and writes their eased values to their targets. The
 * factories build a shared state and put it into the runner's list; the first Seek calls its start
 * function, which reads the present value and returns the setter for all later frames. A sequence
 * takes tweens over as parts and seeks them by its own time, so the runner leaves those alone.
 * Tweens end by a flag, and the runner removes them after its pass, which lets callbacks create or
 * kill tweens at any point.
 */
#include "engine/ui/Tween.h"

#include "engine/core/Loop.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"

namespace Engine {

// Maps 0 to 0 and 1 to 1. Values between may leave that range: OutBack climbs to about 1.1 before
// it settles.
float Eased(Ease ease, float t) {
    switch (ease) {
        case Ease::Linear: return t;
        case Ease::InSine: return 1 - std::cos(t * Pi / 2);
        case Ease::OutSine: return std::sin(t * Pi / 2);
        case Ease::InOutSine: return 0.5f - std::cos(t * Pi) / 2;
        case Ease::InQuad: return t * t;
        case Ease::OutQuad: return t * (2 - t);
        case Ease::InOutQuad: return t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
        case Ease::InCubic: return t * t * t;
        case Ease::OutCubic: return 1 - (1 - t) * (1 - t) * (1 - t);
        case Ease::OutBack: {
            constexpr float Overshoot = 1.70158f;
            t -= 1;
            return 1 + t * t * ((Overshoot + 1) * t + Overshoot);
        }
        case Ease::OutBounce: {
            // Four hops, each a quarter as high.
            constexpr float Hop = 7.5625f;
            // The factor is 2.75 squared, so the first arc reaches 1 exactly at 1 / 2.75. The
            // later ones are centred on their hop and raised so that they also meet at 1.
            if (t < 1 / 2.75f) return Hop * t * t;
            if (t < 2 / 2.75f) return t -= 1.5f / 2.75f, Hop * t * t + 0.75f;
            if (t < 2.5f / 2.75f) return t -= 2.25f / 2.75f, Hop * t * t + 0.9375f;
            return t -= 2.625f / 2.75f, Hop * t * t + 0.984375f;
        }
    }
    return t;
}

struct Tween::State {
    struct Part {
        float at;
        std::shared_ptr<State> tween;
        std::function<void()> call;
        bool done = false;
    };
    Ref<Object> target;
    // Tells a sequence, which has no target, from a tween whose target is gone. Make sets it even
    // for a null target, so such a tween ends without moving anything.
    bool hasTarget = false, sequence = false;
    std::function<Setter()> start;
    Setter set;
    std::vector<Part> parts;
    // Where the last inserted tween starts, for Join. Callbacks and intervals leave it alone.
    float lastAppended = 0;

    float duration = 0, time = 0;
    Ease ease = Ease::OutQuad;
    // Only sequences advance the cycle, to know which rounds they have finished.
    int loops = 1, cycle = 0;
    bool yoyo = false, realTime = false, paused = false, ended = false;
    bool owned = false;  // by a sequence, which steps it
    int made = 0;        // in this frame
    std::function<void()> complete;

    bool Lost() const { return hasTarget && !target; }
    // With loops.
    float Length() const { return loops < 0 ? 1e30f : duration * static_cast<float>(loops); }

    // Shows the state at a time since the start. True once it's over.
    bool Seek(float to) {
        if (Lost()) return true;
        bool over = to >= Length();
        // Splits the time into a round and a fraction of it: with a duration of 2, time 5 is round
        // 2 at 0.5. No duration means the end at once.
        int now = duration > 0 ? static_cast<int>(to / duration) : loops;
        float factor = duration > 0 ? to / duration - static_cast<float>(now) : 1;
        if (over) {
            // At the very end the division would give the start of a round that doesn't exist, so
            // the last one is shown complete.
            now = std::max(loops, 1) - 1;
            factor = 1;
        }
        if (sequence) {
            // Finish earlier rounds first, so that none of their calls is lost.
            while (cycle < now) {
                SeekParts(cycle, 1);
                cycle++;
                for (Part& part : parts) part.done = false;
            }
            SeekParts(now, factor);
        } else {
            // Made once and kept, so every round starts from the same value.
            if (!set && start) set = start();
            if (set) set(Eased(ease, yoyo && now % 2 ? 1 - factor : factor));
        }
        return over;
    }

    void SeekParts(int round, float factor) {
        bool backwards = yoyo && round % 2;
        float now = (backwards ? 1 - factor : factor) * duration;
        // Calls may add parts or end the tween.
        for (size_t i = 0; i < parts.size() && !ended; i++) {
            // Backward rounds undo the parts from last to first, so that the earliest one has the
            // last word on a shared value.
            size_t index = backwards ? parts.size() - 1 - i : i;
            if (parts[index].done) continue;
            if (parts[index].tween) {
                // A part that hasn't begun isn't touched, so it reads its start value only after
                // the parts before it have moved the target.
                if (!backwards && now < parts[index].at) continue;
                // The pointer is copied because a callback may insert parts and move the vector's
                // contents.
                auto tween = parts[index].tween;
                float local = std::max(now - parts[index].at, 0.0f);
                // Going backwards, the time hasn't come down to this part's end yet.
                if (backwards && local >= tween->Length()) continue;
                if (tween->ended) continue;
                bool over = tween->Seek(local);
                if (backwards ? local > 0 : !over) continue;
                // Forwards a part is done at its end, backwards at its start. It isn't flagged as
                // ended, since another round may seek it again; its completion runs in each
                // forward round.
                parts[index].done = true;
                if (!backwards && tween->complete && !tween->Lost()) Guarded(nullptr, tween->complete);
            } else if (!backwards && now >= parts[index].at) {
                // Marked before the call, so that a callback that seeks the sequence again, by
                // Kill(true), doesn't run twice.
                parts[index].done = true;
                auto call = parts[index].call;
                Guarded(nullptr, call);
            }
        }
    }
};

class TweenRunner {
public:
    static void Step() {
        // An index and a copied pointer, because callbacks may add tweens during the loop. New
        // ones are still reached in this pass.
        for (size_t i = 0; i < _all.size(); i++) {
            auto tween = _all[i];
            if (tween->owned || tween->ended || tween->paused) continue;
            // In the frame of its making a tween stays at time 0 and shows its start.
            if (tween->made != Clock::Frame()) tween->time += tween->realTime ? Clock::RealDelta() : Clock::Delta();
            // Stays true if the seek breaks off before the assignment, so a failing tween ends
            // instead of failing every frame.
            bool over = true;
            Guarded(tween->target.Get(), [&] { over = tween->Seek(tween->time); });
            if (over && !tween->ended) End(*tween);
        }
        // Owned tweens leave the list too; their sequence keeps them alive.
        std::erase_if(_all, [](const auto& tween) { return tween->ended || tween->owned; });
    }
    static void End(Tween::State& tween) {
        bool lost = tween.Lost();
        // Set before the completion runs, so that a Kill from inside it does nothing.
        tween.ended = true;
        if (tween.complete && !lost) Guarded(tween.target.Get(), tween.complete);
    }
    static void Add(std::shared_ptr<Tween::State> tween) {
        tween->made = Clock::Frame();
        _all.push_back(std::move(tween));
    }
    static void Clear() { _all.clear(); }

private:
    static inline std::vector<std::shared_ptr<Tween::State>> _all;
};
[[maybe_unused]] static const bool TweenRegistered =
    RegisterSystem({Phase::Animation, 50, nullptr, TweenRunner::Step, TweenRunner::Clear});

Tween Tween::Make(Object* target, float seconds, std::function<Setter()> start) {
    AssertMainThread();
    auto state = std::make_shared<State>();
    state->target = target;
    state->hasTarget = true;
    state->duration = std::max(seconds, 0.0f);
    state->start = std::move(start);
    TweenRunner::Add(state);
    return Tween(state);
}

Tween Tween::Value(Object* target, float seconds, std::function<void(float)> set) {
    return Make(target, seconds, [set = std::move(set)] { return set; });
}

// From the present value to another one.
template <class T, class Get, class Set>
static auto Between(T to, Get get, Set set) {
    // The outer function runs at the first Seek and reads the start value then, not when the tween
    // is made. Seek checks for a lost target before calling either function, which is why plain
    // pointers are enough here.
    return [=]() -> std::function<void(float)> {
        return [=, from = get()](float factor) { set(from + (to - from) * factor); };
    };
}

Tween Tween::Position(Transform* t, Vector3 to, float seconds) {
    return Make(t, seconds,
                Between(
                    to, [t] { return t->Position(); }, [t](Vector3 v) { t->SetPosition(v); }));
}
Tween Tween::PositionX(Transform* t, float to, float seconds) {
    return Make(t, seconds,
                Between(
                    to, [t] { return t->Position().x; },
                    [t](float x) {
                        // Read anew each time, so that tweens of the other axes can run alongside.
                        Vector3 now = t->Position();
                        t->SetPosition({x, now.y, now.z});
                    }));
}
Tween Tween::PositionY(Transform* t, float to, float seconds) {
    return Make(t, seconds,
                Between(
                    to, [t] { return t->Position().y; },
                    [t](float y) {
                        Vector3 now = t->Position();
                        t->SetPosition({now.x, y, now.z});
                    }));
}
Tween Tween::LocalPosition(Transform* t, Vector3 to, float seconds) {
    return Make(t, seconds,
                Between(
                    to, [t] { return t->LocalPosition(); }, [t](Vector3 v) { t->SetLocalPosition(v); }));
}
Tween Tween::AnchoredPosition(RectTransform* t, Vector2 to, float seconds) {
    return Make(t, seconds,
                Between(
                    to, [t] { return t->AnchoredPosition(); }, [t](Vector2 v) { t->SetAnchoredPosition(v); }));
}
Tween Tween::Size(RectTransform* t, Vector2 to, float seconds) {
    return Make(t, seconds,
                Between(
                    to, [t] { return t->SizeDelta(); }, [t](Vector2 v) { t->SetSizeDelta(v); }));
}
Tween Tween::Scale(Transform* t, Vector3 to, float seconds) {
    return Make(t, seconds,
                Between(
                    to, [t] { return t->LocalScale(); }, [t](Vector3 v) { t->SetLocalScale(v); }));
}
Tween Tween::Rotation(Transform* t, Vector3 degrees, float seconds) {
    return Make(t, seconds, [=]() -> Setter {
        // Blended as quaternions, so the turn takes a direct way instead of passing through each
        // angle.
        Quat from = t->LocalRotation(), to = Quat::Euler(degrees);
        return [=](float factor) { t->SetLocalRotation(Slerp(from, to, factor)); };
    });
}
Tween Tween::Color(Graphic* g, Engine::Color to, float seconds) {
    return Make(g, seconds,
                Between(
                    to, [g] { return g->GetColor(); }, [g](Engine::Color c) { g->SetColor(c); }));
}
Tween Tween::Alpha(Graphic* g, float to, float seconds) {
    return Make(g, seconds,
                Between(
                    to, [g] { return g->GetColor().a; }, [g](float a) { g->SetAlpha(a); }));
}
Tween Tween::ScrollPosition(ScrollView* view, Vector2 to, float seconds) {
    return Make(view, seconds,
                Between(
                    to, [view] { return view->Position(); }, [view](Vector2 v) { view->SetPosition(v); }));
}

Tween Tween::PunchScale(Transform* t, Vector3 punch, float seconds, int vibrato, float elasticity) {
    float swings = std::max(1.0f, std::round(static_cast<float>(vibrato) * seconds));
    return Make(t, seconds,
                [=]() -> Setter {
                    return [=, from = t->LocalScale()](float factor) {
                        // Each swing is half a sine wave, and they shrink towards the end. With 10
                        // a second over 0.3 seconds there are three: out, in, out. The explicit 0
                        // brings back the exact scale.
                        float swing = factor >= 1 ? 0 : std::sin(factor * Pi * swings) * (1 - factor);
                        t->SetLocalScale(from + punch * (swing < 0 ? swing * elasticity : swing));
                    };
                })
        .SetEase(Ease::Linear);
}

Tween Tween::Sequence() {
    auto state = std::make_shared<State>();
    state->sequence = true;
    TweenRunner::Add(state);
    return Tween(state);
}

// Both handles need a state. The part's length is read now, so its loops must be set before it is
// inserted.
Tween Tween::Insert(float at, Tween tween) {
    tween._state->owned = true;
    auto& parts = _state->parts;
    // Keeps the parts sorted by time; those of the same time stay in the order of insertion.
    auto later = std::find_if(parts.begin(), parts.end(), [&](const State::Part& part) { return part.at > at; });
    parts.insert(later, {at, tween._state, nullptr});
    _state->lastAppended = at;
    // An endless part would stretch the sequence to 1e30 seconds, so it counts for at most a
    // million.
    _state->duration = std::max(_state->duration, at + std::min(tween._state->Length(), 1e6f));
    return *this;
}
Tween Tween::Append(Tween tween) {
    return Insert(_state->duration, std::move(tween));
}
Tween Tween::Join(Tween tween) {
    return Insert(_state->lastAppended, std::move(tween));
}
Tween Tween::AppendInterval(float seconds) {
    // Only the end moves, so a following Append starts later, while Join still lines up with the
    // last tween.
    _state->duration += seconds;
    return *this;
}
Tween Tween::InsertCallback(float at, std::function<void()> call) {
    auto& parts = _state->parts;
    auto later = std::find_if(parts.begin(), parts.end(), [&](const State::Part& part) { return part.at > at; });
    parts.insert(later, {at, nullptr, std::move(call)});
    _state->duration = std::max(_state->duration, at);
    return *this;
}
Tween Tween::AppendCallback(std::function<void()> call) {
    return InsertCallback(_state->duration, std::move(call));
}

Tween Tween::SetEase(Ease ease) {
    // Sequences ignore it: only the eases of their parts count.
    _state->ease = ease;
    return *this;
}
Tween Tween::SetLoops(int count, bool yoyo) {
    _state->loops = count;
    _state->yoyo = yoyo;
    return *this;
}
Tween Tween::SetRealTime() {
    // Matters only to tweens that the runner steps; a part follows its sequence's clock.
    _state->realTime = true;
    return *this;
}
Tween Tween::OnComplete(std::function<void()> call) {
    _state->complete = std::move(call);
    return *this;
}

void Tween::Pause() {
    if (_state) _state->paused = true;
}
void Tween::Play() {
    if (_state) _state->paused = false;
}
bool Tween::Active() const {
    return _state && !_state->ended && !_state->Lost();
}
bool Tween::Playing() const {
    return Active() && !_state->paused;
}
float Tween::Duration() const {
    return _state ? _state->duration : 0;
}

void Tween::Kill(bool complete) {
    if (!Active()) return;
    // A callback may assign another tween to this handle, so the state is held here.
    auto state = _state;
    if (!complete) {
        state->ended = true;
        return;
    }
    // Makes an endless tween end with its present round: a sequence in cycle 2 gets three loops. A
    // simple tween's cycle stays 0, so it ends after one.
    if (state->loops < 0) state->loops = state->cycle + 1;
    Guarded(state->target.Get(), [&] { state->Seek(state->Length()); });
    // A callback during the seek may have ended it already, and the completion must not run twice.
    if (!state->ended) TweenRunner::End(*state);
}

}  // namespace Engine
