#pragma once
#include <span>

#include "engine/animation/AnimatorController.h"

namespace Engine {

class Renderer;

// What a layer plays now. All 0 without a controller.
struct AnimatorState {
    AnimationId name, tag;
    float length = 0;  // seconds
    float time = 0;    // 1: played through once
    bool loop = false;
};

// Steers where the head looks; stands on the animator's object. Called in each frame once the pose is set, before the
// late updates.
class HeadPass {
public:
    virtual ~HeadPass() = default;
    virtual void OnHeadPass() = 0;
};

// Moves a model by the states of its controller. Time, states and events go on in any case; a model that no camera sees
// isn't posed, unless it is told to animate always. Parameters that the controller doesn't have are ignored; those set
// while the object is inactive count from its next activation, which starts anew in the first states.
class Animator final : public Component {
public:
    void Fields(FieldList& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    const Ref<AnimatorController>& Controller() const { return _controller; }
    void SetController(Ref<AnimatorController> controller);  // spare

    std::span<const AnimatorParameter> Parameters() const;  // for tests
    bool GetBool(AnimationId id) const { return Value(id) != 0; }
    int GetInteger(AnimationId id) const { return static_cast<int>(Value(id)); }    // spare
    float GetFloat(AnimationId id) const { return static_cast<float>(Value(id)); }  // spare
    // Fires a trigger with true and takes it back with false.
    void SetBool(AnimationId id, bool value) { SetValue(id, value); }
    void SetInteger(AnimationId id, int value) { SetValue(id, value); }
    void SetFloat(AnimationId id, float value) { SetValue(id, value); }
    // Stays set until a change of state uses it up.
    void SetTrigger(AnimationId id) { SetValue(id, 1); }
    void ResetTrigger(AnimationId id) { SetValue(id, 0); }  // spare

    int LayerCount() const;
    int LayerIndex(const std::string& name) const;  // -1 without one
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);

    // The new state from the start of a change on.
    AnimatorState State(int layer = 0) const;
    bool InTransition(int layer = 0) const;  // for tests
    // Those that the layer's pose is made of.
    std::vector<Ref<AnimationClip>> PlayingClips(int layer = 0) const;  // spare
    // The first of that name; null without one.
    Ref<AnimationClip> FindClip(const std::string& name) const;
    // At once, from a time of 0 to 1. An unknown state changes nothing.
    void Play(AnimationId state, int layer = 0, float time = 0);

    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = std::max(speed, 0.0f); }
    void SetAlwaysAnimate(bool always) { _alwaysAnimate = always; }

    // The head's bone; null for models without one.
    const Ref<Transform>& Head() const { return _head; }
    // Of this frame; set them in the head pass.
    void SetLookAtWeight(float weight) { _lookAtWeight = Clamp01(weight); }
    void SetLookAtPosition(Vector3 point) { _lookAtPosition = point; }

private:
    friend class AnimatorSystem;
    using Plan = AnimatorController;
    struct LayerState {
        int state = 0, previous = -1;
        float time = 0, previousTime = 0;  // in times through
        float told = -1;                   // up to which events were called
        float faded = 0, over = 0;         // seconds of the change
        float weight = 1;
    };
    struct Pose {
        Vector3 position, scale = Vector3::One;
        Quat rotation = Quat::Identity;
    };
    struct Target {
        Ref<Transform> place;
        Ref<Component> component;
        Pose rest;
    };

    double Value(AnimationId id) const;
    void SetValue(AnimationId id, double value);
    void Restart();
    void Bind();
    bool Seen() const;

    void Advance(float seconds);
    void GoOn(LayerState& layer, const Plan::State& state, float seconds);
    void ChangeState(LayerState& layer, const Plan::Layer& plan);
    bool Open(const Plan::Transition& way, const LayerState& layer) const;
    float Step(const Plan::State& state, float time, float seconds) const;
    void Sample(const Plan::State& state, float time, std::span<Pose> poses) const;
    void ApplyFields(const Plan::State& state, float time) const;
    void ApplyPose();
    void LookAround();

    Ref<AnimatorController> _controller;
    Ref<Transform> _head;
    bool _alwaysAnimate = false;
    float _speed = 1;

    std::vector<double> _values;  // of the parameters
    std::vector<LayerState> _layers;
    std::vector<Target> _targets;
    std::vector<Ref<Renderer>> _renderers;
    Quat _headRest = Quat::Identity;
    Vector3 _lookAtPosition;
    float _lookAtWeight = 0;
    int _index = -1;  // among the running animators
    bool _restart = true;
    bool _posed = false;      // since the last start
    bool _headPosed = false;  // by clips
};

}  // namespace Engine
