#pragma once
#include <functional>
#include <map>
#include <optional>

#include "engine/core/Routine.h"
#include "ui/windows/BaseWindow.h"

namespace Vantor::Cubora {
class ClientPlayerController;
}

namespace Vantor::Cubora::Tutorial {

struct Ending {
    bool notifyFinish = true;
    bool isSkipped = false;
};

// One instruction of the tutorial: a window over the game, shown from its begin to its finish. Main thread.
class TutorialStepBase : public BaseWindow {
public:
    // Seconds that the stage waits before it begins the next step.
    float WaitAfterFinish = 1;
    Engine::Event<TutorialStepBase*> Started, Finished;

    void Fields(Engine::FieldList& fields) override;

    virtual void Begin();
    virtual void Finish(Ending ending = {});
    bool IsFinished() const { return _isFinished; }
    void StartOver();  // spare
    // Starts over then, unless there is a condition and it doesn't hold.
    void ResetAfterSecs(float afterSecs, std::function<bool()> condition = nullptr);  // spare

    // Lets any transform pulse, and gives it its size back.
    void StartResizeAnim(Engine::Transform& transform, float animSpd, float animAmp);
    void StopResizeAnim(Engine::Transform& transform);

protected:
    static ClientPlayerController& Player();
    // False while a menu or another panel has put the tutorial aside.
    bool IsOnScreen() const;

private:
    struct RoutineAndInitialScalePair {
        Engine::Routine Routine;
        Engine::Vector3 Scale;
    };

    Engine::Routine StartOverLater(float seconds, std::function<bool()> condition);  // spare

    std::map<const Engine::Transform*, RoutineAndInitialScalePair> _currentResizeAnims;
    bool _isFinished = false;
    std::optional<float> _beginTime;
};

}  // namespace Vantor::Cubora::Tutorial
