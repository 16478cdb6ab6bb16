#pragma once
#include <vector>

#include "ui/tutorial/TutorialStepBase.h"

namespace Vantor::Cubora::Tutorial {

// A step that runs the steps among its children one after the other, with a pause after each.
class TutorialStageBase : public TutorialStepBase {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Begin() override;
    // Ends the current step too.
    void Finish(Ending ending = {}) override;
    void PerformNextStep();

    bool StageInProcess() const { return _curStepIndex >= 0 && _curStepIndex < std::ssize(_steps); }
    // Null where there is none. A step is current from the pause before it on.
    TutorialStepBase* CurrentStep() const { return StepAt(0); }
    TutorialStepBase* PreviousStep() const { return StepAt(-1); }
    TutorialStepBase* NextStep() const { return StepAt(1); }  // spare

protected:
    virtual void OnStepStarted(TutorialStepBase* step) {}
    virtual void OnStepFinished(TutorialStepBase* step);
    Engine::Button& SkipButton() const { return *_skipButton; }

    std::vector<TutorialStepBase*> _steps;

private:
    TutorialStepBase* StepAt(int offset) const;
    Engine::Routine BeginAfter(float seconds);
    void ShowSkipButton(bool shown);

    Engine::Ref<Engine::Button> _skipButton;
    int _curStepIndex = -1;
    Engine::Routine _nextStepCor;
};

}  // namespace Vantor::Cubora::Tutorial
