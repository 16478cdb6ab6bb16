/*
 * Reads the JSON of an ".animator" file into the plan that animators play: parameters, layers with
 * their states and transitions, and the lists of clips and targets that the states add to.
 * Parameters, states and targets are referred to by index from then on, and a name that can't be
 * found throws. The order counts: parameters are read before the states that name them, and a
 * layer's states before its transitions.
 */
#include "engine/animation/AnimatorController.h"

#include <nlohmann/json.hpp>

#include "engine/resources/Assets.h"

namespace Engine {

using Json = nlohmann::json;

namespace {

[[noreturn]] void Fail(const std::string& what) {
    throw std::runtime_error("An animator's file " + what);
}

std::string_view Trim(std::string_view text) {
    size_t first = text.find_first_not_of(' ');
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(' ') - first + 1);
}

Ref<Asset> LoadController(const FileSource& source, const std::string& path) {
    auto text = source.Read(path);
    // A file that can't be read gives null; broken JSON or an unknown name throws.
    if (!text) return nullptr;
    return Make<AnimatorController>(Json::parse(*text));
}
[[maybe_unused]] const bool AnimatorControllerRegistered =
    Assets::RegisterLoader(typeid(AnimatorController), {{".animator"}, LoadController});

}  // namespace

AnimatorController::AnimatorController(const Json& json) {
    using Type = AnimatorParameter::Type;
    Json parameters = json.value("parameters", Json::object()), clips = json.value("clips", Json::object());
    for (const auto& [name, value] : parameters.items()) {
        AnimatorParameter& parameter = _parameters.emplace_back(AnimatorParameter{name, name});
        // Written 1.0 it is a float, written 1 an int. Whatever is neither number nor boolean
        // becomes a trigger, which starts at 0.
        parameter.type = value.is_boolean()        ? Type::Bool
                         : value.is_number_float() ? Type::Float
                         : value.is_number()       ? Type::Int
                                                   : Type::Trigger;
        if (value.is_boolean()) parameter.start = value.get<bool>();
        if (value.is_number()) parameter.start = value.get<double>();
    }
    for (const Json& from : json.at("layers")) {
        Layer layer{from.value("name", "Base"), from.value("weight", 1.0f)};
        const Json& states = from.at("states");
        // All states come first, since a transition may lead to one further down.
        for (const auto& [name, state] : states.items()) {
            layer.states.push_back(ReadState(state, clips));
            layer.states.back().name = name;
            layer.states.back().id = name;
        }
        size_t index = 0;
        // Goes through the states in the same order as above, so index fits layer.states.
        for (const Json& state : states) {
            for (const Json& way : state.value("to", Json::array()))
                layer.states[index].to.push_back(ReadTransition(way, layer));
            index++;
        }
        for (const Json& way : from.value("any", Json::array())) layer.any.push_back(ReadTransition(way, layer));
        layer.start = layer.Find(from.at("start").get<std::string>());
        if (layer.start < 0) Fail("starts in a state that isn't there");
        _layers.push_back(std::move(layer));
    }
}

int AnimatorController::Layer::Find(AnimationId state) const {
    for (size_t i = 0; i < states.size(); i++) {
        if (states[i].id == state) return static_cast<int>(i);
    }
    return -1;
}

int AnimatorController::FindParameter(AnimationId id) const {
    for (size_t i = 0; i < _parameters.size(); i++) {
        if (_parameters[i].id == id) return static_cast<int>(i);
    }
    return -1;
}

int AnimatorController::ParameterNamed(const std::string& name) const {
    int index = FindParameter(name);
    if (index < 0) Fail("uses the unknown parameter \"" + name + "\"");
    return index;
}

