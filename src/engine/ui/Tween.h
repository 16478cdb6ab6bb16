#pragma once
#include <functional>
#include <memory>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"

namespace Engine {

class Graphic;
class RectTransform;
class ScrollView;
class Transform;

enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    OutBack,
    OutBounce
};
constexpr const char* MembersText(Ease) {
    return "Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, OutBack, OutBounce";
}
float Eased(Ease ease, float factor);

// Moves a value over time, after the frame's updates. A handle: copies mean the same tween. It starts by itself, from
// the value that it finds then, and ends silently with its target.
//
//     Tween::Sequence().Append(Tween::Scale(icon, Vector3::One * 1.2f, 0.3f)).AppendCallback(done);
class Tween {
public:
    Tween() = default;

    // `set` gets the eased factor, from 0 to 1.
    static Tween Value(Object* target, float seconds, std::function<void(float)> set);
    static Tween Position(Transform* target, Vector3 to, float seconds);  // for tests; in the world
    static Tween PositionX(Transform* target, float to, float seconds);
    static Tween PositionY(Transform* target, float to, float seconds);
    static Tween LocalPosition(Transform* target, Vector3 to, float seconds);         // for tests
    static Tween AnchoredPosition(RectTransform* target, Vector2 to, float seconds);  // for tests
    static Tween Size(RectTransform* target, Vector2 sizeDelta, float seconds);
    static Tween Scale(Transform* target, Vector3 to, float seconds);
    static Tween Rotation(Transform* target, Vector3 localDegrees, float seconds);
    static Tween Color(Graphic* target, Engine::Color to, float seconds);
    static Tween Alpha(Graphic* target, float to, float seconds);
    static Tween ScrollPosition(ScrollView* target, Vector2 to, float seconds);
    // Swings about the present scale and comes back to it. `vibrato` swings a second; elasticity 0 never swings below
    // it.
    static Tween PunchScale(Transform* target, Vector3 punch, float seconds, int vibrato = 10, float elasticity = 1);

    static Tween Sequence();
    // After what the sequence holds, together with what was appended last, or at a time of the sequence.
    Tween Append(Tween tween);
    Tween Join(Tween tween);
    Tween Insert(float at, Tween tween);
    Tween AppendInterval(float seconds);
    Tween AppendCallback(std::function<void()> call);
    Tween InsertCallback(float at, std::function<void()> call);

    Tween SetEase(Ease ease);
    // -1: for ever. Yo-yo: every other time backwards.
    Tween SetLoops(int count, bool yoyo = false);
    Tween SetRealTime();
    Tween OnComplete(std::function<void()> call);

    void Pause();
    void Play();
    // Leaves everything as it is, or jumps to the end; then the completion runs.
    void Kill(bool complete = false);
    // Neither ended nor killed.
    bool Active() const;
    bool Playing() const;    // for tests
    float Duration() const;  // for tests

private:
    friend class TweenRunner;
    struct State;
    using Setter = std::function<void(float)>;
    explicit Tween(std::shared_ptr<State> state) : _state(std::move(state)) {}
    // `start` runs when the tween begins and gives the function that moves the value.
    static Tween Make(Object* target, float seconds, std::function<Setter()> start);
    std::shared_ptr<State> _state;
};

}  // namespace Engine
