/*
 * Plays a controller's states on a model, in three rounds per frame: the running animators move
 * their times and change states, then the clip events queued meanwhile are called, then poses are
 * written and heads turned. The controller is only read here; an animator keeps its own parameter
 * values, layer states and targets, matched to the controller's lists by index. Bind finds the
 * targets and their rest poses, and Restart fills the layers; both have to follow a change of
 * controller.
 */
#include "engine/animation/Animator.h"

#include <cmath>

#include "engine/animation/AnimatedField.h"
#include "engine/core/Loop.h"
#include "engine/graphics/Renderer.h"
#include "engine/resources/Assets.h"

namespace Engine {

REGISTER_COMPONENT(Animator);

// The running animators, and what a frame does with them.
class AnimatorSystem {
public:
    static AnimatorSystem& Get() {
        static AnimatorSystem system;
        return system;
    }
    void Add(Animator& animator) {
        animator._index = static_cast<int>(_running.size());
        _running.push_back(&animator);
    }
    // The place stays empty until the frame's round is over.
    void Remove(Animator& animator) {
        if (animator._index >= 0) _running[animator._index] = nullptr;
        animator._index = -1;
    }
    // Queued rather than called, as the function may use Play or SetController, which change the
    // layers that Advance is walking through.
    void Tell(Animator& animator, const std::string& function) { _events.emplace_back(&animator, function); }

    void Step() {
        for (size_t i = 0; i < _running.size(); i++) {
            if (_running[i]) _running[i]->Advance(Clock::Delta());
        }
        for (size_t i = 0; i < _events.size(); i++) {
            auto [animator, function] = std::move(_events[i]);
            // An earlier event may have destroyed or disabled this one.
            if (!animator || !animator->Running()) continue;
            Guarded(animator.Get(), [&] {
                if (!CallClipFunction(animator->GetObject(), function))
                    Log::Write(LogType::Warning, "No component has the clip's function " + function, animator.Get());
            });
        }
        _events.clear();
        // An animator that an event has just enabled stands at the end of the list and is posed in
        // this frame too, though it hasn't advanced yet.
        for (size_t i = 0; i < _running.size(); i++) {
            if (_running[i]) Pose(*_running[i]);
        }
        // No loop runs over the list now, so the gaps can go. Of [A, empty, C], C moves from 2 to
        // 1; with its old index, Remove would clear the wrong place.
        std::erase(_running, nullptr);
        for (size_t i = 0; i < _running.size(); i++) _running[i]->_index = static_cast<int>(i);
    }

private:
    void Pose(Animator& animator) {
        // The first pose after a start is written even unseen, as _posed is false then, so the
        // model doesn't keep its stance from before.
        if (!animator._alwaysAnimate && animator._posed && !animator.Seen()) return;
        animator._posed = true;
        Guarded(&animator, [&] {
            animator.ApplyPose();
            if (animator._head) animator.LookAround();
        });
    }

