/*
 * Wraps an animator that is fetched late, on the first call that needs it. Writes only need an
 * animator, while reads also check that the parameter or layer exists, so that a missing one can
 * be told from a real value. Init has to supply a getter before anything takes effect.
 */
#include "entities/views/AnimatorUser.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace Vantor::Cubora {

// Once an animator is bound, Dispose drops the old getter as well, so an empty getter then leaves
// this with nothing to ask.
void AnimatorUser::Init(std::function<Engine::Animator*()> getter) {
    if (_animator) Dispose();
    if (getter) _animatorGetter = std::move(getter);
}

void AnimatorUser::Dispose() {
    _animator = nullptr;
    _animatorGetter = nullptr;
}

// A getter that gives null is kept and asked again on the next call, which lets a model turn up
// later.
Engine::Animator* AnimatorUser::Bound() {
    if (!_animator && _animatorGetter) _animator = _animatorGetter();
    return _animator.Get();
}

Engine::Animator* AnimatorUser::WithParameter(Id id) {
    // Parameters are matched by hash alone. The search runs only after Bound has succeeded, so the
    // animator can be dereferenced.
    auto isIt = [id](const Engine::AnimatorParameter& parameter) { return parameter.id.hash == id.hash; };
    return Bound() && std::ranges::any_of(_animator->Parameters(), isIt) ? _animator.Get() : nullptr;
}

Engine::Animator* AnimatorUser::WithLayer(int layer) {
    return Bound() && layer >= 0 && layer < _animator->LayerCount() ? _animator.Get() : nullptr;
}

// The animator itself ignores writes to what it doesn't have.
void AnimatorUser::SetBool(Id id, bool value) {
    if (Bound()) _animator->SetBool(id, value);
}

void AnimatorUser::SetInteger(Id id, int value) {
    if (Bound()) _animator->SetInteger(id, value);
}

void AnimatorUser::SetFloat(Id id, float value) {
    if (Bound()) _animator->SetFloat(id, value);
}

void AnimatorUser::SetTrigger(Id id) {
    if (Bound()) _animator->SetTrigger(id);
}

void AnimatorUser::ResetTrigger(Id id) {
    if (Bound()) _animator->ResetTrigger(id);
}

// An empty result means that there is no such parameter, which a plain false couldn't tell.
std::optional<bool> AnimatorUser::GetBool(Id id) {
    return WithParameter(id) ? std::optional(_animator->GetBool(id)) : std::nullopt;
}

std::optional<int> AnimatorUser::GetInteger(Id id) {
    return WithParameter(id) ? std::optional(_animator->GetInteger(id)) : std::nullopt;
}

std::optional<float> AnimatorUser::GetFloat(Id id) {
    return WithParameter(id) ? std::optional(_animator->GetFloat(id)) : std::nullopt;
}

std::optional<Engine::AnimatorState> AnimatorUser::GetCurrentAnimState(int layer) {
    return WithLayer(layer) ? std::optional(_animator->State(layer)) : std::nullopt;
}

std::vector<Engine::Ref<Engine::AnimationClip>> AnimatorUser::GetCurrentAnimClip(int layer) {
    if (!WithLayer(layer)) return {};
    return _animator->PlayingClips(layer);
}

bool AnimatorUser::IsInTransition(int layer) {
    return WithLayer(layer) && _animator->InTransition(layer);
}

// A missing animator is passed over silently, but a missing clip is logged. A time of 1.5 is
// clamped to 1, the clip's end.
void AnimatorUser::AddEvent(const std::string& clipName, const std::string& functionName, float normalizedTime) {
    if (!Bound()) return;
    if (const auto clip = _animator->FindClip(clipName))
        clip->AddEvent(functionName, Engine::Clamp01(normalizedTime));
    else
        Engine::Log::Error("Controller doesn't have animation clip with name: " + clipName);
}

}  // namespace Vantor::Cubora
