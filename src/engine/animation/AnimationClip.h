#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/maths/Maths.h"

namespace Engine {

// How a clip changes one thing below the animator's object.
struct AnimationCurve {
    enum class Kind { Position, Rotation, Scale, Active, Field };
    enum class Shape { Smooth, Linear, Step };
    struct Key {
        float time;  // 0 to 1
        float value[4], slope[4];
    };

    // A path below the animator's object, or the name of an object anywhere below it; empty: the object itself.
    std::string path;
    Kind kind = Kind::Position;
    std::string field;  // of Kind::Field: of the first component that has it
    Shape shape = Shape::Smooth;
    std::vector<Key> keys;

    void At(float time, float (&value)[4]) const;
    Vector3 VectorAt(float time) const;
    // Rotations are Euler angles, so that a turn may go full circle.
    Quat RotationAt(float time) const;
};

// Calls a function that a component announced with CLIP_FUNCTION.
struct AnimationEvent {
    float time;  // 0 to 1
    std::string function;
};

// A movement. Files "X.clip", or part of an animator's file. All times go from 0 to 1:
//
//     {"length": 0.8, "loop": true, "events": [{"time": 1, "call": "OnDone"}],
//      "curves": [{"path": "Leg", "rotation": [[0, 30, 0, 0], [0.5, -30, 0, 0], [1, 30, 0, 0]]},
//                 {"path": "Title", "field": "color", "keys": [[0, 1, 1, 1, 0], [1, 1, 1, 1, 1]]},
//                 {"path": "Star", "active": [[0, 0], [0.7, 1]]}]}
//
// A curve may say "shape": "linear" or "step"; otherwise it is smooth.
class AnimationClip final : public Asset {
public:
    // Throws on damaged content.
    explicit AnimationClip(const nlohmann::json& json);

    float Length() const { return _length; }  // seconds
    bool Loop() const { return _loop; }
    const std::vector<AnimationCurve>& Curves() const { return _curves; }
    const std::vector<AnimationEvent>& Events() const { return _events; }
    // For everybody who plays the clip; one that it has already isn't added again.
    void AddEvent(const std::string& function, float time);

private:
    float _length = 1;
    bool _loop = false;
    std::vector<AnimationCurve> _curves;
    std::vector<AnimationEvent> _events;
};

// Lets clips call a component's function by its name; stands in the component's .cpp file.
#define CLIP_FUNCTION(Type, Function)                                                  \
    [[maybe_unused]] static const bool Type##Function##IsClipFunction =                \
        ::Engine::RegisterClipFunction(#Function, [](::Engine::Component& component) { \
            auto* receiver = dynamic_cast<Type*>(&component);                          \
            if (receiver) receiver->Function();                                        \
            return receiver != nullptr;                                                \
        })
bool RegisterClipFunction(const char* name, bool (*call)(Component& component));
// Calls it on the nearest object upwards that has a component with the function; false without one.
bool CallClipFunction(SceneObject& object, const std::string& name);

}  // namespace Engine