    std::vector<Animator*> _running;
    std::vector<std::pair<Ref<Animator>, std::string>> _events;
};

[[maybe_unused]] static const bool AnimatorRegistered =
    RegisterSystem({Phase::Animation, 0, nullptr, [] { AnimatorSystem::Get().Step(); }, nullptr});

void Animator::Fields(FieldList& fields) {
    fields.Optional("controller", _controller)
        .Optional("head", _head)("alwaysAnimate", _alwaysAnimate)("speed", _speed);
}

void Animator::OnCreate() {
    Bind();
}

void Animator::OnEnable() {
    if (_restart) Restart();
    AnimatorSystem::Get().Add(*this);
}

// A disabled animator holds its pose; only a deactivated object forgets its states.
void Animator::OnDisable() {
    AnimatorSystem::Get().Remove(*this);
    _restart = !GetObject().ActiveInHierarchy();
}

void Animator::SetController(Ref<AnimatorController> controller) {
    _controller = std::move(controller);
    // Values and layer states are indexed by the old controller's lists, so they can't outlive it.
    _values.clear();
    _layers.clear();
    _restart = true;
    Bind();
    if (Running()) Restart();
}

void Animator::Restart() {
    // Parameter values stay, so those set while the object was inactive count. Layer weights go
    // back to the controller's.
    _restart = _posed = false;
    _layers.clear();
    if (!_controller) return;
    for (const auto& plan : _controller->Layers()) {
        LayerState& layer = _layers.emplace_back();
        layer.state = plan.start;
        layer.weight = plan.weight;
    }
}

// An object by its path, or by its name anywhere below.
static Transform* FindPlace(Transform& root, const std::string& path) {
    if (path.empty()) return &root;
    // The exact path from here wins; only then the search goes down, depth first, and takes the
    // first match.
    if (Transform* found = root.Find(path)) return found;
    for (Transform* child : root.Children()) {
        if (Transform* found = FindPlace(*child, path)) return found;
    }
    return nullptr;
}

// Notes what the clips move and how it stands without them.
void Animator::Bind() {
    _targets.clear();
    _headPosed = false;
    _renderers = GetObject().GetComponentsInChildren<Renderer>(true);
    if (_head) _headRest = _head->LocalRotation();
    if (!_controller) return;
    for (const auto& plan : _controller->Targets()) {
        // Added even if the place isn't found, since curves address targets by index; one without
        // a place is skipped when posing.
        Target& target = _targets.emplace_back();
        Transform* place = FindPlace(GetTransform(), plan.path);
        if (!place) continue;
        target.place = place;
        target.rest = {place->LocalPosition(), place->LocalScale(), place->LocalRotation()};
        // A head that clips turn gets a fresh rotation with each pose; otherwise LookAround has to
        // put it back to _headRest.
        _headPosed |= plan.rotation && _head == place;
        if (plan.kind == AnimationCurve::Kind::Field)
            target.component = FindAnimatedField(place->GetObject(), plan.field);
    }
}

bool Animator::Seen() const {
    for (const auto& renderer : _renderers) {
        if (const Renderer* shown = renderer.Get(); shown && shown->Seen()) return true;
    }
    // Without renderers nothing could report being seen, so the model counts as seen.
    return _renderers.empty();
}

std::span<const AnimatorParameter> Animator::Parameters() const {
    return _controller ? std::span(_controller->Parameters()) : std::span<const AnimatorParameter>();
}

double Animator::Value(AnimationId id) const {
    int index = _controller ? _controller->FindParameter(id) : -1;
    if (index < 0) return 0;
    return _values.empty() ? _controller->Parameters()[index].start : _values[index];
}

void Animator::SetValue(AnimationId id, double value) {
    int index = _controller ? _controller->FindParameter(id) : -1;
    if (index < 0) return;
    // Until the first write the controller's start values count. It copies them all, so from then
    // on _values has one entry for each parameter.
    if (_values.empty()) {
        for (const auto& parameter : _controller->Parameters()) _values.push_back(parameter.start);
    }
    _values[index] = value;
}

int Animator::LayerCount() const {
    return _controller ? static_cast<int>(_controller->Layers().size()) : 0;
}

int Animator::LayerIndex(const std::string& name) const {
    for (int i = 0; i < LayerCount(); i++) {
        if (_controller->Layers()[i].name == name) return i;
    }
    return -1;
}

float Animator::LayerWeight(int layer) const {
    if (layer < 0 || layer >= LayerCount()) return 0;
    return _layers.empty() ? _controller->Layers()[layer].weight : _layers[layer].weight;
}

void Animator::SetLayerWeight(int layer, float weight) {
    // Without effect before the layers are started, and lost at the next Restart.
    if (layer >= 0 && layer < static_cast<int>(_layers.size())) _layers[layer].weight = Clamp01(weight);
}

AnimatorState Animator::State(int index) const {
    if (index < 0 || index >= static_cast<int>(_layers.size())) return {};
    const auto& state = _controller->Layers()[index].states[_layers[index].state];
    const AnimationClip* clip = state.clip.Get();
    // The length takes in the state's speed, but not the animator's or speedBy: 3 seconds at speed
    // 1.5 give 2. The time isn't wrapped, so in a loop 2.25 is a quarter into the third round.
    return {state.id, state.tag, clip ? clip->Length() / state.speed : 0, _layers[index].time, clip && clip->Loop()};
}

bool Animator::InTransition(int index) const {
    return index >= 0 && index < static_cast<int>(_layers.size()) && _layers[index].previous >= 0;
}

std::vector<Ref<AnimationClip>> Animator::PlayingClips(int index) const {
    std::vector<Ref<AnimationClip>> clips;
    if (index < 0 || index >= static_cast<int>(_layers.size())) return clips;
    for (int state : {_layers[index].state, _layers[index].previous}) {
        if (state < 0) continue;
        const auto& clip = _controller->Layers()[index].states[state].clip;
        if (clip) clips.push_back(clip);
    }
    return clips;
}

Ref<AnimationClip> Animator::FindClip(const std::string& name) const {
    if (!_controller) return nullptr;
    for (const auto& clip : _controller->Clips()) {
        if (clip->name == name) return clip;
    }
    return nullptr;
}

void Animator::Play(AnimationId state, int index, float time) {
    if (index < 0 || index >= static_cast<int>(_layers.size())) return;
    int found = _controller->Layers()[index].Find(state);
    if (found < 0) return;
    LayerState& layer = _layers[index];
    layer.state = found;
    layer.previous = -1;
    layer.time = time;
    // Just below the time, so that an event right there still comes: from 0.5, one at 0.5 is
    // called, while one at 0.3 counts as passed.
    layer.told = time - 1e-6f;
}

void Animator::Advance(float seconds) {
    if (!_controller) {  // its bundle may take it away
        // Layers and targets hold indexes into the controller's lists; emptied, they keep the rest
        // of the frame from reaching for it.
        _layers.clear();
        _targets.clear();
    }
    for (size_t i = 0; i < _layers.size(); i++) {
        const auto& plan = _controller->Layers()[i];
        LayerState& layer = _layers[i];
        if (layer.previous >= 0) {
            // The state fading out plays on but calls no more events, as only GoOn queues them.
            layer.previousTime = Step(plan.states[layer.previous], layer.previousTime, seconds);
            layer.faded += seconds;
            if (layer.faded >= layer.over) layer.previous = -1;
        }
        GoOn(layer, plan.states[layer.state], seconds);
        // A change has to end before the next can begin, though both may happen in one step. A
        // state entered here is posed at time 0 in this frame.
        if (layer.previous < 0) ChangeState(layer, plan);
    }
}

// Where a state's time is after some seconds.
float Animator::Step(const Plan::State& state, float time, float seconds) const {
    auto value = [&](int parameter) {
        return static_cast<float>(_values.empty() ? _controller->Parameters()[parameter].start : _values[parameter]);
    };
    if (state.timeBy >= 0) return Clamp01(value(state.timeBy));
    // The speeds multiply; a negative speedBy parameter counts as 0 and halts the state.
    float speed = _speed * state.speed * (state.speedBy >= 0 ? std::max(value(state.speedBy), 0.0f) : 1);
    // Time counts in times through the clip: at speed 1.5, 0.2 seconds of a 3 second clip add 0.1.
    // A state without a clip counts as one second long.
    return time + seconds * speed / (state.clip ? state.clip->Length() : 1);
}

void Animator::GoOn(LayerState& layer, const Plan::State& state, float seconds) {
    layer.time = Step(state, layer.time, seconds);
    if (state.done >= 0 && layer.time >= 1) SetValue(_controller->Parameters()[state.done].id, 1);
    // A time set by a parameter can jump either way, so such states call no events.
    if (!state.clip || state.timeBy >= 0) return;
    for (const AnimationEvent& event : state.clip->Events()) {
        // In a loop it comes again with every round.
        float due = event.time;
        // Moves an event already passed into the next round: with one at 0.2, told 0.9 and time
        // 1.3, due becomes 0.2 + 0 + 1 = 1.2, and it is called.
        if (state.clip->Loop() && layer.told >= due) due += std::floor(layer.told - due) + 1;
        // The lower end is left out and the upper one included, so an event on the border of two
        // steps is called just once.
        if (due > layer.told && due <= layer.time) AnimatorSystem::Get().Tell(*this, event.function);
    }
    layer.told = layer.time;
}

bool Animator::Open(const Plan::Transition& way, const LayerState& layer) const {
    using Test = Plan::Condition::Test;
    if (layer.time < way.after) return false;
    for (const auto& condition : way.conditions) {
        double value =
            _values.empty() ? _controller->Parameters()[condition.parameter].start : _values[condition.parameter];
        bool holds = condition.test == Test::Equal      ? value == condition.value
                     : condition.test == Test::NotEqual ? value != condition.value
                     : condition.test == Test::Less     ? value < condition.value
                                                        : value > condition.value;
        if (!holds) return false;
    }
    return true;
}

void Animator::ChangeState(LayerState& layer, const Plan::Layer& plan) {
    const Plan::Transition* open = nullptr;
    for (const auto& way : plan.any) {
        // Ways from any state come before the state's own, and the first open one wins. Those to
        // the present state are left out; while its condition held, it would start over again and
        // again.
        if (!open && way.state != layer.state && Open(way, layer)) open = &way;
    }
    for (const auto& way : plan.states[layer.state].to) {
        if (!open && Open(way, layer)) open = &way;
    }
    if (!open) return;
    // Only the way taken uses up its triggers; others stay set for a later change.
    for (const auto& condition : open->conditions) {
        if (_controller->Parameters()[condition.parameter].type == AnimatorParameter::Type::Trigger)
            SetValue(_controller->Parameters()[condition.parameter].id, 0);
    }
    // Without seconds to blend there is no previous state, which also keeps ApplyPose from
    // dividing by 0. State and time are noted before they are overwritten below.
    layer.previous = open->over > 0 ? layer.state : -1;
    layer.previousTime = layer.time;
    layer.faded = 0;
    layer.over = open->over;
    layer.state = open->state;
    layer.time = 0;
    // Below 0, so that an event at the very start is called in the next step.
    layer.told = -1;
}

// The time within one round.
static float ClipTime(const AnimationClip& clip, float time) {
    // In a loop 2.25 becomes 0.25; otherwise the clip holds its last moment from 1 on.
    return clip.Loop() ? time - std::floor(time) : Clamp01(time);
}

void Animator::Sample(const Plan::State& state, float time, std::span<Pose> poses) const {
    const AnimationClip* clip = state.clip.Get();
    if (!clip) return;
    time = ClipTime(*clip, time);
    // Curve i belongs to state.targets[i], as ReadState lists them. Parts without a curve keep
    // what the caller has put into poses.
    for (size_t i = 0; i < state.targets.size(); i++) {
        const AnimationCurve& curve = clip->Curves()[i];
        Pose& pose = poses[state.targets[i]];
        if (curve.kind == AnimationCurve::Kind::Rotation) pose.rotation = curve.RotationAt(time);
        if (curve.kind == AnimationCurve::Kind::Position) pose.position = curve.VectorAt(time);
        if (curve.kind == AnimationCurve::Kind::Scale) pose.scale = curve.VectorAt(time);
    }
}

void Animator::ApplyFields(const Plan::State& state, float time) const {
    const AnimationClip* clip = state.clip.Get();
    if (!clip) return;
    time = ClipTime(*clip, time);
    for (size_t i = 0; i < state.targets.size(); i++) {
        const AnimationCurve& curve = clip->Curves()[i];
        const Target& target = _targets[state.targets[i]];
        if (!target.place) continue;
        float value[4];
        // Written as sampled, without blending; the object is active from 0.5 on.
        if (curve.kind == AnimationCurve::Kind::Active) {
            curve.At(time, value);
            target.place->GetObject().SetActive(value[0] >= 0.5f);
        } else if (curve.kind == AnimationCurve::Kind::Field && target.component) {
            curve.At(time, value);
            SetAnimatedField(*target.component, curve.field, value);
        }
    }
}

// Each layer's pose lies over those below; what its clips don't move shows through.
void Animator::ApplyPose() {
    static std::vector<Pose> whole, now, before;
    auto mix = [](std::vector<Pose>& to, const std::vector<Pose>& from, float amount) {
        for (size_t i = 0; i < to.size(); i++) {
            to[i].position = Lerp(to[i].position, from[i].position, amount);
            to[i].rotation = Lerp(to[i].rotation, from[i].rotation, amount);
            to[i].scale = Lerp(to[i].scale, from[i].scale, amount);
        }
    };
    whole.clear();
    // Starts from rest, so that what the present states don't move returns there instead of
    // keeping an old pose.
    for (const Target& target : _targets) whole.push_back(target.rest);
    for (size_t i = 0; i < _layers.size(); i++) {
        const LayerState& layer = _layers[i];
        const auto& states = _controller->Layers()[i].states;
        if (layer.weight <= 0) continue;
        bool alone = layer.weight >= 1 && layer.previous < 0;
        if (alone) {
            Sample(states[layer.state], layer.time, whole);
        } else {
            // Both states of a change start from the layers below, so a part that only one of them
            // moves blends with what lies beneath.
            now = whole;
            Sample(states[layer.state], layer.time, now);
            if (layer.previous >= 0) {
                before = whole;
                Sample(states[layer.previous], layer.previousTime, before);
                // The old state's share falls from 1 to 0: 0.1 of 0.4 seconds in, it is 0.75.
                mix(now, before, 1 - layer.faded / layer.over);
            }
            mix(whole, now, layer.weight);
        }
    }
    for (size_t i = 0; i < _targets.size(); i++) {
        Transform* place = _targets[i].place.Get();
        if (!place) continue;
        const auto& plan = _controller->Targets()[i];
        // Parts that no clip moves aren't written, so other code can set them.
        if (plan.position) place->SetLocalPosition(whole[i].position);
        if (plan.rotation) place->SetLocalRotation(whole[i].rotation);
        if (plan.scale) place->SetLocalScale(whole[i].scale);
    }
    for (size_t i = 0; i < _layers.size(); i++) {
        const LayerState layer = _layers[i];  // what becomes active may change the states
        // During a change only the new state's fields count, in full at any weight above 0; upper
        // layers come last and win.
        if (layer.weight > 0) ApplyFields(_controller->Layers()[i].states[layer.state], layer.time);
    }
}

// The head turns from its pose towards the point, as far as a neck can.
void Animator::LookAround() {
    constexpr float Reach = 80;  // degrees
    // Otherwise the last frame's turn would still be in it, and the turns would add up.
    if (!_headPosed) _head->SetLocalRotation(_headRest);
    // A pass has to ask anew in each frame; if none does, the head keeps its pose.
    _lookAtWeight = 0;
    const auto& components = GetObject().Components();
    for (size_t i = 0; i < components.size(); i++) {
        auto* pass = dynamic_cast<HeadPass*>(components[i]);
        if (pass && components[i]->Running()) pass->OnHeadPass();
    }
    Vector3 way = _lookAtPosition - _head->Position();
    if (_lookAtWeight <= 0 || way.SqrLength() < 1e-8f) return;
    const Transform* neck = _head->Parent();
    Quat straight = neck ? neck->Rotation() : Quat::Identity;
    // Measured from the neck's rotation, not the head's: a point 120 degrees off is followed up to
    // 80.
    Quat towards = RotateTowards(straight, Quat::LookRotation(way), Reach);
    _head->SetRotation(Slerp(_head->Rotation(), towards, _lookAtWeight));
}

}  // namespace Engine
