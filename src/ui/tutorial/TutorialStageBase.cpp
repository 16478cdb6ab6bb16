/*
 * Runs the steps found among an object's children as a chain of signals: a step's Finished makes
 * the stage begin the next one after a pause, and running out of steps finishes the stage. The
 * index is -1 while it is idle. Since a stage is a step too, stages nest.
 */
#include "ui/tutorial/TutorialStageBase.h"

namespace Vantor::Cubora::Tutorial {

REGISTER_COMPONENT(TutorialStageBase);

void TutorialStageBase::Fields(Engine::FieldList& fields) {
    TutorialStepBase::Fields(fields);
    fields.Optional("skipButton", _skipButton);
}

void TutorialStageBase::OnCreate() {
    TutorialStepBase::OnCreate();
    for (Engine::Transform* child : GetTransform().Children()) {
        const auto step = child->GetComponent<TutorialStepBase>();
        if (!step) continue;
        _steps.push_back(step.Get());
        step->Started.Add(this, &TutorialStageBase::OnStepStarted);
        step->Finished.Add(this, &TutorialStageBase::OnStepFinished);
    }
    if (_skipButton) _skipButton->clicked.Add(this, [this] { Finish({.isSkipped = true}); });
}

TutorialStepBase* TutorialStageBase::StepAt(int offset) const {
    const int index = _curStepIndex + offset;
    return StageInProcess() && index >= 0 && index < std::ssize(_steps) ? _steps[size_t(index)] : nullptr;
}

void TutorialStageBase::Begin() {
    if (StageInProcess()) return;
    TutorialStepBase::Begin();
    ShowSkipButton(true);
    PerformNextStep();
}

void TutorialStageBase::PerformNextStep() {
    // A step can be finished during the pause before it; the begin still pending would then fall
    // on the step after it.
    StopRoutine(_nextStepCor);
    _curStepIndex++;
    if (!StageInProcess()) return Finish();
    if (!PreviousStep()) return CurrentStep()->Begin();
    _nextStepCor = StartRoutine(BeginAfter(PreviousStep()->WaitAfterFinish));
}

Engine::Routine TutorialStageBase::BeginAfter(float seconds) {
    co_yield Engine::Seconds{seconds};
    while (!IsOnScreen()) co_yield Engine::NextFrame;
    CurrentStep()->Begin();
}

void TutorialStageBase::OnStepFinished(TutorialStepBase* step) {
    if (step == CurrentStep()) PerformNextStep();
}

void TutorialStageBase::Finish(Ending ending) {
    StopRoutine(_nextStepCor);
    TutorialStepBase* current = CurrentStep();
    // Reset before the current step is finished, so that its signal no longer matches CurrentStep
    // and can't set off the next one.
    _curStepIndex = -1;
    if (current) current->Finish({.isSkipped = ending.isSkipped});
    ShowSkipButton(false);
    TutorialStepBase::Finish(ending);
}

void TutorialStageBase::ShowSkipButton(bool shown) {
    if (_skipButton) _skipButton->GetObject().SetActive(shown);
}

}  // namespace Vantor::Cubora::Tutorial
