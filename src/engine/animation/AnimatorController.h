#pragma once
#include "engine/animation/AnimationClip.h"

namespace Engine {

// The number by which parameters, states and tags are found; made from the text where it is used, or kept in a
// constant.
struct AnimationId {
    int hash = 0;
    constexpr AnimationId() = default;
    constexpr AnimationId(int hash) : hash(hash) {}
    constexpr AnimationId(const char* name) : AnimationId(std::string_view(name)) {}
    constexpr AnimationId(std::string_view name) {
        uint32_t value = 2166136261u;
        for (char c : name) value = (value ^ static_cast<unsigned char>(c)) * 16777619u;
        hash = static_cast<int>(value);
    }
    AnimationId(const std::string& name) : AnimationId(std::string_view(name)) {}
    constexpr operator int() const { return hash; }
};

struct AnimatorParameter {
    enum class Type { Int, Float, Bool, Trigger };
    std::string name;
    AnimationId id;
    Type type = Type::Bool;
    double start = 0;
};

// The states a model can be in, and what leads from one to another. Files "X.animator":
//
//     {"parameters": {"MoveState": 0, "IsRunning": false, "Speed": 1.0, "Attack": "trigger"},
//      "clips": {"walk": {...}},
//      "layers": [
//        {"name": "Base", "start": "Idle",
//         "any": [{"state": "Dead", "when": "IsDead"}],
//         "states": {"Idle": {"clip": "idle", "to": [{"state": "Walk", "when": "IsRunning, MoveState == 3", "over":
//         0.2}]},
//                    "Walk": {"clip": "walk", "speed": 1.5, "speedBy": "Speed", "tag": "Moving", "to": [...]},
//                    "Hit":  {"clip": "hit", "to": [{"state": "Idle", "after": 1}]}}}]}
//
// "when" lists conditions that all have to hold: "Name", "!Name", or a comparison with ==, !=, < or >. "after" waits
// until the state has played that far, 1 being once through. "over" is the seconds for the change of pose. Numbers with
// a point are floats. A state may take its time from a parameter ("timeBy", 0 to 1), and set one when it has played
// through ("done"). A clip that the file doesn't hold is a file of its own. Upper layers change only what their clips
// move.
class AnimatorController final : public Asset {
public:
    struct Condition {
        enum class Test { Equal, NotEqual, Less, Greater };
        int parameter;
        Test test;
        double value;
    };
    struct Transition {
        int state;
        std::vector<Condition> conditions;
        float after = -1;  // none
        float over = 0;
    };
    struct State {
        std::string name;
        AnimationId id, tag;
        Ref<AnimationClip> clip;   // or none
        std::vector<int> targets;  // of the clip's curves
        float speed = 1;
        int speedBy = -1, timeBy = -1, done = -1;  // parameters
        std::vector<Transition> to;
    };
    struct Layer {
        std::string name;
        float weight = 1;
        int start = 0;
        std::vector<State> states;
        std::vector<Transition> any;
        int Find(AnimationId state) const;
    };
    // A thing that curves move; those of one path's position, rotation and scale share one.
    struct Target {
        std::string path;
        AnimationCurve::Kind kind;  // Position stands for the whole pose
        std::string field;
        bool position = false, rotation = false, scale = false;
        bool operator==(const Target& o) const { return path == o.path && kind == o.kind && field == o.field; }
    };

    // Throws on damaged content.
    explicit AnimatorController(const nlohmann::json& json);

    const std::vector<AnimatorParameter>& Parameters() const { return _parameters; }
    const std::vector<Layer>& Layers() const { return _layers; }
    const std::vector<Target>& Targets() const { return _targets; }
    // Every clip of its states, each once.
    const std::vector<Ref<AnimationClip>>& Clips() const { return _clips; }
    int FindParameter(AnimationId id) const;  // -1 without one

private:
    int ParameterNamed(const std::string& name) const;
    Condition ReadCondition(std::string_view text) const;
    Transition ReadTransition(const nlohmann::json& json, const Layer& layer) const;
    State ReadState(const nlohmann::json& json, const nlohmann::json& clips);
    Ref<AnimationClip> FindClip(const std::string& name, const nlohmann::json& clips);
    int TargetOf(const AnimationCurve& curve);

    std::vector<AnimatorParameter> _parameters;
    std::vector<Layer> _layers;
    std::vector<Target> _targets;
    std::vector<Ref<AnimationClip>> _clips;
};

}  // namespace Engine
