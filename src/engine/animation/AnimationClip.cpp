/*
 * Reads clips from JSON, evaluates their curves and calls component functions by name. The
 * constructor hands each curve to ReadCurve, which checks the keys and lets Smooth work out the
 * slopes once, so that At only has to blend between two keys. Event functions sit in one table for
 * the whole program, which RegisterClipFunction fills and CallClipFunction searches.
 */
#include "engine/animation/AnimationClip.h"

#include <cmath>
#include <nlohmann/json.hpp>
#include <unordered_map>

#include "engine/resources/Assets.h"

namespace Engine {

using Json = nlohmann::json;

namespace {

// Created on first use, because CLIP_FUNCTION registers during static initialisation, when the
// order between source files isn't fixed. A multimap lets several component types offer a function
// of the same name.
std::unordered_multimap<std::string, bool (*)(Component&)>& ClipFunctions() {
    static std::unordered_multimap<std::string, bool (*)(Component&)> functions;
    return functions;
}

// Slopes that pass through all keys without overshooting: level at every turning point.
void Smooth(std::vector<AnimationCurve::Key>& keys, bool loop) {
    // A lone key has no neighbour, and last - 1 would wrap around below. Its slopes stay 0.
    if (keys.size() < 2) return;
    size_t last = keys.size() - 1;
    for (int part = 0; part < 4; part++) {
        // A looping part whose ends agree, give or take full turns, runs on through the seam: 0 to
        // 360 degrees counts as closed and doesn't pause there.
        bool closed = loop && std::fmod(std::fabs(keys[0].value[part] - keys[last].value[part]), 360.0f) < 1e-4f;
        auto step = [&](size_t from) { return keys[from + 1].value[part] - keys[from].value[part]; };
        // Two keys may share a time; the minimum avoids a division by zero.
        auto time = [&](size_t from) { return std::max(keys[from + 1].time - keys[from].time, 1e-5f); };
        for (size_t i = 0; i <= last; i++) {
            // First and last key are the same point of a closed loop, so the step before the first
            // is the one that leads into the last, and the step after the last is the one that
            // leaves the first.
            size_t before = i ? i - 1 : last - 1, after = i < last ? i : 0;
            bool inside = (i && i < last) || closed;
            bool turns = inside && step(before) * step(after) <= 0;
            // Values 30, -30, 30 give steps of -60 and 60, so the middle key is level. Values 0,
            // 10, 40 at times 0, 0.5, 1 give it (10 + 30) / (0.5 + 0.5) = 40. Open ends are level
            // too.
            keys[i].slope[part] = inside && !turns ? (step(before) + step(after)) / (time(before) + time(after)) : 0.0f;
        }
    }
}

AnimationCurve ReadCurve(const Json& json, bool loop) {
    using Kind = AnimationCurve::Kind;
    using Shape = AnimationCurve::Shape;
    // The number is how many values follow the time in a key; 0 allows one to four.
    static const std::vector<std::tuple<const char*, Kind, size_t>> kinds{{"position", Kind::Position, 3},
                                                                          {"rotation", Kind::Rotation, 3},
                                                                          {"scale", Kind::Scale, 3},
                                                                          {"active", Kind::Active, 1},
                                                                          {"keys", Kind::Field, 0}};
    AnimationCurve curve;
    curve.path = json.value("path", "");
    curve.field = json.value("field", "");
    std::string shape = json.value("shape", "smooth");
    curve.shape = shape == "linear" ? Shape::Linear : shape == "step" ? Shape::Step : Shape::Smooth;
    for (const auto& [name, kind, width] : kinds) {
        auto list = json.find(name);
        if (list == json.end()) continue;
        curve.kind = kind;
        for (const Json& numbers : *list) {
            // The time counts as well: a position key has four numbers, an active key two.
            if (numbers.size() < 2 || numbers.size() > 5 || (width && numbers.size() != width + 1))
                throw std::runtime_error("A key of \"" + curve.path + "\" has the wrong length");
            // The empty braces zero the values and slopes, so parts that the file leaves out are
            // 0.
            AnimationCurve::Key key{numbers[0], {}, {}};
            for (size_t i = 1; i < numbers.size(); i++) key.value[i - 1] = numbers[i];
            // Equal times are allowed and make a jump, as At starts from the later of the two
            // keys.
            if (!curve.keys.empty() && key.time < curve.keys.back().time)
                throw std::runtime_error("The keys of \"" + curve.path + "\" aren't in order");
            curve.keys.push_back(key);
        }
    }
    // At needs at least one key to index.
    if (curve.keys.empty()) throw std::runtime_error("The curve of \"" + curve.path + "\" has no keys");
    // On and off have nothing in between, whatever shape the file names.
    if (curve.kind == Kind::Active) curve.shape = Shape::Step;
    if (curve.shape == Shape::Smooth) Smooth(curve.keys, loop);
    return curve;
}

// A file that can't be read gives null; damaged content throws, from the parser or from the
// constructor.
Ref<Asset> LoadClip(const FileSource& source, const std::string& path) {
    auto text = source.Read(path);
    if (!text) return nullptr;
    return Make<AnimationClip>(Json::parse(*text));
}
[[maybe_unused]] const bool AnimationClipRegistered =
    Assets::RegisterLoader(typeid(AnimationClip), {{".clip"}, LoadClip});

}  // namespace

// Before the first key its value holds, after the last key the last one. With keys at 0.2 and 0.8,
// time 0.1 makes a and b both the first key, and 0.9 makes both the last.
void AnimationCurve::At(float time, float (&value)[4]) const {
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= time) next++;
    const Key& b = keys[std::min(next, keys.size() - 1)];
    const Key& a = next ? keys[next - 1] : b;
    float span = b.time - a.time;
    // A span of 0 covers both ends and protects the division below.
    if (span <= 0 || shape == Shape::Step) {
        std::copy_n(a.value, 4, value);
        return;
    }
    float t = (time - a.time) / span;
    if (shape == Shape::Linear) {
        for (int i = 0; i < 4; i++) value[i] = a.value[i] + (b.value[i] - a.value[i]) * t;
        return;
    }
    // Cubic Hermite blend. Slopes are per unit of clip time, hence the factor span. From 30 at
    // time 0 to -30 at 0.5, both level, time 0.125 gives t = 0.25, toB = 0.15625 and the value 30
    // - 60 * 0.15625 = 20.625.
    float t2 = t * t, t3 = t2 * t;
    float toB = 3 * t2 - 2 * t3, slopeA = (t3 - 2 * t2 + t) * span, slopeB = (t3 - t2) * span;
    for (int i = 0; i < 4; i++)
        value[i] = a.value[i] + (b.value[i] - a.value[i]) * toB + a.slope[i] * slopeA + b.slope[i] * slopeB;
}