AnimatorController::Condition AnimatorController::ReadCondition(std::string_view text) const {
    using Test = Condition::Test;
    static const std::pair<std::string_view, Test> tests[]{
        {"==", Test::Equal}, {"!=", Test::NotEqual}, {"<", Test::Less}, {">", Test::Greater}};
    for (const auto& [sign, test] : tests) {
        size_t at = text.find(sign);
        if (at == std::string_view::npos) continue;
        // "MoveState == 3" gives the index of MoveState, Equal and 3. If no number follows the
        // sign, std::stod throws.
        return {ParameterNamed(std::string(Trim(text.substr(0, at)))), test,
                std::stod(std::string(text.substr(at + sign.size())))};
    }
    text = Trim(text);
    bool clear = text.starts_with('!');
    // A bare name holds for any value but 0, "!Name" for 0. As a number, clear is also how many
    // characters to skip.
    return {ParameterNamed(std::string(text.substr(clear))), clear ? Test::Equal : Test::NotEqual, 0};
}

AnimatorController::Transition AnimatorController::ReadTransition(const Json& json, const Layer& layer) const {
    std::string name = json.at("state");
    Transition way{layer.Find(name), {}, json.value("after", -1.0f), json.value("over", 0.0f)};
    if (way.state < 0) Fail("leads to the unknown state \"" + name + "\"");
    std::string conditions = json.value("when", "");
    for (size_t start = 0; start < conditions.size();) {
        // After the last comma find gives npos, which min cuts to the end. "A, B" gives "A" and "
        // B"; ReadCondition trims the space.
        size_t end = std::min(conditions.find(',', start), conditions.size());
        way.conditions.push_back(ReadCondition(std::string_view(conditions).substr(start, end - start)));
        start = end + 1;
    }
    // With neither condition nor time it would be open at once; instead it waits until the state
    // has played through.
    if (way.conditions.empty() && way.after < 0) way.after = 1;
    return way;
}

AnimatorController::State AnimatorController::ReadState(const Json& json, const Json& clips) {
    State state;
    state.tag = json.contains("tag") ? AnimationId(json["tag"].get<std::string>()) : AnimationId();
    state.speed = json.value("speed", 1.0f);
    // Animator::State divides by the speed. Put this way round, the test refuses NaN too.
    if (!(state.speed > 0)) Fail("has a state without speed");
    for (auto [name, parameter] :
         {std::pair("speedBy", &State::speedBy), {"timeBy", &State::timeBy}, {"done", &State::done}}) {
        // What isn't given stays -1, which Animator takes as none.
        if (json.contains(name)) state.*parameter = ParameterNamed(json[name]);
    }
    if (!json.contains("clip")) return state;
    state.clip = FindClip(json["clip"], clips);
    // One entry per curve, in the curves' order; Animator::Sample and ApplyFields pair them by
    // position.
    for (const AnimationCurve& curve : state.clip->Curves()) state.targets.push_back(TargetOf(curve));
    return state;
}

Ref<AnimationClip> AnimatorController::FindClip(const std::string& name, const Json& clips) {
    for (const auto& clip : _clips) {
        if (clip->name == name) return clip;
    }
    auto inside = clips.find(name);
    // A clip inside the file goes before an asset of the same name.
    Ref<AnimationClip> clip = inside != clips.end() ? Make<AnimationClip>(*inside) : Assets::Load<AnimationClip>(name);
    if (!clip) Fail("plays the missing clip \"" + name + "\"");
    // By this name the loop above finds it again, so states that share it get one clip.
    if (inside != clips.end()) clip->name = name;
    _clips.push_back(clip);
    return clip;
}

int AnimatorController::TargetOf(const AnimationCurve& curve) {
    using Kind = AnimationCurve::Kind;
    bool pose = curve.kind == Kind::Position || curve.kind == Kind::Rotation || curve.kind == Kind::Scale;
    // The three pose kinds count as one: a position and a rotation curve of one path share a
    // target, with both flags set. The flags aren't part of the comparison.
    Target target{curve.path, pose ? Kind::Position : curve.kind, curve.field};
    auto known = std::find(_targets.begin(), _targets.end(), target);
    // insert may move the list in memory, so only the iterator it returns can be used afterwards.
    if (known == _targets.end()) known = _targets.insert(known, target);
    known->position |= curve.kind == Kind::Position;
    known->rotation |= curve.kind == Kind::Rotation;
    known->scale |= curve.kind == Kind::Scale;
    return static_cast<int>(known - _targets.begin());
}

// For fields of components that only know the type.
template Ref<AnimatorController> Detail::LoadAssetField(const std::string&);

}  // namespace Engine
