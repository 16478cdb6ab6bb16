#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/Animator.h"

namespace Vantor::Cubora {

// An animator that may not be there yet or any more, and may lack what is asked of it: then writes do nothing and reads
// give nothing. So one piece of code drives models of all kinds.
class AnimatorUser {
public:
    using Id = Engine::AnimationId;

    // The getter is asked until it gives an animator. An empty one leaves an unused getter as it is.
    void Init(std::function<Engine::Animator*()> getter);
    void Dispose();

    void SetBool(Id id, bool value);
    void SetInteger(Id id, int value);
    void SetFloat(Id id, float value);
    void SetTrigger(Id id);
    void ResetTrigger(Id id);              // spare
    std::optional<bool> GetBool(Id id);    // spare
    std::optional<int> GetInteger(Id id);  // spare
    std::optional<float> GetFloat(Id id);  // spare

    std::optional<Engine::AnimatorState> GetCurrentAnimState(int layer);            // spare
    std::vector<Engine::Ref<Engine::AnimationClip>> GetCurrentAnimClip(int layer);  // spare
    bool IsInTransition(int layer);                                                 // spare
    // The clip calls the function when it has played so far, 0 to 1.
    void AddEvent(const std::string& clipName, const std::string& functionName, float normalizedTime);

private:
    Engine::Animator* Bound();
    Engine::Animator* WithParameter(Id id);  // spare
    Engine::Animator* WithLayer(int layer);  // spare

    std::function<Engine::Animator*()> _animatorGetter;
    Engine::Ref<Engine::Animator> _animator;
};

}  // namespace Vantor::Cubora
