#pragma once
#include "ui/tutorial/TutorialStageBase.h"

namespace Vantor::Cubora::Tutorial {

class TutorialStageBuilding;
class TutorialStepClick;

// The game's tutorial, laid out in "UI/Tutorial/TutorialBasic". It prepares the game for the lesson, leaves out what
// doesn't apply to the world, and steps aside, settings and all, while a menu is open.
class TutorialBasic : public TutorialStageBase {
public:
    // Begins it once the world shows, unless it was passed or skipped in a world of this game type before.
    static void OfferTo(ClientPlayerController& player);
    // Whether its first step waits for an answer.
    static bool IsWelcoming();

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;

    void Begin() override;
    void Finish(Ending ending = {}) override;

protected:
    void OnStepStarted(TutorialStepBase* step) override;

private:
    void ChooseLessons();
    void FollowFlight();
    enum class SkipPlace { Left, Right, BelowCard };
    void PlaceSkipButton(SkipPlace place);
    void SetOnScreen(bool shown);
    void OnEjectedGame();

    Engine::Ref<TutorialStepClick> _stepStart, _stepJump, _stepDoubleClickJump, _stepDoubleClickFly, _showButtons;
    Engine::Ref<TutorialStepClick> _stepTutorialFinish;
    Engine::Ref<TutorialStageBase> _stageFly, _stageWeather;
    Engine::Ref<TutorialStageBuilding> _stageBuilding;
    SkipPlace _skipPlace = SkipPlace::Left;
};

}  // namespace Vantor::Cubora::Tutorial
