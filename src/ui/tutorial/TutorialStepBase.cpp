/*
 * Carries one step from Begin to Finish and tells its stage through two signals. Started goes out
 * before the step is shown, so a listener can prepare the game or finish the step at once;
 * Finished goes out before the report to analytics and the hiding. A step can also start over
 * after a delay, or pulse the size of a transform.
 */
#include "ui/tutorial/TutorialStepBase.h"

#include "engine/core/Engine.h"
#include "engine/ui/Canvas.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/tutorial/TutorialAnimation.h"

namespace Vantor::Cubora::Tutorial {

REGISTER_COMPONENT(TutorialStepBase);

// Works from the scale at the start, not the current one, so the size can't drift. With scale 1
// and amplitude 0.05 it swings between 1 and 1.05, since the sine's sign is dropped.
static Engine::Routine Pulse(Engine::Ref<Engine::Transform> transform, float speed, float amplitude) {
    const Engine::Vector3 scale = transform->LocalScale();
    while (transform) {
        const float swell = amplitude * std::abs(std::sin(Engine::Clock::Now() * speed));
        transform->SetLocalScale(scale + Engine::Vector3::One * swell);
        co_yield Engine::NextFrame;
    }
}

void TutorialStepBase::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("waitAfterFinish", WaitAfterFinish);
}

ClientPlayerController& TutorialStepBase::Player() {
    return dynamic_cast<ClientPlayerController&>(*IServiceLocator::Current().LocalPlayer());
}

bool TutorialStepBase::IsOnScreen() const {
    return IsOpen() && GetObject().GetComponentInParent<Engine::Canvas>()->Enabled();
}

void TutorialStepBase::Begin() {
    _isFinished = false;
    _beginTime = Engine::Clock::RealNow();
    Started.Raise(this);
    if (_isFinished) return;  // its stage found that it can't be done
    Show();
    for (const auto& animation : GetObject().GetComponentsInChildren<TutorialAnimation>()) animation->StartAnim();
}

void TutorialStepBase::Finish(Ending ending) {
    if (_isFinished) return;
    for (const auto& animation : GetObject().GetComponentsInChildren<TutorialAnimation>()) animation->StopAnim();
    // Set before the signal, so that a listener which finishes the step again returns at once.
    _isFinished = true;
    if (ending.notifyFinish) Finished.Raise(this);
    // A step finished in the pause before its first beginning has no begin time and reports 0
    // seconds.
    const float spent = _beginTime ? Engine::Clock::RealNow() - *_beginTime : 0;
    const std::string& step = GetObject().Name();
    const GameAnalyticsController& reports = GameAnalyticsController::Instance();
    ending.isSkipped ? reports.SendTutorialSkipped(step) : reports.SendTutorialStepCompleted(step);
    FirebaseAnalyticsController::Instance().SendTutorialStepFinished(step, int(spent),
                                                                     ending.isSkipped ? "Skip" : "Success");
    Hide();
}

void TutorialStepBase::StartOver() {
    // Without the signal the stage stays on this step instead of moving to the next.
    Finish({.notifyFinish = false});
    Begin();
}

void TutorialStepBase::ResetAfterSecs(float afterSecs, std::function<bool()> condition) {
    StartRoutine(StartOverLater(afterSecs, std::move(condition)));
}

Engine::Routine TutorialStepBase::StartOverLater(float seconds, std::function<bool()> condition) {
    co_yield Engine::Seconds{seconds};
    // The condition is asked after the wait; without one the step starts over in any case.
    if (!condition || condition()) StartOver();
}

void TutorialStepBase::StartResizeAnim(Engine::Transform& transform, float animSpd, float animAmp) {
    // Restores the plain scale first, else a second pulse would take a swollen one as its base.
    StopResizeAnim(transform);
    const Engine::Vector3 scale = transform.LocalScale();
    _currentResizeAnims[&transform] = {StartRoutine(Pulse(&transform, animSpd, animAmp)), scale};
}

void TutorialStepBase::StopResizeAnim(Engine::Transform& transform) {
    const auto pulse = _currentResizeAnims.extract(&transform);
    if (!pulse) return;
    StopRoutine(pulse.mapped().Routine);
    transform.SetLocalScale(pulse.mapped().Scale);
}

}  // namespace Vantor::Cubora::Tutorial
