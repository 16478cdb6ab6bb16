/*
 * Runs timed changes of an image's opacity and of a transform's scale. Both kinds of tweak hand
 * their values to Run, which works out once a frame how far along the change is and passes that
 * share to a small function that sets the widget. ProcessTweak sets the direction first and then
 * starts the routine, while the clip events Alpha and Scale start one in whatever direction was
 * set last. TweakController starts its group in one go and passes on the first completion.
 */
#include "tools/debug/Tweaks.h"

#include "engine/animation/AnimationClip.h"
#include "engine/core/Engine.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(AlphaTweak);
REGISTER_COMPONENT(ScaleTweak);
REGISTER_COMPONENT(TweakController);
CLIP_FUNCTION(AlphaTweak, Alpha);
CLIP_FUNCTION(ScaleTweak, Scale);

Engine::Routine BaseTweak::Run(float duration, std::function<void(float)> apply) {
    // Copied before the first yield, as a later ProcessTweak may change Inverse while this run is
    // still under way.
    const bool inverse = Inverse;
    float share = 0;
    do {
        apply(inverse ? 1 - share : share);
        co_yield Engine::NextFrame;
        // With a duration of 2 seconds and frames of 0.5, the shares applied are 0, 0.25, 0.5 and
        // 0.75, or 1 down to 0.25 when inverse. A duration of zero or less goes straight to 1, so
        // one value is applied and the event follows a frame later.
        share += duration > 0 ? Engine::Clock::Delta() / duration : 1;
    } while (share < 1);
    TweakCompleted.Raise();
}

Engine::Routine BaseTweak::TweakAlpha(Engine::Ref<Engine::Image> image, float duration, float startAlpha,
                                      float finalAlpha) {
    // Red, green and blue are read once, here, so a tint that is set during the fade is
    // overwritten by the next frame.
    return Run(duration, [=, colour = image->GetColor()](float share) {
        image->SetColor({colour.r, colour.g, colour.b, Engine::Lerp(startAlpha, finalAlpha, share)});
    });
}

Engine::Routine BaseTweak::TweakScale(Engine::Ref<Engine::Transform> transform, float duration,
                                      Engine::Vector3 startScale, Engine::Vector3 finalScale) {
    return Run(duration, [=](float share) { transform->SetLocalScale(Engine::Lerp(startScale, finalScale, share)); });
}

// --- Opacity

void AlphaTweak::Fields(Engine::FieldList& fields) {
    BaseTweak::Fields(fields);
    fields("startAlpha", _startAlpha)("targetAlpha", _targetAlpha)("duration", _duration)("target", _target);
}

void AlphaTweak::ProcessTweak(bool inverse) {
    BaseTweak::ProcessTweak(inverse);
    Alpha();
}

void AlphaTweak::Alpha() {
    StartRoutine(TweakAlpha(_target, _duration, _startAlpha, _targetAlpha));
}

// --- Size

void ScaleTweak::Fields(Engine::FieldList& fields) {
    BaseTweak::Fields(fields);
    fields("startScale", _startScale)("targetScale", _targetScale)("duration", _duration)("target", _target);
}

void ScaleTweak::ProcessTweak(bool inverse) {
    BaseTweak::ProcessTweak(inverse);
    Scale();
}

void ScaleTweak::Scale() {
    StartRoutine(TweakScale(_target, _duration, _startScale, _targetScale));
}

// --- Groups

void TweakController::OnCreate() {
    for (const auto& tweak : _tweakGroup) tweak->TweakCompleted.Add(this, &TweakController::OnTweakCompleted);
}

void TweakController::Tweak(bool inverse) {
    for (const auto& tweak : _tweakGroup) tweak->ProcessTweak(inverse);
}

void TweakController::OnTweakCompleted() {
    // Dropped before the event is raised, so that the group's other tweaks don't raise it again
    // when they end. Only OnCreate subscribes, so a later Tweak still starts the group but reports
    // no end.
    DropSubscriptions();
    TweakCompleted.Raise();
}

}  // namespace Vantor::Cubora
