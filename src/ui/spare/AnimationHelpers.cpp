/*
 * Holds three independent helpers: one raises an animator flag, one computes the next step of a
 * ramp, and one keeps its object across scenes.
 */
#include "ui/spare/AnimationHelpers.h"

#include "engine/animation/Animator.h"
#include "engine/core/SceneObject.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SetDoneOnAnimationPlayedStateBeheiviour);
REGISTER_COMPONENT(LogoPlayer);

void SetDoneOnAnimationPlayedStateBeheiviour::OnLateUpdate() {
    auto animator = GetComponent<Engine::Animator>();
    const Engine::AnimatorState state = animator->State();
    if (!_state.empty() && state.name != Engine::AnimationId(_state)) return;
    // A time of 1 is one full pass. The flag is set again on each later frame that still meets the
    // test.
    if (state.time >= 1) animator->SetBool(Engine::AnimationId(_parameterName), true);
}

float ChangeColorAnimationJob::Next(float progress, float deltaTime) const {
    if (Engine::Approximately(deltaTime, 0)) return progress;
    // With the default fields, a progress of 0.5 and a frame of 0.1 seconds give 0.6.
    return Engine::Lerp(FromAlpha, ToAlpha, deltaTime / Duration + progress);
}

void LogoPlayer::OnStart() {
    GetObject().KeepAcrossScenes();
}

}  // namespace Vantor::Cubora