Vector3 AnimationCurve::VectorAt(float time) const {
    float value[4];
    At(time, value);
    return {value[0], value[1], value[2]};
}

Quat AnimationCurve::RotationAt(float time) const {
    float value[4];
    At(time, value);
    // A turn about x alone needs one sine and one cosine of the half angle: 90 degrees gives about
    // (0.707, 0, 0, 0.707).
    if (value[1] != 0 || value[2] != 0) return Quat::Euler(value[0], value[1], value[2]);
    float half = value[0] * DegreesToRadians / 2;  // most joints only swing
    return {std::sin(half), 0, 0, std::cos(half)};
}

AnimationClip::AnimationClip(const Json& json) : _length(json.value("length", 1.0f)), _loop(json.value("loop", false)) {
    // Written as a negation so that NaN fails too.
    if (!(_length > 0) || _length > 3600) throw std::runtime_error("A clip has no sensible length");
    // Needs _loop, already set in the initialiser list, for the slopes at the seam.
    for (const Json& curve : json.value("curves", Json::array())) _curves.push_back(ReadCurve(curve, _loop));
    for (const Json& event : json.value("events", Json::array())) AddEvent(event.at("call"), event.at("time"));
}

void AnimationClip::AddEvent(const std::string& function, float time) {
    // Clamped before the comparison, so a time of 1.2 counts as a duplicate of 1. Events keep the
    // order in which they were added, not that of their times.
    time = Clamp01(time);
    for (const AnimationEvent& event : _events) {
        if (event.function == function && event.time == time) return;
    }
    _events.push_back({time, function});
}

// The result is always true; it gives CLIP_FUNCTION a static to initialise, which runs the call.
bool RegisterClipFunction(const char* name, bool (*call)(Component& component)) {
    ClipFunctions().emplace(name, call);
    return true;
}

bool CallClipFunction(SceneObject& object, const std::string& name) {
    auto [first, last] = ClipFunctions().equal_range(name);
    for (SceneObject* place = &object; place; place = place->ParentObject()) {
        // Goes over a copy, so that a called function may add or remove components without
        // invalidating the loop.
        for (Component* component : std::vector(place->Components())) {
            for (auto function = first; function != last; ++function) {
                // Entries for other component types return false; the first that accepts ends the
                // search, so at most one component receives the call.
                if (function->second(*component)) return true;
            }
        }
    }
    return false;
}

// For fields of components that only know the type.
template Ref<AnimationClip> Detail::LoadAssetField(const std::string&);

}  // namespace Engine
